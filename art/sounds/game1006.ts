/*
 * Collects one game's effects and its tune, with one template that computes both a shower of drops
 * and a gliding whistle.
 */
import { tuneOf } from '../music/songs';
import { rising, type Played } from '../music/notes';

/**
 * The remainder scatters the drops without randomness: 3000, 3700, 4400, 3200 and so on. The
 * marimba at 700 begins before the whistle ends at 740, so the growth runs into its final note.
 */
export default {
  /** Rain falls, and the flower grows. */
  ...rising('rain', (pitch, i) => ({
    notes: [
      ...Array.from({ length: 9 }, (_, k) => ({
        at: 240 + k * 40,
        on: 'brush' as const,
        pitch: 3000 + ((k * 700) % 1900),
        level: 0.5,
      })),
      {
        at: 440,
        on: 'whistle',
        pitch: 300 + i * 40,
        glide: [520 + i * 80],
        ms: 300,
        swell: [0.4, 0.8, 0.2],
        level: 0.5,
      },
      { at: 700, on: 'marimba', pitch },
    ],
  })),
  munch: { notes: [260, 380, 500].map((at) => ({ at, on: 'paper', pitch: 1500, ms: 70, rise: 0.6 })) },
  /** Slow music for a growing flower. */
  tune: tuneOf({ song: 'dream', key: 7, step: 300, lead: 'whistle', chords: 'string', way: 'flowing' }),
} satisfies Record<string, Played>;
