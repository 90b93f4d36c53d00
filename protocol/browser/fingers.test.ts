import { expect, test } from 'vitest';
import { browser } from '../../tests/headless/browser';
import { watchFingers, watchPresses } from './fingers';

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

test('a finger counts once if the browser also presses the mouse when it is lifted', () => {
  const pressed: number[] = [];
  watchPresses(globalThis, (_, { clientX }) => {
    pressed.push(clientX);
    return clientX !== 90;
  });
  /** Sends an event, and returns whether it went on to the rest of the page. */
  const send = (name: string, time: number, detail: object) => {
    const event = Object.assign(new Event(name), detail);
    Object.defineProperty(event, 'timeStamp', { value: time });
    browser.page.dispatchEvent(event);
    return !event.cancelBubble;
  };
  const touch = (time: number, clientX: number) => {
    const one = { identifier: time, clientX, clientY: 9 };
    return send('touchstart', time, { changedTouches: [one], touches: [one] });
  };
  const mouse = (time: number, clientX: number) =>
    send('pointerdown', time, { pointerId: 1, pointerType: 'mouse', button: 0, clientX, clientY: 9 });
  // Two quick taps on the same key, the second before the mouse's press for the first. Fingers slip a little.
  touch(1000, 10);
  touch(1150, 10);
  mouse(1160, 17);
  mouse(1250, 10);
  expect(pressed).toEqual([10, 10]);
  // The press was ignored, so the mouse's is, too.
  expect([touch(1300, 90), mouse(1400, 90)]).toEqual([false, false]);
  // A real mouse, elsewhere and later.
  expect([mouse(1500, 50), mouse(2400, 90), mouse(2500, 10)]).toEqual([true, false, true]);
  expect(pressed).toEqual([10, 10, 90, 50, 90, 10]);
});
