// A garden and a market stall. By day they are the first screen. At night, nothing bright is where the digits appear.
import { circle, cloud, group, land, line, path, picture, rect } from '../../draw';
import { scattered, scene } from '../../draw/landscape';

/**
 * A position as x and y. The backgrounds here start at x -240 and are 2400 wide, so x runs from
 * -240 to 2160, and y grows downwards.
 */
type Point = readonly [x: number, y: number];

/**
 * The radius follows the index and cycles through 3, 4 and 5, so the dots differ in size without
 * any random numbers.
 */
const stars = (fill: string) =>
  scattered(26, 760)
    .map(([x, y], i) => circle(x, y, 3 + (i % 3), fill))
    .join('');

/**
 * Builds an outline for land() from six fixed x positions that reach both edges of the picture.
 * Even points lie above top by swing and odd ones below it: hill(880, 26) starts at y 854, then
 * goes to 906, then back to 854.
 */
const hill = (top: number, swing: number): readonly Point[] =>
  [-240, 180, 640, 1120, 1560, 2160].map((x, i) => [x, top + (i % 2 ? swing : -swing)]);

/**
 * Petals on the ground at night, built once when the module loads. Everything about a petal
 * follows from its index, so the picture is the same each time.
 */
const petals = Array.from({ length: 44 }, (_, i) => {
  // The fractional part of i times a constant spreads the petals without visible rows. It stays
  // below 1, so x stays within -240 to 2160 and y within 1000 to 1070. For i = 1 this gives about
  // x 1572 and y 1040.
  const [x, y] = [((i * 0.754878) % 1) * 2400 - 240, 1000 + ((i * 0.56984) % 1) * 70];
  // Every third petal, starting with the first, gets the lighter color. The turn grows by 47 and
  // wraps at 180, so petal 4 has 188 % 180 = 8.
  return group(path('M0 0Q16 -12 30 0Q16 12 0 0Z', i % 3 ? '#8F5C86' : '#B9749B'), x, y, 1, (i * 47) % 180);
}).join('');

/** A stone lantern with a small light. */
const lantern = (x: number, y: number, size: number) =>
  group(
    rect(-46, -16, 92, 18, 6, '#4B4678') +
      rect(-16, -92, 32, 80, 6, '#3F3B6A') +
      rect(-44, -112, 88, 22, 8, '#4B4678') +
      rect(-32, -166, 64, 56, 6, '#3F3B6A') +
      rect(-18, -156, 36, 38, 6, '#F2B36B') +
      path('M-70 -164Q-30 -178 -14 -206H14Q30 -178 70 -164Z', '#4B4678') +
      circle(0, -212, 10, '#4B4678'),
    x,
    y,
    size,
  );

/** The stall's awning, which hangs from the upper edge. */
const awning = (one: readonly [fill: string, edge: string], other: readonly [fill: string, edge: string]) =>
  Array.from({ length: 21 }, (_, i) => {
    // Stripes are 120 wide and touch each other. The last one starts at 2160, so the awning
    // reaches past the right edge.
    const x = -240 + i * 120;
    // The first stripe has index 0 and so takes its colors from the second argument, other.
    const [fill, edge] = i % 2 ? one : other;
    // The same shape is drawn twice. The edge copy comes first and 8 lower, so only a thin rim of
    // it shows below the stripe. The arc bulges 44 below y 56, which makes the scallop.
    return (
      path(`M${x} 0H${x + 120}V56A60 44 0 0 1 ${x} 56Z`, edge, 'transform="translate(0 8)"') +
      path(`M${x} 0H${x + 120}V56A60 44 0 0 1 ${x} 56Z`, fill)
    );
  }).join('');

/**
 * Five overlapping petals in a ring around the center, which is drawn last so that it covers the
 * place where they meet.
 */
const blossom = (x: number, y: number, fill: string) =>
  [0, 72, 144, 216, 288]
    .map((turn) => {
      // Math.sin and Math.cos need radians.
      const angle = (turn * Math.PI) / 180;
      // With sine for x and a subtracted cosine for y, turn 0 points straight up. At turn 72
      // around 0, 0, the petal lands at 11, -4 after rounding.
      return circle(Math.round(x + 12 * Math.sin(angle)), Math.round(y - 12 * Math.cos(angle)), 10, fill);
    })
    .join('') + circle(x, y, 6, '#FFC533');

/**
 * Offsets from the foot of a cherry tree, so a negative y is up in the crown. They are drawn
 * inside the tree's group and therefore scale with it. Trees smaller than 0.5 skip them.
 */
const blossoms: readonly Point[] = [
  [-140, -256],
  [-96, -300],
  [-58, -362],
  [-20, -300],
  [-60, -236],
  [22, -232],
  [44, -368],
  [72, -304],
  [134, -282],
  [108, -226],
];

/** A cherry tree in bloom, with its foot at this position. The blossoms of distant trees are too small to see. */
const cherryTree = (x: number, y: number, size: number) =>
  group(
    line('M0 10Q-12 -110 -6 -190M-8 -120Q-50 -170 -96 -210M-6 -150Q40 -190 92 -230', '#7A5A4C', 30) +
      line('M-8 0Q-18 -110 -12 -190', '#94705F', 8) +
      circle(-118, -218, 84, '#F5A3C0') +
      circle(112, -232, 88, '#F5A3C0') +
      circle(0, -236, 104, '#F5A3C0') +
      circle(-112, -246, 80, '#FFC4D8') +
      circle(108, -262, 82, '#FFC4D8') +
      circle(-52, -326, 86, '#FFC4D8') +
      circle(58, -334, 80, '#FFC4D8') +
      circle(0, -268, 96, '#FFC4D8') +
      (size < 0.5 ? [] : blossoms).map(([cx, cy]) => blossom(cx, cy, '#FFDDE8')).join(''),
    x,
    y,
    size,
  );

/**
 * Petals on the grass by day, in a band that starts at y from and is 110 deep. The list of colors
 * must not be empty, because the index below is taken modulo its length.
 */
const fallen = (from: number, colors: readonly string[]) =>
  Array.from({ length: 28 }, (_, i) => {
    // The same spread as for the night petals, but with a deeper band: fallen(570, ...) puts petal
    // 1 at about y 633.
    const [x, y] = [((i * 0.754878) % 1) * 2400 - 240, from + ((i * 0.56984) % 1) * 110];
    // The colors repeat in order. The modulo keeps the index inside a list that isn't empty, which
    // is why the non-null assertion holds.
    return group(path('M0 0Q16 -12 30 0Q16 12 0 0Z', colors[i % colors.length]!), x, y, 1, (i * 47) % 180);
  }).join('');

/** A crate of fruit on the counter, with its foot at this position. */
const crate = (x: number, y: number, size: number, fruit: string) =>
  group(
    [-84, -6].map((at) => group(picture(fruit), at, -206, 2.9)).join('') +
      [-130, -48, 34].map((at) => group(picture(fruit), at, -154, 3)).join('') +
      rect(-150, -84, 300, 90, 12, '#8A5430') +
      rect(-150, -90, 300, 88, 12, '#E0AC72') +
      line('M-150 -46H150', '#B97B40', 6),
    x,
    y,
    size,
  );

/**
 * Each scene is one string of shapes, and later shapes cover earlier ones. The order therefore
 * runs from the sky to the foreground, with the awning last in both stall scenes so that it hangs
 * in front of everything.
 */
export default {
  redrain: scene(
    rect(-240, 0, 2400, 1080, 0, '#191A3A') +
      stars('#4A4880') +
      land(hill(880, 26), '#211F47', '#2B2956', { rim: 5 }) +
      lantern(1760, 950, 0.9) +
      lantern(-130, 960, 1) +
      land(hill(975, 14), '#2A2654', '#37326A', { rim: 5 }) +
      petals,
  ),
  /** The same garden by day, for the first screen. Its land is high enough for the fox to stand above the settings. */
  'redrain-day': scene(
    rect(-240, 0, 2400, 1080, 0, '#DDF0FB') +
      cloud(290, 40, 0.9) +
      cloud(1440, 60, 1) +
      cloud(-230, 190, 0.8) +
      cloud(1960, 170, 0.9) +
      land(hill(430, 24), '#CDE9C2', '#E3F5DC') +
      [500, 630, 1310, 1450].map((x, i) => cherryTree(x, 470 + (i % 2) * 14, 0.42)).join('') +
      land(hill(520, 12), '#AEDB90', '#C6E9AE') +
      cherryTree(-110, 600, 1.05) +
      cherryTree(250, 580, 0.92) +
      cherryTree(1660, 584, 0.96) +
      cherryTree(2020, 604, 1.08) +
      fallen(570, ['#FFC4D8', '#FFDDE8', '#F9B0CB']),
  ),
  fruit: scene(
    rect(-240, 0, 2400, 1080, 0, '#0C2A33') +
      stars('#2F5C66') +
      land(hill(870, 24), '#103540', '#17424E', { rim: 5 }) +
      // The counter of the stall, made of boards.
      rect(-240, 960, 2400, 120, 0, '#5B3C26') +
      rect(-240, 960, 2400, 14, 0, '#7A5335') +
      line('M-240 1020H2160', '#4A2F1D', 5) +
      line('M60 974V1018M620 1022V1078M1180 974V1018M1700 1022V1078M2010 974V1018', '#4A2F1D', 5) +
      awning(['#2E5A62', '#244A52'], ['#7A4638', '#64382D']),
  ),
  /** The same stall by day, for the first screen. */
  'fruit-day': scene(
    rect(-240, 0, 2400, 1080, 0, '#DDF0FB') +
      cloud(120, 130, 0.9) +
      cloud(1560, 150, 1) +
      cloud(-210, 240, 0.8) +
      cloud(1980, 250, 0.8) +
      land(hill(440, 22), '#CDE9C2', '#E3F5DC') +
      land(hill(510, 12), '#AEDB90', '#C6E9AE') +
      rect(-240, 566, 2400, 514, 0, '#C98A4B') +
      rect(-240, 566, 2400, 14, 0, '#E0AC72') +
      line('M-240 700H2160M-240 850H2160M-240 1000H2160', '#B97B40', 5) +
      line('M60 580V700M620 704V850M1180 580V700M1700 704V850M2010 580V700', '#B97B40', 5) +
      crate(-60, 630, 1.1, 'tangerine') +
      crate(290, 630, 1.1, 'red-apple') +
      crate(1640, 630, 1.1, 'pear') +
      crate(1990, 630, 1.1, 'strawberry') +
      awning(['#F4785E', '#D9573E'], ['#FFF6E4', '#EBD9BC']),
  ),
};
