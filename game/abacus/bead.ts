import { Image, stopTweens, timers, tween } from '../../engine';
import type { Picture } from '../../art/addresses';
import { tokens } from '../../art/tokens';

/** Pixels that a bead moves along its rod when it is set. */
const TRAVEL = 48;
const RING_MS = 150;

export interface BeadRole {
  skin: Picture;
  /** Picture of the bead that is set on this place. Without it the bead can't be touched. */
  drewSkin?: Picture;
  x: number;
  y: number;
  width: number;
  height: number;
  /** Place of the rod, counted from the right. */
  columnIndex: number;
  /** 0 for the upper bead, 1 to 4 for the lower ones, counted from the beam. */
  lineIndex: number;
}

/** A bead of a number, or a place for a bead on a board. */
export class AbacusBead extends Image {
  columnIndex = 0;
  lineIndex = 0;
  isDrew = false;
  /** The bead that slides onto the place. It is in a layer in front of all places. */
  readonly full = new Image();
  /** Ring that shows for a moment that the bead was touched. */
  private readonly ring = new Image();

  constructor() {
    super();
    this.ring.set({ skin: 'common/bead-touched', centerX: 0, centerY: 0 });
    this.full.add(this.ring);
  }

  init({ skin, drewSkin, x, y, width, height, columnIndex, lineIndex }: BeadRole): void {
    this.set({ skin, x, y, width, height, name: `bead-${columnIndex}-${lineIndex}` });
    if (drewSkin) this.full.set({ skin: drewSkin, x, width, height, visible: false });
    this.endFlash();
    this.columnIndex = columnIndex;
    this.lineIndex = lineIndex;
    this.isDrew = false;
  }

  drewToggle(): void {
    if (this.isDrew) this.drewCancel();
    else this.drew();
  }

  /** Slides the bead to the beam. */
  drew(): void {
    this.isDrew = true;
    if (!this.full.visible) this.full.set({ y: this.away, visible: true });
    tween(this.full, { y: this.y }, tokens.motion.snapBead);
  }

  /** Slides the bead away from the beam, which leaves its place empty. */
  drewCancel(): void {
    this.isDrew = false;
    tween(this.full, { y: this.away }, tokens.motion.snapBead, 'linear', () => {
      if (!this.isDrew) this.full.visible = false;
    });
  }

  flash(): void {
    this.ring.visible = true;
    this.full.zOrder = 1;
    timers.once(RING_MS, this, this.endFlash);
  }

  override recycle(): void {
    super.recycle();
    stopTweens(this.full);
    this.full.remove();
  }

  override destroy(): void {
    super.destroy();
    this.full.destroy();
  }

  private endFlash(): void {
    this.ring.visible = false;
    this.full.zOrder = 0;
  }

  private get away(): number {
    return this.y + (this.lineIndex === 0 ? -TRAVEL : TRAVEL);
  }
}
