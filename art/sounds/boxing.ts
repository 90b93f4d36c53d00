/*
 * Describes a short, low punch and a longer, brighter burst as plain data.
 */
import type { Played } from '../music/notes';

/**
 * In the burst, the knock and the paper start together, and the two bells at 120 and 210 ring
 * while the paper, 320 long, still sounds.
 */
export default {
  punch: {
    notes: [
      { at: 0, on: 'knock', pitch: 110 },
      { at: 4, on: 'paper', pitch: 420, ms: 90, rise: 0.5, level: 0.7 },
    ],
  },
  burst: {
    notes: [
      { at: 0, on: 'knock', pitch: 160 },
      { at: 0, on: 'paper', pitch: 700, ms: 320, rise: 3 },
      { at: 120, on: 'bell', pitch: 'E6', level: 0.5 },
      { at: 210, on: 'bell', pitch: 'G6', level: 0.5 },
    ],
  },
} satisfies Record<string, Played>;
