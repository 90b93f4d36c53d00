// The mole of the meadow games, its holes, and the things it holds. Figures stand on the lower edge of their pictures,
// because they rise out of a hole.
import { circle, group, line, path, picture, rect, stickerBody, svg } from '../../draw';
import { spriteBody } from '../../figures/sprite';
import { tokens } from '../../tokens';

const { ink } = tokens.color;
const ellipse = (x: number, y: number, rx: number, ry: number, fill: string) =>
  `<ellipse cx="${x}" cy="${y}" rx="${rx}" ry="${ry}" fill="${fill}"/>`;

/**
 * Also the colour of the raised arms of `mole-glad`, which must match the body that they grow out
 * of.
 */
const FUR = '#8B6650';
const PINK = '#FF9FAE';

/**
 * The three claws are one path with three strokes. For a paw at (6, 28.4) they stand at x 4.4, 6
 * and 7.6, and run from y 29.3 down to 30.8, just inside the pink pad.
 */
const paw = (x: number, y: number) =>
  ellipse(x, y, 3, 2.5, PINK) +
  line([-1.6, 0, 1.6].map((dx) => `M${x + dx} ${y + 0.9}v1.500`).join(''), '#FFFFFF', 0.9);

/**
 * The keys of this table are the values that `Look` accepts, so a new entry here can be used at
 * once. Each set is centred on x 11 and 21 to fit the same face.
 */
const eyes = {
  open: [11, 21].map((x) => circle(x, 12, 1.5, ink) + circle(x + 0.5, 11.5, 0.5, '#fff')).join(''),
  glad: line('M9.2 12.4Q11 10 12.800 12.4M19.2 12.4Q21 10 22.800 12.4', ink, 1.1),
  /** Crossed eyes, after a hit. */
  dizzy: line(
    'M9.6 10.600L12.400 13.4M12.4 10.600L9.600 13.4M19.6 10.600L22.400 13.4M22.4 10.600L19.600 13.4',
    ink,
    1.1,
  ),
};
/**
 * These are drawn before the nose, whose lower edge is at 18.3. The mouths start at about 19.6, so
 * the nose doesn't cover them.
 */
const mouths = {
  teeth: line('M12.600 19.8Q16 22.600 19.4 19.8', '#6B4636', 0.9) + rect(14.7, 20.9, 2.6, 2.3, 0.6, '#fff'),
  grin: path('M11.4 19.600H20.6Q20 24.600 16 24.6T11.4 19.600Z', '#6B2F2A') + rect(13.4, 19.6, 5.2, 1.7, 0.5, '#fff'),
  tongue:
    line('M12 19.600Q16 21.600 20 19.6', '#6B4636', 0.9) +
    path('M14 20.400H19V24Q19 26.400 16.5 26.4T14 24Z', '#F4523F') +
    line('M16.5 20.800V23.6', '#BC3122', 0.7),
};
/**
 * A hat takes the place of the hair, which is why `none` is not empty: it draws three hairs. With
 * a hat they are left out and can't stick through it.
 */
const hats = {
  none: line('M14.600 5Q14 2.600 12.6 2M16 4.800V1.600M17.4 5Q18 2.600 19.4 2', '#6B4A39', 1),
  cap:
    path('M7 8.400Q7 1 16 1T25 8.400Z', '#2F8BD8') +
    path('M16 1Q19.5 3 19.8 8.400H25Q25 1 16 1Z', '#1F66A6') +
    path('M5 8H21Q21 10.600 18 10.600H6Q3 10.600 3 9T5 8Z', '#7CC0F4') +
    circle(16, 1.2, 1.1, '#FFC533'),
  straw:
    ellipse(16, 7.4, 13.4, 2.8, '#F0B93A') +
    path('M8.600 7.400Q8.600 0 16 0T23.4 7.400Z', '#FFD15C') +
    path('M8.600 7.600V5Q16 7 23.4 5V7.600Q16 9.200 8.6 7.600Z', '#E33F2D'),
  pan:
    line('M25 5.600L30.4 4', '#3B3B4F', 2) +
    path('M6.400 1.600H25.6L24.8 8.600H7.200Z', '#8FA3B8') +
    path('M19 1.600H25.6L24.8 8.600H19.4Z', '#6E8299') +
    rect(5.4, 7.4, 21.2, 2.2, 1.1, '#B9C7D6'),
};

/**
 * What differs between the moles. A field that is left out gets its default in `mole`, so an empty
 * object gives open eyes, teeth, hair and two lowered paws.
 */
interface Look {
  eyes?: keyof typeof eyes;
  mouth?: keyof typeof mouths;
  hat?: keyof typeof hats;
  /** A thing that it holds in front of its chest, and the positions of its paws. */
  holds?: string;
  /**
   * Middles of the paws in body units. An empty list draws no paws, whereas leaving the field out
   * gives the two default ones.
   */
  paws?: readonly (readonly [number, number])[];
}

/**
 * Joins the layers from back to front: body, ears, belly, muzzle, mouth, nose, eyes, hat, the held
 * thing, and the paws last, so that they grip what is held. `eyes` is renamed to `look` because
 * the parameter would otherwise hide the table `eyes`, which is read here.
 */
const mole = ({
  eyes: look = 'open',
  mouth = 'teeth',
  hat = 'none',
  holds = '',
  paws = [
    [6, 28.4],
    [26, 28.4],
  ],
}: Look) =>
  path('M4 36V16Q4 4 16 4T28 16V36Z', FUR) +
  path('M22 5.700Q28 8.400 28 16V36H23Q26 18 22 5.700Z', '#775440') +
  [5.6, 26.4].map((x) => circle(x, 10, 2.2, '#775440') + circle(x, 10.2, 1.1, PINK)).join('') +
  ellipse(16, 31, 7.4, 7, '#B28C74') +
  ellipse(16, 18.8, 7.4, 5.6, '#D9B9A2') +
  [8, 24].map((x) => ellipse(x, 17, 1.7, 1.2, '#E58B7A')).join('') +
  mouths[mouth] +
  ellipse(16, 15.8, 3.3, 2.5, '#FF7F96') +
  ellipse(15, 15, 1, 0.6, '#FFD3DA') +
  eyes[look] +
  hats[hat] +
  holds +
  paws.map(([x, y]) => paw(x, y)).join('');

/**
 * Shows a window of 37 by 40 body units on 250 by 270 pixels, about 6.75 pixels for a unit. The
 * two ratios are nearly equal, so changing one side alone would shrink the mole or add empty
 * space.
 */
const figure = (look: Look) => svg(250, 270, stickerBody(mole(look), { rim: 1.2, shadow: false }), '-4.5 -3.2 37 40');

/**
 * Paws that lie on the left and right edge of a held apple. `as const` keeps the entries as pairs;
 * without it they would be plain number arrays, which `Look` doesn't accept.
 */
const inFront = [
  [9.4, 29],
  [22.6, 29],
] as const;
/**
 * Shrinks a picture of 32 units to 15.2 and centres it on the chest: it runs from x 8.4 to 23.6,
 * with its middle at 16.
 */
const apple = (name: string) => group(picture(name), 8.4, 20.6, 0.475);
/**
 * x, y, scale and turn of each star. The drawing below adds 10 to x and 12 to y, so the middle
 * star ends up at (108, 34), 1.2 times as large and turned by 8 degrees.
 */
const stars = [
  [30, 60, 0.9, -14],
  [98, 22, 1.2, 8],
  [170, 58, 0.9, 20],
] as const;

/**
 * The moles with `paws: []` belong to `sign`, which brings its own two paws, drawn over its upper
 * edge at a scale of 6.2, close to that of the figures. `sign` and `sign-back` have the same
 * outline, so one can replace the other in place. The moles and both sprites share 250 by 270, so
 * they can also be exchanged.
 */
export default {
  'mole-apple': figure({ holds: apple('red-apple'), paws: inFront }),
  'mole-green': figure({ hat: 'straw', holds: apple('green-apple'), paws: inFront }),
  'mole-tongue': figure({ eyes: 'glad', mouth: 'tongue' }),
  'mole-bonked': figure({ eyes: 'dizzy', mouth: 'grin' }),
  /** It cheers at the end of a round. */
  'mole-glad': figure({
    eyes: 'glad',
    mouth: 'grin',
    holds: line('M5 27Q0.5 24 1 18M27 27Q31.500 24 31 18', FUR, 3.4),
    paws: [
      [1, 16.5],
      [31, 16.5],
    ],
  }),
  /**
   * Moles with two different hats, for holding a sign. `sign` is placed in front of the chest, 92 pixels below the
   * middle.
   */
  'mole-cap': figure({ hat: 'cap', paws: [] }),
  'mole-straw': figure({ hat: 'straw', paws: [] }),
  'mole-pan': figure({ eyes: 'glad', mouth: 'grin', hat: 'pan' }),
  /** An empty sign for the game's text. */
  sign: svg(
    200,
    124,
    rect(6, 20, 188, 102, 20, '#D9C4A0') +
      rect(6, 12, 188, 102, 20, '#FFFFFF') +
      rect(14, 20, 172, 86, 14, '#FFF9EC') +
      [34, 166].map((x) => group(paw(0, 0), x, 18, 6.2)).join(''),
  ),
  'sign-back': svg(200, 124, rect(6, 20, 188, 102, 20, '#B98352') + rect(6, 12, 188, 102, 20, '#E9DBC3')),
  'sprite-hole': svg(250, 270, group(spriteBody('carry'), -2, 8, 0.97) + group(stickerBody('red-apple'), 88, 0, 2.4)),
  'sprite-oops': svg(250, 270, group(spriteBody('puzzled'), -2, 8, 0.97)),
  /** The hole. Figures rise out of its dark inside, see `game/play/mole/hole.ts`. */
  hole: svg(
    300,
    108,
    ellipse(150, 58, 147, 48, '#8F6038') +
      ellipse(150, 49, 147, 48, '#B98352') +
      ellipse(150, 50, 122, 35, '#5B3A24') +
      [54, 112, 176, 238].map((x, i) => circle(x, [82, 91, 92, 84][i]!, 5, '#9A6B42')).join(''),
  ),
  /** The hammer. It swings around the lower end of its handle. */
  hammer: svg(
    270,
    270,
    '<g transform="rotate(24 115 150)">' +
      rect(99, 60, 32, 196, 16, '#fff') +
      rect(106, 66, 18, 183, 9, '#C98A4B') +
      rect(115, 66, 9, 183, 4, '#9A6230') +
      path('M28 62L62 14H168L202 62L168 110H62Z', '#fff', 'stroke="#fff" stroke-width="16" stroke-linejoin="round"') +
      path(
        'M28 62L62 14H168L202 62L168 110H62Z',
        '#E0AC72',
        'stroke="#E0AC72" stroke-width="4" stroke-linejoin="round"',
      ) +
      path('M28 62H202L168 110H62Z', '#C98A4B', 'stroke="#C98A4B" stroke-width="4" stroke-linejoin="round"') +
      line('M82 32H128', '#F6D9B0', 9) +
      '</g>',
    '-10 -8 270 270',
  ),
  /** Stars above a head that was hit. */
  stars: svg(
    220,
    110,
    stars
      .map(([x, y, scale, turn]) =>
        group(
          path(
            'M0 -20L6 -6L20 -5L9 5L13 19L0 11L-13 19L-9 5L-20 -5L-6 -6Z',
            '#FFC533',
            'stroke="#fff" stroke-width="7" stroke-linejoin="round" paint-order="stroke"',
          ),
          x + 10,
          y + 12,
          scale,
          turn,
        ),
      )
      .join(''),
  ),
};
