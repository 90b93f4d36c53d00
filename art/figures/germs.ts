// Seven cheeky germs: wavy balls with knobs. Their middle is (0, 0). Only used by the art build.
import { circle, line, path, rect, svg } from '../draw';
import { tokens } from '../tokens';

const { ink } = tokens.color;
const KNOBS = 9;
/**
 * Middle radius of the ball. The line in outline swings 9 units out and 9 units in from it, so
 * between 125 and 107 before it is widened. The arms in germBody start 112 from the middle and
 * rely on the bumps reaching further out than that; on a smaller ball their inner ends would show.
 */
const SIZE = 116;
const DARK = '#8E2418';
const TONGUE = '#FF8C7C';

interface Look {
  /** Colours of the face, the shade and the edge. */
  colors: readonly [string, string, string];
  /**
   * An angle in radians. It shifts the bumps and the knobs together, so a knob stays on top of a
   * bump.
   */
  turn: number;
  face: string;
  /** A thing that the germ wears, and the outline for its white rim. */
  wears?: { rim: string; drawing: string; isHat?: boolean };
}

const one = (n: number) => Math.round(n * 10) / 10;
/**
 * The look moves the pupil and the glint together, while the white stays in place. For eye(0, -46,
 * 34, 4, 6) the pupil has radius 17.7 at (4, -40) and the glint sits at (9.4, -46.1). A look
 * longer than 0.48 of the radius would push the pupil over the rim of the white.
 */
const eye = (x: number, y: number, r: number, lookX = 0, lookY = 0) =>
  circle(x, y, r, '#fff') +
  circle(x + lookX, y + lookY, one(r * 0.52), ink) +
  circle(one(x + lookX + r * 0.16), one(y + lookY - r * 0.18), one(r * 0.17), '#fff');
const cheeks = (y: number) =>
  [-77, 77].map((x) => `<ellipse cx="${x}" cy="${y}" rx="13" ry="9" fill="#fff" opacity=".45"/>`).join('');
const oval = (x: number, y: number, wide: number, high: number, fill: string) =>
  `<ellipse cx="${x}" cy="${y}" rx="${wide}" ry="${high}" fill="${fill}"/>`;

/**
 * These shapes have no colours, so they take the colour of the group that germBody puts around
 * them. The coloured hat in looks repeats the same numbers, so both must change together.
 */
const hat = '<path d="M-58 -84Q-56 -148 0 -150Q56 -148 58 -84Z"/><circle cx="0" cy="-158" r="20"/>';
const crown = 'M-50 -98L-60 -154L-28 -132L0 -168L28 -132L60 -154L50 -98Z';
/**
 * An open line. Its rim sets the fill to none, or the colour of the group would also fill the area
 * beside the tube.
 */
const tube = 'M86 -40Q112 -50 106 -92L98 -148';
/**
 * With x = -58 the skate spans -92 to -22 across and 100 to 154 down. The plain box in the rim
 * runs from -96 to -20 at the same height, so a bigger skate needs a bigger box there.
 */
const skate = (x: number) =>
  rect(x - 34, 100, 62, 30, 12, '#E8554D') +
  rect(x - 30, 124, 66, 10, 5, '#F7F2EA') +
  circle(x - 18, 142, 12, '#6C54B8') +
  circle(x + 22, 142, 12, '#6C54B8');
const bow = 'M0 52L-46 30Q-54 56 -46 82L0 60L46 82Q54 56 46 30Z';

/**
 * The place in this list is the number of the germ: germBody(1) reads the first entry. The second
 * entry must stay the one with a single eye, because CYCLOPS points to it.
 */
const looks: readonly Look[] = [
  {
    colors: ['#B9A6F2', '#9C86E3', '#6C54B8'],
    turn: 0.7,
    face:
      line('M-62 -46Q-48 -64 -34 -46M34 -46Q48 -64 62 -46', ink, 8) +
      path('M-36 -22H36Q34 22 0 22T-36 -22Z', DARK) +
      rect(-14, -22, 20, 18, 4, '#fff') +
      cheeks(-20),
  },
  {
    colors: ['#A9D66B', '#8CC04A', '#4A7F22'],
    turn: 0.2,
    face:
      eye(0, -46, 34, 4, 6) +
      path('M-34 0Q0 20 34 0Q32 26 0 26Q-32 26 -34 0Z', DARK) +
      path('M2 16H26V34Q26 46 14 46T2 34Z', TONGUE),
    wears: {
      isHat: true,
      rim: `<g transform="rotate(-10)">${hat}</g>`,
      drawing:
        '<g transform="rotate(-10)">' +
        path('M-58 -84Q-56 -148 0 -150Q56 -148 58 -84Z', '#F4523F') +
        line('M-26 -142L-32 -90M26 -142L32 -90M0 -148V-90', '#E33F2D', 9) +
        rect(-66, -100, 132, 30, 15, '#CBE6FB') +
        circle(0, -158, 20, '#CBE6FB') +
        '</g>',
    },
  },
  {
    colors: ['#FFD25E', '#F5B62E', '#A86E00'],
    turn: 0.5,
    face:
      eye(-38, -44, 28, 8, 2) +
      eye(38, -44, 28, 8, 2) +
      path('M-30 -4Q8 10 44 -10Q40 26 8 26Q-24 24 -30 -4Z', DARK) +
      path('M-10 20Q6 8 24 18Q16 26 8 26Q-2 26 -10 20Z', TONGUE),
    wears: {
      rim: `${rect(-96, 100, 76, 54, 14, '#fff')}${rect(20, 100, 76, 54, 14, '#fff')}`,
      drawing: skate(-58) + skate(58),
    },
  },
  {
    colors: ['#FFB9D0', '#F79ABA', '#B84A78'],
    turn: 1.9,
    face: eye(-40, -46, 30, 6, 4) + line('M24 -50L56 -42L26 -32M-24 6Q4 28 32 4', ink, 8) + cheeks(-2),
    wears: {
      rim: `<path d="${tube}" fill="none"/>`,
      drawing:
        line(tube, '#F4523F', 17) +
        line('M99 -140L98 -150', '#FFE04D', 19) +
        rect(-80, -84, 164, 74, 34, '#fff', 'opacity=".28"') +
        rect(-80, -84, 164, 74, 34, 'none', 'stroke="#2270B5" stroke-width="11"'),
    },
  },
  {
    colors: ['#7FDCC6', '#57C3AB', '#1F7A66'],
    turn: 1.2,
    face:
      eye(-40, -48, 26, 0, 5) +
      eye(40, -48, 26, 0, 5) +
      line('M-66 -84L-26 -90M66 -84L26 -90', ink, 8) +
      line('M-26 -6Q0 16 26 -6', ink, 8) +
      cheeks(-12),
    wears: {
      rim: `<path d="${bow}"/>`,
      drawing:
        path(bow, '#F4523F') + circle(0, 56, 14, '#C4372A') + circle(-30, 56, 5, '#fff') + circle(30, 56, 5, '#fff'),
    },
  },
  {
    colors: ['#8FCBF5', '#6BB3E8', '#2270B5'],
    turn: 1.7,
    face:
      circle(-40, -46, 26, '#fff') +
      circle(40, -46, 26, '#fff') +
      circle(-40, -38, 13, ink) +
      circle(40, -38, 13, ink) +
      path('M-70 -46A30 30 0 0 1 -10 -46ZM10 -46A30 30 0 0 1 70 -46Z', '#6BB3E8') +
      oval(-4, 6, 20, 20, DARK) +
      path('M-18 14Q-4 4 10 14Q4 25 -4 25T-18 14Z', TONGUE) +
      `<circle cx="62" cy="0" r="24" fill="#fff" opacity=".7"/>` +
      circle(56, -7, 6, '#fff'),
  },
  {
    colors: ['#FFAE8E', '#F78F6A', '#C4502A'],
    turn: 1.2,
    face: eye(-54, -44, 22, 4, 4) + eye(0, -58, 26, 0, 6) + eye(54, -44, 22, -4, 4) + oval(0, 2, 15, 17, DARK),
    wears: {
      isHat: true,
      rim: `<path d="${crown}"/>`,
      drawing:
        path(crown, '#BF9400', 'transform="translate(0 7)"') +
        path(crown, '#FFE04D') +
        circle(0, -120, 10, '#F4523F') +
        circle(-32, -114, 7, '#6DBBF2') +
        circle(32, -114, 7, '#6DBBF2'),
    },
  },
];

/** Returns a smooth closed line with one bump for each knob. */
function outline(turn: number): string {
  const points = Array.from({ length: KNOBS * 2 }, (_, i): [number, number] => {
    const angle = (i / KNOBS) * Math.PI + turn;
    // Even points go out to 125 and odd points in to 107. The even points have the same angles as
    // the knobs in germBody.
    const r = i % 2 ? SIZE - 9 : SIZE + 9;
    return [Math.cos(angle) * r * 1.08, Math.sin(angle) * r];
  });
  // Wraps around the ring of 18 points: at(-1) is point 17 and at(19) is point 1, so the curve has
  // no seam.
  const at = (i: number) => points[(i + points.length) % points.length]!;
  const curves = points.map((p, i) => {
    const [before, next, after] = [at(i - 1), at(i + 1), at(i + 2)];
    // A Catmull-Rom spline written as Bézier curves. The handle at a point follows the direction
    // from its neighbour before to its neighbour after, a sixth of that distance long. The curves
    // on both sides share this direction, so no corner appears.
    const from = [p[0] + (next[0] - before[0]) / 6, p[1] + (next[1] - before[1]) / 6];
    const to = [next[0] - (after[0] - p[0]) / 6, next[1] - (after[1] - p[1]) / 6];
    return `C${[...from, ...to, ...next].map(one).join(' ')}`;
  });
  return `M${points[0]!.map(one).join(' ')}${curves.join('')}`;
}

/** Faces that can replace a germ's own. The argument contains the horizontal positions of the eyes. */
const moods = {
  /** Waits and looks down at somebody. */
  sly: (eyes: readonly number[]) =>
    eyes.map((x) => eye(x, -46, 28, 4, 9) + line(`M${x - 30} -66H${x + 30}`, ink, 9)).join('') +
    line('M-34 6Q6 20 36 -6', ink, 8),
  sneeze: (eyes: readonly number[]) =>
    eyes
      .map((x, i) =>
        line(i ? `M${x + 20} -62L${x - 16} -46L${x + 20} -30` : `M${x - 20} -62L${x + 16} -46L${x - 20} -30`, ink, 9),
      )
      .join('') +
    oval(0, 12, 30, 24, DARK) +
    oval(0, 24, 17, 9, TONGUE),
  caught: (eyes: readonly number[]) => eyes.map((x) => eye(x, -46, 32, 0, -2)).join('') + oval(0, 12, 13, 15, DARK),
};
export type GermMood = keyof typeof moods;
/**
 * Number of the germ with one eye. A mood then gets [0] and not [-42, 42], so the single eye stays
 * in the middle.
 */
const CYCLOPS = 2;

/** Returns the drawing of germ 1 to 7, for use in another picture. */
export function germBody(number: number, mood?: GermMood): string {
  // The number starts at 1. A number outside the list gives undefined, and taking it apart throws
  // an error.
  const { colors, turn, face: own, wears } = looks[number - 1]!;
  const face = mood ? moods[mood](number === CYCLOPS ? [0] : [-42, 42]) : own;
  const [skin, shade, edge] = colors;
  const ball = outline(turn);
  // For germ 2 with turn 0.2, three of the nine knobs drop out at the bottom (y = 109 to 146) and
  // two under the hat, which leaves four.
  const knobs = Array.from({ length: KNOBS }, (_, i) => {
    const [cos, sin] = [Math.cos((i / KNOBS) * Math.PI * 2 + turn), Math.sin((i / KNOBS) * Math.PI * 2 + turn)];
    return { x: one(cos * 159), y: one(sin * 146), fromX: one(cos * 112), fromY: one(sin * 112) };
    // No knobs under a hat, or at the bottom where the sign is.
  }).filter(({ x, y }) => y < 60 && !(wears?.isHat && y < -100 && Math.abs(x) < 84));
  const arms = (color: string, width: number, r: number) =>
    knobs
      .map(({ x, y, fromX, fromY }) => line(`M${fromX} ${fromY}L${x} ${y}`, color, width) + circle(x, y, r, color))
      .join('');
  // One silhouette for both the shadow and the white rim. Its strokes are about 13 units wider on
  // each side than the germ: arms of 40 against 15, a 26 wide stroke around the ball.
  const around = (color: string) =>
    arms(color, 40, 32) +
    path(ball, color, `stroke="${color}" stroke-width="26" stroke-linejoin="round"`) +
    (wears ? `<g stroke="${color}" stroke-width="22" stroke-linejoin="round" fill="${color}">${wears.rim}</g>` : '');
  // Painted from back to front. The skin lies 6 units above the edge ball, which leaves a dark
  // crescent below. The thing it wears comes last, over the face.
  return (
    `<g transform="translate(0 9)" opacity=".2">${around(ink)}</g>` +
    around('#fff') +
    arms(edge, 15, 18) +
    path(ball, edge) +
    path(ball, skin, 'transform="translate(0 -6)"') +
    knobs.map(({ x, y }) => circle(x, y - 3, 15, shade)).join('') +
    line('M-78 -74Q-62 -94 -40 -102', '#fff', 11, 'opacity=".55"') +
    face +
    (wears?.drawing ?? '')
  );
}

/** Returns a germ as a centred picture. */
export const germ = (number: number, size = 400, mood?: GermMood) =>
  svg(size, size, germBody(number, mood), '-200 -200 400 400');
