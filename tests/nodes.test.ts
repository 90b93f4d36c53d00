import { expect, test } from 'vitest';
import { bench } from './bench';

const { pupil } = bench();

test('every kind of node answers a finger', async () => {
  const anna = await pupil({ handClock: true });
  await anna.open('nodes');
  const page = await anna.game();
  const before = await page.texts();

  await page.tap('换数字');
  await page.run(500);
  expect(await page.texts()).not.toEqual(before);

  // A flick up the list: other rows come, and none of them was tapped.
  const { x, y } = await page.place('第3名');
  const { mouse } = anna.page;
  await mouse.move(x, y);
  await mouse.down();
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

test('screens that come and go leave nothing behind', async () => {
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
  const first = await again(2);
  expect(first.nodes).toBeGreaterThan(200);
  expect(await again(20)).toEqual(first);
});
