import { Image } from '../../../engine';
import { startNumbered } from '../../play/numbered/start';
import { PostStory } from './story';

void startNumbered({
  story: () => new PostStory(),
  ground: 'bg/game1016',
  hero: () => new Image().set({ skin: 'game1016/parrot', anchorX: 0.5, anchorY: 0.5, scale: 1.7 }),
});
