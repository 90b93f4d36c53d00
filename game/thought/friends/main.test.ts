import { expect, test } from 'vitest';
import { openPage } from '../../../tests/headless';
import type { Lanes } from '../../play/thinking/lanes';
import type { NumberFish } from './fish';
import { isPair } from './rules';

test('matching fish bring points and are replaced by new ones, and the score is stored', async () => {
  const game = await openPage('thought/friends', { ratio: '4:3' });
  await game.run(1000);
  await game.tap('start');
  await game.run(100);
  const fish = () => game.value<Lanes>('round', 'lanes').swimmers as NumberFish[];
  expect(fish()).toHaveLength(3);
  await game.run(3500);
  expect(fish()).toHaveLength(9);

  const inSight = ({ x }: NumberFish) => x > 60 && x < 1380;
  // The second tap doesn't deselect the fish, and doesn't hit another one when the pair has left.
  const tap = async (one: NumberFish) => game.tapTwice(one.toStage(one.width / 2, one.height / 2), 200);
  const find = (fits: boolean) =>
    game.until(() => {
      const shown = fish().filter(inSight);
      for (const one of shown) {
        const other = shown.find((two) => two !== one && isPair(one.number, two.number) === fits);
        if (other) return [one, other] as const;
      }
      return undefined;
    });

  const [one, stranger] = await find(false);
  await tap(one);
  await tap(stranger);
  expect(game.texts()).toContain(`${one.number} + ${stranger.number} = ${one.number + stranger.number}`);
  await game.run(1100);
  let score = 0;
  for (let pair = 0; pair < 3; pair++) {
    const [first, friend] = await find(true);
    await tap(first);
    await tap(friend);
    score += first.number + friend.number === 10 ? 10 : 20;
    await game.run(2000);
    expect(fish()).toHaveLength(9);
  }
  await game.run(90_000);
  expect(game.server.results).toMatchObject([
    { isSuccess: 'T', mode: 'normal', levelId: '1', score: String(score), qright: '3', qwrong: '1' },
  ]);
  expect(game.texts()).toEqual(expect.arrayContaining(['新纪录！', String(score)]));
});

test('fish in the same lane never overlap, however quickly pairs are found', async () => {
  const game = await openPage('thought/friends');
  await game.run(1000);
  await game.tap('start');
  const fish = () => game.value<Lanes>('round', 'lanes').swimmers as NumberFish[];
  let closest = Infinity;
  for (let step = 0; step < 300; step++) {
    await game.run(200);
    const shown = fish().filter(({ x }) => x > 0 && x < 1920);
    for (const one of shown)
      for (const other of shown)
        if (one !== other && one.lane === other.lane) closest = Math.min(closest, Math.abs(one.x - other.x));
    if (step % 8) continue;
    for (const one of shown) {
      const friend = shown.find((other) => other !== one && isPair(one.number, other.number));
      if (!friend) continue;
      for (const each of [one, friend]) await game.tap(each.toStage(each.width / 2, each.height / 2));
      break;
    }
  }
  expect(closest).toBeGreaterThan(215);
});
