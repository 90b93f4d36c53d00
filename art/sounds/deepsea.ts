/*
 * Describes the underwater effects as lists of notes with start times in milliseconds, where small
 * helpers and index formulas fill in the repeated notes and the longer sounds are written out by
 * hand.
 */
import { line, type Note, type Played } from '../music/notes';

/**
 * The glide target follows the pitch, so a bubble at 380 slides up to 722 and all bubbles keep the
 * same shape.
 */
const bubble = (at: number, pitch: number): Note => ({
  at,
  on: 'whistle',
  pitch,
  glide: [pitch * 1.9],
  ms: 60,
  swell: [1, 0.4],
  level: 0.35,
});

/**
 * The nine clicks of `winch` go down from 880 to 560 while the level drops from 0.7 to 0.38. In
 * `slurp` the last whistle waits until 850, because the paper and the voice both last 820 ms.
 */
export default {
  winch: {
    notes: Array.from({ length: 9 }, (_, i) => ({
      at: i * 68,
      on: 'wood' as const,
      pitch: 880 - i * 40,
      level: 0.7 - i * 0.04,
    })),
    loudness: -4,
  },
  bite: { notes: [{ at: 0, on: 'knock', pitch: 150 }, bubble(70, 380), bubble(150, 520), bubble(210, 440)] },
  treasure: {
    notes: [{ at: 0, on: 'wood', pitch: 300 }, ...line('bell', 75, 'C6 E6 G6 C7 E7', 0.8, 60)],
  },
  float: {
    notes: [
      {
        at: 0,
        on: 'whistle',
        pitch: 260,
        glide: [420, 380, 620, 560, 900],
        ms: 1000,
        swell: [0.3, 1, 0.8, 0.2],
        shake: [7, 0.05],
      },
    ],
  },
  slurp: {
    notes: [
      { at: 0, on: 'paper', pitch: 700, ms: 820, rise: 4 },
      {
        at: 0,
        on: 'voice',
        pitch: 180,
        glide: [260, 420, 700],
        ms: 820,
        mouth: 'u u i',
        head: 0.9,
        breath: 0.5,
        level: 0.5,
      },
      { at: 850, on: 'whistle', pitch: 300, glide: [900], ms: 60, level: 0.7 },
    ],
  },
  horn: {
    notes: [
      { at: 0, on: 'voice', pitch: 165, glide: [165], ms: 260, mouth: 'u o', head: 1, breath: 0.02 },
      { at: 340, on: 'voice', pitch: 165, glide: [160], ms: 520, mouth: 'u o u', head: 1, breath: 0.02 },
    ],
    loudness: -4,
  },
} satisfies Record<string, Played>;
