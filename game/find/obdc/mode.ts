import { Drawing, Image, timers } from '../../../engine';
import { tokens } from '../../../art/tokens';
import { thousandSeparator } from '../../kit/format';
import { SoundManager } from '../../kit/SoundManager';
import type { Mode, ModeHost, RoundQuestion } from '../../play/calculation-round';
import { AnswerPair } from '../../play/question-kinds/pair';
import { BigNumber, flashAll, flashedParts, judge, type Judgement, type Room } from '../../question';

const { color, night } = tokens;
const FOOT = 190;
const CORRECT = 110;
const pictures = ['obdc/left', 'obdc/right'] as const;

/** Shows two questions at the same time, one in each half of the board. Each has its own answer box. */
export class DoubleMode implements Mode {
  readonly marksItself = true;
  private readonly labels = pictures.map(() => new BigNumber());
  private readonly feet = pictures.map((skin) => new Image().set({ skin, mouseEnabled: false, visible: false }));
  private readonly dots = new Drawing();
  private readonly places = new AnswerPair(pictures);
  private questions: readonly RoundQuestion[] = [];
  /** The parts that each half shows, one after another. */
  private sides: string[][] = [];
  /** Writes the labels. It is called again after the phone was turned. */
  private write?: () => void;

  constructor(private readonly host: ModeHost) {
    const { board } = host;
    for (const node of [...this.labels, ...this.feet, this.dots.set({ mouseEnabled: false }), this.places])
      board.insert(node, 0);
    this.places.set({ name: 'answerBoxes', visible: false });
    this.places.on('choose', this, (text: string) => host.edit(text));
    board.on('resize', this, this.layout);
  }

  present(questions: readonly RoundQuestion[]): void {
    this.questions = questions;
    const { params } = this.host;
    this.sides = questions.map((question) => flashedParts(question, params));
    this.layout();
    const { show, darken: hide, ask: done } = this;
    const longest = this.sides.reduce((one, other) => (other.length > one.length ? other : one));
    flashAll(this, longest, { ms: params.interval * 1000, show, hide, done });
  }

  private get isOpen(): boolean {
    return this.places.visible;
  }

  /** The two halves of the board. While answers are typed, they exclude the keypad. */
  private get rooms(): Room[] {
    const room = this.host.board.room(this.isOpen);
    return this.places.roomsIn({ ...room, height: room.height - FOOT }, this.questions.length);
  }

  private show(_part: string, index: number): void {
    SoundManager.playSound('common/switch');
    this.write = () => this.writeParts(index);
    this.write();
  }

  private writeParts(index: number): void {
    for (const label of this.labels) label.color = night.text;
    BigNumber.showParts(this.labels, this.sides, this.rooms, index);
  }

  private darken(): void {
    this.write = undefined;
    for (const label of this.labels) label.visible = false;
  }

  private ask(): void {
    this.places.visible = true;
    this.places.show(this.questions.length);
    this.layout();
    this.host.ask();
  }

  type(typed: string): void {
    this.places.type(typed);
  }

  selectNext(step: number): void {
    this.places.selectNext(step);
  }

  check(typed: string): readonly Judgement[] | undefined {
    const { places, questions, labels } = this;
    places.type(typed);
    if (places.autoSelectNextCell()) return undefined;
    const answers = places.typed;
    const marks = questions.map(({ a }, i) => judge(a, answers[i]!));
    places.mark(marks.map(({ right }) => right));
    // Shows the right answer above a wrong one.
    this.write = () =>
      this.rooms.forEach(({ x, width }, i) => {
        if (marks[i]!.right) return;
        const label = labels[i]!;
        label.showLong(
          thousandSeparator(questions[i]!.a),
          { x, width, y: places.y + this.top - 170, height: 150 },
          CORRECT,
        );
        label.color = color.rightBright;
      });
    this.write();
    return marks;
  }

  clear(): void {
    this.places.visible = false;
    this.darken();
    for (const foot of this.feet) foot.visible = false;
    this.dots.clear();
  }

  stop(): void {
    timers.clear(this);
  }

  /** Upper edge of the answer boxes. */
  private get top(): number {
    const { y, height } = this.host.board.room(true);
    return y + height * 0.4;
  }

  private layout(): void {
    const { isOpen, feet, dots, host } = this;
    if (!this.questions.length) return;
    this.write?.();
    dots.clear();
    this.rooms.forEach((room, i) => {
      const foot = feet[i]!;
      foot.set({ x: room.x + (room.width - foot.width) / 2, y: room.y + room.height + 10, visible: !isOpen });
    });
    const { x, y, width, height } = host.board.room(isOpen);
    if (isOpen) return this.places.place({ x, y: this.top, width, height });
    const middle = x + width / 2;
    if (this.questions.length > 1)
      for (let top = y; top < y + height; top += 28) dots.line(middle, top, middle, top + 12, night.line, 4);
  }
}
