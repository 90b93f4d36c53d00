import type { Game } from '../../../tests/bench/pupil';
import type { Scene } from '../../../tests/gallery/scene';

type Tap = string | ((game: Game) => Promise<unknown>);

const scene = (name: string, address: string, ...taps: Tap[]): Scene => ({
  name: `game3005-${name}`,
  page: 'find/game3005',
  handClock: true,
  async show(pupil) {
    await pupil.session();
    await pupil.open(`find/game3005?type=plus&${address}`);
    const game = await pupil.game();
    await game.run(900);
    for (const tap of taps) await (typeof tap === 'string' ? game.tap(tap) : tap(game));
  },
});

const run = (ms: number) => (game: Game) => game.run(ms);
const boxes = (game: Game) => game.until(() => game.call('text', 'c0'), 'the boxes', 200);
const tip = (game: Game) => game.until(() => game.call('sees', 'askTip'), 'the tip', 100);
const found: Tap[] = [boxes, 'c0', tip, 'c0', run(2300)];
const all: Tap[] = Array.from({ length: 12 }, () => found).flat();

export const scenes: Scene[] = [
  scene('welcome', ''),
  scene('flash', '', 'start', run(1300)),
  scene('boxes', '', 'start', boxes, run(300)),
  scene('hello', '', 'start', boxes, 'c0', run(800)),
  scene('moving', '', 'btnType3', 'btnLevel1', 'start', boxes, 'c0', run(2000)),
  scene('tip', 'steps=2', 'btnType2', 'start', ...found, boxes, 'c0', tip),
  scene('found', 'steps=2', 'start', ...found, boxes, 'c0', tip, 'c0', run(700)),
  scene('jack', 'steps=2', 'btnType3', 'start', boxes, 'c3', run(900)),
  scene('won', 'steps=1', 'start', ...all, run(1100)),
  scene('end', 'steps=1', 'start', ...all, run(3500)),
];
