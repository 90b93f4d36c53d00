import { startNumbered, tableau } from '../../play/numbered/start';
import { FlowerStory } from './story';

void startNumbered({
  story: () => new FlowerStory(),
  ground: 'bg/game1006',
  music: { tune: 'game1006/tune' },
  front: 'bg/game1006-front',
  greetsWithHero: true,
  hero: () => tableau(1.05, ['game1006/cloud', -170, -20], ['game1006/bud', 90, 60], ['game1006/gardener', 260, 70]),
});
