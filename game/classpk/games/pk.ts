import {
  animate,
  Box,
  Button,
  Image,
  inTurn,
  NumberLabel,
  stage,
  stopTweens,
  timers,
  to,
  tween,
  type Picture,
} from '../../../engine';
import { tokens } from '../../../art/tokens';
import type { ContestStep, RoundPlan, StudentRankRow } from '../../../protocol/contest/events';
import { ranked } from '../../../protocol/contest/order';
import { corrections } from '../../abacus/corrections';
import { SoundManager } from '../../kit/SoundManager';
import { serverClock } from '../../play/contest/clock';
import { Avatar } from '../../play/contest/player';
import { watched } from '../../play/contest/rank';
import { $_RANK, ownRow, StudentRankList } from '../../play/contest/records';
import { contest } from '../../play/contest/session';
import { writeSolved } from '../../question';
import { isCalm, Text, type Words } from '../../ui';
import { TOP } from '../game';
import { SCENE, Typed } from '../typed';

const { color } = tokens;
const TICK = 200;
/** The point about which the plank turns, and the players' distance from it in px. */
const PIVOT = { x: SCENE.width / 2, y: 548 };
const SEAT = 372;
/** Px from a player's feet up to the middle. */
const MIDDLE = 130;
const STEEPEST = 15;
const LEAVE = 5;

/** One of the two players, on an end of the plank. */
class Rider extends Box {
  private readonly body = new Image();
  private readonly avatar = new Avatar(124);
  private readonly figure = new Box();
  readonly nameLabel = new Text();
  /** Number of right answers. */
  points = 0;

  constructor(private readonly team: 'blue' | 'red') {
    super();
    // The figure turns about its middle.
    this.body.set({ x: -124, y: -190 + MIDDLE, scale: 1.3 });
    this.avatar.set({ x: -62, y: -250 + MIDDLE });
    this.figure.add(this.body, this.avatar).set({ y: -MIDDLE });
    this.add(this.figure);
    this.nameLabel.set({ font: 'title', size: 40, color: color.ink, width: 270, height: 56, align: 'center' });
    this.nameLabel.valign = 'middle';
    this.pose('wave');
  }

  private pose(pose: 'wave' | 'cheer'): void {
    this.body.skin = `contest/${pose}-${this.team}` as Picture;
  }

  show(row: StudentRankRow): void {
    this.points = row.right;
    this.avatar.show(row, !row.ready && !row.robot);
    this.nameLabel.words = row.name;
  }

  /** Jumps `high` px into the air, with this many somersaults. */
  jump(high: number, turns = 0): void {
    this.pose('cheer');
    timers.once(1100, this, this.pose, 'wave');
    if (isCalm()) return;
    const { figure } = this;
    figure.set({ y: -MIDDLE, rotation: 0 });
    animate(
      figure,
      inTurn(to(figure, { y: -MIDDLE - high }, 260, 'sineOut'), to(figure, { y: -MIDDLE }, 260, 'cubicIn')),
    );
    if (turns) tween(figure, { rotation: 360 * turns }, 520, 'sineInOut', () => (figure.rotation = 0));
  }

  /** Nearly falls off the plank. */
  wobble(): void {
    if (isCalm()) return;
    const { figure } = this;
    const lean = (rotation: number, ms: number) => to(figure, { rotation }, ms, 'sineInOut' as const);
    animate(figure, inTurn(lean(-20, 160), lean(16, 200), lean(-10, 180), lean(6, 160), lean(0, 140)));
  }
}

/** Two players on a seesaw get the same question at the same time. Whoever is ahead goes up. */
export class PK extends Typed {
  /** Milliseconds that "比赛结束，4秒后退出比赛" still needs after the time that the room itself takes. */
  override readonly farewell = 2000;
  private readonly plank = new Box();
  private readonly riders = [new Rider('blue'), new Rider('red')] as const;
  private readonly score = new NumberLabel();
  private readonly tipsText = new Text();
  private readonly questionBox = new Box();
  private step?: ContestStep;
  private isConfirmAnswer = false;
  private isEnded = false;
  private shown = '';

  constructor(plan: RoundPlan) {
    super(plan, 'bg/classpk-circus');
    const board = new Image();
    board.set({ skin: 'classpk/pk-plank', anchorX: 0.5, y: -24 });
    const drum = new Image();
    drum.set({ skin: 'classpk/pk-drum', anchorX: 0.5, x: PIVOT.x, y: PIVOT.y - 2 });
    this.plank.add(board);
    this.riders.forEach((rider, i) => {
      const side = i ? 1 : -1;
      rider.set({ name: `rider${i}`, x: side * SEAT, y: -14 });
      this.plank.add(rider);
      const plate = new Image();
      plate.set({ skin: 'common/pill-paper', x: PIVOT.x + side * 390 - 145, y: 702, width: 290, height: 64 });
      rider.nameLabel.set({ name: `name${i}`, x: PIVOT.x + side * 390 - 135, y: 702 });
      this.scene.add(plate, rider.nameLabel);
    });
    this.plank.set({ name: 'plank', ...PIVOT });
    const plate = new Image();
    plate.set({ skin: 'classpk/pk-score', x: PIVOT.x - 88, y: PIVOT.y + 112 });
    this.score.set({ name: 'points', fontSize: 56, color: color.ink, align: 'center', x: PIVOT.x - 88, width: 176 });
    this.score.set({ y: PIVOT.y + 112, height: 76 });
    this.scene.add(drum, this.plank, plate, this.score);

    const ground = new Image();
    ground.set({ skin: 'common/pill-paper', left: 0, right: 0, height: 70 });
    this.tipsText.set({ name: 'tipsText', font: 'title', size: 38, color: color.ink, left: 24, right: 24, height: 62 });
    this.tipsText.set({ align: 'center', valign: 'middle' });
    this.questionBox.add(ground, this.tipsText).set({ name: 'questionBox', height: 70, mouseEnabled: false });
    this.questionBox.visible = false;
    // The board shows the solution, so the seesaw doesn't.
    this.solution.visible = false;
    this.add(this.questionBox);
    stage.on('resize', this, this.layTips);
    this.on('resize', this, this.layTips);
    this.layTips();
    this.on('answer', this, this.react);
    contest.on('rank', this, this.getRank);
    this.weigh(false);
  }

  /**
   * Places the tips below the sum. A teacher's page has neither sum nor keys, so the seesaw gets all the room that the
   * ranking leaves.
   */
  private layTips(): void {
    if ($_RANK.viewPoint === 'teacher') {
      const { width, height } = stage;
      const middle = (width + this.covered) / 2;
      const scale = Math.min((width - this.covered) / SCENE.width, (height - TOP) / SCENE.height);
      this.scene.set({ scale, x: middle - (SCENE.width * scale) / 2, y: height - SCENE.height * scale });
      return void this.questionBox.set({ x: middle - 380, y: TOP + 40, width: 760 });
    }
    const { x, y, width, height } = this.sign;
    const wide = Math.min(760, width);
    this.questionBox.set({ x: x + (width - wide) / 2, y: y + height + 2, width: wide });
  }

  /** The tip is above names and points. */
  override get lineTipPlace() {
    const { x, y, width, height } = this.questionBox;
    return { middle: x + width / 2, foot: y + height + 90 };
  }

  override get leavesRoom(): boolean {
    return false;
  }

  // ---- the seesaw

  /** The child's own pair, or on a teacher's page that of the tapped child or of the leader. */
  private get pair(): StudentRankRow[] {
    const own = ownRow();
    const followed = StudentRankList.find(({ id }) => id === watched.selectedStudentId);
    const { group } = own ?? followed ?? ranked(StudentRankList)[0] ?? {};
    const rows = StudentRankList.filter((row) => row.group === group);
    return own ? [own, ...rows.filter(({ id }) => id !== own.id)] : rows;
  }

  /** Updates the seesaw, but not while the child is still calculating. */
  private getRank(): void {
    if (!this.question || this.isConfirmAnswer) this.weigh(true);
  }

  override onSelect(): void {
    // Otherwise the plank would go on to the place of the last pair.
    stopTweens(this);
    this.weigh(false);
  }

  private weigh(moves: boolean): void {
    const before = this.riders.map(({ points }) => points);
    this.pair.slice(0, 2).forEach((row, i) => this.riders[i]!.show(row));
    const [left, right] = this.riders.map(({ points }) => points) as [number, number];
    this.score.text = `${left}:${right}`;
    const rotation = STEEPEST * Math.tanh((left - right) * 0.5);
    if (!moves || isCalm()) this.tilt = rotation;
    else if (left !== before[0] || right !== before[1]) {
      tween<{ tilt: number }>(this, { tilt: rotation }, 700, 'backOut');
      if (right !== before[1]) this.riders[1].jump(90);
      if (left === right) timers.once(560, this, this.bounce);
    }
  }

  /** Rotation of the plank. The players stay nearly upright. */
  get tilt(): number {
    return this.plank.rotation;
  }
  set tilt(rotation: number) {
    this.plank.rotation = rotation;
    for (const rider of this.riders) rider.rotation = -rotation * 0.7;
  }

  /** Lets both players fly up, because nobody is ahead. */
  private bounce(): void {
    SoundManager.playSound('comic/boing');
    for (const rider of this.riders) rider.jump(130, rider === this.riders[0] ? -1 : 1);
  }

  // ---- a question

  override open(first: number, end: number): void {
    if ($_RANK.viewPoint === 'teacher') return;
    this.isConfirmAnswer = false;
    super.open(first, end);
    this.lockKeys(false);
  }

  override reopen(slot: number): void {
    this.sign.words = writeSolved(this.questions[slot]!);
    this.sign.visible = true;
  }

  private react(slot: number, isRight: boolean): void {
    this.isConfirmAnswer = true;
    this.setTimeText();
    const [own] = this.riders;
    if (isRight) own.jump(150, 1);
    else own.wobble();
    // Runs later, because the keypad is only hidden after this event.
    timers.later(this, this.showSolved, slot, isRight);
  }

  /** Shows sum and result until the next question comes. */
  private showSolved(slot: number, isRight: boolean): void {
    const { sign, keys } = this;
    if (!this.isConfirmAnswer) return;
    sign.words = writeSolved(this.questions[slot]!);
    sign.visible = keys.visible = true;
    this.lockKeys(true);
    keys.markAnswer(isRight);
  }

  // These do nothing, because the seesaw reacts by itself.
  protected override succeed(): void {}
  protected override fail(): void {}
  protected override leave(): void {}

  private lockKeys(disabled: boolean): void {
    for (const key of this.keyboardNode.children) if (key instanceof Button) key.disabled = disabled;
  }

  /** Called when the time for a question is up. The scene doesn't end, because the next question follows. */
  override timeUp(): void {
    this.close();
    if ($_RANK.viewPoint === 'teacher' || !this.step || this.step.slot >= this.questions.length - 1) return;
    // The locked keys stay, so that they notice a child who goes on typing.
    this.keys.visible = true;
    this.lockKeys(true);
  }

  override tell(step: ContestStep): void {
    if (this.step && !this.isConfirmAnswer) corrections.answered(false, this.questions[this.step.slot]?.a);
    this.step = step;
    this.isConfirmAnswer = this.marks.has(step.slot);
    this.weigh(true);
    if (step.slot >= this.questions.length) return this.over(LEAVE);
    if ($_RANK.viewPoint === 'teacher') return;
    timers.loop(TICK, this, this.setTimeText);
    this.setTimeText();
  }

  /** Shows how much time there is for the answer, and afterwards until the next question. */
  private setTimeText(): void {
    const { step } = this;
    if (!step || this.isEnded) return;
    const timeLimit = Math.ceil((step.until - serverClock.getDateTimeCurrent()) / 1000);
    if (timeLimit <= 0) return this.setTips('');
    const isLast = step.slot === this.questions.length - 1;
    if (!this.isConfirmAnswer) this.setTips({ text: '请在【-x1-】秒内答题', values: [timeLimit] });
    else if (isLast) this.setTips('等等其他同学…');
    else this.setTips({ text: '【-x1-】秒后开始下一题，请准备', values: [timeLimit] });
  }

  private setTips(words: Words): void {
    const key = JSON.stringify(words);
    if (key === this.shown) return;
    this.shown = key;
    this.tipsText.words = words;
    this.questionBox.visible = words !== '';
  }

  /** Counts down the last seconds. The winner jumps, or both players in a draw. */
  private over(n: number): void {
    if (n === LEAVE && this.isEnded) return;
    this.isEnded = true;
    timers.clear(this, this.setTimeText);
    if (n <= 1) return this.setTips('');
    this.setTips({ text: '比赛结束，【-x1-】秒后退出比赛', values: [n - 1] });
    timers.once(1000, this, this.over, n - 1);
    if (n < LEAVE) return;
    const [left, right] = this.riders;
    if (left.points === right.points) this.bounce();
    else (left.points > right.points ? left : right).jump(170, 1);
  }
}
