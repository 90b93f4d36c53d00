import { Image } from '../../../engine';
import { startNumbered } from '../../play/numbered/start';
import { SealStory } from './story';

void startNumbered({
  story: () => new SealStory(),
  ground: 'bg/game1007',
  front: 'bg/game1007-front',
  hero: () => new Image().set({ skin: 'game1007/seal', anchorX: 0.5, anchorY: 0.5, scale: 1 }),
});
