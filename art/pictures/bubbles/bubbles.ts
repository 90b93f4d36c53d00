/*
 * Draws a castle, its flag, a bubble cannon, an owl and furry monsters, both walking free and
 * caught in soap bubbles. The castle is put together from small helpers that all work in its own
 * coordinates, with the ground at y 480. Monsters and bubbles are drawn around the origin instead,
 * so that a scaled monster can be set inside a bubble without working out offsets. All pictures
 * are made once, when the module loads.
 */
import { circle, cutOut, group, line, path, picture, rect, sticker, svg } from '../../draw';
import { tokens } from '../../tokens';

const { ink } = tokens.color;
const STONE = { face: '#E6D9C6', shade: '#CDBBA2', light: '#F5ECDD', roof: '#D8524A', dark: '#A83A3A' };

/**
 * Each block begins 1.7 widths after the one before: 30 wide blocks start 51 apart and leave gaps
 * of 21. They reach 6 below y, so they sink into the wall and no seam shows.
 */
const battlements = (x: number, y: number, count: number, wide = 30) =>
  Array.from({ length: count }, (_, i) => rect(x + i * wide * 1.7, y - 24, wide, 30, 4, STONE.face)).join('');
/**
 * Three short strokes hint at masonry: two in one row and a third 18 lower, shifted by 14 like the
 * next course of bricks.
 */
const stones = (x: number, y: number) => line(`M${x} ${y}h26M${x + 38} ${y}h18M${x + 14} ${y + 18}h30`, STONE.shade, 6);
/**
 * Here x and y are the middle of the window, while the other helpers count from a left edge.
 */
const slit = (x: number, y: number) =>
  rect(x - 11, y - 26, 22, 52, 11, '#6C5A4C') + rect(x - 5, y - 20, 8, 40, 4, '#FFD873');
/**
 * Here top is a y position, so a smaller value makes a higher tower, and the walls always end at
 * 480. The right 32 percent are shaded. A roof peaks 128 above top, over the middle of the tower:
 * x 26, top 196 and width 104 put the peak at 78, 68. With a top below 128 the peak would leave
 * the picture.
 */
const tower = (x: number, top: number, width: number, roof = true) =>
  rect(x, top, width, 480 - top, 0, STONE.face) +
  rect(x + width * 0.68, top, width * 0.32, 480 - top, 0, STONE.shade) +
  rect(x - 8, top - 4, width + 16, 20, 6, STONE.light) +
  (roof
    ? path(`M${x - 20} ${top}L${x + width / 2} ${top - 128}L${x + width + 20} ${top}Z`, STONE.roof) +
      path(`M${x + width / 2} ${top - 128}L${x + width + 20} ${top}H${x + width * 0.62}Z`, STONE.dark)
    : '');

/** The castle with its gate on the right. The middle tower is flat, so that the owl can sit on it. */
const castle = cutOut(
  540,
  500,
  tower(26, 196, 104) +
    tower(356, 300, 110) +
    rect(110, 286, 270, 194, 0, STONE.face) +
    battlements(116, 286, 5) +
    tower(170, 170, 130, false) +
    battlements(166, 170, 3, 32) +
    slit(78, 260) +
    slit(234, 236) +
    stones(50, 330) +
    stones(130, 330) +
    stones(300, 320) +
    stones(190, 300) +
    stones(50, 420) +
    path('M206 480V410Q206 364 244 364T282 410V480Z', '#7C4A22') +
    path('M216 480V412Q216 374 244 374T272 412V480Z', '#9A6230') +
    line('M230 380V480M244 376V480M258 380V480', '#7C4A22', 5) +
    circle(262, 430, 5, '#FFD873') +
    slit(410, 356) +
    stones(384, 420) +
    path('M480 480Q500 424 530 480Z', '#6DBB4B') +
    path('M14 480Q28 432 58 480Z', '#6DBB4B'),
);

/** Three flags on the castle show the remaining lives. */
const flag = svg(
  120,
  150,
  line('M16 10V146', '#7C5030', 9) +
    circle(16, 10, 9, '#FFC533') +
    path('M20 20H108L92 50L108 80H20Z', '#fff', 'stroke="#fff" stroke-width="10" stroke-linejoin="round"') +
    path('M20 20H108L92 50L108 80H20Z', '#5B7FD6') +
    path('M58 70Q34 52 38 40Q46 28 58 40Q70 28 78 40Q82 52 58 70Z', '#FFD0DA'),
);

/** The cannon that blows soap bubbles. */
const cannon = cutOut(
  220,
  150,
  path('M24 58Q90 44 150 22L196 8Q212 56 196 100L150 84Q90 78 24 82Z', '#FFC533') +
    path('M24 70Q90 66 150 60L203 56Q205 80 196 100L150 84Q90 78 24 82Z', '#E09A1F') +
    '<ellipse cx="196" cy="54" rx="14" ry="46" fill="#B87414"/>' +
    circle(30, 70, 18, '#E09A1F') +
    circle(86, 102, 34, '#9A6230') +
    circle(86, 102, 24, '#C98A4B') +
    line('M86 82V122M66 102H106', '#9A6230', 7) +
    circle(86, 102, 7, '#7C4A22'),
);

/**
 * Everything scales with the radius, but strokes never get thinner than 5, so that small bubbles
 * stay visible. A radius of 150 gives a rim of about 10.7, while 18 would give 1.3 and is raised
 * to 5.
 */
const bubble = (r: number) =>
  `<circle cx="0" cy="0" r="${r}" fill="#E8F7FF" fill-opacity=".45" stroke="#fff" stroke-width="${Math.max(5, r / 14)}"/>` +
  line(`M${-r * 0.66} ${-r * 0.3}Q${-r * 0.5} ${-r * 0.66} ${-r * 0.16} ${-r * 0.74}`, '#fff', Math.max(5, r / 9)) +
  circle(r * 0.46, r * 0.52, r * 0.09, '#FFD0F0') +
  circle(r * 0.2, r * 0.7, r * 0.05, '#fff');
/**
 * The content is drawn first, so the film and its highlights lie over it. A margin of 6 leaves
 * room for the outer half of the rim, which is enough up to a radius of 168. The picture is 2r +
 * 12 wide, so 150 gives 312.
 */
const bubbleOf = (r: number, inside = '') =>
  svg(2 * r + 12, 2 * r + 12, inside + bubble(r), `${-r - 6} ${-r - 6} ${2 * r + 12} ${2 * r + 12}`);

interface Fur {
  fur: string;
  dark: string;
  light: string;
  horn: string;
}
const furs: Record<'green' | 'purple', Fur> = {
  green: { fur: '#7CC85A', dark: '#55A03A', light: '#B4E89A', horn: '#FFE28A' },
  purple: { fur: '#A77BDF', dark: '#7D51BA', light: '#D3B9F5', horn: '#FFC98A' },
};
/**
 * The outline of the fur, computed once and shared by all monsters. It starts at the top, at 0,
 * -100, and runs clockwise through 26 tufts back to the same point.
 */
const shaggy = (() => {
  const points = 26;
  let d = '';
  for (let i = 0; i < points; i++) {
    // Turns a position counted in tufts into a point, so n may be a fraction. Subtracting a
    // quarter turn puts 0 at the top, and the factor 1.04 makes the body slightly taller than
    // wide.
    const at = (n: number, r: number) => {
      const angle = (n / points) * 2 * Math.PI - Math.PI / 2;
      return `${Math.round(Math.cos(angle) * r)} ${Math.round(Math.sin(angle) * r * 1.04)}`;
    };
    // Each tuft rises from radius 96 to a tip at 114 halfway along and falls back to 96, where the
    // next one begins. The control points at 0.25 and 0.8 aren't symmetrical, so the tufts lean a
    // little.
    d += `${i ? 'L' : 'M'}${at(i, 96)}Q${at(i + 0.25, 112)} ${at(i + 0.5, 114)}Q${at(i + 0.8, 100)} ${at(i + 1, 96)}`;
  }
  return `${d}Z`;
})();

type Mood = 'walk' | 'laugh' | 'wave';
function monster({ fur, dark, light, horn }: Fur, mood: Mood): string {
  // Multiplying the x values by side mirrors the arm: -1 is the left of the picture, 1 the right.
  const arm = (side: 1 | -1, up: boolean) =>
    up
      ? path(
          `M${side * 80} -6Q${side * 128} -30 ${side * 126} -84Q${side * 150} -96 ${side * 152} -74Q${side * 156} 0 ${side * 92} 34Z`,
          dark,
        )
      : path(
          `M${side * 84} -6Q${side * 136} 10 ${side * 134} 58Q${side * 120} 76 ${side * 106} 60Q${side * 108} 36 ${side * 80} 30Z`,
          dark,
        );
  const isGlad = mood !== 'walk';
  // Laughing and waving share closed, happy eyes. The open eyes of walking have their pupils 8 to
  // the left, so the monster looks that way.
  const eyes = isGlad
    ? line('M-56 -26Q-36 -54 -16 -26M16 -26Q36 -54 56 -26', ink, 9)
    : [-34, 34]
        .map((x) => circle(x, -28, 27, '#fff') + circle(x - 8, -26, 13, ink) + circle(x - 3, -32, 5, '#fff'))
        .join('');
  const mouth =
    mood === 'walk'
      ? path('M-42 18H42Q36 44 0 44T-42 18Z', ink) + path('M-30 18h16l-8 14ZM14 18h16l-8 14Z', '#fff')
      : path('M-50 8H50Q46 66 0 66T-50 8Z', ink) +
        path('M-24 50Q0 30 24 50Q16 64 0 64T-24 50Z', '#F4737A') +
        path('M-36 8h18l-9 15ZM18 8h18l-9 15Z', '#fff');
  // Horns, arms and legs come before the fur, which covers the places where they join the body.
  // When waving only the left arm is up, when laughing both are.
  return (
    path('M-62 -76Q-92 -120 -70 -142Q-44 -126 -34 -92ZM62 -76Q92 -120 70 -142Q44 -126 34 -92Z', horn) +
    arm(-1, mood !== 'walk') +
    arm(1, mood === 'laugh') +
    path('M-66 84H-14V116Q-14 124 -24 124H-70Q-84 112 -66 100ZM66 84H14V116Q14 124 24 124H70Q84 112 66 100Z', dark) +
    path(shaggy, fur) +
    path('M-62 38Q0 70 62 38Q56 88 0 90T-62 38Z', light) +
    line('M-70 -62l10 14M-50 -78l6 14M62 -66l-8 14M80 10l-12 6M-82 14l12 6', dark, 6) +
    eyes +
    mouth
  );
}
/**
 * Object.fromEntries loses the exact keys, so the cast restores them, but nothing checks it. A new
 * mood must be added to the list here as well as to the type, or the type promises a picture that
 * isn't made. In the sky pictures, a scale of 0.29 brings the raised hand from 156 to about 45,
 * within the radius of 56.
 */
const monsters = Object.fromEntries(
  (['green', 'purple'] as const).flatMap((color) => [
    ...(['walk', 'laugh', 'wave'] as const).map((mood) => [
      `${color}-${mood}`,
      cutOut(330, 300, monster(furs[color], mood), '-165 -155 330 300'),
    ]),
    [`${color}-sky`, bubbleOf(56, group(monster(furs[color], 'wave'), 0, 2, 0.29))],
  ]),
) as Record<`${'green' | 'purple'}-${Mood | 'sky'}`, string>;

export default {
  castle,
  flag,
  cannon,
  ...monsters,
  bubble: bubbleOf(150),
  drop: bubbleOf(18),
  owl: sticker('owl', { size: 150 }),
  /** The owl with soap in its feathers. */
  'owl-wet': sticker(
    `<g>${picture('owl')}${circle(10, 13, 3, '#E8F7FF')}${circle(14, 11.4, 3.6, '#fff')}${circle(18.6, 11.6, 3.2, '#E8F7FF')}${circle(22.4, 13.4, 2.6, '#fff')}${circle(16, 15, 2.6, '#fff')}</g>`,
    { size: 150 },
  ),
} satisfies Record<string, string>;
