/*
 * Layers a low thud, noise, bells and a computed row of sparks into an explosion, and builds a
 * separate hiss for a rocket that goes out in water.
 */
import type { Note, Played } from '../music/notes';

/** Many small sparks crackle in the air. */
const crackle = Array.from({ length: 16 }, (_, i): Note => ({
  at: 260 + i * 52 + ((i * 37) % 40),
  on: 'brush',
  pitch: 3000 + ((i * 911) % 3000),
  level: 0.5 - i * 0.026,
}));

/**
 * The sparks use remainders instead of random numbers, so `burst` is the same each time: they
 * start at 260, 349, 398, 447 and so on, with the level falling to 0.11.
 */
export default {
  burst: {
    notes: [
      { at: 0, on: 'knock', pitch: 62, level: 1.4 },
      { at: 10, on: 'paper', pitch: 380, ms: 520, rise: 0.4, level: 0.9 },
      ...crackle,
      { at: 120, on: 'bell', pitch: 'G6', level: 0.22 },
      { at: 220, on: 'bell', pitch: 'C7', level: 0.2 },
    ],
  },
  /** A rocket falls into the water. */
  fizz: {
    notes: [
      { at: 0, on: 'paper', pitch: 900, ms: 160, rise: 3 },
      { at: 100, on: 'paper', pitch: 5200, ms: 900, rise: 0.4, level: 0.8 },
      { at: 700, on: 'whistle', pitch: 420, glide: [300], ms: 120, swell: [1, 0.2], level: 0.2 },
    ],
  },
} satisfies Record<string, Played>;
