// Shared drawings for the large scenes, so that they have one style: flat shapes, light from above and cool shades.
// Parameters change the details. Unless stated otherwise, things stand on (0, 0), and `put` moves them to their place.
// Only used by the art build.
import { circle, line, path, rect } from '../../../draw';

/**
 * A tuple, so that taking it apart gives two plain numbers. Lists without this type, such as the
 * windows of the farmhouse, need a `!` after each coordinate.
 */
export type Point = readonly [x: number, y: number];

/**
 * Besides eyes and outlines, this is the colour that `dark` mixes in and that `shadow` uses. The
 * glasses in `head` and the anchor in the harbour have the same value written inside a string, so
 * they do not follow a change here.
 */
export const ink = '#1B3350';

/**
 * Mixes red, green and blue separately; `by` runs from 0 (only `color`) to 1 (only `other`). With
 * '#FFFFFF', `ink` and 0.25, red is 255 - 228 * 0.25 = 198, and the result is '#c6ccd3'. Both
 * colours need a hash and six digits, because the pairs are read at fixed positions; a name or a
 * short form gives NaN. The padding keeps channels below 16 two digits long.
 */
const mix = (color: string, other: string, by: number): string =>
  `#${[1, 3, 5]
    .map((at) => {
      const [a, b] = [color, other].map((one) => parseInt(one.slice(at, at + 2), 16)) as [number, number];
      return Math.round(a + (b - a) * by)
        .toString(16)
        .padStart(2, '0');
    })
    .join('')}`;

/** Returns the colour as it looks in the shade. */
export const dark = (color: string, by = 0.18) => mix(color, ink, by);
/**
 * Mixes in a warm cream and not white, so even white changes: '#FFFFFF' becomes '#fffcf3'.
 */
export const light = (color: string, by = 0.35) => mix(color, '#FFF6DC', by);

/**
 * The three changes work around the drawing's own (0, 0), before it is moved to its place.
 */
export interface Put {
  /**
   * Also scales the width of lines, since it applies to the whole group.
   */
  scale?: number;
  /**
   * Mirrors at x = 0. A drawing that is not centred there ends up on the other side of its point.
   */
  flip?: boolean;
  /**
   * In degrees, clockwise.
   */
  turn?: number;
}
/**
 * SVG applies the list from right to left: the body is scaled and mirrored, then turned, then
 * moved. So `x` and `y` are never scaled, and `turn` has the same direction with or without
 * `flip`. Parts that would change nothing are left out. Calls can be nested, and then the outer
 * scale also applies to the inner position.
 */
export const put = (body: string, x: number, y: number, { scale = 1, flip = false, turn = 0 }: Put = {}) =>
  `<g transform="translate(${x} ${y})${turn ? ` rotate(${turn})` : ''}${flip || scale !== 1 ? ` scale(${flip ? -scale : scale} ${scale})` : ''}">${body}</g>`;

/**
 * `more` holds extra attributes and brings its own space only when it is not empty. All values are
 * inserted without escaping.
 */
export const oval = (x: number, y: number, rx: number, ry: number, fill: string, more = '') =>
  `<ellipse cx="${x}" cy="${y}" rx="${rx}" ry="${ry}" fill="${fill}"${more && ` ${more}`}/>`;
/**
 * Adds the M at the start and the Z at the end, so `points` must contain neither of them there.
 * Other path commands such as L, H and Q may be used between the points.
 */
export const poly = (points: string, fill: string, more = '') => path(`M${points}Z`, fill, more);
/**
 * `i` starts at 0. A count of 0 or less draws nothing, which `house` uses for low walls.
 */
export const row = (count: number, draw: (i: number) => string) =>
  Array.from({ length: count }, (_, i) => draw(i)).join('');
/** Returns a round thing whose lower right side is in the shade. */
export const ball = (x: number, y: number, r: number, fill: string) =>
  circle(x, y, r, dark(fill)) + circle(x - r * 0.12, y - r * 0.14, r * 0.86, fill);
/** Returns the shadow of a thing that stands on the ground. */
export const shadow = (x: number, y: number, wide: number, more = 0.16) =>
  oval(x, y, wide / 2, Math.max(5, wide / 14), ink, `opacity="${more}"`);

/**
 * A new style needs an entry in `front`, or the code does not compile. `behind` has a default
 * case, so nothing reminds you to add hair there.
 */
type Hair = 'short' | 'bob' | 'tails' | 'bun' | 'long' | 'curly' | 'none';
/**
 * `person` hands the whole object to `head`, and each of them reads the fields it needs and sets
 * its own defaults.
 */
export interface Who {
  /**
   * The default is written in both `person` and `head`; the two must agree, or hands and face will
   * differ.
   */
  skin?: string;
  /**
   * Seen from behind, this colour fills the whole head, except with the style 'none'.
   */
  hair?: string;
  style?: Hair;
  /**
   * Also colours the sleeves, a little darker so that they stand out from the body.
   */
  top?: string;
  /**
   * Not used when there is a skirt; the legs then have the colour of the skin.
   */
  legs?: string;
  skirt?: string;
  /**
   * Left out when the person is seen from behind.
   */
  apron?: string;
  /**
   * Drawn over the neck and the lower edge of the head, from both sides.
   */
  scarf?: string;
  shoes?: string;
  /** Positions of the hands. */
  left?: Point;
  /**
   * Left and right are those of the viewer. Without a position, the hand hangs beside the hip.
   */
  right?: Point;
  /** Additional height. Adults are taller, but not larger in every direction. */
  tall?: number;
  /**
   * Moves the face sideways: -1 looks to the left, 1 to the right. It has no effect from behind.
   */
  look?: number;
  /**
   * 'oh' is drawn for everything that is neither 'smile' nor 'open'.
   */
  mouth?: 'smile' | 'open' | 'oh';
  /** Whether the person is seen from behind. */
  away?: boolean;
  /** Drawn on the head, which has its middle at (0, 0) and a radius of 35. */
  hat?: string;
  glasses?: boolean;
  /**
   * The colour of the beard. It is drawn before the mouth, which therefore stays visible on it.
   */
  beard?: string;
}

/**
 * The hair over the forehead, in the coordinates of the head. The shapes reach a little beyond the
 * radius of 35, so that no skin shows along the top.
 */
const front: Record<Hair, string> = {
  short: 'M-36 4Q-42 -40 0 -41Q42 -40 36 4Q31 -12 22 -18Q2 -10 -16 -20Q-31 -14 -36 4Z',
  bob: 'M-37 8Q-44 -41 0 -42Q44 -41 37 8Q32 -8 25 -15H-25Q-32 -8 -37 8Z',
  tails: 'M-36 4Q-42 -41 0 -41Q42 -41 36 4Q26 -14 0 -27Q-26 -14 -36 4Z',
  bun: 'M-36 2Q-42 -41 0 -41Q42 -41 36 2Q20 -24 -8 -24Q-30 -18 -36 2Z',
  long: 'M-37 8Q-44 -42 0 -42Q44 -42 37 8Q30 -16 10 -26Q-20 -20 -37 8Z',
  curly:
    'M-36 4Q-46 -2 -42 -14Q-44 -28 -30 -32Q-24 -46 -8 -42Q6 -50 18 -41Q34 -40 36 -26Q46 -16 40 -6Q40 2 36 4Q32 -8 24 -14Q14 -8 2 -16Q-10 -8 -20 -16Q-32 -10 -36 4Z',
  none: '',
};
/**
 * The hair that is drawn before the head, so that only what sticks out can be seen. It is darker
 * than the hair in front.
 */
const behind = (style: Hair, hair: string): string => {
  switch (style) {
    case 'bob':
      return path('M-40 -4Q-46 36 -30 38H30Q46 36 40 -4Z', dark(hair));
    case 'long':
      return path('M-40 -8Q-46 60 -34 66H34Q46 60 40 -8Z', dark(hair));
    // Each tail is turned around its own middle, which is why the centre is repeated in the
    // rotation. Change both when a tail moves.
    case 'tails':
      return (
        oval(-47, 8, 13, 26, dark(hair), 'transform="rotate(14 -47 8)"') +
        oval(47, 8, 13, 26, dark(hair), 'transform="rotate(-14 47 8)"')
      );
    case 'bun':
      return circle(4, -45, 17, dark(hair));
    // 'short', 'curly' and 'none' show nothing behind the head.
    default:
      return '';
  }
};

/**
 * Draws around the middle of the head. `person` moves the result to 38 above the neck.
 */
export function head({
  skin = '#FFD3AC',
  hair = '#5B3A29',
  style = 'short',
  look = 0,
  mouth = 'smile',
  away,
  hat = '',
  glasses,
  beard,
}: Who): string {
  // From behind, the face, beard and glasses are left out. The skull gets the colour of the hair,
  // and long hair or a bob is drawn over it, because it is now nearest to the viewer. Tails get a
  // parting, and the hat still comes last.
  if (away)
    return (
      behind(style, hair) +
      circle(-34, 4, 8, dark(skin, 0.1)) +
      circle(34, 4, 8, dark(skin, 0.1)) +
      circle(0, 0, 36, style === 'none' ? skin : hair) +
      (style === 'bob' || style === 'long'
        ? path(
            `M-38 -4Q-44 ${style === 'long' ? 60 : 34} -28 ${style === 'long' ? 64 : 36}H28Q44 ${style === 'long' ? 60 : 34} 38 -4Z`,
            hair,
          )
        : '') +
      (style === 'tails' ? line('M0 -34V34', dark(hair, 0.3), 4) : '') +
      hat
    );
  // Cheeks, eyes, glasses and mouth share this shift, while the skull, ears and beard stay. With
  // `look` = 1 the eyes move from -12 and 12 to -5 and 19.
  const face = look * 7;
  // The order matters: ears lie under the skull, the hair in front covers the top of the face, and
  // the hat covers the hair.
  return (
    behind(style, hair) +
    circle(-34, 5, 8, dark(skin, 0.1)) +
    circle(34, 5, 8, dark(skin, 0.1)) +
    circle(0, 0, 35, skin) +
    (beard ? path('M-34 8Q-34 46 0 48Q34 46 34 8Q24 20 12 14Q0 10 -12 14Q-24 20 -34 8Z', beard) : '') +
    oval(-20 + face, 13, 7, 5, '#FF9C86', 'opacity=".6"') +
    oval(20 + face, 13, 7, 5, '#FF9C86', 'opacity=".6"') +
    circle(-12 + face, 3, 4, ink) +
    circle(12 + face, 3, 4, ink) +
    (glasses
      ? circle(-12 + face, 3, 10, 'none" stroke="#1B3350" stroke-width="3') +
        circle(12 + face, 3, 10, 'none" stroke="#1B3350" stroke-width="3')
      : '') +
    (mouth === 'smile'
      ? line(`M${-8 + face} 16Q${face} 24 ${8 + face} 16`, '#A5402D', 3.5)
      : mouth === 'open'
        ? path(`M${-9 + face} 15H${9 + face}Q${7 + face} 27 ${face} 27Q${-7 + face} 27 ${-9 + face} 15Z`, '#A5402D')
        : oval(face, 19, 5, 6, '#A5402D')) +
    path(front[style], hair) +
    hat
  );
}

/** Returns a standing person, at least 210 pixels high. */
export function person(who: Who): string {
  const {
    skin = '#FFD3AC',
    top = '#F4523F',
    legs = '#3B5B8C',
    skirt,
    apron,
    scarf,
    shoes = '#5B3A29',
    tall = 1,
    away,
  } = who;
  // The shoes stand on the ground at 0, so all heights above it are negative.
  const hip = -56 * tall;
  // The body takes only 70% of the additional height, and the head none. With `tall` = 1.15 the
  // hip is at -64.4, the body is 66 * 1.105 = 72.9 long, and the neck is at -137.3; with 1 it is
  // at -122.
  const neck = hip - 66 * (1 + (tall - 1) * 0.7);
  // Read apart from the other fields because the default positions need `hip`.
  const { left = [-40, hip - 2], right = [40, hip - 2] } = who;
  // `side` is -1 for the left arm and 1 for the right. The hand is drawn after the sleeve and
  // covers its end.
  const arm = ([x, y]: Point, side: number) => {
    // The shoulder, which follows the neck when the person is taller.
    const [sx, sy] = [side * 22, neck + 15];
    // Pushes the middle of the curve outwards, and more so when the hand is far above or below the
    // shoulder. For a right hand at (40, -58) and a shoulder at (22, -107) this is 10 + 49 * 0.12
    // = 15.9.
    const bend = side * (10 + Math.abs(y - sy) * 0.12);
    return (
      line(`M${sx} ${sy}Q${(sx + x) / 2 + bend} ${(sy + y) / 2 + 6} ${x} ${y}`, dark(top, 0.1), 17) +
      circle(x, y, 10, skin)
    );
  };
  // Only the height follows `tall`; the width stays 62. The skirt and then the apron lie over the
  // lower edge of the body.
  const body =
    path(
      `M-22 ${neck}Q0 ${neck - 9} 22 ${neck}Q31 ${neck + 8} 31 ${hip}Q0 ${hip + 11} -31 ${hip}Q-31 ${neck + 8} -22 ${neck}Z`,
      top,
    ) +
    (skirt ? path(`M-29 ${hip - 12}H29L43 ${hip + 26}Q0 ${hip + 38} -43 ${hip + 26}Z`, skirt) : '') +
    (apron && !away
      ? path(`M-15 ${neck + 14}H15L26 ${hip - 22}L28 ${hip + 20}Q0 ${hip + 28} -28 ${hip + 20}L-26 ${hip - 22}Z`, apron)
      : '');
  // The arms come last in a front view, so that hands can lie over the apron and scarf. From
  // behind they come before the body, which then hides hands held in front. The shoes cover the
  // ends of the legs at -10.
  return (
    line(`M-13 ${hip}V-10M13 ${hip}V-10`, skirt ? skin : legs, 19) +
    oval(-16, -5, 15, 8, shoes) +
    oval(16, -5, 15, 8, shoes) +
    (away ? arm(left, -1) + arm(right, 1) : '') +
    body +
    rect(-9, neck - 12, 18, 16, 6, dark(skin, 0.12)) +
    put(head(who), 0, neck - 38) +
    (scarf
      ? path(`M-26 ${neck - 10}Q0 ${neck + 8} 26 ${neck - 10}L28 ${neck + 5}Q0 ${neck + 22} -28 ${neck + 5}Z`, scarf) +
        rect(8, neck + 4, 15, 36, 5, dark(scarf, 0.1))
      : '') +
    (away ? '' : arm(left, -1) + arm(right, 1))
  );
}

/** Hats for a person's head. */
export const hats = {
  // The rim is drawn over the lower edge of the hat and is lighter than it.
  woolly: (color: string, bobble = '#FFFFFF') =>
    path('M-38 -8Q-42 -48 0 -49Q42 -48 38 -8Z', color) +
    rect(-41, -19, 82, 15, 7, light(color)) +
    circle(0, -52, 11, bobble),
  // `side` is 1 for a peak on the right and -1 for the left. It multiplies each x of the peak,
  // which runs from -8 to 58 or from 8 to -58. Choose it to match `look`.
  cap: (color: string, side = 1) =>
    path('M-37 -10Q-40 -46 0 -46Q40 -46 37 -10Z', color) +
    path(`M${side * -8} -18H${side * 58}Q${side * 58} -6 ${side * 44} -6H${side * -8}Z`, dark(color, 0.25)),
  // The brim comes first, so that the crown and its band seem to rise out of it.
  straw: (band: string) =>
    oval(0, -18, 58, 12, '#E9BE62') +
    path('M-32 -18Q-32 -52 0 -52Q32 -52 32 -18Z', '#F6D27C') +
    path('M-32 -30H32V-17Q0 -10 -32 -17Z', band),
  // The last rectangle closes the gaps between the three circles and covers the band down to -30.
  chef: () =>
    rect(-28, -44, 56, 28, 6, '#E8EDF3') +
    circle(-20, -54, 18, '#FFFFFF') +
    circle(20, -54, 18, '#FFFFFF') +
    circle(0, -62, 21, '#FFFFFF') +
    rect(-24, -52, 48, 22, 0, '#FFFFFF'),
};

/** Returns a sitting cat, 110 pixels high. */
export const cat = (fur: string, { chest = '#FFFFFF', away = false } = {}) =>
  line('M30 -10Q66 -10 58 -46', dark(fur), 13) +
  path('M-32 0Q-40 -62 0 -66Q40 -62 34 0Z', fur) +
  (away ? '' : path('M-13 0Q-18 -44 0 -46Q18 -44 13 0Z', chest)) +
  path('M-33 -66L-35 -112L-10 -96H10L35 -112L33 -66Z', fur) +
  oval(0, -74, 37, 30, fur) +
  (away
    ? ''
    : circle(-14, -78, 4.5, ink) +
      circle(14, -78, 4.5, ink) +
      path('M-5 -68H5L0 -62Z', '#F08A7A') +
      line('M-10 -59Q-5 -53 0 -60Q5 -53 10 -59', ink, 2.8) +
      line('M-28 -70L-48 -74M-28 -64L-48 -62M28 -70L48 -74M28 -64L48 -62', dark(fur, 0.4), 2.5));

/** Returns a standing bird that looks to the left, 60 pixels long. */
export const bird = (body: string, { wing = dark(body), beak = '#F6A623', belly = '#FFFFFF', flip = false } = {}) =>
  put(
    line('M-4 -10V0M8 -10V0', '#D9822B', 3.5) +
      path('M14 -24L44 -34L36 -16Z', wing) +
      path('M-27 -36Q-27 -54 -10 -54Q6 -52 12 -38Q30 -32 30 -20Q22 -6 2 -6Q-20 -8 -27 -36Z', body) +
      path('M-24 -28Q-18 -8 4 -7Q-4 -24 -24 -28Z', belly) +
      path('M-2 -34Q24 -36 30 -20Q10 -12 -2 -34Z', wing) +
      path('M-26 -44L-40 -38L-25 -34Z', beak) +
      circle(-14, -43, 3.5, ink),
    0,
    0,
    { flip },
  );

/** Returns a flying gull. */
export const gull = (size = 1) =>
  put(
    path('M-46 -16Q-22 -34 0 0Q22 -34 46 -16Q24 -18 4 10Q0 14 -4 10Q-24 -18 -46 -16Z', '#FFFFFF') +
      path('M-46 -16Q-36 -26 -26 -23Q-32 -17 -46 -16ZM46 -16Q36 -26 26 -23Q32 -17 46 -16Z', '#54657C'),
    0,
    0,
    { scale: size },
  );

interface FishLook {
  /**
   * Used for the tail and for both fins.
   */
  fin?: string;
  stripe?: string;
  /**
   * The left edges are 20 apart and the right ones 18, so each stripe is 2 narrower than the one
   * before: 9, 7, 5. After the fifth no width is left.
   */
  stripes?: number;
  /**
   * Multiplies only the horizontal positions. The height stays the same, and so does the eye,
   * which remains round.
   */
  long?: number;
  flip?: boolean;
}
/** Returns a fish that looks to the left, 100 pixels long, drawn around its middle. */
export const fish = (
  color: string,
  { fin = dark(color), stripe = '#FFFFFF', stripes = 0, long = 1, flip = false }: FishLook = {},
) =>
  put(
    path(`M${30 * long} 0L${62 * long} -26Q${54 * long} 0 ${62 * long} 26Z`, fin) +
      path(`M${-14 * long} -22Q${6 * long} -44 ${26 * long} -14Z`, fin) +
      path(
        `M${-50 * long} 2Q${-30 * long} -32 ${4 * long} -28Q${30 * long} -22 ${42 * long} 0Q${30 * long} 22 ${4 * long} 27Q${-30 * long} 28 ${-50 * long} 2Z`,
        color,
      ) +
      row(stripes, (i) =>
        path(
          `M${(-12 + i * 20) * long} -28Q${(-4 + i * 20) * long} 0 ${(-12 + i * 20) * long} 28H${(-3 + i * 18) * long}Q${(5 + i * 18) * long} 0 ${(-3 + i * 18) * long} -28Z`,
          stripe,
        ),
      ) +
      path(`M${-2 * long} 4Q${18 * long} 4 ${14 * long} 18Q${2 * long} 18 ${-2 * long} 4Z`, fin) +
      circle(-30 * long, -5, 6.5, '#FFFFFF') +
      circle(-31 * long, -5, 3.8, ink),
    0,
    0,
    { flip },
  );

/**
 * The dark rectangle at the back shows between and around the two planks. With `high` = 50 each
 * plank is 25 - 8 = 17 high, so a crate has to be higher than 16.
 */
export const crate = (wide: number, high: number, wood = '#D59A5B') =>
  rect(-wide / 2, -high, wide, high, 5, dark(wood, 0.35)) +
  row(2, (i) => rect(-wide / 2, -high + 4 + i * (high / 2), wide, high / 2 - 8, 4, wood)) +
  rect(-wide / 2, -high, 13, high, 4, light(wood, 0.2)) +
  rect(wide / 2 - 13, -high, 13, high, 4, dark(wood, 0.12));

/**
 * The hoops are a little wider than the wood, and the oval on top hides the straight upper edge.
 */
export const barrel = (wood = '#B9783F') =>
  path('M-36 -92Q-50 -46 -36 0H36Q50 -46 36 -92Z', wood) +
  path('M10 -92Q20 -46 10 0H36Q50 -46 36 -92Z', dark(wood, 0.16)) +
  path('M-42 -74H42L43 -62H-43ZM-43 -28H43L41 -16H-41Z', '#5E6C80') +
  oval(0, -92, 36, 8, light(wood));

/**
 * Only the width can change. The foot is 0.72 of `wide`, the rim sticks out 5 on each side, and
 * its top is at -50.
 */
export const pot = (color = '#D9734E', wide = 50) =>
  path(`M${-wide / 2} -44H${wide / 2}L${wide * 0.36} 0H${-wide * 0.36}Z`, color) +
  rect(-wide / 2 - 5, -50, wide + 10, 15, 4, dark(color, 0.12));

/** Returns leaves that grow from one root. */
export const leaves = (count: number, long: number, color: string, spread = 130) =>
  row(count, (i) => {
    // Spreads the leaves evenly around the upright: five leaves with the default spread stand at
    // -65, -32.5, 0, 32.5 and 65 degrees. The maximum avoids a division by zero for a single leaf,
    // which would turn it by NaN; it now stands upright.
    const turn = (i - (count - 1) / 2) * (spread / Math.max(1, count - 1));
    // The leaf points straight up from (0, 0), because the rotation turns it around that point.
    return path(
      `M0 0Q${-long * 0.2} ${-long * 0.5} 0 ${-long}Q${long * 0.2} ${-long * 0.5} 0 0Z`,
      i % 2 ? dark(color, 0.15) : color,
      `transform="rotate(${turn})"`,
    );
  });

/** Returns a flower with its stalk. */
export const flower = (high: number, color: string, middle = '#FFD45C', r = 11) =>
  line(`M0 0V${-high}`, '#4F9A4A', 5) +
  path(`M0 ${-high * 0.3}Q20 ${-high * 0.34} 22 ${-high * 0.6}Q2 ${-high * 0.56} 0 ${-high * 0.3}Z`, '#5DAF55') +
  row(6, (i) => oval(0, -high - r, r * 0.62, r, color, `transform="rotate(${i * 60} 0 ${-high})"`)) +
  circle(0, -high, r * 0.62, middle);

/**
 * All measures follow from `wide`, which is the width on the ground; the sides bulge beyond it.
 * The second path has only strokes, as light on the leaves.
 */
export const bush = (wide: number, color: string) =>
  path(
    `M${-wide / 2} 0Q${-wide * 0.58} ${-wide * 0.28} ${-wide * 0.3} ${-wide * 0.3}Q${-wide * 0.2} ${-wide * 0.52} ${wide * 0.04} ${-wide * 0.44}Q${wide * 0.3} ${-wide * 0.5} ${wide * 0.34} ${-wide * 0.26}Q${wide * 0.6} ${-wide * 0.22} ${wide / 2} 0Z`,
    color,
  ) +
  path(
    `M${-wide * 0.3} ${-wide * 0.12}Q${-wide * 0.16} ${-wide * 0.26} 0 ${-wide * 0.16}M${wide * 0.1} ${-wide * 0.26}Q${wide * 0.22} ${-wide * 0.34} ${wide * 0.3} ${-wide * 0.2}`,
    'none',
    `stroke="${light(color)}" stroke-width="6" stroke-linecap="round"`,
  );

/**
 * Two bushes form the crown, and the lower one hides much of the trunk. With `high` = 100 they are
 * 74 and 50 wide and start at -36 and -66, the upper one 4 to the left.
 */
export const tree = (high: number, color: string, trunk = '#8A5A36') =>
  path(`M-11 0L-7 ${-high * 0.6}H7L11 0Z`, trunk) +
  put(bush(high * 0.74, color), 0, -high * 0.36) +
  put(bush(high * 0.5, light(color, 0.16)), -high * 0.04, -high * 0.66);

/** Returns a fir tree, optionally with snow on each level of branches. */
export const fir = (high: number, color: string, snow = false) =>
  rect(-high * 0.05, -high * 0.14, high * 0.1, high * 0.14, 3, '#7A5236') +
  row(3, (i) => {
    // With `high` = 100 the levels run from -10 to -50, -35 to -75 and -60 to -100, with half
    // widths of 30, 23.5 and 17. They are drawn from the bottom up, so each overlaps the one below
    // by 15, and the last point reaches exactly `high`.
    const [top, bottom, half] = [-high * (0.5 + i * 0.25), -high * (0.1 + i * 0.25), high * (0.3 - i * 0.065)];
    return (
      poly(
        `0 ${top}L${half} ${bottom}Q0 ${bottom + high * 0.05} ${-half} ${bottom}`,
        i % 2 ? light(color, 0.08) : color,
      ) +
      poly(
        `0 ${top}L${half} ${bottom}Q${half * 0.5} ${bottom + high * 0.035} ${half * 0.2} ${bottom + high * 0.025}`,
        dark(color, 0.16),
      ) +
      (snow
        ? path(
            `M0 ${top - 3}L${half * 0.6} ${top + (bottom - top) * 0.6}Q${half * 0.3} ${top + (bottom - top) * 0.46} ${half * 0.1} ${top + (bottom - top) * 0.64}Q${-half * 0.2} ${top + (bottom - top) * 0.5} ${-half * 0.6} ${top + (bottom - top) * 0.6}Z`,
            '#FFFFFF',
          )
        : '')
    );
  });

interface Pane {
  glass?: string;
  /**
   * Also the colour of the bars.
   */
  frame?: string;
  /**
   * A colour. Shutters appear only if it is given, and the same goes for `sill`.
   */
  shutters?: string;
  /**
   * The number of upright bars, spread evenly over the width. 0 gives none.
   */
  across?: number;
  /**
   * The number of level bars, spread evenly over the height.
   */
  down?: number;
  sill?: string;
}
/** Returns a window. (x, y) is its upper left corner. */
export const pane = (
  x: number,
  y: number,
  wide: number,
  high: number,
  { glass = '#A9DCF5', frame = '#FFFFFF', shutters, across = 1, down = 1, sill }: Pane = {},
) => {
  // Frames stay at 4 up to a width of 50 and grow after that. A pane 17 wide keeps 17 - 2 * 4 = 9
  // of glass.
  const thick = Math.max(4, wide * 0.08);
  // Shutters lie outside the given width: each needs 0.46 of it and a gap of 3, so with `wide` =
  // 100 they take 49 on both sides. The bars come after the reflection on the glass, so that it
  // seems to lie behind them.
  return (
    (shutters
      ? [x - wide * 0.46 - 3, x + wide + 3]
          .map(
            (at) =>
              rect(at, y - 2, wide * 0.46, high + 4, 3, shutters) +
              row(4, (i) =>
                rect(at + 5, y + 6 + (i * (high - 6)) / 4, wide * 0.46 - 10, high / 12, 1, dark(shutters, 0.25)),
              ),
          )
          .join('')
      : '') +
    rect(x, y, wide, high, 4, frame) +
    rect(x + thick, y + thick, wide - 2 * thick, high - 2 * thick, 2, glass) +
    poly(
      `${x + thick} ${y + high * 0.6}L${x + wide * 0.62} ${y + thick}H${x + wide * 0.36}L${x + thick} ${y + high * 0.34}`,
      light(glass, 0.5),
    ) +
    row(across, (i) => rect(x + ((i + 1) * wide) / (across + 1) - thick / 3, y, (thick * 2) / 3, high, 0, frame)) +
    row(down, (i) => rect(x, y + ((i + 1) * high) / (down + 1) - thick / 3, wide, (thick * 2) / 3, 0, frame)) +
    (sill ? rect(x - 6, y + high - 2, wide + 12, Math.max(7, high * 0.08), 3, sill) : '')
  );
};

/** Returns small flags on a string that sags between two points. */
export const bunting = (
  [x1, y1]: Point,
  [x2, y2]: Point,
  sag: number,
  colors: readonly (string | undefined)[],
  size = 34,
  string = '#8A6A45',
) => {
  // The point on the string at `t`, from 0 to 1. The curve's control point is 2 * `sag` below the
  // middle, which lowers the string by 4 * `sag` * t * (1 - t), exactly the term used here.
  // Halfway this is `sag` itself. If one formula changes, the other has to follow, or the flags
  // leave the string.
  const on = (t: number) => [x1 + (x2 - x1) * t, y1 + (y2 - y1) * t + 4 * sag * t * (1 - t)] as const;
  return (
    line(`M${x1} ${y1}Q${(x1 + x2) / 2} ${(y1 + y2) / 2 + 2 * sag} ${x2} ${y2}`, string, 4) +
    colors
      .map((color, i) => {
        // Half a step keeps the flags away from the ends. The place depends on the index alone, so
        // an undefined colour leaves an empty space. In the harbour the fourth of seven flags has
        // t = 0.5 and hangs at (686, 58).
        const [x, y] = on((i + 0.5) / colors.length);
        return color ? poly(`${x - size / 2} ${y}H${x + size / 2}L${x} ${y + size * 1.15}`, color) : '';
      })
      .join('')
  );
};

export const clockFace = (r: number, hour: number, minute: number, rim = '#C98A4B') => {
  // Drawn pointing to 12 and then turned clockwise around the middle of the clock.
  const hand = (turn: number, long: number, thick: number) =>
    line(`M0 0V${-long}`, ink, thick, `transform="rotate(${turn})"`);
  // The hour hand moves on by half a degree each minute: at 3:30 it is at 90 + 15 = 105 degrees
  // and the minute hand at 180. Hours above 12 simply go round again. Every third mark is longer,
  // and the red circle covers the ends of the hands.
  return (
    circle(0, 0, r, rim) +
    circle(0, 0, r * 0.82, '#FFFDF6') +
    row(12, (i) =>
      rect(-r * 0.03, -r * 0.74, r * 0.06, r * (i % 3 ? 0.08 : 0.15), 0, '#8593A6', `transform="rotate(${i * 30})"`),
    ) +
    hand(hour * 30 + minute / 2, r * 0.42, r * 0.17) +
    hand(minute * 6, r * 0.64, r * 0.12) +
    circle(0, 0, r * 0.09, '#F4523F')
  );
};

/** Returns a row of standing books with these widths, heights and colours. */
export const books = (all: readonly (readonly [wide: number, high: number, color: string])[]) => {
  // The left edge of the next book. It changes while the list is mapped, so the books have to be
  // drawn in order.
  let x = 0;
  return all
    .map(([wide, high, color]) => {
      // Made before `x` moves on, because the strings take its present value. The two bands are 6
      // narrower than the book.
      const drawn =
        rect(x, -high, wide, high, 3, color) +
        rect(x + 3, -high + 10, wide - 6, 6, 0, light(color, 0.6)) +
        rect(x + 3, -17, wide - 6, 5, 0, light(color, 0.6));
      // Leaves a gap of 1: books 20 and 15 wide start at 0 and 21.
      x += wide + 1;
      return drawn;
    })
    .join('');
};

/** Returns steam or smoke that rises from (0, 0). `lean` moves it sideways. */
export const smoke = (high: number, lean: number, color = '#FFFFFF', opacity = 0.85) =>
  `<g opacity="${opacity}">${row(4, (i) => circle((lean * (i + 0.5) ** 1.5) / 8, (-high * (i + 0.4)) / 4, high * (0.09 + i * 0.035), color))}</g>`;
