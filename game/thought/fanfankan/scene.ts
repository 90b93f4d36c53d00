import { Image, type Node } from '../../../engine';
import { TitleScene } from '../../ui';

/** The title picture: a found pair looks at two cards that are still face down. */
export function titleScene(): Node {
  const left = new Image();
  left.set({ skin: 'animals/13', anchorX: 0.5, anchorY: 0.5, x: 160, y: 200, scaleX: -1.35, scaleY: 1.35 });
  return new TitleScene()
    .hang('animals/card-down', 420, 170, 0.78, -8)
    .hang('animals/card-down', 640, 170, 0.78, 8)
    .hang('animals/13', 880, 200, 1.35)
    .add(left);
}
