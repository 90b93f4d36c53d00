import { circle, group, line, picture, star, stickerBody, svg } from '../../draw';
import { spriteBody } from '../../figures/sprite';

/** Colours of the lines. They change from round to round. */
const colors = ['#24eded', '#2761ff', '#bb27ff', '#64ed57', '#ffa127', '#ff7dda', '#ff4040'];

/** The sprite with a glass helmet. */
const hero = svg(
  236,
  262,
  group(
    spriteBody('stand') +
      circle(130, 150, 118, 'rgba(191,230,247,.1)') +
      `<circle cx="130" cy="150" r="118" fill="none" stroke="#fff" stroke-width="9"/>` +
      line('M50 112Q66 68 108 52', '#fff', 12),
    1,
    -4,
    0.9,
  ),
);

const small = (fill: string, size: number) => group(star(fill, 6), 50 - size / 2, 50 - size / 2, size / 100);

export default {
  hero,
  /** A star that isn't lit yet. */
  'star-off': svg(
    100,
    100,
    `<circle cx="50" cy="50" r="34" fill="#1D3F66" stroke="#3F648F" stroke-width="4"/>` + small('#8FA9C3', 40),
  ),
  ...Object.fromEntries(
    colors.map((color, i) => [
      `star-${i + 1}`,
      svg(100, 100, circle(50, 50, 44, '#fff') + circle(50, 50, 37, color) + small('#FFF3BF', 54)),
    ]),
  ),
  /** A rocket that flies to the right. */
  rocket: svg(
    190,
    190,
    `<g transform="rotate(45 16 16)">${stickerBody('rocket', { shadow: false })}</g>`,
    '-6 -6 44 44',
  ),
  planet: svg(150, 150, picture('ringed-planet'), '0 0 32 32'),
};
