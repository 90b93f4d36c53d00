/*
 * Draws the lanterns, the panda that carries them on a rod, a cloud, the two states of a star and
 * the panda in the night sky. The lanterns and the rod are separate pictures, so the hooks only
 * mark where lanterns can hang. The outline of the sleeping panda is computed from the star
 * positions of the game, and its picture has the size given there, so both use the same
 * coordinates.
 */
import { circle, cloud, group, line, path, rect, star, stickerBody, svg } from '../../draw';
import { pandaSize, pandaStars } from '../../games/sum24';
import { tokens } from '../../tokens';

const { gold, goldEdge, white, wood, woodEdge, woodLight } = tokens.color;

/**
 * This path is closed, so further shapes can be appended to it. Shadow and rim add the caps at top
 * and bottom that way, while the coloured face uses the body alone.
 */
const BODY = 'M34 36Q6 58 6 92Q6 128 34 150H126Q154 128 154 92Q154 58 126 36Z';
/** Returns a paper lantern with space for a number. */
const lantern = (face: string, shade: string, rim: string = white) =>
  svg(
    176,
    206,
    group(
      path(
        `${BODY}M48 20H112V168H48Z`,
        'rgba(27,51,80,.22)',
        `transform="translate(0 6)" stroke="rgba(27,51,80,.22)" stroke-width="16" stroke-linejoin="round"`,
      ) +
        path(
          `${BODY}M48 22H112V164H48ZM72 160H88V186H72Z`,
          rim,
          `stroke="${rim}" stroke-width="16" stroke-linejoin="round"`,
        ) +
        line('M80 164V188', goldEdge, 8) +
        path(BODY, face) +
        path('M34 150Q14 134 8 108H152Q146 134 126 150Z', shade) +
        rect(46, 22, 68, 18, 7, '#7A4E2C') +
        rect(46, 147, 68, 18, 7, '#7A4E2C') +
        '<ellipse cx="80" cy="93" rx="62" ry="45" fill="#FFF6E4"/>',
      8,
      4,
    ),
  );

const PAW = '#433B6B';
const [WIDE, HIGH] = [1080, 330];
/**
 * A hook starts at y 246, inside the rod that ends at 256, so no gap shows between them. The four
 * positions mirror each other around the middle at 540, as do the paws, which are painted last so
 * that they grip the rod.
 */
const hook = (x: number) => line(`M${x} 246V262`, woodEdge, 9) + circle(x, 266, 9, gold);
/** The panda with a long rod. Lanterns hang on its hooks. */
const porter =
  group(stickerBody('panda', { rim: 1.6 }), 412, 0, 8) +
  rect(24, 226, WIDE - 48, 30, 13, woodEdge) +
  rect(24, 220, WIDE - 48, 28, 13, wood) +
  rect(50, 225, WIDE - 100, 6, 3, woodLight) +
  [110, 290, 790, 970].map(hook).join('') +
  [438, 642]
    .map(
      (x) =>
        `<ellipse cx="${x}" cy="234" rx="40" ry="30" fill="${white}"/><ellipse cx="${x}" cy="234" rx="32" ry="23" fill="${PAW}"/>`,
    )
    .join('');

/**
 * The stars are joined in the order of their list, and Z connects the last one to the first, so a
 * changed order changes the shape. Eyes, nose and mouth have fixed positions around x 380 and
 * don't follow when the stars are moved.
 */
const outline = `M${pandaStars.map(({ x, y }) => `${x} ${y}`).join('L')}Z`;
const SOFT = 'rgba(255,255,255,.34)';
/** The sleeping panda that appears when all stars are there. */
const sleeper =
  path(outline, 'rgba(255,255,255,.16)', `stroke="${SOFT}" stroke-width="7" stroke-linejoin="round"`) +
  [250, 510]
    .map(
      (x) =>
        `<ellipse cx="${x}" cy="330" rx="66" ry="52" fill="rgba(67,59,107,.55)"/>` +
        line(`M${x - 34} 330Q${x} 362 ${x + 34} 330`, white, 10),
    )
    .join('') +
  path('M350 404H410L380 434Z', white, `stroke="${white}" stroke-width="12" stroke-linejoin="round"`) +
  line('M380 436Q376 466 344 462M380 436Q384 466 416 462', white, 8) +
  line('M640 60H690L644 112H694M714 4H748L716 40H750', white, 10);

/**
 * The chosen lantern differs from the others by its gold rim as well as its colour.
 */
export default {
  'lantern-1': lantern('#F4523F', '#D63A2F'),
  'lantern-2': lantern('#FF8A2B', '#E56F17'),
  'lantern-3': lantern('#E8478B', '#C93275'),
  'lantern-chosen': lantern('#FFC533', '#FBB117', gold),
  porter: svg(WIDE, HIGH, porter),
  constellation: svg(pandaSize.width, pandaSize.height, sleeper),
  cloud: svg(206, 116, cloud(5, 8, 1, '#E4DAF2', '#B3A0D3')),
  'star-on': svg(110, 110, group(star('#FFD76A', 10), 5, 5)),
  'star-off': svg(110, 110, `<g opacity=".42">${group(star('#4B3A6B', 10), 5, 5)}</g>`),
};
