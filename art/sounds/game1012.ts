/*
 * Collects the sea sounds and the tune of one game, with a template that places the pitched bell
 * after the jump.
 */
import { tuneOf } from '../music/songs';
import { rising, type Played } from '../music/notes';

/**
 * The gap between 220 and 380 is the time in the air. The spray of `whale` starts at 460, under
 * the voice, and goes on until 1060, after the voice has ended at 900.
 */
export default {
  /** A jump out of the water, and a ship's bell. */
  ...rising('splash', (pitch) => ({
    notes: [
      { at: 0, on: 'paper', pitch: 900, ms: 220, rise: 3 },
      { at: 380, on: 'paper', pitch: 2400, ms: 380, rise: 0.4, level: 0.7 },
      { at: 420, on: 'bell', pitch, level: 0.6 },
      { at: 420, on: 'marimba', pitch, level: 0.5 },
    ],
  })),
  whale: {
    notes: [
      { at: 0, on: 'voice', pitch: 120, glide: [170, 260, 200], ms: 900, mouth: 'u o u', head: 1.5, breath: 0.1 },
      { at: 460, on: 'paper', pitch: 2600, ms: 600, rise: 0.7, level: 0.8 },
    ],
  },
  /** An accordion on a ship. */
  tune: tuneOf({
    song: 'sway',
    key: 3,
    step: 300,
    lead: 'reed',
    beat: 'k.....',
    around: { on: 'paper', pitch: 420, ms: 3600, rise: 2.2, level: 0.4 },
  }),
} satisfies Record<string, Played>;
