/*
 * Collects a pond's effects and its tune, where the template for the croaks uses both the pitch
 * and the index that `rising` hands to it.
 */
import { tuneOf } from '../music/songs';
import { rising, type Played } from '../music/notes';

/**
 * The marimba takes the given pitch, but the two croaks climb by their own formulas: the first
 * goes from 150 to 190 at index 0 and from 172 to 216 at index 1. The targets grow faster than the
 * starts, so later croaks also slide further. In `sink` the three bubbles likewise start at 260,
 * 320 and 380 and reach 520, 610 and 700.
 */
export default {
  /** The frog jumps and croaks, one note higher each time. */
  ...rising('croak', (pitch, i) => ({
    notes: [
      { at: 0, on: 'whistle', pitch: 300, glide: [700, 420], ms: 420, swell: [0.4, 0.7, 0.2], level: 0.4 },
      { at: 450, on: 'knock', pitch: 200, level: 0.6 },
      { at: 500, on: 'marimba', pitch, level: 0.6 },
      {
        at: 560,
        on: 'voice',
        pitch: 150 + i * 22,
        glide: [190 + i * 26],
        ms: 130,
        mouth: 'o a',
        head: 0.7,
        rough: 0.9,
      },
      {
        at: 730,
        on: 'voice',
        pitch: 170 + i * 24,
        glide: [240 + i * 30],
        ms: 190,
        mouth: 'a e',
        head: 0.7,
        rough: 0.9,
      },
    ],
  })),
  sink: {
    notes: [
      { at: 0, on: 'paper', pitch: 1200, ms: 260, rise: 0.5 },
      ...[180, 300, 400].map((at, i) => ({
        at,
        on: 'whistle' as const,
        pitch: 260 + i * 60,
        glide: [520 + i * 90],
        ms: 80,
        level: 0.6,
      })),
    ],
  },
  /** A pond at noon. */
  tune: tuneOf({
    song: 'walk',
    key: 7,
    step: 290,
    lead: 'marimba',
    way: 'broken',
    beat: '..s...s.',
    around: { on: 'whistle', pitch: 900, glide: [1500], ms: 60, swell: [1, 0.3], level: 0.12 },
  }),
} satisfies Record<string, Played>;
