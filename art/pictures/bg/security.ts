/*
 * Draws green ground with a winding river near the right edge, then strokes on the water and
 * plants on top. The river is one closed outline, made of a left side that runs down and a right
 * side that runs up.
 */
import { line, path, rect } from '../../draw';
import { plants, scene, strokes } from '../../draw/landscape';

/** A river seen from above. `x` is its left edge. */
const river = (x: number, width: number) => {
  const bank = (at: number) => `${at} 0C${at + 70} 180 ${at - 80} 380 ${at + 10} 560S${at + 60} 880 ${at - 20} 1080`;
  // Runs upwards, against bank, so that the joined outline doesn't cross itself. For x 1760 and
  // width 250 it goes from (1990, 1080) to (2010, 0).
  const back = `${x + width - 20} 1080C${x + width + 60} 900 ${x + width - 70} 720 ${x + width + 20} 540S${x + width - 60} 160 ${x + width} 0`;
  const d = `M${bank(x)}L${back}Z`;
  // The stroke is centred on the outline, so 13 of its 26 pixels stay visible as a bank once the
  // water covers the inner half.
  return path(d, '#CBEBB3', 'stroke="#CBEBB3" stroke-width="26"') + path(d, '#8FD3EE');
};

/** The river beside the way to school. */
export default {
  security: scene(
    rect(-240, 0, 2400, 1080, 0, '#AEDB90') +
      line(
        'M300 240q20 -16 40 0M760 420q20 -16 40 0M1240 260q20 -16 40 0M520 760q20 -16 40 0M1080 860q20 -16 40 0',
        '#C6E8AE',
        9,
      ) +
      river(1760, 250) +
      strokes('#C4E8F7', [
        [1800, 190],
        [1850, 430],
        [1790, 660],
        [1840, 900],
      ]) +
      plants([
        { name: 'deciduous-tree', x: -110, y: 420, size: 230 },
        { name: 'evergreen-tree', x: -90, y: 820, size: 230 },
        { name: 'deciduous-tree', x: 2110, y: 620, size: 230 },
        { name: 'tulip', x: 40, y: 1040, size: 100 },
        { name: 'blossom', x: 30, y: 560, size: 80 },
        { name: 'sunflower', x: 1700, y: 1050, size: 110 },
        { name: 'mushroom', x: 1690, y: 330, size: 70 },
        { name: 'lotus', x: 1880, y: 760, size: 90 },
      ]),
  ),
};
