import { startNumbered, tableau } from '../../play/numbered/start';
import { TownStory } from './story';

void startNumbered({
  story: () => new TownStory(),
  ground: 'bg/game1010',
  music: { tune: 'game1010/tune' },
  hero: () =>
    tableau(
      0.76,
      ['game1010/house-3', 0, 20],
      ['game1010/light', 0, 40],
      ['game1010/head-3', 0, 38],
      ['game1010/cat', 10, -240],
    ),
});
