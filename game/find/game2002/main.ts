import { Image } from '../../../engine';
import { startNumbered } from '../../play/numbered/start';
import { DominoStory } from './story';

void startNumbered({
  story: () => new DominoStory(),
  ground: 'bg/game2002',
  hero: () => new Image().set({ skin: 'game2002/hamster', anchorX: 0.5, anchorY: 0.5, scale: 1.2 }),
});
