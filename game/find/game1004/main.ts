import { startNumbered, tableau } from '../../play/numbered/start';
import { FrogStory, pads } from './story';

void startNumbered({
  story: () => new FrogStory(),
  ground: 'bg/game1004',
  music: { tune: 'game1004/tune' },
  answers: pads,
  isBeadsOnly: true,
  hero: () =>
    tableau(1.1, ['game1004/pad', 0, 100], ['game1004/lotus', -170, 70, { scale: 1.2 }], ['game1004/frog', 0, -30]),
});
