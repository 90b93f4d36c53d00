import { sticker } from '../../draw';

/** Animals that show the speed of the game. */
export default {
  slow: sticker('turtle', { size: 112, rim: 1.8 }),
  normal: sticker('rabbit', { size: 112, rim: 1.8 }),
  fast: sticker('horse', { size: 112, rim: 1.8 }),
};
