import { expect, test } from 'vitest';
import { openPage, type Game } from '../../../tests/headless';

async function open(level: number, ratio: '16:9' | '4:3' = '16:9') {
  const game = await openPage(`find/link?levelId=${level}`, { ratio });
  await game.run(1200);
  const numbers = game.value<number[]>('round', 'numbers').filter((number) => number > 0);
  return { game, numbers };
}

const link = (game: Game, one: number, other: number) => game.tap(`card${one}`, `card${-other}`);

test('cards are linked by taps or by dragging, and the clock starts with the first touch', async () => {
  const { game, numbers } = await open(4, '4:3');
  const [first = 0, second = 0, ...rest] = numbers;
  await game.run(20_000);
  await game.drag(`card${-first}`, `card${first}`);
  // Choosing two cards of the same kind isn't a mistake. The second one is selected. Pairs are also found if every card
  // is tapped twice.
  await game.tap(`card${rest[0]}`, `card${second}`, `card${second}`, `card${-second}`, `card${-rest[1]!}`);
  // A later tap deselects the card.
  await game.run(500);
  await game.tap(`card${-rest[1]!}`);
  const written = () => game.texts().filter((text) => text === String(rest[1])).length;
  const before = written();
  await link(game, rest[0]!, rest[1]!);
  await game.run(1000);
  // After a mistake, the number of the beads is shown.
  expect(written()).toBe(before + 1);
  await game.run(1000);
  for (const number of rest) await link(game, number, number);
  await game.run(5000);
  expect(game.server.results).toMatchObject([
    {
      gameName: 'link',
      mode: 'normal',
      levelId: '4',
      isSuccess: 'T',
      score: '2',
      qtotal: '6',
      qright: '6',
      qwrong: '1',
    },
  ]);
  expect(Number(game.server.results[0]!.usetime)).toBeLessThan(5000);
  await game.tap('next');
  await game.run(600);
  expect(game.value('round', 'level')).toBe(5);
});

test('all pairs are found by two quick thumbs', async () => {
  const { game, numbers } = await open(4);
  await game.tapWithThumbs(...numbers.flatMap((number) => [`card${number}`, `card${-number}`]));
  await game.run(5000);
  expect(game.server.results).toMatchObject([{ isSuccess: 'T', qright: '6', qwrong: '0' }]);
});

test('the third mistake loses the level', async () => {
  const { game, numbers } = await open(10);
  const [one = 0, other = 0, third = 0] = numbers;
  await link(game, third, third);
  for (let i = 0; i < 3; i++) {
    await link(game, one, other);
    await game.run(200);
  }
  await link(game, one, one);
  await game.run(4000);
  expect(game.server.results).toMatchObject([
    { isSuccess: 'F', levelId: '10', score: '0', qtotal: '12', qright: '1', qwrong: '3' },
  ]);
  expect(game.texts()).toEqual(expect.arrayContaining(['差一点点！', '还差11对']));
});

test('a pause hides the cards and stops the clock', async () => {
  const { game, numbers } = await open(6);
  const [one = 0, other = 0] = numbers;
  await link(game, one, one);
  await game.run(2000);
  for (const pause of [() => game.tap('pause'), () => game.tell('pause')]) {
    await pause();
    await game.run(30_000);
    expect(game.texts()).not.toContain(String(other));
    expect(game.sees(`card${-other}/abacus`)).toBe(false);
    expect(game.sees(`card${-other}/pause_abacus`)).toBe(true);
    await game.tell('resume');
    await game.tap('playBtn');
    await game.run(500);
    expect(game.texts()).toContain(String(other));
    expect(game.sees(`card${-other}/abacus`)).toBe(true);
    expect(game.sees(`card${-other}/pause_abacus`)).toBe(false);
  }
  expect(game.texts()).toContain('00:03');
  // A pause during the explanation of a mistake doesn't shorten it.
  await link(game, other, numbers[2]!);
  await game.run(1000);
  await game.tap('pause');
  await game.run(1000);
  await game.tap('playBtn');
  for (const isShown of [true, false]) {
    await game.run(1000);
    expect(game.sees(`card${other}/abacus`)).toBe(isShown);
  }
});

test('the music stays on when the pupil leaves a paused board', async () => {
  const { game, numbers } = await open(2);
  await link(game, numbers[0]!, numbers[0]!);
  await game.tap('pause');
  await game.run(500);
  await game.tell('back');
  await game.run(500);
  await game.tap('离开');
  await game.run(600);
  expect(game.value('music', 'selected')).toBe(false);
});

test('the back key leads from the board to the levels, and from there to the app', async () => {
  const { game } = await open(1);
  expect(await game.tell('back')).toBe(true);
  await game.run(600);
  expect(game.sees('level1')).toBe(true);
  expect(await game.tell('back')).toBe(false);
});
