import type { Game } from '../../../tests/browser/pupil';
import { sceneAfter, type Scene, type Step } from '../../../tests/gallery/scene';

const ask = (game: Game) => game.until(() => game.call('sees', 'bubble'), 'the question', 100);

const scene = (name: string, query: string, ...steps: Step[]) =>
  sceneAfter(`zhbbt-${name}`, `thought/zhbbt?${query}`, [1200, 'start', ...steps]);

/** Scenes that other galleries don't show: the theft, moving boxes, and their contents. */
export const scenes: Scene[] = [
  scene('theft', 'levelId=1', 1700),
  scene('hidden', 'levelId=5', 2900),
  scene('moving', 'levelId=24&mode=diff3', 6000),
  scene('row', 'levelId=9&mode=diff1', 5000),
  scene('evening', 'levelId=5&mode=diff2', 6000),
  scene('question', 'levelId=13', ask, 400),
  scene('right', 'levelId=1', ask, 'c0', 900),
  scene('shared', 'levelId=1', ask, 'c0', 2700),
  scene('end', 'levelId=1', ask, 'c0', 6000),
  scene('wrong', 'levelId=21&mode=diff1', ask, 'c4', 1200),
];
