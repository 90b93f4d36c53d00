/*
 * Describes an insect-like buzz and summer music with a faint hum behind it.
 */
import { tuneOf } from '../music/songs';
import type { Played } from '../music/notes';

/**
 * The buzz lasts 760 ms, so the marimba note at 700 covers its end. The background hum's swell
 * begins and ends at 0, which lets it fade in and out instead of cutting off.
 */
export default {
  buzz: {
    notes: [
      {
        at: 0,
        on: 'voice',
        pitch: 190,
        glide: [235, 220, 260, 210],
        ms: 760,
        mouth: 'm',
        head: 0.5,
        rough: 0.7,
        shake: [26, 0.05],
        swell: [0.2, 1, 0.8, 0.2],
      },
      { at: 700, on: 'marimba', pitch: 'E5', level: 0.7 },
    ],
    loudness: -4,
  },
  /** Humming summer music. */
  tune: tuneOf({
    song: 'sway',
    key: -3,
    step: 340,
    lead: 'string',
    second: 'whistle',
    way: 'broken',
    around: {
      on: 'voice',
      pitch: 150,
      glide: [158, 150, 162, 150],
      ms: 2600,
      mouth: 'm',
      head: 0.5,
      rough: 0.5,
      swell: [0, 1, 0.7, 0],
      level: 0.05,
    },
  }),
} satisfies Record<string, Played>;
