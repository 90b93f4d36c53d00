import type { Game } from '../../../tests/browser/pupil';
import type { Scene } from '../../../tests/gallery/scene';

async function answer(game: Game, isRight: boolean, wait: number): Promise<void> {
  const { a, o } = (await game.call('value', 'round', 'question')) as { a: number; o: number[] };
  await game.tap(`option${o.findIndex((one) => (one === a) === isRight) + 1}`);
  await game.run(wait);
}

const scene = (name: string, level: number, show: (game: Game) => Promise<unknown>): Scene => ({
  name: `virus-${name}`,
  page: 'find/virus',
  handClock: true,
  async show(pupil) {
    const game = await pupil.play(`find/virus?levelId=${level}`);
    await game.run(1500);
    await show(game);
  },
});

/** Goes to the level's picture in this mode. */
async function begin(game: Game, type: number): Promise<void> {
  await game.tap('start');
  await game.run(300);
  await game.tap(`level_${type}`);
  await game.run(300);
  await game.tap('start');
  await game.until(() => game.call('find', 'btn_jump'), 'the picture');
  await game.run(700);
}

async function play(game: Game, type: number): Promise<void> {
  await begin(game, type);
  while (!(await game.call('find', 'option1'))) {
    if (await game.call('find', 'btn_jump')) await game.tap('btn_jump');
    await game.run(200);
  }
}

/** The longest numbers that fit on the signs. */
const long = (level: number, type: number): Scene =>
  scene(`${level}-long-${type}`, level, async (game) => {
    await game.tap('start');
    await game.tap(`level_${type}`);
    for (let i = 0; i < 9; i++) await game.tap('max/plus');
    for (let i = 0; i < 10; i++) await game.tap('min/plus');
    await game.tap('start');
    while (!(await game.call('find', 'option1'))) {
      if (await game.call('find', 'btn_jump')) await game.tap('btn_jump');
      await game.run(200);
    }
    await game.run(300);
  });

/** Scenes of a level: its picture, both kinds of signs, a right answer, a mistake, the card and the end. */
const place = (level: number): Scene[] => [
  scene(`${level}-story`, level, (game) => begin(game, 3)),
  scene(`${level}-beads`, level, async (game) => {
    await play(game, 3);
    for (let i = 0; i < 3; i++) await answer(game, true, 3000);
  }),
  scene(`${level}-heard`, level, async (game) => {
    await play(game, level % 2 ? 1 : 2);
    await game.run(400);
  }),
  scene(`${level}-right`, level, async (game) => {
    await play(game, 4);
    await answer(game, true, 3000);
    await answer(game, true, level > 2 ? 1150 : 750);
  }),
  scene(`${level}-wrong`, level, async (game) => {
    await play(game, 4);
    await answer(game, false, 1000);
  }),
  scene(`${level}-end`, level, async (game) => {
    await play(game, 3);
    for (let i = 0; i < 11; i++) await answer(game, true, 3000);
    await answer(game, true, 3300);
  }),
  scene(`${level}-card`, level, async (game) => {
    await play(game, 4);
    for (let i = 0; i < 12; i++) await answer(game, true, 3000);
    await game.run(2500);
  }),
];

export const scenes: Scene[] = [
  scene('title', 1, async () => {}),
  scene('modes', 1, async (game) => {
    await game.tap('start');
    await game.run(500);
  }),
  scene('panel', 1, async (game) => {
    await game.tap('start');
    await game.tap('level_1');
    await game.run(900);
  }),
  scene('intro', 1, async (game) => {
    await begin(game, 3);
    await game.tap('btn_jump');
    await game.until(() => game.call('find', 'intro'), 'the intro', 10);
    await game.run(5500);
  }),
  ...[1, 2, 3, 4].flatMap((level) => [...place(level), long(level, 3), long(level, 4)]),
  scene('won', 4, async (game) => {
    await play(game, 4);
    for (let i = 0; i < 12; i++) await answer(game, i > 0, 3000);
    await game.run(2500);
    await game.tap('bg_end');
    await game.run(2000);
  }),
];
