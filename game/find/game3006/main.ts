import { Image } from '../../../engine';
import { startArcade } from '../../play/arcade/start';
import { DriftScene } from './scene';

void startArcade({
  ground: 'bg/game3006',
  hero: () => new Image().set({ skin: 'game3006/hero', anchorX: 0.5, anchorY: 0.42 }),
  choice: { seconds: 2, level: 1, speed: 1 },
  hasSeconds: true,
  rows: [
    { name: 'level', values: [1, 2, 3], pictures: ['game3006/level-1', 'game3006/level-2', 'game3006/level-3'] },
    { name: 'speed', values: [1, 2, 3], pictures: ['arcade/turtle', 'arcade/rabbit', 'arcade/horse'] },
  ],
  scene: (choice) => new DriftScene(choice),
});
