// The seesaw in the circus ring.
import { circle, group, line, path, rect, star, svg } from '../../../draw';
import { tokens } from '../../../tokens';

const { color } = tokens;
const [RED, DARK] = ['#E8554D', '#B93A33'];

/**
 * Slanted stripes, 92 apart, whose lower ends lie 20 pixels further left. The first covers 40 to
 * 104 and the last 776 to 840, so both disappear under the gold ends of the plank, which are 136
 * wide.
 */
const stripes = Array.from({ length: 9 }, (_, i) =>
  path(`M${60 + i * 92} 10H${104 + i * 92}L${84 + i * 92} 42H${40 + i * 92}Z`, '#FFF6E4'),
);

/**
 * The gold ends start at 0 and 764, since 764 + 136 = 900, the length of the plank. They must come
 * after the stripes to cover the outer ones.
 */
export default {
  'pk-plank': svg(
    900,
    66,
    rect(0, 14, 900, 52, 22, color.woodEdge) +
      rect(0, 4, 900, 48, 22, RED) +
      stripes.join('') +
      [0, 764].map((x) => rect(x, 0, 136, 56, 24, color.goldShade) + rect(x, 0, 136, 46, 22, color.gold)).join(''),
  ),
  /** A drum with a ball on it. The plank of the seesaw rests on the ball. */
  'pk-drum': svg(
    330,
    214,
    circle(165, 52, 52, DARK) +
      circle(165, 48, 48, color.gold) +
      line('M125 30Q140 12 164 10', '#FFF3CF', 9) +
      path('M36 92H294L324 200Q324 212 310 212H20Q6 212 6 200Z', '#1F5C96') +
      path('M36 92H294L322 194H8Z', '#2F86CF') +
      path('M86 92H130L118 194H56ZM200 92H244L274 194H212Z', '#6DBBF2') +
      rect(24, 78, 282, 28, 14, color.goldShade) +
      rect(24, 74, 282, 26, 13, color.gold) +
      rect(2, 186, 326, 26, 13, color.goldShade),
  ),
  'pk-score': svg(176, 84, rect(0, 6, 176, 78, 30, color.paperEdge) + rect(0, 0, 176, 76, 30, '#fff')),
  'pk-star': svg(70, 70, group(star(color.gold), 0, 0, 0.7)),
};
