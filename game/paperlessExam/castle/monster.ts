import type { Ani, Picture } from '../../../art/addresses';
import { Animation, Image, Node, random, timers, tween } from '../../../engine';
import { SoundManager } from '../../kit/SoundManager';
import type { MonsterInfo } from '../../../protocol/contest/events';

export type MonsterFilter = 'hit' | 'selected' | 'cold' | 'slow';
/** They colour by tinting, which costs nothing: many wear one at once. */
const colors: Record<MonsterFilter, number> = { hit: 0xff9a8a, selected: 0xfff0b0, cold: 0x9edcfb, slow: 0xd9c6ff };

/** An HP bar: its part that shows the HP, and how wide that is with all of it. */
export interface MonsterBloodBar {
  hpBar: Image;
  maxWidth: number;
}

interface Kind {
  name: string;
  /** Of the picture, from the foot: half its width, and its height. */
  half: number;
  high: number;
  size: number;
}
const kinds: Record<string, Kind> = {
  green: { name: 'green', half: 62, high: 122, size: 0.82 },
  purple: { name: 'purple', half: 68, high: 126, size: 1 },
};
const kindOf = (avatar: string): Kind => kinds[avatar] ?? kinds.green!;

/** How a monster looks on a card. */
export const monsterPicture = (avatar: string): Picture => `castle/${kindOf(avatar).name}-happy` as Picture;

/** One monster on the map; its place is its foot's. */
export class MonsterContainer extends Node {
  readonly monster: Animation;
  readonly bloodBar: MonsterBloodBar;
  /** From its death until it has gone. */
  isDying = false;
  readonly monsterBounds: { x: number; y: number; width: number; height: number };

  private readonly kind: Kind;
  private readonly bar = new Node();
  private readonly kindsOn = new Set<MonsterFilter>();

  constructor(readonly enemyData: MonsterInfo) {
    super();
    this.kind = kindOf(enemyData.avatar);
    const { half, high, size } = this.kind;
    this.monsterBounds = { x: -half * size, y: -high * size, width: 2 * half * size, height: high * size };
    this.monster = new Animation().set({
      source: this.ani('walk'),
      anchorX: 0.5,
      anchorY: 0.9,
      scale: size,
    });
    this.monster.play(random() * this.monster.duration, true);
    this.monster.on('complete', this, this.walk);
    const hpBar = new Image().set({ skin: 'castle/hp-fill', x: 5, y: 4, width: 90, height: 10, tint: 0x00ff00 });
    this.bloodBar = { hpBar, maxWidth: 90 };
    this.bar.set({ x: -50, y: this.monsterBounds.y - 30 });
    this.bar.add(new Image().set({ skin: 'castle/hp-back' }), hpBar, new Image().set({ skin: 'castle/hp-frame' }));
    this.add(this.monster, this.bar);
  }

  get filterKinds(): ReadonlySet<MonsterFilter> {
    return this.kindsOn;
  }

  addFilter(kind: MonsterFilter): void {
    this.kindsOn.add(kind);
    this.colour();
  }

  removeFilter(kind: MonsterFilter): void {
    if (this.kindsOn.delete(kind)) this.colour();
  }

  /** A strike has landed on it. */
  ouch(): void {
    if (this.isDying || this.destroyed) return;
    this.addFilter('hit');
    timers.once(220, this, this.recover);
    this.monster.source = this.ani('hurt');
    this.monster.play();
  }

  /** It becomes a soap bubble, floats off and bursts; then it is destroyed. */
  die(done?: () => void): void {
    if (this.isDying || this.destroyed) return;
    this.isDying = true;
    this.mouseEnabled = false;
    this.bar.visible = false;
    for (const kind of [...this.kindsOn]) this.removeFilter(kind);
    this.monster.stop();
    const { height } = this.monsterBounds;
    const bubble = new Image().set({
      skin: 'castle/bubble',
      anchorX: 0.5,
      anchorY: 0.5,
      y: -height / 2,
      scale: 0.2,
      alpha: 0.9,
    });
    this.add(bubble);
    tween(bubble, { scale: 1 }, 300, 'backOut');
    tween(this.monster, { scale: this.kind.size * 0.7, y: -height * 0.14 }, 300);
    tween<Node>(this, { y: this.y - 260, alpha: 0.2 }, 1500, 'quadOut', () => {
      SoundManager.playSound('comic/pop');
      done?.();
      this.destroy();
    });
  }

  private ani(move: 'walk' | 'hurt'): Ani {
    return `castle/${this.kind.name}-${move}` as Ani;
  }

  private walk(): void {
    this.monster.source = this.ani('walk');
    this.monster.play(0, true);
  }

  private recover(): void {
    this.removeFilter('hit');
  }

  private colour(): void {
    let [red, green, blue] = [1, 1, 1];
    for (const kind of this.kindsOn) {
      const color = colors[kind];
      red *= (color >> 16) / 255;
      green *= ((color >> 8) & 255) / 255;
      blue *= (color & 255) / 255;
    }
    this.monster.tint = (Math.round(red * 255) << 16) | (Math.round(green * 255) << 8) | Math.round(blue * 255);
  }
}
