/*
 * Draws the castle front and the rooms of the contest: a wall that repeats, gates, team banners, a
 * scene for each room, beads for the accounts and props to throw. Small builders return finished
 * SVG text, and the default export calls them with the colours, figures and things of each
 * picture. The gates share one arch, opening and path, so their outlines match. The props aren't
 * drawn here but picked from the pictures of `classpk`.
 */
import { beadOutline, circle, group, line, path, picture, place, rect, star, sticker, svg } from '../../draw';
import { friend } from '../../figures/bodies';
import { props } from '../../../protocol/contest/props';
import { tokens } from '../../tokens';
import thrown from '../classpk/classpk';

const { color } = tokens;
const stone = { face: '#C9C3D6', light: '#DEDAE8', edge: '#8F87A6', joint: '#B5ADC7' };

/** One piece of the castle wall. Copies can be laid side by side. */
const [pitch, row, wallHeight] = [148, 74, 716];
/**
 * Each row has one upright joint, at 111 or 37 in turn. These are 74 apart, half the pitch, so the
 * bricks are staggered. The level joints run 10 units past both sides and leave no gap between
 * copies.
 */
const bricks = Array.from({ length: 9 }, (_, i) => {
  const y = 150 + i * row;
  const x = i % 2 ? 37 : 111;
  return line(`M-10 ${y}H${pitch + 10}M${x} ${y}V${y + row}`, stone.joint, 5);
}).join('');
/**
 * The battlement is 88 wide and starts at 30, which leaves 60 between neighbours when copies stand
 * side by side. The wall is drawn over its foot from 46 down.
 */
const wall = svg(
  pitch,
  wallHeight,
  rect(30, 0, 88, 86, 12, stone.light) +
    rect(106, 6, 12, 56, 0, stone.edge, 'opacity=".35"') +
    rect(0, 46, pitch, wallHeight, 0, stone.face) +
    bricks +
    rect(0, 46, pitch, 22, 0, stone.light) +
    rect(0, 68, pitch, 10, 0, stone.edge, 'opacity=".5"'),
);

/**
 * A gate with its steps and the path in front. Positions count from the upper left of the arch. The path ends at the
 * edge of the screen.
 */
const opening = 'M34 536V196A158 154 0 0 1 350 196V536Z';
/**
 * Starts at 536, where the arch ends, and widens from 260 to 356 units towards the viewer.
 */
const way = path('M62 526H322L370 736H14Z', '#F7E3BC');
const arch = (fill: string) => path('M0 536V190A192 184 0 0 1 384 190V536Z', fill);
/**
 * Takes the colours of the steps from back to front, three at most, because there are only three
 * offsets. The steps start at 390, 460 and 500 and each covers the lower part of the one before.
 * The clip ends at 536, so 70, 40 and 36 units of them stay visible.
 */
const open = (frame: string, inside: string, steps: readonly string[]) =>
  svg(
    384,
    736,
    way +
      arch(frame) +
      `<clipPath id="o"><path d="${opening}"/></clipPath><g clip-path="url(#o)">${rect(0, 0, 384, 600, 0, inside)}` +
      steps.map((fill, i) => rect(0, 390 + [0, 70, 110][i]!, 384, 200, 0, fill)).join('') +
      '</g>',
  );
/**
 * Five lines divide the opening, 316 wide, into six planks: the first is at 34 + 52.7 = 86.7. The
 * lock is drawn outside the clipped group, over planks and bands.
 */
const closed = svg(
  384,
  736,
  way +
    arch(stone.light) +
    `<clipPath id="o"><path d="${opening}"/></clipPath><g clip-path="url(#o)">${rect(0, 0, 384, 600, 0, color.wood)}` +
    [1, 2, 3, 4, 5].map((n) => line(`M${34 + n * 52.7} 0V600`, color.woodEdge, 6)).join('') +
    rect(0, 190, 384, 26, 0, color.woodEdge) +
    rect(0, 440, 384, 26, 0, color.woodEdge) +
    '</g>' +
    group(picture('locked'), 122, 270, 4.4),
);

/**
 * Banners above a gate: one for each team, or a star if everybody plays alone. They have different shapes as well as
 * colours.
 */
const flags = [
  ['M0 0H50V66L25 92L0 66Z', '#2196F3', '#1565C0'],
  ['M0 0H50V67A25 25 0 0 1 0 67Z', '#F44336', '#A82417'],
  ['M0 0H50V92L25 70L0 92Z', '#3DBE7B', '#187446'],
  ['M0 0H50V86H0Z', '#A793EA', '#6C54B8'],
] as const;
const banners = (count: number) => {
  // Zero stands for everybody playing alone and takes only the fourth flag, which then gets the
  // star. With four teams the same flag appears without it.
  const shown = count ? flags.slice(0, count) : flags.slice(3);
  const step = shown.length > 2 ? 62 : 96;
  // From the left side of the first banner to the right side of the last. Two banners give 96 + 50
  // = 146 and four give 3 × 62 + 50 = 236. The picture adds 22 on each side for the ends of the
  // rod.
  const width = (shown.length - 1) * step + 50;
  return svg(
    width + 44,
    110,
    line(`M8 8H${width + 36}`, color.woodEdge, 10) +
      shown
        .map(([d, face, edge], i) => {
          const [x, y] = [22 + i * step, 8];
          const mark = count ? '' : group(star(color.gold, 6), x + 6, y + 18, 0.38);
          // The same shape in the darker colour, 6 units lower, shows as the lower edge of the
          // cloth.
          return group(path(d, edge), x, y + 6) + group(path(d, face), x, y) + mark;
        })
        .join(''),
  );
};

/** Returns the picture of a room: two players with a thing from the game between them. */
type Head = Parameters<typeof friend>[0];
/**
 * `thing` must be finished SVG text. The players leave 46 units between them, so the thing, 150
 * wide by default, overlaps both and is drawn last to stay in front. It is centred across the
 * picture, and `y` moves it down.
 */
const scene = (left: Head, right: Head, thing: string, { y = 0, size = 150 } = {}) =>
  svg(
    330,
    330,
    place(friend(left, { size: 118 }), 2, 112, 140) +
      place(friend(right, { size: 118 }), 188, 112, 140) +
      place(thing, (330 - size) / 2, y, size),
  );
const thing = (name: string) => sticker(name, { size: 120, rim: 1.8 });

/** A slime, as in the castle game. */
const slime = svg(
  140,
  130,
  path(
    'M12 118Q-2 92 20 62Q34 14 70 12Q108 14 120 62Q142 92 128 118Q70 132 12 118Z',
    '#fff',
    'stroke="#fff" stroke-width="12"',
  ) +
    path('M12 118Q-2 92 20 62Q34 14 70 12Q108 14 120 62Q142 92 128 118Q70 132 12 118Z', '#56C98A') +
    path('M14 112Q70 128 126 112Q122 118 128 118Q70 132 12 118Z', '#2C9A62') +
    circle(52, 66, 9, color.ink) +
    circle(88, 66, 9, color.ink) +
    line('M56 88Q70 102 84 88', color.ink, 6),
);

/** Two beads on a rod, with the signs of products and quotients. */
const signs = (() => {
  const [width, height] = [136, 66];
  const outline = beadOutline(width, height);
  // Draws one bead with its edge 7 units lower. A bead with its edge is 73 high, so the two at 14
  // and 88 don't quite touch.
  const one = (y: number, face: string, edge: string, light: string, sign: string) =>
    group(path(outline, edge), 12, y + 7) + group(path(outline, face) + line('M44 10H74', light, 5) + sign, 12, y);
  // Both rims are drawn before the rod and the beads, because a rim drawn later would cover the
  // neighbouring bead.
  const rim = [14, 88].map((y) => group(path(outline, '#fff', 'stroke="#fff" stroke-width="18"'), 12, y + 3)).join('');
  // Both signs are centred at (68, 36). After the shift by 12 they lie at 80, on the line of the
  // rod.
  const times = line('M57 25L79 47M79 25L57 47', color.ink, 9);
  const divided = line('M54 36H82', color.ink, 8) + circle(68, 22, 5.5, color.ink) + circle(68, 50, 5.5, color.ink);
  return svg(
    160,
    170,
    line('M80 8V162', '#fff', 30) +
      rim +
      line('M80 8V162', color.wood, 12) +
      one(14, color.gold, '#C97B06', '#FFE9A8', times) +
      one(88, '#8FCBF5', '#3F86BD', '#E3F3FE', divided),
  );
})();

/**
 * The edge ends at 55, within the height of 56. The shade on the lower half has fixed coordinates,
 * which fit only this outline of 104 by 50.
 */
const bead = (face: string, shade: string, edge: string, light: string) =>
  svg(
    104,
    56,
    group(path(beadOutline(104, 50), edge), 0, 5) +
      path(beadOutline(104, 50), face) +
      path('M3 26H101L78 49H26Z', shade) +
      line('M34 9H58', light, 5),
  );

/**
 * The first banner picture passes 0, not 1, because it is the one for playing alone. Props are
 * looked up by name but exported under their id.
 */
export default {
  wall,
  'gate-now': open(color.gold, '#FFF1CC', ['#FBE2A8', '#F2CF85', '#E6BC68']),
  gate: open(stone.light, '#EAE5FA', ['#DCD3F4', '#C7BBE9', '#B3A4DF']),
  'gate-closed': closed,
  'banners-1': banners(0),
  'banners-2': banners(2),
  'banners-3': banners(3),
  'banners-4': banners(4),
  'room-sprint': scene('rabbit-face', 'fox', thing('running-shoe')),
  'room-level': scene('koala', 'hamster', thing('snow-capped-mountain'), { size: 170 }),
  'room-products': scene('hamster', 'frog', signs, { size: 134 }),
  'room-again': scene('panda', 'bear', thing('knot'), { y: 120, size: 120 }),
  'room-boat': scene('frog', 'cat-face', thing('sailboat'), { size: 170 }),
  'room-relay': scene('lion', 'mouse-face', thing('chequered-flag')),
  'room-castle': scene('polar-bear', 'pig-face', slime),
  'room-light': scene('cat-face', 'panda', thing('rose')),
  'room-lightTeams': scene('lion', 'polar-bear', thing('trophy')),
  'room-tower': scene('bear', 'rabbit-face', thing('brick')),
  'room-virus': scene('frog', 'koala', thing('soap')),
  'room-teamWatch': scene('fox', 'lion', thing('balloon')),
  'room-pK': scene('mouse-face', 'hamster', thing('circus-tent'), { size: 170 }),
  'room-bigStomachKing': scene('pig-face', 'bear', thing('crown')),
  'room-ski': scene('polar-bear', 'fox', thing('skis')),
  'room-findFriendView': scene('cat-face', 'frog', thing('tropical-fish')),
  'room-link': scene('rabbit-face', 'panda', thing('prayer-beads')),
  /** Beads for the four accounts, from points to golden beads. */
  'account-1': bead('#8FCBF5', '#79BCEB', '#3F86BD', '#E3F3FE'),
  'account-2': bead('#D98A4E', '#C97B41', '#8F4F20', '#F3C39C'),
  'account-3': bead('#D5DEE8', '#C1CCD9', '#7F90A6', '#FFFFFF'),
  'account-4': bead('#FFC533', '#FBB117', '#D98A0B', '#FFE9A8'),
  /**
   * Props that players throw at each other, as they look in the game. If a picture is missing, the code doesn't
   * compile.
   */
  ...Object.fromEntries(props.filter(({ name }) => name in thrown).map(({ id, name }) => [`prop-${id}`, thrown[name]])),
};
