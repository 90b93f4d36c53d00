import { Image } from '../../../engine';
import { startNumbered } from '../../play/numbered/start';
import { FlowerStory } from './story';

void startNumbered({
  story: () => new FlowerStory(),
  ground: 'bg/game1006',
  front: 'bg/game1006-front',
  hero: () => new Image().set({ skin: 'game1006/cloud', anchorX: 0.5, anchorY: 0.5, scale: 1 }),
});
