/*
 * Starts the numbered game with the ninja story; its title picture shows the cat between a hiding
 * place and the owl.
 */
import { startNumbered, tableau } from '../../play/numbered/start';
import { NinjaStory } from './story';

void startNumbered({
  story: () => new NinjaStory(),
  ground: 'bg/game1002',
  music: { tune: 'game1002/tune' },
  hero: () => tableau(1.2, ['game1002/place-4', -190, 14], ['game1002/owl', 200, 40], ['game1002/ninja', 0, 10]),
});
