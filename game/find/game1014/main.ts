import { Image } from '../../../engine';
import { startNumbered } from '../../play/numbered/start';
import { SnowballStory } from './story';

void startNumbered({
  story: () => new SnowballStory(),
  ground: 'bg/game1014',
  hero: () => new Image().set({ skin: 'game1014/penguin', anchorX: 0.5, anchorY: 0.5, scale: 1.3 }),
});
