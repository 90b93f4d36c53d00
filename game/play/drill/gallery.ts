import { answer } from '../../../tests/bench/round';
import type { Game } from '../../../tests/bench/pupil';
import type { Scene } from '../../../tests/gallery/scene';

type Step = (game: Game) => Promise<unknown>;

const run = (ms: number) => (game: Game) => game.run(ms);
const right: Step = async (game) => {
  await game.until(() => game.call('find', 'keyboardBtn1Node'), 'the keypad');
  const [{ a }] = (await game.call('value', 'drill', 'asked')) as [{ a: string }];
  await answer(game, a);
};
const wrong: Step = (game) => answer(game, '7');

/** With settings that show the weather soon. */
const scene = (id: string, name: string, settings: object, ...steps: Step[]): Scene => ({
  name: `${id}-${name}`,
  page: `find/${id}`,
  handClock: true,
  async show(pupil) {
    const kept = JSON.stringify({ qcount: 4, ncount: 3, interval: 1, ...settings });
    await pupil.page.addInitScript(([key, value]) => localStorage.setItem(key!, value!), [`settings__${id}`, kept]);
    const game = await pupil.play(`find/${id}`);
    await game.run(600);
    for (const step of steps) await step(game);
  },
});

const start: Step = async (game) => {
  await game.tap('sureBtn');
  await game.until(() => game.call('find', 'keyboardBtn1Node'), 'the keypad');
};

export const scenes: Scene[] = ['redrain', 'fruit'].flatMap((id) => [
  scene(id, 'refused', { type: 'continue_minus', minBit: 2, maxBit: 2, ncount: 5 }),
  scene(id, 'flash', { maxBit: 2 }, start, right, run(1600), wrong, run(1600), right, run(4100)),
  scene(id, 'long', { minBit: 5, maxBit: 5, type: 'minus', qcount: 2, ncount: 2 }, start, wrong, run(3700)),
  scene(id, 'typing', { stay: 9 }, start, run(2000)),
  scene(id, 'right', {}, start, right, run(1000)),
  scene(id, 'wrong', { maxBit: 3 }, start, wrong, run(900)),
  scene(
    id,
    'list',
    { maxBit: 4, ncount: 12, type: 'minus' },
    start,
    wrong,
    run(1600),
    right,
    run(1600),
    wrong,
    run(1600),
    right,
    run(3000),
  ),
  scene(id, 'end', {}, start, right, run(1600), wrong, run(1600), right, run(1600), right, run(3000)),
]);
