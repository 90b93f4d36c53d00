import type { Game } from '../../../tests/browser/pupil';
import type { Scene } from '../../../tests/gallery/scene';
import type { Search } from './rules';

/** Taps differences, in the left and the right picture by turns. */
async function find(game: Game, count: number) {
  const { hidden } = (await game.call('value', 'round', 'search')) as Search;
  for (const [i, one] of hidden.slice(0, count).entries()) {
    const side = i % 2 ? 'left' : 'right';
    const { x, y, width, height } = await game.place(side);
    const [wide, high] = [
      (await game.call('value', side, 'width')) as number,
      (await game.call('value', side, 'height')) as number,
    ];
    const [across, down] = [(one.x + one.width / 2) / wide - 0.5, (one.y + one.height / 2) / high - 0.5];
    await game.pupil.page.touchscreen.tap(x + across * width, y + down * height);
    await game.run(500);
  }
}

const scene = (name: string, set: number, level: number, found: number): Scene => ({
  name: `dfinder-${name}`,
  page: 'thought/dfinder',
  handClock: true,
  async show(pupil) {
    const game = await pupil.play(`thought/dfinder?levelId=${level}&set=${set}`);
    await game.run(1200);
    await game.tap('start');
    await game.until(async () => (await game.call('find', 'right')) !== null, 'the pictures');
    await game.run(1500);
    await find(game, found);
  },
});

/** Each picture with its smallest differences, half of them found, and one level that is played to its end. */
export const scenes: Scene[] = [
  ...[1, 2, 3, 4, 5, 6, 7, 8].map((set) => scene(`picture-${set}`, set, 5, 3)),
  scene('healed', 4, 3, 4),
];
