import { tuneOf } from '../music/songs';
import { rising, type Played } from '../music/notes';

export default {
  /** Water sprays out of the elephant's trunk and falls in drops. */
  ...rising('shower', (pitch) => ({
    notes: [
      { at: 0, on: 'paper', pitch: 1800, ms: 420, rise: 1.8 },
      { at: 330, on: 'paper', pitch: 4200, ms: 380, rise: 0.5, level: 0.6 },
      { at: 420, on: 'marimba', pitch, level: 0.8 },
    ],
  })),
  /** A slow elephant. */
  tune: tuneOf({
    song: 'sway',
    key: -1,
    step: 330,
    lead: 'marimba',
    second: 'reed',
    beat: 'k..s.s',
    around: { on: 'whistle', pitch: 900, glide: [1500], ms: 60, swell: [1, 0.3], level: 0.12 },
  }),
} satisfies Record<string, Played>;
