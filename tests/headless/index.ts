// Runs games in plain Node. The pages and screens are the real ones, nodes are tapped by name, and the test advances
// the clock.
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
  /** Ratio of the window's width to its height. */
  ratio?: '16:9' | '4:3' | '20:9' | '9:16';
  lang?: LangCode;
  /** Seeds the random numbers of the game and of the server's questions. */
  seed?: number;
  replies?: Replies;
  school?: School;
  /** Values that the app has put into session storage. */
  session?: Record<string, unknown>;
  /** Opens the page without the app around it. */
  isAlone?: boolean;
  /** Reloads the page, so that its stored data is kept. */
  isReload?: boolean;
  /** The parameter from the page that opened this one. */
  param?: Record<string, unknown>;
}

const index = path.resolve(import.meta.dirname, '../../.cache/art/index.json');
/** Errors that the page has logged. A test that expects one must remove it from this list. */
export const errors: string[] = [];
// Replaces the whole object, because `fresh.ts` only restores globals, not their methods.
globalThis.console = Object.assign(Object.create(console) as Console, {
  error: (...parts: unknown[]) => void errors.push(parts.map(String).join(' ')),
  debug() {},
});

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
  // A single screen may use all pictures. A page only has those of its own groups.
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

/**
 * Opens a page by its path and query ("find/calculate?type=plus"). The page gets its own copies of all modules,
 * separate from those of the test file.
 */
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

/** Opens a game and starts a round. Waits `ms` milliseconds for it. */
export async function openRound(address: string, options: Options = {}, ms = 600): Promise<Game> {
  const game = await openPage(address, options);
  await game.run(1000);
  await game.tap('start');
  await game.run(ms);
  return game;
}

/** Event listeners and test hooks of the modules that the test file has imported. */
const own = { page: new EventTarget(), hooks: undefined as PageHooks | undefined };

/** Shows a single screen with everything that a page provides. */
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
    // Whether the phone is in portrait stays the same for the whole file.
    const portrait = options.ratio === '9:16';
    await startPage({ visit: 'never', portrait });
    // Pictures that are named later wait for the page's first screen, but the test's screen isn't one. So this releases
    // them.
    loader.release();
    own.hooks = globalThis.__page;
  }
  seedRandom(seed);
  const screen = make();
  if (!screen.parent) stage.views.add(screen);
  return Object.assign(await Game.start(server), { screen });
}
