import { Box, Image, Node, type Touch } from '../../../engine';
import { openPoints, POINT_COUNT, pointPlace } from '../../../protocol/contest/castle';
import { BELOW } from './land';
import { Row } from './row';

const SPOT = { width: 150, height: 76 };

/** The places where roles can stand, with an arrow above the touched one. Emits 'choose' (pointId). */
export class Spots extends Box {
  private readonly points: readonly Node[];
  private readonly spots: readonly Image[];
  private readonly row = new Row();
  /** Numbers of the places that this map offers. */
  readonly open: readonly number[];

  constructor(map: number) {
    super();
    this.open = openPoints(map);
    this.spots = Array.from({ length: POINT_COUNT }, (_, i) => {
      const spot = new Image();
      spot.set({ name: `spot${i + 1}`, ...SPOT, anchorX: 0.5, anchorY: 0.5, hitScale: 1.25 });
      spot.on('click', this, (touch: Touch) => {
        // Stops the touch here, because a tap on the meadow would close the choice.
        touch.stop();
        this.emit('choose', i + 1);
      });
      return spot;
    });
    this.points = this.spots.map((spot, i) => new Node().set({ ...pointPlace(map, i + 1) }).add(spot));
    this.add(...this.points, this.row).set({ name: 'userPointBox', zOrder: BELOW + 2, mouseThrough: true });
    this.row.visible = false;
  }

  /** Returns the node of a place, where its figure stands. */
  point = (pointId: number): Node => this.points[pointId - 1]!;

  /** Shows the free places, the child's own, and the one that was touched. */
  show(isTaken: (pointId: number) => boolean, own: number, current: number): void {
    this.spots.forEach((spot, i) => {
      const id = i + 1;
      const isOwn = id === own || id === current;
      spot.visible = isOwn || (this.open.includes(id) && !isTaken(id));
      spot.skin = isOwn ? 'castle/spot-own' : 'castle/spot';
    });
    const at = current ? this.point(current) : undefined;
    this.row.visible = !!at;
    if (at) this.row.pointAt(at.x, at.y - 24);
  }
}
