/*
 * Synthesizes the sound recipes and checks the samples themselves, so no file or encoder is
 * involved. Short sounds are checked for peak and quiet ends, tunes for exact length and a smooth
 * seam.
 */
import { expect, test } from 'vitest';
import calls from '../../art/sounds/calls';
import comic from '../../art/sounds/comic';
import common from '../../art/sounds/common';
import tunes from '../../art/sounds/tunes';
import { play, RATE } from './synth';

const peak = (samples: Float32Array) => samples.reduce((most, one) => Math.max(most, Math.abs(one)), 0);

test.each(Object.entries({ ...common, ...calls, ...comic }))(
  '%s begins and ends with silence and is neither too quiet nor too loud',
  (_, recipe) => {
    const samples = play(recipe);
    expect(peak(samples)).toBeGreaterThan(0.1);
    expect(peak(samples)).toBeLessThan(0.95);
    expect(Math.abs(samples[0]!)).toBeLessThan(0.01);
    expect(Math.abs(samples.at(-1)!)).toBeLessThan(0.01);
  },
);

test('the countdown sound is at most 3.5 s long, so it ends before the round begins', () => {
  expect(play(common.countdown).length / RATE).toBeLessThanOrEqual(3.5);
});

test.each(Object.entries(tunes))('%s loops without a click', (_, tune) => {
  const samples = play(tune);
  // The remainder wraps the index, so the last entry is the step from the final sample back to the
  // first, which is the seam of the loop.
  const steps = samples.map((one, i) => Math.abs(one - samples[(i + 1) % samples.length]!));
  // At 24,000 samples per second, a loop of 8000 ms must have exactly 192,000.
  expect(samples.length).toBe((tune.loop! / 1000) * RATE);
  expect(steps.at(-1)).toBeLessThan(peak(steps));
});
