/*
 * Draws two wide meadow backgrounds as SVG markup, from the sky down through two layers of soil.
 * The function meadow paints from back to front: sky, a pale distant hill, plants, grass, the soil
 * layers and last whatever lies buried in them. The order matters because SVG has no depth, so a
 * later shape covers an earlier one. Each entry picks the height of its hill and what stands above
 * or lies below the ground.
 */
import { circle, cloud, group, land, line, rect } from '../../draw';
type Point = readonly [number, number];
import { lighter, plants, scene, type Plant } from '../../draw/landscape';

const stones = (places: readonly (readonly [number, number, number])[]) =>
  places
    .map(([x, y, r]) => `<ellipse cx="${x}" cy="${y}" rx="${r}" ry="${r * 0.62}" fill="#A8713F" opacity=".8"/>`)
    .join('');

/** A cross-section of the meadow. Both ends match, so that copies can be laid side by side. */
const meadow = (hill: number, sky: string, things: readonly Plant[], below: string) => {
  // The hill at x 500 is mirrored around 330 at x 1500: 306 there gives 354 here, and 352 gives
  // 308. The heights near both edges don't depend on hill, so the join stays level when copies
  // repeat every 2400.
  const surface: readonly Point[] = [
    [-240, 330],
    [0, 322],
    [500, hill],
    [960, 330],
    [1500, 660 - hill],
    [1920, 322],
    [2160, 330],
  ];
  // Follows the surface with half its relief: for 392, a surface height of 306 becomes 380, and
  // 330 becomes 392 itself.
  const deeper = (by: number): readonly Point[] => surface.map(([x, y]) => [x, by + (y - 330) * 0.5] as const);
  // In the distant hill, the remainder lifts only the point at x 500, by 40 on top of the usual
  // 60, because the other x values are divisible by 3. Moving a point sideways can therefore
  // change its height too.
  return scene(
    rect(-240, 0, 2400, 1080, 0, '#DDF0FB') +
      sky +
      land(
        surface.map(([x, y]) => [x, y - 60 - (x % 3) * 20] as const),
        '#CDE9C2',
        '#E4F5DC',
      ) +
      plants(things) +
      land(surface, '#8CCB68', lighter('#8CCB68', 0.3)) +
      land(deeper(392), '#C68B55', '#D9A672') +
      land(deeper(800), '#A9713F', '#BB8350') +
      below,
  );
};

export default {
  'virus-earth-1': meadow(
    306,
    cloud(160, 60) + cloud(1500, 40, 1.1) + cloud(1900, 130, 0.7),
    [
      { name: 'deciduous-tree', x: 330, y: 330, size: 190 },
      { name: 'tulip', x: 560, y: 330, size: 70 },
      { name: 'sunflower', x: 1420, y: 360, size: 110 },
      { name: 'evergreen-tree', x: 1690, y: 345, size: 200 },
    ],
    stones([
      [200, 470, 34],
      [700, 740, 30],
      [1180, 450, 26],
      [1560, 730, 36],
      [1880, 500, 28],
    ]) +
      line('M330 400Q320 440 340 470M330 400Q360 430 380 440', '#A8713F', 9) +
      // Things buried around the tunnel.
      plants([
        { name: 'ant', x: 880, y: 452, size: 52 },
        { name: 'worm', x: 470, y: 792, size: 92 },
        { name: 'spiral-shell', x: 860, y: 790, size: 70 },
        { name: 'amphora', x: 1130, y: 796, size: 104 },
        { name: 'gem-stone', x: 1400, y: 788, size: 62 },
        { name: 'bone', x: 1760, y: 790, size: 84 },
      ]),
  ),
  'virus-earth-2': meadow(
    352,
    cloud(500, 50, 0.9) + cloud(1080, 100, 0.7),
    [
      { name: 'mushroom', x: 180, y: 345, size: 90 },
      { name: 'deciduous-tree', x: 760, y: 350, size: 210 },
      { name: 'blossom', x: 1180, y: 340, size: 70 },
      { name: 'tulip', x: 1800, y: 335, size: 80 },
    ],
    stones([
      [120, 720, 30],
      [540, 460, 26],
      [980, 740, 36],
      [1440, 470, 32],
      [2020, 700, 26],
    ]) +
      // A bone and an empty snail shell.
      group(
        line('M0 0L70 26', '#F3E4C8', 16) +
          circle(-4, -8, 11, '#F3E4C8') +
          circle(-8, 6, 11, '#F3E4C8') +
          circle(74, 20, 11, '#F3E4C8') +
          circle(70, 34, 11, '#F3E4C8'),
        1700,
        700,
      ),
  ),
};
