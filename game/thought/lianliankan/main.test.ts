import { expect, test } from 'vitest';
import { openPage } from '../../../tests/headless';
import type { Links, Place } from './rules';

const card = ([row, column]: Place) => `card${row}-${column}`;

async function start(level: number, ratio: '4:3' | '16:9' = '16:9') {
  const game = await openPage(`thought/lianliankan?levelId=${level}`, { ratio });
  await game.run(1000);
  await game.tap('开始');
  await game.run(300);
  return { game, links: () => game.value<Links>('round', 'links') };
}

test('a board can be cleared by taps on a narrow screen', async () => {
  const { game, links } = await start(3, '4:3');
  while (links().qright < 10) {
    await game.tap(...links().hint!.map(card));
    await game.run(300);
  }
  await game.run(2500);
  expect(game.texts()).toContain('过关啦！');
  const [result] = game.server.results;
  expect(result).toMatchObject({ isSuccess: 'T', score: '3', qtotal: '10', qright: '10', qwrong: '0', mode: 'normal' });
  expect(new Set(JSON.parse(result!.questionsJson!).flat())).toEqual(new Set([0]));
  expect(JSON.parse(result!.gameParams!)).toMatchObject({ n: 10, xlen: 5, ylen: 4, levelId: 3 });
});

test('tapping cards at random loses the round', async () => {
  const { game, links } = await start(2);
  const { grid } = links();
  let seed = 7;
  for (let i = 0; i < 250; i++) {
    const cards = grid.flatMap((row, y) => row.flatMap((id, x) => (id ? [card([y, x])] : [])));
    if (!cards.length || game.server.results.length) break;
    seed = (seed * 48271) % 2147483647;
    await game.tap(cards[seed % cards.length]!);
    await game.run(300);
  }
  expect(game.server.results).toMatchObject([{ isSuccess: 'F' }]);
});

test.each([
  ['looks before each tap', 750, false],
  ['hammers on the cards', 250, true],
])('the bee only gets dizzy if a pupil %s', async (_, wait, isDizzy) => {
  const { game, links } = await start(3);
  const wrong = links().grid.flatMap((row, y) => row.flatMap((id, x) => (id ? [{ id, name: card([y, x]) }] : [])));
  const kinds = wrong.filter(({ id }, i) => wrong.findIndex((one) => one.id === id) === i);
  let wasDizzy = false;
  for (const { name } of kinds.slice(0, 5)) {
    await game.tap(name);
    wasDizzy ||= game.value<boolean>('round', 'isLocked');
    await game.run(wait);
  }
  expect(wasDizzy).toBe(isDizzy);
});

test('pauses stop the clock, and the round is lost when the time is up', async () => {
  const { game, links } = await start(1);
  await game.tap(...links().hint!.map(card));
  await game.run(10_000);
  await game.tap('pause');
  await game.run(100_000);
  await game.tap('继续玩');
  // Three stars need half of the time at most, and the bar must show the same.
  const stars = () => [1, 2, 3].map((star) => game.sees(`left${star}`));
  await game.run(18_000);
  expect(stars()).toEqual([true, true, true]);
  await game.run(4000);
  expect(stars()).toEqual([true, true, false]);
  await game.run(26_000);
  expect(game.server.results).toEqual([]);
  await game.run(4000);
  expect(game.server.results).toMatchObject([
    { isSuccess: 'F', score: '0', qright: '1', qwrong: '5', usetime: '60000' },
  ]);
  expect(game.texts()).toContain('还差5对');
});
