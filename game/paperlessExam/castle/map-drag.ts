import { finishTweens, SLIP, stage, stopTweens, tween, type Node, type Point, type Touch } from '../../../engine';
import { MAP } from './land';

const LOOK = 450;

/** Moves the map under a finger, and to what should be seen. Monsters and roles keep their touches to themselves. */
export class MapDrag {
  /** What lies over the map at its right and its lower edge. */
  readonly covered = { right: 0, bottom: 0 };
  /** In the battle the map keeps its height. */
  level?: number;
  /** The map's size; it may still be on its way to it. */
  size = 1;
  /** Whether somebody stands there on the map. */
  isOnFigure: (place: Point) => boolean = () => false;
  private from?: { id: number; map: number; finger: number; isMoving: boolean };

  constructor(private readonly gameBox: Node) {
    gameBox.on('press', this, this.onMouseDown);
    gameBox.on('move', this, this.onMouseMove);
    gameBox.on('release', this, this.onMouseUp);
  }

  get isDragging(): boolean {
    return !!this.from;
  }

  private onMouseDown({ id, x, y }: Touch): void {
    if (this.from || this.isOnFigure(this.gameBox.fromStage(x, y))) return;
    // A map that grows has to come to its size.
    finishTweens(this.gameBox);
    this.from = { id, map: this.gameBox.x, finger: x, isMoving: false };
  }

  private onMouseMove(touch: Touch): void {
    const { from, gameBox } = this;
    if (from?.id !== touch.id) return;
    if (!from.isMoving && Math.abs(touch.x - from.finger) < SLIP) return;
    if (!from.isMoving) touch.take(gameBox);
    from.isMoving = true;
    gameBox.x = this.clampViewPosition({ x: from.map + touch.x - from.finger, y: gameBox.y }).x;
  }

  private onMouseUp({ id }: Touch): void {
    if (this.from?.id === id) this.from = undefined;
  }

  /** The map always fills the screen. */
  clampViewPosition({ x, y }: Point): Point {
    return {
      x: Math.max(Math.min(0, stage.width - MAP.width * this.size), Math.min(0, x)),
      y: this.level ?? Math.max(-this.covered.bottom, Math.min(0, y)),
    };
  }

  /** Brings a place of the map into the middle of what isn't covered. */
  focusOnPosition(at: Point, ms = LOOK): void {
    const { gameBox, covered, size: scale } = this;
    const free = { x: stage.width - covered.right, y: MAP.height - covered.bottom };
    const y = free.y * 0.6 - at.y * scale;
    const place = { ...this.clampViewPosition({ x: free.x / 2 - at.x * scale, y }), scale };
    stopTweens(gameBox);
    if (ms) tween(gameBox, place, ms, 'cubicOut');
    else gameBox.set(place);
  }
}
