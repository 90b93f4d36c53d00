/*
 * Collects the sounds and the background tune of one game, with a set of knocks made by `rising`
 * from a single template next to sounds that stand alone.
 */
import { tuneOf } from '../music/songs';
import { rising, type Played } from '../music/notes';

/**
 * The pitches of `roll` repeat 420, 470, 520, which gives an uneven turning sound. Each `peep`
 * lasts 90 ms, so 60 ms stay free before the second one.
 */
export default {
  /** A beak knocks on an eggshell. */
  ...rising('knock', (pitch) => ({
    notes: [
      { at: 190, on: 'wood', pitch: 1300 },
      { at: 290, on: 'wood', pitch: 1500, level: 0.8 },
      { at: 330, on: 'marimba', pitch, level: 0.9 },
    ],
  })),
  peep: {
    notes: [0, 150].map((at) => ({
      at,
      on: 'whistle',
      pitch: 2300,
      glide: [3100, 2500],
      ms: 90,
      swell: [0.6, 1, 0.3],
    })),
    loudness: -4,
  },
  roll: {
    notes: Array.from({ length: 12 }, (_, i) => ({ at: i * 66, on: 'wood', pitch: 420 + (i % 3) * 50, level: 0.6 })),
    loudness: -4,
  },
  /** A barn on a lazy afternoon. */
  tune: tuneOf({ song: 'walk', key: 5, step: 250, lead: 'string', chords: 'string', beat: 'k.w...w.' }),
} satisfies Record<string, Played>;
