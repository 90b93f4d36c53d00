// A pupil with a phone, who taps what is on the screen.
import { existsSync, readFileSync } from 'node:fs';
import { SourceMap } from 'node:module';
import path from 'node:path';
import type { ElementHandle, Frame, Page } from 'playwright-core';
import type { PageHooks } from '../../engine/testing';
import { findPage } from '../../game/pages';
import { LOOK } from '../../protocol/browser/sight';
import type { LangCode } from '../../protocol/records';

const web = process.env.WEB_DIR ?? path.join(import.meta.dirname, '../../dist-test');

/** The server of these tests starts with the same passwords. */
const teacherPassword = (process.env.TEACHER_PASSWORD ??= 'blackboard7');
const pupilsPassword = (process.env.DEMO_PASSWORD ??= 'abacus123');
const passwordOf = (account: string) => (account === 'wang' ? teacherPassword : pupilsPassword);

/** Replaces positions in the built code by the source lines. */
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
  // Few tests need it, and it takes a while to load.
  const { runnerImport } = await import('vite');
  const { allRows } = (await runnerImport<typeof import('../../lang/index')>(file)).module;
  return new Map(allRows.filter(({ set }) => set === 'TEP1').map(({ key, texts }) => [key, texts]));
}

/** Start of the message about a slow connection. It isn't a fault of the page, because the machine may be busy. */
const BUSY = 'PING PONG响应时长';

/** Milliseconds to wait. Pages give up earlier on a missing file, and then report which one it was. */
const PATIENCE = 60_000;

export class Pupil {
  /** Console errors, uncaught exceptions and missing files of all frames. */
  readonly errors: string[] = [];
  private readonly awaited = new Set<string>();

  constructor(
    readonly page: Page,
    public url: string,
    readonly lang: LangCode = 'CN',
  ) {
    page.setDefaultTimeout(PATIENCE);
    // Waits before each tap until the previous screen has gone, because its buttons may have the same names.
    void page.addLocatorHandler(page.locator('.next-leave-active, .back-leave-active').first(), async () => {});
    page.on('console', (message) => {
      const text = message.text();
      if (message.type() === 'error' && !text.startsWith(BUSY)) this.errors.push(sourceLines(text));
    });
    page.on('pageerror', (error) => this.errors.push(sourceLines(String(error.stack ?? error))));
    page.on('request', (request) => this.awaited.add(request.url()));
    page.on('requestfinished', (request) => this.awaited.delete(request.url()));
    page.on('requestfailed', (request) => {
      this.awaited.delete(request.url());
      const error = request.failure()?.errorText;
      // Requests that were cancelled because their page has closed aren't errors.
      if (error !== 'net::ERR_ABORTED') this.errors.push(`${request.url()}: ${error}`);
    });
    page.on(
      'response',
      (response) => response.status() >= 400 && this.errors.push(`${response.url()}: ${response.status()}`),
    );
  }

  /** Returns the full address of an app screen, or of a game page by its path or id ("calculate?type=plus"). */
  addressOf(address: string): string {
    if (address.startsWith('/')) return this.url + address;
    const [path, query = ''] = address.split('?');
    return `${this.url}/game/${findPage(path!)!.path}/?${query}&lang=${this.lang}`;
  }

  async open(address = '/') {
    this.awaited.clear();
    await this.page.goto(this.addressOf(address));
  }

  /** For error messages: the pupil's current pages, unfinished requests, and earlier errors. */
  private get trouble(): string {
    const frames = this.page.frames().map((frame) => `at ${frame.url()}`);
    return [...frames, ...[...this.awaited].map((url) => `waits for ${url}`), ...this.errors].join('\n');
  }

  /** Logs in as a pupil of the demo school, and opens a screen of the app. */
  async login(address = '/', account?: string) {
    await this.session(account);
    await this.open(`/#${address}`);
  }

  /** Logs in without using the login screen. */
  async session(account = 'xiaoyu') {
    const reply = await this.page.request.post(`${this.url}/morvik/student/login`, {
      form: { account, password: passwordOf(account), deviceUuid: 'bench' },
    });
    const { token } = (await reply.json()) as { token: string };
    await this.page.context().addCookies([{ name: '_tv_token', value: token, url: this.url }]);
  }

  /** Opens a game page outside the app, as a pupil of the demo school. */
  async play(address: string): Promise<Game> {
    await this.session();
    await this.open(address);
    return this.game();
  }

  /** Waits for a game that has started, and returns the newest one. */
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

  /** Waits until the game page with this id is on top. */
  async top(id: string): Promise<Game> {
    for (const began = Date.now(); Date.now() - began < PATIENCE;) {
      const frame = this.page.frames().at(-1)!;
      const ready = frame.url().includes(`/${id}/`) && frame.evaluate(() => Boolean(globalThis.__page?.ready()));
      if (await Promise.resolve(ready).catch(() => false)) return new Game(this, frame);
      await this.page.waitForTimeout(25);
    }
    throw new Error(`${id} doesn't come\n${this.trouble}`);
  }

  /** Whether the page on top reacts to a finger. */
  async takesTap(): Promise<boolean> {
    const { page } = this;
    // The app still ignores taps on a page that it has just uncovered.
    if (await page.locator('html[data-changed]').count()) return false;
    const frame = page.frames().at(-1)!;
    const to = await frame.evaluate(() => globalThis.__page?.lead()).catch(() => null);
    const box = to && (await (await frame.frameElement()).boundingBox());
    if (!box) return false;
    await page.mouse.move(box.x + to.x, box.y + to.y);
    await page.mouse.down();
    // The finger leaves the node before it is lifted, so that the tap has no effect.
    await page.mouse.move(0, 0);
    await page.mouse.up();
    return frame.evaluate(() => Boolean(globalThis.__page?.met()));
  }

  /** Translates a text into the pupil's language, because tests always use the Chinese text. */
  async said(text: string): Promise<string> {
    if (this.lang === 'CN' || !/\p{Script=Han}/u.test(text)) return text;
    return (await (words ??= loadWords())).get(text)?.[this.lang] ?? text;
  }

  /** Presses the phone's back key. Waits first, because two quick presses count as one. */
  async pressBack() {
    await this.page.waitForTimeout(LOOK);
    await this.page.keyboard.press('Escape');
  }

  /** Taps the back button beside a game. Waits first, because the second of two quick taps can mean the screen before. */
  async tapBack() {
    await this.page.waitForTimeout(LOOK);
    await this.page.locator('.frame-back').tap();
  }

  /** Taps a text or a button of the app's own screens. */
  async tap(text: string) {
    const name = await this.said(text);
    await this.page
      .getByRole('button', { name })
      .or(this.page.getByText(name, { exact: true }))
      .first()
      .tap();
  }
}

/** A game on the screen. Finds nodes by name or text, and taps them with real pointer events. */
export class Game {
  /** The frame's element in the app. */
  #element?: Promise<ElementHandle<Element>>;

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

  /** Advances the page's clock. */
  async run(ms: number) {
    await this.call('run', ms, true);
  }

  /** Returns the centre of a node, in the browser's pixels. Waits until the node can be seen and tapped. */
  async place(what: string): Promise<{ x: number; y: number; width: number; height: number }> {
    for (const began = Date.now(); Date.now() - began < PATIENCE;) {
      const found = await this.call('reach', what);
      if (found) {
        if (!this.frame.parentFrame()) return found;
        const element = await (this.#element ??= this.frame.frameElement() as Promise<ElementHandle<Element>>);
        // The app may cover the frame, or may have covered it until a moment ago. It then ignores taps, too.
        const place = await element.evaluate((own, found) => {
          const box = own.getBoundingClientRect();
          const place = { ...found, x: found.x + box.x, y: found.y + box.y };
          const isNew = 'changed' in document.documentElement.dataset;
          return !isNew && document.elementFromPoint(place.x, place.y) === own && place;
        }, found);
        if (place) return place;
        await this.run(25).catch(() => {});
      }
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

  /** Drags a node to a position in another node's coordinates. */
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

  /** Draws the game, and returns a picture of the page or of a part of it. */
  async picture(clip?: { x: number; y: number; width: number; height: number }): Promise<Buffer> {
    await this.call('complete');
    return this.pupil.page.screenshot({ clip });
  }

  text(name: string) {
    return this.call('text', name);
  }

  /** Whether a node is visible. Use this for nodes that may be absent. */
  sees(name: string) {
    return this.call('sees', name);
  }

  texts() {
    return this.call('texts');
  }

  /**
   * Waits until the condition is true. With `handClock`, the game's time advances meanwhile. The condition may use
   * nodes that don't exist yet.
   */
  async until<T>(test: () => Promise<T | undefined | null | false>, what = 'the condition', step = 50): Promise<T> {
    // The game gets half a minute of its own time. Servers on a busy machine may take longer in real time.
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
