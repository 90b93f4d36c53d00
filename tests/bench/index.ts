// What the browser tests are written with: a pupil with a phone, who taps what they see.
import { mkdtempSync, mkdirSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import path from 'node:path';
import { chromium as browserType, type Browser, type BrowserContext, type Frame, type Page } from 'playwright-core';
import { afterAll, afterEach, beforeAll, onTestFailed } from 'vitest';
import type { PageHooks } from '../../engine/testing';
import { startServer } from '../../server/main';
import { chromium } from '../../tools/chromium';

const root = path.resolve(import.meta.dirname, '../..');

export const ratios = { '16x9': [1280, 720], '4x3': [960, 720], '20x9': [1600, 720] } as const;
export type Ratio = keyof typeof ratios;

export interface PupilOptions {
  ratio?: Ratio;
  /** The page's clock stands still until `run` moves it. Without it time runs as usual. */
  handClock?: boolean;
  seed?: number;
}

type Server = Awaited<ReturnType<typeof startServer>>;

/** One server and one browser for the tests of a file; each test opens pupils of its own. */
export function bench() {
  const data = mkdtempSync(path.join(tmpdir(), 'abacus-'));
  let server: Server;
  let browser: Browser;
  const contexts = new Set<BrowserContext>();

  beforeAll(async () => {
    server = await startServer({ port: 0, data, web: path.join(root, 'dist-test'), quiet: true, test: true });
    browser = await browserType.launch({
      executablePath: chromium(),
      args: ['--disable-gpu', '--autoplay-policy=no-user-gesture-required', '--disable-background-networking'],
    });
  });
  afterEach(async () => {
    for (const context of contexts) await context.close();
    contexts.clear();
  });
  afterAll(async () => {
    await browser?.close();
    await server?.close();
    rmSync(data, { recursive: true, force: true });
  });

  return {
    get url() {
      return server.url;
    },
    get server() {
      return server;
    },
    /** Stops the server and starts it again on the same port and data. */
    async restartServer(pause = 0) {
      const port = Number(new URL(server.url).port);
      await server.close();
      await new Promise((resolve) => setTimeout(resolve, pause));
      server = await startServer({ port, data, web: path.join(root, 'dist-test'), quiet: true, test: true });
    },
    async pupil({ ratio = '16x9', handClock = false, seed = 1 }: PupilOptions = {}): Promise<Pupil> {
      const [width, height] = ratios[ratio];
      const context = await browser.newContext({ viewport: { width, height }, hasTouch: true, locale: 'zh-CN' });
      contexts.add(context);
      await context.addInitScript(
        (bench) => Object.assign(globalThis, { __bench: bench }),
        { renderer: 'canvas', handClock, seed } as const,
      );
      const pupil = new Pupil(await context.newPage(), server.url);
      onTestFailed(async ({ task }) => {
        mkdirSync(path.join(root, 'shots/failed'), { recursive: true });
        const file = path.join(root, 'shots/failed', `${task.name.replace(/[^\p{L}\p{N}]+/gu, '-')}.png`);
        await pupil.page.screenshot({ path: file }).catch(() => {});
        console.error([`Picture of the failure: ${path.relative(root, file)}`, ...pupil.errors].join('\n'));
      });
      return pupil;
    },
  };
}

export class Pupil {
  /** Console errors, uncaught exceptions and files that didn't come, in all frames. */
  readonly errors: string[] = [];

  constructor(
    readonly page: Page,
    readonly url: string,
  ) {
    page.on('console', (message) => message.type() === 'error' && this.errors.push(message.text()));
    page.on('pageerror', (error) => this.errors.push(String(error.stack ?? error)));
    page.on('requestfailed', (request) => this.errors.push(`${request.url()}: ${request.failure()?.errorText}`));
    page.on('response', (response) => response.status() >= 400 && this.errors.push(`${response.url()}: ${response.status()}`));
  }

  /** Opens an address of the app, or a game page by its path ("find/calculate"). */
  async open(address = '/') {
    const target = address.startsWith('/') ? address : `/game/${address.replace(/\??$|\?/, (sign) => `/${sign}`)}`;
    await this.page.goto(this.url + target);
  }

  /** The newest frame whose page draws on our engine: the game on the screen. */
  async game(): Promise<Game> {
    for (let tries = 0; tries < 400; tries++) {
      for (const frame of [...this.page.frames()].reverse()) {
        const ready = await frame.evaluate(() => Boolean(globalThis.__page?.ready)).catch(() => false);
        if (ready) return new Game(this, frame);
      }
      await this.page.waitForTimeout(25);
    }
    throw new Error(`no game has started\n${this.errors.join('\n')}`);
  }

  /** Taps a text or button of the shell. */
  async tap(name: string) {
    await this.page.getByRole('button', { name }).or(this.page.getByText(name, { exact: true })).first().tap();
  }
}

/** A game on the screen: finds nodes by name or text and taps them with real pointer events. */
export class Game {
  constructor(
    readonly pupil: Pupil,
    readonly frame: Frame,
  ) {}

  call<K extends keyof PageHooks>(name: K, ...args: Parameters<PageHooks[K]>): Promise<Awaited<ReturnType<PageHooks[K]>>> {
    return this.frame.evaluate(
      ([name, args]) => (globalThis.__page as unknown as Record<string, (...args: unknown[]) => unknown>)[name]!(...args),
      [name as string, args as unknown[]] as const,
    ) as Promise<Awaited<ReturnType<PageHooks[K]>>>;
  }

  /** Moves the page's clock by hand. */
  async run(ms: number) {
    await this.call('run', ms);
  }

  /** The middle of a node on the screen, in the browser's pixels. Waits until the node can be seen. */
  async place(what: string): Promise<{ x: number; y: number; width: number; height: number }> {
    for (let tries = 0; tries < 200; tries++) {
      const found = await this.call('find', what);
      if (found) {
        const box = this.frame.parentFrame() ? await (await this.frame.frameElement()).boundingBox() : undefined;
        return { ...found, x: found.x + (box?.x ?? 0), y: found.y + (box?.y ?? 0) };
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

  text(name: string) {
    return this.call('text', name);
  }

  texts() {
    return this.call('texts');
  }

  /** Waits until a condition holds; with a hand-driven clock time goes on meanwhile. */
  async until<T>(test: () => Promise<T | undefined | null | false>, what = 'the condition', step = 50): Promise<T> {
    for (let tries = 0; tries < 600; tries++) {
      const result = await test();
      if (result) return result;
      await this.run(step);
      await this.pupil.page.waitForTimeout(5);
    }
    throw new Error(`waited in vain for ${what}; on the screen: ${(await this.texts()).join(' | ')}`);
  }
}
