/*
 * Starts the numbered game with a BalloonStory and shows the hedgehog and its basket with three
 * balloons, the outer two tilted, as hero picture.
 */
import { startNumbered, tableau } from '../../play/numbered/start';
import { BalloonStory } from './story';

void startNumbered({
  story: () => new BalloonStory(),
  ground: 'bg/game1020',
  music: { tune: 'game1020/tune' },
  greetsWithHero: true,
  hero: () =>
    tableau(
      0.85,
      ['game1020/balloon-1', -64, -110, { rotation: -16 }],
      ['game1020/balloon-3', 64, -110, { rotation: 16 }],
      ['game1020/balloon-2', 0, -120],
      ['game1020/hedgehog', 0, 50],
      ['game1020/basket', 0, 180],
    ),
});
