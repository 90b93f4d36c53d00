import { Image } from '../../../engine';
import { startArcade } from '../../play/arcade/start';
import { MolesScene } from './scene';

void startArcade({
  record: '打地鼠hitMole', // not translated
  ground: 'bg/game3007',
  hero: () => new Image().set({ skin: 'game3007/hero', anchorX: 0.5, anchorY: 0.42 }),
  choice: { seconds: 2, level: 1, speed: 2 },
  how: 'game3007/how',
  rows: [{ name: 'speed', values: [2, 1], pictures: ['arcade/turtle', 'arcade/rabbit'] }],
  // A second for each step.
  scene: ({ speed }) => new MolesScene(speed * 1000),
});
