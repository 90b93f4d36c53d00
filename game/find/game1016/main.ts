/*
 * Starts the post game with a new PostStory, its tune and a hero picture of postbox, parrot and
 * letter.
 */
import { startNumbered, tableau } from '../../play/numbered/start';
import { PostStory } from './story';

void startNumbered({
  story: () => new PostStory(),
  ground: 'bg/game1016',
  music: { tune: 'game1016/tune' },
  hero: () =>
    tableau(
      1.5,
      ['game1016/postbox', 100, 20],
      ['game1016/parrot', -10, 0],
      ['game1016/letter', -84, -22, { rotation: -12 }],
    ),
});
