import { random, timers, tween, type Tween } from '../../../../engine';
import { $_configs, $_GET } from '../../../kit/records';
import { SoundManager } from '../../../kit/SoundManager';
import { thousandSeparator } from '../../../kit/format';
import { BigNumber, flash, isProduct, writeCalculation } from '../../../question';
import type { Mode, ModeHost, RoundQuestion } from '../types';
import { DisturbView, ObstacleView } from './disturb';
import { innerWay, outerWay } from './reflection';

/** Something may hide or move the numbers. */
const DIGITS = 1;
const OBSTACLES = 2;
const INNER = 3;

const LARGEST = 400;
/** Large numbers keep away from the edges, so that eyes needn't move; longer ones may come closer to be this large. */
const NEAR = 0.65;
const LONG = 180;
/** Below it a text is broken into lines. */
const SMALLEST = 100;
/** Size of a number that stands among others, or moves. */
const DISTURBED = 200;

/** Each term of a sum flashes alone, a product as a whole. */
export class LightMode implements Mode {
  private readonly digits = new DisturbView();
  private readonly obstacles = new ObstacleView();
  private lightQTween?: Tween;
  private question!: RoundQuestion;
  private items: string[] = [];
  private current = 0;
  private disturb = 0;
  /** Numbers of one question don't change their size. */
  private size = 0;

  constructor(private readonly host: ModeHost) {
    host.board.add(this.digits, this.obstacles);
  }

  get isSmall(): boolean {
    return !this.host.params.disturb;
  }

  present([question]: readonly RoundQuestion[]): void {
    const { params, board } = this.host;
    const { q } = question!;
    this.question = question!;
    this.items = isProduct(q) ? [q] : q.split(',');
    this.disturb = params.disturb;
    // The grid shows terms alone, and what it has no room for would never be seen.
    if (this.disturb === OBSTACLES && !(this.hasTerms && this.items.every(ObstacleView.fits))) this.disturb = DIGITS;
    const texts = this.items.map((item) => this.textOf(item));
    const room = board.room();
    this.size = Math.max(
      BigNumber.sizeFor(texts, { ...room, width: room.width * NEAR }, LARGEST),
      BigNumber.sizeFor(texts, room, LONG),
    );
    this.current = 0;
    this.flash();
  }

  stop(): void {
    timers.clear(this);
    this.lightQTween?.stop();
    this.hideDisturb();
  }

  private hideDisturb(): void {
    this.digits.hide();
    this.obstacles.hide();
  }

  /** Products, powers and single numbers are shown as a whole. */
  private get hasTerms(): boolean {
    return this.items.length > 1;
  }

  private textOf(item: string): string {
    return this.hasTerms ? thousandSeparator(item) : writeCalculation(this.question, this.host.params);
  }

  private flash(): void {
    SoundManager.playSound('common/switch');
    this.show(this.items[this.current]!);
    flash(this, this.ms, this.darken, this.rest);
  }

  /** After the last term nothing is waited for. */
  private rest(): void {
    const { pause } = this.host.params;
    if (pause && this.current < this.items.length - 1) timers.once(pause * 1000, this, this.light_interval);
    else this.light_interval();
  }

  /** Nothing shorter than a frame can be seen. */
  private get ms(): number {
    return Math.max(17, this.host.params.interval * 1000);
  }

  private darken(): void {
    this.host.board.hide();
    this.obstacles.hideNumber();
  }

  private light_interval(): void {
    this.lightQTween?.stop();
    if (++this.current < this.items.length) return this.flash();
    this.hideDisturb();
    this.host.ask('写答案');
  }

  private show(item: string): void {
    const { disturb, size } = this;
    const { board, params } = this.host;
    const isStacked = isProduct(item) && params.isScroll === 1 && item.split(',').length === 2;
    if (disturb === OBSTACLES) {
      this.obstacles.show();
      return this.obstacles.showNumber(($_configs.debug && $_GET.n) || item);
    }
    if (disturb === DIGITS) this.digits.show();
    if (isStacked && disturb <= DIGITS) return board.write(item);
    // What is too long for a line stands on several.
    if (!disturb || (disturb === DIGITS && !this.hasTerms))
      return board.showText(this.textOf(item), size < SMALLEST ? LONG : size);
    board.showText(this.textOf(item), DISTURBED);
    const label = board.numShowLabel;
    label.set({ width: Math.ceil(label.textWidth), height: Math.ceil(label.textHeight) });
    if (disturb === DIGITS) this.place();
    else this.reflect();
  }

  /** Somewhere among the flickering digits. */
  private place(): void {
    const { numShowLabel: label, width, height } = this.host.board;
    label.x = Math.ceil((width - label.width) * random());
    const { top } = this;
    label.y = top + Math.ceil((height - top - label.height) * random());
  }

  /** Numbers that stand anywhere keep below the shell's back button, which doesn't shrink with the board. */
  private get top(): number {
    return Math.ceil(this.host.board.fromStage(0, 100).y);
  }

  private reflect(): void {
    const { board, params } = this.host;
    const label = board.numShowLabel;
    const way = (this.disturb === INNER ? innerWay : outerWay)(label, board.area(), params.distance);
    way.to.y = Math.max(way.to.y, this.top);
    label.set({ ...way.from, alpha: 0 });
    this.lightQTween = tween(label, { ...way.to, alpha: 1 }, this.ms, 'cubicOut');
  }
}
