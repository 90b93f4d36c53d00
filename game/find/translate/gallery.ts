import type { Game } from '../../../tests/bench/pupil';
import type { Scene } from '../../../tests/gallery/scene';

type Tap = string | number | ((game: Game) => Promise<unknown>);

const scene = (name: string, ...taps: Tap[]): Scene => ({
  name: `translate-${name}`,
  page: 'find/translate',
  handClock: true,
  async show(pupil) {
    const game = await pupil.play('find/translate');
    await game.run(600);
    for (const tap of taps) {
      if (typeof tap === 'number') await game.run(tap);
      else if (typeof tap === 'string') await game.tap(tap);
      else await tap(game);
    }
  },
});

const waitFor =
  (what: string): Tap =>
  (game) =>
    game.until(async () => (await game.call('find', what)) !== null, what, 200);
const long = Array.from({ length: 5 }, () => 'maxBitBox/plus');
const typed: Tap[] = [waitFor('keyboardBtnOkNode'), 'keyboardBtn1Node', 'keyboardBtn2Node'];

export const scenes: Scene[] = [
  scene('listen-settings', 'listen'),
  scene('beads-settings', 'tzys'),
  scene('number', ...long, 'minBitBox/plus', 'minBitBox/plus', 'minBitBox/plus', 'minBitBox/plus', 'startBtn', 4500),
  scene('set', 'startBtn', waitFor('checkBtn'), 'bead-0-2'),
  scene('set-wrong', ...long, 'startBtn', waitFor('checkBtn'), 'bead-1-2', 500, 'checkBtn', 800),
  scene('beads', 'write', 'startBtn', 4500),
  scene('write', 'write', 'startBtn', ...typed),
  scene('write-wrong', 'write', 'startBtn', ...typed, 'keyboardBtnOkNode', 800),
  scene('places', 'wsrs', 'startBtn', waitFor('bit1'), 500),
  scene('places-wrong', 'wsrs', 'startBtn', waitFor('bit9'), 'bit9', 800),
  scene('voice', 'tzys', 'startBtn', waitFor('numShowLabel'), 300),
];
