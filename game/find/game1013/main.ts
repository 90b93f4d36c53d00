import { Image } from '../../../engine';
import { startNumbered } from '../../play/numbered/start';
import { BandStory } from './story';

void startNumbered({
  story: () => new BandStory(),
  ground: 'bg/game1013',
  hero: () => new Image().set({ skin: 'game1013/player-2', anchorX: 0.5, anchorY: 0.5, scale: 1 }),
});
