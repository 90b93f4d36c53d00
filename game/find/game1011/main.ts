import { Image } from '../../../engine';
import { startNumbered } from '../../play/numbered/start';
import { DigStory } from './story';

void startNumbered({
  story: () => new DigStory(),
  ground: 'bg/game1011',
  hero: () => new Image().set({ skin: 'game1011/mouse', anchorX: 0.5, anchorY: 0.5, scale: 1.6 }),
});
