/*
 * Describes the sounds of eating: food sliding, a gulp, chewing and a clink.
 */
import type { Played } from '../music/notes';

/**
 * In the gulp, the voice starts at 250 ms, 10 ms after the air has ended. The munch has three
 * bites 170 ms apart, each quieter than the last, then a contented hum from 560 to 980 ms.
 */
export default {
  slide: {
    notes: [
      { at: 0, on: 'paper', pitch: 1600, ms: 260, rise: 0.6, level: 0.6 },
      { at: 250, on: 'bell', pitch: 'A6', level: 0.2 },
    ],
    loudness: -5,
  },
  gulp: {
    notes: [
      { at: 0, on: 'paper', pitch: 600, ms: 240, rise: 2.4, level: 0.6 },
      { at: 250, on: 'voice', pitch: 230, glide: [140, 240], ms: 150, mouth: 'o u', head: 1, breath: 0.05 },
    ],
  },
  munch: {
    notes: [
      { at: 0, on: 'brush', pitch: 1500 },
      { at: 170, on: 'brush', pitch: 1700, level: 0.8 },
      { at: 340, on: 'brush', pitch: 1400, level: 0.6 },
      { at: 560, on: 'voice', pitch: 150, glide: [190, 170, 130], ms: 420, mouth: 'm a m', head: 1.05, level: 0.8 },
    ],
  },
  clink: {
    notes: [
      { at: 0, on: 'bell', pitch: 'E7', level: 0.7 },
      { at: 20, on: 'wood', pitch: 1800, level: 0.5 },
    ],
    loudness: -5,
  },
} satisfies Record<string, Played>;
