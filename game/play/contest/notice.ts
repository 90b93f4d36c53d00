/*
 * Covers the view while players wait for a question, either with a countdown in whole seconds or
 * with a break in which a figure moves along a track. `show` chooses between them, and its promise
 * resolves once the wait is over and the cover is hidden. The countdown is a chain of single
 * timers, while the break compares the clock with a stored end time. Each keeps a resolver in a
 * field, and `stop` drops both, so a promise still pending then never resolves.
 */
import { Box, clock, Drawing, Image, timers, tween, View } from '../../../engine';
import { tokens } from '../../../art/tokens';
import { SoundManager } from '../../kit/SoundManager';
import { Ground, Text, type Words } from '../../ui';
import { CountBead } from './count-bead';
import { $_RANK } from './records';

const { color, night } = tokens;
const TRACK = 1300;
const BEAM = 620;
const REFRESH = 100;
/** Seconds still counted down after a break has been ended early. */
const LAST = 2;

/** Covers the questions during the countdown to the first one, and in the breaks between levels. */
export class Notice extends View {
  readonly overlayNode = new Ground('space');
  private readonly rod = new Drawing();
  readonly modeNameNode = new Text();
  readonly countDownNode = new CountBead('countDown');
  readonly tips01 = new Text();
  readonly intermissionBox = new Box();
  private readonly barSprite = new Image();
  private readonly intermissionText = new Text();
  private readonly levelNode = new Text();
  /**
   * Set only while a break is running, so it also serves as the flag behind `isGrassRunning`.
   */
  private grassResolve?: () => void;
  private grassDuration = 0;
  private grassEndTimes = 0;
  private done?: () => void;

  constructor() {
    super();
    const line = { font: 'title', left: 60, right: 60, align: 'center', valign: 'middle' } as const;
    this.levelNode.set({ ...line, name: 'levelName', size: 64, color: color.gold, y: 200, height: 90 });
    this.modeNameNode.set({ ...line, name: 'noticeKind', size: 110, color: night.text, y: 290, height: 150 });
    this.countDownNode.set({ centerX: 0, y: 500 });
    this.rod.set({ left: 0, right: 0, top: 0, bottom: 0 });
    this.tips01.set({ ...line, words: '难题的分值更高哦', size: 50, color: night.text, bottom: 88, height: 70 });
    const track = new Drawing();
    track.rect(0, 110, TRACK, 44, { fill: night.panel, radius: 22 });
    track.rect(8, 118, TRACK - 16, 28, { fill: night.keyEdge, radius: 14 });
    for (let x = 90; x < TRACK - 60; x += 90) track.rect(x, 129, 40, 6, { fill: night.line, radius: 3 });
    this.barSprite.set({ skin: 'contest/robot', width: 120, height: 120, anchorX: 0.5 });
    this.intermissionText.set({ font: 'title', size: 55, color: night.text, align: 'center', y: 200 });
    this.intermissionText.set({ width: TRACK, height: 80 });
    this.intermissionBox.set({ name: 'intermission', width: TRACK, height: 290 });
    this.intermissionBox.add(track, this.barSprite, this.intermissionText);
    this.add(
      this.overlayNode,
      this.rod,
      this.levelNode,
      this.modeNameNode,
      this.countDownNode,
      this.tips01,
      this.intermissionBox,
    );
    this.set({ name: 'notice', left: 0, right: 0, top: 0, bottom: 0, visible: false, zOrder: 90, mouseEnabled: true });
    this.on('resize', this, this.lay);
  }

  private lay(): void {
    const { width, height } = this;
    // The rod stands on a beam, above the text and the hill at the lower edge.
    const foot = height - 220;
    this.rod.clear().rect(width / 2 - 14, 470, 28, foot - 470, { fill: night.rod });
    this.rod.rect(width / 2 - BEAM / 2, foot + 8, BEAM, 26, { fill: color.woodEdge, radius: 13 });
    this.rod.rect(width / 2 - BEAM / 2, foot, BEAM, 26, { fill: color.wood, radius: 13 });
    // Shrinks the track to leave 60 px at each side, but never enlarges it. A width of 1000 gives
    // 880 / 1300 = 0.68.
    const scale = Math.min(1, (width - 120) / TRACK);
    this.intermissionBox.set({ scale, x: (width - TRACK * scale) / 2, y: 500 });
  }

  /**
   * Shows a kind's name with the countdown to its first question, or with the break before it. Resolves when the next
   * question may come.
   */
  show(kind: Words, isStart: boolean, isBreak: boolean, seconds: number, levelName = ''): Promise<void> {
    this.modeNameNode.words = kind;
    this.levelNode.words = levelName;
    this.tips01.visible = $_RANK.gameSettings.mode === 'level';
    this.visible = true;
    this.alpha = 1;
    return new Promise((resolve) => {
      this.intermissionBox.visible = isBreak;
      this.countDownNode.visible = this.rod.visible = !isBreak;
      // A break takes precedence over a start. With neither, the notice is hidden again and the
      // promise resolves at once.
      if (isBreak) this.startIntermissionGrass(seconds, resolve);
      else if (isStart) void this.countDown(seconds).then(() => this.finishNotice(resolve));
      else this.finishNotice(resolve);
    });
  }

  get isGrassRunning(): boolean {
    return !!this.grassResolve;
  }

  startIntermissionGrass(seconds: number, done: () => void): void {
    timers.clear(this, this.intermissionTime);
    this.grassResolve = done;
    this.grassDuration = seconds * 1000;
    // Storing the end time keeps the break's length right even when ticks come late.
    this.grassEndTimes = clock.now() + this.grassDuration;
    this.playNoticeSound();
    // Sets text and figure without waiting for the first tick. If the time is already up, this
    // call ends the break, and the loop started below stops itself at its first tick, when there
    // is no resolver left to take.
    this.intermissionTime();
    timers.loop(REFRESH, this, this.intermissionTime);
  }

  /** Updates the countdown of a break, and ends the break when its time is up. */
  private intermissionTime(): void {
    const left = this.grassEndTimes - clock.now();
    // Goes from 0 to 1 over the break. With 4 of 10 seconds left it is 0.6, which puts the figure
    // at x = 766. The lower limit of 1 avoids a division by zero.
    const way = 1 - Math.max(0, left) / Math.max(1, this.grassDuration);
    // Changes between 0 and 1 every 200 ms, which makes the figure hop by 14 px and tilt to the
    // other side.
    const step = Math.floor(clock.now() / 200) % 2;
    tween(this.barSprite, { x: 70 + way * (TRACK - 140), y: step * -14, rotation: step * 8 - 4 }, REFRESH);
    // Rounds up, so 3.2 seconds read as 4, and the text doesn't go below 1.
    this.intermissionText.words = { text: '比赛还有【-x1-】秒继续', values: [Math.max(1, Math.ceil(left / 1000))] };
    if (left > 0) return;
    const done = this.takeGrass();
    if (done) this.finishNotice(done);
  }

  private takeGrass(): (() => void) | undefined {
    timers.clear(this, this.intermissionTime);
    // Whoever takes the resolver ends the break. A second caller gets nothing, so time running out
    // and an early end can't both finish it.
    const done = this.grassResolve;
    this.grassResolve = undefined;
    return done;
  }

  /** Ends a break early. */
  forceEndGrass(): void {
    const done = this.takeGrass();
    if (!done) return;
    // Only level mode adds a short countdown. Other modes go on immediately.
    if ($_RANK.gameSettings.mode !== 'level') return this.finishNotice(done);
    this.intermissionBox.visible = false;
    this.countDownNode.visible = this.rod.visible = true;
    this.playNoticeSound();
    // The break's resolver is already taken, so `isGrassRunning` is false during these two
    // seconds. `stop` can still cancel them, since the countdown has its own resolver in `done`.
    void this.countDown(LAST).then(() => this.finishNotice(done));
  }

  /** Stops countdown and break, because the round was ended or another one begins. */
  stop(): void {
    // Clears the timers of countdown and break alike. Without their resolvers, neither can go on
    // to `finishNotice` and let the question come.
    timers.clear(this);
    this.grassResolve = this.done = undefined;
    this.visible = false;
  }

  private finishNotice(done: () => void): void {
    this.visible = false;
    done();
  }

  /** Counts whole seconds. The first one may be shorter. */
  private countDown(seconds: number): Promise<void> {
    return new Promise((resolve) => {
      this.done = resolve;
      const second = Math.ceil(seconds);
      this.countDownNode.show(second);
      this.showWaitTips(second);
      // Shows the rounded-up second for just the fraction: 4.3 seconds start with a 5 for 300 ms,
      // then four full seconds follow.
      timers.once(1000 * (seconds - second + 1), this, this.onSecond);
    });
  }

  private onSecond(): void {
    // The count is kept only in the bead, so each step depends on the number shown before. After 1
    // the countdown resolves without showing 0.
    const next = this.countDownNode.second - 1;
    if (next <= 0) {
      this.done?.();
      return;
    }
    this.countDownNode.show(next);
    this.showWaitTips(next);
    timers.once(1000, this, this.onSecond);
  }

  /** Writes the countdown out on the class page, which has no levels to name there. */
  private showWaitTips(second: number): void {
    if (!$_RANK.pkType) return;
    // Replaces the level name that `show` has put there.
    this.levelNode.words = { text: '倒计时：【-x1-】秒开始，请准备...', values: [second] };
  }

  private playNoticeSound(): void {
    SoundManager.playSound('common/notice');
  }
}
