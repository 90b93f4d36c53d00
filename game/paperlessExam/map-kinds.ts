import { Box, Drawing, stage, type Tree } from '../../engine';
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
import { boardScreen, type BoardView } from '../play/question-kinds/beads/boards';
import { DigitDrawBead } from '../play/question-kinds/beads/digit-draw-bead';
import { ListenDrawBead } from '../play/question-kinds/beads/listen-beads';
import type { PaperQuestion, TemplateController } from '../play/question-kinds/controller';
import type { TemplateKind, Templates } from '../play/question-kinds/registry';
import { nightButton, templateScreen } from '../play/question-kinds/screen';
import { SpokenTemplate, spokenWords } from '../play/question-kinds/spoken';
import { drawFrame } from '../ui';
import { quicklyAdaptfontSize } from '../kit/fit';
import { TemplateView } from '../play/question-kinds/template';

/** Places of the answer panel's parts on a map. */
export interface MapPlaces {
  /** Inside of the board on which the question is written. */
  readonly board: Room;
  readonly keys: Room;
  /** True if the board is rather high than wide, so that sums are written as columns. */
  readonly isBeside: boolean;
  /** Called when a question that flashes or is read aloud begins, and when it can be answered. */
  showSpeed(isOn: boolean): void;
}

const LARGEST = 150;
/** Largest font size of "请听题". */
const SPOKEN = 100;
/** Height in px for the speed buttons at the upper edge of the keys' place. */
const BELOW_SPEED = 220;
/** Width in px of the answer board's frame, with the space inside it. */
const RIM = 24;
/** Most characters of a sum that is written on one line. */
const LINE = 21;
const { color } = tokens;

/** Returns whether a sum is too long for a line and is written as a column. */
export const isColumn = ({ t, qa, a }: PaperQuestion): boolean =>
  qa.length > 1 && !isProduct(qa.join()) && writeCalculation({ t, q: qa.join(), a }).length > LINE;

/** Returns the screen without the mascot that asks, because on a map there is only room for the answer. */
const mapScreen = (note: boolean, again?: '再听一次', child?: Tree[]): Tree => {
  const tree = templateScreen({ keypad: { theme: 'paper', note }, divisible: true, again, child });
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

    protected override showAnswerArea(): void {
      super.showAnswerArea();
      this.exam.showSpeed(false);
    }

    protected override hideAnswerArea(): void {
      super.hideAnswerArea();
      this.exam.showSpeed(this.playing && !this.untimed);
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

/** A calculation on the board: on a line, or as a column if it is long. */
class BoardSum extends Box {
  private readonly line = new BigNumber();
  private readonly written = new WrittenQuestion(color.ink);

  constructor() {
    super();
    this.line.color = color.ink;
    this.add(this.written, this.line);
  }

  /** Shows one number or line. */
  show(text: string, room: Room): void {
    this.line.showLong(text, room, LARGEST);
  }

  write(question: PaperQuestion, { board, isBeside }: MapPlaces): void {
    const { t, qa, a } = question;
    this.clear();
    const isUpright = isColumn(question) || (isBeside && qa.length > 1 && !isProduct(qa.join()));
    if (!isUpright && sortOf(t)?.family !== 'sqrt') return this.show(writeQuestion({ t, q: qa.join(), a }), board);
    this.written.write(question);
    this.written.place(board);
  }

  clear(): void {
    this.line.visible = false;
    this.written.clear();
  }
}

/** A calculation, which stays on the board or shows its terms one after another. */
class MapSum extends onMap(TemplateView) {
  static override uiView = mapScreen(true);

  private readonly sum = new BoardSum();

  protected override eventInit(): void {
    super.eventInit();
    this.insert(this.sum, 0);
  }

  protected override get items(): readonly string[] {
    return this.untimed ? [this.question.qa.join()] : flashedParts(this.question);
  }

  protected override rendering(item: string): void {
    if (this.untimed) this.sum.write(this.question, this.exam);
    else this.sum.show(item, this.room);
  }

  override layout(): void {
    super.layout();
    if (this.playing && this.untimed) this.sum.write(this.question, this.exam);
  }

  protected override clearQuestion(): void {
    this.sum.clear();
  }
}

/** Nodes of a question that is read aloud. The usual ones have a mascot, for which a board has no room. */
const spokenParts: Tree[] = [
  {
    type: 'Box',
    props: { var: 'listenNode', name: 'listenNode', visible: false },
    child: [
      { type: 'ui.Balloon', props: { var: 'listenBalloon', visible: false } },
      { type: 'Image', props: { var: 'listenMascot', visible: false } },
      spokenWords('noteNode', '请听题', 0, SPOKEN),
    ],
  },
  {
    type: 'Box',
    props: { var: 'loadingNode', name: 'loadingNode', visible: false },
    child: [
      spokenWords('loadingText', '题目加载中', 0, SPOKEN),
      nightButton('reloadAudiosNode', '重新加载', 'replay', { width: 420 }),
    ],
  },
];

/** Writes "请听题" on the board while a question is read aloud. */
function spokenOnMap<K extends abstract new (...args: any[]) => SpokenTemplate>(Base: K) {
  abstract class SpokenOnMap extends onMap(Base) {
    /** In the place of the keys, below the speed buttons. The map stays visible. */
    protected override get reminderPlace() {
      const { x, y, width } = this.exam.keys;
      return { top: y + BELOW_SPEED, centerX: x + (width - stage.width) / 2, most: width };
    }

    protected override tell(number?: string): void {
      super.tell(number);
      this.placeWords();
    }

    private placeWords(): void {
      const { board, keys } = this.exam;
      for (const words of [this.noteNode, this.loadingText]) {
        words.set({ ...board, fontSize: Math.min(SPOKEN, 0.8 * board.height), color: color.ink });
        quicklyAdaptfontSize(words);
      }
      this.reloadAudiosNode.set({ x: keys.x + keys.width / 2, y: keys.y + keys.height - 150 });
    }

    /** A question that is written on the board, because it can't be heard, leaves no room for the button. */
    protected override showAgain(): void {
      super.showAgain();
      if (!this.audios.loaded) this.btnAgainNode.visible = false;
    }

    override layout(): void {
      super.layout();
      this.placeWords();
    }
  }
  return SpokenOnMap;
}
/* eslint-enable @typescript-eslint/no-explicit-any */

/** A calculation that is read aloud. */
class MapListen extends spokenOnMap(SpokenTemplate) {
  static override uiView = mapScreen(true, '再听一次', spokenParts);

  private readonly sum = new BoardSum();

  protected override eventInit(): void {
    super.eventInit();
    this.insert(this.sum, 0);
  }

  protected override showWritten(): void {
    this.sum.write(this.question, this.exam);
  }

  protected override clearQuestion(): void {
    super.clearQuestion();
    this.sum.clear();
  }
}

class MapBeads extends onMap(BeadToDigit) {
  static override uiView = mapScreen(false);
  protected override readonly ground = 'paper';
}

/** Share of a wide answer board for the hint and for the buttons, at both sides of the abacus. */
const ASIDE = { hint: 0.2, buttons: 0.3 };
/** Heights in px of the hint above the number, and of the buttons on a high answer board. */
const HINT = 80;
const BUTTONS = 130;
/** Free height in px between the beads and these buttons. */
const ABOVE = 40;

/* eslint-disable @typescript-eslint/no-explicit-any -- what a mixin's constructor has to look like */
/** Sets a number on an abacus in the place of the keys. */
function setOnMap<K extends abstract new (...args: any[]) => BoardView & { exam: MapPlaces }>(Base: K) {
  abstract class SetOnMap extends Base {
    protected override readonly ground = 'paper';
    private readonly abacusBox = new Drawing();

    protected override eventInit(): void {
      super.eventInit();
      this.questionTextNode.color = this.hintNode.color = color.ink;
      this.btnResetNode.look = 'paper';
      this.btnConfirmNode.look = 'gold';
      this.hintMascot.alpha = 0;
      this.insert(this.abacusBox.set({ name: 'abacusBox', mouseEnabled: false }), 0);
    }

    private get isWide(): boolean {
      return this.exam.keys.width > this.exam.keys.height;
    }

    /** The part of the answer board inside its frame. */
    private get inside(): Room {
      const { x, y, width, height } = this.exam.keys;
      return { x: x + RIM, y: y + RIM, width: width - 2 * RIM, height: height - 2 * RIM };
    }

    protected override placeBoards(): void {
      const { abacusBox, inside, isWide, row } = this;
      drawFrame(abacusBox.clear(), { ...this.exam.keys, frame: RIM - 8, radius: 46, fill: '#FFF6E4' });
      const { x, y, width, height } = inside;
      const hint = this.exam.isBeside ? 0 : ASIDE.hint * width;
      row.frame(
        isWide
          ? { x: x + hint, y, width: (1 - ASIDE.buttons) * width - hint, height }
          : { x, y, width, height: height - BUTTONS },
      );
    }

    override layout(): void {
      super.layout();
      const { btnAgainNode: again, room } = this;
      // On a high board, the hint is above this button.
      if (this.exam.isBeside) again.y = room.y + HINT + (room.height - HINT - again.height * again.scale) / 2;
    }

    protected override showAnswerArea(): void {
      super.showAnswerArea();
      this.abacusBox.visible = true;
    }

    protected override hideAnswerArea(): void {
      super.hideAnswerArea();
      this.abacusBox.visible = false;
    }

    /** Shows the hint above the number, or beside the abacus if the board only has one line. */
    protected override placeQuestion(): void {
      const { questionTextNode: number, shownNumber, hintNode, inside, room } = this;
      const { isBeside } = this.exam;
      const { x, y, width, height } = room;
      number.visible = !!shownNumber;
      const below = isBeside ? { x, y: y + HINT, width, height: height - HINT } : room;
      if (shownNumber) number.showLong(shownNumber, below, LARGEST);
      hintNode.set(isBeside ? { x, y, width, height: HINT } : { ...inside, width: ASIDE.hint * inside.width });
      quicklyAdaptfontSize(hintNode, { isAcceptCN: true, autoWarp: !isBeside });
    }

    protected override get buttonPlace(): Room {
      const { x, y, width, height } = this.inside;
      return this.isWide
        ? { x: x + (1 - ASIDE.buttons) * width + 20, y, width: ASIDE.buttons * width - 20, height }
        : { x, y: y + height - BUTTONS - ABOVE, width, height: BUTTONS + ABOVE };
    }

    protected override placeButtons(): void {
      const { btnConfirmNode, btnResetNode, inside, isWide } = this;
      const { x, y, width, height } = inside;
      const right = x + width;
      const wide = isWide ? ASIDE.buttons * width - 20 : (width - 16) / 2;
      const middle = right - wide / 2;
      const below = { bottom: undefined, width: wide };
      btnConfirmNode.set({ ...below, x: middle, y: isWide ? y + height / 2 + 10 : y + height - btnConfirmNode.height });
      btnResetNode.set({ ...below, x: isWide ? middle : x + wide / 2 });
      btnResetNode.y = isWide ? y + height / 2 - btnResetNode.height - 20 : y + height - btnResetNode.height;
    }
  }
  return SetOnMap;
}
/* eslint-enable @typescript-eslint/no-explicit-any */

/** A number on the board. */
class MapNumber extends setOnMap(onMap(DigitDrawBead)) {}

/** A number that is read aloud. */
class MapSpokenNumber extends setOnMap(spokenOnMap(ListenDrawBead)) {
  static override uiView = boardScreen('请拨出听到的数', { again: '再听一次', child: spokenParts });
}

/** Kinds of question that fit on a map's board. */
const boardKinds: Partial<Templates> = {
  watch: MapSum,
  watchBead: MapSum,
  light: MapSum,
  beadToDigit: MapBeads,
  digitDrawBead: MapNumber,
  listen: MapListen,
  listenDrawBead: MapSpokenNumber,
};

/**
 * Returns the screen for a question on the board. Returns `undefined` for other kinds, and for questions that move or
 * are disturbed, because these cover the map.
 */
export function boardOf({ group, disturb, time = -1 }: ContestTemplate): TemplateKind | undefined {
  const moves = time > 0 && ['watch', 'watchBead'].includes(group);
  return disturb || moves || !isQuestionKind(group) ? undefined : boardKinds[group];
}
