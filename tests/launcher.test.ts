import { expect, test } from 'vitest';
import { bench, Game } from './bench';

const { pupil } = bench();

test('from the settings to the fair, into a game with the same calculations, and back step by step', async () => {
  const anna = await pupil();
  const { page } = anna;
  const asked: string[] = [];
  page.on('request', (request) => {
    if (request.url().includes('level_questions')) asked.push(request.postData() ?? '');
  });
  /** The page that is shown, once it can be played. */
  const at = async (name: string): Promise<Game> => {
    const isReady = async () => {
      const frame = page.frames().at(-1)!;
      if (!frame.url().includes(`/${name}/`)) return false;
      return frame.evaluate(() => Boolean(globalThis.__page?.ready())).catch(() => false);
    };
    await expect.poll(isReady, { timeout: 10_000 }).toBe(true);
    return new Game(anna, page.frames().at(-1)!);
  };
  await anna.login('/find/practice/');
  await anna.tap('加减算');
  const settings = await at('calculate');
  await settings.tap('maxBitBox/plus', 'levelplusBtn');
  await (await at('vurerEdov')).tap('game3004');
  const game = await at('game3004');
  await game.tap('start');
  await expect.poll(() => asked).toHaveLength(1);
  expect(Object.fromEntries(new URLSearchParams(asked[0]))).toMatchObject({ from: 'custom', maxBit: '2' });

  await page.keyboard.press('Escape');
  // On a slow machine the round has begun, and asks.
  await game.until(async () => (await game.call('find', 'start')) ?? (await game.call('find', 'leave')), 'a way out');
  if (await game.call('find', 'leave')) await game.tap('leave');
  await game.place('start');
  await page.keyboard.press('Escape');
  await (await at('vurerEdov')).place('game3005');
  await page.keyboard.press('Escape');
  await (await at('calculate')).place('levelplusBtn');
  expect(anna.errors).toEqual([]);
});
