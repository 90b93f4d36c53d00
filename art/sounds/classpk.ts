// What is thrown in the class contest, and keys that lose their order.
import type { Note } from '../score';

export default {
  rose: {
    notes: [
      { at: 0, on: 'whistle', pitch: 880, glide: [1320], ms: 120, level: 0.5 },
      { at: 140, on: 'bell', pitch: 'E6', level: 0.6 },
    ] as Note[],
  },
  splat: {
    notes: [
      { at: 0, on: 'paper', pitch: 700, ms: 160, level: 1 },
      { at: 60, on: 'whistle', pitch: 300, glide: [130], ms: 160, level: 0.6 },
    ] as Note[],
  },
  keys: {
    notes: [0, 1, 2, 3, 4, 5].map((i): Note => ({
      at: i * 60,
      on: 'wood',
      pitch: 500 + ((i * 170) % 400),
      level: 0.7,
    })),
  },
  /** A floor comes down, and settles. */
  floor: {
    notes: [
      { at: 180, on: 'knock', pitch: 'C3', level: 1 },
      { at: 330, on: 'knock', pitch: 'E3', level: 0.6 },
      { at: 450, on: 'wood', pitch: 'G4', level: 0.5 },
    ] as Note[],
  },
  roof: {
    notes: [
      { at: 200, on: 'knock', pitch: 'C3', level: 1 },
      ...['C5', 'E5', 'G5', 'C6'].map((pitch, i): Note => ({ at: 420 + i * 110, on: 'marimba', pitch, level: 0.9 })),
    ] as Note[],
  },
};
