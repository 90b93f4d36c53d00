/*
 * Draws the pieces of a game in which numbered stars are paired: the stars in their colors and
 * states, the rope with flags, the ground, an explosion and a title picture. A star is built in a
 * square of 100 units, then either `ball` turns it into an image of its own or `at` places it in a
 * larger scene. Numbers are drawn only in the title picture; the single stars leave a pale plate
 * free for them.
 */
import { circle, group, land, line, path, star, sticker, svg, text } from '../../draw';
import { tokens } from '../../tokens';

const { color } = tokens;
/**
 * Each pair is fill and edge. The order decides the names `star-1` to `star-4`, and the title
 * picture picks the entries 0 and 2 by index.
 */
const paints = [
  ['#FFD563', '#E0A21C'],
  ['#FFA6CC', '#D9739F'],
  ['#8FCBF5', '#5599CC'],
  ['#A8E0A0', '#6FB866'],
] as const;
const SIZE = 224;

/** A thick paper star in a square of 100, with space for a number. It can roll, so no side is lit. */
const shape = (fill: string, edge: string, more = '') =>
  group(star(edge, 36), 10, 9.5, 0.8) +
  group(star('#fff', 30), 10, 9.5, 0.8) +
  group(star(fill, 14), 10, 9.5, 0.8) +
  more;
/**
 * The view box keeps the 100 units of `shape`, so a unit becomes 2.24 pixels.
 */
const ball = (body: string) => svg(SIZE, SIZE, body, '0 0 100 100');
/**
 * The opacity is put in by replacing the end of the tag, which relies on `circle` returning an
 * element that ends with `/>`.
 */
const plate = circle(50, 51, 29, '#fff').replace('/>', ' opacity=".66"/>');
/**
 * The sine follows the sag of the rope, measured at the middle of a flag, which is 30 right of
 * `x`. The first flag hangs at about 27.8 and the sixth, near the middle, at about 45.9.
 */
const flags = Array.from({ length: 12 }, (_, i) => {
  const x = 30 + i * 90;
  const y = 24 + 22 * Math.sin((Math.PI * (x + 30)) / 1080);
  return path(`M${x} ${y}h60l-30 42z`, [color.coralBright, color.gold, '#8FCBF5', '#A8E0A0'][i % 4]!);
}).join('');
const digit = (body: string, number: string) => body + text(number, 50, 51, 36, color.ink);
/**
 * `size` is the wanted width in pixels: 210 gives a scale of 2.1.
 */
const at = (body: string, x: number, y: number, size: number) => group(body, x, y, size / 100);

/**
 * In `hero` the stars are 210 wide and 256 apart, which leaves gaps of 46 for the plus and the
 * equals sign.
 */
export default {
  ...Object.fromEntries(paints.map(([fill, edge], i) => [`star-${i + 1}`, ball(shape(fill, edge, plate))])),
  /** A star after a wrong pair. */
  'star-off': ball(
    shape('#D5DBE3', '#8FA0B5', plate) +
      `<circle cx="50" cy="51" r="31" fill="none" stroke="#6E8299" stroke-width="3" stroke-dasharray="7 6"/>`,
  ),
  'star-won': ball(shape('#FFC533', '#D98A0B', circle(50, 51, 30, '#FFF3CF'))),
  ring: svg(
    250,
    250,
    '<circle cx="50" cy="50" r="46" fill="#FFC533" fill-opacity=".35" stroke="#FFC533" stroke-width="6"/>',
    '0 0 100 100',
  ),
  monster: sticker('alien-monster', { size: 242 }),
  flag: sticker('white-flag', { size: 130 }),
  boom: svg(
    260,
    260,
    group(
      Array.from(
        { length: 10 },
        (_, i) =>
          `<path d="M-9 -60L0 -124L9 -60Z" fill="${i % 2 ? '#FFC533' : '#FF9A76'}" transform="rotate(${i * 36})"/>`,
      ).join('') +
        circle(0, 0, 62, '#FFE28F') +
        group(star('#fff', 10), -40, -42, 0.8),
      130,
      130,
    ),
  ),
  /** The rope that marks the limit. The game is lost if a star stays above it for too long. */
  rope: svg(1080, 110, line('M-10 18Q540 62 1090 18', '#fff', 7) + flags),
  ground: svg(
    1080,
    460,
    land(
      [
        [-20, 28],
        [260, 20],
        [620, 30],
        [1100, 22],
      ],
      '#6C54B8',
      '#A793EA',
      { bottom: 460 },
    ) +
      (
        [
          [140, 110, 60],
          [700, 96, 40],
          [940, 200, 76],
          [400, 250, 54],
          [180, 370, 44],
          [720, 380, 60],
        ] as const
      )
        .map(([x, y, r]) => `<ellipse cx="${x}" cy="${y}" rx="${r}" ry="${r * 0.34}" fill="#5A44A0"/>`)
        .join(''),
  ),
  /** Example for the title: 2 and 3 make 5. */
  hero: svg(
    980,
    330,
    at(digit(shape(...paints[0], plate), '2'), 0, 90, 210) +
      at(digit(shape(...paints[2], plate), '3'), 256, 90, 210) +
      at(digit(shape('#FFC533', '#D98A0B', plate), '5'), 512, 90, 210) +
      line('M214 196h38M233 177v38M470 186h36M470 206h36', '#fff', 12) +
      group(sticker('alien-monster', { size: 190 }), 742, 60),
  ),
};
