import type { Scene } from '../../../tests/gallery/scene';

/** Scenes that other galleries don't show: the elephant has taken all the fruit. */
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
