import type { Ani, Picture } from '../../../art/addresses';
import { animate, Animation, call, Image, Node, random, randomInt, timers, to, together, tween } from '../../../engine';
import { SoundManager } from '../../kit/SoundManager';
import type { MonsterInfo } from '../../../protocol/contest/events';

export type MonsterFilter = 'hit' | 'selected' | 'cold';
/** Tints for the monsters' states. Tinting costs nothing, and many monsters may have a state at the same time. */
const colors: Record<MonsterFilter, number> = { hit: 0xffe4d8, selected: 0xffe88f, cold: 0xb7d8ff };

/** An HP bar: the part that shows the HP, and its width when none are lost. */
export interface MonsterBloodBar {
  hpBar: Image;
  maxWidth: number;
}

interface Kind {
  /** How far the picture extends from the feet, in px: to each side, and up. */
  half: number;
  high: number;
  size: number;
}
const kinds: Record<string, Kind> = {
  green: { half: 64, high: 118, size: 0.8 },
  purple: { half: 68, high: 122, size: 0.95 },
  dcr: { half: 60, high: 122, size: 0.78 },
  food1: { half: 80, high: 138, size: 1 },
  food2: { half: 72, high: 170, size: 1 },
  food3: { half: 76, high: 164, size: 1 },
  food4: { half: 72, high: 172, size: 1 },
  food5: { half: 66, high: 166, size: 1 },
};
/** Moment in the walking animation at which monsters giggle, in ms. */
const GIGGLE = 1600;
/** Returns a known kind. Monsters that only a newer server knows look like green ones. */
const knownAs = (avatar: string): string => (avatar in kinds ? avatar : 'green');

/** Returns a monster's picture for cards. */
export const monsterPicture = (avatar: string): Picture => `castle/${knownAs(avatar)}-happy` as Picture;

/** A monster on the map. Its position is that of its feet. */
export class MonsterContainer extends Node {
  readonly monster: Animation;
  readonly bloodBar: MonsterBloodBar;
  /** True from the monster's death until it has disappeared. */
  isDying = false;
  readonly monsterBounds: { x: number; y: number; width: number; height: number };

  private readonly kind: Kind;
  private readonly bar = new Node();
  /** Snowflake beside the bar of a cold monster. */
  private flake?: Image;
  private readonly kindsOn = new Set<MonsterFilter>();

  constructor(readonly enemyData: MonsterInfo) {
    super();
    this.kind = kinds[knownAs(enemyData.avatar)]!;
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
    this.bar.set({ x: -50, y: this.monsterBounds.y - 42 });
    this.bar.add(new Image().set({ skin: 'castle/hp-back' }), hpBar, new Image().set({ skin: 'castle/hp-frame' }));
    this.add(this.monster, this.bar);
    this.on('click', this, this.giggle);
  }

  addFilter(kind: MonsterFilter): void {
    this.kindsOn.add(kind);
    this.colour();
    if (kind !== 'cold' || this.flake) return;
    this.flake = new Image();
    this.flake.set({ skin: 'castle/snowflake', anchorX: 0.5, anchorY: 0.5, x: -12, y: 9, scale: 0.5 });
    this.bar.add(this.flake);
  }

  removeFilter(kind: MonsterFilter): void {
    if (!this.kindsOn.delete(kind)) return;
    this.colour();
    if (kind !== 'cold') return;
    this.flake?.destroy();
    this.flake = undefined;
  }

  /** Shows that a strike has hit the monster. */
  ouch(): void {
    if (this.isDying || this.destroyed) return;
    this.addFilter('hit');
    timers.once(220, this, this.recover);
    this.monster.source = this.ani('hurt');
    this.monster.play();
  }

  /** Turns the monster into a soap bubble that floats off and bursts. Then the monster is destroyed. */
  die(done?: () => void): void {
    if (this.isDying || this.destroyed) return;
    this.isDying = true;
    this.mouseEnabled = false;
    this.bar.visible = false;
    for (const kind of [...this.kindsOn]) this.removeFilter(kind);
    // The monster giggles inside the bubble.
    this.monster.stop();
    this.monster.set({ source: this.ani('walk'), time: GIGGLE });
    const { height } = this.monsterBounds;
    const size = (height + 60) / 170;
    const bubble = new Image();
    bubble.set({ skin: 'castle/bubble', anchorX: 0.5, anchorY: 0.5, y: -height / 2, scale: size * 0.3 });
    this.add(bubble);
    tween(this.monster, { scale: this.kind.size * 0.75, y: -height * 0.12 }, 300);
    animate(
      this,
      to(bubble, { scale: size }, 300, 'backOut'),
      to<Node>(this, { y: this.y - 230, x: this.x + randomInt(-40, 40) }, 1200, 'quadOut'),
      call(() => SoundManager.playSound('comic/pop', { volume: 0.5 })),
      together(to(bubble, { scale: size * 1.4 }, 120), to<Node>(this, { alpha: 0 }, 120)),
      call(() => {
        done?.();
        this.destroy();
      }),
    );
  }

  private ani(move: 'walk' | 'hurt'): Ani {
    return `castle/${knownAs(this.enemyData.avatar)}-${move}` as Ani;
  }

  private walk(): void {
    this.monster.source = this.ani('walk');
    this.monster.play(0, true);
  }

  /** Lets a touched monster giggle, as if it were tickled. */
  private giggle(): void {
    if (this.isDying) return;
    SoundManager.playSound('comic/giggle', { volume: 0.6 });
    this.monster.source = this.ani('walk');
    this.monster.play(GIGGLE % this.monster.duration, true);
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
