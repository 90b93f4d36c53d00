/*
 * Turns the shared evening landscape into a desert by replacing its colors and adding cacti, a sun
 * and cracked ground.
 */
import { line } from '../../draw';
import { landscape, ledge, plants } from '../../draw/landscape';

/**
 * Six cracks in one path. Each "M" is absolute and the rest is relative, so a crack can be moved
 * by its first two numbers.
 */
const cracks =
  'M60 620l70 30l-20 50M520 700l60 -34l70 20M1150 610l50 36l70 -10M1560 690l60 24l-14 46M1880 620l60 40M300 560l60 14';

export default {
  /** Dry land with thirsty animals. */
  game1008: landscape('evening', {
    colors: ['#FFF1CC', '#F9DCA0', '#F2C57C', '#D99A55'],
    behind: plants([
      { name: 'cactus', x: 190, y: 450, size: 240 },
      { name: 'cactus', x: 1770, y: 450, size: 280 },
      { name: 'cactus', x: 2040, y: 440, size: 160 },
      { name: 'sun-with-face', x: 470, y: 400, size: 170 },
    ]),
    middle: line(cracks, '#DDA65C', 9),
    shapes: { near: ledge },
  }),
};
