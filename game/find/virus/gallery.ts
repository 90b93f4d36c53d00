import type { Scene } from '../../../tests/gallery/scene';
import type { Game } from '../../../tests/bench/pupil';

async function answer(game: Game, isRight: boolean, wait: number): Promise<void> {
  const { a, o } = (await game.call('value', 'round', 'question')) as { a: number; o: number[] };
  await game.tap(`option${o.findIndex((one) => (one === a) === isRight) + 1}`);
  await game.run(wait);
}

const scene = (name: string, show: (game: Game) => Promise<unknown>): Scene => ({
  name: `virus-${name}`,
  page: 'find/virus',
  handClock: true,
  async show(pupil) {
    const game = await pupil.play('find/virus');
    await game.run(1500);
    await show(game);
  },
});

async function begin(game: Game, type: number): Promise<void> {
  await game.tap('start');
  await game.run(300);
  await game.tap(`level_${type}`);
  await game.run(300);
  await game.tap('start');
  await game.until(() => game.call('find', 'option1'), 'a question');
}

export const scenes: Scene[] = [
  scene('title', async () => {}),
  scene('modes', async (game) => {
    await game.tap('start');
    await game.run(500);
  }),
  scene('panel', async (game) => {
    await game.tap('start');
    await game.tap('level_1');
    await game.run(900);
  }),
  scene('1', async (game) => {
    await begin(game, 3);
    await answer(game, true, 2400);
    await answer(game, true, 2400);
  }),
  scene('1-right', async (game) => {
    await begin(game, 4);
    await answer(game, true, 700);
  }),
  scene('1-wrong', async (game) => {
    await begin(game, 4);
    await answer(game, false, 650);
  }),
  scene('1-won', async (game) => {
    await begin(game, 4);
    for (let i = 0; i < 12; i++) await answer(game, i > 0, 3000);
    await game.run(3000);
  }),
];
