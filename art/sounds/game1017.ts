// A barrel organ with tin pipes. It plays one bar for each cabin that passes.
import { tuneOf } from '../music/songs';
import { hertz, line, type Note, type Played } from '../music/notes';

const pipes = (text: string, step: number, ms: number, level: number): Note[] =>
  line('whistle', step, text).map((note) => {
    const pitch = hertz(note.pitch);
    return { ...note, pitch, glide: [pitch, pitch], ms, swell: [0.8, 1, 0.8], shake: [9, 0.02], breath: 0.08, level };
  });

const bars = [
  ['G5 E5 C5 E5 G5 C6', 'C4 E4+G4 E4+G4'],
  ['A5 F5 C5 F5 A5 C6', 'F4 A4+C5 A4+C5'],
  ['B5 G5 D5 G5 B5 D6', 'G4 B4+D5 B4+D5'],
  ['C6 G5 E5 G5 C6 C6', 'C4 E4+G4 E4+G4'],
] as const;
const bar = ([melody, accompaniment]: readonly [string, string], step: number): Note[] => [
  ...pipes(melody, step, step * 0.9, 0.8),
  ...pipes(accompaniment, step * 2, step * 0.9, 0.35),
];

export default {
  ...Object.fromEntries(bars.map((one, i) => [`turn-${i + 1}`, { notes: bar(one, 140), loudness: -4 }])),
  /** The whole tune, for one full turn of the wheel. */
  round: {
    notes: bars.flatMap((one, i) => bar(one, 70).map((note) => ({ ...note, at: note.at + i * 420 }))),
    loudness: -2,
  },
  squeak: {
    notes: [0, 330].map((at): Note => ({
      at,
      on: 'whistle',
      pitch: at ? 620 : 760,
      glide: at ? [700, 560] : [880, 640],
      ms: 260,
      swell: [0.4, 1, 0.3],
      breath: 0.2,
      level: 0.7,
    })),
    loudness: -6,
  },
  /** The organ of the fair, heard from a distance. */
  tune: tuneOf({ song: 'sway', key: 7, step: 240, lead: 'reed', chords: 'reed', beat: 'k.S.S.' }),
} satisfies Record<string, Played>;
