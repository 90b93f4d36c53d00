import { startNumbered, tableau } from '../../play/numbered/start';
import { TruckStory } from './story';

void startNumbered({
  story: () => new TruckStory(),
  ground: 'bg/game3003',
  music: { tune: 'game3003/tune' },
  hasKeypad: true,
  showsTerms: true,
  how: '把包裹上的数加起来，包裹就会跳上车。',
  hero: () => tableau(1.1, ['game3003/truck', -90, 0], ['game3003/kangaroo', 230, 30]),
});
