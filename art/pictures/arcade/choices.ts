import { sticker } from '../../draw';

/** How fast a game goes, for those who can't read yet. */
export default Object.fromEntries(
  ['turtle', 'rabbit', 'horse'].map((name) => [name, sticker(name, { size: 128, rim: 1.6 })]),
);
