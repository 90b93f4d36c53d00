import { line, type Played } from '../music/notes';

export default {
  /** A lid jumps off. */
  open: {
    notes: [
      { at: 0, on: 'wood', pitch: 620, level: 0.8 },
      { at: 40, on: 'whistle', pitch: 420, glide: [760, 1180], ms: 90, swell: [0.8, 1, 0.2], level: 0.5 },
    ],
    loudness: -3,
  },
  /** The lollipop appears, waves and disappears. */
  hello: { notes: [...line('bell', 130, 'E5 G5 C6 . . G5 E5 . C5', 0.7), { at: 1480, on: 'wood', pitch: 480 }] },
  /** Boxes slide over a table. */
  slide: { notes: [{ at: 0, on: 'paper', pitch: 700, ms: 150, rise: 1.4, level: 0.6 }], loudness: -14 },
} satisfies Record<string, Played>;
