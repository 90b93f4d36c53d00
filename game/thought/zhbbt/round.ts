import { Image, timers } from '../../../engine';
import { FONT_TYPE } from '../../kit/records';
import { SoundManager } from '../../kit/SoundManager';
import { BoxField, type GiftBox } from '../../play/boxes/field';
import { RoundView, type Room } from '../../play/thinking/round';
import { Bubble, playMark, popIn, showFirstMove } from '../../ui';
import { levelOf, type Mode } from './levels';
import { Scarecrow } from './scarecrow';

const LIMIT = 15_000;
const HINT = 3000;
/** Milliseconds from the tap until the box shows its contents. */
const OPENED = 150;
const MOST = 1.4;
/** Space above the boxes for the things that look out of them, in pixels. */
const ABOVE = 128;

/** Whether the question was read aloud. It is only read once per visit. */
let hasAsked = false;

/** The crow hides a lollipop in a box, and the boxes swap places. The pupil has one tap to find it. */
export class LollipopRound extends RoundView<Mode> {
  private readonly shuffling = levelOf(this.start.choice.mode, this.level);
  private readonly field = new BoxField((box) => this.open(box));
  private readonly scarecrow = new Scarecrow();
  private readonly bubble = new Bubble('在哪个盒子里？', 'below', 440);
  private chosen?: GiftBox;
  /** Whether the boxes stand still and one may be opened. */
  private isAsked = false;

  protected rules() {
    return { limit: LIMIT };
  }

  protected override topBar() {
    return { ...super.topBar(), isNight: this.start.choice.mode === 'diff3' };
  }

  protected counts() {
    const { chosen } = this;
    return { qtotal: 1, qright: chosen?.number === 0 ? 1 : 0, qwrong: chosen?.number ? 1 : 0 };
  }

  protected override params() {
    const { lines, steps } = this.shuffling;
    return { lines, steps };
  }

  override get stars(): number {
    return this.chosen?.number ? 0 : super.stars;
  }

  protected override missing() {
    const { chosen, field } = this;
    if (!chosen) return '时间到！';
    const [box] = field.boxes as [GiftBox];
    const away = Math.max(Math.abs(box.x - chosen.x), Math.abs(box.y - chosen.y));
    return { text: '离棒棒糖只差【-x1-】个盒子', values: [Math.round(away / field.pitch)] };
  }

  protected override posing() {
    return [this.scarecrow, ...this.field.boxes];
  }

  /** A lost round's photo shows the figures, too, because the scarecrow is at the edge of the screen. */
  override ending(isWon: boolean) {
    return { ...super.ending(isWon), posing: this.posing() };
  }

  override lastLook(isWon: boolean): number {
    return isWon ? 3200 : 1900;
  }

  /** The clock stands still until the boxes have stopped. */
  override play(): void {
    super.play();
    this.round.clock.pause('boxes');
  }

  protected begin(): void {
    const { field, scarecrow, bubble } = this;
    field.lay(this.shuffling);
    field.boxes.forEach((box, i) => popIn(box, i * 30));
    bubble.visible = false;
    this.add(field, scarecrow, bubble);
    timers.once(700, this, this.hide);
    this.round.on('over', this, this.show);
  }

  protected layout({ x, y, width, height }: Room): void {
    const { field, scarecrow, bubble } = this;
    const size = Math.min(0.9, width / 1770);
    scarecrow.set({ scale: size, x: x - 50, y: y + height - scarecrow.height * size + 10 });
    const left = scarecrow.x + scarecrow.width * size + 20;
    const free = x + width + 30 - left;
    const scale = Math.min(MOST, free / field.width, height / (field.height + ABOVE));
    field.set({
      scale,
      x: left + (free - field.width * scale) / 2,
      y: y + ABOVE * scale + (height - (ABOVE + field.height) * scale) * 0.65,
    });
    bubble.set({ scale: size, x: Math.max(20, scarecrow.x + 196 * size - (bubble.width / 2) * size) });
    bubble.y = scarecrow.y - (bubble.height + 50) * size;
  }

  private placeOf(box: GiftBox) {
    const { x, y } = box.toStage(box.width / 2, box.height / 2);
    return this.scarecrow.fromStage(x, y);
  }

  private hide(): void {
    const { field, scarecrow, shuffling } = this;
    scarecrow.steal(this.placeOf(field.boxes[0]!), () => field.hide(shuffling, () => this.ask()));
  }

  private ask(): void {
    const { field, bubble, round } = this;
    this.isAsked = true;
    bubble.visible = true;
    popIn(bubble);
    if (!hasAsked) SoundManager.playSound(`zhbbt/ask-${FONT_TYPE}`);
    hasAsked = true;
    round.clock.resume('boxes');
    timers.once(HINT, this, () => this.start.records.isNew && showFirstMove(field.boxes[0]!));
  }

  private open(box: GiftBox): void {
    if (this.round.isOver) return;
    if (!this.isAsked) return void SoundManager.playSound('common/click-2');
    this.chosen = box;
    SoundManager.playSound('boxes/open');
    this.round.end(box.number === 0);
  }

  /** Shows the contents of the tapped box, and where the lollipop is. */
  private show(isWon: boolean): void {
    const { field, scarecrow, chosen, bubble } = this;
    const [box] = field.boxes as [GiftBox];
    field.mouseEnabled = bubble.visible = false;
    timers.once(OPENED, this, playMark, isWon);
    if (!isWon) {
      if (chosen) field.play('zhbbt/corn', chosen);
      return field.play('zhbbt/here', box);
    }
    field.play('boxes/found', box, () => {
      const base = new Image().set({ skin: 'boxes/base', anchorX: 0.5, anchorY: 0.5, x: box.x, y: box.y });
      field.add(base);
      scarecrow.share(this.placeOf(box));
    });
  }
}
