import { Image } from '../../../engine';
import { startNumbered } from '../../play/numbered/start';
import { CarrotStory } from './story';

void startNumbered({
  story: () => new CarrotStory(),
  ground: 'bg/game1018',
  front: 'bg/game1018-front',
  hero: () => new Image().set({ skin: 'game1018/rabbit', anchorX: 0.5, anchorY: 0.5, scale: 1 }),
});
