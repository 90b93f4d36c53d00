// A pupil with a phone, who taps what they see.
import { existsSync, readFileSync } from 'node:fs';
import { SourceMap } from 'node:module';
import path from 'node:path';
import type { Frame, Page } from 'playwright-core';
import { runnerImport } from 'vite';
import type { PageHooks } from '../../engine/testing';
import { findPage } from '../../game/pages';
import type { LangCode } from '../../protocol/records';

const web = process.env.WEB_DIR ?? path.join(import.meta.dirname, '../../dist-test');

/** The server of these tests starts with it, too. */
const teacherPassword = (process.env.TEACHER_PASSWORD ??= 'blackboard7');
const passwordOf = (account: string) =>
  account === 'wang' ? teacherPassword : process.env.DEMO_PASSWORD || 'abacus123';

/** Names the source lines of an error in built code. */
const sourceLines = (stack: string) =>
  stack.replace(
    /http:\/\/[^/]+\/(assets\/[\w.-]+\.js):(\d+):(\d+)/g,
    (place, file: string, line: string, column: string) => {
      const map = path.join(web, `${file}.map`);
      if (!existsSync(map)) return place;
      const found = new SourceMap(JSON.parse(readFileSync(map, 'utf8'))).findEntry(
        Number(line) - 1,
        Number(column) - 1,
      );
      return 'originalSource' in found
        ? `${found.originalSource.replace(/^(\.\.\/)+/, '')}:${found.originalLine + 1}`
        : place;
    },
  );

type Words = ReadonlyMap<string, Readonly<Record<LangCode, string>>>;
let words: Promise<Words> | undefined;
async function loadWords(): Promise<Words> {
  const file = path.join(import.meta.dirname, '../../lang/index.ts');
  const { allRows } = (await runnerImport<typeof import('../../lang/index')>(file)).module;
  return new Map(allRows.filter(({ set }) => set === 'TEP1').map(({ key, texts }) => [key, texts]));
}

/** Longer than pages wait for a file that doesn't come: then they say which one it was. */
const PATIENCE = 60_000;

export class Pupil {
  /** Console errors, uncaught exceptions and files that didn't come, in all frames. */
  readonly errors: string[] = [];
  private readonly awaited = new Set<string>();

  constructor(
    readonly page: Page,
    public url: string,
    readonly lang: LangCode = 'CN',
  ) {
    page.setDefaultTimeout(PATIENCE);
    // Fingers wait until the screen before has slid away: its buttons can have the same names.
    void page.addLocatorHandler(page.locator('.next-leave-active, .back-leave-active').first(), async () => {});
    page.on('console', (message) => message.type() === 'error' && this.errors.push(sourceLines(message.text())));
    page.on('pageerror', (error) => this.errors.push(sourceLines(String(error.stack ?? error))));
    page.on('request', (request) => this.awaited.add(request.url()));
    page.on('requestfinished', (request) => this.awaited.delete(request.url()));
    page.on('requestfailed', (request) => {
      this.awaited.delete(request.url());
      const error = request.failure()?.errorText;
      // What was on its way when its page closed isn't missed by anybody.
      if (error !== 'net::ERR_ABORTED') this.errors.push(`${request.url()}: ${error}`);
    });
    page.on(
      'response',
      (response) => response.status() >= 400 && this.errors.push(`${response.url()}: ${response.status()}`),
    );
  }

  /** An address of the app, or a game page by its path or id ("calculate?type=plus"). */
  addressOf(address: string): string {
    if (address.startsWith('/')) return this.url + address;
    const [path, query = ''] = address.split('?');
    return `${this.url}/game/${findPage(path!)!.path}/?${query}&lang=${this.lang}`;
  }

  async open(address = '/') {
    this.awaited.clear();
    await this.page.goto(this.addressOf(address));
  }

  /** For a screen that doesn't come: where the pupil is, what is still on its way, and what went wrong. */
  private get trouble(): string {
    const frames = this.page.frames().map((frame) => `at ${frame.url()}`);
    return [...frames, ...[...this.awaited].map((url) => `waits for ${url}`), ...this.errors].join('\n');
  }

  /** Opens an address of the shell as a pupil of the demo school. */
  async login(address = '/', account?: string) {
    await this.session(account);
    await this.open(`/#${address}`);
  }

  /** The login alone, without the screen for it. */
  async session(account = 'xiaoyu') {
    const reply = await this.page.request.post(`${this.url}/morvik/student/login`, {
      form: { account, password: passwordOf(account), deviceUuid: 'bench' },
    });
    const { token } = (await reply.json()) as { token: string };
    await this.page.context().addCookies([{ name: '_tv_token', value: token, url: this.url }]);
  }

  /** Opens a game page of its own, as a pupil of the demo school. */
  async play(address: string): Promise<Game> {
    await this.session();
    await this.open(address);
    return this.game();
  }

  /** The newest frame whose page draws on our engine: the game on the screen. */
  async game(): Promise<Game> {
    for (const began = Date.now(); Date.now() - began < PATIENCE;) {
      for (const frame of [...this.page.frames()].reverse()) {
        const ready = await frame.evaluate(() => Boolean(globalThis.__page?.ready())).catch(() => false);
        if (ready) return new Game(this, frame);
      }
      await this.page.waitForTimeout(25);
    }
    throw new Error(`no game has started\n${this.trouble}`);
  }

  /** A game page by its id, once it lies on top. */
  async top(id: string): Promise<Game> {
    for (const began = Date.now(); Date.now() - began < PATIENCE;) {
      const frame = this.page.frames().at(-1)!;
      const ready = frame.url().includes(`/${id}/`) && frame.evaluate(() => Boolean(globalThis.__page?.ready()));
      if (await Promise.resolve(ready).catch(() => false)) return new Game(this, frame);
      await this.page.waitForTimeout(25);
    }
    throw new Error(`${id} doesn't come\n${this.trouble}`);
  }

  /** How the pupil's screen says it: texts are named in Chinese whatever its language. */
  async said(text: string): Promise<string> {
    if (this.lang === 'CN' || !/\p{Script=Han}/u.test(text)) return text;
    return (await (words ??= loadWords())).get(text)?.[this.lang] ?? text;
  }

  /** Taps a text or button of the shell. */
  async tap(text: string) {
    const name = await this.said(text);
    await this.page
      .getByRole('button', { name })
      .or(this.page.getByText(name, { exact: true }))
      .first()
      .tap();
  }
}

/** A game on the screen: finds nodes by name or text and taps them with real pointer events. */
export class Game {
  constructor(
    readonly pupil: Pupil,
    readonly frame: Frame,
  ) {}

  async call<K extends keyof PageHooks>(
    name: K,
    ...given: Parameters<PageHooks[K]>
  ): Promise<Awaited<ReturnType<PageHooks[K]>>> {
    const args = await Promise.all(given.map((one) => (typeof one === 'string' ? this.pupil.said(one) : one)));
    return this.frame.evaluate(
      ([name, args]) =>
        (globalThis.__page as unknown as Record<string, (...args: unknown[]) => unknown>)[name]!(...args),
      [name as string, args as unknown[]] as const,
    ) as Promise<Awaited<ReturnType<PageHooks[K]>>>;
  }

  /** Moves the page's clock by hand. */
  async run(ms: number) {
    await this.call('run', ms, true);
  }

  /** Where a node is, and whether it takes a finger there: in one moment, since screens slide in. */
  private async look(what: string) {
    return this.frame.evaluate(
      (name) => {
        const found = globalThis.__page!.find(name);
        return found && { ...found, takes: globalThis.__page!.takes(found) };
      },
      await this.pupil.said(what),
    );
  }

  /** The middle of a node on the screen, in the browser's pixels. Waits until the node can be seen and touched. */
  async place(what: string): Promise<{ x: number; y: number; width: number; height: number }> {
    for (const began = Date.now(); Date.now() - began < PATIENCE;) {
      const found = await this.look(what);
      if (found?.takes) {
        if (!this.frame.parentFrame()) return found;
        const element = await this.frame.frameElement();
        const box = (await element.boundingBox())!;
        const place = { ...found, x: found.x + box.x, y: found.y + box.y };
        // The shell may lie over it, or have lain there a moment ago.
        if (await element.evaluate((own, { x, y }) => document.elementFromPoint(x, y) === own, place)) return place;
      }
      // A clock that is moved by hand must go on, or the pupil looks at it for ever.
      if (found) await this.run(25).catch(() => {});
      await this.pupil.page.waitForTimeout(25);
    }
    throw new Error(`"${what}" is not on the screen, but: ${(await this.call('texts')).join(' | ')}`);
  }

  async tap(...names: string[]) {
    for (const name of names) {
      const { x, y } = await this.place(name);
      await this.pupil.page.touchscreen.tap(x, y);
    }
  }

  /** Drags a node to a place in another one's own pixels. */
  async drag(what: string, onto: string, to: { x: number; y: number }) {
    const [from, goal] = [await this.place(what), await this.place(onto)];
    const [width, own] = [await this.call('value', onto, 'width'), await this.call('value', onto, 'scale')] as number[];
    const scale = (goal.width / width!) * own!;
    const { mouse } = this.pupil.page;
    await mouse.move(from.x, from.y);
    await mouse.down();
    const [x, y] = [goal.x - (goal.width * own!) / 2, goal.y - (goal.height * own!) / 2];
    await mouse.move(x + to.x * scale, y + to.y * scale, { steps: 4 });
    await mouse.up();
    await this.run(200);
  }

  text(name: string) {
    return this.call('text', name);
  }

  /** Whether it is shown; for what may be absent. */
  sees(name: string) {
    return this.call('sees', name);
  }

  texts() {
    return this.call('texts');
  }

  /**
   * Waits until a condition holds; with a hand-driven clock time goes on meanwhile. What it asks about may still be to
   * come.
   */
  async until<T>(test: () => Promise<T | undefined | null | false>, what = 'the condition', step = 50): Promise<T> {
    // The game has half a minute of its own time; servers on a busy machine have more of real time.
    const end = Date.now() + PATIENCE;
    let cause: unknown;
    for (let tries = 0; tries < 600 || Date.now() < end; tries++) {
      try {
        const result = await test();
        if (result) return result;
        cause = undefined;
      } catch (error) {
        cause = error;
      }
      if (tries < 600) await this.run(step);
      await this.pupil.page.waitForTimeout(tries < 600 ? 5 : 100);
    }
    throw new Error(`waited in vain for ${what}; on the screen: ${(await this.texts()).join(' | ')}`, { cause });
  }
}
