import { animate, Box, Image, to, wait } from '../../../engine';
import { isCalm } from '../../ui';

/** The teacher, an owl that can turn its head very far. */
export class Owl extends Box {
  private readonly head = new Image();

  constructor() {
    super();
    const body = new Image();
    this.head.set({ skin: 'animal/owl-head', anchorX: 0.5, anchorY: 0.56, x: 115, y: 92 });
    this.add(body.set({ skin: 'animal/owl-body', y: 70 }), this.head);
    this.set({ name: 'owl', width: 230, height: 316, anchorX: 0.5, anchorY: 1 });
  }

  /** Turns the owl's head upside down and back. */
  marvel(): void {
    if (isCalm()) return;
    const turn = (rotation: number) => to(this.head, { rotation }, 350, 'backOut');
    animate(this.head, turn(180), wait(700), turn(0));
  }

  tilt(): void {
    const turn = (rotation: number) => to(this.head, { rotation }, 160, 'sineOut');
    animate(this.head, turn(-14), wait(300), turn(0));
  }
}
