/*
 * Collects the bird and doorbell sounds of one game and its tune, turning a table of pitches into
 * numbered sounds.
 */
import { tuneOf } from '../music/songs';
import type { Note, Played } from '../music/notes';

/**
 * The length equals the step of 95 ms, so the flaps follow each other without a gap.
 */
const flaps = (count: number): Note[] =>
  Array.from({ length: count }, (_, i) => ({
    at: i * 95,
    on: 'paper',
    pitch: 520 + (i % 2) * 160,
    ms: 95,
    rise: 0.6,
    level: 0.9,
  }));

/** Notes of each doorbell. */
const doors: readonly (readonly string[])[] = [
  ['E5', 'C5'],
  ['G5', 'G5', 'G5'],
  ['C7', 'E7', 'C7'],
  ['C4', 'G4', 'C5'],
  ['A5', 'F5', 'D5', 'A5'],
  ['D5', 'D6'],
];

/**
 * The place in `doors` sets both the name and the instrument: index 0 becomes `door-1` on the
 * marimba, index 1 `door-2` on the bell. A new row in the middle would rename and change the later
 * ones. In `squawk` the start time also raises the pitch, to 620, 810 and 950.
 */
export default {
  wings: { notes: flaps(8), loudness: -5 },
  ...Object.fromEntries(
    doors.map((notes, i): [string, Played] => [
      `door-${i + 1}`,
      { notes: notes.map((pitch, k): Note => ({ at: k * 120, on: i % 2 ? 'bell' : 'marimba', pitch })), loudness: -2 },
    ]),
  ),
  squawk: {
    notes: [0, 190, 330].map((at): Note => ({
      at,
      on: 'voice',
      pitch: 620 + at,
      glide: [820 + at / 2, 540],
      ms: at ? 170 : 130,
      mouth: 'a e',
      head: 0.55,
      rough: 0.45,
      swell: [0.7, 1, 0.4],
    })),
  },
  /** A postman whistles on his round. */
  tune: tuneOf({ song: 'walk', key: 2, step: 250, lead: 'whistle', chords: 'string', beat: '..s...s.' }),
} satisfies Record<string, Played>;
