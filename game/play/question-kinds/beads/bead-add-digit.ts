import { Box, Label, stage, stopTweens } from '../../../../engine';
import type { QuestionTemplate } from '../../../../protocol/records';
import type { Abacus } from '../../../abacus/abacus';
import { $_color } from '../../../kit/contest';
import { thousandSeparator } from '../../../kit/format';
import { ScrollWindow } from '../../../question';
import { templateScreen } from '../screen';
import { TemplateView } from '../template';
import { beadSizes } from './bead-to-digit';
import { extentOf, giveAbacus, takeAbacus } from './place';

const TEXT = { font: 'tvhand', fontSize: 140, leading: 10, align: 'right' } as const;
/** The digits end this many pixels inside the edge of the last bead. */
const INSET = 12;
/**
 * Distances below a picture, in heights of a bead: to the digits, and to the next picture. Beads of two pictures
 * mustn't look like one number.
 */
const GAP = 2 / 3;
const APART = 4 / 3;
/** Digits that would be smaller than this get a column of their own. */
const SMALL = 36;
/** Pixels between two columns, so that a sign clearly belongs to what follows it. */
const ASIDE = 100;

/** Shows the first terms of a calculation as beads, and the others as digits below them. */
export class BeadAddDigit extends TemplateView {
  static override uiView = templateScreen({ keypad: {} });

  mode: 'fixed' | 'scroll' = 'fixed';
  /** How far a moving question moves in a second, in percent of the screen's height. */
  speed = 0;
  private beadNumber = 1;
  private beadSize: keyof typeof beadSizes = 'large';
  private beads: Abacus[] = [];
  private readonly window = new ScrollWindow();
  private readonly questionNode = new Box();
  private readonly questionTextNode = new Label();

  protected override eventInit(): void {
    super.eventInit();
    this.questionNode.add(this.questionTextNode.set({ ...TEXT, color: $_color.digitColor }));
    this.window.add(this.questionNode);
    this.insert(this.window, 0);
  }

  protected override takeSetting({ speed = -1, beadNumber = 1, beadSize = 'large' }: QuestionTemplate): void {
    this.mode = speed > 0 ? 'scroll' : 'fixed';
    this.speed = speed;
    this.beadNumber = beadNumber;
    this.beadSize = beadSize;
  }

  override get untimed(): boolean {
    return this.mode === 'fixed' && super.untimed;
  }

  /** The pupil may answer before the question has ended. */
  protected override get answersWhileShown(): boolean {
    return true;
  }

  protected override get items(): readonly string[] {
    return [this.question.q];
  }

  protected override rendering(): number | void {
    this.clearQuestion();
    const { questionNode, questionTextNode, beadNumber } = this;
    const { qa } = this.question;
    this.beads = qa.slice(0, beadNumber).map((term) => {
      const abacus = takeAbacus();
      abacus.init(term, { operator: true, color: this.exam.beadColor });
      questionNode.add(abacus);
      return abacus;
    });
    questionTextNode.text = qa.slice(beadNumber).map(thousandSeparator).join('\n');

    this.arrange(this.beads.length);
    questionNode.visible = true;
    this.layout();
    if (this.mode === 'fixed') return;
    // The speed refers to the whole screen, but the window shows only a part of it.
    const { height } = this.window;
    return this.window.pass(questionNode, (100_000 / this.speed) * (height / stage.height), ['y', -1]);
  }

  /**
   * Arranges the pictures in columns with this many rows. The digits are below the last picture, or beside it if
   * `aside` is true.
   */
  private arrange(rows: number, aside = false): void {
    const { beads, questionNode, questionTextNode: text } = this;
    const edge = beads[0]?.spaceRight ?? 0;
    const end = beads.length + (aside ? rows : 0);
    let [x, height, first] = [0, 0, 0];
    // Runs at least once, because digits without pictures also need a column.
    do {
      const column = beads.slice(first, first + rows);
      const isLast = first + rows >= end;
      const widths = column.map((abacus) => extentOf(abacus, true).width);
      const width = Math.max(isLast ? text.textWidth + INSET + edge : 0, ...widths);
      x += width + (first && ASIDE);
      let y = 0;
      column.forEach((abacus, i) => {
        abacus.set({ x: x - edge - abacus.contentWidth, y: y + extentOf(abacus).top });
        y += abacus.contentHeight + (i === column.length - 1 ? GAP : APART) * abacus.beadHeight;
      });
      if (isLast) text.set({ x: x - edge - INSET - text.textWidth, y });
      height = Math.max(height, isLast ? y + text.textHeight : y);
      first += rows;
    } while (first < end);
    questionNode.set({ width: x, height });
  }

  /** Chooses the number of columns that makes the question as large as possible. */
  private spread(): void {
    const { beads, questionNode, window } = this;
    const sizes = beads.map((_, i) => {
      this.arrange(beads.length - i);
      return Math.min(window.width / questionNode.width, window.height / questionNode.height);
    });
    const best = Math.max(...sizes);
    this.arrange(beads.length - sizes.indexOf(best), best * TEXT.fontSize < SMALL);
  }

  protected override clearQuestion(): void {
    stopTweens(this.questionNode);
    this.questionNode.visible = false;
    this.beads.forEach(giveAbacus);
    this.beads = [];
  }

  override layout(): void {
    super.layout();
    this.window.frame(this.room);
    const { questionNode, window, mode } = this;
    if (!questionNode.visible) return;
    const isFixed = mode === 'fixed';
    if (isFixed) this.spread();
    const { width, height } = questionNode;
    const scale = Math.min(beadSizes[this.beadSize], window.width / width, isFixed ? window.height / height : 1);
    questionNode.set({ scale, x: (window.width - width * scale) / 2 });
    if (isFixed) questionNode.y = (window.height - height * scale) / 2;
  }
}
