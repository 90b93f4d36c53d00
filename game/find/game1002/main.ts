import { Image } from '../../../engine';
import { startNumbered } from '../../play/numbered/start';
import { NinjaStory } from './story';

void startNumbered({
  story: () => new NinjaStory(),
  ground: 'bg/game1002',
  hero: () => new Image().set({ skin: 'game1002/ninja', anchorX: 0.5, anchorY: 0.5, scale: 1.3 }),
});
