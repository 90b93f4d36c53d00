/*
 * Draws a classroom by stacking wall, board, chalk dust, chalk and bench from back to front, each
 * built as an SVG string when the module loads.
 */
import { circle, line, rect } from '../../draw';
import { scene } from '../../draw/landscape';
import { tokens } from '../../tokens';

const { color, night } = tokens;
const [left, width] = [-240, 2400];

/** A blackboard as wide as the room, with chalk in its frame. The bench below has space for lives and props. */
let wall = rect(left, 0, width, 1080, 0, '#FBEBD0');
for (let x = left; x <= left + width; x += 240) wall += rect(x - 3, 0, 6, 900, 0, '#F3DFBB');
/**
 * The darker copy lies 12 lower and shows as the frame's lower edge.
 */
const board =
  rect(left + 20, 164, width - 40, 770, 48, color.woodEdge) +
  rect(left + 20, 152, width - 40, 770, 48, color.wood) +
  rect(left + 60, 160, width - 120, 8, 4, color.woodLight) +
  rect(left + 50, 178, width - 100, 716, 28, night.ground);
/**
 * The rows are typed as number[], so the marks after x, y and r promise three values; a shorter
 * row would hand undefined to circle.
 */
const dust = [
  [300, 760, 34],
  [380, 790, 20],
  [900, 250, 26],
]
  .map(([x, y, r]) => circle(x!, y!, r!, '#11304D'))
  .join('');
const chalk =
  line('M420 908H500', '#FFFFFF', 18) + line('M530 908H580', '#FFE28F', 18) + line('M610 908H672', '#FFB3C9', 18);
const bench =
  rect(left, 942, width, 138, 0, color.wood) +
  rect(left, 942, width, 12, 0, color.woodLight) +
  rect(left, 1012, width, 5, 0, color.woodEdge);

export default { classroom: scene(wall + board + dust + chalk + bench) };
