import { Image } from '../../../engine';
import { startNumbered } from '../../play/numbered/start';
import { ScarfStory } from './story';

void startNumbered({
  story: () => new ScarfStory(),
  ground: 'bg/game1015',
  hero: () => new Image().set({ skin: 'game1015/koala', anchorX: 0.5, anchorY: 0.5, scale: 1 }),
});
