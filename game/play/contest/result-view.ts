import { Animation, timers, View, type Box, type Picture } from '../../../engine';
import { SoundManager } from '../../kit/SoundManager';
import { dropIn, fadeIn, Ground, isCalm, jump, Pill, Text, Tile, type Words } from '../../ui';
import { serverClock } from './clock';
import { LevelUp } from './level-up';
import { $_RANK } from './records';
import { room } from './session';

const TICK = 250;
/**
 * Milliseconds until the button appears. Many children are still typing when the time is up, and tap on for a moment
 * where the keys were. That mustn't close the result.
 */
const TYPING = 800;
/** y and height in px of the buttons, and y of the tip above them. With a second button, both are lower. */
const FOOT = {
  one: { tip: 812, sure: { y: 880, height: 156, size: 70 } },
  two: { tip: 802, sure: { y: 962, height: 108, size: 56 } },
  result: { y: 868, height: 88 },
} as const;

/**
 * Base of all results. Each kind adds its own content, and the points that the round earned are at the foot. Emits
 * 'done' when the player continues.
 */
export abstract class ResultView extends View {
  protected readonly sureBtn = new Tile({ name: 'sureBtn', words: '确定', look: 'gold', size: 70 });
  /** Opens the questions that the child got wrong. */
  private readonly resultBtn = new Tile({ name: 'resultBtn', words: '答题详情', size: 44, visible: false });
  private details?: Box;
  private makeDetails?: () => Box;
  private levelUp?: LevelUp;
  /** Points of this round that are already in the total. */
  private counted = 0;
  /** Shown instead of points that don't count. */
  protected readonly footNote = new Text();
  /** Tells the player what comes next. */
  private readonly nextTip = new Pill('', 'common/trophy', true);
  /** True when the next round has begun. */
  hasNext = false;
  private isInvited = false;
  /** True if a teacher ended the round. */
  isCut = false;

  constructor(ground: Picture = 'bg/contest-end') {
    super();
    this.sureBtn.on('click', this, () => this.emit('done'));
    this.nextTip.on('click', this, () => this.hasNext && this.emit('done'));
    this.resultBtn.on('click', this, this.openDetails);
    this.sureBtn.visible = false;
    timers.once(TYPING, this, this.showButton);
    const words = $_RANK.mode === 'test' ? '当前为练习模式，不计入比赛成绩' : '';
    this.footNote.set({ words, font: 'title', size: 46, x: 60, y: 900, height: 116, valign: 'middle' });
    this.nextTip.set({ name: 'nextTip', right: 40, scale: 0.72, visible: false, zOrder: 10 });
    this.add(new Ground(ground), this.footNote, this.sureBtn, this.resultBtn, this.nextTip);
    timers.loop(TICK, this, this.showNext);
    this.set({ name: 'result', left: 0, right: 0, top: 0, bottom: 0, zOrder: 100, mouseEnabled: true });
    this.on('resize', this, this.layFoot);
    this.on('added', this, () => void SoundManager.playSound('common/win'));
  }

  private showButton(): void {
    for (const button of this.makeDetails ? [this.sureBtn, this.resultBtn] : [this.sureBtn]) {
      button.visible = true;
      fadeIn(button);
    }
  }

  /** Adds a button that opens more about the child's answers. `make` creates that screen, which emits 'close'. */
  offerDetails(make: () => Box): this {
    this.makeDetails = make;
    this.layFoot();
    return this;
  }

  private openDetails(): void {
    if (this.details) return;
    this.details = this.makeDetails!().on('close', this, this.closeDetails);
    this.add(this.details.set({ left: 0, right: 0, top: 0, bottom: 0, zOrder: 5, mouseEnabled: true }));
    fadeIn(this.details);
    this.layFoot();
  }

  /** Returns false if they weren't open. */
  closeDetails(): boolean {
    if (!this.details) return false;
    this.details.destroy();
    this.details = undefined;
    this.layFoot();
    return true;
  }

  /** Shows when the next round begins. Players needn't hurry, because it waits for them or can be joined later. */
  private showNext(): void {
    const { nextTip, hasNext } = this;
    const wait = Math.ceil((room.readyUntil - serverClock.getDateTimeCurrent()) / 1000);
    const words: Words = hasNext
      ? '新的一局开始了，快来加入！'
      : room.readyUntil && wait > 0
        ? { text: '下一局【-x1-】秒后开始', values: [wait] }
        : this.isCut
          ? '老师结束了这场比赛'
          : '';
    nextTip.visible = words !== '';
    if (nextTip.visible) nextTip.words = words;
    // Children also tap the invitation to join.
    nextTip.mouseEnabled = hasNext && this.sureBtn.visible;
    if (hasNext && !this.isInvited) {
      // A child who reads or looks away shouldn't miss the start.
      SoundManager.playSound('common/notice');
      jump(nextTip);
    }
    this.isInvited = hasNext;
  }

  private layFoot(): void {
    const { width } = this;
    const wide = width < 1700 ? 360 : 488;
    const { tip, sure } = FOOT[this.makeDetails ? 'two' : 'one'];
    this.sureBtn.set({ width: wide, right: 40, ...sure });
    this.resultBtn.set({ width: wide, right: 40, ...FOOT.result });
    // Over the details, the invitation to the next round is at the top, and light on their dark background.
    this.nextTip.y = this.details ? 40 : tip;
    this.nextTip.isNight = !this.details;
    this.showNext();
    this.footNote.width = width - wide - 80 - this.footNote.x;
    this.levelUp?.set({ x: 40, y: 872, width: width - wide - 80 - 42 });
  }

  /**
   * Shows the round's points being added to the player's total. When late answers earn more, only the difference is
   * added.
   */
  showScore(score: number, gain: number): void {
    const { levelUp: before, counted } = this;
    if (before && gain === counted) return;
    before?.destroy();
    this.levelUp = new LevelUp(score + counted);
    this.counted = gain;
    this.add(this.levelUp);
    this.layFoot();
    this.levelUp.startMainAnimation(gain - counted);
    if (!before) dropIn(this.levelUp);
  }

  protected celebrate(x: number, y: number): void {
    if (isCalm()) return;
    const snippets = new Animation();
    const place = { anchorX: 0.5, anchorY: 0.5, x, y, scale: 1.6, mouseEnabled: false };
    snippets.set({ name: 'snippets', source: 'common/snippets', ...place });
    snippets.once('complete', snippets, snippets.destroy);
    this.add(snippets);
    snippets.play();
  }
}
