/*
 * Builds a set of pictures as SVG and exports them under the keys by which they are looked up.
 * Simple shapes are joined as strings, and what comes later in a string is painted on top. The
 * bush, crown and trunk outlines are prepared first, because they are painted more than once in
 * different colours or with an offset. Other entries come ready from the shared sticker, bead and
 * figure helpers.
 */
import { bead, circle, group, hollowBead, line, path, plain, rect, sticker, stickerBody, svg, text } from '../../draw';
import { feelingFriend } from '../../figures/bodies';
import { feeling } from '../../figures/faces';

const leaf = '#5CA843';
/** A bush as a hiding place. */
const bush = (dark: string, light: string) =>
  path('M8 150Q-6 96 46 88Q50 34 110 44Q146 -4 196 40Q256 30 258 88Q308 96 292 150Z', dark) +
  path('M20 150Q10 108 58 102Q64 54 116 62Q148 20 190 60Q240 52 246 104Q290 112 280 150Z', light);

/** The crown of a very old tree. */
const crown =
  'M60 250Q-20 232 14 170Q10 110 90 112Q110 40 210 62Q270 -6 380 30Q470 -22 580 22Q690 -18 770 40Q880 14 930 84Q1040 74 1050 150' +
  'Q1110 190 1050 242Q990 290 900 262Q820 306 730 268Q640 312 550 270Q460 310 370 268Q280 304 200 264Q130 290 60 250Z';
/**
 * Painted twice in the tree: a lighter copy moved 12 to the left, then the darker one, so that a
 * light edge shows on the left. Its flat top at y 180 needs the leaves over it. They are squeezed
 * to .8 of their height, so the crown's lower edge near x 200 moves from 264 to about 211 and
 * still covers it.
 */
const trunk = 'M206 180Q246 420 204 560Q180 640 80 690H1020Q920 640 896 560Q854 420 894 180Z';

const leaves =
  path(crown, '#3F8A30', 'transform="translate(0 16)"') +
  path(crown, leaf) +
  line(
    'M130 160q30 -30 62 -6M330 96q34 -32 70 -6M560 150q34 -30 70 -4M770 110q34 -30 70 -4M930 180q30 -28 60 -2M420 210q30 -26 60 -2M240 214q24 -20 48 -2',
    '#83C765',
    12,
  );

/**
 * The two spreads add keys chosen by their helpers, and a key written further down replaces an
 * equal one from a spread. The cell and the honey share the size 164 x 70, so change them
 * together.
 */
export default {
  /** An old tree with a large hollow for the honeycomb. */
  tree: svg(
    1100,
    700,
    path(trunk, '#C98A4B', 'transform="translate(-12 0)"') +
      path(trunk, '#A56B37') +
      line(
        'M250 300Q266 420 236 540M860 300Q842 430 872 560M180 640Q230 610 250 640M850 650Q880 610 930 650',
        '#8A5428',
        12,
      ) +
      rect(232, 216, 636, 402, 190, '#C98A4B') +
      rect(250, 232, 600, 374, 176, '#5E3A1C') +
      `<g transform="scale(1 .8)">${leaves}</g>`,
  ),
  cell: svg(164, 70, hollowBead(164, 70, '#8A5A2B', '#B97A1E', 6)),
  honey: svg(164, 70, bead(164, 70, 'gold')),
  bee: sticker('honeybee', { size: 100, rim: 1.6 }),
  /** The bear with a napkin. */
  ...feelingFriend('bear', 'bear', {
    size: 150,
    wears:
      path('M8.6 24.6H23.4L20 33.6Q16 37 12 33.6Z', '#fff') +
      path('M12 29h8', 'none', 'stroke="#F4523F" stroke-width="1.6"'),
  }),
  ...feeling('head', 'bear', { size: 150, rim: 1.9 }),
  bush: svg(300, 152, bush('#3F8A30', leaf)),
  /** A closed flower. */
  bud: svg(
    60,
    70,
    line('M30 68V34', '#3F8A30', 8) +
      path('M30 60Q8 58 6 40Q26 40 30 60ZM30 56Q50 54 54 38Q34 38 30 56Z', leaf) +
      circle(30, 24, 13, '#83C765'),
  ),
  'flower-1': plain('tulip', 104),
  'flower-2': plain('sunflower', 110),
  'flower-3': plain('hibiscus', 88),
  'flower-4': plain('hyacinth', 104),
  pot: sticker('honey-pot', { size: 130, rim: 1.6 }),
  paw: svg(54, 54, circle(27, 27, 27, '#fff') + circle(27, 27, 21, '#8C5F4A')),
  spoon: svg(120, 120, stickerBody('spoon', { rim: 1.6 }), '-2.4 -2.4 36.8 36.8'),
  drop: svg(30, 36, group(path('M15 2Q28 18 28 24A13 12 0 0 1 2 24Q2 18 15 2Z', '#FFB02E'), 0, 0)),
  sleep: svg(130, 120, text('z', 24, 92, 54, '#fff') + text('z', 62, 60, 74, '#fff') + text('Z', 104, 24, 70, '#fff')),
};
