import type { Container } from 'pixi.js';
import type { Point } from './node';

/** Measures of the screen, for nodes with their own bitmaps or input fields. The stage updates them. */
export const screen = {
  /** Device pixels per stage pixel. */
  resolution: 1,
  /** Largest side of a bitmap in pixels. */
  maxSide: 2048,
  /** The renderer's object for the stage. */
  root: undefined as Container | undefined,
  /** CSS pixels per stage pixel, and the position of the stage on the page. */
  scale: 1,
  x: 0,
  y: 0,

  toPage: ({ x, y }: Point): Point => ({ x: screen.x + x * screen.scale, y: screen.y + y * screen.scale }),
  fromPage: (x: number, y: number): Point => ({ x: (x - screen.x) / screen.scale, y: (y - screen.y) / screen.scale }),
};
