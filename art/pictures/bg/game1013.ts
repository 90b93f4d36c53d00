/*
 * Paints a stage from back to front: moon, firs, floor, curtains, lamps and the front edge.
 */
import { circle, group, line, path, rect } from '../../draw';
import { scene } from '../../draw/landscape';

/**
 * x is the middle of the tree and y its tip. At scale 1 it is 390 high.
 */
const fir = (x: number, y: number, scale: number, fill: string) =>
  group(path('M0 0L-90 130H-50L-120 250H-64L-140 390H140L64 250H120L50 130H90Z', fill), x, y, scale);

/** An open curtain of heavy cloth, with folds that hang from the left. */
const curtain = (x: number, flip: number) =>
  `<g transform="translate(${x} 0) scale(${flip} 1)">${
    path('M0 0H600Q560 250 470 420Q400 560 396 750H0Z', '#B97A12') +
    path('M0 0H572Q530 250 440 420Q374 560 370 740H0Z', '#F7BE45') +
    line(
      'M470 0Q440 250 350 420Q286 560 286 738M330 0Q310 260 240 430Q190 560 190 738M180 0Q170 300 110 738',
      '#E0A02A',
      16,
    ) +
    rect(0, 520, 396, 34, 10, '#D9483B') +
    rect(0, 546, 396, 10, 5, '#A92C22')
  }</g>`;

/**
 * Footlights 120 apart across the whole width.
 */
const lamps = Array.from({ length: 21 }, (_, i) => {
  // The center of the lamp.
  const x = i * 120 - 240;
  // A half circle of radius 36 above its holder. The front edge of the stage is drawn later and
  // covers the bottom of the holder.
  return path(`M${x - 36} 812A36 36 0 0 1 ${x + 36} 812Z`, '#FFE9AE') + rect(x - 42, 806, 84, 14, 7, '#7A4A00');
}).join('');

/**
 * The floor at 660 hides the feet of the firs, the highest of which end at 690. The floor lines
 * are 90 apart at the back and 130 at the front, which gives depth. The right curtain is the left
 * one mirrored by a scale of -1 from x 2160.
 */
export default {
  /** A stage with a painted forest behind it. */
  game1013: scene(
    rect(-240, 0, 2400, 1080, 0, '#2C6E73') +
      circle(960, 330, 250, '#3A8385') +
      circle(960, 330, 190, '#FFE9AE') +
      circle(900, 280, 30, '#F7DB90') +
      circle(1030, 380, 44, '#F7DB90') +
      [360, 640, 820, 1110, 1290, 1560]
        .map((x, i) => fir(x, 300 + (i % 3) * 44, 1, i % 2 ? '#23595F' : '#1F4F55'))
        .join('') +
      rect(-240, 660, 2400, 160, 0, '#E0AC72') +
      line(
        Array.from({ length: 25 }, (_, i) => `M${960 + (i - 12) * 90} 660L${960 + (i - 12) * 130} 812`).join(''),
        '#C98A4B',
        6,
      ) +
      curtain(-240, 1) +
      curtain(2160, -1) +
      lamps +
      rect(-240, 816, 2400, 264, 0, '#7C2219') +
      rect(-240, 816, 2400, 14, 0, '#A92C22') +
      line('M-240 1040H2160', '#FFC533', 10),
  ),
};
