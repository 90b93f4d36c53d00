import { finishTweens, SLIP, stage, stopTweens, tween, type Node, type Point, type Touch } from '../../../engine';
import { MAP } from './land';

const LOOK = 450;

/** Moves the map with a finger, or to a place that should be seen. Monsters and roles handle their own touches. */
export class MapDrag {
  /** Px of the screen that are covered at the right and lower edges. */
  readonly covered = { right: 0, bottom: 0 };
  /** y of the map during the battle, when it only moves sideways. */
  level?: number;
  /** Scale that the map has or is changing to. */
  size = 1;
  /** Returns whether a figure stands at this place of the map. */
  isOnFigure: (place: Point) => boolean = () => false;
  /** Where each finger on the ground came down, by touch id. */
  private readonly fingers = new Map<number, number>();
  /** The finger that moves the map. The others only rest there. */
  private from?: { id: number; map: number; finger: number };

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
    // Lets a change of the map's size finish first.
    finishTweens(this.gameBox);
    this.fingers.set(id, x);
  }

  private onMouseMove(touch: Touch): void {
    const { gameBox, fingers } = this;
    const finger = fingers.get(touch.id);
    if (finger === undefined) return;
    if (!this.from && Math.abs(touch.x - finger) >= SLIP) {
      touch.take(gameBox);
      this.from = { id: touch.id, map: gameBox.x, finger };
    }
    const { from } = this;
    if (from?.id === touch.id)
      gameBox.x = this.clampViewPosition({ x: from.map + touch.x - from.finger, y: gameBox.y }).x;
  }

  private onMouseUp({ id }: Touch): void {
    this.fingers.delete(id);
    if (this.from?.id === id) this.from = undefined;
  }

  /** Limits a position, so that the map always fills the screen. */
  clampViewPosition({ x, y }: Point): Point {
    return {
      x: Math.max(Math.min(0, stage.width - MAP.width * this.size), Math.min(0, x)),
      y: this.level ?? Math.max(-this.covered.bottom, Math.min(0, y)),
    };
  }

  /** Moves a place of the map into the middle of the part that isn't covered. */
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
