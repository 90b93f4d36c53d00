import { copyFileSync, mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import path from 'node:path';
import { chromium as browserType, type BrowserContext } from 'playwright-core';
import type { LangCode } from '../../protocol/records';
import { startServer } from '../../server/main';
import { seeded } from '../../server/questions/chance';
import { backup } from '../../server/store';
import { chromium } from '../../tools/chromium';
import { Pupil } from './pupil';

export const root = path.resolve(import.meta.dirname, '../..');

/** The test build that is tried: one's own, or the one that `npm test` makes. */
const web = process.env.WEB_DIR ?? path.join(root, 'dist-test');

export const ratios = { '16x9': [1280, 720], '4x3': [960, 720], '20x9': [1600, 720] } as const;
export type Ratio = keyof typeof ratios;

export interface PupilOptions {
  ratio?: Ratio;
  /** The page's clock stands still until `run` moves it. Without it time runs as usual. */
  handClock?: boolean;
  seed?: number;
  lang?: LangCode;
  /** A page as on a phone, without the tests' hooks. */
  phone?: boolean;
  /** Software WebGL is slow here: only measurements ask for it. */
  renderer?: 'canvas' | 'webgl';
}

// The server runs in this process: its questions are the same at every run.
Math.random = seeded(7);

/** The built app, a server with data of its own, and a browser for its pupils. */
export async function openSchool() {
  const data = mkdtempSync(path.join(tmpdir(), 'abacus-'));
  const clean = () => rmSync(data, { recursive: true, force: true });
  // Also after a run that has failed halfway.
  process.once('exit', clean);
  const start = (port: number) => startServer({ port, data, web, quiet: true, test: true });
  let server = await start(0);
  const fresh = path.join(data, 'fresh.db');
  backup(data, fresh);
  const browser = await browserType.launch({
    executablePath: await chromium(),
    args: [
      '--disable-gpu',
      // Newer ones have no WebGL without a graphics card unless they are asked.
      '--enable-unsafe-swiftshader',
      '--autoplay-policy=no-user-gesture-required',
      '--disable-background-networking',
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
    /** Stops the server, and starts it again on the same port and data when `seen` has come. */
    async restartServer(seen: Promise<unknown>) {
      const port = Number(new URL(server.url).port);
      await server.close();
      await seen;
      server = await start(port);
    },
    /** The school is as on its first day: nobody has played or learnt anything. */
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
      return new Pupil(await context.newPage(), server.url, lang);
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
