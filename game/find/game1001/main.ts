import { Image } from '../../../engine';
import { startNumbered } from '../../play/numbered/start';
import { ChickStory } from './story';

void startNumbered({
  story: () => new ChickStory(),
  ground: 'bg/game1001',
  hero: () => new Image().set({ skin: 'game1001/hen', anchorX: 0.5, anchorY: 0.5, scale: 1 }),
});
