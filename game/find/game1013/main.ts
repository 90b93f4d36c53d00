/*
 * Starts the band game with a new BandStory and a hero picture of three players, each with its own
 * instrument.
 */
import { startNumbered, tableau } from '../../play/numbered/start';
import { BandStory } from './story';

void startNumbered({
  story: () => new BandStory(),
  ground: 'bg/game1013',
  hero: () =>
    tableau(
      1.25,
      ['game1013/player-1', -170, 0],
      ['game1013/thing-1', -170, 34],
      ['game1013/player-2', 0, 0],
      ['game1013/thing-2', 0, 34],
      ['game1013/player-3', 170, 0],
      ['game1013/thing-3', 170, 34],
    ),
});
