/*
 * Collects the climbing sounds, a plain triple knock and the tune of one game.
 */
import { tuneOf } from '../music/songs';
import { rising, type Played } from '../music/notes';

/**
 * The order in the list isn't the order in time, since `at` decides that. Both pulls sound their
 * pitched note 100 ms after the scrape begins, at 100 and 440.
 */
export default {
  /** Two pulls up a rough tree trunk. */
  ...rising('pull', (pitch) => ({
    notes: [
      { at: 0, on: 'paper', pitch: 900, ms: 130, rise: 1.6, level: 0.6 },
      { at: 340, on: 'paper', pitch: 1100, ms: 130, rise: 1.6, level: 0.6 },
      { at: 100, on: 'marimba', pitch, level: 0.7 },
      { at: 440, on: 'wood', pitch, level: 0.8 },
    ],
  })),
  knock: { notes: [0, 130, 260].map((at) => ({ at, on: 'wood', pitch: 360 })) },
  /** Drums in the jungle. */
  tune: tuneOf({ song: 'walk', key: -2, step: 230, lead: 'marimba', second: 'whistle', beat: 'k.wW.kw.' }),
} satisfies Record<string, Played>;
