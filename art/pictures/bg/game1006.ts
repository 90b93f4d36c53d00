import { group, picture, rect } from '../../draw';
import { landscape, plants } from '../../landscape';

const fence = Array.from({ length: 26 }, (_, i) => rect(i * 96 - 240, 500, 46, 150, 18, '#FFF6E4')).join('');

export default {
  game1006: landscape('meadow', {
    middle:
      rect(-240, 560, 2400, 24, 0, '#E8D9BC') +
      fence +
      plants([
        { name: 'tulip', x: 330, y: 760, size: 110 },
        { name: 'tulip', x: 420, y: 780, size: 90 },
        { name: 'tulip', x: 1500, y: 770, size: 110 },
        { name: 'mushroom', x: 1620, y: 780, size: 80 },
      ]) +
      group(picture('house-with-garden'), 1680, 260, 8),
  }),
};
