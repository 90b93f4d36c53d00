import { Box, Image, type Point } from '../../engine';
import { withProps } from '../../engine/props';
import type { Hand } from './fingering';

/** Pixels by which a finger extends beyond the touched point, and beyond its root in the hand. */
const TIP = 18;
const ROOT = 26;
const RIM = 9;
/** Distance from the touched rod to the middle of the hand. */
const ASIDE = 122;

class HandFinger {
  readonly rim = new Image();
  readonly skin = new Image();

  constructor(
    name: 'thumb' | 'index',
    private readonly width: number,
  ) {
    this.rim.set({ skin: `vabacus/${name}-rim`, anchorX: 0.5 });
    this.skin.set({ skin: `vabacus/${name}`, anchorX: 0.5 });
  }

  /** Stretches the finger from the hand to the touched point. */
  reach(root: Point, tip: Point): void {
    const [x, y] = [tip.x - root.x, tip.y - root.y];
    const length = Math.hypot(x, y) + TIP + ROOT;
    const rotation = (Math.atan2(x, -y) * 180) / Math.PI;
    for (const [part, rim] of [
      [this.rim, RIM],
      [this.skin, 0],
    ] as const) {
      const height = length + 2 * rim;
      // Keeps the shape of the rounded ends.
      part.set({ sizeGrid: `${60 + rim},0,40,0`, width: this.width + 2 * rim, height });
      part.set({ anchorY: (TIP + rim) / height, x: tip.x, y: tip.y, rotation });
    }
  }
}

class BeadHandProps {
  indexX = 0;
  indexY = 0;
  thumbX = 0;
  thumbY = 0;
}

/**
 * A hand whose thumb and index finger touch beads. It follows its two finger tips, which are set in the board's
 * coordinates.
 */
export class BeadHand extends withProps(Box, BeadHandProps) {
  private readonly index = new HandFinger('index', 48);
  private readonly thumb = new HandFinger('thumb', 58);
  private readonly palm = new Image();
  /** 1 for the right hand, whose fingers point to the left. -1 for the left hand. */
  private readonly way: 1 | -1;

  constructor(readonly side: Hand) {
    super();
    this.way = side === 'right' ? 1 : -1;
    const { index, thumb, palm } = this;
    palm.set({ skin: `vabacus/palm-${side}`, scaleX: this.way });
    this.add(index.rim, thumb.rim, palm, thumb.skin, index.skin);
    this.set({ name: `hand-${side}`, mouseEnabled: false });
  }

  protected override drawContent(): void {
    super.drawContent();
    const { way, indexX, indexY, thumbX, thumbY } = this;
    const x = (indexX + thumbX) / 2 + way * ASIDE;
    // If the fingers span the whole rod, the hand is between their tips.
    const y = Math.min(Math.max(indexY + 130, thumbY + 56), indexY + 260);
    this.palm.set({ x: x - way * 105, y: y - 90 });
    this.thumb.reach({ x: x - way * 48, y: y + 14 }, { x: thumbX, y: thumbY });
    this.index.reach({ x: x - way * 38, y: y - 48 }, { x: indexX, y: indexY });
  }
}
