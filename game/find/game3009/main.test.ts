import { expect, test } from 'vitest';
import { openPage, type Game } from '../../../tests/headless';
import type { Line } from './rules';

const listOf = (game: Game) => game.value<Line[]>('round', 'list');
const isThere = (game: Game, what: string) => game.until(() => game.call('find', what), what, 100);

/** Remembers the list, buys the goods and pays. May leave out the first good or type a wrong sum. */
async function shopFor(game: Game, { forgets = false, mistypes = false } = {}) {
  await isThere(game, 'btnRember');
  await game.tap('btnRember');
  const list = listOf(game);
  for (const { good, count } of list.slice(forgets ? 1 : 0)) {
    for (let i = 0; i < count; i++) await game.tap(good.id);
  }
  // Buys one good too many and puts it back.
  const { id } = list.at(-1)!.good;
  await game.tap(id, `basket-${id}`, 'btnPay');
  await isThere(game, 'answerBox');
  const sum = list.reduce((all, { good, count }) => all + good.price * count, 0);
  for (const digit of String(sum + Number(mistypes))) await game.tap(`keyboardBtn${digit}Node`);
  await game.tap('keyboardBtnOkNode');
}

test('a round of six shopping lists is won despite a forgotten good and a wrong sum', async () => {
  const game = await openPage('find/game3009', { ratio: '4:3' });
  await game.tap('start');
  await shopFor(game);
  await shopFor(game, { forgets: true });
  await shopFor(game, { mistypes: true });
  for (let i = 3; i < 6; i++) await shopFor(game);
  await game.run(4000);
  expect(game.server.results).toMatchObject([{ isSuccess: 'T', type: '1', qright: '4', qwrong: '2' }]);
  await game.tap('leave');
  await game.tell('back');
  expect(game.told('changeGame')).toEqual(['vurerEdov']);
});

test('the third mistake ends the round, and the next round begins with all hearts', async () => {
  const game = await openPage('find/game3009');
  await game.tap('start');
  await shopFor(game, { forgets: true, mistypes: true });
  await shopFor(game, { mistypes: true });
  await game.run(6000);
  expect(game.server.results).toMatchObject([{ isSuccess: 'F', qright: '0', qwrong: '2' }]);
  expect(game.texts()).toContain('6题对了0题');
  await game.tap('next');
  await shopFor(game);
  expect(game.value<{ hearts: number }>('round', 'round').hearts).toBe(3);
});
