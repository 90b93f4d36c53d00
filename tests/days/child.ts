// A child who plays the real pages against a real server, on days that the test chooses.
import { createPinia, setActivePinia } from 'pinia';
import { vi } from 'vitest';
import { View } from '../../engine';
import { Exam } from '../../game/exam/exam';
import { operations } from '../../protocol/operations';
import { spansOf } from '../../protocol/kinds';
import { pupilKey, tileKey } from '../../protocol/outbox';
import type { PaperSummary, Question, Reply } from '../../protocol/records';
import { startServer, type Server } from '../../server/main';
import { hooks } from '../../shell/core/core';
import { aiTestMsg } from '../../shell/core/aiTest';
import { isGame, prepare } from '../../shell/core/handOver';
import { outbox } from '../../shell/core/outbox';
import { asked, merge, tidy, type Paper } from '../../shell/core/paper';
import { usePaper } from '../../shell/core/stores/paper';
import { useUser } from '../../shell/core/stores/user';
import { loadPaper, runners, type RunnerName } from '../../shell/screens/exam/runners';
import { answerRightly } from '../bench/exam';
import { openPage, openScreen, type Game } from '../headless';

const { fetch: reach } = globalThis;
const settle = () => new Promise<void>((resolve) => setImmediate(resolve));

const results = new Set(
  [operations.savePaper, operations.addGameResult, operations.addUserPractice].map(({ path }) => path),
);

/** Another number that is as long. */
const mistaken = (a: string) => a.replace(/\d$/, (digit) => String((Number(digit) % 9) + 1));

export interface DonePaper {
  questions: Question[];
  /** Of a test that follows the pupil. */
  score?: number;
  /** As the server has it; not without a network. */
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

  /** The server starts, or starts again. */
  async startServer(): Promise<void> {
    // Papers are played on the test's own screen: it has to be there before the first page, whose modules are its own.
    if (!this.server) await openScreen(() => new View());
    await this.server?.close();
    this.server = await startServer({ port: 0, data: this.data, quiet: true, test: true });
  }

  close = () => this.server!.close();

  /** Opens the app on this phone, as in the morning. What lies on others stays there. */
  async take(phone: string): Promise<void> {
    if (this.phone) this.phones.set(this.phone, { ...localStorage });
    localStorage.clear();
    Object.assign(localStorage, this.phones.get(phone));
    this.phone = phone;
    this.isOnline = true;
    // Pages of earlier starts are gone: nobody answers for them.
    vi.stubGlobal('BroadcastChannel', undefined);
    vi.stubGlobal('fetch', this.school);
    const form = new URLSearchParams({ account: this.account, password: 'abacus123' });
    const reply = await reach(this.server!.url + operations.login.path, { method: 'POST', body: form });
    useUser().set((await reply.json()) as { token: string });
    await useUser().info();
    await outbox.closeBegun();
    await outbox.flush();
  }

  /** The result that was sent last. */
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

  /** The date goes on with the page's clock, and both wait for the server: how busy the machine is changes nothing. */
  private watched(game: Game): Game {
    const run = game.run.bind(game);
    game.run = async (ms) => {
      await this.answered();
      vi.setSystemTime(Date.now() + ms);
      await run(ms);
    };
    return game;
  }

  /** Lets minutes go by. */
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

  /** Taps a tile, plays what it opens, and closes it. */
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

  /** Does what was done last once more, in the same way, a minute later. */
  async again(): Promise<void> {
    this.pass(1);
    const { path, form } = this.sent!;
    form.delete('time');
    for (const field of ['timestamp', 'sentAt']) form.set(field, String(Date.now()));
    await this.school(path, { method: 'POST', body: form });
  }

  /** Opens a page only to look at it. */
  async looks<Result>(page: string, look: (game: Game) => Promise<Result>): Promise<Result> {
    const now = Date.now();
    const result = await this.plays(page, look);
    vi.setSystemTime(now);
    return result;
  }

  /** Does a paper; `isRight` says which of its questions are answered rightly, `begun` runs when they are there. */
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
    const page = prepare(paper);
    const game = isGame(paper)
      ? await openPage(page.replace(/^.*game\/(.*)\/index\.html/, '$1'), options)
      : await openScreen(() => new Exam(this.handedTo(paper)), options);
    await (isGame(paper) ? playGame : playPaper)(this.watched(game), paper, isRight);
    // Where a test follows the pupil, its page has asked other questions.
    const { aiTest, questions } = (game as { screen?: Exam }).screen ?? {};
    if (aiTest) paper.questions = questions as unknown as Question[];
    const replies = merge(paper, game.told('setPeloraReplies').at(-1) as Reply[]);
    const used = Number(game.told('keepTime').at(-1)) + (paper.earlierTime ?? 0);
    const score = aiTest?.result.score;
    const other = aiTest && aiTestMsg(String(paper.refId), replies, score);
    // Without a network the app is closed before it tries again.
    const timers = this.isOnline ? undefined : vi.spyOn(globalThis, 'setTimeout').mockReturnValue(0 as never);
    usePaper().finish({ ...paper, other, questions: tidy(paper.questions) }, replies, used, userId);
    const { result } = usePaper();
    for (let i = 0; this.isOnline ? result!.state !== 'saved' : i < 20; i++) await settle();
    timers?.mockRestore();
    return { questions: paper.questions, score, summary: result!.summary };
  }

  private handedTo(paper: Paper) {
    const { templates, questions } = asked(paper);
    return { questions, setting: { templates, qparams: paper.qparams, name: paper.name, ...paper.aiTest } };
  }
}

async function playPaper(game: Game, paper: Paper, isRight: (place: number) => boolean): Promise<void> {
  const { templates } = asked(paper);
  const { screen } = game as Game & { screen: Exam };
  screen.start();
  for (const [slot, span] of spansOf(templates.map(({ group }) => group)).entries()) {
    if (!span) continue;
    await game.run(50);
    const given = screen.questions
      .slice(slot, slot + span)
      .map((question, i) => (isRight(slot + i) ? question : { ...question, a: mistaken(question.a) }));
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
  await game.until(() => game.told('goFinish').length, 'the end');
}
