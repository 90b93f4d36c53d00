// A craft table seen from above, with a checked cloth, and thread and scissors at its edges.
import { group, line, picture, rect } from '../../draw';
import { scene } from '../../draw/landscape';

const squares = Array.from({ length: 15 }, (_, i) => rect(-240 + i * 160, 0, 80, 1080, 0, '#C4E6DC')).join('');
const rows = Array.from({ length: 7 }, (_, i) => rect(-240, i * 160, 2400, 80, 0, 'rgba(150,208,192,.42)')).join('');

const thing = (name: string, x: number, y: number, size: number, turn: number) =>
  group(group(picture(name), -16, -16), x, y, size / 32, turn);

/** A loose thread. */
const loose = (d: string, fill: string) => line(d, fill, 7);

export default {
  craft: scene(
    rect(-240, 0, 2400, 1080, 0, '#DDF3EC') +
      squares +
      rows +
      loose('M-120 1000Q60 900 200 1010T520 1030', '#F4523F') +
      thing('thread', -130, 960, 150, -12) +
      thing('scissors', 30, 250, 130, 30) +
      thing('yarn', -130, 330, 150, 10) +
      thing('safety-pin', -140, 640, 110, 60),
  ),
};
