import type { Played } from '../music/notes';

export default {
  /** The monster spits out a star. */
  shooting: {
    notes: [
      { at: 0, on: 'whistle', pitch: 300, glide: [620], ms: 80, swell: [1, 0.4], breath: 0.03 },
      { at: 60, on: 'wood', pitch: 620, level: 0.5 },
    ],
    loudness: -8,
  },
  /** A star bursts on the monster's belly, and the monster laughs. */
  boomer: {
    notes: [
      { at: 0, on: 'paper', pitch: 900, ms: 180, rise: 2.6 },
      { at: 20, on: 'bell', pitch: 'G5', level: 0.6 },
      { at: 90, on: 'bell', pitch: 'C6', level: 0.6 },
      { at: 170, on: 'voice', pitch: 470, glide: [430], ms: 90, mouth: 'i e', head: 0.7, breath: 0.2, level: 0.7 },
      { at: 290, on: 'voice', pitch: 520, glide: [470], ms: 90, mouth: 'i e', head: 0.7, breath: 0.2, level: 0.6 },
    ],
    loudness: -3,
  },
} satisfies Record<string, Played>;
