import { Box, Image, stage, View, type Picture, type Tree } from '../../engine';
import type { RoundPlan } from '../../protocol/contest/events';
import type { Question } from '../../protocol/records';
import { arcadeRules, type Answer } from '../abacus/answer';
import { Keyboard } from '../abacus/keyboard';
import { keypad } from '../abacus/keypad';
import { askForAnswer } from '../play/templates/template';
import { formateQ } from '../question';
import { playMark, SignBoard } from '../ui';
import { ClassGame, TOP } from './game';

const KEYS = { width: 748, top: 164, bottom: 1070 };
const tree: Tree = {
  type: 'Box',
  props: { width: KEYS.width, height: 1080 },
  child: [keypad({ keys: 'plain', place: 'left', theme: 'paper', note: false })],
};

/** Asks for an answer instead of refusing to be pressed. */
class Keys extends Keyboard {
  static override uiView = tree;
  protected override readonly rules = arcadeRules;

  constructor() {
    super();
    this.set({ name: 'keys', width: KEYS.width, height: 1080, visible: false });
    this.keyboardBtnOkNode.on('click', this, this.confirm);
  }

  private confirm(): void {
    const isNumber = /\d/.test(this.keyboardReplyNode.text);
    this.locked = isNumber;
    if (isNumber) this.emit('answer', this.val);
    else askForAnswer();
  }

  protected override display(answer: Answer): void {
    super.display(answer);
    this.keyboardBtnOkNode.disabled = false;
  }
}

/** Where a scene plays: it is drawn for this size and then as large as the room beside the keys allows. */
export const SCENE = { width: 1120, height: 770 };
/** The place of a background's 2400 that stands behind the scene's middle. */
const FOCUS = 820;
const SIGN = 214;

/** A sum on a board, a keypad, and a scene that answers. The next sum comes at once, while the scene still plays. */
export abstract class Typed extends ClassGame {
  protected readonly scene = new Box();
  /** Free for a movement: a second one doesn't begin before the first is over. */
  protected animationStatus = true;
  private readonly land = new Image();
  private readonly sign = new SignBoard();
  private readonly keys = new Keys();
  private slot = -1;
  private range: readonly [first: number, end: number] = [0, 0];

  constructor(plan: RoundPlan, land: Picture) {
    super(plan);
    this.land.set({ skin: land, mouseEnabled: false });
    this.scene.set({ name: 'scene', ...SCENE, mouseEnabled: false });
    this.sign.set({ name: 'sign', visible: false });
    this.keys.on('answer', this, this.confirm);
    this.add(this.land, this.scene, this.sign, this.keys);
    stage.on('resize', this, this.lay);
    this.lay();
  }

  /** The answer is given; the scene shows how it was. */
  protected abstract react(isRight: boolean, question: Question): void;
  /** The last answer was given: the scene's end, until `done`. */
  protected abstract finale(done: () => void): void;

  get question(): Question | undefined {
    return this.questions[this.slot];
  }

  get keyboardNode(): View {
    return this.keys.keyboardNode;
  }

  private lay(): void {
    const { width, height } = stage;
    const margin = width > 2100 ? 64 : 24;
    const scale = Math.min(width / 1920, (height - TOP - 16) / (KEYS.bottom - KEYS.top));
    const left = width - margin - KEYS.width * scale;
    this.keys.set({ scale, x: left, y: height - 12 - KEYS.bottom * scale });
    const middle = left / 2;
    this.land.x = middle - FOCUS;
    const board = Math.min(1000, left - 60);
    this.sign.set({ x: middle - board / 2, y: TOP - 22, width: board, height: SIGN });
    const size = Math.min(1, (left - 20) / SCENE.width);
    this.scene.set({ scale: size, x: middle - (SCENE.width * size) / 2, y: height - SCENE.height * size });
  }

  open(first: number, end: number): void {
    this.range = [first, end];
    this.ask();
  }

  close(): void {
    this.slot = -1;
    this.keys.visible = this.sign.visible = false;
  }

  private ask(): void {
    this.slot = this.next(...this.range);
    const { question } = this;
    this.keys.visible = this.sign.visible = !!question;
    if (!question) return this.finale(() => this.emit('done'));
    this.sign.words = formateQ(question.q);
    this.keys.reset();
    this.asks();
  }

  private confirm(ua: string): void {
    const { question, slot } = this;
    if (!question) return;
    const isRight = this.answer(slot, ua);
    playMark(isRight);
    this.react(isRight, question);
    this.ask();
  }
}
