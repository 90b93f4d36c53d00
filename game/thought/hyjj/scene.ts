import type { Node } from '../../../engine';
import { TitleScene } from '../../ui';

/** The title picture: the pig looks at all the food, with the sprite and its kite next to it. */
export function titleScene(): Node {
  const scene = new TitleScene();
  scene.hang('hyjj/target-kite-5', 330, 70, 0.95, -16);
  scene.hang('hyjj/hero-kite', 180, 200, 1.15);
  scene.hang('hyjj/target-pig-3', 560, 240, 0.95, -8);
  scene.hang('hyjj/target-pig-2', 680, 230, 0.95, 8);
  scene.hang('hyjj/hero-pig', 860, 200, 1.15);
  return scene;
}
