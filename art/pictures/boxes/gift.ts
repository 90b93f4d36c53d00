/*
 * Draws the gift box, the jack that springs out of it and the signs around them as SVG strings.
 * The closed gift, the base and the lid use the same two pieces of markup on the same view box, so
 * images of base and lid stacked at one position give the closed gift. The jack has a taller view
 * box at nearly the same scale, about 4.94 pixels per unit, so it matches the gift without
 * resizing.
 */
import { line, rect, stickerBody, svg, text } from '../../draw';
import { tokens } from '../../tokens';

const { right, rightTint, white, paperEdge } = tokens.color;

/** Draws a part of the gift on a sheet that has the same size for all parts, so that they fit together. */
const sheet = (body: string, size = 180) => svg(size, size, body, '-2.2 -2.4 36.4 36.4');

const bow =
  'M27 5.847c0-3.384-4.045-5.106-6.466-2.763L16 7.479l-4.533-4.395C9.045.73 5 2.463 5 5.847C5 7.04 5.957 8 7.142 8L16 10.17L24.858 8A2.157 2.157 0 0 0 27 5.847';
/**
 * The body starts at y 13 while the lid reaches down to 15, so they overlap by two units and no
 * gap shows at the seam. The ribbon runs from x 13 to 19 in both.
 */
const base =
  '<path fill="#fcd53f" d="M24.888 30H7.112A2.093 2.093 0 0 1 5 27.914V13H27v14.914C27 29.06 26.06 30 24.888 30"/><path fill="#ca0b4a" d="M13 13h6v17h-6z"/>';
const lid = `<path fill="#f8312f" d="${bow}"/><path fill="#ffb02e" d="M27.662 8H4.337C3.6 8 3 8.6 3 9.342v4.316C3 14.4 3.6 15 4.338 15h23.324C28.4 15 29 14.4 29 13.658V9.342C29 8.6 28.4 8 27.662 8"/><path fill="#ca0b4a" d="M16.005 3C14.345 3 13 4.37 13 6.06V15h6V6.06C19.01 4.37 17.666 3 16.005 3"/>`;

/** A jack-in-the-box: a head on a spring. */
const spring = line('M11 31L21 29L11 26.5L21 24L11 21.5L21 19', '#5A6E86', 1.6);
const hat =
  '<path fill="#8B5CD6" d="M8 8.5C5 8 3.6 4 1.4 5.4C3 -1 9 0 12 2.5L16 -3L20 2.5C23 0 29 -1 30.6 5.4C28.4 4 27 8 24 8.5Z"/><circle cx="1.6" cy="6" r="1.9" fill="#FFC533"/><circle cx="30.4" cy="6" r="1.9" fill="#FFC533"/><circle cx="16" cy="-3" r="1.9" fill="#FFC533"/>';
/**
 * The tongue comes last so that it lies over the mouth and the chin.
 */
const face = (tongue: string) =>
  `<circle cx="16" cy="13" r="9.6" fill="#FFD9A8"/><circle cx="9.8" cy="14.6" r="1.7" fill="#FF9E8A"/><circle cx="22.2" cy="14.6" r="1.7" fill="#FF9E8A"/><circle cx="12.4" cy="11.6" r="1.5" fill="#212121"/><circle cx="19.6" cy="11.6" r="1.5" fill="#212121"/><path d="M11 15.6Q16 20.4 21 15.6Z" fill="#8A1F3D"/>${tongue}`;
/**
 * The order hides the joints: the face covers the upper end of the spring, and the hat covers the
 * top of the face. The hat rises above -2.4, where the sheet of the gift begins, so this view box
 * begins at -8.6.
 */
const jack = (tongue: string) =>
  svg(180, 214, stickerBody(spring + face(tongue) + hat, { rim: 1.6 }), '-2.2 -8.6 36.4 43.3');

/**
 * Turning the lollipop by 45 degrees around 12, 12 moves the corner 32, 32 of its picture to about
 * 12, 40. That is straight below the centre of a view box that starts at -0.5 and is 25 wide.
 */
export default {
  gift: sheet(stickerBody(base + lid, { rim: 1.7 })),
  base: sheet(stickerBody(base, { rim: 1.7 })),
  lid: sheet(stickerBody(lid, { rim: 1.7, shadow: false })),
  /** The lollipop, upright on its stick. */
  lollipop: svg(
    120,
    190,
    `<g transform="rotate(45 12 12)">${stickerBody('lollipop', { rim: 1.6 })}</g>`,
    '-0.5 -0.5 25 39.6',
  ),
  jack: jack(''),
  'jack-tongue': jack('<path d="M14 17.2H18.4V21.4Q18.4 23.6 16.2 23.6T14 21.4Z" fill="#FF5C77"/>'),
  plate: svg(136, 60, rect(0, 4, 136, 56, 18, paperEdge) + rect(0, 0, 136, 56, 18, white)),
  'plate-right': svg(136, 60, rect(0, 0, 136, 60, 18, right) + rect(6, 6, 124, 48, 13, rightTint)),
  /** The question "Which box?" as pictures. */
  ask: svg(
    330,
    118,
    rect(0, 8, 330, 110, 52, paperEdge) +
      rect(0, 0, 330, 110, 52, white) +
      `<svg x="34" y="14" width="84" height="84" viewBox="-2 -2 36 36">${stickerBody('backhand-index-pointing-right', { rim: 0, shadow: false })}</svg>` +
      `<svg x="130" y="10" width="92" height="92" viewBox="-1 -1 34 34">${stickerBody('wrapped-gift', { rim: 0, shadow: false })}</svg>` +
      text('?', 268, 56, 92),
  ),
};
