export interface Level {
  fish: number;
  /** Number of colours and shapes. Only the property that is asked for has to differ. */
  colors: number;
  shapes: number;
  asks: 'color' | 'shape' | 'either';
  /** Speed in pixels per second. */
  speed: number;
}

const level = (fish: number, asks: Level['asks'], colors: number, shapes: number, speed: number): Level => ({
  fish,
  asks,
  colors,
  shapes,
  speed,
});

export const levels: readonly Level[] = [
  level(3, 'color', 3, 0, 40),
  level(4, 'color', 4, 0, 60),
  level(6, 'color', 6, 0, 80),
  level(4, 'shape', 4, 4, 60),
  level(6, 'shape', 6, 6, 80),
  level(6, 'either', 6, 6, 100),
  level(7, 'either', 6, 6, 120),
  level(8, 'either', 8, 8, 140),
  level(9, 'either', 8, 8, 170),
  level(10, 'either', 8, 8, 200),
];

/** Number of fish to catch, and number of worms for them. */
export const CATCH = 8;
export const WORMS = 3;
