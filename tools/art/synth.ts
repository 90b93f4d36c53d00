// Turns notes into samples. The same recipe gives the same file on every machine.
import { hertz, type Instrument, type Note, type Played } from '../../art/music/notes';
import { amplify, lasting, loudest, weighted } from '../../server/speech/loudness';

export const RATE = 24000;

function noise(seed: number): () => number {
  let state = seed * 2654435761 + 1;
  return () => {
    state = (Math.imul(state, 1664525) + 1013904223) >>> 0;
    return state / 2 ** 31 - 1;
  };
}

/** Partials of a struck instrument: multiple of the pitch, loudness, and the seconds after which 37% of it remains. */
type Partials = [times: number, loud: number, fade: number][];

function struck(pitch: number, partials: Partials, attack: number): Float32Array {
  const heard = partials.filter(([times]) => pitch * times < RATE * 0.45);
  const length = Math.ceil(Math.max(...heard.map(([, , fade]) => fade)) * 7 * RATE);
  const out = new Float32Array(length);
  for (const [times, loud, fade] of heard) {
    const turn = (2 * Math.PI * pitch * times) / RATE;
    const keep = Math.exp(-1 / (fade * RATE));
    for (let i = 0, left = loud; i < length; i++, left *= keep) out[i]! += Math.sin(turn * i) * left;
  }
  const soft = Math.round(attack * RATE);
  for (let i = 0; i < soft; i++) out[i]! *= 0.5 - 0.5 * Math.cos((Math.PI * i) / soft);
  return out;
}

/** Returns noise around a pitch that may rise or fall, with a soft beginning and end. */
function breath(pitch: number, ms: number, rise: number, narrow: number): Float32Array {
  const out = new Float32Array(Math.round((ms / 1000) * RATE));
  const next = noise(Math.round(pitch));
  let low = 0;
  let band = 0;
  for (let i = 0; i < out.length; i++) {
    const way = i / out.length;
    const tune = 2 * Math.sin((Math.PI * Math.min(pitch * rise ** way, RATE / 7)) / RATE);
    low += tune * band;
    band += tune * (next() - low - narrow * band);
    out[i] = band * Math.sin(Math.PI * way ** 0.7) ** 2;
  }
  return out;
}

function knock(pitch: number): Float32Array {
  const out = struck(
    pitch,
    [
      [1, 1, 0.045],
      [1.6, 0.35, 0.025],
      [2.9, 0.12, 0.012],
    ],
    0.002,
  );
  const skin = breath(pitch * 4, 30, 0.6, 1);
  for (let i = 0; i < skin.length; i++) out[i]! += skin[i]! * 0.25;
  return out;
}

/** Returns the interpolated value of a list at a position from 0 (first item) to 1 (last item). */
function along(list: readonly number[], way: number): number {
  const place = way * (list.length - 1);
  const from = list[Math.floor(place)]!;
  const to = list[Math.ceil(place)]!;
  return from + (to - from) * (0.5 - 0.5 * Math.cos(Math.PI * (place % 1)));
}

/** Resonant frequencies (formants) of an adult's mouth for each sound, in hertz. */
const mouths: Record<string, [number, number, number]> = {
  a: [750, 1250, 2500],
  e: [500, 1900, 2600],
  i: [290, 2250, 2950],
  o: [480, 880, 2500],
  u: [310, 780, 2300],
  /** As in "hat". */
  q: [680, 1700, 2450],
  m: [240, 1050, 2100],
};

/** Yields pitch, loudness and position (0 to 1) for each sample of a voice or whistle. */
function* course(pitch: number, { ms = 300, glide = [], swell = [1], shake: [times, depth] = [0, 0] }: Note) {
  const length = Math.round((ms / 1000) * RATE);
  const pitches = [pitch, ...glide].map(Math.log);
  const soft = Math.min(length / 4, 0.02 * RATE);
  for (let i = 0; i < length; i++) {
    const way = i / length;
    const tremble = 1 + depth * Math.sin((2 * Math.PI * times * i) / RATE);
    const fade = Math.min(1, i / soft, (length - i) / soft / 2);
    yield { i, way, hertz: Math.exp(along(pitches, way)) * tremble ** 0.5, loud: along(swell, way) * fade * tremble };
  }
}

/** Returns a voice: pulses of the vocal cords, filtered by the formants of the mouth. */
function voice(pitch: number, note: Note): Float32Array {
  const { mouth = 'a', head = 1, rough = 0, breath = 0.04 } = note;
  const out = new Float32Array(Math.round(((note.ms ?? 300) / 1000) * RATE));
  const shapes = mouth.split(' ').map((one) => mouths[one]!);
  const next = noise(Math.round(pitch));
  const before = Array.from({ length: 5 }, () => [0, 0] as [number, number]);
  let last = 0;
  let phase = 0;
  let pulse = 1;
  let pace = 1;
  for (const { i, way, hertz, loud } of course(pitch, note)) {
    const step = (hertz * pace) / RATE;
    phase += step;
    if (phase >= 1) {
      phase -= 1;
      // In a rough voice, each pulse is different.
      pulse = 1 - rough * (0.5 + 0.5 * next());
      pace = 1 + rough * 0.12 * next();
    }
    // A falling sawtooth wave. Its jump is rounded, because a sharp one would add false tones.
    const jump = phase < step ? phase / step - 1 : phase > 1 - step ? (phase - 1) / step + 1 : 0;
    const ramp = 1 - 2 * phase + Math.sign(jump) * jump * jump;
    let sample = (ramp * pulse + next() * breath * 4 * (0.4 + 0.6 * phase)) * loud;
    for (let formant = 0; formant < 5; formant++) {
      const middle =
        formant < 3
          ? along(
              shapes.map((shape) => shape[formant]!),
              way,
            )
          : formant === 3
            ? 3500
            : 4500;
      const at = Math.min(RATE * 0.42, middle / head);
      const wide = (60 + at * 0.06) / RATE;
      const past = before[formant]!;
      const c = -Math.exp(-2 * Math.PI * wide);
      const b = 2 * Math.exp(-Math.PI * wide) * Math.cos((2 * Math.PI * at) / RATE);
      sample = (1 - b - c) * sample + b * past[0] + c * past[1];
      past[1] = past[0];
      past[0] = sample;
    }
    // Raises the high frequencies, because lips let them pass more easily.
    out[i] = sample - 0.88 * last;
    last = sample;
  }
  return out;
}

function whistle(pitch: number, note: Note): Float32Array {
  const { breath: air = 0.03 } = note;
  const out = new Float32Array(Math.round(((note.ms ?? 300) / 1000) * RATE));
  const next = noise(Math.round(pitch));
  let phase = 0;
  let soft = 0;
  for (const { i, hertz, loud } of course(pitch, note)) {
    phase += (2 * Math.PI * hertz) / RATE;
    soft += 0.3 * (next() - soft);
    out[i] = (Math.sin(phase) + 0.12 * Math.sin(2 * phase) + soft * air * 4) * loud;
  }
  return out;
}

/** Returns a series of clicks that resonate in a hollow body. Each click has a different strength. */
function drum(pitch: number, note: Note): Float32Array {
  const { clicks = 120 } = note;
  const out = new Float32Array(Math.round(((note.ms ?? 300) / 1000) * RATE));
  const next = noise(Math.round(pitch));
  const keep = Math.exp((-Math.PI * 500) / RATE);
  let phase = 1;
  let [past, before] = [0, 0];
  for (const { i, hertz, loud } of course(pitch, note)) {
    phase += (clicks / RATE) * (1 + 0.2 * next());
    const click = phase >= 1 ? 1 + 0.3 * next() : 0;
    phase %= 1;
    const now = click + 2 * keep * Math.cos((2 * Math.PI * hertz) / RATE) * past - keep * keep * before;
    [past, before] = [now, past];
    out[i] = now * loud;
  }
  return out;
}

/** Returns a reed instrument: two metal reeds that are slightly out of tune, in a wooden box that softens them. */
function reed(pitch: number, note: Note): Float32Array {
  const out = new Float32Array(Math.round(((note.ms ?? 300) / 1000) * RATE));
  const tones = [1, 0.42, 0.3, 0.12, 0.1, 0.04].filter((_, i) => pitch * (i + 1) < RATE * 0.4);
  let phase = 0;
  for (const { i, hertz, loud } of course(pitch, note)) {
    phase += (2 * Math.PI * hertz) / RATE;
    const other = phase * 1.003;
    let sample = 0;
    tones.forEach((tone, j) => (sample += tone * (Math.sin(phase * (j + 1)) + 0.6 * Math.sin(other * (j + 1)))));
    out[i] = sample * loud * 0.6;
  }
  return out;
}

/** Returns how long a note rings. High notes fade sooner. */
const ring = (pitch: number, seconds: number) => seconds * Math.min(1.6, (440 / pitch) ** 0.6);

const instruments: Record<Instrument, (pitch: number, note: Note) => Float32Array> = {
  marimba: (pitch) => {
    const long = ring(pitch, 0.17);
    return struck(
      pitch,
      [
        [1, 1, long],
        [3.93, 0.16, long / 4],
        [9.2, 0.04, long / 12],
      ],
      0.003,
    );
  },
  bell: (pitch) => {
    const long = ring(pitch, 0.32);
    return struck(
      pitch,
      [
        [1, 1, long],
        [2.005, 0.14, long / 2],
        [3.01, 0.1, long / 4],
        [5.4, 0.03, long / 8],
      ],
      0.004,
    );
  },
  bass: (pitch) =>
    struck(
      pitch,
      [
        [1, 1, 0.4],
        [2, 0.35, 0.25],
        [3, 0.1, 0.12],
      ],
      0.012,
    ),
  string: (pitch) => {
    const long = ring(pitch, 0.3);
    const tones = [1, 0.5, 0.38, 0.2, 0.13, 0.08, 0.05];
    return struck(
      pitch,
      tones.map((loud, i) => [i + 1, loud, long / (1 + i * 0.7)]),
      0.002,
    );
  },
  wood: (pitch) =>
    struck(
      pitch,
      [
        [1, 1, 0.016],
        [1.52, 0.45, 0.011],
        [2.66, 0.2, 0.006],
      ],
      0.0008,
    ),
  knock,
  paper: (pitch, { ms = 200, rise = 1 }) => breath(pitch, ms, rise, 0.9),
  brush: (pitch) => breath(pitch, 45, 0.8, 1.2),
  voice,
  whistle,
  reed,
  drum,
};

function mix(notes: Note[], ms: number): Float32Array {
  const out = new Float32Array(Math.ceil((ms / 1000) * RATE));
  const struckBefore = new Map<string, Float32Array>();
  for (const note of notes) {
    const key = JSON.stringify({ ...note, at: 0, level: 1 });
    const sound = struckBefore.get(key) ?? instruments[note.on](hertz(note.pitch), note);
    struckBefore.set(key, sound);
    const start = Math.round((note.at / 1000) * RATE);
    const level = note.level ?? 1;
    for (let i = 0; i < sound.length && start + i < out.length; i++) out[start + i]! += sound[i]! * level;
  }
  return out;
}

/** Adds the echo of a small room with soft walls, so that sounds aren't tinny. */
function room(dry: Float32Array, wet: number): Float32Array {
  const out = Float32Array.from(dry);
  for (const [delay, back] of [
    [0.0297, 0.4],
    [0.0371, 0.38],
    [0.0411, 0.36],
    [0.0437, 0.34],
  ] as const) {
    const length = Math.round(delay * RATE);
    const line = new Float32Array(length);
    let soft = 0;
    for (let i = 0; i < dry.length; i++) {
      const echo = line[i % length]!;
      soft += 0.35 * (echo - soft);
      line[i % length] = dry[i]! + soft * back;
      out[i]! += echo * wet * 0.25;
    }
  }
  return out;
}

/** Loudness of short sounds in decibels. */
const COMMON = -18;
/**
 * Loudness of music in decibels. It is low, so that music doesn't disturb pupils while they think. Pages play it at
 * this volume or lower.
 */
const TUNE = -31;

/** Removes silence at the end, and fades out the rest. */
function trim(samples: Float32Array): Float32Array {
  const peak = samples.reduce((most, one) => Math.max(most, Math.abs(one)), 0);
  const out = samples.slice(0, samples.findLastIndex((one) => Math.abs(one) > peak * 0.01) + 1);
  const fade = Math.min(out.length, Math.round(0.03 * RATE));
  for (let i = 0; i < fade; i++) out[out.length - 1 - i]! *= i / fade;
  return out;
}

export function play({ notes, loudness: offset = 0, loop }: Played): Float32Array {
  if (!loop) {
    const last = Math.max(...notes.map(({ at, ms = 0 }) => at + ms));
    const sound = trim(room(mix(notes, last + 3000), 0.35));
    return amplify(sound, COMMON + offset - loudest(sound, RATE));
  }
  // Plays the notes twice and keeps the second time. The last notes of the first time still ring in it, as they must in
  // a loop.
  const twice = [...notes, ...notes.map((note) => ({ ...note, at: note.at + loop }))];
  const tune = room(mix(twice, loop * 2), 0.5).slice(Math.round((loop / 1000) * RATE));
  return amplify(tune, TUNE - lasting(weighted(tune, RATE), RATE, 0.4));
}
