import { startNumbered, tableau } from '../../play/numbered/start';
import { StarStory } from './story';

void startNumbered({
  story: () => new StarStory(),
  ground: 'bg/game1009',
  music: { tune: 'game1009/tune' },
  hero: () => tableau(1.2, ['game1009/telescope', 110, 0], ['game1009/owl', -90, -6]),
});
