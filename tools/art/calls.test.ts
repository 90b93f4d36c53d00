import { expect, test } from 'vitest';
import calls from '../../art/sounds/calls';
import type { Played } from '../../art/music/notes';
import { loudest } from '../../server/speech/loudness';
import { play, RATE } from './synth';

const FRAME = 0.02 * RATE;
const FLOOR = -40;
const BANDS = Array.from({ length: 20 }, (_, i) => 180 * 40 ** (i / 19));
/** Largest difference in timing between two similar calls, in frames: 80 ms. */
const SLACK = 4;

type Heard = readonly number[];

/**
 * Returns for every 20 ms how loud each frequency band is, in decibels below the loudest, and whether there is a tone
 * or only noise.
 */
function hear(samples: Float32Array): Heard[] {
  const frames = Array.from({ length: Math.ceil(samples.length / FRAME) }, () => [] as number[]);
  for (const hertz of BANDS) {
    const keep = Math.exp((-Math.PI * hertz * 0.2) / RATE);
    const turn = 2 * keep * Math.cos((2 * Math.PI * hertz) / RATE);
    let [last, before] = [0, 0];
    for (const [i, frame] of frames.entries()) {
      let energy = 1e-9;
      for (const one of samples.subarray(i * FRAME, (i + 1) * FRAME)) {
        [last, before] = [(1 - keep) * one + turn * last - keep * keep * before, last];
        energy += last * last;
      }
      frame.push(energy);
    }
  }
  const most = Math.max(...frames.flat());
  return frames.map((frame, i) => [
    ...frame.map((energy) => Math.max(FLOOR, 10 * Math.log10(energy / most))),
    ...Array<number>(4).fill(FLOOR * (1 - tone(samples, i * FRAME))),
  ]);
}

/** Returns 1 if the wave is periodic, and 0 for noise. */
function tone(samples: Float32Array, at: number): number {
  const size = 2 * FRAME;
  const here = samples.subarray(at, at + size);
  let best = 0;
  for (let lag = Math.round(RATE / 900); lag < RATE / 90; lag++) {
    let [both, one, other] = [0, 1e-6, 1e-6];
    for (let i = 0; i + lag < here.length; i += 2) {
      both += here[i]! * here[i + lag]!;
      one += here[i]! ** 2;
      other += here[i + lag]! ** 2;
    }
    best = Math.max(best, both / Math.sqrt(one * other));
  }
  return best;
}

/** Returns the average difference of two calls in decibels, after aligning them in time as well as possible. */
function apart(a: readonly Heard[], b: readonly Heard[]): number {
  const long = Math.max(a.length, b.length);
  const silence = a[0]!.map(() => FLOOR);
  const way = Array.from({ length: long + 1 }, () => Array<number>(long + 1).fill(Infinity));
  way[0]![0] = 0;
  for (let i = 1; i <= long; i++)
    for (let j = Math.max(1, i - SLACK); j <= Math.min(long, i + SLACK); j++) {
      const [one, other] = [a[i - 1] ?? silence, b[j - 1] ?? silence];
      const off = Math.sqrt(one.reduce((sum, value, k) => sum + (value - other[k]!) ** 2, 0) / one.length);
      way[i]![j] = off + Math.min(way[i - 1]![j - 1]!, way[i - 1]![j]!, way[i]![j - 1]!);
    }
  return way[long]![long]! / long;
}

/** Returns a similar call, as of a slightly smaller and slower animal of the same kind. */
const sister = ({ notes, ...rest }: Played): Played => ({
  ...rest,
  notes: notes.map((note) => ({
    ...note,
    at: note.at * 1.05,
    ms: note.ms && note.ms * 1.05,
    pitch: Number(note.pitch) * 1.06,
    glide: note.glide?.map((pitch) => pitch * 1.06),
  })),
});

/** Removes the low frequencies that a phone's small speaker can't play. */
function onPhone(samples: Float32Array): Float32Array {
  const keep = Math.exp((-2 * Math.PI * 450) / RATE);
  const cut = (wave: Float32Array) => {
    let [last, out] = [0, 0];
    return wave.map((one) => {
      out = keep * (out + one - last);
      last = one;
      return out;
    });
  };
  return cut(cut(samples));
}

const all = Object.entries<Played>(calls).map(([name, recipe]) => ({ name, recipe, heard: hear(play(recipe)) }));

test('each animal’s call is closer to that of its own kind than to any other call', () => {
  for (const { name, recipe, heard } of all) {
    const kin = apart(heard, hear(play(sister(recipe))));
    for (const other of all)
      if (other.name !== name)
        expect(apart(heard, other.heard), `${name} and ${other.name}`).toBeGreaterThan(Math.max(8, kin * 1.2));
  }
});

test('all animal calls are about equally loud on a phone’s speaker', () => {
  const levels = all.map(({ recipe }) => loudest(onPhone(play(recipe)), RATE));
  expect(Math.max(...levels) - Math.min(...levels)).toBeLessThan(5);
});
