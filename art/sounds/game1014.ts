/*
 * Collects the snow and ice sounds of one game and its tune, most of them computed by one small
 * helper.
 */
import { tuneOf } from '../music/songs';
import type { Note, Played } from '../music/notes';

/**
 * Passes indexes from 0 to `count` - 1.
 */
const steps = (count: number, make: (i: number) => Note): Note[] => Array.from({ length: count }, (_, i) => make(i));

/**
 * In `crunch` the pitch repeats after four notes and the level after three, so no pair of the two
 * comes back within the nine notes. The count of `icicles` must match its list of five pitches.
 */
export default {
  /** Snow crunches under a heavy snowball. */
  crunch: {
    notes: steps(9, (i) => ({
      at: i * 85 + (i % 3) * 12,
      on: 'brush',
      pitch: 1500 + (i % 4) * 300,
      level: 0.6 + (i % 3) * 0.2,
    })),
    loudness: -4,
  },
  icicles: {
    notes: steps(5, (i) => ({ at: i * 70, on: 'bell', pitch: ['E6', 'G6', 'B6', 'D6', 'E6'][i]!, level: 0.7 })),
    loudness: -5,
  },
  burst: {
    notes: [
      { at: 0, on: 'knock', pitch: 90 },
      { at: 0, on: 'paper', pitch: 700, ms: 420, rise: 3 },
      ...steps(6, (i): Note => ({ at: 120 + i * 60, on: 'brush', pitch: 2600 - i * 250, level: 0.6 })),
    ],
  },
  /** Sledge bells. */
  tune: tuneOf({ song: 'walk', key: 3, step: 270, lead: 'bell', beat: 'S.S.S.SS' }),
} satisfies Record<string, Played>;
