import { rising, type Played } from '../score';

export default {
  /** Out of a trunk, and down in drops. */
  ...rising('shower', (pitch) => ({
    notes: [
      { at: 0, on: 'paper', pitch: 1800, ms: 420, rise: 1.8 },
      { at: 330, on: 'paper', pitch: 4200, ms: 380, rise: 0.5, level: 0.6 },
      { at: 420, on: 'marimba', pitch, level: 0.8 },
    ],
  })),
} satisfies Record<string, Played>;
