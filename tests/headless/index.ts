// Games played in plain Node: the real page and its screens, taps by name, and a clock that is moved by hand.
import { readFileSync } from 'node:fs';
import path from 'node:path';
import { afterEach, vi } from 'vitest';
import { loader, seedRandom, stage, type View } from '../../engine';
import { setFontType } from '../../game/kit/records';
import { startPage } from '../../game/kit/start';
import { pages } from '../../game/pages';
import { loadLanguage } from '../../lang/load';
import type { PageHooks } from '../../engine/testing';
import type { LangCode } from '../../protocol/records';
import { artOf, rowOf } from '../../tools/pages';
import { browser } from './browser';
import { Game } from './game';
import { Server, type Replies, type School } from './server';

export type { Finger, Game, Place } from './game';
export type { Replies, School } from './server';

export interface Options {
  /** The window's width to its height. */
  ratio?: '16:9' | '4:3' | '20:9' | '9:16';
  lang?: LangCode;
  /** Chance follows from it, in the game and in the server's questions. */
  seed?: number;
  replies?: Replies;
  school?: School;
  /** What the shell has laid into the session's storage. */
  session?: Record<string, unknown>;
  /** The page is opened by itself, not in the shell. */
  isAlone?: boolean;
  /** The page is opened anew: what it has stored on the phone is still there. */
  isReload?: boolean;
  /** What the page that opened this one hands over. */
  param?: Record<string, unknown>;
}

const index = path.resolve(import.meta.dirname, '../../.cache/art/index.json');
/** What the page has complained of. A test that expects it takes it out. */
export const errors: string[] = [];
console.error = (...parts: unknown[]) => void errors.push(parts.map(String).join(' '));
console.debug = () => {};

afterEach(() => {
  const told = errors.splice(0);
  if (told.length) throw new Error(`The page has errors:\n${told.join('\n')}`);
});

function open(
  game: string,
  query: string,
  { ratio = '16:9', lang = 'CN', seed = 1, replies = {}, school, param, session = {}, isAlone, isReload }: Options,
): Server {
  const [width, height] = ratio.split(':').map(Number) as [number, number];
  const pixel = 1080 / Math.min(width, height);
  const page = pages.find((one) => one.path === game);
  // A screen on its own may show any picture; a page has only those of its groups.
  const art = page ? artOf(page) : JSON.parse(readFileSync(index, 'utf8'));
  browser.param = param;
  browser.row = page ? rowOf(page, true) : '';
  const server = new Server(
    { [`/game/${game}/version.json`]: { art, start: [], later: [] }, ...replies },
    seed,
    school,
  );
  browser.goTo(`/game/${game}/?lang=${lang}&${query}`, isAlone || !page);
  if (!isReload) localStorage.clear();
  if (!isReload) sessionStorage.clear();
  for (const [key, value] of Object.entries(session)) sessionStorage.setItem(key, JSON.stringify(value));
  browser.posted.length = 0;
  Object.assign(globalThis, {
    innerWidth: width * pixel,
    innerHeight: height * pixel,
    fetch: server.fetch,
    __testSetup: { renderer: 'canvas', handClock: true, seed },
  });
  return server;
}

/** Opens a page by its path and address ("find/calculate?type=plus"). Its modules are its own, not the test file's. */
export async function openPage(address: string, options: Options = {}): Promise<Game> {
  const [game = '', query = ''] = address.split('?');
  browser.page = new EventTarget();
  const server = open(game, query, options);
  vi.resetModules();
  const fresh = await import('../../engine/stage');
  fresh.stage.renderer = browser.renderer;
  globalThis.__page = undefined;
  await import(/* @vite-ignore */ `../../game/${game}/main.ts`);
  return Game.start(server);
}

/** Opens a game and starts a round, which is there after so many milliseconds. */
export async function openRound(address: string, options: Options = {}, ms = 600): Promise<Game> {
  const game = await openPage(address, options);
  await game.run(1000);
  await game.tap('start');
  await game.run(ms);
  return game;
}

/** What the test file's own modules listen to and are reached by. */
const own = { page: new EventTarget(), hooks: undefined as PageHooks | undefined };

/** Shows a screen, with all that a page has. */
export async function openScreen<V extends View>(make: () => V, options: Options = {}): Promise<Game & { screen: V }> {
  const { lang = 'CN', seed = 1 } = options;
  browser.page = own.page;
  const server = open('screen', '', options);
  setFontType(lang);
  if (own.hooks) {
    globalThis.__page = own.hooks;
    own.hooks.clear();
    await loadLanguage(lang);
    browser.emit('resize');
  } else {
    stage.renderer = browser.renderer;
    // How the phone is held stays as it is for the whole file.
    const portrait = options.ratio === '9:16';
    await startPage({ visit: 'never', portrait });
    // The test's screen isn't the page's first one, which pictures named later wait for.
    loader.release();
    own.hooks = globalThis.__page;
  }
  seedRandom(seed);
  const screen = make();
  if (!screen.parent) stage.views.add(screen);
  return Object.assign(await Game.start(server), { screen });
}
