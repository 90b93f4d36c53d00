import { startNumbered, tableau } from '../../play/numbered/start';
import { HoneyStory } from './story';

void startNumbered({
  story: () => new HoneyStory(),
  ground: 'bg/game3002',
  music: { tune: 'game3002/tune' },
  preload: ['game3002/tree'],
  hasKeypad: true,
  delays: { right: [10, 150, 850], wrong: [10, 100, 1000] },
  hero: () =>
    tableau(
      1.25,
      ['game3002/bear', -110, 0],
      ['game3002/pot', 90, 50],
      ['game3002/bee', 60, -110],
      ['game3002/bee', 220, -60],
    ),
});
