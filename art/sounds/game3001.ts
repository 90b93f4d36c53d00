import type { Played } from '../music/notes';

export default {
  /** The cue hits the white ball, which hits the others. */
  shot: {
    notes: [
      { at: 0, on: 'knock', pitch: 260, level: 0.8 },
      { at: 0, on: 'wood', pitch: 1500 },
      { at: 150, on: 'wood', pitch: 1900, level: 0.8 },
      { at: 185, on: 'wood', pitch: 1650, level: 0.6 },
      { at: 240, on: 'wood', pitch: 1800, level: 0.4 },
    ],
    loudness: -3,
  },
  /** Two balls meet. */
  touch: { notes: [{ at: 0, on: 'wood', pitch: 1900 }], loudness: -10 },
} satisfies Record<string, Played>;
