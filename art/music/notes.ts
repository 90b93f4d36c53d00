import type { LangCode } from '../../protocol/languages';

/**
 * What a note is played on. `marimba`, `bell` (soft and high) and `bass` sing; `wood` is a hollow block, `knock` a
 * knuckle on a table, `paper` a sheet that moves through the air, `brush` a shaken grain of rice. A `string` is plucked. A
 * `voice` has a throat and a mouth, a `whistle` only air, a `reed` the bellows of an accordion, and a `drum` is the
 * cicada's: a small plate that clicks very fast.
 */
export type Instrument =
  'marimba' | 'bell' | 'bass' | 'string' | 'wood' | 'knock' | 'paper' | 'brush' | 'voice' | 'whistle' | 'reed' | 'drum';

export interface Note {
  /** Milliseconds from the sound's start. */
  at: number;
  on: Instrument;
  /** 'C5', 'F#4' or hertz; for paper and brush the middle of the noise. */
  pitch: string | number;
  /** 0 to 1; the whole sound's loudness is evened out afterwards. */
  level?: number;
  /** How long paper moves, a voice calls, somebody whistles or a reed sounds. */
  ms?: number;
  /** How many times higher the paper's noise ends. */
  rise?: number;

  // Only voices, whistles and reeds have these. Lists are spread evenly over the time.
  /** The pitches in hertz through which it goes on. */
  glide?: number[];
  /** How loud it is on the way. */
  swell?: number[];
  /** Trembling: how many times a second, and by which share of pitch and loudness. */
  shake?: [times: number, depth: number];
  /** The share of air in it. */
  breath?: number;
  /** How many times a second a drum clicks. */
  clicks?: number;

  // Only voices have these.
  /** The sounds that the mouth forms: 'm i a u' is a cat's. */
  mouth?: string;
  /** How large the head is: 1 a grown-up's, 0.6 a mouse's. */
  head?: number;
  /** From a clear voice, 0, to a growl, 1. */
  rough?: number;
}

export interface Played {
  notes: Note[];
  /** Decibels above or below the common loudness; tunes are all alike. */
  loudness?: number;
  /** Length of a tune that is looped without a gap; else a sound ends when it has died away. */
  loop?: number;
}

/**
 * A spoken phrase; the address gets the language's code at its end: `speech/answer-CN`. Where a page has very many, only
 * Chinese ones are kept here, and the server speaks the others (`initLangAudio`).
 */
export interface Spoken {
  say: { CN: string } & Partial<Record<LangCode, string>>;
  /** Else medium. */
  rate?: 'slow' | 'medium' | 'fast' | 'x-fast';
}

export type Recipe = Played | Spoken;

const scale = ['C5', 'D5', 'E5', 'G5', 'A5', 'C6', 'D6', 'E6'] as const;

/** One sound on eight rising notes, for what grows or climbs: `drop-1` to `drop-8`. */
export const rising = <Name extends string>(name: Name, make: (pitch: string, i: number) => Played) =>
  Object.fromEntries(scale.map((pitch, i) => [`${name}-${i + 1}`, make(pitch, i)]));

const semitones: Record<string, number> = { C: -9, D: -7, E: -5, F: -4, G: -2, A: 0, B: 2 };

/** 'A4' is 440; a number is in hertz already. */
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

/** Notes in even steps, written one after another: 'C5 . E5 C4+G4' ('.' is a step of silence, '+' joins a chord). */
export function line(on: Instrument, step: number, text: string, level = 1, start = 0): Note[] {
  return text
    .trim()
    .split(/\s+/)
    .flatMap((word, i) =>
      word === '.' ? [] : word.split('+').map((pitch) => ({ at: start + i * step, on, pitch, level })),
    );
}
