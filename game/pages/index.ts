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
 * Every page that opens in the shell's frame, in the order of the shelves: what shows itself comes first, what is set up
 * before a round comes last. The build makes each page's HTML and `version.json` from it; a page's code starts at
 * `game/<path>/main.ts`.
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

/** A page by its path, or by the id that other pages call it by: two may share one, then a tile's page is meant. */
export function findPage(name: string): PageInfo | undefined {
  const called = pages.filter((page) => gameId(page) === name);
  return pages.find(({ path }) => path === name) ?? called.find(({ shelf }) => shelf) ?? called[0];
}

/** The games that hang in a launcher. */
export const gameInfo = (launcher: Launcher) =>
  pages
    .filter(({ launchers }) => launchers?.includes(launcher))
    .map((page) => ({ id: gameId(page), title: page.title }));

/** What a shelf shows of a page: one tile or several. */
export interface PageTile extends PageInfo {
  shelf: NonNullable<PageInfo['shelf']>;
  /** Names the tile: its page and the part of the address that is its own. */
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
