/*
 * Describes the sounds of a game with soap bubbles as lists of timed notes. A helper makes the
 * bubbling note that the four sounds share, and wood, knocks, paper or bells around it tell them
 * apart.
 */
import type { Note, Played } from '../music/notes';

/**
 * The pitch slides up to 2.1 times its start, a little more than an octave: 260 ends at 546. Since
 * the glide follows from the pitch, a higher bubble keeps the same shape.
 */
const blub = (at: number, pitch: number, level = 0.7): Note => ({
  at,
  on: 'whistle',
  pitch,
  glide: [pitch * 2.1],
  ms: 80,
  swell: [0.5, 1, 0.2],
  level,
});

/**
 * Two bubbles in a row climb, as 300 and 420 do when an animal is caught. In the splat they come
 * late and softly, at 0.25 and 0.2, after a whistle that falls from 900 to 300.
 */
export default {
  /** Soap is filled into the cannon, and a bubble comes out. */
  load: {
    notes: [
      { at: 0, on: 'wood', pitch: 420, level: 0.8 },
      { at: 90, on: 'wood', pitch: 610, level: 0.6 },
      blub(150, 260, 0.4),
    ],
  },
  shoot: {
    notes: [
      { at: 0, on: 'knock', pitch: 130 },
      { at: 0, on: 'paper', pitch: 500, ms: 240, rise: 3 },
      blub(60, 240),
      blub(150, 330),
    ],
  },
  /** A bubble closes around an animal. */
  caught: {
    notes: [
      blub(0, 300),
      blub(70, 420),
      { at: 130, on: 'bell', pitch: 'B5', level: 0.5 },
      { at: 220, on: 'bell', pitch: 'F#6', level: 0.5 },
    ],
  },
  splat: {
    notes: [
      { at: 0, on: 'whistle', pitch: 900, glide: [300], ms: 60, level: 0.6 },
      { at: 20, on: 'paper', pitch: 2600, ms: 180, rise: 0.4 },
      blub(240, 700, 0.25),
      blub(330, 860, 0.2),
    ],
  },
} satisfies Record<string, Played>;
