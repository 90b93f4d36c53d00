/*
 * Starts the scarf game with a new ScarfStory, its tune and a hero picture.
 */
import { nth } from '../../../engine';
import type { Picture } from '../../../engine';
import { startNumbered, tableau } from '../../play/numbered/start';
import { ScarfStory } from './story';

void startNumbered({
  story: () => new ScarfStory(),
  ground: 'bg/game1015',
  music: { tune: 'game1015/tune' },
  // Ten stripes, 37.5 apart, run from -169 to 168.5, with the fringe at the left end and the
  // needles at the right.
  hero: () =>
    tableau(
      1.3,
      ['game1015/koala', -140, 0],
      ['game1015/panda', 0, 0],
      ['game1015/hamster', 140, 0],
      ['game1015/fringe', -206, 40],
      ...Array.from({ length: 10 }, (_, i): [Picture, number, number] => [
        nth('game1015/stripe', (i % 2) + 1),
        i * 37.5 - 169,
        18,
      ]),
      ['game1015/needles', 210, 18],
    ),
});
