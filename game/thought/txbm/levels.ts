export type Dragon = 'jade' | 'azure' | 'ruby';

export interface Level {
  rowers: number;
  /** Number of animals on the bank: the rowers and some others. */
  cards: number;
  /** Whether the others look like the rowers. */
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

/** Milliseconds to look at the rowers, and milliseconds to call all of them back. */
export const lookTime = ({ rowers }: Level) => (2 * rowers + 2) * 1000;
export const findTime = ({ rowers }: Level) => 9000 * rowers;

/** Returns the dragon of a level. Each one has several levels, and the last one rows in the evening. */
export const dragonOf = (level: number): Dragon => (level < 4 ? 'jade' : level < 8 ? 'azure' : 'ruby');
export const timeOf = (level: number) => (dragonOf(level) === 'ruby' ? 'evening' : 'day');
