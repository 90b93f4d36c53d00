/*
 * Draws a chick in five moods, together with its nest, a branch, food and small extras. One
 * function holds the body, and the exports pass it different eyes and beaks, so the five pictures
 * share a frame and only the face changes when one replaces another. Face parts are drawn around
 * the chick's middle at x 0, which is why eyes come in pairs at plus and minus the same distance.
 * The nest is split into a back and a front, so that something can sit between them.
 */
import { circle, cutOut, group, line, path, sticker, svg } from '../../draw';
import { tokens } from '../../tokens';

const { ink } = tokens.color;
/**
 * `DOWN` is the colour of the plumage, while `down` below draws an eye that looks down, with its
 * highlight under the centre.
 */
const [DOWN, SHADE, LIGHT] = ['#FFD43B', '#F2B41F', '#FFE98A'];

const eye = (x: number) => circle(x, -34, 15, ink) + circle(x + 5, -40, 6, '#fff') + circle(x - 4, -28, 3, '#fff');
const down = (x: number) => circle(x, -30, 15, ink) + circle(x + 2, -21, 6, '#fff');
/**
 * The control point is at y -50, but the curve gets only halfway there from -28, so the arch peaks
 * at -39.
 */
const glad = (x: number) => line(`M${x - 15} -28Q${x} -50 ${x + 15} -28`, ink, 8);
/**
 * `chew` paints a second pair over the usual one. With radius 24 at 68 it spans 44 to 92 and so
 * hides the first, which spans 47 to 77.
 */
const cheeks = (r = 15, out = 62) => circle(-out, -4, r, '#FF9E70') + circle(out, -4, r, '#FF9E70');

const shut = path('M-30 -12Q0 -36 30 -12Q0 18 -30 -12Z', '#FF922E') + line('M-28 -11Q0 -1 28 -11', '#D96C0B', 5);
/** An open beak, wide enough for a pear. */
const open =
  path('M-44 -24Q0 -54 44 -24L34 4Q0 -22 -34 4Z', '#FF922E') +
  path('M-34 4Q0 -22 34 4Q32 48 0 50T-34 4Z', '#B0313A') +
  path('M-18 34Q0 18 18 34Q12 48 0 48T-18 34Z', '#F4737A') +
  path('M-34 4Q-32 52 0 54T34 4Q28 40 0 42T-34 4Z', '#FFB347');
/**
 * Built like `open`: upper beak, then mouth, then the lower beak last, because it has to cover the
 * mouth's bottom edge.
 */
const song =
  path('M-26 -18Q0 -40 26 -18L18 2Q0 -12 -18 2Z', '#FF922E') +
  path('M-18 2Q0 -12 18 2Q16 26 0 26T-18 2Z', '#B0313A') +
  path('M-18 2Q-16 30 0 31T18 2Q14 20 0 21T-18 2Z', '#FFB347');

/** A round chick, drawn around the origin. */
const chick = (eyes: string, beak: string, more = '') =>
  cutOut(
    290,
    290,
    path('M-10 -104Q-30 -132 -14 -140Q-4 -130 0 -116Q0 -146 18 -142Q20 -124 12 -106Z', DOWN) +
      path('M0 -112C70 -112 112 -58 112 4C112 70 66 112 0 112S-112 70 -112 4C-112 -58 -70 -112 0 -112Z', DOWN) +
      path('M-110 18Q-60 76 0 76T110 18Q104 112 0 112T-110 18Z', SHADE) +
      path('M-60 36Q0 6 60 36Q58 92 0 94T-60 36Z', LIGHT) +
      line('M-24 52q8 10 16 0M8 52q8 10 16 0M-8 70q8 10 16 0', SHADE, 5) +
      cheeks() +
      eyes +
      beak +
      more,
    '-145 -152 290 290',
  );

/**
 * One unit is one pixel here, as in `chick`, so wing and body match without scaling.
 */
const wing = cutOut(
  120,
  110,
  path('M6 22Q50 -6 104 20Q112 40 84 44Q96 62 66 64Q70 82 40 74Q10 64 6 22Z', SHADE) +
    line('M34 30Q58 26 84 32M34 46Q52 44 66 50', '#D9991A', 5),
  '-4 -10 120 110',
);

const twig = (d: string, color: string, width = 13) => line(d, color, width);
/** The front edge of the nest, which hides the chick's feet. */
const nestFront = cutOut(
  420,
  170,
  path('M20 30Q210 96 400 30Q392 150 210 152T20 30Z', '#8F5A2E') +
    twig(
      'M22 42Q120 96 240 86M400 40Q300 98 170 92M40 76Q150 130 290 108M384 76Q280 130 140 122M80 112Q200 150 330 112',
      '#B87B45',
    ) +
    twig('M34 60Q140 112 270 96M390 58Q280 118 150 106M66 98Q200 146 350 98', '#D9A066', 9) +
    twig('M96 62L70 20M318 66L350 24M210 86L222 60', '#B87B45', 9),
);
/**
 * As wide as the front, and its rim runs from 18 to 402 where the front runs from 20 to 400, so
 * the two line up at the same left edge.
 */
const nestBack = svg(
  420,
  110,
  `<ellipse cx="210" cy="56" rx="192" ry="48" fill="#6E4322"/><ellipse cx="210" cy="64" rx="170" ry="38" fill="#57341A"/>`,
);

/**
 * The stalk is at the origin, so a leaf turns around the point where it is attached. Negative
 * turns point up and positive ones down. `branch` lifts leaves beyond x 1800 because the wood
 * climbs there: the one at 1930 gets y 128 - 0 - 30 = 98.
 */
const leaf = (x: number, y: number, turn: number, size = 1, color = '#6DBB4B') =>
  group(
    path('M0 0Q30 -34 80 -18Q104 -8 116 10Q70 40 34 26Q10 18 0 0Z', color) + line('M10 2Q50 0 96 8', '#4E9A35', 5),
    x,
    y,
    size,
    turn,
  );

/** A branch from the trunk on the left across the whole stage. */
const branch = svg(
  2400,
  260,
  path('M0 130Q420 70 900 128T1700 120Q2000 104 2400 30V78Q2010 170 1700 190T900 206T0 236Z', '#9A6230') +
    path('M0 130Q420 70 900 128T1700 120Q2000 104 2400 30V48Q2010 124 1700 140T900 148T0 152Z', '#B87B45') +
    line(
      'M240 160Q400 134 560 146M820 176Q980 190 1120 176M1420 160Q1560 168 1680 156M1900 136Q2000 124 2100 98',
      '#7C4A22',
      7,
    ) +
    [120, 330, 560, 700, 1560, 1760, 1930, 2140]
      .map((x, i) =>
        leaf(x, 128 - (i % 3) * 12 - (x > 1800 ? 30 : 0), i % 2 ? -60 : -130, 1.1, i % 2 ? '#6DBB4B' : '#86CF5F'),
      )
      .join('') +
    [220, 640, 1640, 2040]
      .map((x, i) => leaf(x, 196 - (x > 1800 ? 50 : 0), i % 2 ? 60 : 110, 0.95, '#58A83C'))
      .join(''),
);

/**
 * A name is both the picture to draw and the key of the export.
 */
const fruits = ['cherries', 'strawberry', 'grapes', 'pear'] as const;

/**
 * The open beak is shrunk and lowered to stay clear of the eyes: its top goes from -39 to -39 *
 * 0.86 + 16, about -17.5, just below the eyes' lower edge at -19. The eyes also move out from 38
 * to 42.
 */
export default {
  branch,
  'nest-back': nestBack,
  'nest-front': nestFront,
  shut: chick(eye(-38) + eye(38), shut),
  peer: chick(down(-38) + down(38), shut),
  open: chick(eye(-42) + eye(42), group(open, 0, 16, 0.86)),
  chew: chick(glad(-38) + glad(38), shut, cheeks(24, 68)),
  sing: chick(glad(-38) + glad(38), song),
  wing,
  note: svg(
    70,
    80,
    group(
      path('M20 56V8L60 0V46', 'none', 'stroke="#fff" stroke-width="10" stroke-linejoin="round"') +
        `<ellipse cx="12" cy="58" rx="14" ry="11" fill="#fff"/><ellipse cx="52" cy="48" rx="14" ry="11" fill="#fff"/>`,
      0,
      6,
    ),
  ),
  feather: svg(50, 34, path('M2 28Q10 2 46 4Q40 30 2 28Z', '#FFE98A') + line('M4 27Q22 18 40 8', SHADE, 3)),
  snail: sticker('snail', { size: 130, flip: true }),
  heart: sticker('red-heart', { size: 54 }),
  ...Object.fromEntries(fruits.map((name) => [name, sticker(name, { size: 104 })])),
};
