// Germs in the washbasin: four with signs, and the fat one behind them.
import { circle, line, rect, svg } from '../../../draw';
import { germ, germBody } from '../../../figures/germs';
import { tokens } from '../../../tokens';

const { color } = tokens;
const four = [2, 3, 4, 5] as const;

const suds = (places: readonly (readonly [x: number, y: number, r: number])[], width: number, height: number) =>
  svg(
    width,
    height,
    places.map(([x, y, r]) => circle(x, y + 8, r, '#C7E6F5')).join('') +
      places.map(([x, y, r]) => circle(x, y, r, '#fff')).join('') +
      places
        .filter((_, i) => i % 2 === 0)
        .map(([x, y, r]) =>
          line(`M${x - r * 0.5} ${y - r * 0.2}Q${x - r * 0.4} ${y - r * 0.6} ${x} ${y - r * 0.65}`, '#DDEFFC', 6),
        )
        .join(''),
  );

/** One arm of a spiral, from its middle outwards. */
const spiral = (turn: number) =>
  Array.from({ length: 34 }, (_, i) => {
    const [angle, r] = [turn + i * 0.32, 36 + i * 5];
    return `${i ? 'L' : 'M'}${Math.round(Math.cos(angle) * r)} ${Math.round(Math.sin(angle) * r)}`;
  }).join('');

/** The fat germ, which is wider than it is tall. */
const fat = (mood?: 'sly') =>
  svg(520, 400, `<g transform="scale(1.28 1)">${germBody(1, mood)}</g>`, '-260 -200 520 400');

export default {
  ...Object.fromEntries(
    four.flatMap((number) => [
      [`virus-${number}`, germ(number, 320)],
      [`virus-${number}-wrong`, germ(number, 320, 'sneeze')],
      [`virus-${number}-right`, germ(number, 320, 'caught')],
    ]),
  ),
  'virus-1': fat('sly'),
  'virus-1-wrong': fat(),
  /** Soap suds around the germs that stand in the water. */
  'virus-suds': suds(
    [
      [40, 66, 34],
      [96, 52, 44],
      [166, 60, 46],
      [236, 50, 46],
      [300, 64, 36],
      [130, 82, 36],
      [204, 84, 38],
    ],
    340,
    130,
  ),
  'virus-bubble': svg(
    320,
    320,
    `<circle cx="160" cy="160" r="150" fill="#DDF3FC" fill-opacity=".35" stroke="#fff" stroke-width="10"/>` +
      line('M62 118Q84 66 136 50', '#fff', 16) +
      circle(172, 44, 8, '#fff') +
      line('M250 214Q236 246 206 262', '#fff', 10, 'opacity=".7"'),
  ),
  /** Drops from a sneeze. */
  'virus-drops': svg(
    260,
    150,
    [
      [40, 80, 16],
      [96, 40, 12],
      [104, 104, 18],
      [160, 72, 14],
      [206, 30, 10],
      [210, 116, 13],
      [240, 74, 9],
    ]
      .map(([x, y, r]) => circle(x!, y!, r!, '#fff') + circle(x!, y! + 1, r! - 4, '#8FD3EE'))
      .join(''),
  ),
  'virus-stick': svg(26, 120, rect(3, 0, 20, 120, 8, color.woodEdge) + rect(3, 0, 14, 120, 7, color.wood)),
  /** The whirl that turns above the drain. */
  'virus-whirl': svg(440, 440, line(spiral(0), '#fff', 16) + line(spiral(Math.PI), '#BCE7F7', 16), '-220 -220 440 440'),
};
