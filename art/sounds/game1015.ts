/*
 * Collects wool and cat sounds for one game and its tune.
 */
import { tuneOf } from '../music/songs';
import type { Note, Played } from '../music/notes';

/**
 * Odd clicks are 330 higher and softer, like two needles that take turns: from 1250 the pitches
 * are 1250, 1580, 1250 and so on.
 */
const clicks = (count: number, from: number): Note[] =>
  Array.from({ length: count }, (_, i) => ({
    at: i * 95,
    on: 'wood',
    pitch: from + (i % 2) * 330,
    level: i % 2 ? 0.6 : 1,
  }));

/**
 * In `purr` the start time also chooses the variant, because 0 counts as false. If the first purr
 * started later than 0, it would take the lower pitch and the other vowels too.
 */
export default {
  /** Two wooden knitting needles click quickly. */
  knit: { notes: clicks(8, 1250), loudness: -6 },
  ravel: {
    notes: [{ at: 0, on: 'whistle', pitch: 900, glide: [700, 480, 300], ms: 420, swell: [0.6, 1, 0.4] }],
    loudness: -4,
  },
  purr: {
    notes: [0, 620].map((at): Note => ({
      at,
      on: 'voice',
      pitch: at ? 62 : 70,
      glide: at ? [66, 58] : [74, 66],
      ms: 560,
      mouth: at ? 'u o' : 'o u',
      head: 0.9,
      rough: 0.6,
      shake: [24, 0.3],
      breath: 0.15,
      swell: [0.3, 1, 0.9, 0.2],
    })),
  },
  /** Warm music with clicking needles. */
  tune: tuneOf({
    song: 'dream',
    key: -3,
    step: 290,
    lead: 'marimba',
    second: 'bell',
    way: 'flowing',
    beat: 'w.W...w.',
  }),
} satisfies Record<string, Played>;
