import { line, type Played } from '../music/notes';

export default {
  /** A bell when the last piece of a kind has been sold. */
  bell: {
    notes: [
      { at: 0, on: 'bell', pitch: 'A6', level: 0.9 },
      { at: 90, on: 'bell', pitch: 'A6', level: 0.6 },
      { at: 0, on: 'wood', pitch: 1700, level: 0.4 },
    ],
    loudness: -6,
  },
  /** The till opens, and coins fall. */
  till: {
    notes: [
      { at: 0, on: 'wood', pitch: 500, level: 0.8 },
      { at: 60, on: 'bell', pitch: 'E6', level: 0.9 },
      ...line('bell', 70, 'C7 A6 D7 G6', 0.35, 240),
    ],
    loudness: -4,
  },
} satisfies Record<string, Played>;
