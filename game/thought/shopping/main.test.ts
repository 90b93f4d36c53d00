import { expect, test } from 'vitest';
import { openRound, type Game } from '../../../tests/headless';
import type { Market } from './rules';

const market = (game: Game) => game.value<Market>('round', 'market');

const start = (query: string, options = {}, ms = 4500) => openRound(`thought/shopping?${query}`, options, ms);

/** Goes to the stall and takes a good, by a tap or by dragging it into the basket. */
async function buy(game: Game, skin: string, byHand = false) {
  await game.tap(`stall-${skin.split('/')[0]}`);
  await game.run(500);
  const good = skin.replace('/', '-');
  if (byHand) await game.drag(good, 'slot7');
  else await game.tap(good);
  await game.run(400);
}

async function buyAll(game: Game) {
  for (const { num, skins } of market(game).listing)
    for (let i = 0; i < num; i++) await buy(game, skins[i % skins.length]!, i > 0);
}

test('buying exactly what is on the list wins, and the next list is longer', async () => {
  const game = await start('levelId=3', { ratio: '4:3', seed: 5 });
  await game.run(4000);
  await game.tap('remember');
  await game.run(500);
  await buyAll(game);
  // Buys one good too many and returns it to the shelf.
  const { listing, left } = market(game);
  const other = ['fruit/3', 'vegetable/9'].find((skin) => !listing.some(({ key }) => key === skin))!;
  await buy(game, other);
  expect(left.get(other)).toBe(4);
  await game.tap('slot3');
  await game.run(300);
  expect(left.get(other)).toBe(5);
  await game.tap('buy');
  expect(game.server.results).toMatchObject([
    { mode: 'normal', levelId: '3', isSuccess: 'T', score: '3', qtotal: '3', qright: '3', qwrong: '0' },
  ]);
  // `totalUsetime` begins with the countdown, which isn't part of the round's time.
  const { usetime, gameParams } = game.server.results[0]!;
  expect(JSON.parse(String(gameParams)).totalUsetime - Number(usetime)).toBeGreaterThan(3000);
  await game.run(5000);
  expect(game.texts()).toContain('过关啦！');
  expect(game.sees('leave')).toBe(true);
  // A tap beside the card hides it, so that both lists are visible.
  await game.tap({ x: 30, y: 560 });
  await game.run(1000);
  expect(game.sees('leave')).toBe(false);
  await game.tap('next');
  await game.run(4500);
  expect(market(game).listing).toHaveLength(4);

  const stored = { ...game.server.results[0]!, userId: 7, levelId: 3 };
  const again = await start('', { replies: { listGameResults: { gameResults: [stored] } } }, 600);
  expect(['level2', 'level4'].map((level) => again.value(level, 'skin'))).toEqual([
    'common/level-closed',
    'common/level-won',
  ]);
});

test('a good can be dragged while another finger buys, and an empty basket can’t be paid', async () => {
  const game = await start('levelId=3');
  // The second tap of a double tap must not buy anything.
  await game.tapTwice('remember', 200);
  await game.run(500);
  expect([game.server.results, game.value('buy', 'disabled')]).toEqual([[], true]);
  await game.tap('stall-fruit');
  await game.run(500);
  const { left } = market(game);
  const stock = () => ['fruit/1', 'fruit/3'].map((skin) => left.get(skin)!);
  const before = stock();
  const hand = await game.press('fruit-1').move({ x: 700, y: 500 });
  await game.tap('fruit-3');
  await game.run(600);
  await (await hand.move('slot7')).release();
  await game.run(600);
  expect(stock()).toEqual(before.map((count) => count - 1));
  expect(game.value('buy', 'disabled')).toBe(false);
});

test('both steps end when their time is up, and an empty basket loses', async () => {
  const game = await start('levelId=1');
  expect(game.sees('buy')).toBe(false);
  await game.run(20_500);
  expect(game.sees('buy')).toBe(true);
  await game.run(87_000);
  expect(game.server.results).toEqual([]);
  await game.run(6000);
  expect(game.server.results).toMatchObject([{ isSuccess: 'F', qright: '0', qwrong: '2', score: '1' }]);
  expect(JSON.parse(game.server.results[0]!.gameParams as string)).toMatchObject({
    finishLimit: 90,
    rememberLimit: 20,
  });
  expect(game.texts()).toContain('买对了0样，一共2样');
});

test('a good that isn’t on the list loses the round, and the end card says so', async () => {
  const game = await start('levelId=1');
  await game.tap('remember');
  await game.run(500);
  await buyAll(game);
  const { listing } = market(game);
  await buy(
    game,
    ['fruit/3', 'vegetable/9', 'vegetable/8'].find((skin) => !listing.some(({ key }) => key === skin))!,
  );
  await game.tap('buy');
  await game.run(6000);
  expect(game.server.results).toMatchObject([{ isSuccess: 'F', qright: '2', qwrong: '1' }]);
  expect(game.texts()).toContain('清单上的都买对了，还多买了1样');
});

test('two fingers on the last piece of a good buy it only once', async () => {
  const game = await start('levelId=1');
  await game.tap('remember');
  await game.run(500);
  const { left } = market(game);
  while (left.get('fruit/3')! > 1) await buy(game, 'fruit/3');
  await game.run(400);
  const finger = game.press('fruit-3');
  await game.run(400);
  await game.tap('fruit-3');
  await finger.release();
  await game.run(400);
  expect([left.get('fruit/3'), game.sees('fruit-3'), game.sees('fruit-2')]).toEqual([0, false, true]);
});

test('two quick taps buy two pieces, and a double tap buys one', async () => {
  const game = await start('levelId=3');
  await game.tap('remember');
  await game.run(500);
  const { left } = market(game);
  const first = left.get('fruit/3')!;
  const counts: number[] = [];
  for (const between of [300, 120]) {
    await game.tap('stall-fruit');
    await game.run(500);
    await game.tapTwice('fruit-3', between);
    counts.push(first - left.get('fruit/3')!);
  }
  expect(counts).toEqual([2, 3]);
});
