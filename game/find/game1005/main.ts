import { startNumbered, tableau } from '../../play/numbered/start';
import { ClimbStory } from './story';

void startNumbered({
  story: () => new ClimbStory(),
  ground: 'bg/game1005',
  music: { tune: 'game1005/tune' },
  front: 'bg/game1005-front',
  greetsWithHero: true,
  hero: () => tableau(1.05, ['game1005/parrot', -250, 56], ['game1005/monkey', 0, 0], ['game1005/banana', 220, 70]),
});
