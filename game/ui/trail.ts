import { Box, Image, Label, stage } from '../../engine';
import { tokens } from '../../art/tokens';
import type { Step } from './progress';
import { Walker, type Foot, type Guide, type Mood } from './walker';

/** Most beads. If there were more, they would be too small to tell apart. */
const MOST_BEADS = 20;
const BEAD = { width: 70, height: 46, pitch: 112, gap: 4 };
/** Pixels from the left edge to the first bead, and from the last bead to the right end of the room. */
const ENDS = { from: 160, to: 215 };
/** The same for many beads, which would otherwise be closer than `pitch`. */
const TIGHT = { from: 90, to: 150, pitch: 60 };
/** Pixels by which the rod extends beyond the beads, and the distance of the flag from the last one. */
const ROD = { before: 90, after: 74, flag: 62 };
const COUNT = { x: 64, size: 48, gap: 30 };
/** Scales of the mascot: when it speaks, and beside a question that stays on the screen. */
const TALL = 1.24;
const SMALL = 0.6;
/** The mascot in the middle of the screen: its scale, and the free pixels below its feet. */
const ALONE = { size: 1.7, floor: 90 };
/** Pixels from the mascot's middle to its hand, at scale 1. */
const ARM = 146;
/** Free pixels below the feet of the small mascot. */
const FLOOR = 16;
const HAND = { x: 114, y: 150, scale: 1.3 };

const skins = {
  right: 'common/trail-right',
  wrong: 'common/trail-wrong',
  now: 'common/trail-now',
  open: 'common/trail-open',
} as const;

/**
 * Shows the progress of a round. Each question has a bead on a rod with a flag at its end. For many questions there is
 * a text such as "12 / 50" instead. The mascot walks along the rod.
 *
 * Place it at the left edge of the screen.
 */
export class Trail extends Box implements Guide {
  readonly walker = new Walker();
  /** Rod, beads, flag and count. Hidden while the mascot is alone. */
  private readonly road = new Box();
  private readonly rod = new Image();
  private readonly flag = new Image();
  private readonly count = new Label();
  private readonly beads: Image[] = [];
  private steps: readonly Step[] = [];
  private marks = true;
  /** Positions of the first and the last question. */
  private from = 0;
  private end = 0;
  private room = 0;
  /** Index of the question at which the mascot stands. After the last question it is at the flag. */
  private at = 0;
  private stance: [mood: Mood, isTall: boolean, isAlone: boolean] = ['happy', true, false];

  /** `flagSize` is smaller on pages whose questions reach down to the beads. */
  constructor(private readonly flagSize = 1) {
    super();
    const { road, rod, flag, count } = this;
    rod.skin = 'common/rod-steps-night';
    flag.set({ skin: 'common/trail-flag', anchorX: 0.1, anchorY: 1 });
    count.set({ name: 'count', font: 'tvhand', fontSize: COUNT.size, color: tokens.night.textSoft, x: COUNT.x });
    count.set({ height: BEAD.height, valign: 'middle' });
    road.add(rod, flag, count);
    this.add(road, this.walker);
    this.set({ height: BEAD.height, mouseEnabled: false });
  }

  /**
   * Shows the steps in the left part of the screen, which is `room` pixels wide. Without `marks`, all finished steps
   * look alike.
   */
  show(steps: readonly Step[], room: number, marks = true): void {
    const isTurned = room !== this.room;
    Object.assign(this, { steps, room, marks });
    const now = steps.indexOf('now');
    const done = steps.filter((step) => step === 'right' || step === 'wrong').length;
    this.at = now < 0 ? Math.max(0, done - 1) : now;
    const isCounted = steps.length > MOST_BEADS || !marks;
    this.count.visible = isCounted;
    this.count.text = `${done} / ${steps.length}`;
    this.lay(isCounted);
    if (isTurned && this.walker.visible) this.stand(...this.stance);
  }

  private lay(isCounted: boolean): void {
    const { steps, room, rod, beads, count } = this;
    const last = Math.max(1, steps.length - 1);
    const isTight = (room - ENDS.from * this.grown - ENDS.to) / last < TIGHT.pitch;
    const ends = isTight && !isCounted ? TIGHT : { ...ENDS, from: ENDS.from * this.grown };
    const left = isCounted ? count.x + count.textWidth + COUNT.gap : ends.from - ROD.before;
    this.from = isCounted ? left + ARM * TALL * this.grown : ends.from;
    const pitch = isCounted
      ? (room - ends.to - this.from) / last
      : Math.min(BEAD.pitch, (room - ends.to - ends.from) / last);
    this.end = this.from + pitch * (steps.length - 1);
    const rodFrom = Math.max(0, left);
    rod.set({ x: rodFrom, y: BEAD.height / 2 - 5, width: this.end + ROD.after - rodFrom, height: 10 });
    this.placeFlag();
    while (beads.length > (isCounted ? 0 : steps.length)) beads.pop()!.destroy();
    if (isCounted) return;
    const scale = Math.min(1, pitch / (BEAD.width + BEAD.gap));
    steps.forEach((step, i) => {
      let bead = beads[i];
      if (!bead) {
        bead = new Image();
        bead.set({ anchorX: 0.5, anchorY: 0.5, y: BEAD.height / 2 });
        beads.push(bead);
        this.road.insert(bead, 2);
      }
      bead.set({ skin: skins[step], x: this.placeOf(i), scale });
    });
  }

  private placeFlag(): void {
    this.flag.set({ x: this.end + ROD.flag, y: BEAD.height / 2 + 4, scale: this.flagSize });
  }

  private placeOf(index: number): number {
    const { from, end, steps } = this;
    if (index >= steps.length) return end + ROD.flag;
    return steps.length > 1 ? from + ((end - from) * index) / (steps.length - 1) : from;
  }

  /**
   * Height of the board, relative to the usual 1080. On narrow screens the player's board is higher, because everything
   * on it is scaled down.
   */
  private get grown(): number {
    return (this.parent?.height || stage.height) / 1080;
  }

  get isAlone(): boolean {
    return !this.road.visible;
  }

  /** Returns where the mascot stands at a question, and its size. */
  private foot(isTall: boolean, index = this.at): Foot {
    const height = this.parent?.height || stage.height;
    if (this.isAlone) {
      const width = this.parent?.width || stage.width;
      return { x: width / 2, y: height - this.y - ALONE.floor, size: ALONE.size * this.grown };
    }
    const size = (isTall ? TALL : SMALL) * this.grown;
    const arm = ARM * size;
    const x = Math.max(arm, Math.min(this.room - arm, this.placeOf(index)));
    // The small mascot stands in front of its bead.
    const y = isTall ? 2 : height - this.y - FLOOR;
    return { x, y, size };
  }

  /** Returns the point where a balloon's tail ends. With `isNext`, the mascot has moved on after a right answer. */
  head(balloonX: number, isNext = false) {
    return Walker.headOn(this.foot(true, this.at + (isNext && this.marks ? 1 : 0)), balloonX);
  }

  stand(mood: Mood, isTall: boolean, isAlone = false): void {
    this.stance = [mood, isTall, isAlone];
    this.road.visible = !isAlone;
    this.placeFlag();
    this.walker.stand(this.marks ? mood : 'happy', this.foot(isTall), isTall);
  }

  leave(): void {
    this.stance = ['happy', false, false];
    this.road.visible = true;
    this.walker.leave();
  }

  /** Moves the mascot after an answer. A right one takes it to the next bead, or from the last bead to the flag. */
  answered(isRight: boolean, isTall = this.stance[1]): void {
    const from = this.foot(isTall);
    if (!this.marks) return this.walker.stand('happy', from);
    if (!isRight) return this.walker.comfort(from);
    this.at++;
    const { at, beads, flag } = this;
    const foot = this.foot(isTall);
    const { x, y, size } = foot;
    if (this.steps[at] === 'open') beads[at]?.set({ skin: skins.now });
    const takeFlag = () =>
      flag.set({ x: x + HAND.x * size, y: y - HAND.y * size + 40 * size, scale: HAND.scale * size });
    this.walker.hop(from, foot, false, at < this.steps.length ? undefined : takeFlag);
  }
}
