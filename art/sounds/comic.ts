// Sounds as in a funny film.
import type { Note, Played } from '../music/notes';

/**
 * Calls `make` with indexes that start at 0, so a sound can compute the time, pitch and level of
 * each note from its place in the row. A count of 0 gives an empty list.
 */
const times = (count: number, make: (i: number) => Note): Note[] => Array.from({ length: count }, (_, i) => make(i));
/**
 * One falling drop, as a short whistle whose glide target is 1.9 times its own pitch: `drop(420,
 * 620, 0.16)` starts at 420 ms and slides from 620 to 1178. Callers choose the level, and `splash`
 * lowers it from 0.16 to 0.1 so that the later drops fade behind the splash.
 */
const drop = (at: number, pitch: number, level: number): Note => ({
  at,
  on: 'whistle',
  pitch,
  glide: [pitch * 1.9],
  ms: 60,
  swell: [1, 0.5],
  level,
});

/**
 * In `giggle` the extra 40 ms from the fifth note on make a small catch of breath: the starts are
 * 0, 125, 250, 375, 540 and 665. Its two pitch lists must have as many entries as the count,
 * because the `!` hides an undefined pitch from the compiler. In `boing` the glide swings around
 * 165 by a shrinking amount (130, then 201.9, then about 141.5), and `mouth` has 15 vowels to go
 * with the 15 glide points. In `drum-roll` both layers share the 48 ms step; the last strokes
 * start at 1392, just before the closing hit at 1500.
 */
export default {
  giggle: {
    notes: times(6, (i) => ({
      at: i * 125 + (i > 3 ? 40 : 0),
      on: 'voice',
      pitch: [430, 520, 500, 470, 520, 460][i]!,
      glide: [[400, 480, 460, 430, 470, 380][i]!],
      ms: 95,
      mouth: 'i e',
      head: 0.78,
      breath: 0.22,
      level: 1 - i * 0.08,
    })),
  },
  /** "Uh-oh", in two notes. */
  oops: {
    notes: [
      { at: 0, on: 'voice', pitch: 360, glide: [380], ms: 150, mouth: 'a', head: 0.8, breath: 0.05 },
      {
        at: 240,
        on: 'voice',
        pitch: 290,
        glide: [285, 240],
        ms: 330,
        mouth: 'o o u',
        head: 0.8,
        swell: [0.9, 1, 0.3],
      },
    ],
  },
  yawn: {
    notes: [
      {
        at: 0,
        on: 'voice',
        pitch: 230,
        glide: [330, 410, 380, 280, 190],
        ms: 1350,
        mouth: 'o a a a o u',
        head: 0.85,
        breath: 0.16,
        swell: [0.1, 0.7, 1, 0.9, 0.6, 0.1],
      },
    ],
  },
  /** A spring that vibrates less and less. */
  boing: {
    notes: [
      {
        at: 0,
        on: 'voice',
        pitch: 190,
        glide: Array.from({ length: 15 }, (_, i) => 165 + (i % 2 ? 45 : -35) * 0.82 ** i),
        ms: 900,
        mouth: 'o e o e o e o e o e o e o e o',
        head: 0.8,
        breath: 0,
        swell: [1, 0.8, 0.6, 0.42, 0.28, 0.17, 0.09, 0.03],
      },
      { at: 0, on: 'wood', pitch: 330, level: 0.5 },
    ],
  },
  splash: {
    notes: [
      { at: 0, on: 'knock', pitch: 120, level: 0.5 },
      { at: 0, on: 'paper', pitch: 900, ms: 260, rise: 3.5 },
      { at: 90, on: 'paper', pitch: 2600, ms: 620, rise: 0.35, level: 0.8 },
      drop(420, 620, 0.16),
      drop(560, 820, 0.14),
      drop(640, 540, 0.12),
      drop(790, 900, 0.1),
    ],
  },
  pop: {
    notes: [{ at: 0, on: 'whistle', pitch: 260, glide: [520, 1150], ms: 70, swell: [1, 0.9, 0.3], breath: 0.02 }],
  },
  whoosh: {
    notes: [
      { at: 0, on: 'paper', pitch: 420, ms: 330, rise: 4.5 },
      { at: 200, on: 'paper', pitch: 1900, ms: 330, rise: 0.3, level: 0.9 },
    ],
    loudness: -3,
  },
  /** A drum roll that gets louder. */
  'drum-roll': {
    notes: [
      ...times(30, (i): Note => ({ at: i * 48, on: 'brush', pitch: i % 2 ? 1500 : 1700, level: 0.5 + i * 0.03 })),
      ...times(30, (i): Note => ({ at: i * 48, on: 'knock', pitch: 210, level: 0.05 + i * 0.006 })),
      { at: 1500, on: 'knock', pitch: 150, level: 0.9 },
      { at: 1500, on: 'brush', pitch: 2600, level: 1.8 },
    ],
  },
  sneeze: {
    notes: [
      { at: 0, on: 'voice', pitch: 280, glide: [330], ms: 170, mouth: 'a', head: 0.8, breath: 0.3, level: 0.45 },
      { at: 260, on: 'voice', pitch: 310, glide: [400], ms: 230, mouth: 'a', head: 0.8, breath: 0.3, level: 0.6 },
      { at: 560, on: 'paper', pitch: 3300, ms: 130, rise: 0.8, level: 1.3 },
      {
        at: 620,
        on: 'voice',
        pitch: 430,
        glide: [350, 230],
        ms: 270,
        mouth: 'i u u',
        head: 0.8,
        breath: 0.18,
        swell: [1, 0.8, 0.2],
      },
    ],
  },
} satisfies Record<string, Played>;
