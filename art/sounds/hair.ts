/*
 * Describes a light chime, a roar, a boom and a camera shutter as layered notes.
 */
import type { Played } from '../music/notes';

/**
 * The chime's three bells start 70 ms apart over a short rush of air. In the roar, the voice stops
 * 40 ms before the air does. The boom's whistle enters at 140 ms and outlasts the air, ending at
 * 380. The shutter's brush follows its second click by 10 ms.
 */
export default {
  /** Quiet enough to be played together with the praise. */
  light: {
    notes: [
      { at: 0, on: 'paper', pitch: 2400, ms: 120, rise: 2, level: 0.5 },
      { at: 30, on: 'bell', pitch: 'E6' },
      { at: 100, on: 'bell', pitch: 'A6' },
      { at: 170, on: 'bell', pitch: 'C#7', level: 0.7 },
    ],
    loudness: -6,
  },
  roar: {
    notes: [
      { at: 0, on: 'paper', pitch: 500, ms: 560, rise: 3.4 },
      { at: 0, on: 'voice', pitch: 110, glide: [180, 260], ms: 520, mouth: 'u', rough: 0.5, level: 0.4 },
    ],
    loudness: -3,
  },
  boom: {
    notes: [
      { at: 0, on: 'knock', pitch: 70, level: 1.4 },
      { at: 0, on: 'paper', pitch: 300, ms: 260, rise: 2.2 },
      { at: 140, on: 'whistle', pitch: 240, glide: [460, 380], ms: 240, swell: [0.8, 1, 0.1], level: 0.4 },
    ],
  },
  /** The shutter of a camera. */
  shutter: {
    notes: [
      { at: 0, on: 'wood', pitch: 1500, level: 0.6 },
      { at: 70, on: 'wood', pitch: 1100, level: 0.5 },
      { at: 80, on: 'brush', pitch: 5200, level: 0.4 },
    ],
    loudness: -6,
  },
} satisfies Record<string, Played>;
