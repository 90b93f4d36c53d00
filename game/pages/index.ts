import { arcade } from './arcade.ts';
import { bonus } from './bonus.ts';
import { calculate } from './calculate.ts';
import { contests } from './contests.ts';
import { development } from './development.ts';
import { drills, levelTests, rains } from './drills.ts';
import { launchers } from './launchers.ts';
import { mini } from './mini.ts';
import { numbered } from './numbered.ts';
import { stories } from './stories.ts';
import { thinking } from './thinking.ts';
import { gameId, type Launcher, type PageInfo } from './types.ts';

export * from './types.ts';

/**
 * All pages that open in the app's frame, in the order of the shelves. Games that explain themselves come first, and
 * those with settings come last.
 *
 * The build makes each page's HTML and `version.json` from this list. A page's code starts in `game/<path>/main.ts`.
 */
export const pages: readonly PageInfo[] = [
  { path: 'exam', english: 'question papers', family: 'exam', title: '练习', icon: 'pencil', art: ['exam'] },
  ...thinking,
  ...launchers,
  ...arcade,
  ...bonus,
  ...numbered,
  ...stories,
  ...rains,
  ...drills,
  ...calculate,
  ...levelTests,
  ...contests,
  ...mini,
  ...development,
];

/** Finds a page by its path or its id. If two pages share an id, it returns the one with a tile. */
export function findPage(name: string): PageInfo | undefined {
  const called = pages.filter((page) => gameId(page) === name);
  return pages.find(({ path }) => path === name) ?? called.find(({ shelf }) => shelf) ?? called[0];
}

/** Returns the games that a launcher offers. */
export const gameInfo = (launcher: Launcher) =>
  pages
    .filter(({ launchers }) => launchers?.includes(launcher))
    .map((page) => ({ id: gameId(page), title: page.title }));

/** A tile of a page on a shelf. A page may have several. */
export interface PageTile extends PageInfo {
  shelf: NonNullable<PageInfo['shelf']>;
  /** Identifies the tile: the page's path, and the tile's own part of the query. */
  address: string;
}

export const tiles: readonly PageTile[] = pages.flatMap(({ shelf, ...page }) =>
  shelf
    ? (page.tiles ?? [{ ...page, query: '' }]).map(({ query, ...tile }) => ({
        ...page,
        ...tile,
        shelf,
        address: query ? `${page.path}?${query}` : page.path,
      }))
    : [],
);
