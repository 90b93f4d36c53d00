import type { ServerEvents } from '../../protocol/contest/events';
import type { Player, SavedAnswer } from './round';

/** An action other than an answer, by a pupil or by the room. Stored, so that a round can be replayed. */
export interface Move {
  userId: number;
  kind: string;
  data: Record<string, number | string>;
}

export type News = {
  [Event in keyof ServerEvents]: { event: Event; data: ServerEvents[Event] };
}[keyof ServerEvents];

/**
 * Rules that a game adds to a round. Its state depends only on the players, answers, moves and time, so that a replay
 * gives the same result.
 */
export interface Game {
  /** Start of the round, if the game decides it. 0 until then. */
  readonly starttime?: number;
  heart?(): number;
  /** Returns whether a player has lost all lives, in games where some players can't lose any. */
  isOut?(player: Player): boolean;
  /** Returns further fields for the final ranking. */
  shareOf?(id: number): { damage: number; control: number };
  /** Returns whether this player may answer this slot at this time. */
  isOpen(player: Player, slot: number, at: number): boolean;
  /** Returns whether the slot's time ended exactly at this moment, because phones then send what has been typed. */
  endsAt?(slot: number, at: number): boolean;
  /** Marks an answer, in games with marks and points of their own. */
  judge?(player: Player, slot: number, ua: string): { right: boolean; score: number };
  /** Returns the points for a robot's right answer, in games with points of their own. */
  worth?(player: Player, slot: number): number;
  /** Returns false for slots that don't count themselves, because they are answered together with one that does. */
  isOne?(slot: number): boolean;
  /** Returns true for slots that only earn points, because the player's team has already finished. */
  isExtra?(slot: number): boolean;
  /** Answers that a player can give per second. 1 by default. */
  readonly pace?: number;
  /** Returns the slot that a robot answers next, and since when it can be answered. */
  turn(player: Player): { slot: number; since: number } | undefined;
  /** Called after each new answer. */
  note(player: Player, answer: SavedAnswer): void;
  /**
   * Returns whether a pupil's move would have any effect. Other moves aren't stored. Without this method pupils can't
   * make moves.
   */
  takes?(move: Move): boolean;
  move(move: Move, at: number): void;
  /** Returns the next event that happens by time alone. */
  next(): { t: number; run: () => void } | undefined;
  isOver(now: number): boolean;
  /** Returns messages for the phones: the whole state, or the changes since the last call. */
  news(full: boolean): News[];
  /** Called when a player has taken or left a seat. */
  seated?(player: Player): void;
  /** Returns moves that the room makes because players are away. `awayFor` returns for how many milliseconds. */
  replace?(awayFor: (id: number) => number): Move[];
}
