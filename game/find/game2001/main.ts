import { Image } from '../../../engine';
import { startNumbered } from '../../play/numbered/start';
import { TowerStory } from './story';

void startNumbered({
  story: () => new TowerStory(),
  ground: 'bg/game2001',
  front: 'bg/game2001-front',
  hero: () => new Image().set({ skin: 'game2001/giraffe', anchorX: 0.5, anchorY: 0.5, scale: 1 }),
});
