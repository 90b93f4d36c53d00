import { Image } from '../../../engine';
import { startArcade } from '../../play/arcade/start';
import { BilliardsScene } from './scene';

void startArcade({
  ground: 'bg/game3001',
  hero: () => new Image().set({ skin: 'game3001/hero', anchorX: 0.5, anchorY: 0.4, scale: 0.92 }),
  choice: { seconds: 1, level: 1, speed: 1 },
  hasSeconds: true,
  rows: [
    { name: 'level', values: [1, 2, 3], pictures: ['game3001/level-1', 'game3001/level-2', 'game3001/level-3'] },
    { name: 'speed', values: [1, 2, 3], pictures: ['arcade/turtle', 'arcade/rabbit', 'arcade/horse'] },
  ],
  scene: (choice) => new BilliardsScene(choice),
});
