/*
 * Opens games and papers from the app's screens and checks how the pupil gets out of them again.
 * The first two tests press back and expect the screens in reverse order, down to a page without
 * frames. The third writes the pupil's play time straight into the page's storage and watches when
 * the break's timer appears and disappears.
 */
import { expect, test } from 'vitest';
import { bench } from './browser';

const { pupil } = bench();

test('a game opened from the settings asks the same calculations, and back returns screen by screen', async () => {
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
  // The request body is form data, so its values are strings: `maxBit` is '2', not 2.
  expect(Object.fromEntries(new URLSearchParams(asked[0]))).toMatchObject({ from: 'custom', maxBit: '2' });

  await anna.pressBack();
  // On a slow machine the round has already begun, so the game asks before it closes.
  await game.until(async () => (await game.call('find', 'start')) ?? (await game.call('find', 'leave')), 'a way out');
  if (await game.call('find', 'leave')) await game.tap('leave');
  await game.place('start');
  await anna.pressBack();
  await (await anna.top('vurerEdov')).place('game3005');
  await anna.pressBack();
  await (await anna.top('calculate')).place('levelplusBtn');
  expect(anna.errors).toEqual([]);
});

test('back leads from a game to the list of games, and then out of it', async () => {
  const anna = await pupil();
  const { page } = anna;
  await anna.login('/find/');
  await anna.tap('读珠游戏');
  await (await anna.top('tkGame')).tap('game1004');
  await (await anna.top('game1004')).place('start');
  await anna.pressBack();
  // The game and the list each have a frame. After the first back only the list's frame is left,
  // after the second none.
  await expect.poll(() => page.locator('iframe').count()).toBe(1);
  await (await anna.top('tkGame')).place('game1004');
  await anna.pressBack();
  await expect.poll(() => page.locator('iframe').count()).toBe(0);
  expect(anna.errors).toEqual([]);
});

test('a break waits until the pupil leaves the game, and a paper only starts after the break', async () => {
  const anna = await pupil();
  const { page } = anna;
  await anna.login('/find/');
  // Replaces the pupil's whole record. Fields missing from `state` fall back to no play time, last
  // played now, and no break.
  const keep = (state: object) =>
    page.evaluate(
      (text) => localStorage.setItem(`play-time:${sessionStorage.getItem('pupilId')}`, text),
      JSON.stringify({ played: 0, last: Date.now(), until: 0, ...state }),
    );
  const restFor = (ms: number) => keep({ until: Date.now() + ms });
  const timer = page.getByRole('timer');
  await anna.tap('走迷宫');
  const maze = await anna.game();
  await maze.tap('start', 'level1');
  await maze.place('pause');
  await page.waitForTimeout(500);
  await keep({ played: 40 * 60_000 });
  // Forty minutes are on record by now. The pause gives a break time to appear, which it must not
  // do during the round.
  await page.waitForTimeout(2500);
  expect(await timer.count()).toBe(0);
  await maze.tap('pause', 'leave');
  await timer.waitFor();
  // When the page has loaded, its back button closes it without a question.
  await page.waitForTimeout(1500);
  const leave = async () => {
    await page.getByRole('button', { name: '返回' }).last().tap();
    await timer.waitFor({ state: 'detached' });
    await page.locator('iframe').waitFor({ state: 'detached' });
  };
  await leave();

  await anna.open('/#/pelora/exam/?catalogId=6-watch');
  await timer.waitFor();
  // The paper hasn't begun, so nothing can be lost.
  await leave();
  await anna.open('/#/pelora/exam/?catalogId=6-watch');
  await timer.waitFor();
  // Spends five seconds of the break with the paper open, so that a clock that was already running
  // would show it.
  await page.waitForTimeout(5000);
  const over = Date.now();
  await restFor(0);
  await timer.waitFor({ state: 'detached' });
  const game = await anna.game();
  await game.place('keyboardBtnOkNode');
  // If the text is missing, this gives NaN, and the comparison below fails. If the paper is ready
  // 1.5 seconds after the break, up to 2 seconds may be shown (2000 < 2500), while the 5 seconds
  // of waiting would be too many.
  const seconds = parseInt((await game.text('timeNode')) ?? '');
  expect(1000 * seconds).toBeLessThan(Date.now() - over + 1000);
  expect(anna.errors).toEqual([]);
});
