/*
 * Checks in a browser that the values chosen with the plus and minus buttons of a game reach the
 * request for its questions, and that the boxes still show them after the game has been left.
 */
import { expect, test } from 'vitest';
import { operations } from '../protocol/operations';
import { bench, type Pupil } from './browser';

const { pupil } = bench();

/** Returns the settings of the next request to the question service. */
async function asked({ page }: Pupil) {
  // The wait must begin before the tap that sends the request. So callers keep the promise, tap,
  // and await it afterwards.
  const request = await page.waitForRequest((one) => one.url().includes(operations.levelQuestions.path));
  return Object.fromEntries(new URLSearchParams(request.postData() ?? ''));
}

test('practice and races use the chosen settings, which are kept when the pupil comes back', async () => {
  const anna = await pupil();
  await anna.login('/find/practice/');
  await anna.tap('加减算');
  const game = await anna.game();
  await game.tap('minBitBox/plus', 'maxBitBox/plus', 'ncountBox/plus10', 'ncountBox/minus', 'typeBox/plus', 'watch');
  expect([await game.text('minBitBox/val'), await game.text('ncountBox/val')]).toEqual(['2', '11']);
  let questions = asked(anna);
  await game.tap('startBtn');
  expect(await questions).toMatchObject({ type: 'plus', minBit: '2', maxBit: '3', ncount: '11', mode: 'watch' });
  // Waits for a key of the game's keypad, so that the back key leaves a running game and not one
  // that is still loading.
  await game.place('keyboardBtnOkNode');

  // The screen has the same settings as before.
  await anna.page.keyboard.press('Escape');
  await game.tap('dialog/leave');
  await game.place('startBtn');
  expect([await game.text('typeBox/val'), await game.text('ncountBox/val')]).toEqual(['连加', '11']);
  await game.tap('sportsBtn');
  // Buttons below the dark layer can't be pressed.
  expect(await game.call('find', 'maxBitBox/plus')).toBeNull();
  await game.tap('sportsTimeBox/minus10', 'sportsCountBox/plus10');
  expect([await game.text('sportsTimeBox/val'), await game.text('sportsCountBox/val')]).toEqual(['1', '30']);
  questions = asked(anna);
  await game.tap('sportsStart');
  // The number that the box has shown must also be the one that is sent.
  expect(await questions).toMatchObject({ qcount: '30' });
  expect(anna.errors).toEqual([]);
});
