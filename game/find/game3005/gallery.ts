import type { Game } from '../../../tests/browser/pupil';
import { sceneAfter, type Scene, type Step } from '../../../tests/gallery/scene';

const scene = (name: string, query: string, ...steps: Step[]) =>
  sceneAfter(`game3005-${name}`, `find/game3005?type=plus&${query}`, [900, ...steps]);

const boxes = (game: Game) => game.until(() => game.call('text', 'c0'), 'the boxes', 200);
const tip = (game: Game) => game.until(() => game.call('sees', 'askTip'), 'the tip', 100);
const found: Step[] = [boxes, 'c0', tip, 'c0', 2300];
const all: Step[] = Array.from({ length: 12 }, () => found).flat();
/** The pupil opens an empty box. */
const missed: Step[] = [boxes, 'c3', 2300];

export const scenes: Scene[] = [
  scene('welcome', ''),
  scene('flash', '', 'start', 1300),
  scene('boxes', '', 'start', boxes, 300),
  scene('hello', '', 'start', boxes, 'c0', 800),
  scene('moving', '', 'btnType3', 'btnLevel1', 'start', boxes, 'c0', 2000),
  scene('tip', 'steps=2', 'btnType2', 'start', ...found, boxes, 'c0', tip),
  scene('found', 'steps=2', 'start', ...found, boxes, 'c0', tip, 'c0', 700),
  scene('jack', 'steps=2', 'btnType3', 'start', boxes, 'c3', 900),
  scene('won', 'steps=1', 'start', ...all, 1700),
  scene('end', 'steps=1', 'start', ...all, 4200),
  scene('lost', 'steps=1', 'btnLevel3', 'start', ...missed, ...missed, ...missed, 4200),
];
