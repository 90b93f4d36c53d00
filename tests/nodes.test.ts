/*
 * Drives the page 'nodes' in a real browser by taps, swipes, typing and direct calls, and compares
 * its texts, node counts and pictures before and after. The tests share one bench, but each asks
 * it for a new pupil, opens the page and then takes the game from it. After most input a test
 * calls `run` with some milliseconds, so that the page can react before the next check.
 */
import { expect, test } from 'vitest';
import type { Box, Label } from '../engine';
import { bench } from './browser';

const { pupil } = bench();

test('buttons, lists and text fields react to touch', async () => {
  const anna = await pupil({ handClock: true });
  await anna.open('nodes');
  const page = await anna.game();
  const before = await page.texts();

  await page.tap('换数字');
  await page.run(500);
  expect(await page.texts()).not.toEqual(before);

  // A quick swipe up scrolls the list without tapping any row.
  const { x, y } = await page.place('第3名');
  const { mouse } = anna.page;
  await mouse.move(x, y);
  await mouse.down();
  // Ten moves of 12 pixels with 16 ms between them make a swipe of 120 pixels in 160 ms.
  for (let step = 1; step <= 10; step++) {
    await mouse.move(x, y - step * 12);
    await page.run(16);
  }
  await mouse.up();
  await page.run(2000);
  expect(await page.texts()).not.toContain('第1名');

  await page.tap('nameInput');
  await anna.page.keyboard.type('小明');
  await page.tap('开始');
  expect(await page.text('nameInput')).toBe('小明');
  expect(anna.errors).toEqual([]);
});

test('reopening a screen leaks no nodes, timers or listeners', async () => {
  const anna = await pupil({ handClock: true });
  await anna.open('nodes');
  const page = await anna.game();
  const again = async (times: number) => {
    for (let i = 0; i < times; i++) {
      await page.tap('redo');
      await page.run(50);
    }
    return page.call('counts');
  };
  // The first two rounds set the baseline, so things created just once are already counted. One
  // leaked node per round would then show as 20 more.
  const first = await again(2);
  expect(first.nodes).toBeGreaterThan(200);
  expect(await again(20)).toEqual(first);
});

test('the picture is the same again after a lost WebGL context is restored', async () => {
  const anna = await pupil({ handClock: true, renderer: 'webgl' });
  await anna.open('nodes');
  const page = await anna.game();
  await page.run(1000);
  const looksAs = async (picture: Buffer) => (await page.picture()).equals(picture);
  // An empty buffer equals no picture, so the poll needs two equal pictures in a row.
  let picture: Buffer = Buffer.alloc(0);
  await expect
    .poll(async () => {
      const before = picture;
      picture = await page.picture();
      return picture.equals(before);
    })
    .toBe(true);
  const card = await page.frame.evaluateHandle(() =>
    document.querySelector('canvas')!.getContext('webgl2')!.getExtension('WEBGL_lose_context')!,
  );
  await card.evaluate((it) => it.loseContext());
  // Without this wait, the last comparison could pass on the picture from before the loss.
  await expect.poll(() => looksAs(picture)).toBe(false);
  await card.evaluate((it) => it.restoreContext());
  await expect.poll(() => looksAs(picture)).toBe(true);
  expect(anna.errors).toEqual([]);
});

test('emptying several texts one after the other causes no drawing error', async () => {
  const anna = await pupil({ handClock: true, renderer: 'webgl' });
  await anna.open('nodes');
  const { frame } = await anna.game();
  await frame.evaluate(async () => {
    const box = __page!.value('节点', 'parent') as Box;
    // `Label` is imported as a type and doesn't exist at run time, so the class comes from a
    // living node.
    const Text = box.children.find((node) => (node as Label).text === '节点')!.constructor as typeof Label;
    const texts = ['一', '二'].map((text) => new Text().set({ text }));
    box.add(...texts);
    await __page!.complete();
    for (const one of texts) {
      one.text = '';
      await __page!.complete();
    }
  });
  expect(anna.errors).toEqual([]);
});
