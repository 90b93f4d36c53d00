/*
 * Describes a relay race: running steps, the handover of the baton and the crowd.
 */
import type { Played } from '../music/notes';

/**
 * The strides alternate 175 and 150 like two feet, fading from 0.9 to 0.45. In the cheer, seven
 * unevenly timed brush notes cycle through 2600, 2900 and 3200 over 900 ms of noise, so the
 * clapping doesn't sound mechanical.
 */
export default {
  /** Ten steps on a soft running track. */
  strides: {
    notes: Array.from({ length: 10 }, (_, i) => ({
      at: i * 95,
      on: 'knock' as const,
      pitch: i % 2 ? 150 : 175,
      level: 0.9 - i * 0.05,
    })),
    loudness: -9,
  },
  /** The baton's beads click, and the next runner starts. */
  baton: {
    notes: [
      { at: 0, on: 'wood', pitch: 1250 },
      { at: 70, on: 'wood', pitch: 1500 },
      { at: 110, on: 'marimba', pitch: 'G5', level: 0.8 },
      { at: 200, on: 'marimba', pitch: 'C6', level: 0.9 },
    ],
    loudness: -4,
  },
  /** The crowd cheers. */
  cheer: {
    notes: [
      { at: 0, on: 'paper', pitch: 900, ms: 900, rise: 1.6, level: 0.8 },
      ...[0, 130, 240, 390, 470, 610, 700].map((at, i) => ({
        at,
        on: 'brush' as const,
        pitch: 2600 + 300 * (i % 3),
        level: 0.6,
      })),
      { at: 120, on: 'whistle', pitch: 1500, glide: [2300, 1900], ms: 260, level: 0.4 },
    ],
    loudness: -8,
  },
} satisfies Record<string, Played>;
