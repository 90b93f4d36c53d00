import type { Scene } from '../../../tests/gallery/scene';
import type { Jigsaw } from './rules';

const scene = (name: string, level: number, set: number, pieces: readonly number[], ms: number): Scene => ({
  name: `puzzle-${name}`,
  page: 'thought/puzzle',
  handClock: true,
  async show(pupil) {
    const game = await pupil.play(`thought/puzzle?levelId=${level}&set=${set}`);
    await game.run(1200);
    await game.tap('start');
    const isThere = async () => (await game.call('find', 'remember')) && !(await game.call('value', 'round', 'x'));
    await game.until(isThere, 'the picture');
    await game.run(600);
    await game.tap('remember');
    await game.run(800);
    const { columns, width, height } = (await game.call('value', 'round', 'jigsaw')) as Jigsaw;
    const [x, y, scale] = await Promise.all(
      ['x', 'y', 'scale'].map(async (one) => (await game.call('value', 'table', one)) as number),
    );
    for (const piece of pieces) {
      const [column, row] = [piece % columns, Math.floor(piece / columns)];
      await game.drag(`piece${piece}`, 'round', {
        x: x! + ((column + 0.5) * width - 440) * scale!,
        y: y! + ((row + 0.5) * height - 330) * scale!,
      });
    }
    await game.run(ms);
  },
});

/** Pieces on the rug, some of them joined. */
export const scenes = [
  scene('thrown', 1, 6, [], 300),
  scene('pieces', 5, 22, [0, 1, 5], 300),
  scene('growing', 4, 30, [0, 1, 3, 4, 2], 300),
];
