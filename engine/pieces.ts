/** Parses "top,right,bottom,left". */
export function sides(text: string | number): [top: number, right: number, bottom: number, left: number] {
  const [top = 0, right = top, bottom = top, left = right] = String(text)
    .split(',')
    .map((side) => Number(side) || 0);
  return [top, right, bottom, left];
}

type Area = [x: number, y: number, width: number, height: number];
/** A part of a picture, and the area where it is drawn. */
export type Piece = [from: Area, to: Area];
export interface Size {
  width: number;
  height: number;
}

/**
 * Returns copies of the picture side by side. The last ones are cut off. Each copy overlaps the next by a pixel, so
 * that no gap is visible.
 */
export function tiles(own: Size, box: Size): Piece[] {
  const pieces: Piece[] = [];
  for (let y = 0; y < box.height; y += own.height) {
    for (let x = 0; x < box.width; x += own.width) {
      const [width, height] = [Math.min(own.width, box.width - x), Math.min(own.height, box.height - y)];
      pieces.push([
        [0, 0, width, height],
        [x, y, Math.min(width + 1, box.width - x), Math.min(height + 1, box.height - y)],
      ]);
    }
  }
  return pieces;
}

/**
 * Returns the lengths of near border, middle and far border. The borders keep their size, unless there is no room for
 * both.
 */
function thirds(length: number, near: number, far: number): [number, number, number] {
  const squeeze = Math.min(1, length / (near + far || 1));
  return [near * squeeze, Math.max(0, length - (near + far) * squeeze), far * squeeze];
}

/** Returns up to nine pieces: the borders keep their size, and the middle is stretched. */
export function stretched(own: Size, box: Size, grid: string): Piece[] {
  const [top, right, bottom, left] = sides(grid);
  // Without top and bottom borders, the whole height is scaled, and the left and right borders are scaled by the same
  // factor. The same applies the other way round.
  const scaleX = top || bottom ? 1 : box.height / own.height;
  const scaleY = left || right ? 1 : box.width / own.width;
  const from = [thirds(own.width, left, right), thirds(own.height, top, bottom)] as const;
  const to = [
    thirds(box.width, left * scaleX, right * scaleX),
    thirds(box.height, top * scaleY, bottom * scaleY),
  ] as const;
  const pieces: Piece[] = [];
  for (let row = 0, fromY = 0, y = 0; row < 3; fromY += from[1][row]!, y += to[1][row]!, row++) {
    for (let column = 0, fromX = 0, x = 0; column < 3; fromX += from[0][column]!, x += to[0][column]!, column++) {
      if (!(from[0][column]! && from[1][row]!)) continue;
      pieces.push([
        [fromX, fromY, from[0][column]!, from[1][row]!],
        [x, y, to[0][column]!, to[1][row]!],
      ]);
    }
  }
  return pieces;
}
