// Quiet music for thinking. There are a few songs, and each place plays one with its own instruments, key and speed.
import { hertz, line, type Instrument, type Note, type Played } from './notes';

/** Songs with bars of eight or six steps, each with its chord. The second verse repeats the first four bars. */
const songs = {
  /** A relaxed walk. */
  walk: [
    'C Am F G C Am G C',
    'E4 . G4 . C5 . G4 . | A4 . G4 E4 . . C4 . | F4 . A4 . C5 . A4 . | G4 . . D4 . . . .',
    'E4 . G4 . C5 . E5 . | D5 . C5 A4 . . G4 . | G4 . B4 . A4 . F4 . | E4 . D4 . C4 . . .',
  ],
  /** Three beats, like a swing. */
  sway: [
    'C Em F G Am F G C',
    'G4 . . E4 . . | G4 . B4 . G4 . | A4 . C5 . A4 . | G4 . . . . .',
    'C5 . . B4 A4 . | A4 . G4 . F4 . | D4 . E4 . F4 . | E4 . . C4 . .',
  ],
  /** Long notes with air between them. */
  dream: [
    'F C Dm Am F C G C',
    'C5 . . . A4 . . . | G4 . . . . . E4 . | F4 . . . A4 . . . | E4 . . . . . . .',
    'A4 . . . C5 . . . | E5 . . . G4 . . . | B4 . . . A4 . G4 . | G4 . . . . . . .',
  ],
  /** On tiptoe, slightly mysterious. */
  tiptoe: [
    'Am Am Dm Am F G Em Am',
    'A4 . C5 . . A4 E4 . | G4 . A4 . . . . . | D5 . C5 . . A4 F4 . | E4 . . . . . . .',
    'A4 . C5 . . A4 F4 . | G4 . B4 . . G4 D4 . | E4 . G4 . B4 . G4 . | A4 . . . . . . .',
  ],
} as const;

const chords: Record<string, [bass: string, low: string, high: string]> = {
  C: ['C3', 'E4', 'G4'],
  Dm: ['D3', 'F4', 'A4'],
  Em: ['E3', 'G4', 'B4'],
  F: ['F3', 'F4', 'A4'],
  G: ['G2', 'D4', 'G4'],
  Am: ['A2', 'E4', 'A4'],
};

/** Percussion with its pitch and loudness: 'k' is a knock, 'w' and 'W' are wood, 's' and 'S' are shakers. */
const beats: Record<string, [on: Instrument, pitch: number, level: number]> = {
  k: ['knock', 105, 0.5],
  w: ['wood', 520, 0.16],
  W: ['wood', 760, 0.16],
  s: ['brush', 5200, 0.1],
  S: ['brush', 8200, 0.13],
};

export interface Place {
  song: keyof typeof songs;
  /** Semitones above or below C. */
  key?: number;
  /** Length of a step in milliseconds. */
  step: number;
  /** Instrument of the melody, and the one that plays it in the second verse. */
  lead: Instrument;
  second?: Instrument;
  chords?: Instrument;
  /** Style of the chords: between the beats, as single notes with or without pauses, or once per bar. */
  way?: 'between' | 'broken' | 'flowing' | 'held';
  /** Percussion of a bar, one letter for each step. */
  beat?: string;
  /** A typical sound of the place, in every second bar. */
  around?: Omit<Note, 'at'>;
}

/** Instruments that sound for as long as they are blown. */
const blown: readonly Instrument[] = ['whistle', 'reed'];
const loud: Partial<Record<Instrument, number>> = { whistle: 0.4, reed: 0.34, bell: 0.6, string: 0.8 };

function sung(on: Instrument, text: string, step: number, times: number, level: number): Note[] {
  const steps = text.split(' ');
  return line(on, step, text, level * (loud[on] ?? 0.75)).map((note) => {
    const pitch = hertz(note.pitch) * times;
    if (!blown.includes(on)) return { ...note, pitch };
    // Holds the note until the next one begins, but for at most four steps.
    const from = Math.round(note.at / step);
    const next = steps.findIndex((one, i) => i > from && one !== '.');
    const length = Math.min(4, (next < 0 ? steps.length : next) - from);
    const swell = [0.5, 1, 0.8, 0.15];
    return { ...note, pitch, ms: length * step * 0.96, swell, shake: [5, 0.018], breath: 0.02 };
  });
}

/** Returns the music of a place. */
export function tuneOf(place: Place): Played {
  const { song, key = 0, step, lead, second = lead, way = 'between', beat = '', around } = place;
  const [names, ...lines] = songs[song];
  const verse = lines.flatMap((one) => one.split(' | '));
  const bars = [...verse, ...verse.slice(0, 3), verse[7]!];
  const harmony = names.split(' ');
  const steps = bars[0]!.split(' ').length;
  const times = 2 ** (key / 12);
  const notes = bars.flatMap((melody, i): Note[] => {
    const singer = i < verse.length ? lead : second;
    // A reed plays an octave lower, because it would be too piercing otherwise.
    const octave = singer === 'reed' ? 1 : 2;
    const [bass, low, top] = chords[harmony[i === bars.length - 1 ? 7 : i % 8]!]!;
    const on = place.chords ?? 'marimba';
    const accompaniment = {
      between: steps === 8 ? `. . ${low}+${top} . . . ${low}+${top} .` : `. . ${low}+${top} . ${low}+${top} .`,
      broken: Array.from({ length: steps }, (_, j) => (j % 2 ? '.' : [low, top][(j / 2) % 2])).join(' '),
      flowing: Array.from({ length: steps }, (_, j) => [low, top][j % 2]).join(' '),
      held: `${low}+${top}${' .'.repeat(steps - 1)}`,
    }[way];
    const sounds = [
      ...sung(singer, melody, step, times * octave, 1),
      ...sung(on, accompaniment, step, times, 0.3),
      ...sung('bass', bass, step, times, 0.7),
      ...[...beat].flatMap((letter, j): Note[] => {
        const [drum, pitch, level] = beats[letter] ?? [];
        return drum ? [{ at: j * step, on: drum, pitch: pitch!, level }] : [];
      }),
      ...(around && i % 2 === 0 ? [{ ...around, at: 0 }] : []),
    ];
    return sounds.map((note) => ({ ...note, at: Math.round(note.at + i * steps * step) }));
  });
  return { notes, loop: bars.length * steps * step };
}
