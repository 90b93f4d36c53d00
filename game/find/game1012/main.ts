import { Image } from '../../../engine';
import { startNumbered } from '../../play/numbered/start';
import { BoatStory } from './story';

void startNumbered({
  story: () => new BoatStory(),
  ground: 'bg/game1012',
  front: 'bg/game1012-front',
  hero: () => new Image().set({ skin: 'game1012/boat', anchorX: 0.5, anchorY: 0.5, scale: 1 }),
});
