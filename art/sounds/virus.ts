import { rising, type Note, type Played } from '../score';

export default {
  /** Claws in the earth, and how far it has come. */
  ...rising('dig', (pitch) => ({
    notes: [
      ...[0, 130, 270, 400].map((at, i): Note => ({
        at,
        on: 'paper',
        pitch: 420 + (i % 2) * 160,
        ms: 110,
        rise: 0.6,
        level: 0.5,
      })),
      { at: 120, on: 'marimba', pitch, level: 0.9 },
    ],
  })),
  /** It falls, and slides off. */
  net: {
    notes: [
      { at: 0, on: 'whistle', pitch: 900, glide: [900, 420], ms: 380, swell: [0.2, 0.5, 0.1], level: 0.5 },
      { at: 400, on: 'knock', pitch: 'G3' },
      { at: 520, on: 'paper', pitch: 500, ms: 300, rise: 0.4, level: 0.6 },
    ],
  },
} satisfies Record<string, Played>;
