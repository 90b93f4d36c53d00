import { Box, Image, type Node } from '../../../engine';

/** The pig looks at all that is good, with the sprite and its kite beside it. */
export function titleScene(): Node {
  const box = new Box();
  box.set({ width: 1010, height: 330 });
  const put = (skin: Image['skin'], x: number, y: number, scale: number, rotation = 0) =>
    box.add(new Image().set({ skin, anchorX: 0.5, anchorY: 0.5, x, y, scale, rotation }));
  put('hyjj/target-kite-5', 330, 70, 0.95, -16);
  put('hyjj/hero-kite', 180, 200, 1.15);
  put('hyjj/target-pig-3', 560, 240, 0.95, -8);
  put('hyjj/target-pig-2', 680, 230, 0.95, 8);
  put('hyjj/hero-pig', 860, 200, 1.15);
  return box;
}
