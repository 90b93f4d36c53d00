/*
 * Describes wooden pieces falling and joining.
 */
import type { Played } from '../music/notes';

/**
 * The index pairs eight start times with eight pitches, so both lists must grow together. The
 * level drops from 1 to 0.37.
 */
export default {
  /** Wooden pieces fall on the floor. */
  fall: {
    notes: [0, 55, 90, 150, 190, 260, 310, 400].map((at, i) => ({
      at,
      on: 'wood',
      pitch: [620, 480, 760, 540, 690, 430, 580, 500][i]!,
      level: 1 - i * 0.09,
    })),
    loudness: -4,
  },
  join: {
    notes: [
      { at: 0, on: 'wood', pitch: 700 },
      { at: 60, on: 'wood', pitch: 980 },
      { at: 70, on: 'marimba', pitch: 'G5', level: 0.6 },
    ],
    loudness: -3,
  },
} satisfies Record<string, Played>;
