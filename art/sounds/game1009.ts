/*
 * Collects bright bell sounds and a tune for one game, doubling the bells with a marimba to give
 * them a clearer start.
 */
import { tuneOf } from '../music/songs';
import { line, rising, type Played } from '../music/notes';

/**
 * In `star` the paper ends at 260, just before the bell. Both lines of `alive` need the same notes
 * and step, or the instruments drift apart.
 */
export default {
  /** Glass bells. */
  ...rising('star', (pitch) => ({
    notes: [
      { at: 0, on: 'paper', pitch: 3200, ms: 260, rise: 1.6, level: 0.25 },
      { at: 290, on: 'bell', pitch, level: 0.8 },
      { at: 300, on: 'marimba', pitch, level: 0.5 },
    ],
  })),
  fan: { notes: [300, 440, 580].map((at) => ({ at, on: 'paper', pitch: 700, ms: 140, rise: 1.8 })) },
  alive: { notes: [...line('bell', 90, 'C5 E5 G5 C6 E6', 0.6), ...line('marimba', 90, 'C5 E5 G5 C6 E6', 0.5)] },
  /** Calm music for a starry sky. */
  tune: tuneOf({ song: 'dream', key: 2, step: 380, lead: 'bell', chords: 'bell', way: 'flowing' }),
} satisfies Record<string, Played>;
