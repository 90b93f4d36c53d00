/*
 * Describes a steam engine's quickening puffs, a two-part toot and its travelling music.
 */
import { tuneOf } from '../music/songs';
import type { Note, Played } from '../music/notes';

/**
 * The factor shortens the gaps: starts are 0, 142.5, 270, 382.5, 480 and 562.5 ms. It suits short
 * lists only, since after index 10 the start times would run backwards.
 */
const puffs: Note[] = Array.from({ length: 6 }, (_, i) => ({
  at: 150 * i * (1 - i * 0.05),
  on: 'paper',
  pitch: 700 + i * 40,
  ms: 90,
  rise: 0.5,
  level: 1 - i * 0.08,
}));

/**
 * The toot sounds three pitches together, first at 0 and again at 240 ms, where they sag by 3
 * percent.
 */
export default {
  /** The steam engine starts. */
  puff: { notes: puffs, loudness: -4 },
  toot: {
    notes: [392, 494, 587].flatMap((pitch): Note[] => [
      { at: 0, on: 'whistle', pitch, glide: [pitch], ms: 170, swell: [0.6, 1, 0.6], level: 0.6 },
      { at: 240, on: 'whistle', pitch, glide: [pitch, pitch * 0.97], ms: 420, swell: [0.6, 1, 0.8, 0.1], level: 0.6 },
    ]),
  },
  /** Wheels on the joints of the rails. */
  tune: tuneOf({ song: 'walk', key: 0, step: 220, lead: 'string', second: 'reed', beat: 'ss.sss.s' }),
} satisfies Record<string, Played>;
