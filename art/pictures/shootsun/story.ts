/*
 * Composes the five pictures of the story from the suns, caps and sprites of the neighbouring
 * module and from general drawings. Each picture is a country with its own sky and land colours,
 * onto which a string of further parts is painted. Within that string the order matters, because
 * later parts cover earlier ones.
 */
import { circle, cloud, group, land, line, path, picture, place, rect, svg } from '../../draw';
import { lighter } from '../../draw/landscape';
import pictures from './shootsun';

/**
 * The ridges in country end at x 1000, so they have to be changed together with the width.
 */
const [WIDTH, HEIGHT] = [1000, 560];
type Part = keyof typeof pictures;
/**
 * Here x and y are the middle of the picture, which is also the point it turns around, in degrees.
 * The name is checked against the keys of the imported pictures when compiling.
 */
const put = (name: Part, x: number, y: number, size: number, turn = 0) =>
  `<g transform="rotate(${turn} ${x} ${y})">${place(pictures[name], x - size / 2, y - size / 2, size)}</g>`;

/** Returns the land below the suns, green or dry. */
const country = (sky: string, far: string, near: string, more: string) =>
  svg(
    WIDTH,
    HEIGHT,
    rect(0, 0, WIDTH, HEIGHT, 0, sky) +
      land(
        [
          [0, 330],
          [260, 290],
          [560, 350],
          [1000, 290],
        ],
        far,
        lighter(far),
        { bottom: HEIGHT },
      ) +
      land(
        [
          [0, 430],
          [300, 410],
          [680, 450],
          [1000, 410],
        ],
        near,
        lighter(near),
        { bottom: HEIGHT },
      ) +
      more,
  );
/**
 * Here x and y are the middle of the lower edge, so that things stand on the ground. Drawings
 * count as 32 units wide: a tree at 130, 480 with size 150 starts at 55, 330 and is scaled by
 * about 4.7.
 */
const thing = (name: string, x: number, y: number, size: number) =>
  group(picture(name), x - size / 2, y - size, size / 32);
/**
 * Two wavy columns rise from the given point, the second one 44 further right and 20 higher. Each
 * t continues the curve with a mirrored bend, which makes the smoke sway from side to side.
 */
const smoke = (x: number, y: number) =>
  line(`M${x} ${y}q-22 -24 0 -50t0 -50t0 -46M${x + 44} ${y - 20}q-18 -20 0 -40t0 -40`, '#FFF3E6', 12);

/**
 * Ten places on an arch that is highest in the middle. With side running from -4.5 to 4.5, the
 * first place is x 500 - 436.5 = 63.5 and y 110 + 121.5 = 231.5, while the two middle ones are at
 * y 111.5.
 */
const bow = Array.from({ length: 10 }, (_, i) => {
  const side = i - 4.5;
  return { x: 500 + side * 97, y: 110 + side * side * 6 };
});
/**
 * The drop hangs from its tip at x, y, and its three relative curves add up to zero, so it ends
 * where it began.
 */
const sweat = (x: number, y: number) => path(`M${x} ${y}q16 26 4 38q-14 12 -22 -4q-4 -14 18 -34Z`, '#8FD3EE');

/**
 * In the second picture, every third sun laughs, and odd ones hang 60 lower while even ones move
 * up by 10, which breaks up the arch. The eight caps in the fourth form two rows of four, and the
 * upper row is painted over the lower one.
 */
export default {
  'story-1': country(
    '#DDF0FB',
    '#CDE9C2',
    '#8CCB68',
    cloud(60, 250, 0.6) +
      cloud(800, 260, 0.7) +
      bow.map(({ x, y }) => put('awake', x, y, 104)).join('') +
      thing('deciduous-tree', 130, 480, 150) +
      thing('house-with-garden', 700, 500, 150) +
      thing('deciduous-tree', 900, 470, 130) +
      thing('tulip', 330, 530, 60) +
      thing('blossom', 520, 510, 46) +
      thing('sunflower', 840, 550, 80),
  ),
  'story-2': country(
    '#FFE3C2',
    '#FFC79E',
    '#E59A7A',
    bow
      .map(({ x, y }, i) => put(i % 3 ? 'awake' : 'laugh', x, y + (i % 2 ? 60 : -10), 124, i % 2 ? 12 : -12))
      .join('') +
      smoke(210, 470) +
      smoke(440, 500) +
      smoke(760, 480) +
      thing('fallen-leaf', 320, 530, 70) +
      thing('cactus', 110, 510, 130) +
      thing('wilted-flower', 620, 530, 90) +
      thing('cactus', 910, 500, 110) +
      line('M250 500l50 20l10 30M540 470l40 16M820 520l60 -10', '#C27A5E', 6),
  ),
  'story-3': country(
    '#FFD3A8',
    '#FFB98A',
    '#DE8D6C',
    circle(500, 60, 210, '#FFC533') +
      put('laugh', 500, 70, 300) +
      put('puzzled', 500, 400, 270) +
      sweat(370, 320) +
      sweat(640, 300) +
      sweat(400, 420) +
      sweat(620, 400) +
      thing('cactus', 140, 520, 170) +
      thing('folding-hand-fan', 700, 460, 90),
  ),
  'story-4': country(
    '#3C4A86',
    '#5B5FA6',
    '#8A6FAE',
    thing('crescent-moon', 860, 170, 110) +
      circle(120, 90, 5, '#FFF3BF') +
      circle(330, 60, 4, '#FFF3BF') +
      circle(620, 100, 5, '#FFF3BF') +
      circle(740, 50, 4, '#FFF3BF') +
      [0, 1, 2, 3, 4, 5, 6, 7].map((i) => put('cap', 90 + (i % 4) * 92, 500 - Math.floor(i / 4) * 78, 120)).join('') +
      put('stand', 600, 380, 260) +
      put('cap', 735, 390, 170) +
      thing('thread', 850, 530, 100) +
      line('M690 330L760 280', '#E4EEF5', 8) +
      line('M690 330Q720 380 740 360', '#fff', 4),
  ),
  'story-5': country(
    '#FFE3C2',
    '#FFC79E',
    '#E59A7A',
    put('asleep', 180, 200, 190, 12) +
      put('awake', 440, 130, 150) +
      put('awake', 620, 120, 150) +
      put('awake', 800, 160, 150) +
      thing('zzz', 310, 160, 80) +
      put('throw', 560, 420, 240) +
      put('cap', 690, 290, 130, 20) +
      thing('cactus', 120, 540, 130) +
      thing('cactus', 900, 530, 150),
  ),
};
