// Replaces the server. It answers by operation, and records all requests.
import { operations, type FieldsOf, type OperationName, type RequestOf } from '../../protocol/operations';
import { isBetterResult, type GameResult } from '../../game/kit/results';
import { genOptions, levelQuestions } from '../../server/questions';
import { randomFrom } from '../../server/questions/chance';

type Reply<Name extends OperationName> = Partial<FieldsOf<Name>> & { err?: number; msg?: string };
type Answers = {
  [Name in OperationName]?: Reply<Name> | ((request: RequestOf<Name>) => Reply<Name> | Promise<Reply<Name>>);
};

/**
 * A reply for each operation, or a function that returns one. If the function throws, the request fails like without a
 * network.
 */
export type Replies = Answers & { [path: `/${string}`]: object };

type Sent = Record<string, string>;
type Answer = object | ((request: Sent) => object);

/** A real server, which answers all requests that the test doesn't answer itself. */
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
    const random = randomFrom(seed);
    // Uses the real server's code to make questions, unless the test provides its own.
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

  /** Returns the requests of an operation, oldest first. */
  sent(name: OperationName | `/${string}`): Sent[] {
    return this.#sent.filter(([one]) => one === name).map(([, request]) => request);
  }

  /** The results of all rounds. Different families of pages use different operations for them. */
  get results(): Sent[] {
    return this.#sent.filter(([name]) => /^add(GameResult|UserPractice)$/.test(name)).map(([, request]) => request);
  }

  /** The best result of each level. */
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
