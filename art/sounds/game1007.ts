import { tuneOf } from '../music/songs';
import { rising, type Played } from '../music/notes';

export default {
  /** A thing is thrown and caught on a nose. */
  ...rising('catch', (pitch, i) => ({
    notes: [
      { at: 0, on: 'whistle', pitch: 420, glide: [820 + i * 50, 560], ms: 420, swell: [0.5, 0.8, 0.3], level: 0.5 },
      { at: 500, on: 'marimba', pitch },
      { at: 500, on: 'wood', pitch: 420, level: 0.6 },
    ],
  })),
  wobble: {
    notes: [
      {
        at: 0,
        on: 'voice',
        pitch: 300,
        glide: [420, 280, 440, 300],
        ms: 760,
        mouth: 'u o u o u',
        head: 0.8,
        breath: 0.05,
      },
    ],
  },
  /** A beach with somebody who plays a small guitar. */
  tune: tuneOf({
    song: 'sway',
    key: 4,
    step: 270,
    lead: 'string',
    chords: 'string',
    around: { on: 'paper', pitch: 420, ms: 3600, rise: 2.2, level: 0.4 },
  }),
} satisfies Record<string, Played>;
