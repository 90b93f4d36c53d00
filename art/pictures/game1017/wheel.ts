/*
 * Builds the pictures of a big wheel at a fair: the wheel with its lamps off and on, cabins,
 * passengers, hanging lamps and confetti. `at` places points on a circle, and `wheel` uses it for
 * spokes and lamps alike. A cabin is split into `window` and `door`, which share the size W by H
 * so that they fit together again.
 */
import { beadOutline, circle, group, line, path, rect, sticker, svg } from '../../draw';
import { feelingFriend } from '../../figures/bodies';
import { feeling, inRow } from '../../figures/faces';

/**
 * Radius of the rim. The 20 units added on each side leave room for half the white ring (13) and
 * for the lamps (12).
 */
const R = 172;
const side = 2 * R + 40;
const middle = side / 2;
/**
 * Gives point `i` of `of` equal steps as "x y", ready for a path. Step 0 lies on the right and the
 * steps run clockwise, because y grows downwards: at(0, 172) is "364.0 192.0".
 */
const at = (i: number, r: number, of = 8) => {
  const angle = (i / of) * 2 * Math.PI;
  return [middle + r * Math.cos(angle), middle + r * Math.sin(angle)].map((one) => one.toFixed(1)).join(' ');
};

/** Returns the rim and spokes of the big wheel, with its lamps on or off. */
const wheel = (shines: boolean) => {
  const spokes = Array.from({ length: 8 }, (_, i) => `M${middle} ${middle}L${at(i, R)}`).join('');
  // Of the 24 lamps every third one sits at the end of a spoke, since 24 / 8 = 3.
  const lamps = Array.from({ length: 24 }, (_, i) => {
    // `at` returns text, so it is split into numbers again for `circle`.
    const [x, y] = at(i, R, 24).split(' ').map(Number);
    return shines ? circle(x!, y!, 12, '#fff') + circle(x!, y!, 8, '#FFD034') : circle(x!, y!, 6, '#8A6410');
  }).join('');
  const ring = (r: number, color: string, width: number) =>
    `<circle cx="${middle}" cy="${middle}" r="${r}" fill="none" stroke="${color}" stroke-width="${width}"/>`;
  // White lines of spokes and rings come first and the coloured ones after them; otherwise white
  // edges would cut through the colour where they meet.
  return svg(
    side,
    side,
    line(spokes, '#fff', 20) +
      ring(R, '#fff', 26) +
      ring(R * 0.5, '#fff', 18) +
      line(spokes, '#FF9A76', 9) +
      ring(R * 0.5, '#FF9A76', 8) +
      ring(R, shines ? '#F4523F' : '#F9C23C', 14) +
      lamps,
  );
};

const [W, H] = [112, 84];
const colors = ['#F4523F', '#FF9A3D', '#FFD034', '#3DBE7B', '#4FA8EC', '#9A82E6', '#FF8FB8', '#34B8B0'] as const;
/**
 * Darker partner of the colour at the same index, so both lists need the same order and length.
 */
const edges = ['#A82417', '#C46A12', '#C79005', '#187446', '#2270B5', '#6C54B8', '#C44F80', '#17807A'] as const;

/**
 * Back of a cabin. The cabin is a bead with a window in its upper half and a door in its lower half. Passengers are
 * drawn between the two parts.
 */
const window = svg(
  W + 20,
  H + 40,
  line('M66 26V6', '#fff', 20) +
    line('M66 30V8', '#5B48A8', 9) +
    group(
      path(beadOutline(W + 14, H + 14), '#fff') + path(beadOutline(W, H), '#2E2361', 'transform="translate(7 7)"'),
      3,
      22,
    ),
);
/**
 * Keeps the coordinates of the whole cabin and shows them from y = 40 down, through both the clip
 * and the view box. The coloured bead is 9 units shorter than the darker one, which leaves a dark
 * lower edge.
 */
const door = (i: number) =>
  svg(
    W,
    H / 2 + 2,
    `<clipPath id="low"><rect y="${H / 2 - 2}" width="${W}" height="${H}"/></clipPath><g clip-path="url(#low)">${path(beadOutline(W, H), edges[i]!)}${path(beadOutline(W, H - 9), colors[i]!)}</g>` +
      rect(20, H / 2 + 8, W - 40, 6, 3, '#fff', 'opacity=".5"'),
    `0 ${H / 2 - 2} ${W} ${H / 2 + 2}`,
  );

/** A lamp on a string above the fair. */
const lamp = (rim: string, fill: string) =>
  svg(56, 70, rect(18, 2, 20, 18, 5, '#1D1645') + circle(28, 42, 26, rim) + circle(28, 42, 19, fill));

/**
 * Used for both `guest` and `head`, so that the two rows show the same animals in the same order.
 */
const guests = ['fox', 'panda', 'rabbit-face', 'lion', 'frog', 'koala', 'cat-face', 'bear'] as const;

export default {
  wheel: wheel(false),
  shining: wheel(true),
  ...(Object.fromEntries(colors.slice(0, 6).map((fill, i) => [`lamp-${i + 1}`, lamp('#fff', fill)])) as Record<
    `lamp-${1}`,
    string
  >),
  dark: lamp('#7462C4', '#2E2361'),
  window,
  ...Object.fromEntries(colors.map((_, i) => [`door-${i + 1}`, door(i)])),
  ...inRow('guest', guests, (name, icon) => feelingFriend(name, icon, { size: 78 })),
  ...inRow('head', guests, (name, icon) => feeling(name, icon, { size: 58, rim: 1.4, shadow: false })),
  legs: svg(
    300,
    230,
    line('M150 20L30 216M150 20L270 216', '#fff', 34) +
      line('M150 20L30 216M150 20L270 216', '#5B48A8', 20) +
      rect(0, 206, 300, 24, 12, '#fff') +
      rect(6, 211, 288, 13, 6, '#2E2361'),
  ),
  hub: svg(84, 84, circle(42, 42, 41, '#fff') + circle(42, 42, 33, '#F4523F') + circle(42, 42, 15, '#FFD034')),
  pig: sticker('pig', { size: 128 }),
  ice: sticker('soft-ice-cream', { size: 76 }),
  popper: sticker('party-popper', { size: 84 }),
  ...Object.fromEntries(
    colors.slice(0, 6).map((fill, i) => [`scrap-${i + 1}`, svg(26, 18, rect(0, 0, 26, 18, 5, fill))]),
  ),
};
