// Surroundings of the signs, drawn behind the dog: a street, a shore and a room.
import { cloud, group, line, rect, svg } from '../../draw';
import { layer, palettes, plants } from '../../draw/landscape';

const WIDTH = 1472;
/**
 * The floor strips are 90 high because 472 - 382 = 90. If this or `FLOOR` changes, those strips
 * must change too.
 */
const HEIGHT = 472;
/** Height of the ground that the dog stands on. */
const FLOOR = 382;

/**
 * The clip cuts everything that crosses the border, including the corners. Scenes can therefore
 * draw past the edge: the last road dash of the street runs from 1380 to 1480 and ends at 1472.
 */
const whole = (body: string) =>
  svg(
    WIDTH,
    HEIGHT,
    `<clipPath id="round">${rect(0, 0, WIDTH, HEIGHT, 44, '#fff')}</clipPath><g clip-path="url(#round)">${body}</g>`,
  );
/**
 * `y` and `swing` count before the scaling by 1.56. A layer at 246 therefore lies at about 384 in
 * the picture, close to `FLOOR`.
 */
const wide = (y: number, fill: string, swing: number) => group(layer(y, fill, swing, HEIGHT), -20, 0, 1.56);
/**
 * Needs three colours, from back to front. The parameter's type allows a shorter list, so the
 * compiler won't report a missing one.
 */
const hills = ([sky, far, near]: readonly string[]) =>
  rect(0, 0, WIDTH, HEIGHT, 0, sky!) +
  cloud(90, 26, 1.1) +
  cloud(1080, 40, 1.3) +
  cloud(860, 14, 0.7) +
  wide(122, far!, 16) +
  wide(176, near!, 10);

/**
 * The pavement comes after the plants and hides whatever reaches below 318. It ends at 384, two
 * units under the kerb, so that no gap shows between them.
 */
const street = whole(
  hills(['#BDE3F7', palettes.meadow[1], palettes.meadow[2]]) +
    plants([
      { name: 'house', x: 104, y: 322, size: 190 },
      { name: 'deciduous-tree', x: 246, y: 326, size: 150 },
      { name: 'evergreen-tree', x: 490, y: 326, size: 170 },
      { name: 'evergreen-tree', x: 960, y: 326, size: 150 },
      { name: 'deciduous-tree', x: 1190, y: 326, size: 190 },
      { name: 'evergreen-tree', x: 1430, y: 326, size: 170 },
    ]) +
    rect(0, 318, WIDTH, 66, 0, '#E9DCC4') +
    line(`M0 351H${WIDTH}`, '#D9C8A8', 4) +
    Array.from({ length: 16 }, (_, i) => line(`M${i * 98 + 20} 320V382`, '#D9C8A8', 4)).join('') +
    rect(0, FLOOR, WIDTH, 90, 0, '#9AA5B5') +
    rect(0, FLOOR, WIDTH, 10, 0, '#F4F7FA') +
    Array.from({ length: 8 }, (_, i) => rect(50 + i * 190, 430, 100, 12, 6, '#FFFFFF')).join(''),
);

/**
 * The water covers the lower part of the hills, and the bank then covers the lower part of the
 * water. Plants listed before the bank stand behind it, the last three in front. Each ripple is
 * 120 wide, one crest and one trough.
 */
const water = whole(
  hills(['#BDE3F7', palettes.meadow[1], palettes.meadow[2]]) +
    wide(156, '#8FD3EE', 4) +
    [
      [60, 290],
      [300, 262],
      [560, 330],
      [930, 270],
      [1160, 320],
      [1330, 270],
    ]
      .map(([x, y]) => line(`M${x} ${y}q30 -14 60 0t60 0`, '#C4E8F7', 8))
      .join('') +
    plants([
      { name: 'evergreen-tree', x: 60, y: 246, size: 130 },
      { name: 'deciduous-tree', x: 1410, y: 252, size: 150 },
      { name: 'hut', x: 1290, y: 250, size: 100 },
      { name: 'lotus', x: 480, y: 320, size: 70 },
      { name: 'lotus', x: 980, y: 346, size: 80 },
    ]) +
    wide(246, palettes.meadow[3], 4) +
    plants([
      { name: 'tulip', x: 120, y: 450, size: 80 },
      { name: 'blossom', x: 1400, y: 456, size: 76 },
      { name: 'herb', x: 560, y: 452, size: 70 },
    ]),
);

/**
 * The joints of the floorboards are staggered: 240, 720 and 1180 in the upper row, 460 and 980 in
 * the lower one.
 */
const room = whole(
  rect(0, 0, WIDTH, HEIGHT, 0, '#FBEBD0') +
    Array.from({ length: 15 }, (_, i) => rect(i * 100, 0, 50, FLOOR, 0, '#F6E0B8')).join('') +
    plants([
      { name: 'window', x: 130, y: 236, size: 190 },
      { name: 'framed-picture', x: 490, y: 160, size: 120 },
      { name: 'window', x: 1070, y: 206, size: 170 },
      { name: 'mantelpiece-clock', x: 1310, y: 160, size: 110 },
    ]) +
    rect(0, FLOOR - 24, WIDTH, 24, 0, '#FFF7E8') +
    rect(0, FLOOR, WIDTH, 90, 0, '#C98A4B') +
    line(
      `M0 ${FLOOR + 42}H${WIDTH}M240 ${FLOOR}V${FLOOR + 42}M720 ${FLOOR}V${FLOOR + 42}M1180 ${FLOOR}V${FLOOR + 42}M460 ${FLOOR + 42}V${HEIGHT}M980 ${FLOOR + 42}V${HEIGHT}`,
      '#B3763B',
      5,
    ),
);

export default { 'place-street': street, 'place-water': water, 'place-room': room };
