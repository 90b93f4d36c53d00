import type { Game } from '../../../tests/browser/pupil';
import { sceneAfter, type Scene, type Step } from '../../../tests/gallery/scene';

const numbers = async (game: Game) =>
  ((await game.call('value', 'round', 'numbers')) as number[]).filter((number) => number > 0);
const left = async (game: Game) => {
  const found: number[] = [];
  for (const number of await numbers(game)) if ((await game.call('find', `card${number}`)) !== null) found.push(number);
  return found;
};

const right: Step = async (game) => {
  const [number = 0] = await left(game);
  await game.tap(`card${number}`);
  await game.tap(`card${-number}`);
  await game.run(1700);
};
const wrong: Step = async (game) => {
  const [one = 0, other = 0] = await left(game);
  await game.tap(`card${one}`);
  await game.tap(`card${-other}`);
  await game.run(300);
};
const all = (count: number) => Array.from({ length: count }, () => right);

/** Waits until the pictures have loaded. */
const cards: Step = (game) => game.until(async () => (await left(game)).length, 'the cards');
const scene = (name: string, level: number, ...steps: Step[]) =>
  level
    ? sceneAfter(`link-${name}`, `find/link?levelId=${level}`, [1500, cards, ...steps])
    : sceneAfter(`link-${name}`, 'find/link', [1500, ...steps]);

export const scenes: Scene[] = [
  scene('levels', 0),
  scene('first', 1, 3000),
  scene('chosen', 5, right, right, async (game) => game.tap(`card${(await left(game))[0]}`), 300),
  scene('wrong', 8, right, wrong),
  scene('wrong-short', 5, right, wrong),
  scene('full', 10, 100),
  scene('rising', 9, right, right, async (game) => {
    const [number = 0] = await left(game);
    await game.tap(`card${number}`);
    await game.tap(`card${-number}`);
    await game.run(700);
  }),
  scene('paused', 7, right, 'pause', 800),
  scene('won', 2, ...all(4), 1200),
  scene('won-card', 2, ...all(4), 4500),
  scene('lost', 6, right, wrong, 1600, wrong, 1600, wrong, 3500),
];
