import type { Scene } from '../../../tests/gallery/scene';
import type { Evening } from './rules';

const scene = (
  name: string,
  level: number,
  show: 'home' | 'moves' | 'question' | 'right' | 'wrong',
  ms: number,
): Scene => ({
  name: `people-${name}`,
  page: 'thought/people',
  handClock: true,
  async show(pupil) {
    const game = await pupil.play(`thought/people?levelId=${level}`);
    await game.run(1200);
    await game.tap('start');
    if (show === 'home' || show === 'moves') return game.run(ms);
    await game.run(1000);
    await game.until(() => game.call('find', 'answer0'), 'the question', 200);
    await game.run(600);
    const { answer } = (await game.call('value', 'round', 'evening')) as Evening;
    if (show === 'right') await game.tap(`answer${answer}`);
    if (show === 'wrong') await game.tap(`answer${answer ? answer - 1 : 1}`);
    await game.run(ms);
  },
});

export const scenes = [
  scene('home', 18, 'home', 1900),
  scene('moves', 22, 'moves', 5600),
  scene('question', 1, 'question', 300),
  scene('right', 14, 'right', 2000),
  scene('wrong', 14, 'wrong', 2300),
  scene('full', 20, 'wrong', 2300),
  scene('won', 3, 'right', 5000),
  scene('missed', 3, 'wrong', 6000),
];
