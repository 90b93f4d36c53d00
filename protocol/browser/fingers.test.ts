import { expect, test } from 'vitest';
import { browser } from '../../tests/headless/browser';
import { watchFingers } from './fingers';

test.each(['touch', 'pen'])('a %s counts once, whichever of its events the browser sends', (pointerType) => {
  const log: string[] = [];
  watchFingers(globalThis, {
    press: (id, { clientX }, isAlone) => void log.push(`press ${id} ${clientX} ${isAlone}`),
    release: (id, _, isCancelled) => void log.push(`release ${id} ${isCancelled}`),
  });
  const pointer = (name: string, pointerId: number, clientX: number, isPrimary = true) =>
    browser.emit(name, { pointerId, pointerType, clientX, clientY: 9, isPrimary });
  const touch = (name: string, identifier: number, clientX: number, count = 1) => {
    const one = { identifier, clientX, clientY: 9 };
    browser.emit(name, { changedTouches: [one], touches: Array(count).fill(one) });
  };
  pointer('pointerdown', 7, 10);
  touch('touchstart', 0, 10);
  pointer('pointerdown', 8, 60, false);
  touch('touchstart', 1, 60, 2);
  pointer('pointerup', 8, 60);
  touch('touchend', 1, 60);
  // The first finger scrolls a list. From now on the browser sends no pointer events.
  pointer('pointercancel', 7, 10);
  touch('touchstart', 1, 60, 2);
  touch('touchend', 1, 60);
  touch('touchend', 0, 10, 0);
  expect(log).toEqual([
    'press 7 10 true',
    'press 8 60 false',
    'release 8 false',
    'release 7 true',
    'press -2 60 false',
    'release -2 false',
  ]);
});

test('only the first button of a mouse presses', () => {
  const pressed: number[] = [];
  watchFingers(globalThis, { press: (id) => void pressed.push(id), release() {} });
  for (const button of [2, 1, 3, 0]) browser.emit('pointerdown', { pointerId: button, pointerType: 'mouse', button });
  expect(pressed).toEqual([0]);
});
