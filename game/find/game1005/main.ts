import { Image } from '../../../engine';
import { startNumbered } from '../../play/numbered/start';
import { ClimbStory } from './story';

void startNumbered({
  story: () => new ClimbStory(),
  ground: 'bg/game1005',
  front: 'bg/game1005-front',
  hero: () => new Image().set({ skin: 'game1005/monkey', anchorX: 0.5, anchorY: 0.5, scale: 1 }),
});
