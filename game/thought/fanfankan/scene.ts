import { Box, Image, type Node } from '../../../engine';

/** A pair that was found looks at two cards still to be turned. */
export function titleScene(): Node {
  const box = new Box();
  box.set({ width: 1010, height: 330 });
  const put = (skin: Image['skin'], x: number, y: number, scale: number, rotation = 0, flip = false) =>
    box.add(
      new Image().set({
        skin,
        anchorX: 0.5,
        anchorY: 0.5,
        x,
        y,
        scaleX: flip ? -scale : scale,
        scaleY: scale,
        rotation,
      }),
    );
  put('animals/card-down', 420, 170, 0.78, -8);
  put('animals/card-down', 640, 170, 0.78, 8);
  put('animals/13', 160, 200, 1.35, 0, true);
  put('animals/13', 880, 200, 1.35);
  return box;
}
