import { sticker } from '../../draw';

/** Animals that show the speed of a game, for children who can't read yet. */
export default Object.fromEntries(
  ['turtle', 'rabbit', 'horse'].map((name) => [name, sticker(name, { size: 128, rim: 1.6 })]),
);
