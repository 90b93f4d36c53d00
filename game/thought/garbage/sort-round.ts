import { animate, Box, call, Image, nth, stage, timers, to, together, type Node, type Picture } from '../../../engine';
import { RoundView } from '../../play/thinking/round';
import { Pill, playMark, popIn } from '../../ui';
import { Bin } from './bin';
import { deal, limitOf, Sorting } from './rules';
import { kindNames, kindOf, kinds, thingNames, type Kind } from './things';

const DESIGN = 1920;
/** Milliseconds for which the right bin is shown after a mistake. */
export const TEACH = 1200;
const FLOWERS = 4;

/** The shared part of the four places: things, bins, hearts, and the explanation after a mistake. */
export abstract class SortRound extends RoundView {
  protected readonly sorting = new Sorting(deal(this.level));
  /** The playing field. It is 1920 wide, centred, and as high as the screen allows. */
  protected readonly field = new Box();
  protected readonly bins = kinds.map((kind) => new Bin(kind));
  private readonly lesson = new Box();

  protected rules() {
    return { hearts: 3, limit: limitOf(this.level) };
  }

  protected counts() {
    const { qright, qwrong } = this.sorting;
    return { qtotal: qright + qwrong, qright, qwrong };
  }

  protected override missing() {
    return { text: '还差【-x1-】件', values: [this.sorting.left.length] };
  }

  protected begin(): void {
    this.field.mouseThrough = true;
    this.lesson.mouseEnabled = false;
    this.add(this.field);
    this.open();
    this.field.add(this.lesson);
  }

  protected layout(): void {
    const scale = Math.min(1, stage.width / DESIGN);
    const height = stage.height / scale;
    this.field.set({ scale, width: DESIGN, height, x: (stage.width - DESIGN * scale) / 2 });
    this.arrange(height);
  }

  /** Creates the things that only this place has. */
  protected abstract open(): void;
  /** Positions everything for a field of this height. */
  protected abstract arrange(height: number): void;

  /** Places the bins side by side at the bottom. */
  protected rowOfBins(height: number, scale: number, pitch: number): void {
    this.bins.forEach((bin, i) => bin.set({ x: DESIGN / 2 + (i - 1.5) * pitch, y: height - 20, scale }));
  }

  protected thing(id: string): Image {
    const thing = new Image();
    return thing.set({ name: `thing${id}`, skin: `garbage/${id}` as Picture, anchorX: 0.5, anchorY: 0.5 });
  }

  /** Records an answer. A mistake costs a heart and shows the right bin. Returns whether the answer was right. */
  protected judge(id: string, kind: Kind): boolean {
    // A finger may still hold something after the end of the round.
    if (this.round.isOver) return false;
    const isRight = this.sorting.put(id, kind);
    playMark(isRight);
    if (isRight) {
      if (this.sorting.qright % FLOWERS === 0) this.bloom();
      if (this.sorting.isDone) this.round.end(true);
    } else {
      this.teach(id);
      this.round.loseHeart();
    }
    return isRight;
  }

  /** Drops a thing into a bin, which then closes. */
  protected fall(thing: Node, bin: Bin, done?: () => void): void {
    const { x, y } = bin.mouth;
    thing.mouseEnabled = false;
    bin.open();
    animate(
      thing,
      to(thing, { x, y: y - 90 * bin.scale }, 140, 'sineOut'),
      together(
        to(thing, { y: y + 60 * bin.scale, scale: 0.35 }, 200, 'cubicIn'),
        to(thing, { alpha: 0 }, 200, 'cubicIn'),
      ),
      call(() => {
        bin.open(false);
        thing.destroy();
        done?.();
      }),
    );
  }

  /** Shows where the thing belongs, for example "废电池 → 有害垃圾", and opens the right bin. */
  private teach(id: string): void {
    const kind = kindOf(id);
    const bin = this.bins.find((one) => one.parent && one.kind === kind);
    bin?.open();
    const strip = new Pill(
      { text: '【-x1-】 → 【-x2-】', values: [thingNames[id]!, kindNames[kind]] },
      `garbage/${id}` as Picture,
    );
    this.lesson.destroyChildren();
    this.lesson.add(strip.set({ scale: 1.2, x: DESIGN / 2 - strip.width * 0.6, y: 176 / this.field.scale }));
    popIn(strip);
    timers.once(TEACH, this, this.learnt, bin);
  }

  private learnt(bin?: Bin): void {
    bin?.open(false);
    this.lesson.destroyChildren();
  }

  /** Grows a flower between the bins after every fourth thing. */
  private bloom(): void {
    const count = this.sorting.qright / FLOWERS;
    const flower = new Image();
    flower.set({ skin: nth('garbage/flower', ((count - 1) % 3) + 1), anchorX: 0.5, anchorY: 1 });
    const side = count % 2 ? -1 : 1;
    const x = DESIGN / 2 + side * (900 - 90 * Math.floor((count - 1) / 2));
    this.field.insert(flower.set({ x, y: this.field.height - 8, mouseEnabled: false }), 0);
    popIn(flower);
  }
}
