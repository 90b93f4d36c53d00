/*
 * Supplies a basket, an apple and a worm as stickers.
 */
import { sticker } from '../../draw';

export default {
  basket: sticker('basket', { size: 210 }),
  apple: sticker('red-apple', { size: 84 }),
  worm: sticker('worm', { size: 110 }),
};
