import type { Ani, Picture, Sound } from '../../../../art/addresses';
import { Animation, animate, call, Image, Node, stopTweens, wait } from '../../../../engine';
import type { CastleRoleInfo } from '../../../../protocol/contest/castle';
import { SoundManager } from '../../../kit/SoundManager';
import type { CastleField, MapPoint } from '../field';
import type { MonsterContainer } from '../monster';

/** One animation of a role; its offset is from the role's foot. */
export interface AnimationSpec {
  key: string;
  url: Ani;
  offsetX?: number;
  offsetY?: number;
  scale?: number;
}

/** What is known of a role, also before anybody has chosen it. */
export interface RoleData extends Omit<CastleRoleInfo, 'roleId'> {
  id: number;
  avatar: Picture;
  intro: string;
  nameLabelOffsetX: number;
  nameLabelOffsetY: number;
  elf: readonly AnimationSpec[];
  ani: readonly AnimationSpec[];
}

/** A strike that was decided elsewhere and is shown here. */
export interface Strike {
  /** "hit-1", or "hit-3-1" for a skill. */
  key: string;
  /** The first is whom it is aimed at. */
  targets: readonly MonsterContainer[];
  /** Called once, when it is seen to land. */
  landed(): void;
}

export interface RoleContainer extends Node {
  roleData: RoleData;
  roleAnimation: Animation;
  userId: number;
  roleId: number;
  roleInstance: CastleRole;
  data: { userId: number; roleId: number; pointId: number; role: RoleData };
  tempSuccessAnimation?: Animation;
  tempErrorAnimation?: Animation;
}

/** Where the ground lies in the boxes of all these animations, as a share of their height. */
const groundShare = 250 / 280;

/** A player's figure on the map: idles, reacts to answers, and strikes. */
export abstract class CastleRole {
  roleContainer?: RoleContainer;
  elfAnimation?: Animation;
  attackAnimation?: Animation;
  isAttacking = false;

  /** Strikes on their way. */
  protected readonly pending = new Set<Strike>();

  constructor(
    readonly gameInstance: CastleField,
    readonly roleData: RoleData,
  ) {}

  get roleId(): number {
    return this.roleData.id;
  }

  protected get hitSound(): Sound {
    return this.gameInstance.hitSound;
  }

  /** Makes the figure for a player; whoever asks puts it on the map. */
  createRoleContainer(userId: number, pointId: number, x: number, y: number): RoleContainer {
    const { roleData } = this;
    const container = new Node() as RoleContainer;
    this.elfAnimation = this.animation('normal')!;
    this.attackAnimation = this.animation('hit-1');
    Object.assign(container, {
      name: `userRole_${userId}`,
      x,
      y,
      zOrder: y,
      userId,
      roleId: roleData.id,
      roleData,
      roleAnimation: this.elfAnimation,
      roleInstance: this,
      data: { userId, roleId: roleData.id, pointId, role: roleData },
    });
    container.add(this.elfAnimation);
    this.elfAnimation.play(0, true);
    if (this.attackAnimation) {
      this.attackAnimation.visible = false;
      this.attackAnimation.on('complete', this, this.rest);
      container.add(this.attackAnimation);
    }
    return (this.roleContainer = container);
  }

  /** Shows a strike, and tells when it lands. */
  attack(strike: Strike): void {
    this.pending.add(strike);
    this.showAttack();
    if (this.roleContainer)
      animate(
        this.roleContainer,
        wait(this.roleData.delay),
        call(() => this.land(strike)),
      );
    else this.land(strike);
  }

  playSuccessAnimation(container = this.roleContainer): void {
    if (container) this.react(container, 'success', 'tempSuccessAnimation', false);
  }

  playErrorAnimation(container = this.roleContainer, loop = false): void {
    if (container) this.react(container, 'error', 'tempErrorAnimation', loop);
  }

  createAnimation(url: Ani, _loop = false, offsetX = 0, offsetY = 0, scale = 1): Animation {
    return new Animation().set({ source: url, anchorX: 0.5, anchorY: groundShare, x: offsetX, y: offsetY, scale });
  }

  destroy(): void {
    this.pending.clear();
    if (!this.roleContainer) return;
    stopTweens(this.roleContainer);
    this.roleContainer.destroy();
    this.roleContainer = undefined;
  }

  protected spec(key: string): AnimationSpec | undefined {
    return [...this.roleData.elf, ...this.roleData.ani].find((one) => one.key === key);
  }

  protected animation(key: string): Animation | undefined {
    const spec = this.spec(key);
    return spec && this.createAnimation(spec.url, false, spec.offsetX, spec.offsetY, spec.scale);
  }

  protected showAttack(): void {
    if (!this.attackAnimation || !this.elfAnimation) return;
    this.elfAnimation.visible = false;
    this.attackAnimation.visible = true;
    this.attackAnimation.play();
  }

  protected rest(): void {
    if (this.attackAnimation) this.attackAnimation.visible = false;
    if (this.elfAnimation) this.elfAnimation.visible = true;
  }

  protected land(strike: Strike): void {
    if (!this.pending.delete(strike)) return;
    SoundManager.playSound(this.hitSound);
    for (const target of strike.targets) target.ouch();
    strike.landed();
  }

  /** Throws a picture at a strike's first target. */
  protected throwAt(strike: Strike, skin: Picture, from: MapPoint, ms: number): void {
    const { gameInstance: game } = this;
    const [target] = strike.targets;
    const aim = () => target && game.getMonsterPosition(target);
    const container = new Image().set({ skin, anchorX: 0.5, anchorY: 0.5 });
    game.gameBox.add(container);
    const to = aim() ?? from;
    game.bulletManager.shoot(container, from, to, ms, {
      config: { type: 'area' },
      aim,
      landed: () => this.land(strike),
    });
  }

  private react(
    container: RoleContainer,
    key: 'success' | 'error',
    field: 'tempSuccessAnimation' | 'tempErrorAnimation',
    loop: boolean,
  ): void {
    container[field]?.destroy();
    const animation = this.animation(key);
    container[field] = animation;
    if (!animation) return;
    container.roleAnimation.visible = false;
    container.add(animation);
    animation.play(0, loop);
    animation.on('complete', this, () => {
      if (container[field] !== animation) return;
      container[field] = undefined;
      animation.destroy();
      container.roleAnimation.visible = true;
    });
  }
}
