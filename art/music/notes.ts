import type { LangCode } from '../../protocol/languages';

/**
 * Instruments. `marimba`, `bell` (soft and high) and `bass` play melodies. `wood` is a hollow block, `knock` a knuckle
 * on a table, `paper` a sheet that moves through the air, and `brush` shaken rice. A `string` is plucked. A `voice` has
 * a throat and a mouth, and a `whistle` only air. A `reed` sounds like an accordion. A `drum` sounds like a cicada: a
 * small plate that clicks very fast.
 */
export type Instrument =
  'marimba' | 'bell' | 'bass' | 'string' | 'wood' | 'knock' | 'paper' | 'brush' | 'voice' | 'whistle' | 'reed' | 'drum';

export interface Note {
  /** Milliseconds from the sound's start. */
  at: number;
  on: Instrument;
  /** A note ('C5', 'F#4') or a frequency in hertz. For `paper` and `brush`, the middle of the noise. */
  pitch: string | number;
  /** Relative loudness from 0 to 1. The loudness of the whole sound is adjusted afterwards. */
  level?: number;
  /** Duration of paper, voices, whistles and reeds, in milliseconds. */
  ms?: number;
  /** Pitch of the paper's noise at its end, relative to its start. */
  rise?: number;

  // The following fields are only for voices, whistles and reeds. Lists are spread evenly over the duration.
  /** Further pitches in hertz, which the sound glides through. */
  glide?: number[];
  /** Loudness over time. */
  swell?: number[];
  /** Vibrato: times per second, and its strength as a share of pitch and loudness. */
  shake?: [times: number, depth: number];
  /** Share of breath noise. */
  breath?: number;
  /** Clicks of a drum per second. */
  clicks?: number;

  // The following fields are only for voices.
  /** Sounds that the mouth forms one after the other. A cat says 'm i a u'. */
  mouth?: string;
  /** Size of the head: 1 for an adult, 0.6 for a mouse. */
  head?: number;
  /** Roughness from 0 (clear voice) to 1 (growl). */
  rough?: number;
}

export interface Played {
  notes: Note[];
  /** Decibels above or below the usual loudness. Has no effect on music. */
  loudness?: number;
  /** Length of looped music in milliseconds. Other sounds end when they have faded. */
  loop?: number;
}

/**
 * A spoken phrase. The language's code is added to its address: `speech/answer-CN`. Pages with many phrases only have
 * the Chinese ones here, and the server speaks the others (`initLangAudio`).
 */
export interface Spoken {
  say: { CN: string } & Partial<Record<LangCode, string>>;
  /** Speaking speed. Default: medium. */
  rate?: 'slow' | 'medium' | 'fast' | 'x-fast';
}

export type Recipe = Played | Spoken;

const scale = ['C5', 'D5', 'E5', 'G5', 'A5', 'C6', 'D6', 'E6'] as const;

/** Returns one sound on eight rising notes, for things that grow or climb: `drop-1` to `drop-8`. */
export const rising = <Name extends string>(name: Name, make: (pitch: string, i: number) => Played) =>
  Object.fromEntries(scale.map((pitch, i) => [`${name}-${i + 1}`, make(pitch, i)]));

const semitones: Record<string, number> = { C: -9, D: -7, E: -5, F: -4, G: -2, A: 0, B: 2 };

/** Returns the frequency of a note in hertz: 440 for 'A4'. A number is returned unchanged. */
export function hertz(pitch: string | number): number {
  const match = /^([A-G])([#b]?)(\d)$/.exec(String(pitch));
  if (!match) {
    if (!(Number(pitch) > 0)) throw new Error(`No such note: ${pitch}`);
    return Number(pitch);
  }
  const [, letter, sign, octave] = match;
  const steps = semitones[letter!]! + (sign === '#' ? 1 : sign === 'b' ? -1 : 0) + (Number(octave) - 4) * 12;
  return 440 * 2 ** (steps / 12);
}

/** Returns notes in even steps. 'C5 . E5 C4+G4' contains a pause ('.') and a chord ('+'). */
export function line(on: Instrument, step: number, text: string, level = 1, start = 0): Note[] {
  return text
    .trim()
    .split(/\s+/)
    .flatMap((word, i) =>
      word === '.' ? [] : word.split('+').map((pitch) => ({ at: start + i * step, on, pitch, level })),
    );
}
