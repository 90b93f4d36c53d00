/*
 * Collects wind, broom and dinosaur sounds with the tune of one game, all as fixed data without
 * numbered variants.
 */
import { tuneOf } from '../music/songs';
import type { Note, Played } from '../music/notes';

/**
 * The strokes of `sweep` last 150 ms and start 170 ms apart, so 20 ms separate them. In `yawn` the
 * pitch and its five glide points match the six vowels and the six swell values.
 */
export default {
  sweep: {
    notes: [0, 170, 340].map((at): Note => ({ at, on: 'paper', pitch: 2400, ms: 150, rise: 1.6, level: 0.8 })),
    loudness: -5,
  },
  gust: { notes: [{ at: 0, on: 'paper', pitch: 500, ms: 620, rise: 2.6 }], loudness: -5 },
  /** A very large dinosaur yawns. */
  yawn: {
    notes: [
      {
        at: 0,
        on: 'voice',
        pitch: 70,
        glide: [95, 125, 120, 90, 62],
        ms: 1300,
        mouth: 'o a a a o u',
        head: 1.5,
        breath: 0.12,
        rough: 0.2,
        swell: [0.2, 0.8, 1, 0.9, 0.6, 0.1],
      },
    ],
  },
  /** Music for an old desert with wind. */
  tune: tuneOf({
    song: 'tiptoe',
    key: 5,
    step: 370,
    lead: 'reed',
    chords: 'string',
    way: 'held',
    beat: 's...s.s.',
    around: { on: 'paper', pitch: 700, ms: 3800, rise: 0.6, level: 0.3 },
  }),
} satisfies Record<string, Played>;
