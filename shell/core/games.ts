import { findPage, gameId, pages as all, tiles as allTiles, type PageInfo } from '../../game/pages';
import { app } from './app';
import { randomInt } from './lib';
import { langType } from './texts';
import { Urls } from './urls';

/** The pages that this build has. */
const isBuilt = ({ development }: PageInfo) => !development || import.meta.env.MODE !== 'production';
export const pages = all.filter(isBuilt);
export const tiles = allTiles.filter(isBuilt);

const LONGEST = 9_999_999_999;
/** A number that keeps a frame from showing an old copy. */
export const fresh = () => String(randomInt(LONGEST));

const pageFile = '/index.html';

/** Every page that can be opened: id and address below `static`. */
export const StaticResourceInfo = pages.map((page) => ({
  id: gameId(page),
  path: `game/${page.path}${pageFile}`,
  page,
}));

/** A page by what tiles and other pages call it: "calculate", "calculate/index.html?levelId=3", "find/calculate". */
export function findGame(name: string) {
  const [path = '', query = ''] = name.split('?');
  const id = path.replace(/^game\//, '').replace(/\/(index\.html)?$/, '');
  const page = findPage(id);
  const entry = StaticResourceInfo.find((one) => one.page === page);
  return entry && { ...entry, query };
}

/** Each opening brings its own; a login must not stand in an address. */
const ofOneOpening = ['r', 'runEnv', 'lang', 'app', 'token'];

/** The name by which a page of ours is opened again, from its whole address; nothing for any other address. */
export function nameOf(address: string): string | undefined {
  if (!address.startsWith(`${location.origin}/`)) return undefined;
  const { pathname, searchParams } = new URL(address);
  const game = findGame(/\/game\/(.+)$/.exec(pathname)?.[1] ?? '');
  for (const key of ofOneOpening) searchParams.delete(key);
  return game && [game.page.path, searchParams.toString()].filter(Boolean).join('?');
}

/** The page's address in the frame. The keys keep this order. */
export function gameAddress({ path, query }: { path: string; query: string }): string {
  const address = `${app.static}${path}${query && `?${query}`}`;
  const runEnv = Urls.checkEnv() ? app.runEnv : 'dev';
  const keys = [`r=${fresh()}`, runEnv && `runEnv=${runEnv}`, `lang=${langType.value}`, `app=${app.name}`];
  return `${address}${query ? '&' : '?'}${keys.filter(Boolean).join('&')}`;
}
