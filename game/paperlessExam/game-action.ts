import { Box, Drawing, stage, type Point } from '../../engine';
import { tokens } from '../../art/tokens';
import type { ContestTemplate, RoundPlan, StudentRankRow } from '../../protocol/contest/events';
import { $_color } from '../kit/contest';
import { progressOf } from '../play/contest/rank';
import { $_RANK, heartsOf } from '../play/contest/records';
import { contestKinds, Slots } from '../play/contest/slots';
import { hasSpeeds, SpeedBox } from '../play/contest/speed-box';
import { questionKindOf, shortKindName } from '../../protocol/kinds';
import type { TemplateKind } from '../play/question-kinds/registry';
import type { Room } from '../question';
import { drawFrame, Pill, sideEdge } from '../ui';
import { BloodBox } from './blood-box';
import { boardOf, isColumn, type MapPlaces } from './map-kinds';

const FRAME = 20;
const LABEL_GAP = 10;
/** Space in px around the speed buttons. */
const SPEED = 20;
const GAP = 22;
/** Space in px at both ends of a line on the board. */
const SIDE = 16;
const TIME = 420;
/** Heights in px of the keys and of an abacus, at the lower edge and beside the map. Beads need more room than keys. */
const KEYS = { below: 380, aside: 640 };
const ABACUS = { below: 470, aside: 760 };
/** Share of the lower edge that the question gets when it is beside the keys. */
const BESIDE = 0.3;
/** Left edge in px, right of the back button. */
const BACK = 184;
/**
 * On screens at least `from` px wide, question and keys are a column beside the map, because a map on a wide screen
 * needs the height.
 */
const ASIDE = { from: 1850, width: 0.27, most: 620, top: 24 };
/** Height in px that a map leaves free at the lower edge while no question is shown. A message there can say why. */
const REST = 230;

/**
 * The answer panel over a game's map: the question on a board, the keys, the marks, and two boxes with hit points. It
 * is the live page's `Slots`, with its events 'answer' (slot, isRight) and 'next'.
 *
 * A game on a map
 * - creates the panel for its round with `new GameAction(plan)`. With 'above', questions are above the map, not beside
 * the keys;
 * - returns it from `getGameAction()`, so that the page can lay it over the map and ask the questions;
 * - shows and hides it with `visible`, and blocks answers with `lockReply()` until `unlockReply()`;
 * - keeps everything important inside `free`, the part of the screen that the panel leaves. 'places' is emitted when
 * this changes;
 * - shows hit points with `userBloodBox.show(hp, max, name, avatar)`, and likewise with `enemyBloodBox`.
 */
export class GameAction extends Slots implements MapPlaces {
  readonly userBloodBox = new BloodBox('userBloodBox');
  readonly enemyBloodBox = new BloodBox('enemyBloodBox', true);
  board: Room = { x: 0, y: 0, width: 0, height: 0 };
  keys: Room = this.board;
  free: Room = this.board;
  /** True if the question is at the left of the keys, where it hides nothing of the map. */
  isBeside = true;
  isReplyLocked = false;
  /** False while there is no question, so that the map gets the room. */
  private isAsking = true;
  private isChanging = false;

  /** Upper edge of the board in px, when it is above the map. */
  private readonly boardTop = 176;
  /** Left edge in px of the keys and of everything beside them. */
  private edge = 0;

  private readonly frame = new Drawing();
  /** Tell teachers which kind of question it is, whose it is, and how many lives that child has left. */
  private readonly kindLabel = new Pill('', '', true);
  private readonly infoLabel = new Pill('', '', true);
  private readonly livesLabel = new Pill('', 'common/heart-on', true);
  /** Background for questions that need the whole screen. */
  private readonly cover = new Drawing();
  /** Lets the child choose the speed. Shown in the place of the keys, which are only needed afterwards. */
  private readonly speed?: Box;

  constructor(
    plan: RoundPlan,
    private readonly side: 'beside' | 'above' = 'beside',
  ) {
    super(plan, contestKinds, 'common/card');
    this.name = 'gameAction';
    this.cover.mouseEnabled = true;
    this.frame.zOrder = this.cover.zOrder = -1;
    this.add(this.frame, this.cover, this.userBloodBox, this.enemyBloodBox);
    this.labels.forEach((label, i) => {
      const name = ['studentInfoLabel', 'livesLabel', 'templateInfoLabel'][i];
      this.add(label.set({ name, visible: false }));
    });
    this.frame.visible = this.cover.visible = false;
    if (hasSpeeds(plan)) this.add((this.speed = this.makeSpeed()));
    this.layout();
  }

  private get labels(): readonly Pill[] {
    return [this.infoLabel, this.livesLabel, this.kindLabel];
  }

  /** Shows a teacher whose question this is. */
  follow(row: StudentRankRow): void {
    this.infoLabel.words = progressOf(row, 0);
    this.livesLabel.words = heartsOf(row);
    this.livesLabel.visible = $_RANK.heart > 0 && !row.robot;
    this.placeLabels();
  }

  private makeSpeed(): Box {
    const { night } = tokens;
    const buttons = new SpeedBox(undefined, night.text);
    const ground = new Drawing();
    const speed = new Box();
    const [width, height] = [buttons.width + 2 * SPEED, buttons.height + 2 * SPEED];
    ground.rect(0, 0, width, height, { fill: night.ground, radius: 40 });
    buttons.on('change', this, this.speedChange);
    buttons.recall();
    speed.add(ground, buttons.set({ x: SPEED, y: SPEED }));
    return speed.set({ width, height, visible: false });
  }

  showSpeed(isOn: boolean): void {
    if (this.speed) this.speed.visible = isOn && !this.watches;
  }

  override go(slot: number): void {
    super.stop();
    this.isAsking = this.isChanging = true;
    this.place(slot);
    super.layout();
    super.go(slot);
    this.isChanging = false;
    this.showGround();
    if (this.isReplyLocked) this.template?.lockReply();
  }

  protected override screenOf(setting: ContestTemplate): TemplateKind {
    return boardOf(setting) ?? super.screenOf(setting);
  }

  override stop(): void {
    super.stop();
    this.frame.visible = this.cover.visible = false;
    for (const label of this.labels) label.visible = false;
    if (this.isChanging) return;
    this.isAsking = false;
    this.layout();
  }

  lockReply(): void {
    this.isReplyLocked = true;
    this.template?.lockReply();
  }

  unlockReply(): void {
    this.isReplyLocked = false;
    if (!this.marks.has(this.current)) this.template?.unlockReply();
  }

  override layout(): void {
    if (!this.frame) return;
    this.place(this.current);
    super.layout();
  }

  /** Place of the round's time bar. */
  get timePlace(): Point {
    return this.side === 'above' ? { x: this.edge, y: this.boardTop + 8 } : { x: BACK, y: 160 };
  }

  /** Place of the child's own counts: below the time, or beside the hit points. */
  get countsPlace(): Point {
    const { x, y } = this.timePlace;
    if (this.side === 'above') return { x, y: y + 72 };
    const beside = this.enemyBloodBox.x + this.enemyBloodBox.width + 10;
    return beside + 230 < this.free.width ? { x: beside, y: 24 } : { x: x + TIME - 10, y };
  }

  private showGround(): void {
    const setting = this.templateSettings[this.current];
    this.frame.visible = !!setting && !!boardOf(setting);
    this.cover.visible = !!setting && !boardOf(setting);
    for (const label of [this.infoLabel, this.kindLabel]) label.visible = this.watches;
    this.kindLabel.words = shortKindName(setting?.group);
    this.placeLabels();
  }

  /** Covers only the frame: the upper edge of a board beside the keys, or the lower edge of one above the map. */
  private placeLabels(): void {
    const { board, keys, isBeside } = this;
    const labels = this.labels.filter(({ visible }) => visible);
    const wide = labels.reduce((sum, { width }) => sum + width + LABEL_GAP, -LABEL_GAP);
    // Beside the board there is room above the keys.
    const free = isBeside ? keys.x + keys.width - board.x : board.width;
    const scale = Math.min(0.7, free / wide);
    let x = board.x + Math.max(0, (board.width - wide * scale) / 2);
    for (const label of labels) {
      label.set({ scale, x, y: isBeside ? board.y - 62 : board.y + board.height + 2 });
      x += (label.width + LABEL_GAP) * scale;
    }
  }

  private place(slot: number): void {
    const { width, height } = stage;
    const edge = sideEdge();
    const setting = this.templateSettings[slot] ?? { group: 'watch' };
    const question = this.questions[slot];
    const isFlashed = Number(setting.time) > 0;
    const isLong = !!question && !isFlashed && !!boardOf(setting) && isColumn(question);
    this.isBeside = this.side === 'beside' || setting.group === 'beadToDigit' || isLong;
    const wide = Math.min(1840, width - 2 * edge);
    const high = questionKindOf(setting.group)?.answer === 'board' ? ABACUS : KEYS;
    const whole = { x: (width - wide) / 2, y: height - high.below - 16, width: wide, height: high.below };
    this.edge = whole.x;
    this.keys = whole;
    let outer: Room;
    const isAside = this.side === 'beside' && !this.watches && width >= ASIDE.from;
    if (isAside) {
      const column = Math.min(ASIDE.most, ASIDE.width * width + 40);
      const x = width - sideEdge(24) - column;
      this.keys = { x, y: height - 16 - high.aside, width: column, height: high.aside };
      outer = { x, y: ASIDE.top, width: column, height: this.keys.y - GAP - ASIDE.top };
    } else if (this.isBeside) {
      outer = { ...whole, width: BESIDE * wide };
      this.keys = { ...whole, x: whole.x + outer.width + GAP, width: wide - outer.width - GAP };
    } else {
      // The time is at the left end of the line.
      const from = this.timePlace.x + TIME;
      const most = Math.min(1000, width - whole.x - from);
      outer = { x: Math.max(from, (width - most) / 2), y: this.boardTop, width: most, height: 124 };
    }
    this.free = isAside
      ? { x: 0, y: 0, width: this.keys.x - GAP, height }
      : { x: 0, y: 0, width, height: whole.y - GAP };
    if (this.side === 'beside' && !this.isAsking) {
      this.keys = { ...whole, y: height - REST, height: REST - 16 };
      this.free = { x: 0, y: 0, width, height: height - REST };
    }
    const frameWidth = outer.height < 200 ? 14 : FRAME;
    const rim = frameWidth + 6;
    const [x, y] = [rim + SIDE, rim];
    this.board = { x: outer.x + x, y: outer.y + y, width: outer.width - 2 * x, height: outer.height - 2 * y };
    const { frame, cover, userBloodBox, enemyBloodBox, speed, keys } = this;
    if (speed) {
      const scale = Math.min(1, keys.width / speed.width);
      speed.set({ scale, x: keys.x + (keys.width - speed.width * scale) / 2, y: keys.y });
    }
    frame.clear();
    drawFrame(frame, { ...outer, frame: frameWidth, radius: 46, fill: '#FFF6E4' });
    cover.clear().ground(width, height, $_color.bgColor);
    const box = Math.min(560, (this.free.width - 184 - 20 - (isAside ? 0 : edge)) / 2);
    userBloodBox.set({ x: 184, y: 24, width: box });
    enemyBloodBox.set({ x: 184 + box + 20, y: 24, width: box });
    this.emit('places');
  }
}
