/*
 * Draws the surroundings of the boat as SVG strings: the bridge, the water, and the things on the
 * bank and at the seats. Small builders place a lantern, a roof or a wave by numbers, and the
 * larger pictures put their strings together from back to front. Everything is computed once, when
 * the module loads, and exported by name.
 */
import { circle, cutOut, group, line, path, rect, svg, text } from '../../draw';

const stone = ['#D8DEE8', '#B7C1D0', '#95A2B5'] as const;

/**
 * `x` is the middle, and `y` is near the top of the red body. The whole lantern reaches from y -
 * 26 to y + 96. On the bridge, y = 180 puts the upper end of its string at 154, exactly at the
 * lower edge of the roof.
 */
const lantern = (x: number, y: number) =>
  line(`M${x} ${y - 26}v20M${x} ${y + 62}v34`, '#FFC533', 6) +
  `<ellipse cx="${x}" cy="${y + 28}" rx="38" ry="34" fill="#F4523F"/>` +
  line(
    `M${x - 14} ${y}Q${x - 24} ${y + 28} ${x - 14} ${y + 56}M${x + 14} ${y}Q${x + 24} ${y + 28} ${x + 14} ${y + 56}`,
    '#B93325',
    5,
  ) +
  rect(x - 20, y - 10, 40, 12, 5, '#FFC533') +
  rect(x - 20, y + 54, 40, 12, 5, '#FFC533');

/**
 * `x` is the middle, `half` is half the width without the curved tips, and `high` is the distance
 * from `y` up to the ridge. The tips reach 54 further on each side: with 350 and 274 they are at
 * 22 and 678, just inside the bridge's width of 700.
 */
const roof = (x: number, y: number, half: number, high: number) =>
  path(
    `M${x - half - 54} ${y - 26}Q${x - half - 10} ${y - 8} ${x - half + 40} ${y - high}H${x + half - 40}Q${x + half + 10} ${y - 8} ${x + half + 54} ${y - 26}Q${x + half + 36} ${y + 26} ${x + half - 10} ${y + 26}H${x - half + 10}Q${x - half - 36} ${y + 26} ${x - half - 54} ${y - 26}Z`,
    '#3F7F8C',
  ) +
  line(`M${x - half + 6} ${y + 16}H${x + half - 6}`, '#FFC533', 14) +
  Array.from({ length: 9 }, (_, i) => {
    // Runs from -1 to 1 in nine steps, so the middle rib is upright and the others spread evenly
    // to both sides.
    const at = -1 + i / 4;
    return line(`M${x + at * (half - 60)} ${y - high + 10}L${x + at * (half - 16)} ${y}`, '#2E6470', 7);
  }).join('') +
  line(`M${x - half + 36} ${y - high}H${x + half - 36}`, '#2E6470', 16);

/** Stones of a wall that gets wider towards the bottom. */
const blocks = Array.from({ length: 7 }, (_, row) => {
  const y = 332 + row * 54;
  // The rows follow the slanted sides of the wall, which move out by about 4.9 pixels for every 54
  // pixels of height. If the wall's path changes, these numbers must change too.
  const [from, to] = [68 - row * 4.9, 632 + row * 4.9];
  return Array.from({ length: 7 }, (_, i) => {
    // Stones are 96 wide and 110 apart, and odd rows move by half that distance. Both ends are
    // limited to the row, so the outer stones are cut to fit.
    const start = Math.max(from, 30 + i * 110 - (row % 2 ? 55 : 0));
    const end = Math.min(to, 126 + i * 110 - (row % 2 ? 55 : 0));
    // One stone in four is lighter. The light ones move one place to the right with each row: 0
    // and 4 in the first, 1 and 5 in the second.
    const fill = (i * 3 + row) % 4 ? '#C9D1DD' : stone[0];
    // Drops thin slivers, and also stones that lie outside the row, whose width would be negative.
    // In the first row the last stone would go from 690 to 632. In the second, the first one would
    // be only 8 pixels wide.
    return end - start > 20 ? rect(Math.round(start), y, Math.round(end - start), 42, 10, fill) : '';
  }).join('');
}).join('');

/** The end of a covered bridge. The boat passes behind these stones. */
const bridge = cutOut(
  700,
  740,
  path('M60 320H640L676 716H24Z', stone[1]) +
    blocks +
    // Steps from the bank to the bridge.
    [0, 1, 2, 3, 4, 5, 6]
      .map((i) => rect(250 - i * 16, 330 + i * 54, 200 + i * 32, 58, 8, i % 2 ? stone[0] : '#EEF1F6'))
      .join('') +
    rect(84, 150, 532, 176, 0, '#6B3A2E') +
    rect(250, 170, 200, 160, 0, '#4B2A24') +
    [96, 236, 432, 572]
      .map((x) => rect(x, 140, 32, 196, 8, '#D93A2B') + rect(x - 8, 314, 48, 22, 6, stone[2]))
      .join('') +
    line(
      'M128 270H236M464 270H572M128 300H236M464 300H572M164 270V300M200 270V300M500 270V300M536 270V300',
      '#FFC533',
      8,
    ) +
    roof(350, 128, 274, 84) +
    lantern(182, 180) +
    lantern(518, 180) +
    [92, 608]
      .map(
        (x) =>
          rect(x - 34, 566, 68, 120, 10, stone[2]) +
          circle(x, 548, 36, stone[0]) +
          circle(x, 540, 24, '#EEF1F6') +
          circle(x - 9, 536, 4, '#4F6178') +
          circle(x + 9, 536, 4, '#4F6178') +
          line(`M${x - 8} 549q8 8 16 0`, '#4F6178', 4),
      )
      .join(''),
);

/**
 * Waves in front of the hull. Each piece is two pixels longer than the distance to the next, so that there is no gap.
 */
const crest = (y: number) => `M-20 ${y}Q20 ${y - 22} 60 ${y}T140 ${y}T220 ${y}T300 ${y}T380 ${y}T460 ${y}T540 ${y}`;
/**
 * One full wave is 160 pixels long, so the distance of 480 between pieces holds exactly three, and
 * the crest continues at the same height. Another width must keep a multiple of 160, plus the two
 * pixels of overlap. The crest runs past both sides of the picture, so its ends don't show.
 */
const wave = (water: string, stroke: string) =>
  svg(
    482,
    86,
    path(`${crest(24)}V86H-20Z`, water) +
      line(crest(24), '#fff', 9) +
      line('M90 62q24 -12 48 0M330 66q24 -12 48 0', stroke, 7),
  );

/** A banner of the festival on a bamboo pole. */
const flag = (fill: string, edge: string) =>
  cutOut(
    170,
    330,
    path('M34 30L156 76L34 150Z', edge) +
      path('M34 46L126 78L34 132Z', fill) +
      circle(62, 86, 17, '#FFF3DC') +
      circle(62, 86, 8, edge) +
      rect(22, 14, 14, 306, 7, '#8BB25A') +
      [90, 170, 250].map((y) => rect(19, y, 20, 8, 4, '#5F8A38')).join(''),
    undefined,
    7,
  );

/** Rice wrapped in leaves, tied with a string. */
const rice = (x: number, y: number, turn = 0) =>
  group(
    path('M0 -62Q10 -70 20 -60L70 28Q72 42 56 44H-40Q-56 42 -52 28Z', '#3F8F46') +
      path('M0 -62Q6 -68 14 -64L2 44H-40Q-56 42 -52 28Z', '#5BB562') +
      line('M-34 0Q8 18 50 2M-24 -18L26 40', '#F3DDB4', 6),
    x,
    y,
    1,
    turn,
  );
/**
 * The basket is painted last, so that it hides the lower ends of the two rear pieces.
 */
const zongzi = cutOut(
  270,
  190,
  rice(92, 108, -4) +
    rice(186, 112, 6) +
    rice(138, 74) +
    path('M14 146H256Q246 180 206 180H64Q24 180 14 146Z', '#C98A4B') +
    path('M14 146H256L252 158H18Z', '#E0AC72'),
);

/** Water that splashes when the boat starts. */
const splash = svg(
  220,
  170,
  path('M10 160Q20 70 60 100Q60 10 104 60Q150 0 156 84Q204 64 210 160Z', '#fff') +
    path('M34 160Q44 100 70 122Q74 60 106 96Q140 50 144 112Q180 100 188 160Z', '#BFE6F7') +
    circle(30, 50, 11, '#fff') +
    circle(186, 36, 9, '#fff') +
    circle(120, 22, 7, '#fff'),
);

/** Water below a boat that isn't moving. It has pointed ends. */
const pool = `M10 40Q46 16 82 40${Array.from({ length: 10 }, (_, i) => `T${164 + i * 82} 40`).join('')}`;
/**
 * The same curve closes the water and draws its white edge, so the two can't drift apart. In the
 * lower side, `T` mirrors the control point, which makes the bottom smooth at x = 490.
 */
const wake = svg(
  980,
  110,
  path(`${pool}Q860 104 490 104T10 40Z`, '#8FD3EE') +
    line(pool, '#fff', 9) +
    line('M160 78q24 -12 48 0M430 84q24 -12 48 0M720 78q24 -12 48 0', '#B9E5F6', 7),
);

/**
 * The dashes of the empty seat fit its ring: the circumference is about 414.7, and twelve times 20
 * + 14.5 is 414. A new radius needs new dashes, or the last gap looks wrong.
 */
export default {
  bridge,
  wake,
  'wave-day': wave('#8FD3EE', '#B9E5F6'),
  'wave-evening': wave('#8FB4DE', '#B4CFEC'),
  splash,
  zongzi,
  'flag-red': flag('#F4523F', '#FFC533'),
  'flag-blue': flag('#3E8EDB', '#FFE28F'),
  /** An empty seat. */
  seat: svg(
    150,
    150,
    `<circle cx="75" cy="75" r="66" fill="#fff" fill-opacity=".45" stroke="#fff" stroke-width="6" stroke-dasharray="20 14.500" stroke-linecap="round"/>`,
  ),
  'seat-now': svg(
    170,
    170,
    `<circle cx="85" cy="85" r="72" fill="#FFF6D9" fill-opacity=".9" stroke="#D98A0B" stroke-width="18"/>` +
      `<circle cx="85" cy="85" r="72" fill="none" stroke="#FFC533" stroke-width="12"/>` +
      text('?', 85, 66, 84, '#D98A0B'),
  ),
};
