import { randomInt } from 'node:crypto';
import { subscribe } from 'node:diagnostics_channel';
import { copyFileSync, mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import path from 'node:path';
import { setTimeout as wait } from 'node:timers/promises';
import type { FastifyInstance } from 'fastify';
import { chromium as browserType, type BrowserContext } from 'playwright-core';
import type { LangCode } from '../../protocol/records';
import { startServer } from '../../server/main';
import { randomFrom } from '../../server/questions/chance';
import { backup } from '../../server/store';
import { chromium } from '../../tools/chromium';
import { Pupil } from './pupil';

export const root = path.resolve(import.meta.dirname, '../..');

/** The test build: the one that `WEB_DIR` names, or that of `npm test`. */
const web = process.env.WEB_DIR ?? path.join(root, 'dist-test');

export const ratios = { '16x9': [1280, 720], '4x3': [960, 720], '20x9': [1600, 720] } as const;
export type Ratio = keyof typeof ratios;

export interface PupilOptions {
  ratio?: Ratio;
  /** Stops the page's clock, so that only `run` advances it. */
  handClock?: boolean;
  seed?: number;
  lang?: LangCode;
  /** Opens the page as on a real phone, without the tests' hooks. */
  phone?: boolean;
  /** WebGL without a graphics card is slow, so only measurements use it. */
  renderer?: 'canvas' | 'webgl';
}

/**
 * Features of a browser with a window. It would load two pages for its address bar with each test page. This list
 * replaces that of Playwright, so it repeats those that change how pages behave.
 */
const unneeded = [
  ...['WebUIOmniboxPopup', 'WebUIOmniboxAimPopup', 'LensOverlay', 'MediaRouter', 'OptimizationHints', 'AimEnabled'],
  ...['PreconnectToSearch', 'NetworkTimeServiceQuerying', 'TcpPortRandomizationWin', 'DestroyProfileOnBrowserClose'],
  ...['HttpsUpgrades', 'HttpsFirstBalancedModeAutoEnable', 'PaintHolding', 'AvoidUnnecessaryBeforeUnloadCheckSync'],
  ...['ThirdPartyStoragePartitioning', 'AvoidCorsURLLoaderRestartOnRedirect'],
];

// The server runs in this process, so its questions are the same in every run.
Math.random = randomFrom(7);

/** Longest delay of each reply and file on a slow line, in milliseconds. */
const LATE = 2500;
// The delays don't use `Math.random`, because it would then give the server other questions.
if (process.env.SLOW)
  subscribe('fastify.initialization', (message) => {
    const { fastify } = message as { fastify: FastifyInstance };
    fastify.addHook('onSend', () => wait(randomInt(LATE)));
  });

/** Starts the built app, a server with its own data, and a browser for its pupils. */
export async function openSchool() {
  const data = mkdtempSync(path.join(tmpdir(), 'abacus-'));
  const clean = () => rmSync(data, { recursive: true, force: true });
  // Deletes the data even after an interrupted run.
  process.once('exit', clean);
  const start = (port: number) => startServer({ port, data, web, quiet: true, test: true });
  let server = await start(0);
  const fresh = path.join(data, 'fresh.db');
  backup(data, fresh);
  const browser = await browserType.launch({
    executablePath: await chromium(),
    args: [
      '--disable-gpu',
      // Newer versions of the browser need this for WebGL without a graphics card.
      '--enable-unsafe-swiftshader',
      '--autoplay-policy=no-user-gesture-required',
      '--disable-background-networking',
      // Older browsers don't request a failed script again until the page is reloaded.
      '--disable-blink-features=ModuleMapDoNotCacheFailedFetch',
      `--disable-features=${unneeded.join()}`,
    ],
  });
  const contexts = new Set<BrowserContext>();

  return {
    get url() {
      return server.url;
    },
    get server() {
      return server;
    },
    /** Stops the server. After `seen` has resolved, starts it again with the same port and data. */
    async restartServer(seen: Promise<unknown>) {
      const port = Number(new URL(server.url).port);
      await server.close();
      await seen;
      server = await start(port);
    },
    /** Resets the school to its first day, without any results. */
    async renew() {
      const port = Number(new URL(server.url).port);
      await server.close();
      for (const end of ['', '-shm', '-wal']) rmSync(path.join(data, `school.db${end}`), { force: true });
      copyFileSync(fresh, path.join(data, 'school.db'));
      server = await start(port);
    },
    async pupil({
      ratio = '16x9',
      handClock = false,
      seed = 1,
      lang,
      renderer = 'canvas',
      phone = false,
    }: PupilOptions = {}): Promise<Pupil> {
      const [width, height] = ratios[ratio];
      const context = await browser.newContext({
        ...(phone
          ? { viewport: { width: 800, height: 360 }, deviceScaleFactor: 2, isMobile: true }
          : { viewport: { width, height } }),
        hasTouch: true,
        locale: 'zh-CN',
      });
      contexts.add(context);
      const setup = phone ? undefined : { renderer, handClock, seed };
      await context.addInitScript((setup) => void (globalThis.__testSetup = setup), setup);
      if (lang) await context.addInitScript((code) => localStorage.setItem('langType', code), lang);
      const page = await context.newPage();
      // After a change of screens, the app ignores a second tap at the same place. Children look first.
      await page.addLocatorHandler(page.locator('html[data-changed]'), async () => {});
      return new Pupil(page, server.url, lang);
    },
    async leave() {
      for (const context of contexts) await context.close();
      contexts.clear();
    },
    async close() {
      await browser.close();
      await server.close();
      process.off('exit', clean);
      clean();
    },
  };
}

export type School = Awaited<ReturnType<typeof openSchool>>;
