// A monkey and the fruit that jump out of its basket.
import { circle, group, line, path, rect, sticker, svg } from '../../draw';

/**
 * The order sets the exported names: strawberry becomes fruit-1 and kiwi-fruit fruit-8, so a name
 * put in the middle renumbers those after it.
 */
const fruits = [
  'strawberry',
  'tangerine',
  'red-apple',
  'pear',
  'grapes',
  'watermelon',
  'pineapple',
  'kiwi-fruit',
] as const;

/**
 * Five rows of nine slats, 30 wide and 36 apart. Odd rows shift by 18, half a step: row 0 starts
 * at x 34 and row 1 at x 52.
 */
const weave = Array.from({ length: 5 }, (_, row) =>
  Array.from({ length: 9 }, (_, i) =>
    rect(34 + i * 36 + (row % 2) * 18, 70 + row * 30, 30, 20, 8, (i + row) % 2 ? '#C98A4B' : '#E0AC72'),
  ).join(''),
).join('');

/**
 * Needs the clip path with the id "side", which the exported basket picture defines. The rim comes
 * after the weave to hide its upper edge: the first slats start at y 70, and the rim reaches down
 * to 84.
 */
const basket =
  path('M20 60H380L344 226Q340 240 324 240H76Q60 240 56 226Z', '#9A6230') +
  `<g clip-path="url(#side)">${weave}</g>` +
  rect(8, 40, 384, 44, 22, '#E0AC72') +
  line('M44 62H60M92 62H108M140 62H156M188 62H204M236 62H252M284 62H300M332 62H348', '#B97B40', 10);

/** Splashing juice, with its middle at (110, 110). */
const splash = (fill: string, light: string) =>
  svg(
    220,
    220,
    [0, 40, 80, 120, 160, 200, 240, 280, 320]
      .map((turn, i) =>
        group(
          path('M-13 -34Q0 -104 13 -34Z', fill) + circle(0, i % 2 ? -96 : -84, i % 2 ? 9 : 13, fill),
          110,
          110,
          1,
          turn,
        ),
      )
      .join('') +
      circle(110, 110, 48, fill) +
      circle(96, 96, 14, light),
  );

/**
 * The clip path uses the coordinates of the group that refers to it, so it moves along with the
 * basket. The white shape below has a stroke of 18, of which 9 shows around the outline. A splash
 * has nine spikes at steps of 40 degrees, which make a full turn.
 */
export default {
  ...Object.fromEntries(fruits.map((name, i) => [`fruit-${i + 1}`, sticker(name, { size: 108 })])),
  monkey: sticker('monkey-face', { size: 220 }),
  oops: sticker('see-no-evil-monkey', { size: 220 }),
  basket: svg(
    420,
    270,
    `<defs><clipPath id="side"><path d="M26 84H374L344 226Q340 240 324 240H76Q60 240 56 226Z"/></clipPath></defs>` +
      group(
        path(
          'M20 60H380L344 226Q340 240 324 240H76Q60 240 56 226ZM8 62Q8 40 30 40H370Q392 40 392 62Q392 84 370 84H30Q8 84 8 62Z',
          '#fff',
          'stroke="#fff" stroke-width="18" stroke-linejoin="round"',
        ) + basket,
        10,
        8,
      ),
  ),
  'splash-red': splash('#F4523F', '#FFB3A6'),
  'splash-orange': splash('#FF9F2E', '#FFE0A8'),
  'splash-green': splash('#7CC655', '#D3F0BE'),
  'splash-purple': splash('#A77BE0', '#E2D2FA'),
  /** A jar. The juice is drawn behind it, from (26, 52) to (154, 262). */
  jar: svg(
    180,
    280,
    path(
      'M34 44H146Q164 60 164 84V244Q164 268 140 268H40Q16 268 16 244V84Q16 60 34 44Z',
      '#DDF0FB',
      'fill-opacity=".2" stroke="#fff" stroke-width="8"',
    ) +
      rect(30, 14, 120, 34, 12, '#FFC533') +
      rect(30, 34, 120, 14, 7, '#D98A0B') +
      line('M40 96V200', '#fff', 9, 'opacity=".7"') +
      circle(40, 224, 5, '#fff'),
  ),
};
