import { Image } from '../../../engine';
import { startNumbered } from '../../play/numbered/start';
import { RobotStory } from './story';

void startNumbered({
  story: () => new RobotStory(),
  ground: 'bg/game1019',
  hero: () => new Image().set({ skin: 'game1019/head-awake', anchorX: 0.5, anchorY: 0.5, scale: 1.6 }),
});
