import type { Game } from '../../../tests/bench/pupil';
import type { Scene } from '../../../tests/gallery/scene';
import type { Tray } from './rules';

type Step = (game: Game) => Promise<unknown>;

const run = (ms: number) => (game: Game) => game.run(ms);
const asked: Step = (game) =>
  game.until(async () => (await game.call('value', 'round', 'phase')) === 'ask', 'the end of the way');
const choose =
  (isRight: boolean): Step =>
  async (game) => {
    await asked(game);
    const { options, sum } = (await game.call('value', 'round', 'tray')) as Tray;
    await game.tap(`option${options.findIndex((option) => (option === sum) === isRight)}`);
  };
const [right, wrong] = [choose(true), choose(false)];

const scene = (name: string, level: number, start: string, ...steps: Step[]): Scene => ({
  name: `snake-${name}`,
  page: 'find/snake',
  handClock: true,
  async show(pupil) {
    const game = await pupil.play(`find/snake${level ? `?levelId=${level}` : ''}`);
    await game.run(1200);
    await game.tap(start);
    await game.run(800);
    for (const step of steps) await step(game);
  },
});

export const scenes: Scene[] = [
  scene('levels', 0, 'startBtn2'),
  scene('tip', 5, 'startBtn1', run(500)),
  scene('first', 1, 'startBtn1', run(3600)),
  scene('walk', 10, 'startBtn2', run(7000)),
  scene('ask', 8, 'startBtn2', asked, run(300)),
  scene('hint', 1, 'startBtn1', asked, run(3800)),
  scene('right', 6, 'startBtn2', right, run(700)),
  scene('wrong', 7, 'startBtn2', wrong, run(700)),
  scene('fat', 1, 'startBtn1', right, run(1600), right, run(1600), right, run(1600), right, run(4200)),
  scene('won', 2, 'startBtn1', right, right, right, right, right, run(4000)),
  scene('lost', 2, 'startBtn1', wrong, run(3500), wrong, run(3500), wrong, run(6000)),
];
