import type { ServerEvents } from '../../protocol/contest/events';
import type { Player, SavedAnswer } from './round';

/** Something that pupils do besides answering, or that the room decides: kept, so that a round can be replayed. */
export interface Move {
  userId: number;
  kind: string;
  data: Record<string, number | string>;
}

export type News = {
  [Event in keyof ServerEvents]: { event: Event; data: ServerEvents[Event] };
}[keyof ServerEvents];

/** What a game adds to a round. Its state follows from the players, the answers, the moves and the time alone. */
export interface Game {
  /** Where the game fixes it: 0 while it isn't known. */
  readonly starttime?: number;
  heart?(): number;
  /** What the finish list says besides. */
  shareOf?(id: number): { damage: number; control: number };
  /** Whether this slot is this player's to answer. */
  isOpen(player: Player, slot: number, at: number): boolean;
  /** Whether the slot's time ran out at this moment: phones hand in then what is typed. */
  endsAt?(slot: number, at: number): boolean;
  /** Where the game has marks and points of its own. */
  judge?(player: Player, slot: number, ua: string): { right: boolean; score: number };
  /** What a robot's right answer brings, where the game has points of its own. */
  worth?(player: Player, slot: number): number;
  /** False for slots that are answered together with another one, and count once with it. */
  isOne?(slot: number): boolean;
  /** Answers that somebody can give in a second: 1 by default. */
  readonly pace?: number;
  /** The slot that a robot answers next, and since when it can. */
  turn(player: Player): { slot: number; since: number } | undefined;
  /** A new answer has been counted. */
  note(player: Player, answer: SavedAnswer): void;
  /** Whether a pupil's move would do anything: only then it is kept. Without it they make none. */
  takes?(move: Move): boolean;
  move(move: Move, at: number): void;
  /** What the clock alone brings next. */
  next(): { t: number; run: () => void } | undefined;
  isOver(now: number): boolean;
  /** What phones should hear: all of it, or what has changed since they were told last. */
  news(full: boolean): News[];
  /** A player has taken a seat, or left it. */
  seated?(player: Player): void;
  /** Moves that the room has to make because phones are gone; `awayFor` gives milliseconds. */
  replace?(awayFor: (id: number) => number): Move[];
}
