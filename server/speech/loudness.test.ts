/*
 * Measures made-up words, built from sine tones, to check that a hiss, a short knock or a silence
 * before a vowel hardly changes the loudness found.
 */
import { expect, test } from 'vitest';
import { lasting, voiced } from './loudness';

const RATE = 16000;
const sound = (hertz: number, level: number, ms: number) =>
  Array.from({ length: (RATE * ms) / 1000 }, (_, i) => level * Math.sin((2 * Math.PI * hertz * i) / RATE));

test('the loudness of a word is that of its vowels, without hisses, knocks and pauses', () => {
  const vowel = sound(400, 0.3, 200);
  const words = [vowel, [...sound(6000, 0.5, 100), ...vowel], [...sound(300, 0.9, 5), ...sound(0, 0, 300), ...vowel]];
  const levels = words.map((word) => lasting(voiced(Float32Array.from(word), RATE), RATE, 0.05));
  // Two decibels are a factor of about 1.6 in power.
  expect(Math.max(...levels) - Math.min(...levels)).toBeLessThan(2);
});
