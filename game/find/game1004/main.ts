import { Image } from '../../../engine';
import { startNumbered } from '../../play/numbered/start';
import { FrogStory, pads } from './story';

void startNumbered({
  story: () => new FrogStory(),
  ground: 'bg/game1004',
  answers: pads,
  isBeadsOnly: true,
  hero: () => new Image().set({ skin: 'game1004/frog', anchorX: 0.5, anchorY: 0.5, scale: 1.3 }),
});
