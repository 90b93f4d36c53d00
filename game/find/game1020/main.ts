import { Image } from '../../../engine';
import { startNumbered } from '../../play/numbered/start';
import { BalloonStory } from './story';

void startNumbered({
  story: () => new BalloonStory(),
  ground: 'bg/game1020',
  hero: () => new Image().set({ skin: 'game1020/hedgehog', anchorX: 0.5, anchorY: 0.5, scale: 1 }),
});
