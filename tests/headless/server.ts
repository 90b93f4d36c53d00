// Stands in for the server: answers by operation, and remembers what it was sent.
import { operations, type FieldsOf, type OperationName, type RequestOf } from '../../protocol/operations';
import { isBetterResult, type GameResult } from '../../game/kit/results';
import { genOptions, levelQuestions } from '../../server/questions';
import { seeded } from '../../server/questions/chance';

type Reply<Name extends OperationName> = Partial<FieldsOf<Name>> & { err?: number; msg?: string };
type Answers = {
  [Name in OperationName]?: Reply<Name> | ((request: RequestOf<Name>) => Reply<Name> | Promise<Reply<Name>>);
};

/** A reply for each operation, or a function that makes it; one that throws is a network that fails. */
export type Replies = Answers & { [path: `/${string}`]: object };

type Sent = Record<string, string>;
type Answer = object | ((request: Sent) => object);

/** A real server: it answers what the test doesn't answer itself. */
export type School = (path: string, request: RequestInit) => Promise<Response>;

const names = new Map(Object.entries(operations).map(([name, { path }]) => [path, name]));

export class Server {
  readonly #sent: [name: string, request: Sent][] = [];
  readonly #answers: Record<string, Answer | undefined>;

  constructor(
    replies: Replies,
    seed: number,
    private readonly school?: School,
  ) {
    const random = seeded(seed);
    // Questions are the real server's, unless the test brings its own.
    this.#answers = {
      ...(!school && {
        levelQuestions: (request: Sent) => ({ questions: levelQuestions(request, random) }),
        genOptions: (request: Sent) => ({ options: genOptions(request, random) }),
        listGameResults: () => ({ gameResults: this.best }),
      }),
      onlineTts: ({ text_put = '' }: Sent) => ({
        data: text_put
          .split(/[|,]/)
          .map((text) => `/speech/${encodeURIComponent(text)}.mp3`)
          .join('|'),
      }),
      ...replies,
    };
  }

  /** What was sent to an operation, the oldest first. */
  sent(name: OperationName | `/${string}`): Sent[] {
    return this.#sent.filter(([one]) => one === name).map(([, request]) => request);
  }

  /** The rounds whose results came, by whichever operation the page's family uses. */
  get results(): Sent[] {
    return this.#sent.filter(([name]) => /^add(GameResult|UserPractice)$/.test(name)).map(([, request]) => request);
  }

  /** Of each level. */
  private get best() {
    const best = new Map<string, GameResult & { userId: number }>();
    for (const sent of this.sent('addGameResult')) {
      const result = { ...sent, levelId: Number(sent.levelId), usetime: Number(sent.usetime) } as unknown as GameResult;
      const key = `${sent.gameName} ${sent.mode} ${sent.levelId}`;
      if (isBetterResult(result, best.get(key))) best.set(key, { userId: 7, ...result });
    }
    return [...best.values()];
  }

  readonly fetch = async (address: string | URL | Request, init: RequestInit = {}): Promise<Response> => {
    const { body } = init;
    const url = new URL(String(address), location.href);
    const name = names.get(url.pathname) ?? url.pathname;
    const request = Object.fromEntries(new URLSearchParams(typeof body === 'string' ? body : url.search));
    this.#sent.push([name, request]);
    const answer = this.#answers[name];
    if (!answer && this.school && names.has(url.pathname)) return this.school(url.pathname + url.search, init);
    const reply = typeof answer === 'function' ? await answer(request) : answer;
    return Response.json({ err: 0, msg: '', ...reply });
  };
}
