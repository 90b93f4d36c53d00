// Calm backgrounds for rounds. The middle is one large quiet area, and decorations are at the sides and the bottom.
import { circle, cloud, group, land, line, path, picture, rect, star } from '../../draw';
import { lighter, palettes, plants, scene, strokes, type Plant } from '../../draw/landscape';

/**
 * Stage coordinates, with y growing downwards. Places reach from x -240 to 2160, and anything
 * below 0 or above 1920 appears only on screens wider than 16:9.
 */
type Point = readonly [x: number, y: number];

/** Positions are counted on the stage at 16:9. Wide screens also show 240 more pixels on each side. */
const at = (name: string, x: number, y: number, size: number): Plant => ({ name, x, y, size });

/** Returns sheets of paper from the back (top of the stage) to the front (bottom). */
const sheets = (air: string, layers: readonly (readonly [top: number, fill: string, swing?: number])[]) =>
  rect(-240, 0, 2400, 1080, 0, air) +
  layers
    .map(([top, fill, swing = 40], i) => {
      // The sign flips from point to point and from sheet to sheet, so neighbouring sheets do not
      // run parallel. The factor shrinks the swing to 1, 0.75 and 0.5 in turn. A first sheet at
      // 320 with the default swing gets the heights 360, 290, 340, 280, 350 and 300. The Point
      // return type is needed, because the pairs would otherwise be inferred as plain number
      // arrays.
      const points = [-240, 260, 780, 1300, 1760, 2160].map((x, j): Point => [
        x,
        top + ((j + i) % 2 ? -swing : swing) * (1 - (j % 3) / 4),
      ]);
      // The edge colour is derived from the fill, so a layer needs just one colour in the list.
      return land(points, fill, lighter(fill, 0.4));
    })
    .join('');

/** Returns an icon in a single colour, for distant things or faint decoration. */
const shade = (name: string, x: number, y: number, size: number, fill: string) =>
  group(
    picture(name)
      .replace(/<(mask|clipPath|defs|linearGradient|radialGradient|filter)\b[\s\S]*?<\/\1>/g, '')
      .replace(/ (mask|clip-path|filter|opacity|fill-opacity)="[^"]*"/g, '')
      .replace(/(fill|stroke)="(?!none)[^"]*"/g, `$1="${fill}"`),
    x,
    y,
    size / 32,
  );

/**
 * The radius passed in is a base value, multiplied by 0.6, 0.9 and 1.2 in turn. A base of 9 gives
 * dots of 5.4, 8.1 and 10.8. The order of the places therefore decides which dots are large.
 */
const dots = (places: readonly Point[], radius: number, fill: string) =>
  places.map(([x, y], i) => circle(x, y, radius * (0.6 + (i % 3) * 0.3), fill)).join('');

/**
 * Stalks start at the bottom edge, y 1080, and only x can be chosen. A clump spreads from 84 left
 * of x to 150 right of it, so clumps closer than about 240 overlap. The brown heads come last and
 * cover the tips of the two darker stalks.
 */
const reeds = (x: number) =>
  line(`M${x} 1080Q${x + 4} 930 ${x + 12} 850M${x + 60} 1080Q${x + 70} 980 ${x + 92} 920`, '#3F8F46', 12) +
  line(`M${x - 10} 1080Q${x - 60} 960 ${x - 84} 900M${x + 70} 1080Q${x + 120} 1000 ${x + 150} 950`, '#57A94F', 10) +
  rect(x - 2, 780, 28, 84, 14, '#8A5632') +
  rect(x + 80, 856, 26, 76, 13, '#8A5632');

/**
 * The leaf is drawn around the origin and then moved, so x and y mark its middle and not a corner.
 * The same outline is painted first in dark green, 10 lower, which gives the leaf its thickness.
 * The long arc stops short of a full turn and leaves the notch. Here size is a scale factor, where
 * 1 means a leaf about 220 wide.
 */
const lily = (x: number, y: number, size: number) =>
  group(
    path('M0 -40A110 40 0 1 0 60 -33L10 -4Z', '#3F9C55', 'transform="translate(0 10)"') +
      path('M0 -40A110 40 0 1 0 60 -33L10 -4Z', '#5BB562'),
    x,
    y,
    size,
  );

/**
 * Radii repeat as 20, 32 and 44 by position in the list, so reordering the places changes the
 * sizes. The fill is mostly transparent and the rim less so, which lets the background show
 * through.
 */
const bubbles = (places: readonly Point[], fill = '#fff') =>
  places
    .map(
      ([x, y], i) =>
        `<circle cx="${x}" cy="${y}" r="${20 + (i % 3) * 12}" fill="${fill}" fill-opacity=".18" stroke="${fill}" stroke-opacity=".45" stroke-width="5"/>`,
    )
    .join('');

/**
 * The step is the side of a square tile in pixels. Lines run in both directions and are joined
 * into one path, so crossings are painted once and in one colour.
 */
const grid = (step: number, color: string, width: number) => {
  // Rounding up and adding one carries the lines past the right edge even when the step does not
  // divide 2400. A step of 180 gives 15 lines, from x -240 to 2280.
  const across = Array.from({ length: Math.ceil(2400 / step) + 1 }, (_, i) => `M${i * step - 240} 0V1080`).join('');
  // These are shifted down by 60, so the top row of tiles is cut short. With a step of 180 they
  // lie at 60, 240 and so on up to 1140, the last one below the stage.
  const down = Array.from({ length: Math.ceil(1080 / step) + 1 }, (_, i) => `M-240 ${i * step + 60}H2160`).join('');
  return line(across + down, color, width);
};

/** Floorboards below `top`. */
const floor = (top: number, fill: string, joint: string) => {
  // Upper edges of four rows of boards, 92 high, beginning just under the light strip of 20. A
  // floor at 860 gives 884, 976, 1068 and 1160. The rows end 392 below the top, so a floor that
  // starts above y 688 would need more of them to reach the bottom. The first edge gets no seam of
  // its own, and the upright joints shift by 240 between odd and even rows like real boards.
  const rows = [0, 1, 2, 3].map((row) => top + 24 + row * 92);
  return (
    rect(-240, top, 2400, 1080 - top, 0, fill) +
    rect(-240, top, 2400, 20, 0, lighter(fill, 0.3)) +
    line(
      rows
        .slice(1)
        .map((y) => `M-240 ${y}H2160`)
        .join(''),
      joint,
      5,
    ) +
    line(
      rows
        .flatMap((y, row) => [0, 1, 2, 3, 4].map((i) => `M${(row % 2 ? -60 : 180) + i * 500} ${y}V${y + 92}`))
        .join(''),
      joint,
      5,
    )
  );
};

/**
 * Unpacked by position, so reordering the palette would swap these colours without a type error.
 */
const [seaAir, seaFar, seaMiddle, sand] = palettes.sea;
/**
 * Used in the same order as the layers of the snow scene, from the sky down to the ground in
 * front.
 */
const [snowAir, snowFar, snowMiddle, snowNear] = palettes.snow;

/**
 * In each scene the order of the strings is the order of painting, so a plant placed before a
 * strip of land stands behind it, and one placed after stands in front. In the snow scene the firs
 * come before the middle land, which covers their feet, while the snowmen follow the last strip.
 * Lists that are mapped in place lose their tuple types: the market stones need assertions, and
 * the evening strips, which mix numbers and colours, are converted back with Number and String.
 * The first evening strip alternates between 822 and 774.
 */
export default {
  'play-meadow': scene(
    sheets('#D3EDBC', [
      [320, '#BCE29E'],
      [720, '#A6D584'],
    ]) +
      plants([
        at('deciduous-tree', 20, 370, 210),
        at('deciduous-tree', 1900, 350, 210),
        at('evergreen-tree', -160, 640, 190),
        at('evergreen-tree', 2080, 660, 190),
        at('mushroom', 70, 660, 84),
        at('mushroom', 1846, 670, 84),
        at('tulip', 84, 1010, 104),
        at('sunflower', 1840, 1010, 112),
        at('blossom', -120, 980, 90),
        at('tulip', 2040, 960, 100),
      ]),
  ),
  'play-forest': scene(
    sheets('#CBE6C0', [
      [260, '#A9D49B'],
      [640, '#8DC37F'],
      [980, '#74B26A', 20],
    ]) +
      plants([
        at('evergreen-tree', -120, 420, 300),
        at('evergreen-tree', 60, 500, 250),
        at('evergreen-tree', 1870, 490, 260),
        at('evergreen-tree', 2060, 430, 300),
        at('deciduous-tree', -90, 820, 260),
        at('deciduous-tree', 2020, 830, 260),
        at('mushroom', 60, 1040, 110),
        at('herb', 1860, 1046, 100),
        at('mushroom', 1990, 1050, 90),
      ]),
  ),
  'play-pond': scene(
    sheets('#CDE9C2', [[110, '#8FD3EE', 14]]) +
      strokes('#B9E5F6', [
        [240, 260],
        [700, 210],
        [1240, 280],
        [1620, 230],
        [120, 560],
        [1720, 600],
        [420, 900],
        [1380, 920],
        [900, 620],
      ]) +
      lily(40, 420, 0.8) +
      lily(1900, 380, 0.9) +
      lily(1660, 800, 0.7) +
      land(
        [
          [-240, 1010],
          [300, 1030],
          [960, 1046],
          [1600, 1030],
          [2160, 1006],
        ],
        '#8CCB68',
        '#B4E093',
      ) +
      reeds(30) +
      reeds(1800) +
      reeds(-180) +
      reeds(2040),
  ),
  'play-sea': scene(
    rect(-240, 0, 2400, 1080, 0, seaAir) +
      cloud(160, 20, 0.8) +
      cloud(1560, 10, 0.9) +
      land(
        [
          [-240, 160],
          [600, 172],
          [1300, 158],
          [2160, 170],
        ],
        seaFar,
        '#A8DBF3',
      ) +
      land(
        [
          [-240, 420],
          [300, 400],
          [900, 430],
          [1500, 402],
          [2160, 424],
        ],
        seaMiddle,
        '#86C6EA',
      ) +
      strokes('#86C6EA', [
        [100, 560],
        [620, 640],
        [1180, 540],
        [1700, 640],
        [320, 780],
        [1420, 790],
      ]) +
      strokes('#A8DBF3', [
        [300, 270],
        [960, 300],
        [1500, 260],
      ]) +
      land(
        [
          [-240, 880],
          [160, 940],
          [700, 990],
          [1220, 992],
          [1740, 944],
          [2160, 876],
        ],
        sand,
        '#FFF4D2',
      ) +
      plants([
        at('palm-tree', -60, 960, 330),
        at('palm-tree', 1990, 960, 330),
        at('spiral-shell', 170, 1050, 84),
        at('crab', 1740, 1050, 96),
      ]),
  ),
  'play-deep': scene(
    sheets('#8FD3EE', [
      [260, '#6FC0E4'],
      [620, '#55AAD6'],
    ]) +
      bubbles([
        [90, 300],
        [160, 190],
        [1800, 260],
        [1850, 420],
        [60, 640],
        [1760, 90],
      ]) +
      land(
        [
          [-240, 950],
          [260, 990],
          [900, 1016],
          [1500, 1000],
          [2160, 944],
        ],
        '#F3DFA8',
        '#FBEFCB',
      ) +
      plants([
        at('coral', 40, 1040, 190),
        at('coral', 1880, 1036, 200),
        at('herb', 210, 1060, 110),
        at('spiral-shell', 1700, 1060, 80),
        at('coral', -170, 1010, 170),
        at('coral', 2080, 1010, 170),
      ]),
  ),
  'play-snow': scene(
    rect(-240, 0, 2400, 1080, 0, snowAir) +
      dots(
        [
          [120, 90],
          [420, 150],
          [760, 60],
          [1120, 130],
          [1480, 70],
          [1780, 160],
          [40, 300],
          [1880, 330],
          [980, 230],
          [-130, 180],
          [2060, 90],
        ],
        9,
        '#fff',
      ) +
      land(
        [
          [-240, 330],
          [300, 270],
          [820, 340],
          [1380, 280],
          [2160, 340],
        ],
        snowFar,
        '#F6FBFF',
      ) +
      plants([
        at('evergreen-tree', 30, 420, 200),
        at('evergreen-tree', 1890, 420, 210),
        at('evergreen-tree', -140, 450, 240),
        at('evergreen-tree', 2070, 450, 240),
      ]) +
      land(
        [
          [-240, 420],
          [340, 440],
          [960, 420],
          [1560, 446],
          [2160, 416],
        ],
        snowMiddle,
        '#fff',
      ) +
      land(
        [
          [-240, 970],
          [340, 1000],
          [960, 1024],
          [1560, 1004],
          [2160, 966],
        ],
        snowNear,
        '#DCEBF8',
      ) +
      plants([at('snowman-without-snow', 80, 1020, 190), at('snowman-without-snow', 2040, 1010, 180)]),
  ),
  'play-space': scene(
    rect(-240, 0, 2400, 1080, 0, '#12294A') +
      dots(
        [
          [70, 210],
          [260, 70],
          [430, 330],
          [640, 130],
          [860, 260],
          [1060, 60],
          [1290, 300],
          [1480, 110],
          [1690, 270],
          [1860, 480],
          [90, 560],
          [560, 520],
          [1180, 600],
          [1560, 560],
          [-140, 360],
          [2060, 190],
          [300, 760],
          [1700, 760],
        ],
        5,
        '#6E8FBF',
      ) +
      group(star('#FFD76A', 4), 1500, 190, 0.34) +
      group(star('#FFD76A', 4), 300, 200, 0.28) +
      plants([at('ringed-planet', 70, 420, 200)]) +
      circle(1900, 330, 84, '#F29A7A') +
      path('M1818 312Q1900 350 1982 312A84 84 0 0 1 1982 350Q1900 388 1818 350Z', '#DE7F5F') +
      land(
        [
          [-240, 930],
          [260, 970],
          [900, 1010],
          [1500, 980],
          [2160, 920],
        ],
        '#6C54B8',
        '#8D78D2',
      ) +
      [
        [120, 1040, 50],
        [620, 1056, 30],
        [1400, 1050, 38],
        [1800, 1030, 54],
      ]
        .map(([x, y, r]) => `<ellipse cx="${x}" cy="${y}" rx="${r}" ry="${r! * 0.34}" fill="#5A44A0"/>`)
        .join(''),
  ),
  'play-room': scene(
    rect(-240, 0, 2400, 1080, 0, '#FCEBCD') +
      Array.from({ length: 13 }, (_, i) => rect(-240 + i * 190, 0, 95, 860, 0, '#F9E4BF')).join('') +
      rect(-240, 836, 2400, 30, 0, '#F4D7A5') +
      floor(860, '#D9A163', '#C58C4E') +
      plants([at('potted-plant', 70, 900, 210), at('teddy-bear', 1860, 920, 190), at('potted-plant', 2070, 900, 220)]),
  ),
  'play-evening': scene(
    rect(-240, 0, 2400, 1080, 0, '#FFE3C2') +
      circle(1240, 330, 150, '#FFF0D6') +
      cloud(700, 70, 0.9, '#FFF3E0', '#FFD5AB') +
      cloud(1030, 20, 0.7, '#FFF3E0', '#FFD5AB') +
      shade('ferris-wheel', -236, 250, 560, '#FFCFA6') +
      shade('circus-tent', 1640, 380, 440, '#FFCFA6') +
      [
        [800, '#FFC79E', '#FFD9B8'],
        [920, '#E59A7A', '#F2B595'],
        [1020, '#8A6FAE', '#A58CC6'],
      ]
        .map(([y, fill, edge], i) =>
          land(
            [-240, 300, 860, 1400, 2160].map((x, j): Point => [x, Number(y) + ((i + j) % 2 ? -26 : 22)]),
            String(fill),
            String(edge),
          ),
        )
        .join(''),
  ),
  'play-market': scene(
    rect(-240, 0, 2400, 1080, 0, '#DDF0FB') +
      cloud(1540, 60, 0.9) +
      cloud(260, 40, 0.8) +
      land(
        [
          [-240, 430],
          [420, 400],
          [1100, 440],
          [2160, 400],
        ],
        '#CDE9C2',
        '#E6F6DF',
      ) +
      plants([at('deciduous-tree', 1890, 500, 220), at('deciduous-tree', -60, 500, 220)]) +
      land(
        [
          [-240, 640],
          [480, 660],
          [1240, 636],
          [2160, 650],
        ],
        '#F5DEB5',
        '#FFF0D2',
      ) +
      [
        [60, 780],
        [560, 900],
        [1100, 760],
        [1500, 980],
        [1800, 800],
        [260, 1000],
      ]
        .map(([x, y]) => rect(x!, y!, 120, 18, 9, '#EBCF9F'))
        .join(''),
  ),
  'play-bath': scene(
    rect(-240, 0, 2400, 1080, 0, '#DDF0FB') +
      grid(180, '#C3E3F5', 6) +
      bubbles([
        [150, 480],
        [420, 420],
        [640, 300],
        [1250, 300],
        [1500, 400],
        [1780, 500],
      ]) +
      land(
        [
          [-240, 930],
          [420, 950],
          [1100, 940],
          [2160, 930],
        ],
        '#8FD3EE',
        '#fff',
        { rim: 22 },
      ) +
      strokes('#B9E5F6', [
        [120, 1030],
        [800, 1020],
        [1600, 1036],
      ]),
  ),
};
