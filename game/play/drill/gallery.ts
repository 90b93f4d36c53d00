import { answer } from '../../../tests/browser/round';
import { follow, type Scene, type Step } from '../../../tests/gallery/scene';

const right: Step = async (game) => {
  await game.until(() => game.call('find', 'keyboardBtn1Node'), 'the keypad');
  const [{ a }] = (await game.call('value', 'drill', 'asked')) as [{ a: string }];
  await answer(game, a);
};
const wrong: Step = (game) => answer(game, '7');

/** Opens a drill with only a few questions, so that the air is soon full. */
const scene = (id: string, name: string, settings: object, ...steps: Step[]): Scene => ({
  name: `${id}-${name}`,
  page: `find/${id}`,
  handClock: true,
  async show(pupil) {
    const kept = JSON.stringify({ qcount: 4, ncount: 3, interval: 1, ...settings });
    await pupil.page.addInitScript(([key, value]) => localStorage.setItem(key!, value!), [`settings__${id}`, kept]);
    await follow(await pupil.play(`find/${id}`), [600, ...steps]);
  },
});

const start: Step = async (game) => {
  await game.tap('sureBtn');
  await game.until(() => game.call('find', 'keyboardBtn1Node'), 'the keypad');
};

export const scenes: Scene[] = ['redrain', 'fruit'].flatMap((id) => [
  scene(id, 'refused', { type: 'continue_minus', minBit: 2, maxBit: 2, ncount: 5 }),
  scene(id, 'flash', { maxBit: 2 }, start, right, 1600, wrong, 1600, right, 4100),
  scene(id, 'long', { minBit: 5, maxBit: 5, type: 'minus', qcount: 2, ncount: 2 }, start, wrong, 3700),
  scene(id, 'typing', { stay: 9 }, start, 2000),
  scene(id, 'right', {}, start, right, 1000),
  scene(id, 'wrong', { maxBit: 3 }, start, wrong, 900),
  scene(
    id,
    'list',
    { maxBit: 4, ncount: 12, type: 'minus' },
    start,
    wrong,
    1600,
    right,
    1600,
    wrong,
    1600,
    right,
    3000,
  ),
  scene(id, 'end', {}, start, right, 1600, wrong, 1600, right, 1600, right, 3000),
  // With twelve short questions, two share a row.
  scene(
    id,
    'pairs',
    { qcount: 12, ncount: 2 },
    start,
    ...Array<Step>(12)
      .fill(wrong)
      .flatMap((one, i) => [i % 3 ? right : one, 1600]),
    1500,
  ),
]);
