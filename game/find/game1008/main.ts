import { Image } from '../../../engine';
import { startNumbered } from '../../play/numbered/start';
import { CrowStory } from './story';

void startNumbered({
  story: () => new CrowStory(),
  ground: 'bg/game1008',
  hero: () => new Image().set({ skin: 'game1008/crow', anchorX: 0.5, anchorY: 0.5, scale: 1 }),
});
