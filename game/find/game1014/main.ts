/*
 * Starts the snowball game with a new SnowballStory, its tune and a hero picture of ball, hat,
 * carrot and penguin.
 */
import { startNumbered, tableau } from '../../play/numbered/start';
import { SnowballStory } from './story';

void startNumbered({
  story: () => new SnowballStory(),
  ground: 'bg/game1014',
  music: { tune: 'game1014/tune' },
  greetsWithHero: true,
  hero: () =>
    tableau(
      1.1,
      ['game1014/ball', 70, 0],
      ['game1014/hat', 130, -70, { rotation: 30 }],
      ['game1014/carrot', 40, 60],
      ['game1014/penguin', -150, 55],
    ),
});
