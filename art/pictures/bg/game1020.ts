import { line, rect } from '../../draw';
import { scene } from '../../landscape';

const bands = ['#123C63', '#1F5583', '#3F7FB0', '#79B2DA', '#AFD6EF', '#DDF0FB'];

export default {
  /** High above the land: the darker the higher. */
  game1020: scene(
    bands.map((fill, i) => rect(-240, i * 150, 2400, 1080 - i * 150, 0, fill)).join('') +
      line('M-200 940h300M300 1000h260M900 960h340M1500 1010h280M1900 950h200', '#fff', 26, 'opacity=".7"'),
  ),
};
