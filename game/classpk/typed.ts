import { Box, clock, Image, NumberLabel, stage, View, type Picture, type Tree } from '../../engine';
import { tokens } from '../../art/tokens';
import type { RoundPlan } from '../../protocol/contest/events';
import { isRight } from '../../protocol/marking';
import type { Question } from '../../protocol/records';
import { arcadeRules, type Answer } from '../abacus/answer';
import { corrections } from '../abacus/corrections';
import { Keyboard } from '../abacus/keyboard';
import { keypad } from '../abacus/keypad';
import { thousandSeparator } from '../kit/format';
import { playersRanked } from '../play/contest/rank';
import { ownRow, StudentRankList } from '../play/contest/records';
import { contest } from '../play/contest/session';
import { askForAnswer, SECOND_TAP } from '../play/question-kinds/typed-answer';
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

/** Keypad whose OK key can always be tapped. Without digits it asks for an answer. */
export class Keys extends Keyboard {
  static override uiView = tree;
  protected override readonly rules = arcadeRules;
  private question?: Question;
  private answeredAt = -Infinity;

  constructor() {
    super();
    this.set({ name: 'keys', width: KEYS.width, height: 1080, visible: false });
    this.keyboardBtnOkNode.on('click', this, this.confirm);
  }

  /** Prepares for a new question. The child's settings decide from which side its digits are typed. */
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
    if (this.locked && corrections.isLate(this.val, this.question?.a ?? '')) this.reset();
    else if (this.locked) {
      this.answeredAt = clock.now();
      this.emit('answer', this.val);
    }
    // A quick second tap, or a correction, was meant for the previous question.
    else if (clock.now() - Math.max(this.answeredAt, corrections.ignoredAt) > SECOND_TAP) askForAnswer();
  }

  /**
   * Called when the time is up. Hands in a typed number only if it is right, because a wrong one may just be
   * unfinished.
   */
  handIn(): void {
    if (!this.locked && this.hasNumber && isRight(this.question?.a ?? '', this.val)) this.confirm();
  }

  protected override display(answer: Answer): void {
    super.display(answer);
    this.keyboardBtnOkNode.disabled = false;
  }

  /** Places the keypad at the right edge. Returns the width that is left. */
  lay(): number {
    const { width, height } = stage;
    const scale = Math.min(Math.max(0.78, width / 1920), (height - TOP - 16) / (KEYS.bottom - KEYS.top));
    const left = width - sideEdge(24) - KEYS.width * scale;
    this.set({ scale, x: left, y: height - 12 - KEYS.bottom * scale });
    return left;
  }
}

/** Size for which scenes are drawn. They are then scaled to fit beside the keys. */
export const SCENE = { width: 1120, height: 770 };
/** x in a background picture, which is 2400 px wide, that is shown behind the scene's middle. */
const FOCUS = 820;
const SIGN = 214;

/**
 * The sum and its right result, which the scene shows after a mistake. Its position is the middle of its lower edge.
 */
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

/** Milliseconds for which the right result stays in the scene. */
export const READ = 1500;
/** Returns the duration of a movement, or 0 if the user wants less motion. */
export const move = (ms: number): number => (isCalm() ? 0 : ms);
/** Creates a picture whose position is the middle of its lower edge. */
export const standing = (skin: Picture, x = 0, y = 0): Image =>
  new Image().set({ skin, anchorX: 0.5, anchorY: 1, x, y });

/**
 * A sum on a board, a keypad, and a scene that reacts to the answers. The next sum comes immediately, while the scene
 * is still playing. The scene shows one answer at a time. It skips right answers that come meanwhile, but shows a wrong
 * one afterwards.
 */
export abstract class Typed extends ClassGame {
  /** The mascot waits where the keys were. */
  override readonly waitsAt = { right: 20 };
  protected readonly scene = new Box();
  protected readonly solution = new Solution();
  /** Number of right answers so far. */
  qright = 0;
  /** True while the scene isn't playing. */
  private animationStatus = true;
  /** A question that was answered wrong, and that the scene hasn't shown yet. */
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

  /** Shows the scene's reaction to a right answer, then calls `rest`. */
  protected abstract succeed(): void;
  /**
   * Shows the reaction to a wrong answer. The scene finds a place for `solution`, which has the right result, leaves it
   * there for `READ`, clears it and calls `rest`.
   */
  protected abstract fail(): void;
  /** Shows how the scene ends when the time is up, then calls `done`. */
  protected abstract leave(done: () => void): void;

  /** Called when the scene has shown an answer. Continues with a mistake that came meanwhile, or with the end. */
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
    // After a reload some questions have been answered already.
    this.qright = ownRow()?.right ?? 0;
    this.ask();
  }

  /** On a teacher's page, the scene reacts to the whole class and shows its average progress. */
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

  /** Called on a teacher's page when `qright` has changed. */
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
