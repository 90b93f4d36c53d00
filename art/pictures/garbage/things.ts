// Pieces of waste. Things that the icon set lacks are drawn here, in its units (32 wide).
import { circle, line, path, rect, sticker } from '../../draw';

/**
 * Unlike a circle this takes two radii, for round things seen at an angle.
 */
const ellipse = (x: number, y: number, rx: number, ry: number, fill: string) =>
  `<ellipse cx="${x}" cy="${y}" rx="${rx}" ry="${ry}" fill="${fill}"/>`;

/**
 * The label covers the full body width, from 8 to 24, and the highlight comes last so that it
 * crosses both.
 */
const bottle =
  rect(12.5, 2, 7, 4, 1.2, '#3E8E6E') +
  path('M13 6H19V11Q24 14 24 19V27Q24 30 21 30H11Q8 30 8 27V19Q8 14 13 11Z', '#7CCFB0') +
  rect(8, 18, 16, 7, 0, '#EAF7F1') +
  line('M11 14V27', '#B9E8D8', 1.6);
/**
 * The dark tip repeats the top of the stem, so it must move with the peel.
 */
const bananaPeel =
  path(
    'M15 4H18L18.5 10Q27 13 29 22Q25 19 21 18Q22 24 20 29Q17 24 16 19Q13 24 7 27Q9 22 11 18Q7 18 3 20Q7 12 14.5 10Z',
    '#FCD53F',
  ) +
  path('M15 4H18L18.3 8H14.800Z', '#6D4534') +
  line('M16.5 11V19M14 12L10 18M19.5 12L22 18', '#E8B31E', 1.2);
/**
 * The mound and the bowl meet at y 16. The sticks come last and lean over the rim.
 */
const leftovers =
  path('M6 16Q8 9 16 9T26 16Z', '#FFFDF4') +
  circle(11, 13, 1.6, '#F2C46B') +
  circle(20, 12, 1.8, '#86D72F') +
  circle(16, 14, 1.4, '#F8312F') +
  path('M3 16H29Q29 27 20 28H12Q3 27 3 16Z', '#5FA8DD') +
  rect(11, 27, 10, 3, 1, '#3F7FB5') +
  line('M19 10L28 3M22 11L30 6', '#B4804E', 1.6);
/**
 * The darker front shares the lower curve of the shell but dips in the middle, so the jagged edge
 * stays visible above it. The third path is the loose upper piece.
 */
const eggShell =
  path('M4 17L8 21L11 16L15 21L18 16L22 21L25 16L28 19Q27 29 16 29T4 17Z', '#FBEBD3') +
  path('M4 17Q4 29 16 29T28 19Q24 26 16 26T4 17Z', '#E9CFA8') +
  path('M13 4Q22 4 24 13L20 15L18 11L14 14L12 10L8 12Q9 6 13 4Z', '#FFF6E6');
/**
 * The ribs get shorter towards the tail: 10, 9 and 7. The spine is drawn again, thin and darker,
 * over the joints.
 */
const fishBone =
  path('M3 16Q5 9 12 10V22Q5 23 3 16Z', '#D5E0EA') +
  circle(7, 14.5, 1.4, '#1B3350') +
  line('M12 16H25M15 11V21M18.5 11.500V20.500M22 12.500V19.5', '#D5E0EA', 2.2) +
  path('M24 16L30 10V22Z', '#D5E0EA') +
  line('M12 16H25', '#B4C4D3', 0.8);
/**
 * The stronger colour starts at y 22 and repeats the lower corners of the bottle, so it looks like
 * the filling.
 */
const polish =
  rect(12, 2, 8, 13, 2, '#3B3B4F') +
  rect(13.5, 3.5, 1.6, 10, 0.8, '#6B6B85') +
  path('M8 18Q8 15 11 15H21Q24 15 24 18V27Q24 30 21 30H11Q8 30 8 27Z', '#FF6DC6') +
  path('M8 22H24V27Q24 30 21 30H11Q8 30 8 27Z', '#F70A8D') +
  rect(10.5, 17.5, 2, 9, 1, '#FFC3E8');
/**
 * The handle comes first, so the can hides its ends. The spilled paint comes last, because it runs
 * over the label.
 */
const paint =
  line('M6 12Q16 -4 26 12', '#8A97A6', 1.8) +
  path('M5 11H27V27Q27 30 16 30T5 27Z', '#C7D0DA') +
  rect(5, 15, 22, 8, 0, '#FF822D') +
  ellipse(16, 11, 11, 3, '#F8312F') +
  path('M9 12Q9 21 11 21T13 13Q17 14 18 13V24Q18 26 19.5 26T21 24V13Z', '#F8312F');
/**
 * The rim drops from y 8 to 12 on the right, where a piece is missing. The last path is that
 * piece, lying above the gap.
 */
const pot =
  path('M5 8H17L15 13L19 12H27V14H5Z', '#E87A4A') +
  path('M6 14H26L24 28Q24 30 21 30H11Q8 30 8 28Z', '#D9622F') +
  line('M17 14L14 19L18 22L15 30', '#8C3A17', 1.4) +
  path('M24 4L29 7L27 11L22 9Z', '#D9622F');
/**
 * The heap ends flat at y 25, inside the pan, and its crumbs are painted last.
 */
const dust =
  line('M16 2V12', '#B4804E', 2.6) +
  path('M4 26L8 12H24L28 26Q28 29 25 29H7Q4 29 4 26Z', '#7C8CA0') +
  path('M7 25Q8 19 13 20Q15 15 19 19Q25 18 25 25Z', '#B9A98D') +
  circle(12, 22.5, 1, '#8E7C5E') +
  circle(18, 21.5, 1.2, '#8E7C5E') +
  circle(21, 23.5, 0.8, '#8E7C5E');
/** A line with straight ends. */
const cut = (d: string, stroke: string, width: number) =>
  `<path d="${d}" fill="none" stroke="${stroke}" stroke-width="${width}"/>`;
/** Returns a cigarette end. Its filter is outside the ashtray, and its burnt end is in the ash. */
const butt = (x: number, y: number, dx: number, dy: number) => {
  // Returns the point at a share of the way from the burnt end (0) to the end of the filter (1).
  // For a start of 12.5, 19.5 and a direction of -7, -9, the share 0.5 gives "9 15", where the
  // filter begins.
  const at = (share: number) => `${x + dx * share} ${y + dy * share}`;
  return (
    line(`M${at(0)}L${at(1)}`, '#FFFFFF', 4.4) +
    line(`M${at(0.5)}L${at(1)}`, '#F29A3F', 4.4) +
    line(`M${at(0)}L${at(0.06)}`, '#3B3B4F', 4.4) +
    cut(`M${at(0.5)}L${at(0.52)}`, '#C8742A', 4.4)
  );
};
/**
 * The ellipses go from the outside to the inside: the base, the rim, the hollow and the ash. The
 * ends follow, so that they lie on the ash and stick out over the rim in three directions.
 */
const cigaretteEnds =
  ellipse(16, 22.5, 14, 7, '#5F7C9B') +
  ellipse(16, 20, 14, 7, '#9DB9D3') +
  ellipse(16, 20.5, 10.5, 4.8, '#4E6781') +
  ellipse(16, 21.5, 8, 3, '#B9B4AB') +
  butt(12.5, 19.5, -7, -9) +
  butt(16.5, 18.5, 1.5, -13) +
  butt(20.5, 20, 8, -8);
/**
 * The narrower light stroke lies on the wide one and leaves a glass edge. The metal caps use
 * straight ends so that they stop sharply, and the pins stand beyond them in pairs.
 */
const tube =
  line('M8.5 23.5L23.5 8.500', '#BFE3F5', 8) +
  line('M8 23L23 8', '#F6FCFF', 5) +
  cut('M6.5 25.5L8.5 23.500M23.500 8.500L25.500 6.5', '#8A97A6', 8.6) +
  line('M3.500 26.500L5 25M5.500 28.500L7 27M25 5L26.500 3.500M27 7L28.500 5.500', '#5F6E80', 1.4);

/**
 * The number before the underscore is the group, and the one after it counts within the group. A
 * value is either an icon name or markup drawn above. Both are plain strings, so the compiler
 * doesn't notice a misspelt name.
 */
const things: Record<string, string> = {
  '1_1': 'canned-food',
  '1_2': 'backpack',
  '1_3': 'books',
  '1_4': 't-shirt',
  '1_5': bottle,
  '1_6': 'nut-and-bolt',
  '1_7': 'newspaper',
  '1_8': 'package',
  '1_9': 'bucket',
  '1_10': 'running-shoe',
  '2_1': 'bone',
  '2_2': bananaPeel,
  '2_3': leftovers,
  '2_4': 'leafy-green',
  '2_5': eggShell,
  '2_6': fishBone,
  '3_1': 'pill',
  '3_2': 'battery',
  '3_3': 'light-bulb',
  '3_4': 'thermometer',
  '3_5': polish,
  '3_6': paint,
  '3_7': tube,
  '4_1': pot,
  '4_2': 'brick',
  '4_3': dust,
  '4_4': cigaretteEnds,
};

/**
 * Names and markup take the same way through the sticker function, and the ids stay as keys.
 */
export default Object.fromEntries(Object.entries(things).map(([id, name]) => [id, sticker(name, { size: 140 })]));
