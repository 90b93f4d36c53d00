/*
 * Builds the pictures of a dragon boat, its drummer and its gear as SVG strings, once, when the
 * module loads. A set of dragon colours goes into the builders for bow, hull and tail, which keep
 * the same heights for mane, scales and belly, so that the pieces join without a step. Within a
 * picture, strings are put together in paint order, and later shapes cover earlier ones. The
 * default export gives each finished picture its name.
 */
import { circle, cutOut, group, line, path, rect, stickerBody, svg } from '../../draw';
import { tokens } from '../../tokens';

const { white, gold, goldShade, goldEdge, paper, ink } = tokens.color;

/** Three dragons, for the boats of the first, middle and last levels. */
const dragons = {
  jade: { skin: '#2FB67C', dark: '#1D8F5E', light: '#7FDDAF', belly: '#FFE28F', mane: '#F4523F', tip: '#FF8A6B' },
  azure: { skin: '#3E8EDB', dark: '#2569AE', light: '#93C8F5', belly: '#FFE9C9', mane: '#FFB23E', tip: '#FFD98A' },
  ruby: { skin: '#EE4E3C', dark: '#B73021', light: '#FF9C88', belly: '#FFE28F', mane: '#FFC533', tip: '#FFE98F' },
} as const;
/**
 * The union comes from the list itself, so a new entry needs no change here. An entry that lacks a
 * colour fails the type check where a builder reads that colour.
 */
type Dragon = (typeof dragons)[keyof typeof dragons];

/** Returns rows of half-round scales. */
const scales = (from: number, to: number, y: number, rows: number, fill: string) =>
  Array.from({ length: rows }, (_, row) =>
    Array.from({ length: Math.ceil((to - from) / 40) + 1 }, (_, i) => {
      // Odd rows move half a scale to the left, like bricks, and the extra scale in each row makes
      // up for that. From -40 to 200 there are 7 scales, so an odd row runs from -60 to 220; with
      // 6 it would stop at 180.
      const x = from + i * 40 - (row % 2) * 20;
      return `M${x} ${y + row * 22}a20 20 0 0 0 40 0`;
    }).join(''),
  )
    .map((d) => line(d, fill, 5))
    .join('');

/**
 * Returns the side of the hull with its upper edge, scales and belly. It begins at `x`, and its upper edge is at y = 20
 * of 170.
 */
const side = ({ skin, dark, belly, mane }: Dragon, x: number, width: number) =>
  rect(x, 20, width, 150, 0, skin) +
  scales(x, x + width, 62, 2, dark) +
  rect(x, 116, width, 60, 0, belly) +
  rect(x, 112, width, 8, 0, dark) +
  rect(x, 20, width, 22, 0, mane) +
  rect(x, 42, width, 6, 0, dark);

/** Returns the part of the hull for one seat. It overlaps the previous part by two pixels, so that there is no gap. */
const hull = (dragon: Dragon) => cutOut(162, 170, side(dragon, -40, 240), '-2 0 162 170');

/**
 * The right end runs to x = 530, past the picture's width of 500, so that the joint with the hull
 * is a straight cut. The slanted edge from (344, 118) to (214, 214) disappears under the head.
 */
const neck =
  'M530 330C440 330 372 318 352 246C338 196 356 160 344 118L214 214C236 262 196 330 216 384C230 424 262 456 300 480H530Z';
/**
 * The points (92, 162), (214, 176) and (104, 186) cut the open mouth out of the outline. `bow`
 * fills it with a triangle of the same points, so they must change together.
 */
const head =
  'M344 132Q350 62 284 56Q238 52 214 82Q190 104 150 98Q128 74 98 82Q66 92 66 128Q64 156 92 162L214 176L104 186Q88 200 104 218Q132 240 214 240Q326 236 344 132Z';
const mane =
  'M276 66Q330 20 396 34Q376 52 374 70Q420 62 452 90Q418 98 408 116Q450 124 468 160Q428 156 412 172Q444 192 446 230Q412 214 392 224Q412 252 402 288Q350 262 340 200Z';

/**
 * The neck continues the hull 310 pixels further down: the upper edge at 20 becomes 330, the
 * scales at 62 become 372, and the dark stripe around 116 becomes 426. If a height changes in
 * `side`, it must change here and in `tail` too, or the stripes break at the joint.
 */
const bow = (dragon: Dragon) => {
  // The colour gets another name because `mane` is already the outline above. Otherwise it would
  // hide the outline, and `path` would get a colour as its path data.
  const { skin, dark, light, belly, mane: fire, tip } = dragon;
  // The mane comes first because its straight closing edge must lie behind the neck and head. The
  // horn comes before the head, which covers its foot.
  const drawing =
    path(mane, fire) +
    path(
      'M300 80Q346 50 372 54Q352 74 350 92Q394 90 416 104Q384 112 378 130Q414 142 426 164Q384 160 370 176Q396 198 400 222Q360 204 344 170Z',
      tip,
    ) +
    path(neck, skin) +
    path(
      'M214 222C236 262 196 330 216 384C230 424 262 456 300 480H372C300 440 262 400 262 350C262 300 284 262 268 226Z',
      belly,
    ) +
    line(
      'M222 276Q246 286 274 278M212 320Q236 332 264 326M212 366Q236 374 266 364M232 410Q256 412 284 398M268 450Q292 446 312 430',
      goldEdge,
      6,
    ) +
    line(
      'M286 250a16 16 0 0 0 32 -4M280 290a16 16 0 0 0 32 0M288 330a16 16 0 0 0 32 4M304 366a16 16 0 0 0 32 4',
      dark,
      5,
    ) +
    // The neck matches the parts of the hull behind it.
    path('M530 426H420C372 426 330 410 300 380L372 480H530Z', belly) +
    line('M530 426H424C380 426 346 412 318 386', dark, 8) +
    line('M530 341C436 341 366 328 344 256', fire, 22) +
    line('M530 355C430 355 352 340 331 262', dark, 6) +
    scales(380, 460, 372, 2, dark) +
    line('M300 74Q306 40 346 28', goldEdge, 26) +
    line('M300 72Q306 38 344 26', gold, 20) +
    path(head, skin) +
    path('M92 162L214 176L104 186Z', '#8E2418') +
    path('M104 186L214 176Q190 206 130 204Z', '#FF8A7A') +
    path('M104 160L116 162L108 178ZM140 166L154 168L145 184ZM176 171L190 173L182 186Z', white) +
    path('M120 186L134 185L126 172Z', white) +
    line('M110 214Q150 232 214 230', light, 8) +
    line('M228 84Q250 66 284 72', light, 10) +
    path('M70 122Q66 92 98 88Q122 88 124 112Q124 128 104 130Q82 136 70 122Z', light) +
    circle(92, 112, 8, dark) +
    // Cheek and beard.
    path('M232 196Q262 176 286 196Q282 232 246 236Q226 226 232 196Z', dark, 'opacity=".35"') +
    path('M130 222Q132 262 112 284Q146 278 160 258Q164 278 158 296Q188 272 190 236Z', fire) +
    line('M76 134Q26 132 22 88Q20 62 44 58', goldEdge, 14) +
    line('M76 132Q28 130 24 88Q22 64 44 60', gold, 9);
  return cutOut(500, 490, drawing);
};

/** The dragon's eye in a box of 80 pixels. It is a separate picture, so that the dragon can wink. */
const eyes = {
  open:
    `<ellipse cx="40" cy="40" rx="27" ry="30" fill="${white}"/>` +
    `<ellipse cx="34" cy="43" rx="16" ry="20" fill="${ink}"/>` +
    circle(30, 35, 7, white),
  wink: line('M14 46Q40 16 66 46', ink, 10),
};

/**
 * Here the hull's heights move by 250: the upper edge is at 270, the scales at 312 and the dark
 * stripe at 366. The shapes that continue the hull begin at x = -30 or further left, outside the
 * view box, so that their blunt ends don't show.
 */
const tail = (dragon: Dragon) => {
  const { skin, dark, belly, mane: fire, tip } = dragon;
  return cutOut(
    302,
    420,
    path(
      'M176 96Q150 40 198 10Q198 40 222 50Q244 26 276 34Q258 56 264 76Q290 84 290 116Q262 108 244 126Q210 140 176 96Z',
      fire,
    ) +
      path(
        'M196 92Q184 60 198 42Q208 66 230 70Q246 58 254 58Q244 76 250 92Q262 96 266 102Q244 100 232 112Q208 118 196 92Z',
        tip,
      ) +
      path(
        'M-30 270C70 270 140 250 168 186C180 156 170 120 184 92L238 116C250 170 250 250 196 324C160 372 110 420 30 430H-30Z',
        skin,
      ) +
      path(
        'M-30 366C70 366 150 330 190 250C216 196 214 150 214 106L238 116C250 170 250 250 196 324C160 372 110 420 30 430H-30Z',
        belly,
      ) +
      line('M-30 366C70 366 150 330 190 250C216 196 214 150 214 110', dark, 8) +
      line('M-30 295C74 295 154 272 182 192', dark, 6) +
      path('M-30 270C70 270 140 250 168 186L180 194C152 270 70 292 -30 292Z', fire) +
      scales(-40, 0, 312, 2, dark) +
      line('M82 308a18 18 0 0 0 36 -10M122 282a18 18 0 0 0 32 -16M152 246a16 16 0 0 0 28 -18', dark, 5),
    '-2 0 302 420',
  );
};

/** The drummer's drum, seen from the rowers' side. */
const drum = cutOut(
  190,
  180,
  path('M20 40Q8 100 20 150Q95 178 170 150Q182 100 170 40Z', '#D93A2B') +
    path('M20 128Q95 156 170 128L170 150Q95 178 20 150Z', '#A82417') +
    line('M18 58Q95 86 172 58M20 146Q95 174 170 146', gold, 8) +
    [40, 76, 114, 150].map((x, i) => circle(x, i % 3 ? 88 : 80, 7, goldShade)).join('') +
    `<ellipse cx="95" cy="38" rx="78" ry="26" fill="${goldEdge}"/><ellipse cx="95" cy="34" rx="76" ry="23" fill="${paper}"/>`,
);

/** The frog that plays the drum, in a red jacket. */
const drummer = svg(
  200,
  230,
  stickerBody(
    `<g>${path('M58 130Q40 190 44 240H156Q160 190 142 130Z', '#F4523F')}${path('M80 140L100 176L120 140Z', '#FFE28F')}${line('M100 176V236', goldEdge, 5)}</g>`,
    { rim: 9, lift: 6 },
  ) +
    group(stickerBody('frog', { rim: 1.9, shadow: false }), 20, 2, 5) +
    path('M52 140Q100 172 148 140L146 158Q100 190 54 158Z', gold) +
    path('M128 156L152 196L130 190L118 204L112 164Z', gold) +
    line('M56 150Q100 180 144 150', goldEdge, 4),
);

/** An arm with a drumstick. It rotates around the shoulder at (20, 100). */
const arm = cutOut(
  140,
  130,
  line('M22 100Q46 108 64 86', '#00B85C', 22) +
    line('M62 92L112 34', '#C98A4B', 11) +
    circle(114, 32, 14, '#FFF3DC') +
    circle(65, 86, 16, '#00D26A'),
  undefined,
  7,
);

/**
 * The blade is painted over the end of the shaft, so no joint is visible. `undefined` leaves out
 * the view box, so that the argument after it can be given.
 */
const paddle = cutOut(
  70,
  220,
  rect(29, 12, 12, 130, 6, '#C98A4B') +
    rect(18, 8, 34, 14, 7, '#9A6230') +
    path('M20 136Q35 122 50 136L54 190Q35 214 16 190Z', '#E0AC72') +
    line('M35 144V192', '#C98A4B', 5),
  undefined,
  6,
);

/** A small drum on the hull below each seat. */
const seatDrum = (rim: string, edge: string) =>
  svg(
    100,
    104,
    circle(50, 51, 50, white) +
      circle(50, 54, 46, edge) +
      circle(50, 49, 46, rim) +
      circle(50, 49, 35, paper) +
      Array.from({ length: 10 }, (_, i) => {
        const turn = (i * Math.PI) / 5;
        // The radius of 40.5 is the middle of the coloured band between 35 and 46. Ten steps of 36
        // degrees close the ring; for i = 1 the dot is at (83, 73).
        return circle(Math.round(50 + 40.5 * Math.cos(turn)), Math.round(49 + 40.5 * Math.sin(turn)), 3.5, white);
      }).join(''),
  );

const all = Object.entries(dragons).flatMap(([name, dragon]) => [
  [`bow-${name}`, bow(dragon)],
  [`hull-${name}`, hull(dragon)],
  [`tail-${name}`, tail(dragon)],
]);

/**
 * `Object.fromEntries` loses the exact names, and the cast brings them back. Nothing checks it
 * against the list: a new dragon is included through `keyof`, but a new part must be added by
 * hand.
 */
export default {
  ...(Object.fromEntries(all) as Record<`${'bow' | 'hull' | 'tail'}-${keyof typeof dragons}`, string>),
  'eye-open': svg(80, 80, eyes.open),
  'eye-wink': svg(80, 80, eyes.wink),
  drum,
  drummer,
  arm,
  paddle,
  'seat-drum': seatDrum('#D93A2B', '#8E2418'),
  'seat-drum-now': seatDrum(gold, goldEdge),
};
