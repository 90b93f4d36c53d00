import { startNumbered, tableau } from '../../play/numbered/start';
import { DominoStory } from './story';

void startNumbered({
  story: () => new DominoStory(),
  ground: 'bg/game2002',
  music: { tune: 'game2002/tune' },
  hero: () =>
    tableau(
      1.7,
      ['game2002/stone-1', -150, 20, { rotation: 24 }],
      ['game2002/stone-3', -90, 14],
      ['game2002/stone-5', -20, 14],
      ['game2002/hamster', 60, 0],
      ['game2002/bell', 170, 10],
    ),
});
