/*
 * Describes a series of bites with rising notes, and a swallow that ends in a bell.
 */
import { rising, type Played } from '../music/notes';

/**
 * Three brush notes within 62 ms make the crunch, and the pitched note enters at 10 ms. Its level
 * grows by 0.02 per index, so index 5 plays at 0.6.
 */
export default {
  /** A crisp bite, one note higher each time. */
  ...rising('bite', (pitch, i): Played => ({
    notes: [
      { at: 0, on: 'brush', pitch: 3200, level: 0.5 },
      { at: 34, on: 'brush', pitch: 2400, level: 0.4 },
      { at: 62, on: 'brush', pitch: 3900, level: 0.35 },
      { at: 10, on: 'marimba', pitch, level: 0.5 + i * 0.02 },
    ],
    loudness: -3,
  })),
  /** The sprite swallows the flag. */
  gulp: {
    notes: [
      {
        at: 0,
        on: 'voice',
        pitch: 330,
        ms: 210,
        mouth: 'u o',
        glide: [330, 170, 420],
        swell: [0.4, 1, 0.2],
        head: 0.7,
      },
      { at: 230, on: 'bell', pitch: 'E6', level: 0.4 },
    ],
  },
} satisfies Record<string, Played>;
