import { Drawing, type Node } from '../../../engine';
import { TitleScene } from '../../ui';

/** Ways between hedges, as the mazes have them: only one leads to something good. */
const ways = [
  [170, 262, 360, 262, 360, 78, 880, 78],
  [880, 262, 520, 262, 520, 186],
] as const;

/** The pig stands before two ways, and only one is open. */
export function titleScene(): Node {
  const scene = new TitleScene();
  const maze = new Drawing();
  const draw = (line: string, lineWidth: number, lower = 0) => {
    for (const way of ways)
      maze.poly(
        way.map((at, i) => at + (i % 2) * lower),
        { open: true, line, lineWidth },
      );
  };
  draw('#2F7A35', 138, 14);
  draw('#4FA53D', 138);
  draw('#FBE9C6', 88);
  scene.add(maze);
  scene.hang('hyjj/target-pig-2', 890, 66, 0.95, 8);
  scene.hang('hyjj/target-pig-3', 890, 252, 0.95, -8);
  scene.hang('hyjj/hero-pig', 150, 210, 1.15);
  // Mirrors the pig, so that it looks towards the targets.
  scene.children.at(-1)!.scaleX = -1.15;
  return scene;
}
