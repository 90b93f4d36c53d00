import { bead, circle, group, line, picture, rect, svg } from '../../../draw';
import { teams, type TeamLook } from '../../../games/contest';

/** A piece of rope with its shadow. Copies can be laid side by side. */
const rope = ({ face, shade, edge }: TeamLook) =>
  svg(
    184,
    68,
    rect(0, 0, 184, 68, 0, edge) +
      rect(0, 0, 184, 60, 0, face) +
      [-46, 0, 46, 92, 138].map((x) => line(`M${x + 4} 60Q${x + 16} 30 ${x + 38} 0`, shade, 9)).join(''),
  );

export default {
  'rope-blue': rope(teams.blue),
  'rope-red': rope(teams.red),
  'battle-icon': svg(124, 88, bead(124, 88, 'white', { light: false }) + group(picture('high-voltage'), 33, 11, 1.82)),
  /** A spark that flies from an answer to the knot. */
  spark: svg(36, 36, circle(18, 18, 18, '#FFE28F') + circle(18, 18, 11, '#fff')),
};
