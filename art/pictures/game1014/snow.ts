/*
 * Builds the pictures of a snow scene. Most are icons made into stickers, while the big ball,
 * lump, flake, house and hill are drawn by hand from layered shapes. The snowman's hat is cut out
 * of the icon's markup by matching fill colour and start point; if the icon's paths change,
 * nothing matches and the hat stays on, without an error.
 */
import { circle, group, line, path, picture, plain, sticker, svg } from '../../draw';
import { feeling } from '../../figures/faces';

/** The snowman without the icon's own hat, because he lifts a separate one. */
const bare = picture('snowman-without-snow').replace(/<path fill="#(321b41|0074ba)" d="m(9\.548|15\.074)[^>]*>/g, '');

/**
 * Scales one outline to `size`. `seed` moves just the first control point, but each T mirrors the
 * control point before it, so the whole outline changes. With size 110 and seed 0.1 the first
 * control point is (22, 11), and its mirror image behind (55, 11) is (88, 11).
 */
const lump = (size: number, seed: number) =>
  svg(
    size,
    size,
    path(
      `M${size * 0.1} ${size * 0.5}Q${size * (0.1 + seed)} ${size * 0.1} ${size * 0.5} ${size * 0.1}T${size * 0.9} ${size * 0.55}T${size * 0.5} ${size * 0.92}T${size * 0.1} ${size * 0.5}Z`,
      '#fff',
    ) + line(`M${size * 0.3} ${size * 0.74}q${size * 0.2} ${size * 0.12} ${size * 0.4} 0`, '#C3DBEF', size * 0.06),
  );

/**
 * The shade on `ball` follows arcs of radius 149, the same as the white disc, so it ends exactly
 * at the disc's edge. `flake` turns one bar through the centre by 0, 60 and 120 degrees, and three
 * bars give six arms.
 */
export default {
  ball: svg(
    320,
    320,
    circle(160, 160, 158, '#7FB2DC') +
      circle(160, 160, 149, '#fff') +
      path('M160 309A149 149 0 0 0 296 222Q220 270 120 250Q60 236 20 190A149 149 0 0 0 160 309Z', '#D3E6F6') +
      line('M70 120q24 -34 60 -40M226 90q20 10 30 34M96 210q30 20 64 16M200 180q26 -4 40 -24', '#C3DBEF', 10) +
      circle(150, 140, 9, '#C3DBEF') +
      circle(236, 216, 8, '#C3DBEF') +
      circle(110, 268, 7, '#C3DBEF'),
  ),
  shadow: svg(320, 40, `<ellipse cx="160" cy="20" rx="158" ry="18" fill="#CFE0F0"/>`),
  ...feeling('penguin', 'penguin', { size: 190 }),
  carrot: sticker('carrot', { size: 84 }),
  scarf: sticker('scarf', { size: 96 }),
  hat: sticker('top-hat', { size: 100 }),
  snowman: sticker(`<g>${bare}</g>`, { size: 330, rim: 1.1 }),
  umbrella: sticker('umbrella', { size: 250, rim: 1.4 }),
  sun: sticker('sun-behind-cloud', { size: 210, rim: 1.4 }),
  drop: sticker('droplet', { size: 60 }),
  lump: lump(110, 0.1),
  flake: svg(
    44,
    44,
    Array.from({ length: 3 }, (_, i) =>
      group(line('M-17 0H17M9 -6L15 0L9 6M-9 -6L-15 0L-9 6', '#fff', 5), 22, 22, 1, i * 60),
    ).join(''),
  ),
  tree: plain('evergreen-tree', 250),
  rabbit: sticker('rabbit', { size: 110 }),
  house: svg(
    300,
    200,
    path('M10 196A140 150 0 0 1 290 196Z', '#BFD9EE') +
      path('M20 196A130 138 0 0 1 280 196Z', '#fff') +
      line('M40 130H262M80 84H224M110 130V84M190 130V84M150 84V60M70 196V130M232 196V130', '#CFE0F0', 6) +
      path('M108 196V170A42 42 0 0 1 192 170V196Z', '#5E9BCD'),
  ),
  hill: svg(
    560,
    330,
    path('M0 330Q60 40 280 12Q500 40 560 330Z', '#A9CBE8') + path('M10 330Q80 60 284 26Q490 60 552 330Z', '#fff'),
  ),
};
