import { startNumbered, tableau } from '../../play/numbered/start';
import { DigStory } from './story';

void startNumbered({
  story: () => new DigStory(),
  ground: 'bg/game1011',
  music: { tune: 'game1011/tune' },
  delays: { right: [10, 1200, 1600], wrong: [10, 1200, 1800] },
  hero: () =>
    tableau(
      1.3,
      ['game1011/heap', 110, 20, { scale: 1.4 }],
      ['game1011/heap', 290, 50],
      ['game1011/broom', -70, 60],
      ['game1011/mouse', -20, 40],
    ),
});
