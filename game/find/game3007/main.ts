import { startArcade } from '../../play/arcade/start';
import { tableau } from '../../ui';
import { MolesScene } from './scene';

void startArcade({
  record: '打地鼠hitMole', // not translated
  ground: 'bg/game3007',
  hero: () => tableau(1, ['game3007/hero', 0, 0]),
  how: 'game3007/how',
  choice: { seconds: 2, level: 1, speed: 2 },
  rows: [{ name: 'speed', values: [2, 1], pictures: ['arcade/turtle', 'arcade/rabbit'] }],
  // Each step of the speed is one second.
  scene: ({ speed }) => new MolesScene(speed * 1000),
});
