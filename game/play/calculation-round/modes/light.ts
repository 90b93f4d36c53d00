import { random, timers, tween, type Tween } from '../../../../engine';
import { $_configs, $_GET } from '../../../kit/records';
import { SoundManager } from '../../../kit/SoundManager';
import { BigNumber, flashAll, flashedParts, isProduct } from '../../../question';
import type { Mode, ModeHost, RoundQuestion } from '../types';
import { DisturbView, ObstacleView } from './disturb';
import { innerWay, outerWay } from './reflection';

/** Values of `disturb`: what hides or moves the numbers. */
const DIGITS = 1;
const OBSTACLES = 2;
const INNER = 3;

const LARGEST = 400;
/**
 * Share of the width that large numbers use, so that the eyes needn't move. Longer numbers may use the whole width to
 * reach the font size `LONG`.
 */
const NEAR = 0.65;
const LONG = 180;
/** Texts that would be smaller than this font size are broken into lines. */
const SMALLEST = 100;
/** Font size of a number that moves or is shown among others. */
const DISTURBED = 200;

/** Removes the commas between thousands from a term. */
const plain = (term: string) => term.replaceAll(',', '');

/** Flashes each term of a sum on its own, but a product as a whole. */
export class LightMode implements Mode {
  private readonly digits = new DisturbView();
  private readonly obstacles = new ObstacleView();
  private lightQTween?: Tween;
  private question!: RoundQuestion;
  private items: string[] = [];
  private disturb = 0;
  /** Font size of all numbers of the question. */
  private size = 0;
  /** The part of the question that is visible now. */
  private shown?: string;

  constructor(private readonly host: ModeHost) {
    host.board.add(this.digits, this.obstacles).on('resize', this, this.onResize);
  }

  get isSmall(): boolean {
    return !this.host.params.disturb;
  }

  present([question]: readonly RoundQuestion[]): void {
    const { params, board } = this.host;
    this.question = question!;
    this.items = flashedParts(question!, params);
    this.disturb = params.disturb;
    // The obstacle grid only has room for short whole terms. Other questions get flickering digits instead, because
    // they would never be visible.
    if (this.disturb === OBSTACLES && !(this.hasTerms && this.items.map(plain).every(ObstacleView.fits)))
      this.disturb = DIGITS;
    const room = board.room();
    this.size = Math.max(
      BigNumber.sizeFor(this.items, { ...room, width: room.width * NEAR }, LARGEST),
      BigNumber.sizeFor(this.items, room, LONG),
    );
    const { show, darken: hide, end: done } = this;
    flashAll(this, this.items, { ms: this.ms, pause: params.pause * 1000, show, hide, done });
  }

  stop(): void {
    timers.clear(this);
    this.shown = undefined;
    this.lightQTween?.stop();
    this.hideDisturb();
  }

  private hideDisturb(): void {
    this.digits.hide();
    this.obstacles.hide();
  }

  /** False for products, powers and single numbers, which are shown as a whole. */
  private get hasTerms(): boolean {
    return this.items.length > 1;
  }

  private get ms(): number {
    return this.host.params.interval * 1000;
  }

  private darken(): void {
    this.shown = undefined;
    this.host.board.hide();
    this.obstacles.hideNumber();
  }

  private end(): void {
    this.lightQTween?.stop();
    this.hideDisturb();
    this.host.ask('写答案');
  }

  private show(item: string): void {
    SoundManager.playSound('common/switch');
    this.shown = item;
    this.write(item);
  }

  /** Places a disturbed number again, because its place or the end of its way may be outside the new screen. */
  private onResize(): void {
    if (this.disturb && this.shown !== undefined) this.write(this.shown);
  }

  private write(item: string): void {
    this.lightQTween?.stop();
    const { disturb, size } = this;
    const { board, params } = this.host;
    const { q } = this.question;
    const isStacked = isProduct(q) && params.isScroll === 1 && q.split(',').length === 2;
    if (disturb === OBSTACLES) {
      this.obstacles.show();
      return this.obstacles.showNumber(($_configs.debug && $_GET.n) || plain(item));
    }
    if (disturb === DIGITS) this.digits.show();
    if (isStacked && disturb <= DIGITS) return board.write(q);
    // A text that is too long for one line is broken into several.
    if (!disturb || (disturb === DIGITS && !this.hasTerms)) return board.showText(item, size < SMALLEST ? LONG : size);
    board.showText(item, DISTURBED);
    const label = board.numShowLabel;
    label.set({ width: Math.ceil(label.textWidth), height: Math.ceil(label.textHeight) });
    if (disturb === DIGITS) this.place();
    else this.reflect();
  }

  /** Moves the number to a random place among the flickering digits. */
  private place(): void {
    const { numShowLabel: label, width, height } = this.host.board;
    label.x = Math.ceil((width - label.width) * random());
    const { top } = this;
    label.y = top + Math.ceil((height - top - label.height) * random());
  }

  /**
   * Highest place for numbers that move or appear anywhere. They stay below the shell's back button, which doesn't
   * shrink with the board.
   */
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
