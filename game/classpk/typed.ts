import { Box, Image, NumberLabel, stage, View, type Picture, type Tree } from '../../engine';
import { tokens } from '../../art/tokens';
import type { RoundPlan } from '../../protocol/contest/events';
import { isRight } from '../../protocol/marking';
import type { Question } from '../../protocol/records';
import { arcadeRules, type Answer } from '../abacus/answer';
import { Keyboard } from '../abacus/keyboard';
import { keypad } from '../abacus/keypad';
import { thousandSeparator } from '../kit/format';
import { playersRanked } from '../play/contest/rank';
import { ownRow, StudentRankList } from '../play/contest/records';
import { contest } from '../play/contest/session';
import { askForAnswer } from '../play/question-kinds/typed-answer';
import { writeCalculation } from '../question';
import { isCalm, playMark, sideEdge, SignBoard } from '../ui';
import { ClassGame, TOP } from './game';
import { isWall, rankRoom } from './place';

const KEYS = { width: 748, top: 164, bottom: 1070 };
const tree: Tree = {
  type: 'Box',
  props: { width: KEYS.width, height: 1080 },
  child: [keypad({ keys: 'plain', place: 'left', theme: 'paper', note: false })],
};

/** Asks for an answer instead of refusing to be pressed. */
export class Keys extends Keyboard {
  static override uiView = tree;
  protected override readonly rules = arcadeRules;
  private question?: Question;

  constructor() {
    super();
    this.set({ name: 'keys', width: KEYS.width, height: 1080, visible: false });
    this.keyboardBtnOkNode.on('click', this, this.confirm);
  }

  /** A new question: its digits go in from the side that the child has chosen for its kind. */
  ask(question: Question): void {
    this.question = question;
    this.questionType = () => question.t;
    this.reset();
    this.getInputOrder();
  }

  private get hasNumber(): boolean {
    return /\d/.test(this.keyboardReplyNode.text);
  }

  private confirm(): void {
    this.locked = this.hasNumber;
    if (this.locked) this.emit('answer', this.val);
    else askForAnswer();
  }

  /** The time is up. Half a number is no answer; one that is right is whole. */
  handIn(): void {
    if (!this.locked && this.hasNumber && isRight(this.question?.a ?? '', this.val)) this.confirm();
  }

  protected override display(answer: Answer): void {
    super.display(answer);
    this.keyboardBtnOkNode.disabled = false;
  }

  /** Takes its place at the right; returns the width that is left. */
  lay(): number {
    const { width, height } = stage;
    const scale = Math.min(Math.max(0.78, width / 1920), (height - TOP - 16) / (KEYS.bottom - KEYS.top));
    const left = width - sideEdge(24) - KEYS.width * scale;
    this.set({ scale, x: left, y: height - 12 - KEYS.bottom * scale });
    return left;
  }
}

/** Where a scene plays: it is drawn for this size and then as large as the room beside the keys allows. */
export const SCENE = { width: 1120, height: 770 };
/** The place of a background's 2400 that stands behind the scene's middle. */
const FOCUS = 820;
const SIGN = 214;

/** What was to be typed, for the scene to put somewhere: the middle of its lower edge is its place. */
class Solution extends Box {
  private readonly sum = new NumberLabel();
  private readonly result = new NumberLabel();

  constructor() {
    super();
    const line = { x: -160, width: 320, align: 'center', color: tokens.color.ink } as const;
    this.sum.set({ ...line, name: 'sum', y: -142, height: 50 });
    this.result.set({ ...line, name: 'result', y: -106, height: 90 });
    this.add(this.sum, this.result);
  }

  show(question: Question): void {
    const text = writeCalculation(question);
    const result = thousandSeparator(question.a);
    this.sum.set({ text, fontSize: Math.min(42, 290 / (0.58 * text.length)) });
    this.result.set({ text: result, fontSize: Math.min(88, 300 / (0.58 * result.length)) });
  }

  clear(): void {
    this.sum.text = this.result.text = '';
  }
}

/** How long the right number stays in the scene. */
export const READ = 1500;
/** Where the system asks for less motion, things are at once where they belong. */
export const move = (ms: number): number => (isCalm() ? 0 : ms);
/** A picture by the place on which it stands. */
export const standing = (skin: Picture, x = 0, y = 0): Image =>
  new Image().set({ skin, anchorX: 0.5, anchorY: 1, x, y });

/**
 * A sum on a board, a keypad, and a scene that answers. The next sum comes at once, while the scene still plays: it shows
 * one answer at a time and leaves out right ones that come meanwhile, but no wrong one.
 */
export abstract class Typed extends ClassGame {
  /** Where the keys were. */
  override readonly waitsAt = { right: 20 };
  protected readonly scene = new Box();
  protected readonly solution = new Solution();
  /** Right answers so far. */
  qright = 0;
  /** Free for a movement. */
  private animationStatus = true;
  /** Was answered wrongly, and the scene hasn't shown it yet. */
  private missed?: Question;
  private isOver = false;
  private readonly land = new Image();
  protected readonly sign = new SignBoard();
  protected readonly keys = new Keys();
  private slot = -1;
  private range: readonly [first: number, end: number] = [0, 0];
  private classRight = 0;

  constructor(plan: RoundPlan, land: Picture) {
    super(plan);
    this.land.set({ skin: land, mouseEnabled: false });
    this.scene.set({ name: 'scene', ...SCENE, mouseEnabled: false }).add(this.solution);
    this.sign.set({ name: 'sign', visible: false });
    this.keys.on('answer', this, this.confirm);
    this.add(this.land, this.scene, this.sign, this.keys);
    stage.on('resize', this, this.lay);
    if (isWall()) contest.on('rank', this, this.watch);
    this.lay();
  }

  /** The scene's answer to a right sum; at its end it calls `rest`, as after the next one. */
  protected abstract succeed(): void;
  /**
   * To a wrong one: `solution` has what it should have been. The scene gives it a place, leaves it there for `READ`, clears
   * it and calls `rest`, too.
   */
  protected abstract fail(): void;
  /** The time is up: how the scene ends. */
  protected abstract leave(done: () => void): void;

  /** The scene has shown an answer. */
  protected rest(): void {
    const { missed, isOver } = this;
    this.animationStatus = !missed && !isOver;
    this.missed = undefined;
    if (missed) {
      this.solution.show(missed);
      this.fail();
    } else if (isOver) this.leave(() => this.emit('done'));
  }

  override get leavesRoom(): boolean {
    return true;
  }

  get question(): Question | undefined {
    return this.questions[this.slot];
  }

  override get keyboardNode(): View {
    return this.keys.keyboardNode;
  }

  private lay(): void {
    const { width, height } = stage;
    const from = isWall() && this.leavesRoom ? rankRoom() : 0;
    const left = isWall() ? width - from : this.keys.lay();
    const middle = from + left / 2;
    this.land.x = Math.max(width - this.land.width, Math.min(0, middle - FOCUS));
    const board = Math.min(1000, left - 60);
    this.sign.set({ x: middle - board / 2, y: TOP - 22, width: board, height: SIGN });
    const size = Math.min(1, (left - 20) / SCENE.width);
    this.scene.set({ scale: size, x: middle - (SCENE.width * size) / 2, y: height - SCENE.height * size });
  }

  open(first: number, end: number): void {
    this.range = [first, end];
    if (isWall()) return this.watch();
    // After a reload some are answered already.
    this.qright = ownRow()?.right ?? 0;
    this.ask();
  }

  /** On the teacher's wall the scene answers the whole class, and is as far as its middle. */
  private watch(): void {
    const right = StudentRankList.reduce((sum, row) => sum + row.right, 0);
    const hasMore = right > this.classRight;
    this.classRight = right;
    this.qright = Math.round(right / Math.max(1, playersRanked().length));
    this.advance();
    if (!hasMore || !this.animationStatus) return;
    this.animationStatus = false;
    this.succeed();
  }

  /** `qright` has changed on the teacher's wall. */
  protected advance(): void {}

  override timeUp(): void {
    this.close();
    this.isOver = true;
    if (this.animationStatus) this.rest();
  }

  close(): void {
    this.keys.handIn();
    this.slot = -1;
    this.keys.visible = this.sign.visible = false;
  }

  private ask(): void {
    this.slot = this.next(...this.range);
    const { question } = this;
    this.keys.visible = this.sign.visible = !!question;
    if (!question) {
      this.isOver = true;
      if (this.animationStatus) this.rest();
      return;
    }
    this.sign.words = writeCalculation(question);
    this.keys.ask(question);
    this.asks();
  }

  private confirm(ua: string): void {
    const { question, slot } = this;
    if (!question) return;
    const isRight = this.confirmResult(slot, ua);
    playMark(isRight);
    if (isRight) this.qright++;
    else this.missed = question;
    if (this.animationStatus && isRight) {
      this.animationStatus = false;
      this.succeed();
    } else if (this.animationStatus) this.rest();
    this.ask();
  }
}
