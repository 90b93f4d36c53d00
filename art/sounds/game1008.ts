/*
 * Collects the water sounds and the tune of one game, and uses the index from `rising` to lift
 * several notes of each plunk together.
 */
import { tuneOf } from '../music/songs';
import { rising, type Played } from '../music/notes';

/**
 * Nothing sounds in the first 500 ms of a plunk. At index 2 the first whistle goes from 420 to 920
 * and the second from 620 to 1120. In `slurp` the seventh bubble ends at 570, inside the 620 ms of
 * the paper.
 */
export default {
  /** A stone falls into water. The sound gets higher as the water rises. */
  ...rising('plunk', (pitch, i) => ({
    notes: [
      { at: 500, on: 'knock', pitch: 150 + i * 20, level: 0.5 },
      { at: 510, on: 'whistle', pitch: 300 + i * 60, glide: [700 + i * 110], ms: 90, swell: [1, 0.4], level: 0.7 },
      { at: 640, on: 'whistle', pitch: 500 + i * 60, glide: [900 + i * 110], ms: 60, swell: [1, 0.3], level: 0.35 },
      { at: 560, on: 'marimba', pitch, level: 0.8 },
    ],
  })),
  slurp: {
    notes: [
      { at: 0, on: 'paper', pitch: 700, ms: 620, rise: 2.6 },
      ...Array.from({ length: 7 }, (_, i) => ({
        at: i * 85,
        on: 'whistle' as const,
        pitch: 240,
        glide: [460 + i * 30],
        ms: 60,
        level: 0.5,
      })),
    ],
  },
  /** Music for a dry landscape. */
  tune: tuneOf({ song: 'tiptoe', key: -2, step: 310, lead: 'whistle', chords: 'string', beat: 'k...w.w.' }),
} satisfies Record<string, Played>;
