import type { Scene } from '../../../tests/gallery/scene';
import type { Tangram } from './rules';

const scene = (name: string, level: number, figure: number, pieces: readonly number[], ms: number): Scene => ({
  name: `tangram-${name}`,
  page: 'thought/tangram',
  handClock: true,
  async show(pupil) {
    const game = await pupil.play(`thought/tangram?levelId=${level}&set=${figure}`);
    await game.run(1200);
    await game.tap('start');
    await game.run(1000);
    const { places } = (await game.call('value', 'round', 'tangram')) as Tangram;
    for (const piece of pieces) await game.drag(`piece${piece + 1}`, 'field', places[piece]!);
    await game.run(ms);
  },
});

/** A figure with some of its pieces, and a finished one that has come alive. */
export const scenes = [scene('laid', 3, 22, [0, 3, 5], 300), scene('alive', 2, 10, [0, 1, 2, 3, 4, 5, 6], 500)];
