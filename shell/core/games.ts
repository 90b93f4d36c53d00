import { findPage, gameId, pages as all, tiles as allTiles, type PageInfo } from '../../game/pages';
import { app } from './app';
import { randomInt } from './lib';
import { langType } from './texts';
import { Urls } from './urls';

/** Whether this build contains the page. Development pages aren't in production builds. */
const isBuilt = ({ development }: PageInfo) => !development || import.meta.env.MODE !== 'production';
export const pages = all.filter(isBuilt);
export const tiles = allTiles.filter(isBuilt);

const LONGEST = 9_999_999_999;
/** Returns a random number for a frame's address, which prevents the browser from showing an old copy. */
export const fresh = () => String(randomInt(LONGEST));

const pageFile = '/index.html';

/** All pages that can be opened, with their id and their address below `static`. */
export const StaticResourceInfo = pages.map((page) => ({
  id: gameId(page),
  path: `game/${page.path}${pageFile}`,
  page,
}));

/**
 * Finds a page by the name that tiles and other pages use: "calculate", "calculate/index.html?levelId=3",
 * "find/calculate".
 */
export function findGame(name: string) {
  const [path = '', query = ''] = name.split('?');
  const id = path.replace(/^game\//, '').replace(/\/(index\.html)?$/, '');
  const page = findPage(id);
  const entry = StaticResourceInfo.find((one) => one.page === page);
  return entry && { ...entry, query };
}

/** Query parameters that are set anew each time a page is opened. A token must not be part of an address. */
const ofOneOpening = ['r', 'runEnv', 'lang', 'app', 'token'];

/** Returns the name that opens a page again, from its full address. Returns `undefined` for other addresses. */
export function nameOf(address: string): string | undefined {
  if (!address.startsWith(`${location.origin}/`)) return undefined;
  const { pathname, searchParams } = new URL(address);
  const game = findGame(/\/game\/(.+)$/.exec(pathname)?.[1] ?? '');
  for (const key of ofOneOpening) searchParams.delete(key);
  return game && [game.page.path, searchParams.toString()].filter(Boolean).join('?');
}

/** Returns the page's address for the frame. The order of the parameters must not change. */
export function gameAddress({ path, query }: { path: string; query: string }): string {
  const address = `${app.static}${path}${query && `?${query}`}`;
  const runEnv = Urls.checkEnv() ? app.runEnv : 'dev';
  const keys = [`r=${fresh()}`, runEnv && `runEnv=${runEnv}`, `lang=${langType.value}`, `app=${app.name}`];
  return `${address}${query ? '&' : '?'}${keys.filter(Boolean).join('&')}`;
}
