import type { Tree } from '../../engine';
import { tokens } from '../../art/tokens';
import type { ContestTemplate } from '../../protocol/contest/events';
import { isQuestionKind } from '../../protocol/kinds';
import { sortOf } from '../../protocol/sorts';
import { arrangeKeys } from '../abacus/keypad';
import {
  BigNumber,
  flashedParts,
  isProduct,
  WrittenQuestion,
  writeCalculation,
  writeQuestion,
  type Room,
} from '../question';
import { BeadToDigit } from '../play/question-kinds/beads/bead-to-digit';
import type { PaperQuestion, TemplateController } from '../play/question-kinds/controller';
import type { TemplateKind, Templates } from '../play/question-kinds/registry';
import { templateScreen } from '../play/question-kinds/screen';
import { TemplateView } from '../play/question-kinds/template';

/** Places of the answer panel's parts on a map. */
export interface MapPlaces {
  /** Inside of the board on which the question is written. */
  readonly board: Room;
  readonly keys: Room;
  /** True if the board is rather high than wide, so that sums are written as columns. */
  readonly isBeside: boolean;
}

const LARGEST = 150;
/** Most characters of a sum that is written on one line. */
const LINE = 21;
const { color } = tokens;

/** Returns whether a sum is too long for a line and is written as a column. */
export const isColumn = ({ t, qa, a }: PaperQuestion): boolean =>
  qa.length > 1 && !isProduct(qa.join()) && writeCalculation({ t, q: qa.join(), a }).length > LINE;

/** Returns the screen without the mascot that asks, because on a map there is only room for the answer. */
const mapScreen = (note: boolean): Tree => {
  const tree = templateScreen({ keypad: { theme: 'paper', note }, divisible: true });
  return { ...tree, child: tree.child!.filter(({ props }) => props?.name !== 'askNode') };
};

/* eslint-disable @typescript-eslint/no-explicit-any -- what a mixin's constructor has to look like */
function onMap<K extends abstract new (...args: any[]) => TemplateView>(Base: K) {
  abstract class OnMap extends Base {
    declare exam: TemplateController & MapPlaces;

    override get room(): Room {
      return this.exam.board;
    }
    override get wholeRoom(): Room {
      return this.exam.board;
    }

    protected override scaleKeyboard(): void {
      if (this.keyboardNode) arrangeKeys(this.keyboardNode, this.exam.keys, { theme: 'paper' });
    }

    override layout(): void {
      super.layout();
      const { board } = this.exam;
      // The flashed numbers have left the board, so the button to see them again fits there.
      const scale = Math.min(1, board.height / this.btnAgainNode.height);
      const top = board.y + (board.height - this.btnAgainNode.height * scale) / 2;
      this.btnAgainNode.set({ scale, x: board.x + board.width / 2, y: top });
      const { x, y, width, height } = this.exam.keys;
      const middle = x + width / 2;
      const isWide = width > height;
      this.divisible?.set({ x: middle - (isWide ? 220 : 0), y: y + height / 2 - 130 });
      this.indivisible?.set({ x: middle + (isWide ? 220 : 0), y: y + height / 2 + (isWide ? -130 : 30) });
    }
  }
  return OnMap;
}

/** A calculation on the board: on a line, as a column if it is long, or with its terms one after another. */
class MapSum extends onMap(TemplateView) {
  static override uiView = mapScreen(true);

  private readonly line = new BigNumber();
  private readonly written = new WrittenQuestion(color.ink);

  protected override eventInit(): void {
    super.eventInit();
    this.line.color = color.ink;
    this.insert(this.line, 0).insert(this.written, 0);
  }

  protected override get items(): readonly string[] {
    return this.untimed ? [this.question.qa.join()] : flashedParts(this.question);
  }

  protected override rendering(item: string): void {
    if (this.untimed) return this.write();
    this.line.showLong(item, this.room, LARGEST);
  }

  private write(): void {
    const { question, room, line, written } = this;
    const { t, qa, a } = question;
    this.clearQuestion();
    const isUpright = isColumn(question) || (this.exam.isBeside && qa.length > 1 && !isProduct(qa.join()));
    if (!isUpright && sortOf(t)?.family !== 'sqrt')
      return line.showLong(writeQuestion({ t, q: qa.join(), a }), room, LARGEST);
    written.write(question);
    written.place(room);
  }

  override layout(): void {
    super.layout();
    if (this.playing && this.untimed) this.write();
  }

  protected override clearQuestion(): void {
    this.line.visible = false;
    this.written.clear();
  }
}

class MapBeads extends onMap(BeadToDigit) {
  static override uiView = mapScreen(false);
  protected override readonly ground = 'paper';
}

/** Kinds of question that fit on a map's board. */
const boardKinds: Partial<Templates> = { watch: MapSum, watchBead: MapSum, light: MapSum, beadToDigit: MapBeads };

/**
 * Returns the screen for a question on the board. Returns `undefined` for other kinds, and for questions that move or
 * are disturbed, because these cover the map.
 */
export function boardOf({ group, disturb, time = -1 }: ContestTemplate): TemplateKind | undefined {
  const moves = time > 0 && ['watch', 'watchBead'].includes(group);
  return disturb || moves || !isQuestionKind(group) ? undefined : boardKinds[group];
}
