/*
 * Offers the numbers of a question as abaci on plates and lets one click answer it. The plates are
 * built when the answer area appears, sized together by `layout` and kept until `stop`. A click
 * stores its value as the reply and confirms it; marking then reads that reply and the plates'
 * `selected` state to decide which plates get a seal. `solve` takes the marks away before it sets
 * them again, so that they don't pile up.
 */
import { Button, type Drawing, type Image } from '../../../../engine';
import { numbersOf } from '../../../../protocol/askable';
import type { Abacus } from '../../../abacus/abacus';
import { playKey } from '../../../abacus/sounds';
import { BigNumber, type Room } from '../../../question';
import { Text } from '../../../ui';
import { tokens } from '../../../../art/tokens';
import { templateScreen } from '../screen';
import { TemplateView } from '../template';
import { markInCorner, extentOf, giveAbacus, placeAbacus, takeAbacus } from './place';
import { sealFor, wrongSheet } from '../wrong-sheet';

/** Height of the strip above the choices, which shows the number. */
const STRIP = 190;
const GAP = 32;
/** Free pixels inside a choice's frame. */
const EDGE = 26;

interface Choice {
  value: string;
  button: Button;
  abacus: Abacus;
}

/** Shows a number and several abaci. The pupil picks the one that shows the number. */
export class DigitChoiceBead extends TemplateView {
  static override uiView = templateScreen({});

  protected override readonly hasOwnMarks = true;
  private readonly questionTextNode = new BigNumber();
  /** Text beside the number that says whether the choice was right. */
  private readonly resultText = new Text();
  private options: Choice[] = [];
  /** Dashed sheet below a wrong choice. */
  private sheet?: Drawing;
  private readonly seals: Image[] = [];

  protected override eventInit(): void {
    super.eventInit();
    this.resultText.set({ name: 'resultText', font: 'title', size: 60, align: 'center', valign: 'middle' });
    this.insert(this.questionTextNode, 0);
    this.insert(this.resultText, 0);
  }

  protected override get answersWhileShown(): boolean {
    return true;
  }

  protected override showAnswerArea(): void {
    super.showAnswerArea();
    // If the area is shown again, a second set of plates would replace the first in the list, and
    // `stop` could no longer give back the first abaci.
    if (this.options.length) return;
    this.options = numbersOf(this.question.o).map((value, i) => {
      const abacus = takeAbacus();
      abacus.init(value, { color: this.exam.beadColor, ground: 'night' });
      const button = new Button();
      button.set({
        name: `option-${i}`,
        skin: 'common/plate-night-normal',
        selectedSkin: 'common/option-night-selected',
      });
      button.add(abacus).on('click', this, this.onOptionClick, value);
      this.insert(button, 0);
      return { value, button, abacus };
    });
    this.layout();
  }

  protected override rendering(item: string): void {
    const { x, y, width } = this.wholeRoom;
    const { questionTextNode: number, resultText } = this;
    number.showLong(item, { x, y, width, height: STRIP - 20 }, 200);
    // Half of what the number leaves, less the gap. A number 400 wide in 1000 pixels gives 300 -
    // 32 = 268, and the result text ends at the right edge.
    const free = (width - number.textWidth) / 2 - GAP;
    resultText.set({ x: x + width - free, y, width: free, height: STRIP - 20 });
  }

  protected override clearQuestion(): void {
    this.questionTextNode.visible = false;
    this.resultText.words = '';
  }

  protected override get questionPlace() {
    return { ...this.wholeRoom, height: STRIP - 20 };
  }

  protected override removeQuestion(): void {
    this.questionTextNode.visible = false;
  }

  override stop(): void {
    super.stop();
    this.removeMarks();
    for (const { abacus, button } of this.options) {
      giveAbacus(abacus);
      button.destroy();
    }
    this.options = [];
  }

  override layout(): void {
    super.layout();
    const { x, y, width, height } = this.wholeRoom;
    this.btnAgainNode.y = y + 20;
    if (this.questionTextNode.visible) this.rendering(this.items[this.current]!);
    const { options } = this;
    if (!options.length) return;
    const room = { x, y: y + STRIP, width, height: height - STRIP };
    const cells = [1, 2].map((rows) => cellsOf(room, options.length, rows));
    // One row or two, whichever allows larger beads.
    const [one, two] = cells.map(([cell]) => Math.min(...options.map(({ abacus }) => scaleIn(abacus, cell!))));
    const chosen = cells[two! > one! ? 1 : 0]!;
    options.forEach(({ button, abacus }, i) => {
      const cell = chosen[i]!;
      // Placed twice: this call sets the scale at which `extentOf` measures the abacus for the
      // plate's height, and the one below fits it into the finished plate.
      placeAbacus(abacus, inside(cell), Math.max(one!, two!));
      const height = Math.min(cell.height, extentOf(abacus).height + 4 * EDGE);
      button.set({ ...cell, y: cell.y + (cell.height - height) / 2, height });
      placeAbacus(abacus, inside(button), abacus.scale);
    });
  }

  protected override markPlace() {
    return markInCorner();
  }

  override solve(isShown: boolean): boolean {
    this.removeMarks();
    for (const { value, button, abacus } of this.options) {
      button.skin = 'common/plate-night-normal';
      abacus.init(value, { color: this.exam.beadColor, ground: 'night' });
    }
    if (isShown) this.markAnswers();
    return true;
  }

  private removeMarks(): void {
    // `splice(0)` empties the list while handing over its seals, so a repeated call finds none to
    // destroy.
    for (const seal of this.seals.splice(0)) seal.destroy();
    this.sheet?.destroy();
    this.sheet = undefined;
  }

  /** Marks the choice. After a mistake the right one is shown, too. */
  protected override markAnswers(): void {
    const right = this.isRight(this.replyVal);
    if (this.replyVal)
      this.resultText.set({
        words: right ? '你真棒，答对了！' : '真遗憾，答错了',
        color: right ? tokens.color.rightBright : tokens.color.wrongBright,
      });
    for (const { value, button, abacus } of this.options) {
      const isRight = this.isRight(value);
      // Wrong plates that weren't picked stay as they are. With 12, 21 and 102, where 21 is right
      // and 12 was picked, 12 gets the sheet and a seal, 21 the right skin and a seal, and 102
      // nothing.
      if (!isRight && !button.selected) continue;
      if (isRight) button.set({ selected: false, skin: 'common/option-right' });
      else this.insert((this.sheet = wrongSheet(button)), 0);
      const seal = sealFor(button, isRight);
      this.seals.push(seal);
      this.add(seal);
      abacus.init(value, { color: this.exam.beadColor, ground: 'paper' });
    }
  }

  private onOptionClick(value: string): void {
    if (!this.isOpen()) return;
    playKey();
    for (const option of this.options) option.button.selected = option.value === value;
    // Stored before confirming, because `confirm` gets no argument here and `markAnswers` reads
    // the reply from this field.
    this.replyVal = value;
    this.confirm();
  }
}

/** Divides a room into equal parts. */
function cellsOf({ x, y, width, height }: Room, count: number, rows: number): Room[] {
  const columns = Math.ceil(count / rows);
  // The last column has no gap after it, so one is added before dividing. Three columns in 1000
  // pixels are 1032 / 3 = 344 apart and 312 wide, which together with two gaps makes 1000.
  const wide = (width + GAP) / columns;
  const high = (height + GAP) / rows;
  return Array.from({ length: count }, (_, i) => ({
    x: x + (i % columns) * wide,
    y: y + Math.floor(i / columns) * high,
    width: wide - GAP,
    height: high - GAP,
  }));
}

/**
 * Ignores the room's own x and y, because the abacus is a child of the button and is placed
 * relative to it.
 */
const inside = ({ width, height }: Room): Room => ({
  x: EDGE,
  y: EDGE,
  width: width - 2 * EDGE,
  height: height - 2 * EDGE,
});

function scaleIn(abacus: Abacus, cell: Room): number {
  const { width, height } = extentOf(abacus);
  const room = inside(cell);
  // The extent is measured at the present scale, which is therefore multiplied in. An abacus 200
  // wide at scale 0.5 fits 300 pixels at 300 * 0.5 / 200 = 0.75. The result is at most 1.
  return Math.min(1, (room.width * abacus.scale) / width, (room.height * abacus.scale) / height);
}
