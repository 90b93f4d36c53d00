/*
 * Paints a festive hall with curtained windows, strings of beads, a tiled floor and a red carpet.
 * Everything is placed from the back to the front, so the beads hang before the windows, and the
 * panelling and floor cover the bottom of the striped wall.
 */
import { bead, circle, group, line, path, rect } from '../../draw';
import { scene } from '../../draw/landscape';
import { tokens } from '../../tokens';

const { color } = tokens;
/**
 * Height where wall and floor meet. Stripes, panelling and tiles are measured from it, but the
 * windows and the carpet have fixed heights and don't follow.
 */
const FLOOR = 850;

const window = (x: number) =>
  path(`M${x - 96} 690V400Q${x - 96} 290 ${x} 290T${x + 96} 400V690Z`, color.wood) +
  path(`M${x - 78} 674V404Q${x - 78} 308 ${x} 308T${x + 78} 404V674Z`, '#8FC9EA') +
  path(`M${x - 78} 600Q${x - 20} 560 ${x + 78} 604V674H${x - 78}Z`, '#AEDB90') +
  line(`M${x} 310V674M${x - 78} 480H${x + 78}`, color.wood, 10) +
  path(`M${x - 118} 280H${x - 40}Q${x - 50} 470 ${x - 112} 560Z`, '#C9566B') +
  path(`M${x + 118} 280H${x + 40}Q${x + 50} 470 ${x + 112} 560Z`, '#C9566B') +
  rect(x - 134, 268, 268, 18, 9, color.goldEdge);

/** Strings of beads between the hooks. */
const beads = ['gold', 'red', 'gold', 'green', 'gold', 'blue'] as const;
const strings = Array.from({ length: 8 }, (_, i) => {
  const x = -240 + i * 300;
  // Gives a point on the thread drawn below, so that the beads sit on it. The thread's control
  // point hangs 92 below the hooks and the curve sags half of that, 46: at t 0.5 this gives y 242.
  // Change 288 and 46 together.
  const at = (t: number) => [x + 300 * t, 196 + 4 * 46 * t * (1 - t)] as const;
  return (
    line(`M${x} 196Q${x + 150} 288 ${x + 300} 196`, color.woodEdge, 5) +
    [0.12, 0.28, 0.42, 0.58, 0.72, 0.88]
      .map((t, n) => {
        const [cx, cy] = at(t);
        // Half the bead's size is subtracted to centre it, and adding `i` starts each string with
        // another colour.
        return group(bead(40, 24, beads[(n + i) % beads.length], { light: false }), cx - 20, cy - 12);
      })
      .join('') +
    circle(x, 194, 12, color.goldEdge)
  );
}).join('');

const tiles = Array.from({ length: 13 }, (_, i) => {
  const x = -240 + i * 200;
  // A tile is 100 wide at the wall and 130 at the bottom edge, which makes the floor come towards
  // the viewer.
  return path(`M${x} ${FLOOR + 20}H${x + 100}L${x + 70} 1080H${x - 60}Z`, '#EBCB98');
}).join('');

export default {
  banquet: scene(
    rect(-240, 0, 2400, 1080, 0, '#FBEBD0') +
      Array.from({ length: 16 }, (_, i) => rect(-240 + i * 160, 0, 80, FLOOR, 0, '#F8E3C0')).join('') +
      [-130, 300, 860, 1290, 1720, 2090].map(window).join('') +
      strings +
      rect(-240, FLOOR - 120, 2400, 120, 0, '#E9C893') +
      rect(-240, FLOOR - 126, 2400, 12, 0, color.wood) +
      rect(-240, FLOOR, 2400, 240, 0, '#F3DFBB') +
      tiles +
      rect(-240, FLOOR, 2400, 20, 0, color.wood) +
      '<ellipse cx="580" cy="1010" rx="660" ry="110" fill="#B5445E"/><ellipse cx="580" cy="1004" rx="630" ry="98" fill="#C9566B"/>',
  ),
};
