import { Box, clock, Image, NumberLabel, pick } from '../../../engine';

const SKINS = ['star-1', 'star-2', 'star-3', 'star-4'] as const;
/** Font size, as a share of the ball's width. */
const DIGITS = 0.5;
/** The star's picture is this much larger than the circle on which it rolls, because its points stick out. */
const POINTS = 1.1;

/** A paper star with a number. The star rolls, but the number stays upright, because 6 and 9 would look alike. */
export class BallItem extends Box {
  /** Whether it is flying to the monster and can't be tapped any more. */
  isMerging = false;
  readonly since = clock.now();
  private readonly star = new Image();
  private readonly ring = new Image();
  private readonly info = new NumberLabel();

  constructor(
    private value: number,
    readonly size: number,
  ) {
    super();
    this.set({ width: size, height: size, anchorX: 0.5, anchorY: 0.5 });
    const middle = { anchorX: 0.5, anchorY: 0.5, x: size / 2, y: size / 2 };
    this.ring.set({ ...middle, skin: 'findfriend2/ring', width: size * 1.22, height: size * 1.22, visible: false });
    this.star.set({ ...middle, width: size * POINTS, height: size * POINTS });
    this.skin = pick(SKINS);
    this.info.set({ ...middle, fontSize: size * DIGITS });
    this.add(this.ring, this.star, this.info);
    this.number = value;
  }

  get number(): number {
    return this.value;
  }
  set number(number: number) {
    this.value = number;
    this.info.text = number;
  }

  set skin(skin: (typeof SKINS)[number] | 'star-off' | 'star-won') {
    this.star.skin = `findfriend2/${skin}`;
  }

  get isChosen(): boolean {
    return this.ring.visible;
  }
  set isChosen(isChosen: boolean) {
    this.ring.visible = isChosen;
  }

  keepUpright(): void {
    this.info.rotation = -this.rotation;
  }
}
