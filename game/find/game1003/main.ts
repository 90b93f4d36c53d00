/*
 * Starts the numbered game with the washing story and its own delays after right and wrong
 * answers; the title picture shows the elephant still muddy.
 */
import { startNumbered, tableau } from '../../play/numbered/start';
import { WashStory } from './story';

void startNumbered({
  story: () => new WashStory(),
  ground: 'bg/game1003',
  music: { tune: 'game1003/tune' },
  delays: { right: [100, 2500, 500], wrong: [800, 1800, 1000] },
  hero: () =>
    tableau(
      0.9,
      ['game1003/elephant', 70, -20],
      ['game1003/mud-1', 60, -90],
      ['game1003/mud-3', 160, 0],
      ['game1003/mud-2', 40, 40],
      ['game1003/pig', -310, 90],
    ),
});
