import { expect, test } from 'vitest';
import { openPage, type Game } from '../../../tests/headless';
import type { Line } from './rules';

async function open(query: string) {
  const game = await openPage(`thought/astroke?${query}`, { ratio: '4:3' });
  await game.run(1000);
  await game.tap('开始');
  await game.run(600);
  return game;
}

const lineOf = (game: Game) => game.value<Line>('round', 'line');

async function draw(game: Game, places: readonly number[]) {
  const points = places.map((place) => game.place(`grid${place}`));
  const finger = game.press(points[0]!);
  for (const point of points.slice(1)) await finger.move(point, 60);
  await finger.release();
}

test('a line through all stars wins, even if it is drawn in several strokes', async () => {
  const game = await open('levelId=6');
  const { solution } = lineOf(game).sky;
  // A thumb that rests on the screen and moves a little must not draw or break the line.
  const thumb = game.press(game.place(`grid${solution.at(-1)!}`));
  await draw(game, solution.slice(0, 9));
  await (await thumb.move(game.place(`grid${solution.at(-2)!}`))).release();
  expect(lineOf(game).places).toEqual(solution.slice(0, 9));
  await draw(game, solution.slice(8));
  await game.run(4000);
  expect(game.server.results).toMatchObject([{ levelId: '6', isSuccess: 'T', score: '3', qtotal: '25', qright: '25' }]);
  await game.tap('next');
  await game.run(600);
  expect(game.value('round', 'level')).toBe(7);
});

test('a line that gets stuck shows the mistake and starts again, until the time is up', async () => {
  const game = await open('levelId=3');
  const line = lineOf(game);
  const { ways } = line.sky;
  // Always chooses a wrong way if there is one, so sooner or later the line gets stuck.
  while (!line.isStuck && !line.isDone) {
    const free = ways[line.head]!.filter((place) => !line.places.includes(place));
    const right = line.sky.solution[line.places.length];
    await draw(game, [line.head, free.find((place) => place !== right) ?? free[0]!]);
    if (game.sees('mistake')) break;
  }
  expect(game.sees('mistake')).toBe(true);
  await game.run(2000);
  expect(line.places).toHaveLength(1);
  await game.run(80_000);
  expect(game.server.results).toMatchObject([{ isSuccess: 'F', qright: '1', qwrong: '12' }]);
  expect(game.texts()).toContain('还差12颗星星');
});
