/*
 * Draws a forest clearing in an evening and a night version through one function that fills in a
 * landscape. The night version passes a shade, a rectangle that multiplies the colours below it.
 * What must keep its own colour therefore comes after that rectangle: the fireflies in both
 * versions, and the stars and the moon at night.
 */
import { circle, cloud, line, path, rect } from '../../draw';
import { landscape, palettes, plants, scattered, type Landscape } from '../../draw/landscape';

/**
 * Each place is used twice: for a wide spot of radius 13 below the shade, which darkens at night,
 * and for a small bright fly above it. The const assertion keeps the pairs as tuples, so x and y
 * are known to be numbers.
 */
const fireflies = [
  [120, 560],
  [300, 690],
  [430, 520],
  [-90, 640],
  [1500, 560],
  [1640, 700],
  [1780, 540],
  [2010, 620],
] as const;

const evening =
  circle(430, 250, 120, '#FFD27A') +
  circle(430, 250, 92, '#FFE9AE') +
  cloud(520, 70, 1, '#FFF3E2', '#F7CFAE') +
  cloud(1380, 110, 1.1, '#FFF3E2', '#F7CFAE') +
  cloud(-190, 90, 0.9, '#FFF3E2', '#F7CFAE') +
  cloud(1940, 60, 0.9, '#FFF3E2', '#F7CFAE');

/**
 * The index gives radii of 5, 6 and 7 in turn.
 */
const flies = fireflies.map(([x, y], i) => circle(x, y, 5 + (i % 3), '#FFE9AE')).join('');

/** The way to the house, with fireflies. `shade` covers everything, and `lights` is drawn over it. */
const clearing = (colors: Landscape['colors'], sky: string, shade = '', lights = '') =>
  landscape('evening', {
    colors,
    sky,
    behind: plants([
      { name: 'evergreen-tree', x: -150, y: 440, size: 260 },
      { name: 'deciduous-tree', x: 60, y: 450, size: 230 },
      { name: 'evergreen-tree', x: 1700, y: 440, size: 220 },
      { name: 'deciduous-tree', x: 1870, y: 450, size: 260 },
      { name: 'evergreen-tree', x: 2070, y: 450, size: 280 },
    ]),
    middle: plants([
      { name: 'mushroom', x: 60, y: 760, size: 90 },
      { name: 'mushroom', x: 1840, y: 720, size: 110 },
      { name: 'tulip', x: -120, y: 830, size: 100 },
      { name: 'tulip', x: 2030, y: 840, size: 100 },
    ]),
    front:
      path('M-240 996Q400 978 960 1000T2160 992V1062Q1500 1050 960 1066T-240 1060Z', '#A58CC4') +
      line('M-120 1030h90M330 1022h120M700 1040h70M1290 1026h110M1640 1036h80M2010 1024h90', '#BBA6D4', 10) +
      fireflies.map(([x, y]) => circle(x, y, 13, '#F0B58F')).join('') +
      (shade && rect(-240, 0, 2400, 1080, 0, shade, 'style="mix-blend-mode:multiply"')) +
      flies +
      lights,
    shapes: {
      near: [
        [-240, 900],
        [300, 888],
        [960, 904],
        [1620, 888],
        [2160, 900],
      ],
    },
  });

const stars = scattered(26, 200)
  .map(([x, y], i) => circle(x, y, 3 + (i % 3), '#FFF3C4'))
  .join('');

/**
 * The night moon is passed with the lights and not as the sky, because there the shade would tint
 * it.
 */
export default {
  clearing: clearing(palettes.evening, evening),
  'clearing-night': clearing(
    ['#6C7FB0', '#9FB0E0', '#B4CFC4', '#A08FD0'],
    '',
    '#5C70BC',
    stars + circle(484, 176, 60, '#FFF3C4') + circle(464, 162, 13, '#EBD99A') + circle(504, 196, 10, '#EBD99A'),
  ),
};
