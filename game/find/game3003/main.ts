import { startNumbered, tableau } from '../../play/numbered/start';
import { TruckStory } from './story';

void startNumbered({
  story: () => new TruckStory(),
  ground: 'bg/game3003',
  music: { tune: 'game3003/tune' },
  hasKeypad: true,
  showsTerms: true,
  how: '算出包裹上的题，包裹就会跳上车。',
  hero: () =>
    tableau(
      0.9,
      ['game3003/load-1', -60, -8],
      ['game3003/load-2', 30, -8],
      ['game3003/load-3', 120, -8],
      ['game3003/load-4', 30, -68],
      ['game3003/lorry', -30, 0],
      ['game3003/wheel', -226, 78],
      ['game3003/wheel', 90, 78],
      ['game3003/wheel', 196, 78],
    ),
});
