import { expect, test } from 'vitest';
import { bench } from './bench';

const { pupil } = bench();

test('from the settings to the fair, into a game with the same calculations, and back step by step', async () => {
  const anna = await pupil();
  const { page } = anna;
  const asked: string[] = [];
  page.on('request', (request) => {
    if (request.url().includes('level_questions')) asked.push(request.postData() ?? '');
  });
  await anna.login('/find/practice/');
  await anna.tap('加减算');
  const settings = await anna.top('calculate');
  await settings.tap('maxBitBox/plus', 'levelplusBtn');
  await (await anna.top('vurerEdov')).tap('game3004');
  const game = await anna.top('game3004');
  await game.tap('start');
  await expect.poll(() => asked).toHaveLength(1);
  expect(Object.fromEntries(new URLSearchParams(asked[0]))).toMatchObject({ from: 'custom', maxBit: '2' });

  await page.keyboard.press('Escape');
  // On a slow machine the round has begun, and asks.
  await game.until(async () => (await game.call('find', 'start')) ?? (await game.call('find', 'leave')), 'a way out');
  if (await game.call('find', 'leave')) await game.tap('leave');
  await game.place('start');
  await page.keyboard.press('Escape');
  await (await anna.top('vurerEdov')).place('game3005');
  await page.keyboard.press('Escape');
  await (await anna.top('calculate')).place('levelplusBtn');
  expect(anna.errors).toEqual([]);
});
