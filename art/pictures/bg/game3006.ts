/*
 * Layers three bands of water below a narrow sky, with the lighthouse behind the first. The
 * lighthouse is drawn at its own large coordinates and then scaled and moved into place: its foot
 * at y 168 becomes 168 * 0.78 + 22, about 153, just below the waterline, so the water hides it.
 */
import { cloud, group, land, line, path, rect } from '../../draw';
import { scene, strokes } from '../../draw/landscape';

/** A red and white lighthouse on a rock. */
const lighthouse =
  path('M1690 150L1702 40H1738L1750 150Z', '#fff') +
  path('M1695 110L1699 74H1741L1745 110Z', '#F4523F') +
  rect(1698, 18, 44, 24, 4, '#FFE28F') +
  path('M1690 20L1720 -6L1750 20Z', '#C4502A') +
  path('M1640 168Q1670 132 1720 140T1800 168Z', '#7A8CA3');

/**
 * The bands go from far to near and get darker, and must stay in that order because the later ones
 * cover the earlier. In the wave line, t mirrors the curve before it, so a crest is followed by a
 * trough.
 */
export default {
  /** Open water. Only the strip below the sky has details. */
  game3006: scene(
    rect(-240, 0, 2400, 1080, 0, '#DDF0FB') +
      cloud(480, 6, 0.7) +
      cloud(1420, 20, 0.5) +
      cloud(2000, 10, 0.7) +
      group(lighthouse, -110, 22, 0.78) +
      land(
        [
          [-240, 150],
          [400, 156],
          [1100, 148],
          [2160, 156],
        ],
        '#7CC6EA',
        '#fff',
        { rim: 8 },
      ) +
      land(
        [
          [-240, 330],
          [300, 316],
          [900, 340],
          [1500, 318],
          [2160, 334],
        ],
        '#5FB2DE',
        '#8FD0EF',
      ) +
      land(
        [
          [-240, 680],
          [360, 700],
          [980, 676],
          [1560, 702],
          [2160, 680],
        ],
        '#4FA6D8',
        '#78BFE6',
      ) +
      strokes('#86C6EA', [
        [120, 470],
        [760, 560],
        [1300, 450],
        [1720, 580],
        [340, 840],
        [1060, 900],
        [1600, 860],
      ]) +
      line('M-100 1010q30 -16 60 0t60 0M1980 1000q30 -16 60 0t60 0', '#86C6EA', 8),
  ),
};
