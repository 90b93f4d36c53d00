import { Box, stage, timers } from '../../engine';
import type { ContestStep, RoundPlan, StudentRankRow } from '../../protocol/contest/events';
import { asksPairs } from '../../protocol/contest/kinds';
import { propsFor } from '../../protocol/contest/props';
import { isClocked, stepLead, stepPause, stepsOf, type StepPlan } from '../../protocol/contest/schedule';
import { kindName } from '../../protocol/kinds';
import { GApi } from '../kit/GApi';
import { SoundManager } from '../kit/SoundManager';
import { answersKept } from '../play/contest/answers';
import { Asked } from '../play/contest/asked';
import { AppTip } from '../play/contest/app-tip';
import { serverClock } from '../play/contest/clock';
import { ContestView } from '../play/contest/contest-view';
import { OverDialog, teamsOver } from '../play/contest/podium';
import { byPoints } from '../play/contest/team-results';
import { playersRanked, watched } from '../play/contest/rank';
import { RankEnd } from '../play/contest/rank-end';
import { RankEnd2 } from '../play/contest/rank-end2';
import type { ReadyRoom } from '../play/contest/ready-room';
import { $_RANK, ownRow } from '../play/contest/records';
import type { ResultView } from '../play/contest/result-view';
import { contest, type FinishedRow } from '../play/contest/session';
import { wsManager } from '../play/contest/socket';
import { Waiting } from '../play/contest/waiting';
import { Ground, Hearts, narrowScale, RoundButton, sideEdge } from '../ui';
import type { ClassGame } from './game';
import { makeGame } from './games';
import { Gauge } from './gauge';
import { headPitch, Heads } from './heads';
import { isWall } from './place';
import { PropBox } from './props';
import { PropTargets } from './prop-targets';
import { LessonWall, Wall } from './teacher';

const TICK = 200;
/** A shorter wait than this many milliseconds has no countdown. */
const SOON = 400;
/**
 * Milliseconds after which the page opens the next step itself, if the room hasn't. Longer while there seems to be a
 * connection, because it may only be slow.
 */
const UNHEARD = { cut: 1000, slow: 5000 };
/** Size of the bar with hearts and props at the lower edge. On narrow screens the keys end above it. */
const BAR = { high: 124, edge: 8, least: 0.7 };
const PROPS_SCALE = 0.85;

/**
 * Controls the class contest page: opens the room's steps in its game, with players, time, lives and props around it.
 */
export class Exam extends ContestView {
  readonly viewNode = new Box();
  game?: ClassGame;
  private readonly gauge = new Gauge();
  private readonly leftRankBox = new Heads('l_');
  private readonly rightRankBox = new Heads('r_');
  private readonly btnRank = new RoundButton({ name: 'btnRank', icon: 'list' });
  private readonly rankPanpel = new PropTargets();
  private readonly bar = new Box();
  private hearts?: Hearts;
  private props?: PropBox;
  private waiting?: Waiting;
  /** Only on a teacher's page. */
  private wall?: Wall;
  private asked?: Asked;
  private plan?: RoundPlan;
  private steps: readonly StepPlan[] = [];
  /** The step that is open. */
  private step?: StepPlan;
  /** y at which the keypad ended when it was last visible. */
  private keysEnd = stage.height;
  private isOn = false;
  private isReviewing = false;
  private firstTimeOpenRank = true;

  constructor(readyRoom: ReadyRoom) {
    super(readyRoom);
    const whole = { left: 0, right: 0, top: 0, bottom: 0, mouseThrough: true } as const;
    this.viewNode.set({ name: 'viewNode', ...whole });
    this.bar.set({ name: 'bar', mouseThrough: true, zOrder: 20 });
    this.btnRank.on('click', this, this.onRankClick);
    this.rankPanpel.on('hidden', this, this.layBar);
    this.rankPanpel.on('target', this, (id: number) => this.props && (this.props.propTargetId = id));
    this.add(new Ground('bg/classroom'), this.viewNode, this.leftRankBox, this.rightRankBox, this.gauge, this.btnRank);
    this.add(this.bar, this.rankPanpel);
    contest.on('rank', this, this.updateRank);
    contest.on('step', this, this.onStep);
    contest.on('answered', this, this.onAnswered);
    // Unless a teacher ends the round, it closes at the end of its last step.
    contest.on('over', this, (byTeacher) => byTeacher && this.isPlaying && this.close());
    contest.on('prop', this, () => void this.props?.getRoomPropData());
    // Loads what was thrown while the connection was lost.
    contest.on('line', this, (isThere) => isThere && void this.props?.getRoomPropData());
    stage.on('resize', this, this.layout);
    // The screen's width decides how many heads are shown.
    stage.on('resize', this, this.updateRank);
  }

  // ---- a round

  protected override prepare(plan: RoundPlan): void {
    this.clear();
    const game = makeGame(plan);
    this.plan = plan;
    this.game = game;
    this.steps = stepsOf(plan.parts, game.templates);
    this.asked = isWall() ? new Asked(this.steps) : undefined;
    // After a reload, restores the answers that are stored on the phone.
    for (const { slot, ua } of answersKept()) game.marks.set(slot, game.markOf(slot, ua));
    game.on('answer', this, this.onAnswer);
    game.on('done', this, this.wait);
    this.viewNode.add(game);
    if (isWall()) this.viewNode.add((this.wall = new Wall(game)));
    else if (plan.pkQuery?.props) this.addProps(game);
    this.layout();
    this.updateRank();
  }

  protected override play(): void {
    this.isOn = true;
    void this.props?.getRoomPropData();
    timers.loop(TICK, this, this.tick);
    if ($_RANK.step) this.onStep($_RANK.step);
    this.tick();
  }

  protected override close(): void {
    this.isOn = false;
    timers.clear(this);
    // Stops an announcement, because the next part won't come any more.
    this.notice.stop();
    this.game?.close();
    this.rankPanpel.hide();
    this.updateRank();
  }

  protected override get lookBack(): number {
    return this.game?.farewell ?? super.lookBack;
  }

  protected override get lineTipPlace() {
    const { game, props } = this;
    if (!props) return game?.lineTipPlace;
    // The tip may cover the props, because nothing can be thrown without a connection.
    const { x, y } = props.toStage(props.width / 2, props.height);
    return { middle: x, foot: y };
  }

  protected override makeResult(rows: readonly FinishedRow[]): ResultView {
    this.clear();
    if (isWall()) {
      // Pairs can't be shown on the blackboard, so there is no review.
      const hasReview = !asksPairs(this.plan!.templates[0]!.group);
      const dialog = $_RANK.pkType === 1 ? new OverDialog(rows, undefined, hasReview) : teamsOver(byPoints(rows));
      return dialog.on('review', this, this.review);
    }
    return $_RANK.pkType === 1 ? new RankEnd(rows) : new RankEnd2(rows);
  }

  /**
   * Leaves the result. The app then shows a child the class's ranking and their own mistakes. A teacher continues with
   * the next round.
   */
  protected override resultIsSeen(): void {
    if (GApi.alone || isWall()) this.leaveResult();
    else void GApi.post('goFinish');
  }

  /** Lets the class go through the questions. The back button then leads to the ready room. */
  private review(): void {
    this.leaveResult();
    this.showRoom(false);
    const lesson = new LessonWall(this.plan!);
    this.viewNode.add(lesson);
    this.showPlayers(false);
    lesson.review(this.asked!.slots($_RANK.step?.slot));
    this.isReviewing = true;
  }

  private showPlayers(visible: boolean): void {
    for (const one of [this.gauge, this.leftRankBox, this.rightRankBox, this.btnRank]) one.visible = visible;
  }

  override onBack(): boolean {
    if (!this.isReviewing || this.result) return super.onBack();
    this.clear();
    this.showRoom(true);
    return true;
  }

  private clear(): void {
    this.isOn = this.isReviewing = false;
    this.bar.visible = true;
    timers.clear(this);
    this.viewNode.destroyChildren();
    this.bar.destroyChildren();
    this.thrown();
    this.showPlayers(true);
    watched.selectedStudentId = 0;
    this.game = this.hearts = this.props = this.waiting = this.step = this.wall = undefined;
  }

  // ---- its steps

  private onStep(step: ContestStep): void {
    const { game } = this;
    if (!this.isOn || !game) return;
    const isSame = this.step?.first === step.slot;
    // A busy phone may receive the next step before it notices that the time is up.
    if (this.step && !isSame && serverClock.getDateTimeCurrent() >= game.until) this.timeUp();
    game.until = step.until;
    // After a reconnect the room sends the open step again, but what is typed must stay.
    if (isSame) return;
    this.step = undefined;
    timers.clear(this, this.open);
    this.stopWaiting();
    game.close();
    game.tell(step);
    const plan = this.steps.find(({ first }) => first === step.slot);
    // After the last step nothing can be thrown any more.
    if (!plan) return void (this.bar.visible = false);
    const left = step.from - serverClock.getDateTimeCurrent();
    if (left < SOON) return this.open(plan);
    const { group } = game.templates[plan.first]!;
    // Only parts are announced. Single questions follow without a notice.
    if (isClocked(group)) return timers.once(left, this, this.open, plan);
    void this.notice.show(kindName(group), true, false, left / 1000).then(() => this.game === game && this.open(plan));
  }

  private open(step: StepPlan): void {
    const { game } = this;
    if (!game) return;
    this.step = step;
    if (game.next(step.first, step.end) >= 0) game.open(step.first, step.end, step.lifes);
    else {
      if (isClocked(game.templates[step.first]?.group)) game.reopen(step.first);
      this.wait();
    }
    // Shows the followed child's next question, even if nobody has answered it yet.
    this.wall?.update();
    this.showLives();
  }

  private onAnswer(_slot: number, isRight: boolean): void {
    if (!isRight) this.countLives();
  }

  /** Notes answers that only the server knows, for example after a reload. */
  private onAnswered(slots: readonly number[]): void {
    for (const slot of slots) if (this.game && !this.game.marks.has(slot)) this.game.marks.set(slot, 'given');
  }

  private showLives(): void {
    const { step } = this;
    this.hearts?.destroy();
    this.hearts = undefined;
    if (step?.lifes && !isWall())
      this.bar.add((this.hearts = new Hearts(step.lifes, true).set({ name: 'redHeartBox' })));
    this.countLives();
    this.layBar();
  }

  private countLives(): void {
    const { step, game, hearts } = this;
    if (step && game && hearts) hearts.value = Math.max(0, step.lifes - game.mistakes(step.first, step.end));
  }

  /**
   * Lets the mascot wait with a player who has answered everything in this step before the others. After a single
   * question the game itself shows that.
   */
  private wait(): void {
    const { game } = this;
    if (this.waiting || !this.isOn || !this.step || !game || isWall() || isClocked(game.templates[0]?.group)) return;
    this.waiting = new Waiting();
    this.viewNode.add(this.waiting.set({ ...game.waitsAt, zOrder: 30 }));
  }

  private stopWaiting(): void {
    this.waiting?.destroy();
    this.waiting = undefined;
  }

  private tick(): void {
    const { step } = this;
    const until = $_RANK.step?.until;
    if (!until) return;
    if (!step) return this.goOnAlone($_RANK.step!);
    const left = Math.max(0, until - serverClock.getDateTimeCurrent());
    const seconds = Math.ceil(left / 1000);
    const hasChanged = this.gauge.show(seconds, step.length / 1000);
    if (hasChanged && seconds && this.gauge.isHurry) SoundManager.playSound('common/tick');
    if (left <= 0) this.timeUp();
  }

  private timeUp(): void {
    this.step = undefined;
    this.game?.timeUp();
  }

  /** Opens the next step by the page's own clock, if the room hasn't done so in time. */
  private goOnAlone(last: ContestStep): void {
    const { steps, game } = this;
    // After the last step there is no next one, because the result follows.
    const next = steps.find(({ first }) => first > last.slot);
    const kindOf = (slot: number) => game!.templates[slot]?.group;
    const since = last.until + stepPause(kindOf(last.slot));
    const patience = wsManager.isConnected ? UNHEARD.slow : UNHEARD.cut;
    if (!next || !game || serverClock.getDateTimeCurrent() < since + patience) return;
    const from = since + stepLead(kindOf(next.first));
    $_RANK.step = { ...last, slot: next.first, from, until: from + next.length };
    this.onStep($_RANK.step);
  }

  // ---- players and props

  private addProps(game: ClassGame): void {
    const props = new PropBox(
      this.viewNode,
      () => wsManager.roomId,
      () => game.landing,
      () => game.keyboardNode,
      propsFor(game.templates[0]?.group),
    );
    props.on('choose', this, () => !this.rankPanpel.visible && this.toggleRank());
    props.on('thrown', this, this.thrown);
    this.props = props;
    this.bar.add(props);
  }

  /** Closes the ranking, because the keys are needed again, and forgets the chosen player. */
  private thrown(): void {
    this.rankPanpel.clearSelected();
    this.rankPanpel.hide();
  }

  private onRankClick(): void {
    this.toggleRank();
    if (!this.wall && this.firstTimeOpenRank)
      AppTip.show('排行榜只会在每次打开会更新排名！', 'info', this.rankPanpel.headPlace(this.rankTop));
    this.firstTimeOpenRank = false;
  }

  private toggleRank(): void {
    if (this.wall) return this.wall.toggleRank();
    if (this.rankPanpel.visible) return this.rankPanpel.hide();
    const { game, props, bar } = this;
    // Leaves the props and the question free.
    const end = props && !game?.propsAt ? bar.y - 12 : (game?.answersFrom ?? stage.height - 40);
    this.rankPanpel.updateData(end - this.rankTop);
    this.layout();
  }

  private updateRank(): void {
    const own = ownRow();
    // In a contest of pairs only the opponent is shown.
    const isNear = ({ group }: StudentRankRow) => $_RANK.pkType !== 1 || !own?.group || group === own.group;
    const others = playersRanked().filter((row) => row.id !== own?.id && isNear(row));
    const { width } = stage;
    const most = Math.max(2, Math.floor((width / 2 - 90 - (isWall() ? 322 : 190)) / headPitch()));
    const rows = own ? [own, ...others] : others;
    if ($_RANK.pkType === 1) {
      const left = rows.slice(0, Math.min(most, Math.ceil(rows.length / 2)));
      this.leftRankBox.show(left);
      this.rightRankBox.show(rows.slice(left.length, left.length + most));
    } else {
      this.leftRankBox.show(rows.filter(({ group }) => group === 1).slice(0, most));
      this.rightRankBox.show(rows.filter(({ group }) => group === 2).slice(0, most));
    }
    this.asked?.note();
    this.wall?.update();
    this.layRank();
  }

  private layRank(): void {
    const middle = stage.width / 2;
    this.gauge.set({ x: middle - 70, y: 14 });
    this.leftRankBox.set({ x: middle - 90 - this.leftRankBox.width, y: 12 });
    this.rightRankBox.set({ x: middle + 90, y: 12 });
  }

  private layout(): void {
    const side = sideEdge();
    // On a teacher's page, the music button is at the edge.
    this.btnRank.set({ right: isWall() ? 172 : side, y: 32 });
    this.rankPanpel.set({ right: side, y: this.rankTop });
    this.layRank();
    this.layBar();
  }

  private get rankTop(): number {
    return this.game?.propsAt ?? 160;
  }

  private layBar(): void {
    const { width, height } = stage;
    const { game, bar, hearts, props } = this;
    const side = sideEdge();
    const from = hearts ? hearts.width + 30 : 0;
    const wide = from + (props?.width ?? 0);
    hearts?.set({ x: 0, y: 18 });
    props?.set({ x: from, y: 0 });
    if (game?.propsAt) {
      const taken = PROPS_SCALE * wide;
      // The props make room for the ranking.
      const free = this.rankPanpel.visible ? width - side - this.rankPanpel.width - 20 : width;
      const x = Math.min((width - taken) / 2, free - taken);
      return void bar.set({ x, y: game.propsAt, scale: PROPS_SCALE });
    }
    const keys = game?.keyboardNode;
    if (keys) this.keysEnd = keys.toStage(0, keys.height).y;
    const below = (height - BAR.edge - this.keysEnd) / BAR.high;
    const isBelow = below >= BAR.least;
    const room = width - side - (isBelow ? side : 20 + 800 * narrowScale());
    const scale = Math.min(1, isBelow ? below : 1, room / Math.max(1, wide));
    bar.set({ x: side, y: height - BAR.edge - BAR.high * scale, scale });
  }
}
