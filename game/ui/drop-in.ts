import { finishTweens, tween, type Node } from '../../engine';
import { tokens } from '../../art/tokens';

/** Short enough that a quick finger meets what it aims at. */
const WAY = 36;

/** A panel or dialog that opens falls into its place. One that holds to its parent's middle does so by `centerY`. */
export function dropIn(node: Node, place: 'y' | 'centerY' = 'y'): void {
  finishTweens(node);
  const end = node[place] ?? 0;
  node[place] = end - WAY;
  tween(node as { y: number; centerY: number }, { [place]: end }, tokens.motion.panelIn, 'backOut');
}
