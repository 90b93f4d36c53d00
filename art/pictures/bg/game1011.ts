/*
 * Paints a desert evening from the sun down to a near strip of ground. Each rock is drawn twice,
 * first in a lighter color and then 10 lower in its own, which leaves a light rim along the top.
 * Their feet at y 560 are hidden by the sand that follows.
 */
import { circle, group, land, path, picture, rect } from '../../draw';
import { lighter, scene } from '../../draw/landscape';

/** A flat-topped rock. */
const mesa = (x: number, y: number, width: number, height: number, fill: string) =>
  path(
    `M${x} ${y}l${width * 0.16} ${-height * 0.7}q4 ${-height * 0.3} ${width * 0.14} ${-height * 0.3}h${width * 0.42}q${width * 0.1} 0 ${width * 0.13} ${height * 0.3}L${x + width} ${y}Z`,
    lighter(fill, 0.35),
  ) +
  path(
    `M${x} ${y}l${width * 0.16} ${-height * 0.7 + 10}q4 ${-height * 0.3} ${width * 0.14} ${-height * 0.3}h${width * 0.42}q${width * 0.1} 0 ${width * 0.13} ${height * 0.3}L${x + width} ${y}Z`,
    fill,
  );

/**
 * y is near the foot: the post runs from 66 above it to 8 below. The lighter piece on top makes a
 * cap.
 */
const stake = (x: number, y: number) =>
  rect(x - 7, y - 66, 14, 74, 6, '#9A6230') + rect(x - 7, y - 66, 14, 16, 6, '#C98A4B');

/**
 * The dark ellipse shows 20 above the lighter one but only 4 below it, so the place for digging
 * looks sunken. The stakes stand 20 outside its ends, at 500 and 1420. Move them together with the
 * ellipses.
 */
export default {
  /** The desert in the evening, with a fenced place for digging. */
  game1011: scene(
    rect(-240, 0, 2400, 1080, 0, '#FFE3C2') +
      circle(1500, 420, 190, '#FFF3D6') +
      circle(1500, 420, 150, '#FFD98A') +
      mesa(-180, 560, 420, 250, '#F7B58C') +
      mesa(1560, 560, 560, 200, '#F7B58C') +
      mesa(180, 560, 260, 150, '#F2A479') +
      land(
        [
          [-240, 520],
          [120, 480],
          [560, 540],
          [1100, 500],
          [1560, 545],
          [2160, 490],
        ],
        '#F6C98A',
        '#FBE0B4',
      ) +
      land(
        [
          [-240, 610],
          [260, 650],
          [800, 610],
          [1300, 640],
          [1800, 600],
          [2160, 640],
        ],
        '#EBB168',
        '#F8D7A2',
      ) +
      group(picture('cactus'), 90, 430, 7) +
      group(picture('cactus'), 1690, 470, 5.4) +
      `<ellipse cx="960" cy="744" rx="440" ry="62" fill="#B97339"/><ellipse cx="960" cy="752" rx="420" ry="50" fill="#CD8A4C"/>` +
      stake(500, 716) +
      stake(1420, 716) +
      land(
        [
          [-240, 836],
          [200, 812],
          [700, 838],
          [1220, 820],
          [1740, 842],
          [2160, 816],
        ],
        '#8A6FAE',
        '#B7A0D2',
      ),
  ),
};
