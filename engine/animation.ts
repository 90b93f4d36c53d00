import { Container, Sprite } from 'pixi.js';
import type { Ani } from '../art/addresses';
import type { Timeline } from '../art/types';
import { loader } from './loader';
import { findTimeline } from './manifest';
import { Node, type Axis } from './node';
import { timers } from './timers';
import { poseAt, tracksOf } from './timeline';
import type { Props } from './tree';

/** Plays a frame animation. Unless a size is set, the node is as large as the animation was drawn. */
export class Animation extends Node {
  private address: Ani | '' = '';
  private timeline?: Timeline;
  private readonly stage = this.addPart(new Container());
  private sprites: Sprite[] = [];
  private skins: string[] = [];
  private at = 0;
  private looped = false;
  private runs = false;

  override set(props: Props<this>): this;
  override set(props: Props<Animation>): this;
  override set(props: object): this {
    return super.set(props);
  }

  /** The animation's address. A new address shows its first frame. */
  get source(): Ani | '' {
    return this.address;
  }
  set source(value: Ani | '') {
    if (value === this.address || this.destroyed) return;
    this.address = value;
    this.timeline = findTimeline(value);
    if (value && !this.timeline) console.error(`The page's art has no animation "${value}".`);
    for (const sprite of this.sprites) sprite.destroy();
    this.sprites = (this.timeline?.parts ?? []).map(() => this.stage.addChild(new Sprite({ anchor: 0.5 })));
    this.skins = [];
    this.time = 0;
    this.contentChanged();
    this.drawContent();
  }

  /** Length of the animation in milliseconds. */
  get duration(): number {
    return this.timeline?.ms ?? 0;
  }

  /** Position in the animation, in milliseconds. */
  get time(): number {
    return this.at;
  }
  set time(value: number) {
    this.at = value;
    if (!this.timeline) return;
    tracksOf(this.timeline).forEach((track, i) => {
      const sprite = this.sprites[i]!;
      const pose = poseAt(track, value);
      sprite.position.set(pose.x, pose.y);
      sprite.scale.set(pose.scale * pose.scaleX, pose.scale * pose.scaleY);
      sprite.angle = pose.rotation;
      sprite.alpha = pose.alpha;
      if (pose.picture === (this.skins[i] ?? '')) return;
      this.skins[i] = pose.picture;
      sprite.texture = loader.texture(pose.picture);
    });
  }

  get playing(): boolean {
    return this.runs;
  }

  /**
   * Plays from a position in milliseconds. After a stop, `play(animation.time)` continues. The end emits 'complete',
   * even if no animation is set. A loop plays until it is stopped.
   */
  play(from = 0, loop = false): void {
    this.time = from;
    this.looped = loop;
    this.runs = true;
    timers.frame(this, this.advance);
  }

  /** Stops at the current position. */
  stop(): void {
    this.runs = false;
    timers.clear(this, this.advance);
  }

  private advance(passed: number): void {
    const time = this.at + passed;
    if (time < this.duration) this.time = time;
    else if (this.looped && this.duration) this.time = time % this.duration;
    else {
      this.time = this.duration;
      this.stop();
      this.emit('complete');
    }
  }

  protected override naturalSize(axis: Axis): number {
    return this.timeline?.[axis === 'x' ? 'width' : 'height'] ?? super.naturalSize(axis);
  }

  protected override drawContent(): void {
    if (this.timeline) this.stage.scale.set(this.width / this.timeline.width, this.height / this.timeline.height);
  }
}
