/*
 * Builds the pictures of a billiard game: thirteen balls, the white ball with three faces, a cue,
 * a title picture and three level pictures. `ball` draws around (0, 0), so details such as eyes
 * and digits can be added at the same centre. `whole` then puts the result in a picture of its
 * own, while `small` scales it into a larger one. The constants are computed on load, so each must
 * stand above the first constant that uses it.
 */
import { circle, group, line, path, rect, sticker, svg } from '../../draw';
import { tokens } from '../../tokens';

const { bead, color } = tokens;
/** Radius of a ball. */
const R = 74;
/**
 * Leaves 8 units around the ball. The shadow below it needs them, as it reaches 12 + 68 = 80 from
 * the centre and the picture ends at 82.
 */
const SIDE = 2 * R + 16;

/**
 * Three tones of a ball: `face` for the upper part, `shade` for the part below it and `edge` for
 * the outline.
 */
interface Paint {
  face: string;
  shade: string;
  edge: string;
}
/**
 * The count of seven is odd, so in the second round a colour meets the other pattern: ball 1 is
 * plain and ball 8 is striped in the same colour. A fifteenth ball would repeat the first, and an
 * even count would repeat even sooner.
 */
const paints: readonly Paint[] = [
  bead.red,
  { face: '#FFE04D', shade: '#F8CF22', edge: '#BF9400' },
  { face: '#4AA3F0', shade: '#2F86D6', edge: '#15548F' },
  { face: '#A793EA', shade: '#8B74CF', edge: '#5B45A0' },
  { face: '#FF9A4D', shade: '#EF7F2B', edge: '#A94C0B' },
  bead.black,
  { face: '#FFA6CC', shade: '#F084B3', edge: '#B04A7C' },
];
const white: Paint = { face: '#FFFFFF', shade: '#E9EEF5', edge: '#A9B6C6' };

/** Returns a ball around (0, 0), with light from above. */
function ball({ face, shade, edge }: Paint, isStriped = false): string {
  // Ids count for the whole page, so the clip is named after colour and pattern. Balls with equal
  // ids also have equal clips, and therefore do not disturb each other.
  const id = `b${face.slice(1)}${isStriped ? 's' : ''}`;
  // Fills the space between a straight edge at `to` and a curve at `y` that sags in the middle.
  // With `to` at -R it fills upwards and with R downwards, so one shape serves the face and both
  // stripes.
  const band = (y: number, to: number) => `M${-R} ${to}H${R}V${y}Q0 ${y + R * 0.2} ${-R} ${y}Z`;
  // Painted from back to front. The shaded disc sits 7.4 units higher than the edge disc, which
  // leaves a dark crescent at the bottom. The clip keeps it and the bands inside the circle, and
  // the highlight is invisible on striped balls.
  return (
    `<ellipse cx="0" cy="12" rx="${R}" ry="${R - 6}" fill="#187446" opacity=".5"/>` +
    `<clipPath id="${id}"><circle r="${R}"/></clipPath>` +
    circle(0, 0, R, edge) +
    `<g clip-path="url(#${id})">` +
    circle(0, -R * 0.1, R, shade) +
    path(band(R * 0.1, -R), face) +
    (isStriped ? path(band(-R * 0.48, -R) + band(R * 0.46, R), '#fff') : '') +
    '</g>' +
    line(
      `M${-R * 0.42} ${-R * 0.66}Q${-R * 0.2} ${-R * 0.8} ${R * 0.06} ${-R * 0.8}`,
      '#fff',
      R * 0.12,
      `opacity="${isStriped ? 0 : 0.75}"`,
    )
  );
}

const whole = (body: string) => svg(SIDE, SIDE, group(body, SIDE / 2, SIDE / 2));
/**
 * Calls `draw` with the x of the left and the right eye, so both have the same shape.
 */
const eyes = (draw: (x: number) => string) => draw(-24) + draw(24);
const ink = color.ink;
const cheeks = circle(-42, 20, 9, '#FFC9C0') + circle(42, 20, 9, '#FFC9C0');

/** Balls that all look different. Every second one is striped. */
const kinds = Array.from({ length: 13 }, (_, i) => ball(paints[i % paints.length]!, i % 2 > 0));

/**
 * `size` is the radius wanted: 54 gives the scale 54 / 74, about 0.73. A disc or digit inside
 * `body` shrinks along with the ball.
 */
const small = (body: string, x: number, y: number, size: number) => group(body, x, y, size / R);
const face = (size: number) => circle(0, 0, size, '#fff');
/**
 * The digit 7 as a line centred near (0, 0), so that scaling it keeps it in the middle of the
 * disc.
 */
const seven = line('M-15 -18H15L-4 20', ink, 9);

/**
 * Lies along x with the tip on the left. Shadow and shafts come first, then the gold rings and the
 * tip cover the joints. The users stretch it in height alone, by 1.4 for the cue and 1.5 in the
 * title.
 */
const stick =
  path('M26 24L880 8Q896 28 880 48L26 32Z', '#6E431F', 'opacity=".35" transform="translate(0 6)"') +
  path('M26 23L560 13V41L26 33Z', '#F0C88E') +
  path('M26 29L560 28V41L26 33Z', '#DDAA66') +
  path('M560 12L872 7Q888 27 872 47L560 42Z', '#8A3B2E') +
  path('M560 28L880 27Q880 38 872 47L560 42Z', '#6E2B21') +
  rect(556, 11, 22, 32, 4, color.gold) +
  rect(792, 7, 14, 40, 4, color.gold) +
  path('M8 23H30V33H8Q4 28 8 23Z', '#4AA3F0') +
  rect(26, 22, 16, 12, 2, '#fff');

/**
 * Kept without a surrounding picture, because both the title and `white-asleep` use it.
 */
const asleep =
  ball(white) + cheeks + eyes((x) => line(`M${x - 11} 0Q${x} 10 ${x + 11} 0`, ink, 7)) + circle(0, 24, 7, ink);

/** Picture for the title: a corner of the table with the white ball. */
const hero = svg(
  900,
  380,
  rect(30, 26, 840, 330, 60, '#6E431F') +
    rect(30, 10, 840, 330, 60, '#B5763A') +
    rect(66, 44, 768, 262, 34, '#187446') +
    rect(76, 54, 748, 246, 28, '#3DBE7B') +
    small(kinds[1]!, 160, 118, 54) +
    small(kinds[2]!, 160, 236, 54) +
    small(kinds[0]! + face(56) + group(seven, 0, 0, 1.6), 270, 176, 60) +
    small(asleep, 520, 176, 60) +
    group(`<g transform="scale(1 1.5)">${stick}</g>`, 596, 168, 0.36, -8),
);

/**
 * In `number` the ring's inner edge is at 80 - 4.5 = 75.5, just outside a ball of radius 74.
 * `level-2` draws two balls at the same place and clips the second to x from 95, its centre, so
 * each shows one half; the disc with the digit follows last to cover the seam.
 */
export default {
  ...Object.fromEntries(kinds.map((body, i) => [`ball-${i + 1}`, whole(body)])),
  /** White disc for the number on a ball, with a ring around the ball. */
  number: svg(172, 172, group(`<circle r="80" fill="none" stroke="#fff" stroke-width="9"/>` + face(60), 86, 86)),

  hero,
  /** Animals that look over the far edge of the table. */
  'friend-1': sticker('raccoon', { size: 124 }),
  'friend-2': sticker('panda', { size: 124 }),
  'friend-3': sticker('bear', { size: 124 }),
  'white-asleep': whole(asleep),
  'white-awake': whole(
    ball(white) +
      cheeks +
      eyes((x) => `<ellipse cx="${x}" cy="-2" rx="9" ry="13" fill="${ink}"/>${circle(x + 3, -7, 4, '#fff')}`) +
      line('M-14 22Q0 36 14 22', ink, 7),
  ),
  'white-dizzy': whole(
    ball(white) +
      cheeks +
      eyes((x) => line(`M${x - 10} -12L${x + 10} 8M${x + 10} -12L${x - 10} 8`, ink, 7)) +
      line('M-18 28Q-9 18 0 28T18 28', ink, 7),
  ),

  /** The cue, with its tip at the left end. */
  cue: svg(900, 78, `<g transform="scale(1 1.4)">${stick}</g>`),

  'level-1': svg(190, 132, small(kinds[0]! + face(52) + group(seven, 0, 0, 1.5), 95, 62, 52)),
  'level-2': svg(
    190,
    132,
    small(kinds[0]!, 95, 62, 52) +
      `<clipPath id="half"><path d="M95 0H190V132H95Z"/></clipPath><g clip-path="url(#half)">${small(kinds[2]!, 95, 62, 52)}</g>` +
      small(face(52) + group(seven, 0, 0, 1.5), 95, 62, 52),
  ),
  'level-3': svg(
    190,
    132,
    small(kinds[0]! + face(52) + group(seven, 0, 0, 1.5), 46, 66, 42) +
      small(kinds[2]!, 150, 66, 36) +
      line('M58 16Q100 -6 134 18M136 2L136 20L118 22', ink, 7),
  ),
};
