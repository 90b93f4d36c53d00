import { startNumbered, tableau } from '../../play/numbered/start';
import { SealStory } from './story';

void startNumbered({
  story: () => new SealStory(),
  ground: 'bg/game1007',
  music: { tune: 'game1007/tune' },
  front: 'bg/game1007-front',
  hero: () =>
    tableau(
      0.95,
      ['game1007/seal', 0, 40],
      ['game1007/thing-1', -86, -92],
      ['game1007/thing-2', -86, -146],
      ['game1007/crab', -310, 100],
      ['game1007/baby', 300, 100],
    ),
});
