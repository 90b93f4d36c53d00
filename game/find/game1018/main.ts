/*
 * Starts the numbered game with a CarrotStory and gives it a still group of the carrot and three
 * of the friends as hero picture.
 */
import { startNumbered, tableau } from '../../play/numbered/start';
import { CarrotStory } from './story';

void startNumbered({
  story: () => new CarrotStory(),
  ground: 'bg/game1018',
  music: { tune: 'game1018/tune' },
  front: 'bg/game1018-front',
  greetsWithHero: true,
  hero: () =>
    tableau(
      1.05,
      ['game1018/carrot', 180, -10, { scale: 0.75 }],
      ['game1018/ewe', -270, 70],
      ['game1018/pig', -140, 70],
      ['game1018/rabbit', -10, 66],
    ),
});
