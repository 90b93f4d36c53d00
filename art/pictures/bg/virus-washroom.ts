/*
 * Draws a tiled washroom with water along the lower edge, and a pale sky with clouds. Both are
 * plain backgrounds, stacked from back to front; the bubbles come last and let the tiles show
 * through.
 */
import { cloud, land, line, rect } from '../../draw';
import { scene, strokes } from '../../draw/landscape';

/**
 * Seven rows, 180 apart, run from 70 to 1150, past the lower edge.
 */
const across = Array.from({ length: 7 }, (_, i) => `M-240 ${70 + i * 180}H2160`).join('');
const down = Array.from({ length: 14 }, (_, i) => `M${-120 + i * 180} 0V1080`).join('');
/**
 * The outline is a circle of its own, because the opacity of the filled one would fade it too. The
 * highlight scales with r: for 50 it is 8 thick and ends 31 above the middle.
 */
const bubble = (x: number, y: number, r: number) =>
  `<circle cx="${x}" cy="${y}" r="${r}" fill="#fff" opacity=".55"/><circle cx="${x}" cy="${y}" r="${r}" fill="none" stroke="#fff" stroke-width="6"/>` +
  line(`M${x - r * 0.5} ${y - r * 0.3}Q${x - r * 0.35} ${y - r * 0.6} ${x} ${y - r * 0.62}`, '#fff', r * 0.16);

/**
 * The water follows the tile joints so that it covers them.
 */
export default {
  /** Tiles, and a basin with water. */
  'virus-washroom': scene(
    rect(-240, 0, 2400, 1080, 0, '#DDF0FB') +
      line(across + down, '#C4E3F5', 6) +
      land(
        [
          [-240, 920],
          [0, 940],
          [420, 910],
          [960, 950],
          [1500, 905],
          [1920, 940],
          [2160, 920],
        ],
        '#8FD3EE',
        '#FFFFFF',
        { rim: 26 },
      ) +
      strokes('#BCE7F7', [
        [250, 1010],
        [1560, 1000],
        [1420, 1046],
        [60, 1050],
        [-180, 1010],
        [1960, 1020],
      ]) +
      bubble(420, 420, 46) +
      bubble(150, 480, 30) +
      bubble(1500, 400, 34) +
      bubble(1780, 500, 50) +
      bubble(-120, 380, 38) +
      bubble(2040, 330, 30) +
      bubble(1240, 300, 24),
  ),
  /** The sky with the floating pink house. */
  'virus-sky': scene(
    rect(-240, 0, 2400, 1080, 0, '#BFE6F7') +
      cloud(-180, 120, 1.4, '#DDF3FC', '#A9D8EC') +
      cloud(500, 60, 1, '#DDF3FC', '#A9D8EC') +
      cloud(1300, 150, 1.2, '#DDF3FC', '#A9D8EC') +
      cloud(1860, 60, 1.5, '#DDF3FC', '#A9D8EC') +
      land(
        [
          [-240, 960],
          [300, 900],
          [960, 980],
          [1600, 900],
          [2160, 960],
        ],
        '#DDF3FC',
        '#fff',
      ),
  ),
};
