/** A game of the live page, with everything that the room, the pages and the server need to know about it. */
export interface LiveGameRow {
  /** Name that pupils see. The game's room has the same name. */
  name: string;
  /** Number of teams. Their names come from `teamNames`. 0 if all players play together against the game. */
  teams: 0 | 2 | 3 | 4;
  /**
   * Where the teams are shown. A strip is above the questions, and its result compares two teams or ranks several. A
   * map fills the screen, and its game has its own rules and result.
   */
  field: 'strip' | 'map';
  /** Number of wrong answers after which a player is out, or 0 for no limit. */
  lives: number;
  /** Picture groups that are loaded while the players gather. */
  art: readonly string[];
  /**
   * Players who arrive during a round either join it or watch. With 'watches', equal teams are formed when the round
   * begins.
   */
  late: 'plays' | 'watches';
}

/** All live games. Their strips and maps are in `game/paperlessExam/`, their rooms in `server/contest/settings.ts`. */
export const liveGames = {
  again: { name: '拔河', teams: 2, field: 'strip', lives: 0, art: [], late: 'plays' },
  boat: { name: '赛船', teams: 4, field: 'strip', lives: 0, art: [], late: 'plays' },
  relay: { name: '接力赛', teams: 2, field: 'map', lives: 5, art: ['relay'], late: 'watches' },
  castle: { name: '保卫城墙', teams: 0, field: 'map', lives: 3, art: ['castle/figures', 'castle/land'], late: 'plays' },
} as const satisfies Record<string, LiveGameRow>;

export type GameType = keyof typeof liveGames;

type On<Field extends LiveGameRow['field']> = {
  [Game in GameType]: (typeof liveGames)[Game]['field'] extends Field ? Game : never;
}[GameType];
export type StripGame = On<'strip'>;
export type MapGame = On<'map'>;

/** Returns `undefined` for rounds in which everybody plays alone. */
export const liveGameOf = (gameType?: string): LiveGameRow | undefined =>
  gameType && Object.hasOwn(liveGames, gameType) ? liveGames[gameType as GameType] : undefined;
