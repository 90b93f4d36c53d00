import { random, timers, tween, type Tween } from '../../../engine';
import { $_configs, $_GET } from '../../kit/records';
import { SoundManager } from '../../kit/SoundManager';
import { BigNumber, flash, flashSize, formateQues, isProduct, replaceEqualSign } from '../../question';
import { DisturbView, ObstacleView } from './disturb';
import type { GameMainView } from './player';
import { innerWay, outerWay } from './reflection';
import type { Mode } from './types';

/** Something may hide or move the numbers. */
const DIGITS = 1;
const OBSTACLES = 2;
const INNER = 3;
const OUTER = 4;

/** Of a number that nothing disturbs. */
const LARGEST = 400;
/** It keeps away from the edges, so that eyes needn't move. */
const ROOM = { width: 0.65, height: 600 };

/** Each term of a sum flashes alone, a product as a whole. */
export class LightMode implements Mode {
  private readonly digits = new DisturbView();
  private readonly obstacles = new ObstacleView();
  private lightQTween?: Tween;
  private items: string[] = [];
  private current = 0;
  private disturb = 0;
  /** Numbers of one question don't change their size. */
  private size = 0;

  constructor(private readonly player: GameMainView) {
    player.scene.add(this.digits, this.obstacles);
  }

  present(): void {
    const { player } = this;
    const { params, question } = player;
    this.items = /multiply|divide/.test(params.type) ? [question.q] : question.q.split(',');
    this.disturb = params.disturb;
    // A number that the grid has no room for would never be seen.
    if (this.disturb === OBSTACLES && !this.items.every(ObstacleView.fits)) this.disturb = DIGITS;
    const room = { x: 0, y: 0, width: player.area().width * ROOM.width, height: ROOM.height };
    const texts = this.items.map((item) => this.textOf(item));
    this.size = this.disturb ? 0 : BigNumber.sizeFor(texts, room, LARGEST);
    this.current = 0;
    player.announce(player.qIndex + 1, () => this.showItem(), true);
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

  private textOf(item: string): string {
    return replaceEqualSign(formateQues(item), this.player.params);
  }

  private showItem(): void {
    const { player, disturb } = this;
    const { numShowLabel, questionSprite } = player;
    const item = this.items[this.current]!;
    SoundManager.playSound('common/switch');
    const text = this.textOf(item);
    const { size, wraps } = flashSize(text);
    questionSprite.visible = false;
    player.showSteps(!disturb);
    if (wraps) player.showLines(text, size);
    else {
      player.showLine(text, Math.max(size, this.size));
      if (disturb) numShowLabel.set({ width: Math.ceil(size * 0.6 * text.length), height: Math.ceil(size) });
    }

    if (disturb === INNER || disturb === OUTER) return this.reflect();
    if (disturb === OBSTACLES) {
      numShowLabel.visible = false;
      this.obstacles.show();
      this.obstacles.showNumber(($_configs.debug && $_GET.n) || item);
    } else {
      if (disturb === DIGITS) this.digits.show();
      if (isProduct(item)) this.stack(item);
      else if (disturb === DIGITS) this.place();
    }
    this.wait();
  }

  /** Nothing shorter than a frame can be seen. */
  private get ms(): number {
    return Math.max(17, this.player.params.interval * 1000);
  }

  private wait(): void {
    flash(this, this.ms, this.darken, this.light_interval);
  }

  private darken(): void {
    const { numShowLabel, questionSprite } = this.player;
    numShowLabel.visible = questionSprite.visible = false;
    this.obstacles.hideNumber();
  }

  private light_interval(): void {
    this.lightQTween?.stop();
    if (++this.current < this.items.length) return this.showItem();
    this.hideDisturb();
    this.player.hideQuestion();
    this.player.ask('写答案');
  }

  /** A product as on paper, if it is to be so. */
  private stack(q: string): void {
    const { player } = this;
    const { params, questionSprite, numShowLabel } = player;
    if (params.isScroll !== 1 || q.split(',').length > 2) return;
    if (q.includes('*')) questionSprite.product(q, player.area(), false);
    else questionSprite.division(q, player.area(), false);
    questionSprite.zOrder = 2;
    numShowLabel.visible = false;
  }

  /** Somewhere among the flickering digits. */
  private place(): void {
    const { width, height } = this.player.area();
    const label = this.player.numShowLabel;
    label.x = Math.ceil((width - label.width) * random());
    label.y = 100 + Math.ceil((height - 100 - label.height) * random());
  }

  private reflect(): void {
    const { player } = this;
    const { params, numShowLabel } = player;
    const way = (this.disturb === INNER ? innerWay : outerWay)(numShowLabel, player.area(), params.distance);
    numShowLabel.set({ ...way.from, alpha: 0 });
    this.lightQTween = tween(numShowLabel, { ...way.to, alpha: 1 }, this.ms, 'cubicOut');
    this.wait();
  }
}
