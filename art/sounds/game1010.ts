/*
 * Collects the night sounds of one game and its tune, from a template for footsteps and a light to
 * a slow descent on two instruments.
 */
import { tuneOf } from '../music/songs';
import { line, rising, type Played } from '../music/notes';

/**
 * The breath in of `snore` ends at 480, and the whistle at 520 is the breath out, after a pause of
 * 40 ms. In `night` the marimba plays each bell note one octave lower, so a change to one line
 * needs the same change in the other.
 */
export default {
  /** Footsteps, a light switch, and one note of a music box. */
  ...rising('light', (pitch) => ({
    notes: [
      { at: 330, on: 'wood', pitch: 700, level: 0.5 },
      { at: 420, on: 'wood', pitch: 700, level: 0.5 },
      { at: 500, on: 'wood', pitch: 1700, level: 0.4 },
      { at: 520, on: 'bell', pitch, level: 0.7 },
    ],
  })),
  snore: {
    notes: [
      {
        at: 0,
        on: 'voice',
        pitch: 90,
        glide: [110, 95],
        ms: 480,
        mouth: 'o a',
        head: 1.1,
        breath: 0.6,
        rough: 1,
        swell: [0.2, 0.9, 0.4],
      },
      { at: 520, on: 'whistle', pitch: 900, glide: [620], ms: 330, swell: [0.3, 0.5, 0.1], level: 0.4 },
    ],
  },
  night: { notes: [...line('bell', 170, 'E6 C6 A5 G5 E5 C5', 0.6), ...line('marimba', 170, 'E5 C5 A4 G4 E4 C4', 0.4)] },
  /** A music box, and a cricket outside. */
  tune: tuneOf({
    song: 'sway',
    key: 5,
    step: 360,
    lead: 'bell',
    chords: 'bell',
    around: { on: 'whistle', pitch: 4200, ms: 700, swell: [0.6, 1, 0.6], shake: [26, 0.9], breath: 0, level: 0.02 },
  }),
} satisfies Record<string, Played>;
