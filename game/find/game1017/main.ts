import { Image } from '../../../engine';
import { startNumbered } from '../../play/numbered/start';
import { WheelStory } from './story';

void startNumbered({
  story: () => new WheelStory(),
  ground: 'bg/game1017',
  hero: () => new Image().set({ skin: 'game1017/shining', anchorX: 0.5, anchorY: 0.5, scale: 0.7 }),
});
