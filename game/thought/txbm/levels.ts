export type Dragon = 'jade' | 'azure' | 'ruby';

export interface Level {
  rowers: number;
  /** Who waits on the bank: the rowers and some others. */
  cards: number;
  /** The others look like the rowers. */
  isAlike: boolean;
}

const level = (rowers: number, cards: number, isAlike = false): Level => ({ rowers, cards, isAlike });

export const levels: readonly Level[] = [
  level(2, 4),
  level(3, 4),
  level(3, 6),
  level(4, 6),
  level(4, 8),
  level(5, 8),
  level(5, 10),
  level(6, 10),
  level(6, 10, true),
  level(7, 10, true),
];

/** Milliseconds to look, and to call everybody back. */
export const lookTime = ({ rowers }: Level) => (2 * rowers + 2) * 1000;
export const findTime = ({ rowers }: Level) => 9000 * rowers;

/** Each dragon has some levels, and the last one rows in the evening. */
export const dragonOf = (level: number): Dragon => (level < 4 ? 'jade' : level < 8 ? 'azure' : 'ruby');
export const timeOf = (level: number) => (dragonOf(level) === 'ruby' ? 'evening' : 'day');
