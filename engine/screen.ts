import type { Container } from 'pixi.js';
import type { Point } from './node';

/** What nodes with bitmaps or fields of their own must know of the screen. The stage keeps it. */
export const screen = {
  /** Device pixels of one stage pixel. */
  resolution: 1,
  /** The largest side of a bitmap. */
  maxSide: 2048,
  /** The stage as the renderer sees it. */
  root: undefined as Container | undefined,
  /** CSS pixels of one stage pixel, and where the stage begins on the page. */
  scale: 1,
  x: 0,
  y: 0,

  toPage: ({ x, y }: Point): Point => ({ x: screen.x + x * screen.scale, y: screen.y + y * screen.scale }),
  fromPage: (x: number, y: number): Point => ({ x: (x - screen.x) / screen.scale, y: (y - screen.y) / screen.scale }),
};
