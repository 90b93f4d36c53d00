/*
 * Plays flashed numbers on a clock that the test moves by hand, one frame at a time. `watch` notes
 * each change of the visible text and adds up how long it lasted; the tests then compare the
 * order, the shortest time and the total under late or uneven frames.
 */
import { expect, test } from 'vitest';
import { timers } from '../../engine';
import { advance } from '../../engine/clock';
import { flashAll } from './flash';

/** Returns what was on the screen, and for how long, with frames of these lengths. */
function watch(parts: string[], ms: number, lengths: (frame: number) => number) {
  const owner = { text: '' };
  const seen: { text: string; ms: number }[] = [];
  let isOver = false;
  const hide = () => void (owner.text = '');
  flashAll(owner, parts, { ms, show: (part) => (owner.text = part), hide, done: () => (isOver = true) });
  advance(1);
  let total = 0;
  // The limit ends the loop even if `done` is never called.
  for (let frame = 0; !isOver && frame < 2000; frame++) {
    const length = lengths(frame);
    // The text is read before the clock moves, so a frame's length counts for what was visible
    // during it. An empty text is a dark moment.
    if (seen.at(-1)?.text !== owner.text) seen.push({ text: owner.text, ms: 0 });
    seen.at(-1)!.ms += length;
    total += length;
    advance(length, length);
  }
  timers.clear(owner);
  return {
    total,
    texts: seen.map(({ text }) => text).join('|'),
    shortest: Math.min(...seen.filter(({ text }) => text).map((one) => one.ms)),
  };
}

/**
 * Equal neighbours such as 8, 8, 8 would merge into one entry if the dark moment between them were
 * lost.
 */
const numbers = ['5', '5', '-3', '8', '8', '8', '1', '2', '-2', '4', '4', '9'];

test('slow frames skip neither a flashed number nor the dark pause between two numbers', () => {
  for (let every = 2; every < 30; every++)
    for (const stall of [50, 100, 190, 400]) {
      const { texts, shortest } = watch(numbers, 200, (frame) => (frame % every ? 1000 / 60 : stall));
      // The empty text of each dark moment gives the double bars. `every` and `stall` are included
      // so that a failure shows which combination broke.
      expect([every, stall, texts]).toEqual([every, stall, `${numbers.join('||')}|`]);
      // Each number is visible for its whole time, give or take a frame.
      expect(shortest).toBeGreaterThan(130);
    }
});

test.each([60, 30, 120])('at %i frames per second, numbers flash at the pace that was set', (rate) => {
  for (const ms of [100, 130, 200, 800]) {
    const { total, texts } = watch(numbers, ms, (frame) => (1000 / rate) * (frame % 2 ? 1.02 : 0.98));
    expect(texts).toBe(`${numbers.join('||')}|`);
    // The tolerance is one and a half frames for the whole run, 50 ms at 30 frames per second, so
    // small delays mustn't add up over the twelve numbers.
    expect(Math.abs(total - numbers.length * ms)).toBeLessThan(1500 / rate);
  }
});
