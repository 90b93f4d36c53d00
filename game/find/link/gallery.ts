import type { Game } from '../../../tests/bench/pupil';
import type { Scene } from '../../../tests/gallery/scene';

type Step = (game: Game) => Promise<unknown>;

const run = (ms: number) => (game: Game) => game.run(ms);
const tap = (name: string) => (game: Game) => game.tap(name);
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

const scene = (name: string, level: number, ...steps: Step[]): Scene => ({
  name: `link-${name}`,
  page: 'find/link',
  handClock: true,
  async show(pupil) {
    const game = await pupil.play(`find/link${level ? `?levelId=${level}` : ''}`);
    await game.run(1500);
    // The pictures may still be on their way.
    if (level) await game.until(async () => (await left(game)).length, 'the cards');
    for (const step of steps) await step(game);
  },
});

export const scenes: Scene[] = [
  scene('levels', 0),
  scene('first', 1, run(3000)),
  scene('chosen', 5, right, right, async (game) => game.tap(`card${(await left(game))[0]}`), run(300)),
  scene('wrong', 8, right, wrong),
  scene('wrong-short', 5, right, wrong),
  scene('full', 10, run(100)),
  scene('rising', 9, right, right, async (game) => {
    const [number = 0] = await left(game);
    await game.tap(`card${number}`);
    await game.tap(`card${-number}`);
    await game.run(700);
  }),
  scene('paused', 7, right, tap('pause'), run(800)),
  scene('won', 2, ...all(4), run(1200)),
  scene('won-card', 2, ...all(4), run(4500)),
  scene('lost', 6, right, wrong, run(1600), wrong, run(1600), wrong, run(3500)),
];
