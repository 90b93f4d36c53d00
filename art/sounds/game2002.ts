import { tuneOf } from '../music/songs';
import type { Note, Played } from '../music/notes';

/** The tune of the falling dominoes. Each one plays a note. */
const tune =
  'C5 E5 G5 E5 F5 A5 C6 A5 G5 B5 D6 B5 C6 G5 E5 G5 A5 F5 D5 F5 G5 B5 D6 B5 C6 A5 F5 A5 B5 G5 D5 G5 C6 E6 G6 C6'.split(
    ' ',
  );

export default {
  ...Object.fromEntries(
    tune.slice(0, 12).map((pitch, i): [string, Played] => [
      `set-${i + 1}`,
      {
        notes: [
          { at: 0, on: 'wood', pitch: 760 },
          { at: 0, on: 'marimba', pitch, level: 0.7 },
        ],
        loudness: -3,
      },
    ]),
  ),
  fall: {
    notes: tune.flatMap((pitch, i): Note[] => [
      { at: i * 31, on: 'wood', pitch: 620 + (i % 3) * 90, level: 0.5 },
      { at: i * 31, on: 'marimba', pitch },
    ]),
  },
  /** Three dominoes fall onto something soft. */
  tip: {
    notes: [
      ...[0, 80, 160].map((at): Note => ({ at, on: 'wood', pitch: 560 - at })),
      { at: 240, on: 'knock', pitch: 150 },
    ],
    loudness: -2,
  },
  bell: { notes: [0, 130, 260, 390].map((at): Note => ({ at, on: 'bell', pitch: at % 260 ? 'E6' : 'G6' })) },
  /** Music for a rainy day with toys. */
  tune: tuneOf({ song: 'tiptoe', key: 7, step: 280, lead: 'bell', chords: 'marimba', way: 'broken', beat: 'w...W...' }),
} satisfies Record<string, Played>;
