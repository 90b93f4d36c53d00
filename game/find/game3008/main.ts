import { startNumbered, tableau } from '../../play/numbered/start';
import { DoorStory } from './story';

void startNumbered({
  story: () => new DoorStory(),
  ground: 'bg/game3008',
  music: { tune: 'game3008/tune' },
  hero: () =>
    tableau(
      0.95,
      ['game3008/rock', 0, -20],
      ['game3008/door', 0, -14],
      ['game3008/lock', 0, 0],
      ['game3008/mouse', 330, 110],
    ),
});
