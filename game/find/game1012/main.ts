/*
 * Starts the boat game with a new BoatStory, its backgrounds, its tune and a hero picture.
 */
import { startNumbered, tableau } from '../../play/numbered/start';
import { BoatStory } from './story';

void startNumbered({
  story: () => new BoatStory(),
  ground: 'bg/game1012',
  music: { tune: 'game1012/tune' },
  front: 'bg/game1012-front',
  greetsWithHero: true,
  hero: () => tableau(0.95, ['game1012/boat', 60, 0], ['game1012/dolphin', -240, 60]),
});
