import { sceneAfter, type Scene, type Step } from '../../../tests/gallery/scene';

const scene = (name: string, ...steps: Step[]) => sceneAfter(`translate-${name}`, 'find/translate', [600, ...steps]);

const waitFor =
  (what: string): Step =>
  (game) =>
    game.until(async () => (await game.call('find', what)) !== null, what, 200);
const long = Array.from({ length: 5 }, () => 'maxBitBox/plus');
const typed: Step[] = [waitFor('keyboardBtnOkNode'), 'keyboardBtn1Node', 'keyboardBtn2Node'];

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
