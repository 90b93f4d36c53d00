/*
 * Starts the numbered game with the chick story; its title picture shows a mirrored hen beside two
 * chicks.
 */
import { startNumbered, tableau } from '../../play/numbered/start';
import { ChickStory } from './story';

void startNumbered({
  story: () => new ChickStory(),
  ground: 'bg/game1001',
  music: { tune: 'game1001/tune' },
  hero: () =>
    tableau(
      1.15,
      ['game1001/hen', -170, -10, { scaleX: -1 }],
      ['game1001/hatching', 60, 50],
      ['game1001/chick-hat', 220, 34],
    ),
});
