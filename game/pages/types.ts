import type { Family } from '../kit/families';

/** The fairs where a pupil picks a game: for calculations or beads, for abilities, and for beads only. */
export type Launcher = 'ketangGame' | 'vurerEdov' | 'tkGame';

/** All that is known about a page. Shell, build, tests and the page itself read it here. */
export interface PageInfo {
  /** Folder below `game/` and address of the page. Its last part is the game's id. */
  path: string;
  /** What it is, for who reads the code: many folders have names that were given elsewhere. */
  english: string;
  /** What the pages of a family have in common stands in `game/kit/families.ts`. */
  family: Family;
  /** Under which its results, levels and stars are kept on the server, where that isn't its id. */
  name?: string;
  /** Sent along with results. */
  version?: string;
  /** Chinese name, translated by the language table. */
  title: string;
  /** Picture of the page's tile in the game library (a name of the icon set). */
  icon: string;
  /**
   * Shelf of the game library, or 'practice' and 'levelTest' for pages that stand behind those buildings of the home
   * screen; pages without one are opened by the app itself and have no tile.
   */
  shelf?: 'calculate' | 'memory' | 'think' | 'story' | 'practice' | 'levelTest';
  /** Where a game that launchers open hangs, in the order of the rows; the first is where it leads back to. */
  launchers?: readonly [Launcher, ...Launcher[]];
  /** Several tiles in place of one, each with its part of the address. */
  tiles?: readonly { query: string; title: string; icon: string; starless?: boolean }[];
  /** Picture groups that the page loads at its start, beside `common`. */
  art?: readonly string[];
  /** Those that come later, with the level that shows them: `loader.load(['animals'])`. */
  lateArt?: readonly string[];
  /** Its rounds bring no stars: they count points or teach, or there are none. */
  starless?: boolean;
  /** Portrait games lock the phone's orientation. */
  portrait?: boolean;
  /** For development and tests only: left out of the built app. */
  development?: boolean;
}

/** For a game that launchers open, too: left from its own tile, it leads back to the shelf. */
export const onShelf = (title: string, icon: string) =>
  ({ shelf: 'calculate', tiles: [{ query: 'sourceColumn=basic', title, icon }] }) as const;

/** A game's id is the last folder of its path: "calculate", "sum24", "game1004". */
export const gameId = ({ path }: Pick<PageInfo, 'path'>): string => path.split('/').at(-1)!;

export const serverName = (page: Pick<PageInfo, 'path' | 'name'>): string => page.name ?? gameId(page);

/** What a game can bring a pupil. */
export interface Gains {
  /** In all its modes and pictures; each brings up to three stars. */
  levels: number;
  /** The most that a round can bring, where the class is ranked by points. */
  points?: number;
}
