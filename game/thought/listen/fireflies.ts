import { animate, Box, Image, stage, to, together, wait } from '../../../engine';
import { isCalm } from '../../ui';

/** Number of new fireflies for each right answer. */
const SWARM = 5;
/**
 * Positions of the fireflies: share of the stage's width, and height in pixels. They are beside the question and above
 * the trees.
 */
const places = [
  [0.06, 300],
  [0.94, 420],
  [0.42, 470],
  [0.8, 520],
  [0.16, 540],
  [0.9, 250],
  [0.1, 430],
  [0.56, 500],
  [0.7, 450],
  [0.03, 190],
  [0.97, 560],
  [0.35, 560],
  [0.14, 240],
  [0.85, 380],
  [0.62, 570],
  [0.22, 460],
  [0.48, 560],
  [0.95, 190],
  [0.07, 600],
  [0.76, 600],
  [0.39, 520],
  [0.12, 360],
  [0.88, 590],
  [0.66, 510],
  [0.19, 610],
  [0.98, 330],
  [0.52, 450],
  [0.02, 500],
  [0.82, 460],
  [0.28, 590],
] as const;

/** Fireflies that make the night brighter with each right answer. */
export class Fireflies extends Box {
  constructor() {
    super();
    this.mouseEnabled = false;
  }

  lay(): void {
    this.children.forEach((one, i) => one.set(this.placeOf(i)));
  }

  /** Lets new fireflies rise from the place where an animal has appeared. */
  rise(x: number, y: number): void {
    const first = this.children.length;
    for (let i = first; i < Math.min(places.length, first + SWARM); i++) {
      const light = new Image();
      light.set({ skin: 'listen/firefly', anchorX: 0.5, anchorY: 0.5, scale: 0.7 + ((i * 3) % 5) / 10 });
      const { x: endX, y: endY } = this.placeOf(i);
      this.add(light.set({ x: endX, y: endY }));
      if (isCalm()) continue;
      light.set({ x, y, alpha: 0 });
      animate(
        light,
        wait((i - first) * 70),
        to(light, { alpha: 1 }, 80),
        together(to(light, { x: endX }, 900, 'sineInOut'), to(light, { y: endY }, 900, 'sineOut')),
      );
    }
  }

  private placeOf(i: number) {
    const [share, y] = places[i]!;
    return { x: stage.width * share, y };
  }
}
