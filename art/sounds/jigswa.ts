/*
 * Describes the small sounds of handling puzzle pieces and a closing fanfare.
 */
import { line, type Played } from '../music/notes';

/**
 * In the fanfare, the plus sign puts E6 and G6 on the same step, so five steps of 90 ms carry six
 * notes.
 */
export default {
  light: { notes: line('bell', 70, 'A6 D7', 0.7), loudness: -6 },
  click: {
    notes: [
      { at: 0, on: 'wood', pitch: 1300 },
      { at: 45, on: 'knock', pitch: 260, level: 0.8 },
      { at: 90, on: 'marimba', pitch: 'G5', level: 0.6 },
      { at: 180, on: 'marimba', pitch: 'C6', level: 0.6 },
    ],
  },
  bump: {
    notes: [
      { at: 0, on: 'knock', pitch: 170 },
      { at: 180, on: 'knock', pitch: 150, level: 0.8 },
    ],
  },
  done: { notes: line('marimba', 90, 'C5 E5 G5 C6 E6+G6', 0.9) },
} satisfies Record<string, Played>;
