import { Button, clock, Image, stage, type Tree } from '../../engine';
import { tokens } from '../../art/tokens';
import { LOOK } from '../../protocol/browser/sight';
import { clicks } from '../kit/screen';
import { Hand, popIn, Text } from '../ui';
import { arcadeRules } from './answer';
import { Keyboard } from './keyboard';
import { keyGrid, replyField } from './keypad';
import { playKey } from './sounds';

const WIDTH = 732;
const HEIGHT = 922;
const FIELD = { x: 26, y: 26, width: WIDTH - 52, height: 152 };
/** The note takes its height from the reply field. */
const NOTE = { height: 56, size: 47 };
const keys = { x: 26, y: 202, size: 158, pitch: 174 };

const tree: Tree = {
  type: 'Box',
  props: { width: WIDTH, height: HEIGHT },
  child: [
    {
      type: 'Box',
      props: { var: 'keyboardNode', name: 'keyboardNode', width: WIDTH, height: HEIGHT },
      child: [
        { type: 'Image', props: { skin: 'common/card', width: WIDTH, height: HEIGHT, mouseEnabled: true } },
        replyField(FIELD, tokens.type.size.answer, 'paper'),
        ...keyGrid({ rows: ['1 2 3 clear', '4 5 6 del', '7 8 9 again', '0 dot minus ok'], theme: 'paper', ...keys }),
      ],
    },
  ],
};

/** Keypad of the arcade games. It shows whether the answer was right, and has a key that repeats the question. */
export class AnswerBoxView extends Keyboard {
  static override uiView = tree;

  declare keyboardBtnAgainNode: Button;
  protected override readonly rules = arcadeRules;
  private readonly mark = new Image();
  private readonly hand = new Hand();
  private readonly hint = new Text();
  /** Since when the pupil has to repeat the question. */
  private againSince?: number;

  constructor() {
    super();
    clicks(this.keyboardBtnAgainNode);
    this.mark.set({ name: 'mark', anchorX: 0.5, anchorY: 0.5, x: WIDTH - 96, y: 102, visible: false });
    this.set({ name: 'answerBox', width: WIDTH, height: HEIGHT, visible: false });
    this.hint.set({ ...FIELD, name: 'resultNote', y: FIELD.y + FIELD.height - NOTE.height, height: NOTE.height });
    this.hint.set({ size: NOTE.size, font: 'title', color: tokens.color.inkSoft, align: 'center', valign: 'middle' });
    this.hint.mouseEnabled = false;
    this.keyboardBtnAgainNode.on('click', this, playKey);
    this.keyboardBtnOkNode.on('refused', this, this.onRefused);
    this.add(this.hint, this.mark, this.hand);
  }

  /** Note below the field, which says how many places of the result count. */
  set note(words: string) {
    this.hint.words = words;
    this.keyboardReplyNode.height = FIELD.height - (words ? NOTE.height : 0);
  }

  /** Clears the answer, so that the pupil can type again. */
  override reset(): void {
    super.reset();
    this.mark.visible = this.hand.visible = false;
    this.isAgainNext = false;
  }

  showWin(): void {
    this.stamp('common/mark-right');
  }

  /** Marks a wrong answer. If the question comes again, a hand points at the key that repeats it. */
  showLose(comesAgain = true): void {
    this.stamp('common/mark-wrong');
    if (!comesAgain) return;
    this.isAgainNext = true;
    const { x, y } = this.keyboardBtnAgainNode;
    this.hand.pointAt(x + 30, y + 30);
  }

  /** Shows the right answer. */
  solve(answer: string): void {
    this.setVal(answer);
    this.hand.visible = false;
    this.stamp('common/mark-right');
  }

  /** Called for Enter while OK is disabled. After a mistake, Enter repeats the question, but not a double press. */
  private onRefused(): void {
    const { againSince } = this;
    if (againSince === undefined) return void (this.locked || playKey());
    if (clock.now() - againSince > LOOK) stage.pressByKey(this.keyboardBtnAgainNode, true);
  }

  /** Whether the pupil has to repeat the question next. Until then the other keys are disabled. */
  private set isAgainNext(isNext: boolean) {
    this.againSince = isNext ? clock.now() : undefined;
    const idle = [this.keyboardBtnAgainNode, this.keyboardBtnOkNode];
    for (const key of this.keyboardNode.children)
      if (key instanceof Button && !idle.includes(key)) key.disabled = isNext;
    this.keyboardBtnAgainNode.skin = isNext ? 'common/key-paper-ok-normal' : 'common/key-paper-tool-normal';
  }

  private stamp(skin: 'common/mark-right' | 'common/mark-wrong'): void {
    this.keyboardBtnOkNode.disabled = true;
    this.mark.set({ skin, visible: true, scale: 1 });
    popIn(this.mark);
  }
}
