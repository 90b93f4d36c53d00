import type { Family } from '../kit/families';

/** Pages where a pupil chooses a game: for calculations or beads, for abilities, and for beads only. */
export type Launcher = 'ketangGame' | 'vurerEdov' | 'tkGame';

/** Everything that is known about a page. The app, the build, the tests and the page itself use it. */
export interface PageInfo {
  /** Folder below `game/`, which is also the page's address. The last part is the game's id. */
  path: string;
  /** Describes the page for developers, because many folders have names that say little. */
  english: string;
  /** The page's family. `game/kit/families.ts` has the settings that its pages share. */
  family: Family;
  /** The name under which the server stores results, levels and stars. Default: the id. */
  name?: string;
  /** Sent together with results. */
  version?: string;
  /** Chinese title, which the language table translates. */
  title: string;
  /** Icon of the page's tile in the game library. */
  icon: string;
  /**
   * Shelf of the game library, or 'practice' and 'levelTest' for pages in those buildings of the home screen. Pages
   * without a shelf have no tile, and are opened by the app itself.
   */
  shelf?: 'calculate' | 'memory' | 'think' | 'story' | 'practice' | 'levelTest';
  /** Launchers that offer the game. The back button returns to the first one. */
  launchers?: readonly [Launcher, ...Launcher[]];
  /** Several tiles instead of one, each with its own part of the query. */
  tiles?: readonly { query: string; title: string; icon: string; starless?: boolean }[];
  /** Groups of pictures that the page loads at the start, in addition to `common`. */
  art?: readonly string[];
  /** Groups of pictures that are loaded later, with the level that needs them: `loader.load(['animals'])`. */
  lateArt?: readonly string[];
  /** Whether rounds earn no stars, because they count points, teach something, or don't exist. */
  starless?: boolean;
  /** Whether the game needs a phone in portrait orientation, which is then locked. */
  portrait?: boolean;
  /** Whether the page is only for development and tests. Production builds leave it out. */
  development?: boolean;
}

/** Adds a tile for a game that launchers also open. A game opened from its own tile returns to the shelf. */
export const onShelf = (title: string, icon: string) =>
  ({ shelf: 'calculate', tiles: [{ query: 'sourceColumn=basic', title, icon }] }) as const;

/** Returns a game's id, which is the last folder of its path: "calculate", "sum24", "game1004". */
export const gameId = ({ path }: Pick<PageInfo, 'path'>): string => path.split('/').at(-1)!;

export const serverName = (page: Pick<PageInfo, 'path' | 'name'>): string => page.name ?? gameId(page);

/** The most that a pupil can earn in a game. */
export interface Gains {
  /** Number of levels in all modes and sets of pictures. Each one earns up to three stars. */
  levels: number;
  /** Highest points of a round, for games in which the class is ranked by points. */
  points?: number;
}
