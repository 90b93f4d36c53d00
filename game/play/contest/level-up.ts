/*
 * Shows a total growing by the points of a round: a row of digits rolls up while a bar fills
 * towards the next title. `startMainAnimation` starts both, and from then on they run
 * independently. The digits take one fixed time, but the bar goes in stages, one for each
 * threshold reached and a last one for the rest. After a full stage, `levelUp` switches to the new
 * title and calls `playOn` again. `score` keeps the old total until the last stage has ended.
 */
import { Box, Drawing, Image, stopTweens, timers, tween } from '../../../engine';
import { tokens } from '../../../art/tokens';
import { SoundManager } from '../../kit/SoundManager';
import { isCalm, Text } from '../../ui';
import { getCurrentLevel, getNextLevel, getTag, type ScoreLevel } from './levels';

const { color, night } = tokens;
const DIGITS = 7;
const PITCH = 54;
const HEIGHT = 164;
/** Milliseconds that counting up takes. */
const COUNT = 1500;
/**
 * Shares of the whole duration that one full stage and the last stage of the bar take: 720 ms and
 * 900 ms of 1500 ms.
 */
const FULL = 0.48;
const LAST = 0.6;
const PAUSE = 200;
const BAR = 42;
const ARROW = 28;

/** A counter that runs from the old total to the new one. */
export class MyScore extends Box {
  aniTime = COUNT;
  /** The number shown now, which a tween changes. */
  private now: number;
  private readonly ground = new Drawing();
  private readonly digits: Text[];
  private readonly upImg = new Drawing();
  private readonly scoreAdd = new Text();

  constructor(
    private readonly gain: number,
    total: number,
  ) {
    super();
    this.now = total;
    this.digits = Array.from({ length: DIGITS }, (_, i) => {
      const digit = new Text();
      // The names count from the right, so `score1` is the units digit.
      digit.set({ name: `score${DIGITS - i}`, font: 'tvhand', size: 64, x: i * PITCH, width: 50, height: 92 });
      return digit.set({ align: 'center', valign: 'middle' });
    });
    this.scoreAdd.set({ name: 'scoreAdd', words: `+${gain}`, font: 'title', size: 46, color: color.right });
    const end = DIGITS * PITCH;
    this.scoreAdd.set({ x: end + 50, width: 114, height: 92, valign: 'middle', visible: gain > 0 });
    const pen = { fill: color.right, line: color.right, lineWidth: 5 };
    this.upImg.poly([14, 0, 28, 17, 18, 17, 18, 36, 10, 36, 10, 17, 0, 17], pen);
    this.upImg.set({ x: end + 12, y: ARROW, visible: gain > 0 });
    this.add(this.ground, ...this.digits, this.upImg, this.scoreAdd);
    this.set({ name: 'myScore', width: DIGITS * PITCH + 160, height: 92 });
    this.draw();
  }

  start(): void {
    // Adds to the number shown now, so a second call would count the gain twice.
    const end = this.now + this.gain;
    tween<MyScore>(this, { shown: end }, this.aniTime, 'cubicOut');
    // In calm mode the digits still count, and just the arrow's rise is left out.
    if (isCalm()) return;
    this.upImg.y = ARROW + 40;
    tween(this.upImg, { y: ARROW }, this.aniTime / 2, 'backOut');
  }

  get shown(): number {
    return this.now;
  }
  set shown(value: number) {
    // The tween sets fractions many times a second, so the digits are redrawn only when the
    // rounded number changes: from 12.1 to 12.4 nothing happens, at 12.6 it draws 13. The old
    // value must be read before it is overwritten.
    const before = Math.round(this.now);
    this.now = value;
    if (before !== Math.round(value)) this.draw();
  }

  private draw(): void {
    const text = String(Math.round(this.now)).padStart(DIGITS, '0');
    // Counts the leading zeros, which are drawn pale. The last digit is left out of the search, so
    // a total of 0 still has one bright digit. 1040 becomes 0001040 with three pale digits.
    const lead = /^0*/.exec(text.slice(0, -1))![0].length;
    this.ground.clear();
    this.digits.forEach((digit, i) => {
      const isLead = i < lead;
      this.ground.rect(i * PITCH, 0, 50, 92, { fill: isLead ? color.paperDeep : night.ground, radius: 16 });
      digit.set({ words: text[i]!, color: isLead ? '#8F7D5B' : color.white });
    });
  }
}

/** Adds the round's points to the total, and fills the bar towards the next title. */
export class LevelUp extends Box {
  barWidthMax = 600;
  _totalAnimationDuration = COUNT;
  /**
   * Moves to the next threshold as soon as the bar starts filling towards it, so during a full
   * stage it is already ahead of the bar.
   */
  _currentScore: number;
  _targetScore: number;
  _remainingScore = 0;
  private readonly bg = new Image();
  private readonly scoreBox = new Box();
  private readonly barBox = new Box();
  private readonly track = new Drawing();
  private readonly bar = new Drawing();
  private readonly flash = new Drawing();
  private readonly badge = new Image();
  private readonly levelName = new Text();
  private readonly scoreTips = new Text();
  private myScore?: MyScore;
  private filled = 0;
  /**
   * Gives the bar and the flash their colour, so it has to be up to date before either is drawn.
   */
  private level?: ScoreLevel;

  /** `score`: all points before the round. */
  constructor(public score: number) {
    super();
    this._currentScore = this._targetScore = score;
    this.bg.skin = 'common/card';
    this.badge.set({ skin: 'common/star-on', x: -44, y: -22, width: 84, height: 84 });
    this.levelName.set({ name: 'levelName', font: 'title', size: 36, x: 50, y: 64, height: 46, valign: 'middle' });
    this.scoreTips.set({ name: 'scoreTips', font: 'title', size: 32, color: color.inkSoft, y: 64, height: 46 });
    this.scoreTips.set({ align: 'right', valign: 'middle' });
    this.flash.alpha = 0;
    this.barBox.add(this.track, this.bar, this.flash, this.badge, this.levelName, this.scoreTips);
    this.add(this.bg, this.scoreBox, this.barBox);
    this.set({ name: 'levelUp', height: HEIGHT, mouseEnabled: false });
    this.on('resize', this, this.lay);
  }

  private lay(): void {
    const { width, bg, scoreBox, barBox } = this;
    bg.set({ width, height: HEIGHT });
    const scale = width < 1200 ? 0.8 : 1;
    // Moves the smaller counter down so that its middle stays at y = 80: at scale 0.8 it starts at
    // 43.2 and is 73.6 high.
    scoreBox.set({ x: 30, y: 34 + 46 * (1 - scale), scale });
    const x = 30 + 560 * scale + 50;
    this.barWidthMax = width - x - 44;
    const { barWidthMax: wide, levelName, scoreTips } = this;
    // Beside a short bar the texts are on two lines.
    const isShort = wide < 460;
    barBox.set({ x, y: isShort ? 20 : 36 });
    levelName.set({ x: 50, y: isShort ? 46 : 64, width: isShort ? wide - 50 : wide * 0.42 - 50 });
    scoreTips.set({ x: isShort ? 0 : wide * 0.42, y: isShort ? 88 : 64, width: isShort ? wide : wide * 0.58 });
    this.track.clear().rect(0, 0, this.barWidthMax, BAR, { fill: color.wood, radius: 21 });
    this.track.rect(5, 5, this.barWidthMax - 10, BAR - 10, { fill: color.paperDeep, radius: 16 });
    // Must come before `fill`, whose setter draws with the colour of `level`.
    this.updateLevelInfo(this.score);
    this.fill = this.getBarWidth();
  }

  get fill(): number {
    return this.filled;
  }
  set fill(width: number) {
    this.filled = width;
    this.bar.clear();
    const fill = this.level?.color ?? color.sky;
    // The bar is never drawn narrower than 32, twice its corner radius. With no width, nothing is
    // drawn.
    if (width > 0) this.bar.rect(5, 5, Math.max(32, width - 10), BAR - 10, { fill, radius: 16 });
  }

  /** Returns how much of the bar these points fill, in px. */
  getBarWidth(points = this.score): number {
    const level = getCurrentLevel(points);
    if (points < 0 || !level) return 0;
    const next = getNextLevel(points);
    // The highest title has no next threshold, so the bar is simply full.
    if (!next) return this.barWidthMax;
    // Counts from the current title's threshold, not from zero: 2350 points are 350 of the 1000
    // between two titles, so a bar of 600 px is filled to 210.
    return this.barWidthMax * Math.min(1, Math.max(0, (points - level.score) / (next.score - level.score)));
  }

  /** Starts counting `gain` points into the total. */
  startMainAnimation(gain: number): void {
    // Ends an earlier run, both its fill and the pause between stages. Otherwise its callbacks
    // would go on calling `playOn` beside the new run.
    stopTweens(this);
    timers.clear(this);
    this.myScore?.destroy();
    this.myScore = new MyScore(gain, this.score);
    this.myScore.aniTime = this._totalAnimationDuration;
    this.scoreBox.add(this.myScore);
    this._currentScore = this.score;
    this._targetScore = this.score + gain;
    this._remainingScore = gain;
    this.myScore.start();
    this.playOn();
  }

  /** Fills the bar level by level, then with the remaining points. */
  private playOn(): void {
    // From 900 points with a gain of 1300, the bar fills from 90% to the end, then once from empty
    // to full, then to 20% for 2200. With the pauses that takes 2740 ms, longer than the digits
    // need. At the highest title, start and end are both the full width.
    const next = getNextLevel(this._currentScore);
    const start = this.getBarWidth(this._currentScore);
    this.fill = start;
    if (next && this._targetScore >= next.score) {
      this._remainingScore = this._targetScore - next.score;
      // `levelUp` reads this after the pause, and `playOn` then starts the next stage from it,
      // where the bar is empty again unless this was the last title.
      this._currentScore = next.score;
      this.fillTo(this.barWidthMax, FULL * this._totalAnimationDuration, () => timers.once(PAUSE, this, this.levelUp));
    } else {
      const end = this.getBarWidth(this._targetScore);
      this.fillTo(end, LAST * this._totalAnimationDuration, () => this.showNextLevelInfo());
    }
  }

  private fillTo(end: number, ms: number, done: () => void): void {
    tween<LevelUp>(this, { fill: end }, ms, 'linear', done);
  }

  private levelUp(): void {
    // Comes first, because the flash and the next stage of the bar use the new title's colour.
    this.updateLevelInfo(this._currentScore);
    this.showLevelUpEffect();
    this.playOn();
  }

  showLevelUpEffect(): void {
    SoundManager.playSound('common/star-3');
    const { flash, barWidthMax } = this;
    flash.clear().rect(0, 0, barWidthMax, BAR, { fill: this.level?.color ?? color.gold, radius: 21 });
    // Returns before the flash gets its opacity, so in calm mode only the sound and the new title
    // mark the step.
    if (isCalm()) return;
    flash.set({ alpha: 0.8, scale: 1 });
    tween(flash, { alpha: 0, scale: 1.2 }, 300);
  }

  private showNextLevelInfo(): void {
    // Only here does the gain become part of `score`, from which a later run starts.
    this.score = this._targetScore;
    this._remainingScore = 0;
    this.updateLevelInfo(this.score);
  }

  private updateLevelInfo(points: number): void {
    this.level = getCurrentLevel(points);
    const next = getNextLevel(points);
    this.levelName.set({ words: getTag(points), color: this.level?.color ?? color.sky });
    this.scoreTips.words = next ? { text: '距下一等级还差：【-x1-】', values: [next.score - points] } : '最高等级！';
  }
}
