import { animate, Box, call, Image, Label, stage, timers, to, tween, wait, type View } from '../../../engine';
import { tokens } from '../../../art/tokens';
import { SoundManager } from '../../kit/SoundManager';
import { DrillRound } from '../../play/drill/round';
import { dropIn, isCalm, Option, popIn, showFirstMove, Text, Tile } from '../../ui';
import type { LeakParams } from './params';
import { FindLeakQuestionFactory, itemsOf, type FindLeakQuestion } from './rules';

const { night } = tokens;
const CARD = { width: 380, height: 170, gap: 40, y: 670 };
/** Scale on narrow screens. */
const NARROW = 0.75;
const SHOWN = 2000;
const HINT = 3000;
/** Position of the raccoon that shows the answer, at the lower edge of the stage. */
const RACCOON = { width: 399, y: 728 };
/** The raccoon behind the fence: how much of it is visible while the row is shown, and while it waits for an answer. */
const FENCE = { top: 420, ears: 92, head: 264 };
const ROW = { y: 426, height: 120, size: 100 };
/** Milliseconds for the missing items that fly into the row: delay of the first one, gap between two, and duration. */
const RETURN = { start: 260, apart: 80, ms: 420 };

/** Shows a row with some items missing. One of four cards has the missing ones. */
export class LeakRound extends DrillRound<FindLeakQuestion> {
  /** Shows the row, and later the instruction. */
  private readonly numShowLabel = new Text();
  private readonly resultShowLabel = new Text();
  /** The complete row, with the missing items in gold. */
  private readonly whole = new Box();
  private readonly resultImage = new Image();
  private readonly seal = new Image();
  private readonly peeking = new Image();
  private readonly paws = new Image();
  private readonly confirmBtn = new Tile({ name: 'confirmBtn', words: '确定', look: 'goldNight', size: 62 });
  private readonly answerCards = Array.from({ length: 4 }, (_, i) => new Option({ name: `card${i + 1}`, size: 88 }));
  private selectedAnswer = -1;

  constructor(
    private readonly settings: LeakParams,
    private readonly from: View,
  ) {
    super(FindLeakQuestionFactory.generate(settings), from, 'bg/leak');
    const { numShowLabel, resultShowLabel, resultImage, seal, peeking, paws, whole, confirmBtn, answerCards } = this;
    const middle = { align: 'center', valign: 'middle', color: night.text, mouseEnabled: false } as const;
    numShowLabel.set({ name: 'numShowLabel', ...middle });
    resultShowLabel.set({ name: 'resultShowLabel', font: this.font, size: 160, ...middle });
    resultImage.set({ name: 'resultImage', mouseEnabled: false });
    seal.set({ skin: 'common/mark-right', anchorX: 0.5, anchorY: 0.5, mouseEnabled: false });
    peeking.set({ name: 'raccoon', skin: 'leak/peek', anchorX: 0.5, mouseEnabled: false });
    paws.set({ skin: 'leak/paws', anchorX: 0.5, mouseEnabled: false });
    const fence = new Image();
    fence.set({ skin: 'bg/leak-fence', centerX: 0, bottom: 0, mouseEnabled: false });
    answerCards.forEach((card, i) => card.on('click', this, this.choose, i));
    confirmBtn.on('click', this, this.confirm);
    this.add(peeking, fence, paws, numShowLabel, whole, resultImage, resultShowLabel, seal, ...answerCards, confirmBtn);
    this.on('resize', this, this.lay);
    this.show('nothing');
  }

  /** The handwriting font only has digits. */
  private get font(): string {
    return this.settings.mode === 'letter' ? 'title' : 'tvhand';
  }

  private show(what: 'nothing' | 'row' | 'cards' | 'answer'): void {
    const { numShowLabel, resultShowLabel, resultImage, seal, peeking, paws, whole, confirmBtn, answerCards } = this;
    numShowLabel.visible = what === 'row' || what === 'cards';
    for (const card of answerCards) card.visible = what === 'cards';
    // The raccoon hides while the row is shown, so that it doesn't distract.
    peeking.set({ visible: what !== 'answer', y: FENCE.top - (what === 'row' ? FENCE.ears : FENCE.head) });
    paws.visible = what === 'nothing' || what === 'cards';
    for (const node of [resultShowLabel, resultImage, seal, whole]) node.visible = what === 'answer';
    confirmBtn.visible = false;
    this.lay();
  }

  protected ask({ display }: FindLeakQuestion): void {
    this.numShowLabel.set({ words: display, font: this.font, size: 260 });
    this.show('row');
    timers.once(this.settings.displayTime * 1000, this, this.showCards);
  }

  private showCards(): void {
    const { question, answerCards, peeking } = this;
    this.selectedAnswer = -1;
    this.numShowLabel.set({ words: '找答案', font: 'title' });
    answerCards.forEach((card, i) => card.set({ words: question.choices[i]!, state: 'open', mouseEnabled: true }));
    this.show('cards');
    SoundManager.playSound('comic/whoosh');
    for (const card of answerCards) dropIn(card);
    if (!isCalm()) {
      const { y } = peeking;
      peeking.y = FENCE.top - FENCE.ears;
      tween(peeking, { y }, 400, 'backOut');
      popIn(this.paws, 200);
    }
    if (!this.qIndex) timers.once(HINT, this, this.hint);
  }

  private hint(): void {
    const { answerCards, question } = this;
    showFirstMove(answerCards[question.choices.indexOf(question.q)]!);
  }

  private choose(index: number): void {
    const { answerCards, confirmBtn } = this;
    timers.clear(this, this.hint);
    this.selectedAnswer = index;
    answerCards.forEach((card, i) => (card.state = i === index ? 'chosen' : 'faded'));
    confirmBtn.visible = true;
  }

  private confirm(): void {
    const { question, selectedAnswer, resultImage } = this;
    const u = question.choices[selectedAnswer];
    if (u === undefined || !this.confirmBtn.visible) return;
    const isRight = u === question.q;
    this.mark(u, isRight, SHOWN);
    this.resultShowLabel.words = question.q;
    // A round without mistakes earns a medal.
    const isAll = this.round.right === this.questions.length;
    resultImage.skin = isAll ? 'leak/medal' : isRight ? 'leak/right' : 'leak/wrong';
    this.makeWhole(question.q);
    this.show('answer');
    this.seal.visible = isRight;
    // Shows the wrong card with a cross, next to the right answer.
    if (!isRight) this.answerCards[selectedAnswer]!.set({ state: 'wrong', mouseEnabled: false, visible: true });
    this.lay();
    this.rise(resultImage, 300);
    this.giveBack(question.q);
    popIn(this.seal);
    if (!isRight) SoundManager.playSound('comic/giggle');
  }

  private makeWhole(missing: string): void {
    const { whole, settings } = this;
    whole.destroyChildren();
    let x = 0;
    for (const item of itemsOf(settings.range, settings.quantity)) {
      const label = new Label();
      const color = missing.includes(item) ? tokens.color.gold : night.textSoft;
      label.set({ text: item, font: this.font, fontSize: ROW.size, color, x, height: ROW.height, valign: 'middle' });
      x += label.textWidth + ROW.size * 0.16;
      whole.add(label);
    }
    whole.set({ width: x - ROW.size * 0.16, height: ROW.height, mouseEnabled: false });
  }

  /** Lets the missing items fly from the raccoon to their places in the row. */
  private giveBack(missing: string): void {
    if (isCalm()) return;
    const { whole, resultImage } = this;
    const from = whole.fromStage(resultImage.x + RACCOON.width / 2, RACCOON.y);
    const labels = (whole.children as Label[]).filter(({ text }) => missing.includes(String(text)));
    labels.forEach((label, i) => {
      const { x, y } = label;
      label.set({ x: from.x - label.textWidth / 2, y: from.y, visible: false });
      animate(
        label,
        wait(RETURN.start + i * RETURN.apart),
        call(() => (label.visible = true)),
        to(label, { x, y }, RETURN.ms, 'cubicOut'),
        call(() => SoundManager.playSound('comic/pop')),
      );
    });
  }

  /** Lets a picture rise from below the stage. */
  private rise(node: Image, ms: number): void {
    if (isCalm()) return;
    const { y } = node;
    node.y = stage.height;
    tween(node, { y }, ms, 'cubicOut');
  }

  private lay(): void {
    const { width, height } = stage;
    const { numShowLabel, resultShowLabel, resultImage, seal, peeking, paws, whole, confirmBtn, answerCards } = this;
    const scale = width < 4 * CARD.width + 5 * CARD.gap ? NARROW : 1;
    const [wide, gap] = [CARD.width * scale, CARD.gap * scale];
    const left = (width - 4 * wide - 3 * gap) / 2;
    answerCards.forEach((card, i) =>
      card.set({ x: left + i * (wide + gap), y: CARD.y, width: wide, height: CARD.height }),
    );
    confirmBtn.set({ width: 420, height: 150, x: (width - 420) / 2, y: CARD.y + CARD.height + 40 });
    peeking.x = paws.x = width / 2;
    paws.y = FENCE.top - 34;
    if (answerCards[0]!.visible) {
      const space = Math.max(32, 0.035 * height);
      const high = Math.max(120, Math.min(180, CARD.y - 0.34 * height));
      const size = Math.max(96, Math.min(140, 0.78 * high));
      numShowLabel.set({ x: 0, width, y: Math.max(0.24 * height, CARD.y - space - high), height: high, size });
    } else numShowLabel.set({ x: width * 0.05, width: width * 0.9, y: 340, height: 500 });
    resultShowLabel.set({ x: 0, width, y: 425, height: 350 });
    const beside = width / 2 + resultShowLabel.textWidth / 2;
    seal.set({ x: beside + 90, y: 600 });
    if (resultShowLabel.visible)
      answerCards[this.selectedAnswer]?.set({ x: beside + 60, y: 550, width: wide, height: 140 });
    resultImage.set({ x: (width - RACCOON.width) / 2, y: RACCOON.y });
    const fits = whole.width ? Math.min(1, (width * 0.9) / whole.width) : 1;
    whole.set({ scale: fits, x: (width - whole.width * fits) / 2, y: ROW.y + (ROW.height * (1 - fits)) / 2 });
  }

  protected again(): LeakRound {
    return new LeakRound(this.settings, this.from);
  }

  protected mistakeOf({ display, u = '', q }: FindLeakQuestion) {
    return { question: display, typed: u, right: q };
  }
}
