/*
 * Describes a snail's crawl and its long slide down.
 */
import { line, type Played } from '../music/notes';

/**
 * The last argument of line is a start time: the closing C5 sounds at 1020 ms, 20 ms after the
 * voice ends.
 */
export default {
  /** The snail crawls over a rainbow: seven rising notes. */
  crawl: { notes: line('bell', 90, 'C5 D5 E5 F5 G5 A5 B5', 0.6), loudness: -4 },
  whee: {
    notes: [
      {
        at: 0,
        on: 'voice',
        pitch: 520,
        glide: [760, 900, 860, 700, 480, 330],
        ms: 1000,
        mouth: 'u i i i i i',
        head: 0.62,
        swell: [0.4, 1, 1, 0.9, 0.7, 0.2],
      },
      ...line('marimba', 1, 'C5', 0.8, 1020),
    ],
  },
} satisfies Record<string, Played>;
