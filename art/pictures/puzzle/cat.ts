/*
 * Draws the cat of the puzzle asleep, from its own shapes, and awake, from a ready sticker. Both
 * are flipped, so they share one direction.
 */
import { circle, line, path, sticker } from '../../draw';

const [fur, dark, light] = ['#F3AD61', '#D3883E', '#FFDEA7'];
/**
 * A closed eye: a curve 2 wide around `x` that sags in the middle.
 */
const eye = (x: number) => line(`M${x - 1} 19.6Q${x} 20.8 ${x + 1} 19.6`, '#1C1C1C', 0.6);

/** The cat asleep, with its nose on its paws. */
const asleep =
  path('M3 22Q3 12 16 11Q30 11 30 21Q30 28 20 28H8Q3 28 3 22Z', fur) +
  line('M17 13V17M21 13.2V17M25 14.4V17.6', dark, 1.5) +
  line('M27 25Q20 28.4 12.6 26.4', dark, 3) +
  path('M2.4 13.4L4.6 17H9.4L11.8 13.4Q13.6 18 13 21.4Q12 25 7.4 25Q2.4 25 1.6 21.4Q1 18 2.4 13.4Z', fur) +
  path('M3.2 15.6L4.4 17.4L3 18.6ZM11 15.6L9.8 17.4L11.4 18.6Z', dark) +
  path('M4 22Q7.2 19.8 10.6 22Q10 25 7.4 25Q4.6 25 4 22Z', light) +
  circle(7.3, 21.6, 0.8, '#1C1C1C') +
  eye(4.6) +
  eye(10);

export default {
  'cat-asleep': sticker(asleep, { size: 190, flip: true }),
  'cat-up': sticker('cat', { size: 210, flip: true }),
};
