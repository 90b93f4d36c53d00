/*
 * Draws a royal meal: the king, his throne, the table, the dishes and the door to the garden. The
 * king comes in two parts, a head with several expressions and a belly, so that the belly can
 * change size without the face. The heads all have the same size and view, and one can replace
 * another without a jump. The dish, its cover and the foods are separate pictures too, to be laid
 * over each other.
 */
import { bead, circle, cutOut, group, line, path, rect, sticker, svg } from '../../../draw';
import { hippoHead, type HippoLook, type HippoSkin, type HippoSnout } from '../../../figures/hippo';
import { tokens } from '../../../tokens';

const { color } = tokens;
/**
 * The hands on the belly take their colour from `skin`, so they match the head, which gets the
 * whole object.
 */
const blue: HippoSkin = {
  skin: '#8FA9CC',
  shade: '#6F8BB3',
  light: '#B7CAE4',
  muzzle: '#A9BFDE',
  lips: '#4A6288',
};
const [ROBE, ROBE_SHADE, ERMINE] = ['#D94A3D', '#B5352A', '#FFFDF8'];

/**
 * Drawn in the coordinates of the hippo's head, with x = 0 as its middle, and added after the head
 * so that it sits on top. The highest ball reaches -321. The view in `head` begins at -335, so a
 * taller crown needs a taller view.
 */
const crown =
  path('M-68 -194L-82 -276L-40 -240L0 -304L40 -240L82 -276L68 -194Q0 -176 -68 -194Z', color.gold) +
  path('M-68 -194L-72 -216Q0 -196 72 -216L68 -194Q0 -176 -68 -194Z', color.goldEdge) +
  circle(-82, -278, 11, '#FFE28F') +
  circle(0, -308, 13, '#FFE28F') +
  circle(82, -278, 11, '#FFE28F') +
  circle(0, -226, 13, '#2F8BD8') +
  circle(-42, -222, 9, '#F4523F') +
  circle(42, -222, 9, '#F4523F');

/** The king's head. Its chin is 85 pixels above the lower edge of the picture. */
const head = (look: HippoLook, snout: HippoSnout) =>
  cutOut(310, 440, hippoHead(look, snout, blue) + crown, '-155 -335 310 440');

/**
 * The dark tails on the white collar. Each starts at -250 minus 0.16 times its distance from the
 * middle, so the outer ones are higher: -253.2 at x = 20 and about -265.4 at x = 96.
 */
const tails = [-96, -58, -20, 20, 58, 96]
  .map((x) => path(`M${x - 5} ${-276 + 26 - Math.abs(x) * 0.16}h10l-5 22Z`, color.ink))
  .join('');
/**
 * `side` is 1 or -1. The arm is drawn once for the right, and -1 mirrors it at x = 0, so the belly
 * has to stay centred there. The cuff follows the hand to cover its upper part.
 */
const arm = (side: number) =>
  `<g transform="scale(${side} 1)">${
    path('M118 -262Q196 -232 186 -150Q178 -112 138 -116Q132 -180 104 -206Z', ROBE_SHADE) +
    circle(150, -112, 31, blue.skin) +
    path('M122 -142Q156 -160 188 -142L184 -118Q154 -134 126 -116Z', ERMINE)
  }</g>`;
/** The king's belly, which grows with every dish. It stands on the lower edge of the picture. */
const belly = cutOut(
  420,
  340,
  path('M0 -300Q192 -290 184 -130Q172 0 0 0T-184 -130Q-192 -290 0 -300Z', ROBE) +
    path('M0 -286Q118 -272 122 -136Q116 -10 0 -10T-122 -136Q-118 -272 0 -286Z', '#FFF1D0') +
    line('M-72 -246Q-92 -130 -64 -36M72 -246Q92 -130 64 -36', '#F2D79C', 10) +
    [-206, -142, -78].map((y) => group(bead(52, 30, 'gold', { light: false }), -26, y)).join('') +
    arm(1) +
    arm(-1) +
    path('M-126 -270Q0 -326 126 -270Q128 -226 96 -228Q0 -262 -96 -228Q-128 -226 -126 -270Z', ERMINE) +
    tails,
  '-210 -325 420 340',
);

/**
 * The frame's edge lies 12 pixels lower than the frame and ends exactly at the lower edge, 60 +
 * 500 = 560. The gold bead is 116 wide and starts at 177, which centres it at 235.
 */
const throne = svg(
  470,
  560,
  rect(30, 60, 410, 500, 120, color.woodEdge) +
    rect(30, 48, 410, 500, 120, color.wood) +
    rect(66, 84, 338, 460, 92, '#8E2F49') +
    rect(66, 84, 338, 446, 92, '#A93C58') +
    [
      [150, 180],
      [320, 180],
      [235, 250],
      [150, 320],
      [320, 320],
    ]
      .map(([x, y]) => circle(x!, y!, 9, '#D96F88'))
      .join('') +
    group(bead(116, 66, 'gold'), 177, 6) +
    group(bead(70, 42, 'red'), 12, 116) +
    group(bead(70, 42, 'red'), 388, 116),
);

/** Decoration as long as the widest screen. */
const swags = Array.from({ length: 14 }, (_, i) => {
  // Fourteen swags of 190 run from 20 to 2680. Each draws only the gold button at its left end,
  // and the next one supplies the right.
  const x = 20 + i * 190;
  return (
    path(`M${x} 34H${x + 190}Q${x + 95} 150 ${x} 34Z`, '#F6DDA4') +
    line(`M${x} 36Q${x + 95} 150 ${x + 190} 36`, color.goldEdge, 7) +
    circle(x, 40, 13, color.gold)
  );
}).join('');
/**
 * Both large shapes reach below the picture's height of 250, so the table has no visible lower
 * edge. The last circle is the button that closes the final swag at 2680.
 */
const table = svg(
  2700,
  250,
  rect(0, 10, 2700, 260, 34, '#D9C6B0') +
    rect(0, 0, 2700, 260, 34, '#FFFDF8') +
    rect(0, 0, 2700, 40, 20, '#FFF1D0') +
    swags +
    circle(2680, 40, 13, color.gold),
);

/** The cover of the dish. The number is written on it. */
const cloche = cutOut(
  370,
  240,
  circle(180, 22, 15, color.gold) +
    rect(172, 30, 16, 14, 4, color.goldEdge) +
    path('M22 196Q16 42 180 40T338 196Z', '#DCE6EF') +
    path('M22 196Q16 42 180 40Q60 74 64 196Z', '#F4F8FB') +
    path('M300 196Q304 104 244 58Q336 90 338 196Z', '#B9C9D8') +
    rect(10, 190, 340, 22, 11, '#93A8BC'),
  '-5 -5 370 240',
);
/**
 * The darker oval lies 8 pixels lower and gives the plate its thickness. At 344 pixels the plate
 * is slightly wider than the rim of the cover, which has 340.
 */
const dish = svg(
  360,
  64,
  '<ellipse cx="180" cy="36" rx="172" ry="26" fill="#93A8BC"/><ellipse cx="180" cy="28" rx="172" ry="26" fill="#DCE6EF"/>' +
    '<ellipse cx="180" cy="28" rx="128" ry="15" fill="#F4F8FB"/>',
);
const eaten = svg(
  150,
  40,
  '<ellipse cx="75" cy="23" rx="72" ry="16" fill="#9DB6C8"/><ellipse cx="75" cy="17" rx="72" ry="16" fill="#fff"/>' +
    '<ellipse cx="75" cy="17" rx="46" ry="8" fill="#E4EEF5"/>',
);

/** The open door to the garden, with a wing on each side. */
const door = svg(
  330,
  500,
  path('M20 500V170Q20 10 165 10T310 170V500Z', color.woodEdge) +
    path('M32 500V172Q32 22 165 22T298 172V500Z', color.wood) +
    path('M62 500V178Q62 52 165 52T268 178V500Z', '#BFE3F7') +
    path('M62 380Q120 330 180 366T268 350V500H62Z', '#8CCB68') +
    path('M130 500Q150 430 170 372L196 370Q200 440 214 500Z', '#F3DFBB') +
    circle(214, 130, 26, '#FFE28F') +
    path('M62 500V178Q62 120 84 96V500Z', '#C98A4B') +
    path('M268 500V178Q268 120 246 96V500Z', '#C98A4B') +
    circle(78, 330, 6, color.gold) +
    circle(252, 330, 6, color.gold),
);

/**
 * The position in this list is the number in the key: `poultry-leg` becomes `food-1` and `pie`
 * becomes `food-14`. A name added in the middle would renumber those after it, so add new ones at
 * the end.
 */
const foods =
  'poultry-leg spaghetti hamburger shortcake pizza pot-of-food watermelon croissant cheese-wedge curry-rice birthday-cake pineapple bento-box pie'.split(
    ' ',
  );

/**
 * `king-open` and `king-laugh` have the same open mouth and differ only in the look of the eyes.
 */
export default {
  'king-shut': head('open', 'shut'),
  'king-open': head('open', 'open'),
  'king-full': head('glad', 'full'),
  'king-laugh': head('glad', 'open'),
  'king-bite': head('tight', 'bite'),
  'king-belly': belly,
  throne,
  feast: table,
  cloche,
  dish,
  eaten,
  door,
  ...Object.fromEntries(foods.map((name, i) => [`food-${i + 1}`, sticker(name, { size: 150, rim: 1.7 })])),
};
