import type { Scene } from '../../../tests/gallery/scene';
import type { Links } from './rules';

/** The bee is dizzy after several quick taps on wrong cards. */
const dizzy: Scene = {
  name: 'lianliankan-dizzy',
  page: 'thought/lianliankan',
  handClock: true,
  async show(pupil) {
    const game = await pupil.play('thought/lianliankan?levelId=4');
    await game.run(1200);
    await game.tap('start');
    await game.run(1000);
    const { grid } = (await game.call('value', 'round', 'links')) as Links;
    const cards = grid.flatMap((row, y) => row.flatMap((id, x) => (id ? [{ id, name: `card${y}-${x}` }] : [])));
    let last = 0;
    for (const { id, name } of cards.slice(0, 9)) {
      if (id === last) continue;
      last = id;
      await game.tap(name);
      await game.run(50);
    }
    await game.run(900);
  },
};

export const scenes = [dizzy];
