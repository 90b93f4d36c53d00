import type { Scene } from '../../../tests/gallery/scene';

/** What the other scenes don't show: the elephant has taken them all. */
export const scenes: Scene[] = [
  {
    name: 'lostfruit-taken',
    page: 'thought/lostfruit',
    handClock: true,
    async show(pupil) {
      await pupil.session();
      await pupil.open('thought/lostfruit?mode=difficult&levelId=5');
      const game = await pupil.game();
      await game.run(1200);
      await game.tap('start');
      await game.run(1500);
      await game.tap('remember');
      await game.run(3000);
    },
  },
];
