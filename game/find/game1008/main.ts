import { startNumbered, tableau } from '../../play/numbered/start';
import { CrowStory } from './story';

void startNumbered({
  story: () => new CrowStory(),
  ground: 'bg/game1008',
  music: { tune: 'game1008/tune' },
  hero: () =>
    tableau(
      0.95,
      ['game1008/crow', -170, 10],
      ['game1008/rock-2', 210, 130],
      ['game1008/rock-1', 290, 134],
      ['game1008/turtle', 110, 110],
    ),
});
