/*
 * Checks how poses are computed from keyframes, and how `Animation` runs on a clock that moves
 * only through `advance`.
 */
import { expect, test, vi } from 'vitest';
import type { Ani } from '../art/addresses';
import type { Timeline } from '../art/types';
import { Animation } from './animation';
import { advance } from './clock';
import { useArt } from './manifest';
import { poseAt, tracksOf } from './timeline';

// PixiJS reads `navigator` when it is imported.
vi.hoisted(() => (globalThis.navigator ??= { userAgent: '' } as Navigator));

const jump: Timeline = {
  width: 200,
  height: 100,
  ms: 1000,
  parts: [
    {
      keys: [
        { at: 0, picture: 'common/up', y: 80 },
        { at: 400, y: 20, scale: 2 },
        { at: 600, rotation: 90, ease: 'step', picture: 'common/down' },
        { at: 800, y: 80, alpha: 0, ease: 'cubicIn' },
      ],
    },
  ],
};

test('each property is interpolated between its own keys', () => {
  const [track] = tracksOf(jump);
  const at = (time: number) => poseAt(track!, time);
  expect(at(0)).toMatchObject({ x: 100, y: 80, scale: 1, rotation: 0, alpha: 1, picture: 'common/up' });
  // Halfway to 400, y has gone from 80 to 50. Alpha has no key before 800, so it leaves its
  // default at time 0 and is a quarter through, which `cubicIn` cubes.
  expect(at(200)).toMatchObject({ y: 50, scale: 1.5, alpha: 1 - 0.25 ** 3 });
  expect(at(599)).toMatchObject({ scale: 2, rotation: 0, picture: 'common/up' });
  // The step lands exactly at 600. Y is halfway between 400 and 800, and 0.5 cubed gives 1/8 of
  // the 60 pixels.
  expect(at(600)).toMatchObject({ y: 20 + 60 / 8, rotation: 90, picture: 'common/down' });
  expect(at(5000)).toMatchObject({ y: 80, alpha: 0 });
});

test('an animation plays once or in a loop, can be stopped and resumed, and completes without a source', () => {
  useArt({ groups: {}, singles: {}, sounds: {}, anis: { 'a/jump': { ...jump, parts: [] } } });
  const node = new Animation();
  let ends = 0;
  const listener = { end: () => void ends++ };
  node.on('complete', listener, listener.end);

  node.source = 'a/jump' as Ani;
  expect([node.width, node.height]).toEqual([200, 100]);
  node.play(500);
  advance(200);
  node.stop();
  advance(5000);
  // This is 500 + 200, without the 5000 after the stop. Rounding hides the tiny extra time that
  // the clock adds in each step.
  expect([Math.round(node.time), ends]).toEqual([700, 0]);
  node.play(node.time);
  advance(400);
  expect([node.time, node.playing, ends]).toEqual([1000, false, 1]);

  node.play(0, true);
  advance(2250);
  // After two full rounds 250 are left, and a loop emits no end.
  expect([Math.round(node.time), ends]).toEqual([250, 1]);
  node.source = '';
  node.play();
  advance(20);
  // Without a timeline the duration is 0, so the first step already completes it.
  expect(ends).toBe(2);
  node.destroy();
});
