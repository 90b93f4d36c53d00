/** A game of the live page: everything that room, pages and server have to know of it. */
export interface LiveGameRow {
  /** As pupils know it; its room has the same name. */
  name: string;
  /** Teams that play, each with a name of `teamNames`; 0: all together, against the game. */
  teams: 0 | 2 | 3 | 4;
  /**
   * Where the teams are seen. A strip lies above the questions; the result is that of two teams, or a ranking of more. A
   * map fills the screen; its game has rules and a result of its own.
   */
  field: 'strip' | 'map';
  /** Wrong answers after which a player is out; 0: any number. */
  lives: number;
  /** Its pictures come while the players gather. */
  art: readonly string[];
  /**
   * Who comes in the middle plays, too; or the teams are made up when a round begins, of one size and with numbers for
   * names, and who comes later watches.
   */
  late: 'plays' | 'watches';
}

/** Their strips and maps are in `game/paperlessExam/`, their rooms in `server/contest/settings.ts`. */
export const liveGames = {
  again: { name: '拔河', teams: 2, field: 'strip', lives: 0, art: [], late: 'plays' },
  boat: { name: '赛船', teams: 4, field: 'strip', lives: 0, art: [], late: 'plays' },
  relay: { name: '接力赛', teams: 2, field: 'map', lives: 0, art: ['relay'], late: 'watches' },
  castle: { name: '保卫城墙', teams: 0, field: 'map', lives: 3, art: ['castle/figures', 'castle/land'], late: 'plays' },
} as const satisfies Record<string, LiveGameRow>;

export type GameType = keyof typeof liveGames;

type On<Field extends LiveGameRow['field']> = {
  [Game in GameType]: (typeof liveGames)[Game]['field'] extends Field ? Game : never;
}[GameType];
export type StripGame = On<'strip'>;
export type MapGame = On<'map'>;

/** Nothing for rounds in which everybody plays alone. */
export const liveGameOf = (gameType?: string): LiveGameRow | undefined =>
  gameType && Object.hasOwn(liveGames, gameType) ? liveGames[gameType as GameType] : undefined;
