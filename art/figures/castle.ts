// Monsters and defenders of the castle game, as paper cut-outs. Only used by the art build.
import { circle, group, line, path, picture, svg } from '../draw';
import { torso } from './players';
import { tokens } from '../tokens';

const { ink, gold, goldLight, goldEdge } = tokens.color;

/**
 * A part of a figure. Shapes inside a layer have no transforms of their own, so that the rim has the same width
 * everywhere.
 */
export interface Layer {
  /**
   * Markup in the layer's own units. `outline` finds the self-closing path, circle, rect and
   * ellipse tags in it and repaints those, so another kind of shape would get no matching rim or
   * shadow.
   */
  body: string;
  x?: number;
  y?: number;
  /**
   * `paper` divides the rim by this number, so it must not be 0.
   */
  scale?: number;
  turn?: number;
  /** Tilts the head around the neck by this many degrees. */
  nod?: number;
}

/** Returns the shapes in one colour, enlarged by `rim` on all sides. */
const outline = (body: string, rim: number, fill: string): string =>
  body.replace(/<(path|circle|rect|ellipse)\b([^>]*?)\/>/g, (_, tag: string, all: string) => {
    // The width is read before the old stroke attributes are stripped below. A shape without a
    // stroke counts as 0.
    const width = Number(/stroke-width="([\d.]+)"/.exec(all)?.[1] ?? 0);
    // Open lines must keep an empty inside. Otherwise a bent arm would get a filled area between
    // its curve and the straight line from end to end.
    const inside = all.includes('fill="none"') ? 'none' : fill;
    // Old paint is removed because an attribute may not occur twice in a tag. Opacity goes too, so
    // that a translucent highlight still gets a solid rim.
    const shape = all.replace(/ (fill|stroke|opacity|fill-opacity|stroke-[a-z]+)="[^"]*"/g, '');
    return `<${tag}${shape} fill="${inside}" stroke="${fill}" stroke-width="${width + 2 * rim}" stroke-linejoin="round" stroke-linecap="round"/>`;
  });

/**
 * Returns several layers as one cut-out with a common white rim and a short hard shadow. The layers' origin is at (x,
 * y).
 */
export function paper(
  [width, height]: readonly [number, number],
  [x, y]: readonly [number, number],
  size: number,
  layers: readonly Layer[],
  rim = 7,
): string {
  // Draws the whole stack of layers with one way of painting. It runs three times below with the
  // same positions, so the shadow, the rim and the coloured shapes stay aligned.
  const all = (draw: (body: string, scale: number) => string) =>
    layers
      .map(({ body, x = 0, y = 0, scale = 1, turn = 0, nod }) => {
        const drawn = group(draw(body, scale), x, y, scale, turn);
        // The tilt is applied outside the layer's own position and scale. Head, hat and beard have
        // different origins but still turn around the same point, 104 units above the ground, and
        // stay together.
        return nod ? `<g transform="rotate(${nod} 0 -104)">${drawn}</g>` : drawn;
      })
      .join('');
  // The order matters: first the shadow, then the white outlines of the whole stack, then the
  // colours. If each layer brought its own outline along, white seams would cut through the layers
  // below it. The shadow's opacity sits on the group, so overlapping shapes don't darken each
  // other. Rim and shadow offset are in figure units and shrink with `size`: at 0.65, a rim of 7
  // is 4.55 pixels wide.
  return svg(
    width,
    height,
    group(
      `<g transform="translate(0 6)" opacity=".2">${all((body, scale) => outline(body, rim / scale, ink))}</g>` +
        all((body, scale) => outline(body, rim / scale, '#fff')) +
        all((body) => body),
      x,
      y,
      size,
    ),
  );
}

// ---- faces

export type Mood = 'open' | 'blink' | 'joy' | 'dizzy' | 'brave';
/**
 * Matches two equal eyes at the same height, each 2 units wide with round ends and straight sides
 * 1 unit long. The groups are the left edge of the first eye, the height where its sides begin,
 * and the distance to the second eye.
 */
const pairOfEyes =
  /M([\d.]+) ([\d.]+)a1 1 0 [01] 1 2 0v1a1 1 0 [01] 1-2 0zm([\d.]+) 0a1 1 0 [01] 1 2 0v1a1 1 0 [01] 1-2 0z?/;

/** Returns one eye of an animal, in the units of the icon set. */
function eye(x: number, y: number, mood: Mood, side: 1 | -1): string {
  const stroke = (d: string) => line(d, '#1C1C1C', 1);
  switch (mood) {
    case 'blink':
      // A quadratic curve reaches half of the way to its control point, so this lid sags by 0.65
      // units.
      return stroke(`M${x - 1.5} ${y}Q${x} ${y + 1.3} ${x + 1.5} ${y}`);
    case 'joy':
      // The control point lies above the ends, which makes the arch of a laughing eye.
      return stroke(`M${x - 1.5} ${y + 0.7}Q${x} ${y - 1.8} ${x + 1.5} ${y + 0.7}`);
    case 'dizzy':
      return stroke(`M${x - 1.2} ${y - 1.2}L${x + 1.2} ${y + 1.2}M${x + 1.2} ${y - 1.2}L${x - 1.2} ${y + 1.2}`);
    default:
      // Covers both `open` and `brave`. The eyebrow of a brave eye is 1 unit lower at its inner
      // end, and `side` mirrors it for the left eye.
      return (
        `<ellipse cx="${x}" cy="${y}" rx="1.5" ry="1.9" fill="#1C1C1C"/>` +
        circle(x - 0.4, y - 0.7, 0.6, '#fff') +
        (mood === 'brave' ? stroke(`M${x - 1.7 * side} ${y - 2.6}L${x + 1.5 * side} ${y - 3.6}`) : '')
      );
  }
}

/** Returns an animal's head from the icon set with other eyes. */
export function head(name: string, mood: Mood): string {
  const body = picture(name);
  const found = pairOfEyes.exec(body);
  // `Dress.head` is a plain string, so the compiler accepts an icon with other eyes. Such a head
  // fails here, when the figure is drawn.
  if (!found) throw new Error(`${name} has no eyes of the common kind`);
  // For a path with "M12 15" and then "zm8 0", this gives x = 12, y = 15 and apart = 8. The second
  // eye then starts at 20, and the new eyes are centred on 13 and 21 at height 15.5.
  const [x, y, apart] = [Number(found[1]), Number(found[2]), Number(found[3])];
  // The rest of the path is relative to the start of the second eye, so the path must continue there.
  const rest = body.replace(pairOfEyes, `M${x + apart} ${y}`);
  // The matched points are the left edges of the eyes, where the straight sides begin. Adding 1
  // and 0.5 gives their middles. The new eyes come last, so that they lie on top of the head.
  return rest + eye(x + 1, y + 0.5, mood, -1) + eye(x + apart + 1, y + 0.5, mood, 1);
}

// ---- defenders

export type Pose = 'idle' | 'strike' | 'joy' | 'oops' | 'cover';
/**
 * Measured from the ground between the feet, so heights above it are negative.
 */
type Spot = readonly [x: number, y: number];

/**
 * Positions of the hands in each pose. The arms go there from the shoulders. All figures look to the right, where the
 * monsters come from.
 */
const hands: Record<Pose, readonly [back: Spot, front: Spot]> = {
  idle: [
    [-62, -42],
    [66, -62],
  ],
  strike: [
    [-66, -74],
    [86, -78],
  ],
  joy: [
    [-74, -120],
    [76, -122],
  ],
  oops: [
    [-62, -30],
    [64, -32],
  ],
  /** Hands over the ears. */
  cover: [
    [-58, -146],
    [58, -146],
  ],
};

/**
 * The shoulder is 42 units from the middle and 72 above the ground. The control point is the
 * midpoint between shoulder and hand, moved 10 outwards and 8 down, so that the arm bends at the
 * elbow. For the front hand at (66, -62) it is (64, -59).
 */
const arm = ([x, y]: Spot, side: 1 | -1) =>
  line(`M${42 * side} -72Q${(x + 42 * side) / 2 + 10 * side} ${(y - 72) / 2 + 8} ${x} ${y}`, ink, 11);

export interface Dress {
  head: string;
  /** Colours of the bead-shaped body: face, lower half and edge. */
  colors: readonly [face: string, shade: string, edge: string];
  /** Drawn on the body and around the head. The origin is on the ground between the feet. */
  coat?: string;
  /**
   * Drawn after the head and tilted with it, so its coordinates have to fit the head in its
   * upright position.
   */
  hat?: string;
  /**
   * The rearmost layer, for example wings. It doesn't tilt with the head.
   */
  behind?: string;
  /**
   * Tilts with the head and covers the hat where they overlap.
   */
  beard?: string;
  /** Held in the front hand. The origin is the hand. */
  holds?: string;
  /** Rotation of the held thing in each pose, in degrees. */
  turns?: Partial<Record<Pose, number>>;
  /**
   * Replaces the straight legs and feet with curved, dangling ones. The figure itself isn't
   * raised.
   */
  floats?: boolean;
}

/**
 * In pixels. There is more room to the right of the feet (134) than to the left (94), because the
 * front hand swings held things out to that side.
 */
export const figureSize = [228, 224] as const;
/** Position in the picture of the ground between the feet. */
export const figureFoot = [94, 204] as const;
/**
 * Pixels per figure unit. The front hand of a strike, at (86, -78), lands near (150, 153) in the
 * picture.
 */
export const FIGURE_SCALE = 0.65;

export function defender(dress: Dress, pose: Pose, mood: Mood): string {
  const [face, shade, edge] = dress.colors;
  const [back, front] = hands[pose];
  const legs = dress.floats
    ? line('M-18 -36Q-20 -20 -30 -12M18 -36Q16 -20 6 -12', ink, 13)
    : line('M-20 -36V-8H-10M20 -36V-8H30', ink, 14);
  // Positive degrees turn clockwise, so a striking figure leans towards the monsters and a failing
  // one tips back.
  const nod = pose === 'strike' ? 7 : pose === 'oops' ? -9 : 0;
  // Layers run from back to front. The head comes after the body and hides its upper edge: 32 icon
  // units at scale 3.6 are about 115 wide, which centres it and puts its lower edge near -93. The
  // held thing passes in front of the face, and the front hand comes last, so that it closes over
  // the grip.
  return paper(figureSize, figureFoot, FIGURE_SCALE, [
    ...(dress.behind ? [{ body: dress.behind }] : []),
    { body: legs + arm(back, -1) + circle(...back, 10, gold) },
    {
      body:
        path(torso(66), edge) +
        path(torso(60), face) +
        path('M-46 -68H46L33 -42Q30 -38 24 -38H-24Q-30 -38 -33 -42Z', shade) +
        (dress.coat ?? ''),
    },
    { body: head(dress.head, mood), x: -58, y: -208, scale: 3.6, nod },
    ...(dress.hat ? [{ body: dress.hat, nod }] : []),
    ...(dress.beard ? [{ body: dress.beard, nod }] : []),
    ...(dress.holds ? [{ body: dress.holds, x: front[0], y: front[1], turn: dress.turns?.[pose] ?? 0 }] : []),
    { body: arm(front, 1) + circle(...front, 10, gold) },
  ]);
}

/** Returns a star with four rays. */
export const shine = (x: number, y: number, r: number, fill: string = goldLight) =>
  path(
    `M${x} ${y - r}Q${x + r * 0.15} ${y - r * 0.15} ${x + r} ${y}Q${x + r * 0.15} ${y + r * 0.15} ${x} ${y + r}Q${x - r * 0.15} ${y + r * 0.15} ${x - r} ${y}Q${x - r * 0.15} ${y - r * 0.15} ${x} ${y - r}Z`,
    fill,
  );

const red = '#F4523F';
/**
 * Returns a pointed hat with a band and a star, in the colours of the mage. Its tip hangs down, so that it doesn't
 * cover the figure above.
 */
const wizardHat = (cloth: string, band: string) =>
  path(
    'M-72 -170Q-42 -188 -38 -192Q-26 -232 4 -238Q40 -242 52 -212Q56 -200 46 -200Q34 -214 28 -210Q36 -202 38 -192Q46 -186 72 -170Q0 -146 -72 -170Z',
    cloth,
  ) +
  path('M-39 -190Q0 -176 39 -190L35 -204Q0 -192 -34 -204Z', band) +
  path('M-2 -230l4 8 9 1-6 6 2 9-9-4-8 4 1-9-6-6 9-1Z', goldLight);
/**
 * The strap tapers with the body, and the buckle is centred on it at height -66.
 */
const belt = (fill: string, buckle: string) =>
  path('M-50 -71H50L46 -60H-46Z', fill) + `<rect x="-9" y="-75" width="18" height="18" rx="5" fill="${buckle}"/>`;
/** Returns a robe's collar with crossed edges. */
const collar = (fill: string) => line('M-24 -96L8 -66M24 -96L-2 -72', fill, 9);

/**
 * `satisfies` checks each entry against `Dress` but keeps the exact keys, from which
 * `DefenderName` is made. A pose without an entry in `turns` leaves the held thing unturned, which
 * here applies to `cover`.
 */
export const dresses = {
  thrower: {
    head: 'bear',
    colors: ['#8CC04A', '#77AC39', '#4A7F22'],
    coat: belt('#9A6230', gold),
    hat:
      path('M-56 -176Q0 -204 56 -176L55 -160Q0 -188 -55 -160Z', red) +
      path('M-54 -172L-82 -184L-76 -164L-84 -150Z', red),
  },
  gunner: {
    head: 'dog-face',
    colors: ['#3F6FB5', '#335F9F', '#1F3F70'],
    coat: belt('#F5EAD8', gold) + circle(0, -88, 5, gold),
    hat:
      path('M-50 -180Q-50 -232 0 -234Q50 -232 50 -180Z', '#27456A') +
      path('M-64 -176Q0 -198 64 -176Q66 -166 56 -166Q0 -184 -56 -166Q-66 -166 -64 -176Z', gold) +
      path('M0 -220l5 10 11 1-8 8 2 11-10-5-10 5 2-11-8-8 11-1Z', gold),
  },
  fire: {
    head: 'fox',
    colors: ['#D8402F', '#C23424', '#8E2418'],
    coat: belt(gold, goldLight),
    hat: wizardHat('#B92D20', gold),
    holds:
      line('M0 46V-52', '#9A6230', 9) +
      path(
        'M0 -112Q26 -84 20 -64Q14 -48 0 -48Q-14 -48 -20 -64Q-22 -76 -10 -86Q-8 -76 -4 -78Q-8 -94 0 -112Z',
        '#FF822D',
      ) +
      path('M1 -84Q12 -70 10 -62Q6 -54 0 -54Q-8 -54 -10 -62Q-10 -70 1 -84Z', goldLight),
    turns: { idle: 8, strike: 52, joy: 0, oops: 60 },
  },
  ice: {
    head: 'polar-bear',
    colors: ['#5AA9E6', '#4795D3', '#2270B5'],
    coat: belt('#DDEFFC', '#fff'),
    hat: wizardHat('#2F7FC4', '#CBE6FB'),
    holds:
      line('M0 46V-50', '#6C54B8', 9) +
      path('M0 -112L20 -82L0 -46L-20 -82Z', '#9EDCFB') +
      path('M0 -112L7 -82L0 -46L-20 -82Z', '#DDF4FF'),
    turns: { idle: 8, strike: 52, joy: 0, oops: 60 },
  },
  taoist: {
    head: 'panda',
    colors: ['#FFC533', '#F5AF1B', '#C97B06'],
    coat: collar('#41506A') + belt('#41506A', red),
    hat:
      line('M-26 -206L30 -222', '#C98A4B', 7) +
      circle(2, -212, 17, '#433B6B') +
      path('M-16 -200Q2 -190 20 -200L18 -192Q2 -184 -14 -192Z', red),
    holds:
      path('M-7 -14H7L8 -92Q0 -110 -8 -92Z', '#E0AC72') +
      line('M0 -24V-88', '#C98A4B', 4) +
      line('M-16 -14H16', red, 9) +
      line('M0 -10V14', '#9A6230', 9),
    turns: { idle: 20, strike: 78, joy: -6, oops: 104 },
  },
  elder: {
    head: 'koala',
    colors: ['#EDEDF2', '#DAD9E4', '#8F87A6'],
    coat: collar('#6C54B8') + belt('#6C54B8', gold),
    hat: path('M-34 -192L-28 -232Q0 -246 28 -232L34 -192Q0 -206 -34 -192Z', '#41506A') + circle(0, -216, 8, '#3DBE7B'),
    beard:
      path('M-30 -122Q-10 -128 0 -122Q10 -128 30 -122Q30 -70 0 -50Q-30 -70 -30 -122Z', '#fff') +
      line('M-12 -108Q-12 -86 -4 -70M12 -108Q12 -86 4 -70', '#D4D2E0', 4) +
      line('M-40 -166Q-28 -176 -16 -168M16 -168Q28 -176 40 -166', '#fff', 8),
    holds:
      line('M0 22V-34', '#9A6230', 8) +
      path('M-5 -34Q-4 -58 14 -62Q44 -64 46 -14Q36 -24 32 -12Q26 -26 20 -16Q18 -34 6 -34Z', '#fff') +
      line('M14 -52Q32 -50 36 -28M10 -44Q22 -42 26 -28', '#D4D2E0', 3),
    turns: { idle: 4, strike: 50, joy: -10, oops: 90 },
  },
  elf: {
    head: 'rabbit-face',
    colors: ['#3DBE7B', '#2BAA69', '#187446'],
    floats: true,
    coat: path('M-50 -66L-38 -34L-26 -48L-12 -28L0 -46L12 -28L26 -48L38 -34L50 -66Z', '#9BD66F'),
    behind:
      path('M-20 -84Q-70 -150 -108 -128Q-112 -92 -30 -72Z', '#CFF3E4') +
      path('M-24 -70Q-84 -82 -96 -50Q-78 -28 -26 -58Z', '#B5EFCF') +
      path('M26 -84Q70 -140 100 -122Q104 -92 30 -72Z', '#CFF3E4'),
    hat:
      line('M-42 -176Q0 -200 42 -176', '#187446', 6) +
      path('M0 -190Q-12 -206 0 -222Q12 -206 0 -190Z', '#9BD66F') +
      path('M-22 -186Q-40 -194 -38 -212Q-20 -206 -22 -186Z', '#7DBE55') +
      path('M22 -186Q40 -194 38 -212Q20 -206 22 -186Z', '#7DBE55'),
  },
  traveler: {
    head: 'monkey-face',
    colors: ['#FF9A3D', '#F08324', '#B55A0C'],
    coat:
      path('M-50 -66H50L38 -38Q0 -28 -38 -38Z', '#FFD166') +
      path(
        'M-30 -62l8 14M-6 -62l4 18M20 -62l-4 16M38 -60l-8 12',
        'none',
        'stroke="#7A4A00" stroke-width="6" stroke-linecap="round"',
      ) +
      line('M-22 -94Q0 -78 22 -94', red, 12),
    hat: line('M-45 -172Q0 -194 45 -172', gold, 11) + circle(0, -186, 9, goldLight) + circle(0, -186, 4, goldEdge),
    holds: line('M0 62V-84', red, 11) + line('M0 62V46M0 -84V-68', gold, 13),
    turns: { idle: 10, strike: 74, joy: 40, oops: 80 },
  },
} as const satisfies Record<string, Dress>;
export type DefenderName = keyof typeof dresses;

// ---- monsters

const line6 = (d: string, width = 6) => line(d, ink, width);
/**
 * The pupil sits 3 to the left, because monsters face the defenders. Pupil and highlight grow with
 * `r`, but their offsets are fixed.
 */
const bigEye = (x: number, y: number, r: number) =>
  circle(x, y, r, '#fff') + circle(x - 3, y + 2, r * 0.58, ink) + circle(x - 1, y - 2, r * 0.22, '#fff');
const openMouth = 'M-24 -36H18Q16 -10 -3 -10T-24 -36Z';
/**
 * Its lower edge touches the bottom of `openMouth` at -10, so the two must be changed together.
 */
const tongue = path('M-16 -17Q-3 -26 10 -17Q5 -10 -3 -10T-16 -17Z', '#FF8C7C');

export type SlimeMood = 'happy' | 'giggle' | 'blink' | 'ouch';
const blob =
  'M-62 -6Q-72 -12 -68 -38Q-58 -100 -8 -106Q-4 -126 14 -122Q6 -112 12 -105Q60 -96 68 -38Q72 -12 62 -6Q46 4 34 -6Q20 6 4 -4Q-14 8 -28 -5Q-44 5 -62 -6Z';
/**
 * The wavy lower edge follows that of `blob` after `slime` has lifted it by 7.
 */
const hem =
  'M-60 -30Q0 -14 62 -30Q66 -14 58 -12Q46 -3 34 -12Q20 -1 4 -11Q-14 1 -28 -12Q-44 -2 -58 -12Q-66 -16 -60 -30Z';

/**
 * The strings are built once, when the module loads. The type demands each mood for both kinds.
 * Green has two eyes, purple a single large one in the middle.
 */
const slimeFaces: Record<'green' | 'purple', Record<SlimeMood, string>> = {
  green: {
    happy: bigEye(-24, -60, 15) + bigEye(20, -60, 15) + path(openMouth, '#8E2418') + tongue,
    giggle: line6('M-38 -54Q-26 -72 -14 -54M8 -54Q20 -72 32 -54') + path(openMouth, '#8E2418') + tongue,
    blink: line6('M-38 -60Q-26 -52 -14 -60M8 -60Q20 -52 32 -60') + line6('M-16 -30Q-3 -20 10 -30'),
    ouch:
      line6('M-34 -70L-16 -60L-34 -50M30 -70L12 -60L30 -50') +
      `<ellipse cx="-3" cy="-26" rx="10" ry="11" fill="#8E2418"/>`,
  },
  purple: {
    happy: bigEye(-3, -66, 22) + line6('M-22 -30Q-3 -16 16 -30') + path('M6 -25L12 -15L16 -29Z', '#fff'),
    giggle:
      line6('M-24 -58Q-3 -86 18 -58', 7) + path(openMouth, '#5B1F4E') + tongue + path('M6 -36L11 -26L16 -36Z', '#fff'),
    blink: line6('M-24 -66Q-3 -54 18 -66', 7) + line6('M-22 -30Q-3 -18 16 -30'),
    ouch: line6('M-18 -80L12 -54M12 -80L-18 -54', 7) + line6('M-20 -22Q-12 -32 -3 -24Q6 -16 14 -26'),
  },
};
const slimeColors = { green: ['#A9D66B', '#8CC04A', '#4A7F22'], purple: ['#B9A6F2', '#9C86E3', '#6C54B8'] } as const;

const cheeks = (color: string) => circle(-44, -40, 8, color) + circle(40, -40, 8, color);

/**
 * Monsters are drawn at scale 1, so units are pixels: 148 above the foot and 16 below it for rim
 * and shadow.
 */
export const monsterSize = [184, 164] as const;
/** Position of the monster's foot in its picture. */
export const monsterFoot = [92, 148] as const;

export function slime(kind: 'green' | 'purple', mood: SlimeMood): string {
  const [face, shade, edge] = slimeColors[kind];
  const horns = path('M-46 -88Q-62 -112 -50 -126Q-36 -112 -26 -100ZM36 -98Q46 -116 60 -122Q62 -102 50 -82Z', '#FFE28F');
  // Drawn unshifted over the lifted face, so these coordinates already allow for the lift.
  const look =
    path(hem, shade) +
    line('M-46 -74Q-38 -92 -24 -97', '#fff', 9, 'opacity=".6"') +
    cheeks(kind === 'green' ? '#8FD06A' : '#D9A6EE') +
    slimeFaces[kind][mood];
  // The same blob is used twice. The copy in the face colour is 7 higher, which leaves a strip of
  // the edge colour below it and makes the body look thick. Horns come first, so that the body
  // covers their roots.
  return paper(
    monsterSize,
    monsterFoot,
    1,
    [
      ...(kind === 'purple' ? [{ body: horns }] : []),
      { body: path(blob, edge) },
      { body: path(blob, face), y: -7 },
      { body: look },
    ],
    9,
  );
}

/** The rings of a small whirlwind, from top to bottom: middle, height and half width. */
const rings = [
  [0, -112, 62],
  [5, -88, 54],
  [-4, -64, 44],
  [4, -42, 33],
  [-3, -23, 22],
  [2, -8, 12],
] as const;

/** Returns a whirlwind. `turn` from 0 to 3 moves its stripes around once. */
export function whirl(turn: number, mood: 'happy' | 'ouch' = 'happy'): string {
  const bands = rings.map(([x, y, half], i) => {
    // Neighbouring rings are a quarter turn apart. At `turn` 0 they shift by 0, 5, 0, -5, 0 and 5,
    // which bends the column into a wave that moves on with each step.
    const side = Math.sin(((turn + i) * Math.PI) / 2) * 5;
    return `<ellipse cx="${x + side}" cy="${y}" rx="${half}" ry="${9 + half / 8}" fill="${i % 2 ? '#8FD3EE' : '#BFE6F7'}"/>`;
  });
  // The narrow lowest ring gets no stripe.
  const stripes = rings
    .slice(0, 5)
    .map(([x, y, half], i) => {
      // The stripe moves right by 0.35 half widths per step and jumps back after four. It is half
      // a half width long, so it ends at most at 0.75 and stays inside the ring. On the top ring
      // it starts at -49.6 for `turn` 0 and at -27.9 for `turn` 1.
      const from = x - half * 0.8 + ((turn + i * 2) % 4) * half * 0.35;
      return line(
        `M${from.toFixed(1)} ${y + 6}Q${(from + half * 0.25).toFixed(1)} ${y + 10} ${(from + half * 0.5).toFixed(1)} ${y + 8}`,
        '#fff',
        5,
      );
    })
    .join('');
  // The face doesn't depend on `turn`, so it stays still while the stripes pass behind it.
  const face =
    mood === 'happy'
      ? bigEye(-24, -84, 13) + bigEye(14, -84, 13) + path('M-18 -64H8Q6 -46 -5 -46T-18 -64Z', '#8E2418')
      : line6('M-32 -92L-16 -84L-32 -76M24 -92L8 -84L24 -76') +
        `<ellipse cx="-4" cy="-56" rx="8" ry="9" fill="#8E2418"/>`;
  const leaf = (x: number, y: number, angle: number) => ({
    body: path('M0 0Q10 -16 28 -10Q24 8 0 0Z', '#7DBE55'),
    x,
    y,
    turn: angle,
  });
  // A quarter circle per step, in radians. The leaves run on flat ellipses, so that they seem to
  // circle the whirlwind: the first is at (58, -60) for `turn` 0 and at (-8, -46) for `turn` 1.
  const round = (turn * Math.PI) / 2;
  // The bands are reversed so that each ring overlaps the one below it.
  return paper(
    monsterSize,
    monsterFoot,
    1,
    [
      { body: [...bands].reverse().join('') + stripes + face },
      leaf(Math.cos(round) * 66 - 8, -60 + Math.sin(round) * 14, turn * 60),
      leaf(Math.cos(round + 2.6) * 56, -28 + Math.sin(round + 2.6) * 10, 120 + turn * 60),
    ],
    8,
  );
}

/** Food that the big eaters are made of, one for each map. Positions of eyes and mouth are in the icon's units. */
const dishes = [
  { icon: 'hamburger', eyes: [11.5, 20.5, 10], mouth: [16, 18.5, 6.5] },
  { icon: 'doughnut', eyes: [11, 21, 7.5], mouth: [16, 14.5, 5.5] },
  { icon: 'rice-ball', eyes: [12, 20, 13], mouth: [16, 21.5, 5.5] },
  { icon: 'cupcake', eyes: [12, 20, 13], mouth: [16, 19.5, 5.5] },
  { icon: 'french-fries', eyes: [11.5, 20.5, 18.5], mouth: [16, 24, 5.5] },
] as const;

export const eaterSize = [250, 226] as const;
export const eaterFoot = [125, 206] as const;

/**
 * `map` counts from 1 to the number of dishes. Another number finds no dish, and the destructuring
 * throws.
 */
export function eater(map: number, mood: 'happy' | 'giggle' | 'ouch'): string {
  const { icon, eyes, mouth } = dishes[map - 1]!;
  const unit = 5.4;
  const [left, right, high] = eyes;
  // Converts icon units to figure units. The point (16, 30) of the icon lands 18 above the ground,
  // in the middle. The hamburger's left eye at (11.5, 10) becomes (-24.3, -126). The icon's own
  // layer below uses the same numbers; if they differ, the face slides off the food.
  const at = (x: number, y: number) => [(x - 16) * unit, (y - 30) * unit - 18] as const;
  const eyesOf = [left, right].map((x, i) => {
    const [ex, ey] = at(x, high);
    if (mood === 'happy') return bigEye(ex, ey, 15);
    // Mirrors the second eye, so that the hurt eyes point at each other like > and <.
    const side = i ? -1 : 1;
    return (
      circle(ex, ey, 15, '#fff') +
      line6(
        mood === 'giggle'
          ? `M${ex - 9} ${ey + 4}Q${ex} ${ey - 10} ${ex + 9} ${ey + 4}`
          : `M${ex - 7 * side} ${ey - 7}L${ex + 5 * side} ${ey}L${ex - 7 * side} ${ey + 7}`,
      )
    );
  });
  const [mx, my] = at(mouth[0], mouth[1]);
  const half = mouth[2] * unit;
  // Used for `happy` and `ouch`. The tongue ends 1 above the bottom of the mouth. The four teeth
  // hang from the upper lip, each 0.3 half widths wide with gaps of 0.12.
  const open =
    path(
      `M${mx - half} ${my - 12}H${mx + half}Q${mx + half} ${my + 26} ${mx} ${my + 26}T${mx - half} ${my - 12}Z`,
      '#8E2418',
    ) +
    path(
      `M${mx - half * 0.55} ${my + 18}Q${mx} ${my + 2} ${mx + half * 0.55} ${my + 18}Q${mx} ${my + 32} ${mx - half * 0.55} ${my + 18}Z`,
      '#FF8C7C',
    ) +
    [-0.72, -0.3, 0.12, 0.54]
      .map((x) => path(`M${mx + x * half} ${my - 12}h${half * 0.3}l${-half * 0.15} 11Z`, '#fff'))
      .join('');
  // The closed smile for `giggle`, with cheeks 6 beyond the corners of the mouth.
  const shut =
    line(`M${mx - half * 0.8} ${my - 2}Q${mx} ${my + 22} ${mx + half * 0.8} ${my - 2}`, '#8E2418', 8) +
    circle(mx - half - 6, my - 4, 9, '#FF9A76') +
    circle(mx + half + 6, my - 4, 9, '#FF9A76');
  // The origin is the place where the hand grips, so the fork tilts around the hand.
  const fork = line('M0 30V-26M-10 -44V-30Q-10 -24 0 -24Q10 -24 10 -30V-44M0 -44V-26', '#8FA0B5', 6);
  // The hands cover the handle of the fork, and the food covers the inner ends of the arms. The
  // face must come last, or the icon would hide it.
  return paper(
    eaterSize,
    eaterFoot,
    1,
    [
      { body: line('M-30 -26V-6H-46M30 -26V-6H14', ink, 13) },
      { body: line('M-76 -70Q-98 -64 -100 -84M76 -70Q96 -52 100 -66', ink, 11) },
      { body: fork, x: -100, y: -88, turn: mood === 'giggle' ? 20 : -8 },
      { body: circle(-100, -86, 10, gold) + circle(100, -68, 10, gold) },
      { body: picture(icon), x: -16 * unit, y: -30 * unit - 18, scale: unit },
      { body: eyesOf.join('') + (mood === 'giggle' ? shut : open) },
    ],
    9,
  );
}
