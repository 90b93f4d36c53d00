import { Image } from '../../../engine';
import { startNumbered } from '../../play/numbered/start';
import { WashStory } from './story';

void startNumbered({
  story: () => new WashStory(),
  ground: 'bg/game1003',
  hero: () => new Image().set({ skin: 'game1003/elephant', anchorX: 0.5, anchorY: 0.5, scale: 1 }),
});
