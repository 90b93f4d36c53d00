/*
 * Paints a night forest from back to front as one string: sky, stars, moon, then rows of firs
 * alternating with strips of land, and finally grass and mushrooms. The order matters, because the
 * land after a row of firs hides their feet. Positions come from multiplied indexes and
 * remainders, so the scene looks the same on each load.
 */
import { circle, group, land, line, path, rect } from '../../draw';
import { plants, scene } from '../../draw/landscape';

/**
 * The remainder keeps x between -220 and 2139. Star 1 lands at (177, 167). The palest third are
 * also the smallest, with radius 3.
 */
const stars = Array.from({ length: 40 }, (_, i) =>
  circle(-220 + ((i * 397) % 2360), 16 + ((i * 151) % 420), 3 + (i % 3) * 1.5, i % 3 ? '#3B5F83' : '#8FB0D6'),
).join('');

/** A fir tree of dark paper. */
const fir = (x: number, y: number, size: number, fill: string) =>
  group(
    path('M0 -300L70 -190H40L100 -90H60L130 0H-130L-60 -90H-100L-40 -190H-70Z', fill) + rect(-16, -4, 32, 40, 0, fill),
    x,
    y,
    size,
  );

/**
 * Trees stand 180 apart, so a shift of 90 sets a second row into the gaps of the first. Tree 1
 * stands 13 lower and is scaled by 1.17.
 */
const wood = (y: number, size: number, fill: string, shift: number) =>
  Array.from({ length: 14 }, (_, i) =>
    fir(-260 + shift + i * 180, y + ((i * 53) % 40), size * (0.8 + ((i * 37) % 40) / 100), fill),
  ).join('');

/** Grass of the clearing in front of the bushes, where the answers appear. */
const blades = Array.from({ length: 46 }, (_, i) => {
  // Tufts fall between y 850 and 1060; tuft 1 stands at (159, 987).
  const [x, y] = [-230 + ((i * 389) % 2380), 850 + ((i * 137) % 211)];
  return `M${x} ${y}l-8 -22M${x + 9} ${y}V${y - 30}M${x + 18} ${y}l8 -22`;
}).join('');

/**
 * The crescent is a pale disc partly covered by one in the sky colour, so those two colours must
 * stay equal.
 */
export default {
  /** The forest at night. */
  listen: scene(
    rect(-240, 0, 2400, 1080, 0, '#0F2A45') +
      stars +
      circle(1560, 250, 104, '#FFF3C4') +
      circle(1600, 222, 92, '#0F2A45') +
      wood(560, 0.9, '#14375A', 0) +
      land(
        [
          [-240, 540],
          [400, 500],
          [1000, 550],
          [1600, 500],
          [2160, 540],
        ],
        '#173F5C',
        '#1F4A70',
      ) +
      wood(700, 0.7, '#123452', 90) +
      land(
        [
          [-240, 690],
          [500, 670],
          [1200, 700],
          [2160, 680],
        ],
        '#1B4A4F',
        '#27605F',
      ) +
      land(
        [
          [-240, 985],
          [300, 1010],
          [960, 975],
          [1620, 1010],
          [2160, 980],
        ],
        '#173F45',
        '#27605F',
      ) +
      line(blades, '#2F6B64', 6) +
      plants([
        { name: 'mushroom', x: 96, y: 1010, size: 120 },
        { name: 'mushroom', x: 190, y: 1040, size: 80 },
        { name: 'mushroom', x: 1850, y: 1016, size: 110 },
        { name: 'mushroom', x: -130, y: 950, size: 90 },
        { name: 'mushroom', x: 2060, y: 1000, size: 100 },
      ]),
  ),
};
