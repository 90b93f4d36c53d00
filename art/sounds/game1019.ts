/*
 * Builds the robot's sounds as lists of timed notes: seven growing previews of its song, the whole
 * song with percussion, and background music. The previews and the whole song read the same list
 * of pitches, so a change there alters both.
 */
import { tuneOf } from '../music/songs';
import type { Note, Played } from '../music/notes';

/** Notes of the robot's song. Each new part adds one. */
const song = [523, 659, 784, 659, 880, 784, 1047, 988, 784, 880, 1047, 1319];
/**
 * The default length of 80 ms equals the spacing in the beep entries, so those tones join without
 * a gap.
 */
const beep = (pitch: number, at: number, ms = 80): Note => ({
  at,
  on: 'whistle',
  pitch,
  glide: [pitch, pitch],
  ms,
  swell: [1, 1, 0.9],
  breath: 0,
  level: 0.7,
});
/**
 * Six clicks from 0 to 240 ms, done before the first beep at 330.
 */
const ratchet: Note[] = [0, 1, 2, 3, 4, 5].map((i) => ({ at: i * 48, on: 'wood', pitch: 1500 + i * 40, level: 0.6 }));

/**
 * beep-0 plays one pitch and beep-6 plays seven, the last starting at 330 + 6 * 80 = 810 ms.
 */
export default {
  ...Object.fromEntries(
    Array.from({ length: 7 }, (_, k): [string, Played] => [
      `beep-${k}`,
      { notes: [...ratchet, ...song.slice(0, k + 1).map((pitch, i) => beep(pitch, 330 + i * 80))], loudness: -5 },
    ]),
  ),
  song: {
    notes: song.flatMap((pitch, i) => [
      beep(pitch, i * 110, 100),
      { at: i * 110, on: i % 2 ? 'wood' : 'knock', pitch: i % 2 ? 700 : 120, level: 0.5 },
    ]),
    loudness: -4,
  },
  /** A workshop full of ticking things. */
  tune: tuneOf({
    song: 'tiptoe',
    key: 0,
    step: 240,
    lead: 'marimba',
    second: 'string',
    way: 'broken',
    beat: 'wWwWwWw.',
  }),
} satisfies Record<string, Played>;
