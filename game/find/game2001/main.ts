/*
 * Starts the numbered game with a TowerStory; its hero picture stacks two storeys 112 apart with
 * guests 6 lower, the same spacing as in the story.
 */
import { startNumbered, tableau } from '../../play/numbered/start';
import { TowerStory } from './story';

void startNumbered({
  story: () => new TowerStory(),
  ground: 'bg/game2001',
  music: { tune: 'game2001/tune' },
  front: 'bg/game2001-front',
  greetsWithHero: true,
  hero: () =>
    tableau(
      0.8,
      ['game2001/giraffe', 20, -100],
      ['game2001/roof', -66, -250, { scale: 0.62 }],
      ['game2001/floor-2', 0, 100],
      ['game2001/guest-3', 0, 106],
      ['game2001/floor-1', 0, 212],
      ['game2001/guest-5', 0, 218],
    ),
});
