import { circle, cutOut, group, line, path, picture, rect, sticker, stickerBody, svg } from '../../../draw';
import { teamOrder, teams, type TeamLook } from '../../../games/contest';
import { tokens } from '../../../tokens';

const { color, night } = tokens;
const lanes = ['#8BCDEB', '#6DBBE0', '#54A9D6', '#3F96C8'];

/** The sea in front of a boat, down to the edge of the strip. Copies can be laid side by side. */
const wave = (fill: string) => {
  const crest = 'M0 10Q48 0 96 10T192 10T288 10T384 10';
  return svg(384, 150, path(`${crest}V150H0Z`, fill) + line(crest, '#D6F1FA', 5));
};

/** A hull that moves to the right, with a wooden mast at its stern. The crew is drawn between hull and mast. */
const hull = ({ face, shade, light }: TeamLook) => {
  const shape = 'M8 8H144Q156 8 160 0Q160 24 142 38Q138 42 130 42H28Q20 42 17 35Z';
  return cutOut(
    176,
    60,
    path(shape, face) +
      path('M13 22H156Q152 30 142 38Q138 42 130 42H28Q20 42 17 35Z', shade) +
      line('M18 14H140', light, 4),
    '-8 -8 176 60',
    4,
  );
};

/** The flag behind the mast. It is stretched to the length of its name. */
const cloths = {
  blue: 'M18 0H100V36H18L0 18Z',
  red: 'M18 0H100V36H18A18 18 0 0 1 18 0Z',
  green: 'M0 0H100V36H0L14 18Z',
  purple: 'M0 0H100V36H0Z',
} as const;
const pennant = (team: keyof typeof cloths) =>
  svg(
    108,
    48,
    group(
      path(cloths[team], teams[team].edge, 'transform="translate(0 4)"') + path(cloths[team], teams[team].text),
      4,
      2,
    ),
  );

const tower =
  path('M34 150L44 48H76L86 150Z', '#fff') +
  path('M37.400 116L40.700 82H79.300L82.600 116Z', '#F4523F') +
  path('M34 150L35.800 132H84.200L86 150Z', '#F4523F') +
  rect(34, 40, 52, 9, 3, color.ink) +
  rect(46, 16, 28, 24, 0, '#FFE28F') +
  path('M40 17Q44 2 60 -2Q76 2 80 17Z', '#F4523F') +
  circle(60, 28, 6, '#fff');

export default {
  ...Object.fromEntries(lanes.map((fill, i) => [`sea-${i}`, wave(fill)])),
  ...Object.fromEntries(
    teamOrder.flatMap((team) => [
      [`hull-${team}`, hull(teams[team])],
      [`pennant-${team}`, pennant(team)],
    ]),
  ),
  mast: svg(8, 80, rect(0, 0, 8, 80, 4, color.woodEdge)),
  oars: svg(120, 56, [20, 62, 104].map((x) => line(`M${x + 8} 4L${x - 12} 50`, color.wood, 7)).join('')),
  /** Sign above the pupil's own boat. */
  rowsign: cutOut(
    52,
    46,
    path('M6 4H38L22 26Z', color.gold, `stroke="${color.gold}" stroke-width="5" stroke-linejoin="round"`),
    '-4 -6 52 46',
    4,
  ),
  /** Distant land with palm trees. Copies can be laid side by side. */
  shore: svg(
    960,
    100,
    path('M0 78Q120 78 200 52T420 62T640 78H960V100H0Z', '#C4E8D0') +
      path('M0 84Q120 84 200 58T420 68T640 84H960V100H0Z', '#9DD3B4') +
      group(picture('palm-tree'), 176, 14, 1.5) +
      group(picture('palm-tree'), 232, 24, 1.15) +
      group(picture('palm-tree'), 470, 34, 1.2),
  ),
  lighthouse: svg(
    150,
    176,
    group(stickerBody(`<g>${tower}</g>`, { rim: 4, lift: 3 }), 15, 10) +
      path('M8 176Q12 146 44 150Q60 136 88 144Q116 140 124 158Q142 160 144 176Z', '#7F90A6'),
  ),
  dolphin: sticker('dolphin', { size: 76, flip: true }),
  /** Round corners of the sea on the dark background. */
  'sea-frame': svg(
    96,
    96,
    path(
      'M0 0H96V96H0ZM30 0A30 30 0 0 0 0 30V66A30 30 0 0 0 30 96H66A30 30 0 0 0 96 66V30A30 30 0 0 0 66 0Z',
      night.ground,
      'fill-rule="evenodd"',
    ) + rect(3, 3, 90, 90, 28, 'none', 'stroke="#fff" stroke-width="6"'),
  ),
};
