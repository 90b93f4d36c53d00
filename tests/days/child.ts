// A child who plays the real pages against a real server, on dates that the test chooses.
import { createPinia, setActivePinia } from 'pinia';
import { vi } from 'vitest';
import type { Exam } from '../../game/exam/exam';
import { storageKeys } from '../../protocol/messages';
import { operations } from '../../protocol/operations';
import { spansOf } from '../../protocol/kinds';
import { pupilKey, tileKey } from '../../protocol/outbox';
import type { PaperSummary, Question } from '../../protocol/records';
import { startServer, type Server } from '../../server/main';
import { hooks } from '../../shell/core/core';
import { handed, prepare, runAt } from '../../shell/core/handOver';
import { outbox } from '../../shell/core/outbox';
import { asked, finished, type HandedBack, type Paper } from '../../shell/core/paper';
import { usePaper } from '../../shell/core/stores/paper';
import { useUser } from '../../shell/core/stores/user';
import { loadPaper, runners, type RunnerName } from '../../shell/screens/exam/runners';
import { answerRightly } from '../browser/exam';
import { openPage, type Game } from '../headless';

const { fetch: reach } = globalThis;
const settle = () => new Promise<void>((resolve) => setImmediate(resolve));

const results = new Set(
  [operations.savePaper, operations.addGameResult, operations.addUserPractice].map(({ path }) => path),
);

/** Returns a wrong answer of the same length. It isn't `last`, because that would correct the last answer. */
function mistaken(a: string, last?: string): string {
  const [one, other] = [0, 1].map((more) => a.replace(/\d$/, (digit) => String(((Number(digit) + more) % 9) + 1)));
  return one === last ? other! : one!;
}

export interface DonePaper {
  questions: Question[];
  /** The score of an adaptive test. */
  score?: number;
  /** Milliseconds by the page's clock, without earlier attempts. */
  took: number;
  /** The server's summary. Missing if there was no network. */
  summary?: PaperSummary;
}

export class Child {
  private server?: Server;
  private phone = '';
  private readonly phones = new Map<string, Record<string, unknown>>();
  private readonly underWay = new Set<Promise<Response>>();
  isOnline = true;

  constructor(
    private readonly data: string,
    private readonly account: string,
  ) {
    setActivePinia(createPinia());
    hooks.token = () => useUser().token;
    hooks.isOwn = () => true;
  }

  /** Starts or restarts the server. */
  async startServer(): Promise<void> {
    await this.server?.close();
    this.server = await startServer({ port: 0, data: this.data, quiet: true, test: true });
  }

  close = () => this.server!.close();

  /** Opens the app on this phone, as on a new day. Other phones keep their own stored data. */
  async take(phone: string): Promise<void> {
    if (this.phone) this.phones.set(this.phone, { ...localStorage });
    localStorage.clear();
    Object.assign(localStorage, this.phones.get(phone));
    this.phone = phone;
    this.isOnline = true;
    usePaper().$reset();
    // Disables messages between pages, because pages of earlier starts no longer exist and couldn't answer.
    vi.stubGlobal('BroadcastChannel', undefined);
    vi.stubGlobal('fetch', this.school);
    const form = new URLSearchParams({ account: this.account, password: 'abacus123' });
    const reply = await reach(this.server!.url + operations.login.path, { method: 'POST', body: form });
    useUser().set((await reply.json()) as { token: string });
    await useUser().info();
    await outbox.closeBegun();
    await outbox.flush();
  }

  /** The last result that was sent. */
  private sent?: { path: string; form: URLSearchParams };

  private readonly school = async (address: string | URL | Request, init: RequestInit = {}): Promise<Response> => {
    if (!this.isOnline) throw new TypeError('Failed to fetch');
    const { pathname, search } = new URL(String(address), location.href);
    const headers = { ...init.headers, token: useUser().token };
    if (results.has(pathname)) this.sent = { path: pathname, form: new URLSearchParams(String(init.body)) };
    const answer = reach(this.server!.url + pathname + search, { ...init, headers });
    this.underWay.add(answer);
    return answer.finally(() => this.underWay.delete(answer));
  };

  private async answered(): Promise<void> {
    while (this.underWay.size) await settle();
  }

  /**
   * Advances the date together with the page's clock, and waits for the server each time. So the machine's speed
   * doesn't influence the test.
   */
  private watched(game: Game): Game {
    const run = game.run.bind(game);
    game.run = async (ms) => {
      await this.answered();
      vi.setSystemTime(Date.now() + ms);
      await run(ms);
    };
    return game;
  }

  /** Advances the date by some minutes. */
  pass(minutes: number): void {
    vi.setSystemTime(Date.now() + 60_000 * minutes);
  }

  private readonly options = { isReload: true, school: this.school };

  private begin() {
    this.pass(5);
    sessionStorage.clear();
    sessionStorage.setItem(pupilKey, String(useUser().userId));
    return this.options;
  }

  /** Taps a tile, plays the page that it opens, and closes it. */
  async plays<Result>(tile: string, play: (game: Game) => Promise<Result>): Promise<Result> {
    const options = this.begin();
    sessionStorage.setItem(tileKey, tile);
    const game = this.watched(await openPage(`${tile}${tile.includes('?') ? '&' : '?'}app=mkstudent-app`, options));
    await game.run(1000);
    const result = await play(game);
    await game.run(1000);
    await this.answered();
    return result;
  }

  /** Sends the last result again, as if the child had done the same a minute later. */
  async again(): Promise<void> {
    this.pass(1);
    const { path, form } = this.sent!;
    form.delete('time');
    for (const field of ['timestamp', 'sentAt']) form.set(field, String(Date.now()));
    await this.school(path, { method: 'POST', body: form });
  }

  /** Opens a page to look at it, without changing the date. */
  async looks<Result>(page: string, look: (game: Game) => Promise<Result>): Promise<Result> {
    const now = Date.now();
    const result = await this.plays(page, look);
    vi.setSystemTime(now);
    return result;
  }

  /**
   * Does a paper. `isRight` decides for each question whether it is answered correctly, and `begun` runs when the
   * questions have loaded.
   */
  async does(
    runner: RunnerName,
    query: Record<string, string>,
    isRight: (place: number) => boolean,
    begun = () => {},
  ): Promise<DonePaper> {
    const options = this.begin();
    const { userId = 0 } = useUser();
    const paper = await loadPaper(runners[runner], query);
    begun();
    const page = prepare(paper).replace(/^.*game\/(.*)\/index\.html/, '$1');
    const { questions, setting } = handed(paper, paper.name);
    const isGame = Boolean(runAt(paper).game);
    const given = { [storageKeys.setPeloraQuestions]: questions, [storageKeys.setPeloraChapterSetting]: setting };
    const game = await openPage(page, { ...options, session: isGame ? {} : given });
    await (isGame ? playGame : playPaper)(this.watched(game), paper, isRight);
    await game.until(() => game.told('goFinish').length, 'the end');
    const back = {
      replies: game.told('setPeloraReplies').at(-1),
      questions: game.told('setPeloraQuestions').at(-1),
      ...(game.told('setAiTestScoreMsg').at(-1) as object),
    } as HandedBack;
    const took = Number(game.told('keepTime').at(-1));
    const done = finished(paper, back, took);
    // Without a network, the app is closed before it can retry.
    const timers = this.isOnline ? undefined : vi.spyOn(globalThis, 'setTimeout').mockReturnValue(0 as never);
    usePaper().finish(done, userId);
    const { result } = usePaper();
    for (let i = 0; this.isOnline ? result!.state !== 'saved' : i < 20; i++) await settle();
    timers?.mockRestore();
    return { questions: done.paper.questions, score: back.score, took, summary: result!.summary };
  }
}

async function playPaper(game: Game, paper: Paper, isRight: (place: number) => boolean): Promise<void> {
  const { templates } = asked(paper);
  const screen = await game.until(() => game.value<Exam>('modeNameNode', 'parent'), 'the first question');
  for (const [slot, span] of spansOf(templates.map(({ group }) => group)).entries()) {
    if (!span) continue;
    await game.run(50);
    const given = screen.questions
      .slice(slot, slot + span)
      .map((question, i) =>
        isRight(slot + i) ? question : { ...question, a: mistaken(question.a, screen.questions[slot + i - 1]?.a) },
      );
    await answerRightly(game, templates[slot]!.group, ...(given as unknown as [Question]));
  }
}

async function playGame(game: Game, paper: Paper, isRight: (place: number) => boolean): Promise<void> {
  for (const place of asked(paper).questions.keys()) {
    await game.until(() => game.value('option1', 'state') === 'open', 'the question');
    const { a, list } = game.value<{ a: string; list: string[] }>('round', 'question');
    await game.tap(`option${list.findIndex((one) => (one === a) === isRight(place)) + 1}`);
    await game.run(1000);
  }
}
