import { sceneAfter, type Scene, type Step } from '../../../tests/gallery/scene';
import type { Tray } from './rules';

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

const scene = (name: string, level: number, start: string, ...steps: Step[]) =>
  sceneAfter(`snake-${name}`, `find/snake${level ? `?levelId=${level}` : ''}`, [1200, start, 800, ...steps]);

export const scenes: Scene[] = [
  scene('levels', 0, 'startBtn2'),
  scene('tip', 5, 'startBtn1', 500),
  scene('first', 1, 'startBtn1', 3600),
  scene('walk', 10, 'startBtn2', 7000),
  scene('ask', 8, 'startBtn2', asked, 300),
  scene('hint', 1, 'startBtn1', asked, 3800),
  scene('right', 6, 'startBtn2', right, 700),
  scene('wrong', 7, 'startBtn2', wrong, 700),
  scene('fat', 1, 'startBtn1', right, 1600, right, 1600, right, 1600, right, 4200),
  scene('won', 2, 'startBtn1', right, right, right, right, right, 4000),
  scene('lost', 2, 'startBtn1', wrong, 3500, wrong, 3500, wrong, 6000),
];
