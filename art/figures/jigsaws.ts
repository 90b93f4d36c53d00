// The pictures for jigsaws: small scenes of cut paper. Only used by the art build.
import { circle, cloud, group, line, path, picture, rect, stickerBody, svg, text } from '../draw';
import { bodyOf } from './bodies';
import { layer, palettes, scattered, type Palette } from '../draw/landscape';

/**
 * Many coordinates below are plain numbers made for this size. The floor in wall, for example,
 * starts at 540 and is 180 high, so that it ends at 720. A change here stretches the sky and the
 * road but leaves such numbers, and the places in scenes, as they are.
 */
const SIZE = { width: 960, height: 720 };
const { width, height } = SIZE;

/** Sky colours that are strong enough for white clouds. */
const skies: Partial<Record<Palette, string>> = { meadow: '#A9DCF5', pond: '#A9DCF5', snow: '#A8CDEC' };

/**
 * Layers of a ground. Mountains are drawn between the sky and the land behind. The near land hides the feet of things
 * behind it.
 */
type Ground = readonly [sky: string, behind: string, near: string];

/**
 * Fills the whole canvas without round corners. It has to come first in a picture, because it
 * would cover whatever was drawn before it.
 */
const sky = (fill: string) => rect(0, 0, width, height, 0, fill);
/**
 * The three numbers run from the far land to the near one and grow, since y counts downwards. The
 * extra drawing in more lands on top of the middle layer but under the near one, so the near land
 * can cover its lower end, as it does with the rows of the field.
 */
const land = (name: Palette, [far, middle, near]: readonly [number, number, number], more = ''): Ground => {
  // The first colour of a palette is for the sky, so the land colours start after it. The three
  // uses below assert that a colour exists, so a palette needs at least four.
  const fills = palettes[name].slice(1);
  // A stronger sky from skies wins over the one in the palette. For the meadow that is #A9DCF5;
  // the sea has no entry there and keeps its own first colour.
  return [
    sky(skies[name] ?? palettes[name][0]),
    layer(far, fills[0]!, 24, height) + layer(middle, fills[1]!, 14, height) + more,
    layer(near, fills[2]!, 10, height),
  ];
};
/** Returns a ground without near land in front, so that all things are in full view. */
const open = ([above, behind, near]: Ground, more: string): Ground => [above, behind + near + more, ''];
/** Returns the ground with another near land. */
const before = ([above, behind]: Ground, near: string): Ground => [above, behind, near];
/**
 * Each place gives one line of two halves, 44 wide each: the first bends up, and the second
 * mirrors it and bends down. The place [60, 440] therefore runs from x = 60 to x = 148 and ends at
 * its starting height. Leave 88 free to the right of a new place.
 */
const waves = (color: string, ...places: readonly (readonly [x: number, y: number])[]) =>
  places.map(([x, y]) => line(`M${x} ${y}q22 -12 44 0t44 0`, color, 7)).join('');
/**
 * The pale strip is drawn first and is 24 higher than the road, so 12 of it stay visible above and
 * below as a kerb. The dashes lie on the middle line: road(500, 150) puts them around y = 575.
 * They repeat every 145, and the last one runs from 890 to 966, just past the right side.
 */
const road = (y: number, high: number) =>
  rect(0, y - 12, width, high + 24, 0, '#E3E8EE') +
  rect(0, y, width, high, 0, '#8D98A8') +
  Array.from({ length: 7 }, (_, i) => rect(20 + i * 145, y + high / 2 - 6, 76, 12, 6, '#FFFFFF')).join('');
/**
 * The x values are squeezed from a span of 2400 that starts at -240 to the width of the picture:
 * -240 becomes 0, 960 becomes 480 and 2160 becomes 960. The y values stay as they are. The size
 * grows by 0, 1 or 2 in turn, so the default gives dots with radius 3, 4 and 5.
 */
const dots = (count: number, bottom: number, color: string, size = 3) =>
  scattered(count, bottom)
    .map(([x, y], i) => circle(Math.round(((x + 240) / 2400) * width), y, size + (i % 3), color))
    .join('');
/**
 * A string with twelve flags. Its left half sags below y, and its right half, the mirrored curve,
 * rises above y by the same amount. The string is drawn first, so the flags lie over it.
 */
const hanging = (y: number, colors: readonly string[]) =>
  line(`M-10 ${y}Q240 ${y + 70} 480 ${y}T970 ${y}`, '#B98A5A', 5) +
  Array.from({ length: 12 }, (_, i) => {
    // Follows the string with a sine: 0.52 is close to a sixth of pi, so six flags span about half
    // a wave, and the sign flips for the other six. With y = 24, flag 2 starts at x = 180 and
    // hangs at about 58.8, and flag 8 starts at x = 660 and goes up to about -2.8. A change to the
    // curve of the string needs a change here too.
    const [x, at] = [20 + i * 80, y + (i < 6 ? 1 : -1) * Math.sin(((i % 6) + 0.5) * 0.52) * 32 + 4];
    // A triangle 52 wide with its point 46 below. The flags start 80 apart, which leaves gaps of
    // 28. The colours repeat in order, so four colours are used three times each; the list must
    // not be empty.
    return path(`M${x} ${at}h52l-26 46Z`, colors[i % colors.length]!);
  }).join('');
/**
 * A room: paper with stripes, a skirting board and a floor of planks. The floor is painted after
 * the board and hides its lowest 4 units. The lines between the planks are black with about 9%
 * opacity, so they suit any floor colour. The last part stays empty, so nothing hides the feet of
 * the things at the back.
 */
const wall = (paper: string, stripe: string, floor: string, more = ''): Ground => [
  sky(paper),
  Array.from({ length: 10 }, (_, i) => rect(i * 100, 0, 50, 540, 0, stripe)).join('') +
    rect(0, 520, width, 24, 0, '#FFF7E8') +
    rect(0, 540, width, 180, 0, floor) +
    line(
      'M0 600H960M0 664H960M180 544V600M560 544V600M360 600V664M780 600V664M140 664V720M620 664V720',
      '#00000018',
      5,
    ) +
    more,
  '',
];
/**
 * The darker strip begins 5 above the lower side of the board and ends 3 below it, which gives the
 * board a front edge. Things in scenes stand on a shelf by their y: the teapot at 161 belongs to
 * the shelf at 160, and the one at 191 to the shelf at 190. If a shelf moves, these numbers have
 * to move with it.
 */
const shelf = (x: number, y: number, long: number) =>
  rect(x, y, long, 20, 4, '#C98A4B') + rect(x, y + 15, long, 8, 4, '#9A6230');
/**
 * The place is fixed. The outer oval covers x = 80 to 880 and y = 548 to 700, so it stays on the
 * floor of wall, which begins at 540. Raw markup is used because both ovals need different radii
 * across and down.
 */
const rug = (fill: string, inner: string) =>
  `<ellipse cx="480" cy="624" rx="400" ry="76" fill="${fill}"/><ellipse cx="480" cy="624" rx="340" ry="56" fill="${inner}"/>`;
/**
 * The bubbles look random but come from remainders, so each build gives the same picture. Bubble 5
 * is at x = 1055 % 960 = 95 and y = 40 + 745 % 540 = 245, with radius 8. The remainder keeps y
 * between 40 and 579, and the radius is 5, 8, 11 or 14. The bubbles come after the pale beams of
 * light, which have an opacity of 0.1.
 */
const deep: Ground = [
  sky('#7CD0EC'),
  layer(130, '#55B5DF', 20, height) +
    layer(330, '#3796C8', 26, height) +
    path('M120 0H230L90 720H-80ZM420 0H500L470 720H330ZM700 0H820L930 720H760Z', '#FFFFFF', 'opacity=".1"') +
    Array.from({ length: 26 }, (_, i) =>
      circle((i * 211) % width, 40 + ((i * 149) % 540), 5 + (i % 4) * 3, '#BFE9F8'),
    ).join(''),
  layer(590, '#F3DDA8', 14, height),
];

/**
 * These strings are built once when the module loads, and scenes with the same ground share them.
 * The check with satisfies proves that each entry has the three parts of a Ground but keeps the
 * exact names, so a misspelt ground in scenes fails to compile. Entries made with open or wall
 * have an empty near part; those made with before get a near land of their own.
 */
const grounds = {
  meadow: land('meadow', [238, 372, 560]),
  field: land(
    'meadow',
    [210, 320, 620],
    Array.from({ length: 7 }, (_, i) => line(`M${-60 + i * 180} 720L${250 + i * 76} 340`, '#93C873', 20)).join(''),
  ),
  street: open(land('meadow', [200, 330, 470]), road(500, 150)),
  crossing: open(
    land('meadow', [200, 330, 470]),
    road(500, 170) + Array.from({ length: 6 }, (_, i) => rect(232 + i * 86, 500, 50, 170, 4, '#FFFFFF')).join(''),
  ),
  city: open(land('meadow', [420, 520, 580]), road(610, 84)),
  pond: land(
    'pond',
    [210, 330, 610],
    waves('#C4E8F7', [60, 440], [330, 390], [640, 400], [800, 520], [130, 560], [560, 570]),
  ),
  jungle: [
    sky('#D6F2D0'),
    layer(110, '#8ED081', 40, height) +
      layer(260, '#5DB069', 30, height) +
      layer(430, '#7CCBE3', 12, height) +
      waves('#BFE9F5', [80, 500], [380, 480], [720, 510], [560, 560]),
    layer(610, '#4C9A52', 12, height),
  ],
  ocean: land(
    'sea',
    [250, 360, 650],
    waves('#A9DDF3', [60, 330], [420, 320], [740, 340], [140, 480], [330, 600], [700, 590]),
  ),
  beach: land('sea', [190, 280, 420]),
  deep,
  dark: [
    sky('#2B5FA0'),
    layer(150, '#24508C', 24, height) + layer(370, '#1D4277', 20, height) + dots(40, 600, '#7FB4E6', 4),
    layer(610, '#5A4AA0', 14, height),
  ],
  ice: open(
    land('snow', [200, 300, 430]),
    path('M-10 560Q200 520 420 548T970 536V730H-10Z', '#5FB7E3') +
      waves('#BFE6F7', [60, 600], [420, 590], [760, 600], [220, 680], [600, 690]),
  ),
  snow: land('snow', [220, 350, 580], dots(44, 560, '#FFFFFF', 4)),
  rails: open(
    land('snow', [220, 340, 560]),
    dots(40, 540, '#FFFFFF', 4) +
      Array.from({ length: 14 }, (_, i) => rect(i * 72 + 8, 606, 26, 42, 4, '#8A6A45')).join('') +
      rect(0, 612, width, 9, 0, '#6E7A89') +
      rect(0, 634, width, 9, 0, '#6E7A89'),
  ),
  moon: before(
    land('space', [330, 440, 560], dots(54, 430, '#BBD4EE')),
    layer(560, '#9B8AD8', 14, height) +
      [
        [110, 650, 60],
        [430, 690, 44],
        [780, 640, 74],
        [600, 610, 30],
      ]
        .map(([x, y, r]) => `<ellipse cx="${x}" cy="${y}" rx="${r}" ry="${r! * 0.36}" fill="#7F6CC4"/>`)
        .join(''),
  ),
  farmNight: [
    sky('#1B3A63'),
    dots(50, 330, '#CFE2F5') + layer(330, '#2A5480', 20, height) + layer(430, '#33688F', 14, height),
    layer(560, '#2C7A6B', 10, height),
  ],
  dreams: [
    sky('#4B3F8F'),
    layer(170, '#6A55AE', 40, height) + layer(380, '#8E6FC4', 30, height) + dots(60, 600, '#FFE9AE'),
    layer(650, '#F3ECFF', 16, height),
  ],
  playroom: wall(
    '#FDEFD3',
    '#F8E2B8',
    '#D9A066',
    shelf(40, 160, 260) + shelf(660, 160, 270) + rug('#7CC6EA', '#BFE6F7'),
  ),
  party: wall(
    '#FFE3EC',
    '#FFD3E1',
    '#D9A066',
    hanging(24, ['#F4523F', '#FFC533', '#3CC9A0', '#5FB2F0']) +
      path('M60 520H900L930 720H30Z', '#FFFFFF') +
      path(
        'M40 500H920V548Q890 580 860 548Q830 580 800 548Q770 580 740 548Q710 580 680 548Q650 580 620 548Q590 580 560 548' +
          'Q530 580 500 548Q470 580 440 548Q410 580 380 548Q350 580 320 548Q290 580 260 548Q230 580 200 548Q170 580 140 548' +
          'Q110 580 80 548L40 548Z',
        '#7CD0C0',
      ),
  ),
  parlour: wall(
    '#DDEBFA',
    '#CFE1F5',
    '#C98A4B',
    rug('#F08A8A', '#FBC4B8') + path('M40 540V470Q40 430 80 430Q120 430 120 470V540Z', '#5A4636'),
  ),
  kitchen: wall('#E6F5E4', '#D8EED5', '#C9A57A', shelf(30, 190, 380) + shelf(540, 190, 390) + shelf(640, 370, 290)),
  school: wall(
    '#FFF3CF',
    '#FFEAB5',
    '#D9A066',
    rect(210, 50, 540, 250, 18, '#9A6230') +
      rect(226, 66, 508, 218, 10, '#2F7A62') +
      text('6 + 3 = 9', 480, 136, 110, '#F4FBF6') +
      Array.from({ length: 9 }, (_, i) =>
        circle(290 + i * 46 + (i > 5 ? 22 : 0), 236, 16, i > 5 ? '#FFC533' : '#FF9CC2'),
      ).join('') +
      rect(60, 560, 840, 34, 10, '#C98A4B') +
      rect(100, 590, 40, 130, 0, '#9A6230') +
      rect(820, 590, 40, 130, 0, '#9A6230'),
  ),
  desert: [
    sky('#FFE3B8'),
    circle(700, 150, 74, '#FFB84D') +
      path('M80 400L250 170L420 400Z', '#E9B66B') +
      path('M250 170L420 400H300Z', '#CF9650') +
      path('M330 400L440 250L550 400Z', '#E9B66B') +
      path('M440 250L550 400H470Z', '#CF9650') +
      layer(370, '#F3C67E', 22, height) +
      layer(480, '#EDB566', 16, height),
    layer(610, '#DE9F4E', 12, height),
  ],
  valley: [
    sky('#FFE1C4'),
    layer(250, '#C9D98C', 34, height) +
      layer(370, '#9CC66B', 20, height) +
      path('M-10 500Q260 440 470 476T970 452V560H-10Z', '#7CCBE3'),
    layer(560, '#6FA84C', 14, height),
  ],
  castle: before(
    land('evening', [300, 420, 560], path('M180 580Q300 400 480 400T800 580Z', '#B7C66A')),
    layer(560, '#7FA650', 14, height),
  ),
  fair: [
    sky('#3B2F78'),
    dots(40, 400, '#FFE9AE') +
      layer(330, '#5B4597', 20, height) +
      layer(470, '#7B58AE', 12, height) +
      hanging(14, ['#FFC533', '#FF7D5E', '#5FB2F0', '#8CC94A']),
    layer(590, '#E59A7A', 10, height),
  ],
  outback: land('evening', [250, 380, 600]),
} satisfies Record<string, Ground>;

/**
 * A whole robot, with the picture from the library laid over a body drawn here. The legs start at
 * y = 52, 2 units inside the body that ends at 54, and are drawn before it, so no gap shows. In
 * own it has the height 62, about twice that of a normal picture, so the same size in a scene
 * gives a much taller figure.
 */
const robot =
  '<g>' +
  line('M7 40Q0 42 2 50M25 40Q32 42 30 50', '#9B9B9B', 3.4) +
  line('M11 52V60M21 52V60', '#7E7E8A', 4.4) +
  rect(7, 31, 18, 23, 4, '#CDC4D6') +
  rect(10.5, 37, 11, 8, 2, '#F4F4F4') +
  circle(13.5, 41, 1.5, '#F92F60') +
  circle(18.5, 41, 1.5, '#00D26A') +
  line('M8 60H13M19 60H24', '#5B5B68', 3.4) +
  `${group(picture('robot'), 0, 1)}</g>`;

/** Drawings of our own, 32 units wide, with their heights. */
const own: Record<string, readonly [body: string, high: number]> = {
  cloud: [`<g>${group(cloud(0, 0), 0, 0, 0.163)}</g>`, 16],
  robot: [robot, 62],
  ...Object.fromEntries(
    (['bear', 'fox', 'frog', 'hamster', 'koala', 'polar-bear'] as const).map((name) => [
      name,
      [`<g>${bodyOf(name)}</g>`, 52] as const,
    ]),
  ),
  igloo: [
    `<g>${path('M1 20Q1 1 16 1Q31 1 31 20Z', '#D2E8F6')}${line('M2 13H30M6 6.4H26M16 1V6M10 7V13M22 7V13M6 13V20M26 13V20', '#A9CFE8', 0.9)}` +
      `${path('M10 20V16Q10 10.4 16 10.4Q22 10.4 22 16V20Z', '#5B86A8')}</g>`,
    20,
  ],
  fence: [
    `<g>${line('M1 6H31M1 11H31', '#E8D9BE', 2)}${line('M3 3V15M9.5 3V15M16 3V15M22.5 3V15M29 3V15', '#FFF7E8', 3)}</g>`,
    16,
  ],
  weed: [`<g>${line('M10 40Q4 32 10 24T10 6M20 40Q27 30 20 20T22 2M15 40Q18 34 15 27', '#2E9E6B', 3.4)}</g>`, 40],
  peak: [
    `<g>${path('M0 22L13 3Q16 0 19 3L32 22Z', '#8797B0')}${path('M16 1.2Q17.8 1.2 19 3L32 22H20L23 16L17 12Z', '#74849E')}` +
      `${path('M7.8 10.6L13 3Q16 0 19 3L24.2 10.6L20.6 9L17.6 12L14 9L11 12Z', '#FFFFFF')}</g>`,
    21,
  ],
  bow: [
    `<g>${['#F4523F', '#FF9A3D', '#FFD23F', '#4CC36B', '#3E8EE0']
      .map((color, i) =>
        line(
          `M${1 + i * 1.9} 16A${15 - i * 1.9} ${15 - i * 1.9} 0 0 1 ${31 - i * 1.9} 16`,
          color,
          2,
          'style="stroke-linecap:butt"',
        ),
      )
      .join('')}</g>`,
    16,
  ],
  burst: [
    `<g>${Array.from({ length: 12 }, (_, i) => group(line('M0 -5V-11', i % 2 ? '#FFC533' : '#FF7D9C', 1.6) + circle(0, -14, 1.3, i % 2 ? '#FF7D9C' : '#FFC533'), 16, 16, 1, i * 30)).join('')}</g>`,
    32,
  ],
  gull: [`<g>${line('M2 9Q8 1 16 9Q24 1 30 9', '#46637E', 3.4)}</g>`, 12],
  beam: [`<g>${path('M10 0H22L31 32H1Z', '#FFE98A', 'opacity=".55"')}</g>`, 32],
  reed: [
    `<g>${line('M9 40V14M17 40V8M25 40Q24 26 28 18M4 40Q6 30 2 24', '#5C9A3E', 2)}${line('M9 14V7M17 8V2', '#8C5F4A', 4)}</g>`,
    40,
  ],
};

/** Things that belong to land or weather, and have no white rim. */
const isLand =
  /^(cloud|sun.*|.*-tree|volcano|.*moon|house.*|fence|weed|reed|.*-building|hotel|hospital|school|department-store|convenience-store|window|desert-island|cactus|herb|sparkles|hut|leafy-green|sheaf-of-rice|snowflake|igloo|tent|circus-tent|roller-coaster|beam|peak|bow|burst|gull)$/;

/**
 * Draws one thing: `elephant 470 590 400` is 400 pixels wide, with its foot at (470, 590). A "-" before the name
 * mirrors it.
 */
function put(thing: string): string {
  // The parts must be separated by exactly one space. With two spaces an empty part would slip in
  // between, and the numbers after it would shift by one place.
  const [word, ...numbers] = thing.split(' ') as [string, ...string[]];
  // The assertion does not check anything at run time. A thing needs all three numbers, because a
  // missing one stays undefined and turns the position or the scale into NaN.
  const [x, y, size] = numbers.map(Number) as [number, number, number];
  // Looks at the first character alone, so the hyphens inside a name such as polar-bear have no
  // effect.
  const flip = word.startsWith('-');
  // Removes just that one character: -police-car becomes police-car. The plain name is then used
  // for the lookup in own and for the test with isLand, so a mirrored thing is treated like the
  // normal one.
  const name = flip ? word.slice(1) : word;
  // Our own drawings win over the library, which is why robot gives the whole figure and not just
  // the picture of that name. For a library picture the foot is taken to be at 30.4 of 32 units.
  // Each body in own begins with a plain g tag, and the test below relies on it to hand over the
  // body and not the name, so a new entry must begin the same way.
  const [body, high] = own[name] ?? [picture(name), 30.4];
  // Drawings are 32 units wide, so a size of 400 gives 12.5. The rim is divided by this number
  // because the group at the end multiplies it again: 4.5 / 12.5 = 0.36 units, which is 4.5 pixels
  // in the picture. At size 80 the scale is 2.5 and the rim 1.8 units, again 4.5 pixels. Land has
  // no rim, so its mirroring is done here: x runs from 32 back to 0, which keeps the drawing in
  // its own box.
  const scale = size / 32;
  // Rim and shadow have the same width on small and large things.
  const drawn = isLand.test(name)
    ? flip
      ? `<g transform="translate(32 0) scale(-1 1)">${body}</g>`
      : body
    : stickerBody(body.startsWith('<g>') ? body : name, { rim: 4.5 / scale, lift: 5 / scale, flip });
  // Turns the foot point into the top left corner. For elephant 480 590 400 that is x = 480 - 200
  // = 280 and y = 590 - 30.4 * 12.5 = 210. The whole robot with 480 650 280 has the scale 8.75 and
  // begins at y = 650 - 62 * 8.75 = 107.5, so check the space above when you enlarge a tall thing.
  return group(drawn, x - size / 2, y - high * scale, scale);
}

/** Scenes: the ground, the things behind the near land, and the things on it, each from back to front. */
const scenes: readonly (readonly [ground: keyof typeof grounds, behind: string, front: string])[] = [
  // 1 to 8: on the meadow and in the street
  [
    'meadow',
    'cloud 120 140 210, cloud 650 90 150, sun-with-face 860 150 140, evergreen-tree 890 390 190, evergreen-tree 780 380 140, deciduous-tree 110 460 290, balloon 290 180 130, honeybee 480 110 110',
    'elephant 480 590 400, -rabbit 170 620 180, duck 800 610 180, butterfly 690 230 80, watermelon 610 690 120, banana 330 705 120, cupcake 470 705 96, tulip 60 715 100, sunflower 900 715 130, lady-beetle 740 700 60',
  ],
  [
    'field',
    'cloud 130 120 210, sun-with-face 850 150 140, kite 670 180 150, balloon 490 140 110, house-with-garden 850 390 190, fence 690 420 150, deciduous-tree 180 620 430, red-apple 90 420 50, red-apple 250 300 50, red-apple 190 470 50, red-apple 60 300 46',
    'giraffe 480 660 500, -ewe 190 690 190, pig 800 690 190, sheaf-of-rice 640 470 110, honeybee 320 140 110, basket 330 712 100, blossom 620 715 80, carrot 920 715 80',
  ],
  [
    'crossing',
    'cloud 110 130 190, sun 300 160 130, balloon 480 170 120, airplane 670 150 130, cloud 870 170 200, cloud 860 90 140, department-store 130 470 240, house 330 460 190, convenience-store 640 460 200, deciduous-tree 490 470 170, office-building 850 470 240',
    'zebra 480 650 400, -hedgehog 170 670 170, rooster 800 670 180, backpack 70 715 90, postbox 900 706 110, kick-scooter 640 715 110, umbrella 300 715 90',
  ],
  [
    'field',
    'cloud 300 130 210, cloud 880 110 180, sun-with-face 110 150 140, kite 680 170 130, house 800 400 260, evergreen-tree 930 410 170, -cow 580 400 150, fence 120 400 170, fence 290 404 170, ewe 180 420 110, gull 490 130 110, gull 540 80 70',
    'tractor 450 620 400, -rooster 120 620 170, pig 820 650 200, leafy-green 90 715 110, ear-of-corn 240 715 100, carrot 400 715 96, tomato 540 715 90, potato 670 715 90, eggplant 920 715 90',
  ],
  [
    'meadow',
    'cloud 110 130 200, bow 770 240 330, gull 300 80 90, bird 372 182 70, evergreen-tree 70 430 190, house-with-garden 480 570 450, deciduous-tree 840 450 270, balloon 230 260 90',
    '-dog 160 640 200, cat 800 640 200, honeybee 540 110 90, bone 290 700 100, tulip 50 715 90, rose 400 715 90, sunflower 500 715 110, tulip 610 715 90, yarn 700 700 90, blossom 920 715 90',
  ],
  [
    'street',
    'cloud 110 130 200, sun-with-face 300 160 140, kite 880 190 140, cloud 480 100 150, school 720 480 360, deciduous-tree 110 470 220, evergreen-tree 480 470 150, balloon 580 190 100, house 310 460 150',
    'bus 340 640 420, -bicycle 780 650 220, backpack 620 712 90, dog 890 712 110, bus-stop 80 640 120, tulip 240 715 70, books 450 715 80, soccer-ball 150 712 66',
  ],
  [
    'street',
    'cloud 110 110 190, cloud 510 130 190, helicopter 700 170 170, hospital 850 470 300, hotel 640 470 260, deciduous-tree 130 480 330, black-cat 130 222 110, office-building 340 470 250, sun 310 160 130, balloon 890 170 120',
    'fire-engine 470 640 420, -police-car 130 620 200, ambulance 830 620 220, fire-extinguisher 90 715 90, firefighter 300 715 110, construction 600 715 100, droplet 710 700 60, dog 890 715 110',
  ],
  [
    'city',
    'peak 180 500 420, peak 790 490 380, cloud 110 130 200, cloud 640 90 140, sun-with-face 860 160 140, parachute 840 400 150, balloon 110 300 120, office-building 60 620 170, hotel 230 620 160, house 380 620 130, convenience-store 560 620 150, deciduous-tree 690 620 130, department-store 850 620 190',
    'helicopter 470 440 430, small-airplane 300 130 140, gull 740 260 80, -automobile 180 690 170, taxi 640 690 170, -bus 420 692 150, bicycle 880 700 120',
  ],
  // 9 to 13: near the water
  [
    'pond',
    'cloud 100 130 190, dove 290 120 110, cloud 500 100 170, balloon 690 180 110, sun-behind-cloud 870 160 150, deciduous-tree 110 380 260, deciduous-tree 880 380 220, house 690 330 120, evergreen-tree 280 330 120, butterfly 290 260 80, lotus 690 450 90, lotus 210 470 80, reed 900 560 150',
    'swan 470 580 400, -frog 150 690 140, turtle 820 660 200, lotus 330 660 110, lotus 640 660 110, snail 480 712 90, reed 40 700 130, tulip 930 715 90, fish 700 560 70',
  ],
  [
    'jungle',
    'sun 500 110 110, palm-tree 90 430 330, palm-tree 880 430 360, parrot 300 210 120, peak 660 230 260, butterfly 700 160 90, monkey 760 400 120, dove 390 290 80',
    'hippopotamus 480 610 420, -flamingo 140 620 250, duck 820 600 180, bird 500 290 90, lotus 270 690 110, watermelon 420 715 100, hibiscus 560 715 90, crocodile 720 720 130, snail 900 712 90, blossom 60 715 80',
  ],
  [
    'pond',
    'peak 260 300 420, cloud 490 130 190, gull 680 120 110, sun-behind-cloud 860 160 150, cloud 100 110 170, butterfly 290 130 100, evergreen-tree 60 400 240, evergreen-tree 170 390 170, evergreen-tree 890 400 260, evergreen-tree 770 390 180, hut 590 380 150, dove 400 170 90',
    'beaver 470 600 360, -otter 150 610 200, duck 820 590 180, wood 90 715 120, wood 240 720 120, wood 390 716 120, wood 540 720 120, wood 690 716 120, fish 850 700 100, reed 930 600 120, fish 650 520 60',
  ],
  [
    'jungle',
    'palm-tree 80 440 380, palm-tree 250 400 230, palm-tree 880 440 400, palm-tree 700 400 240, -parrot 190 210 130, monkey 790 340 160, sun 480 120 110, butterfly 390 270 80, butterfly 600 200 70',
    'crocodile 480 620 360, -frog 150 670 120, monkey 820 650 190, hibiscus 60 715 110, banana 290 715 110, coconut 410 712 90, snake 620 712 130, banana 710 700 90, hibiscus 900 715 100',
  ],
  [
    'meadow',
    'cloud 100 120 190, bow 480 250 420, sun 860 150 130, honeybee 80 230 80, deciduous-tree 100 440 250, fountain 810 470 240, evergreen-tree 930 410 160, evergreen-tree 280 400 140, dove 700 130 100',
    'peacock 480 620 420, -flamingo 160 650 260, parrot 800 660 200, tulip 50 715 110, rose 290 715 100, hibiscus 400 712 90, sunflower 560 715 120, tulip 660 715 90, rose 920 715 100, butterfly 300 260 80',
  ],
  // 14 to 20: in the sea and on the coast
  [
    'ocean',
    'cloud 120 90 170, sun 330 130 110, ship 170 300 170, desert-island 810 310 240, cloud 620 100 150, dove 480 100 80, gull 830 110 120, fish 100 560 70',
    'spouting-whale 470 590 430, -dolphin 150 520 190, seal 820 590 210, crab 100 712 100, spiral-shell 250 715 80, tropical-fish 660 660 90, coral 430 718 100, shrimp 590 716 80, star 740 712 70, anchor 890 716 100',
  ],
  [
    'deep',
    'fish 130 140 130, tropical-fish 860 140 130, jellyfish 300 230 120, fish 700 250 90, weed 60 640 160, weed 900 640 180, squid 480 140 90, blowfish 620 110 80, weed 260 630 130',
    'octopus 480 600 400, -fish 130 420 180, turtle 820 430 210, coral 110 710 150, gem-stone 330 690 80, crown 250 712 100, amphora 670 715 130, crab 480 712 110, spiral-shell 800 712 100, anchor 910 700 110, key 570 700 60',
  ],
  [
    'deep',
    'fish 110 110 80, fish 210 170 70, fish 100 220 60, jellyfish 850 200 130, tropical-fish 400 120 90, weed 80 640 180, weed 880 640 200, squid 690 130 90, blowfish 540 170 80, weed 700 630 140',
    'shark 470 520 440, -turtle 140 500 200, tropical-fish 830 430 170, coral 300 712 150, octopus 620 690 130, crab 450 712 100, anchor 130 712 130, spiral-shell 770 712 90, coral 900 712 130, blowfish 740 570 80',
  ],
  [
    'ocean',
    'cloud 140 110 200, cloud 690 90 160, sun-with-face 850 180 120, desert-island 150 330 230, ship 850 320 150, dove 300 190 80, gull 660 190 100, balloon 330 330 90, dove 480 110 110',
    'sailboat 480 590 460, -dolphin 150 540 200, seal 820 580 200, fish 300 660 90, crab 80 712 100, ring-buoy 690 680 100, spiral-shell 220 716 80, coral 400 718 90, shrimp 540 716 90, bucket 800 716 100, tropical-fish 920 660 70',
  ],
  [
    'beach',
    'balloon 100 180 130, kite 290 180 130, sun 480 160 140, sailboat 230 320 150, ship 690 270 150, dolphin 480 340 110, gull 650 130 120, palm-tree 890 460 340, cloud 870 120 180',
    'lobster 470 650 370, umbrella-on-ground 150 500 240, -octopus 130 650 150, castle 790 600 190, bucket 660 700 110, soft-ice-cream 290 712 100, spiral-shell 410 716 80, volleyball 910 700 110, crab 790 712 90, star 560 714 60, sunglasses 60 712 90',
  ],
  [
    'dark',
    'jellyfish 120 200 130, jellyfish 850 240 160, squid 320 150 100, tropical-fish 650 120 90, weed 60 650 170, weed 920 650 190, fish 480 90 80, jellyfish 700 330 90, blowfish 250 310 80',
    'jellyfish 480 560 400, -octopus 140 540 180, dolphin 820 530 210, coral 120 712 140, gem-stone 300 706 90, amphora 430 714 110, crab 580 712 100, spiral-shell 700 714 90, coral 860 712 130',
  ],
  [
    'ice',
    'cloud 110 130 200, sun-behind-cloud 480 160 150, peak 790 300 420, igloo 190 460 270, evergreen-tree 690 420 190, snowflake 680 150 100, snowflake 300 160 110, evergreen-tree 940 410 150, gull 880 90 120',
    'penguin 480 580 360, penguin 330 560 120, -seal 140 650 200, spouting-whale 810 680 230, fish 330 690 90, fish 620 690 80, fishing-pole 640 560 150, fish 470 706 80',
  ],
  // 21 to 24: in the snow
  [
    'snow',
    'cloud 480 130 180, sun-behind-cloud 110 160 150, peak 760 300 420, evergreen-tree 70 450 240, evergreen-tree 300 410 170, igloo 850 520 230, snowflake 300 160 110, mountain-cableway 670 160 130, cloud 880 90 160',
    'polar-bear 470 640 270, -seal 160 680 200, penguin 780 680 170, fishing-pole 620 540 150, fish 610 712 100, bucket 330 712 100, scarf 60 570 100, ice-skate 920 712 100, fish 340 590 60',
  ],
  [
    'rails',
    'cloud 290 150 200, cloud 420 220 130, sun 100 150 130, peak 830 310 400, peak 600 290 300, evergreen-tree 70 480 270, evergreen-tree 900 490 230, house 560 480 170, snowflake 690 140 100, gull 490 100 120, cloud 880 130 180, deer 180 510 150',
    'locomotive 350 636 380, railway-car 730 640 330, fox 100 712 100, rabbit 260 715 110, owl 410 715 90, wood 550 715 100, christmas-tree 690 716 130, sled 860 714 110',
  ],
  [
    'snow',
    'sun-behind-cloud 140 130 130, peak 200 320 400, evergreen-tree 80 560 330, evergreen-tree 880 560 360, evergreen-tree 730 500 200, moose 470 640 430, snowflake 300 160 110, airplane 480 150 130, snowflake 680 170 100, cloud 860 120 190',
    '-owl 190 600 190, rabbit 790 680 190, hot-beverage 330 706 100, sled 520 712 150, gloves 650 712 90, mushroom 70 715 90, ice-skate 920 712 90, bird 560 250 70',
  ],
  [
    'snow',
    'full-moon 860 160 130, cloud 300 130 200, house 150 500 250, evergreen-tree 310 480 180, christmas-tree 820 570 320, snowflake 100 160 110, star 680 160 100, cloud 520 100 130, evergreen-tree 690 440 200, snowflake 360 250 60',
    'snowman-without-snow 480 650 420, -penguin 200 690 180, skunk 770 690 170, wrapped-gift 900 700 120, sled 330 712 110, carrot 630 712 80, ice-skate 60 712 90',
  ],
  // 25 to 29: in space
  [
    'moon',
    'globe-showing-asia-australia 150 230 190, ringed-planet 830 230 210, comet 370 130 110, satellite 640 130 110, star 500 100 60, star 290 330 50, star 930 360 60, satellite-antenna 880 590 170',
    'rocket 480 560 430, -robot 150 660 130, alien-monster 800 670 170, telescope 300 700 120, rock 420 714 100, gem-stone 580 706 80, toolbox 680 712 100, triangular-flag 60 580 110, rock 920 714 90',
  ],
  [
    'moon',
    'flying-saucer 190 250 240, globe-showing-asia-australia 790 220 170, comet 620 130 100, star 360 110 60, star 920 330 60, ringed-planet 390 290 100, satellite 900 120 90, satellite-antenna 100 570 150, glowing-star 630 290 70',
    'robot 480 650 280, -cat 190 660 190, dog 790 660 180, battery 330 712 90, gear 90 712 100, toolbox 640 712 120, nut-and-bolt 900 706 90, wrench 750 712 80, radio 480 718 90, gem-stone 660 560 60',
  ],
  [
    'farmNight',
    'full-moon-face 130 170 130, star 300 110 60, star 690 110 60, house 830 460 240, evergreen-tree 60 480 200, deciduous-tree 230 460 170, comet 850 140 100, fence 660 470 140, star 250 260 44, beam 480 620 400',
    'flying-saucer 480 340 430, ewe 480 580 180, alien-monster 770 640 170, -cow 170 650 200, sunflower 60 715 110, rooster 330 712 110, hedgehog 620 712 110, ear-of-corn 440 716 70, mushroom 900 712 90, owl 690 400 80',
  ],
  [
    'moon',
    'globe-showing-asia-australia 790 250 220, ringed-planet 160 200 190, star 370 100 60, comet 560 130 110, star 640 280 50, satellite 350 280 110, star 930 110 60, astronaut 480 640 420',
    '-rocket 160 570 230, robot 810 690 140, rock 90 712 120, telescope 290 710 140, triangular-flag 650 600 140, gem-stone 420 700 80, gem-stone 540 712 70, camera 660 712 90, rock 920 712 100',
  ],
  [
    'dreams',
    'bow 480 520 900, full-moon-face 130 190 140, star 330 100 70, glowing-star 820 150 110, star 650 90 60, comet 900 340 100, unicorn 480 620 420',
    '-rocket 150 480 210, owl 820 500 180, cloud 480 680 420, cloud 200 690 290, cloud 770 690 300, cloud 20 640 200, cloud 950 640 200, star 330 640 70, glowing-star 640 650 80, sparkles 90 700 90, star 870 690 70, key 480 690 80, star 300 300 50, balloon 640 290 90',
  ],
  // 30 to 34: at home and at school
  [
    'playroom',
    'teapot 90 161 100, robot 184 161 56, books 262 161 90, drum 710 161 100, rocket 800 161 100, soccer-ball 886 161 90, framed-picture 480 200 170, balloon 370 330 110, balloon 590 330 110, window 160 440 210, window 810 440 210',
    'teddy-bear 480 640 390, -yo-yo 160 640 170, nesting-dolls 800 640 180, locomotive 130 714 130, puzzle-piece 290 706 90, crayon 400 712 80, dog 680 714 110, bucket 880 714 110, kite 300 470 100, alarm-clock 650 480 90',
  ],
  [
    'party',
    'balloon 90 270 140, balloon 210 210 120, balloon 870 280 150, balloon 740 210 110, teddy-bear 130 500 190, party-popper 320 300 110, dog 890 520 170, star 480 170 110, party-popper 640 310 100',
    'birthday-cake 480 560 390, -cupcake 180 580 150, wrapped-gift 770 580 170, strawberry 90 700 90, lollipop 230 705 100, doughnut 360 700 100, beverage-box 500 705 100, ice-cream 620 705 100, candy 740 700 90, cookie 870 700 100',
  ],
  [
    'parlour',
    'framed-picture 150 220 160, window 480 260 230, couch-and-lamp 780 560 400, mantelpiece-clock 310 180 90, wind-chime 672 180 130, balloon 672 350 110, potted-plant 260 540 160, framed-picture 880 170 120',
    'cat 480 660 390, -mouse 120 640 150, yarn 790 670 170, cheese-wedge 60 712 90, glass-of-milk 250 712 110, yarn 360 712 80, books 640 712 100, fish 520 716 80, teddy-bear 910 712 110',
  ],
  [
    'kitchen',
    'honey-pot 90 191 100, teapot 210 191 110, jar 340 191 100, pot-of-food 610 191 110, cherries 730 191 80, cooking 480 170 130, pineapple 860 191 110, bread 700 371 90, alarm-clock 850 371 100, window 150 450 210',
    'hamster 480 660 280, -cookie 170 640 200, cheese-wedge 800 640 220, sunflower 320 600 110, carrot 90 712 100, strawberry 220 712 80, peanuts 340 712 90, red-apple 620 712 100, grapes 740 714 80, mushroom 900 712 100',
  ],
  [
    'school',
    'mantelpiece-clock 110 190 110, globe-showing-asia-australia 860 200 130, potted-plant 860 400 150, framed-picture 110 360 130',
    'abacus 480 575 330, robot 190 570 130, backpack 790 575 210, red-apple 320 566 80, pencil 660 566 90, straight-ruler 290 715 100, books 420 718 110, soccer-ball 560 715 100, notebook 690 715 90, dog 60 715 110, cat 900 715 110',
  ],
  // 35 to 39: evenings in distant places
  [
    'desert',
    'balloon 290 170 130, cloud 480 120 190, gull 880 130 120, gull 590 220 70, palm-tree 860 470 300, palm-tree 760 440 180, tent 100 480 170, eagle 110 150 130, gull 90 290 100, cactus 640 460 110',
    'camel 470 630 420, -llama 150 650 210, lizard 800 680 170, cactus 920 640 150, rock 660 712 110, amphora 300 712 100, coconut 420 712 70, scorpion 550 712 90, rock 60 714 90, red-paper-lantern 890 712 80',
  ],
  [
    'valley',
    'volcano 800 390 330, cloud 110 130 200, butterfly 290 140 120, sun 480 160 130, palm-tree 90 460 280, palm-tree 620 420 170, evergreen-tree 260 420 130, eagle 640 150 120, palm-tree 930 500 210',
    'sauropod 430 620 440, t-rex 790 650 240, hatching-chick 170 680 140, nest-with-eggs 330 712 120, rock 60 714 100, mushroom 500 712 80, paw-prints 630 706 80, herb 700 715 90, snail 900 712 90, egg 230 712 60',
  ],
  [
    'castle',
    'sun 130 160 120, cloud 300 110 150, cloud 720 90 160, dragon 830 330 230, castle 480 500 430, evergreen-tree 90 540 240, evergreen-tree 210 550 160, evergreen-tree 900 560 200, gull 290 260 90, dove 100 300 110',
    '-unicorn 170 690 220, princess 790 690 200, crown 480 650 140, rose 60 715 90, shield 330 712 110, frog 620 716 70, rose 690 715 90, key 480 712 70, mushroom 910 712 100',
  ],
  [
    'fair',
    'burst 130 240 170, burst 850 220 160, full-moon-face 300 140 80, roller-coaster 150 520 280, circus-tent 820 560 330, ferris-wheel 480 570 460, balloon 670 190 80',
    '-carousel-horse 190 680 230, bear 790 700 120, popcorn 330 712 110, balloon 620 600 110, lollipop 440 715 90, soft-ice-cream 540 715 100, ticket 660 700 80, drum 900 712 110, doughnut 60 712 90',
  ],
  [
    'outback',
    'sun 700 190 150, peak 210 340 400, deciduous-tree 840 560 390, deciduous-tree 90 500 220, koala 800 400 70, eagle 470 160 130, cloud 110 130 190, gull 290 120 110, boomerang 880 170 120, hut 360 440 130',
    'kangaroo 450 650 430, -parrot 160 610 170, koala 770 690 130, boomerang 300 700 110, camping 640 712 130, guitar 100 712 110, fire 540 712 70, snake 420 712 80, mushroom 900 712 100',
  ],
];

/**
 * The numbers start at 1 and follow the order of scenes, 1 to 39 at present. A scene inserted in
 * the middle gives all later ones a new number, while one added at the end leaves the others
 * alone.
 */
export const jigsaws = scenes.map((_, i) => i + 1);

/**
 * Builds the contents of one picture without the svg around it, so that whole and thumbnail can
 * frame the same drawing in different ways.
 */
const drawn = (number: number) => {
  // Numbers count from 1 and the list from 0. A number with no scene gives undefined here, and
  // taking it apart throws an error, so use the numbers from jigsaws.
  const [ground, behind, front] = scenes[number - 1]!;
  // Inside this function the name sky means the finished string of the ground and hides the
  // function sky from above.
  const [sky, back, near] = grounds[ground];
  // Keeps the order of the list, so a later thing covers an earlier one where they overlap. In
  // scene 4 the house comes before the cow, which therefore stands in front of it.
  const all = (things: readonly string[]) => things.map(put).join('');
  // Splits at a comma followed by one space. A comma without the space would leave two things
  // glued together, and put would then read wrong numbers.
  const things = behind.split(', ');
  // Looks at the start of the text, before the name is separated from its numbers. A mirrored
  // mountain would begin with a hyphen, would not match here and would be drawn among the standing
  // things.
  const isFar = (thing: string) => thing.startsWith('peak');
  // Filtering keeps the order, so apart from the mountains the things stay from back to front as
  // they were written.
  const stand = things.filter((thing) => !isFar(thing));
  // The mountains go between the sky and the land, wherever they are in the list, so the land can
  // cover their feet. In scene 8 the first peak reaches from about y = 224 down to 500 and needs
  // the land in front of it. The near land then covers the feet of the standing things. The front
  // list is not sorted in this way, so a peak written there would be painted over the near land.
  return sky + all(things.filter(isFar)) + back + all(stand) + near + all(front.split(', '));
};

/**
 * The full picture in its own size. The thumbnail below shows the same drawing through a window
 * from y = 110 to y = 687 over the full width, so a thing near the top or the bottom may be cut
 * off in the menu though it is complete here. The window has nearly the same proportions as the
 * 376 by 226 image, about 2.55 units for each pixel both ways, so nothing is stretched.
 */
export const whole = (number: number): string => svg(width, height, drawn(number));

/** Returns the middle of a picture, for the menu. */
export const thumbnail = (number: number): string => svg(376, 226, drawn(number), '0 110 960 577');
