import type { Ani, Picture, Sound } from '../../../../art/addresses';
import { animate, Animation, call, Node, stopTweens, timers, wait } from '../../../../engine';
import type { CastleRoleInfo } from '../../../../protocol/contest/castle';
import { SoundManager } from '../../../kit/SoundManager';
import { $_USER } from '../../../play/contest/records';
import type { BasePosition, CastleField, MapPoint } from '../field';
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
  /** The figure itself: "normal", "success", "error". */
  elf: readonly AnimationSpec[];
  /** Its attacks: "hit-1". */
  ani: readonly AnimationSpec[];
  /** What is seen and heard where its strikes land. */
  hit: Ani;
  hitSound: Sound;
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

/** What stands on the map for a player. */
export class RoleContainer extends Node {
  readonly roleData: RoleData;
  readonly roleId: number;
  tempSuccessAnimation?: Animation;
  tempErrorAnimation?: Animation;

  constructor(
    readonly roleInstance: CastleRole,
    readonly roleAnimation: Animation,
    readonly userId: number,
    /** Its home on the map. */
    readonly pointId: number,
  ) {
    super();
    this.name = `userRole_${userId}`;
    this.roleData = roleInstance.roleData;
    this.roleId = roleInstance.roleId;
    this.add(roleAnimation);
  }
}

/** Where the ground lies in the boxes of the figures' animations, as a share of their height. */
const groundShare = 260 / 300;
/** Attacks are paced in frames of this length. */
export const FRAME = 50;
export const framesOf = (animation?: Animation): number => Math.round((animation?.duration || 20 * FRAME) / FRAME);
/** A dash ends before the animation that goes with it. */
export const dashTime = (animation?: Animation): number => Math.max(1, framesOf(animation) - 8) * FRAME;

/** How long the golden bead of a skill falls. */
const GIANT_FALL = 380;
/** Others are heard, but softly. */
const FAR_VOLUME = 0.3;

/** A player's figure on the map: it idles, reacts to answers, and strikes. */
export abstract class CastleRole {
  roleContainer?: RoleContainer;
  elfAnimation?: Animation;
  attackAnimation?: Animation;
  isAttacking = false;
  isReturning = false;
  currentTargetMonster?: MonsterContainer;
  /** Where the current attack has started. */
  originalPosition?: BasePosition;
  /** Its home. */
  initialPosition?: BasePosition;
  isFlipped = false;

  /** Strikes that are still to land. */
  protected readonly pending = new Set<Strike>();

  constructor(
    readonly gameInstance: CastleField,
    readonly roleData: RoleData,
  ) {}

  get roleId(): number {
    return this.roleData.id;
  }

  get isFacingRight(): boolean {
    return !this.isFlipped;
  }

  protected get hitSound(): Sound {
    return this.roleData.hitSound;
  }

  /** Makes the figure for a player; whoever asks puts it on the map. */
  createRoleContainer(userId: number, pointId: number, x: number, y: number): RoleContainer {
    const idle = (this.elfAnimation = this.animation('normal')!);
    const attack = (this.attackAnimation = this.animation('hit-1'));
    const container = new RoleContainer(this, idle, userId, pointId).set({ x, y, zOrder: y });
    this.initialPosition = { baseX: x, baseY: y };
    // They don't all breathe as one.
    idle.play((userId * 700) % idle.duration, true);
    if (attack) {
      attack.visible = false;
      attack.on('complete', this, this.endAttackAnimation);
      container.add(attack);
    }
    return (this.roleContainer = container);
  }

  /** Shows a strike, and tells when it lands. */
  attack(strike: Strike): void {
    this.pending.add(strike);
    const container = this.roleContainer;
    const [target] = strike.targets;
    const aim = target && this.gameInstance.getMonsterPosition(target);
    if (!container || !aim) return this.land(strike);
    const stage = /^hit-3-(\d+)$/.exec(strike.key)?.[1];
    if (stage) this.dealGiantAttackDamage(container, strike, Number(stage), aim.x, aim.y, aim.z);
    else this.startAttack(container, strike, target, aim);
  }

  /** A strike that isn't a skill's. `aim` is where its target stands now. */
  protected abstract startAttack(
    container: RoleContainer,
    strike: Strike,
    target: MonsterContainer,
    aim: MapPoint,
  ): void;

  /** Ends whatever it does, and stands at home again with so many clones, if it has any. */
  resetStatus(_cloneCount = 0): void {
    const container = (this.elfAnimation?.parent as RoleContainer | undefined) ?? this.roleContainer;
    if (!container) return console.warn('[行者] resetStatus: 无法获取 roleContainer');
    this.isAttacking = this.isReturning = false;
    this.currentTargetMonster = this.originalPosition = undefined;
    stopTweens(container);
    container.alpha = 1;
    const { attackAnimation: attack } = this;
    if (attack) {
      stopTweens(attack);
      attack.stop();
      attack.set({ visible: false, alpha: 1, time: 0 });
    }
    this.elfAnimation!.alpha = 1;
    if (!this.elfAnimation!.playing) this.elfAnimation!.play(0, true);
    this.setFlipped(false);
    this.showFigure();
    this.goHome(container);
    this.landAll();
  }

  /** Those clones that it should have by now join it; most roles fight alone. */
  growClones(_count: number): void {}

  setFlipped(flipped: boolean): void {
    if (flipped === this.isFlipped) return;
    this.isFlipped = flipped;
    for (const animation of [this.elfAnimation, this.attackAnimation])
      if (animation) animation.scaleX = Math.abs(animation.scaleX) * (flipped ? -1 : 1);
  }

  setFacingDirection(facingRight: boolean): void {
    this.setFlipped(!facingRight);
  }

  playSuccessAnimation(container = this.roleContainer): void {
    if (container) this.react(container, 'success', 'tempSuccessAnimation', false);
  }

  playErrorAnimation(container = this.roleContainer, loop = false): void {
    if (container) this.react(container, 'error', 'tempErrorAnimation', loop);
  }

  /** Swings at home while a golden bead falls on the target. */
  dealGiantAttackDamage(
    container: RoleContainer,
    strike: Strike,
    stage: number,
    x: number,
    y: number,
    z: number,
  ): void {
    this.playSound(this.hitSound);
    this.playAttack();
    this.handleBulletLanding(container, this.roleId, container.roleData, x, y, z, `hit-3-${stage}`, strike);
  }

  /** Shows a hit at a point; the strike that it belongs to has landed then. */
  handleBulletLanding(
    container: RoleContainer,
    _roleId: number,
    roleData: RoleData,
    x: number,
    y: number,
    z: number,
    key: string,
    strike?: Strike,
  ): void {
    const isGiant = key.startsWith('hit-3-');
    this.showHit(isGiant ? 'castle/hit-giant' : roleData.hit, { x, y, z });
    if (!strike) return;
    if (!isGiant) return this.land(strike);
    animate(
      container,
      wait(GIANT_FALL),
      call(() => {
        this.playSound('castle/giant');
        this.land(strike);
      }),
    );
  }

  createAnimation(url: Ani, loop = false, offsetX = 0, offsetY = 0, scale = 1): Animation {
    const animation = new Animation();
    animation.set({ source: url, anchorX: 0.5, anchorY: groundShare, x: offsetX, y: offsetY, scale });
    if (loop) animation.play(0, true);
    return animation;
  }

  destroy(): void {
    this.pending.clear();
    stopTweens(this);
    timers.clear(this);
    this.roleContainer?.destroy();
    this.roleContainer = undefined;
  }

  protected animation(key: string): Animation | undefined {
    const { elf, ani } = this.roleData;
    const spec = [...elf, ...ani].find((one) => one.key === key);
    return spec && this.createAnimation(spec.url, false, spec.offsetX, spec.offsetY, spec.scale);
  }

  protected playSound(address: Sound): void {
    const isOwn = this.roleContainer?.userId === $_USER.id;
    SoundManager.playSound(address, 1, undefined, 0, isOwn ? 1 : FAR_VOLUME);
  }

  protected playAttack(from = 0): void {
    if (!this.attackAnimation) return;
    this.attackAnimation.set({ visible: true, alpha: 1 });
    this.attackAnimation.play(from);
    this.showFigure();
  }

  protected endAttackAnimation(): void {
    this.attackAnimation!.visible = false;
    this.showFigure();
  }

  /** One of its animations is seen at a time: an attack before a reaction, and that before idling. */
  protected showFigure(): void {
    const { roleContainer: container, elfAnimation: idle } = this;
    if (!container || !idle) return;
    const { tempErrorAnimation: error, tempSuccessAnimation: success } = container;
    const attacks = this.attackAnimation?.visible ?? false;
    if (error) error.visible = !attacks;
    if (success) success.visible = !attacks && !error;
    idle.visible = !attacks && !error && !success;
  }

  protected goHome(container: RoleContainer): void {
    const position = this.gameInstance.userRolePositions.get(container.userId);
    if (!position) return;
    const { baseX, baseY } = (this.initialPosition ??= this.placeOfPoint(container.pointId));
    container.set({ x: baseX, y: baseY, zOrder: baseY });
    position.baseX = baseX;
    position.baseY = baseY;
  }

  protected land(strike: Strike): void {
    if (!this.pending.delete(strike)) return;
    for (const target of strike.targets) target.ouch();
    strike.landed();
  }

  /** Nobody waits for a strike that won't be seen any more. */
  protected landAll(): void {
    for (const strike of [...this.pending]) this.land(strike);
  }

  protected showHit(address: Ani, { x, y, z }: MapPoint): Animation {
    const hit = new Animation();
    hit.set({ source: address, anchorX: 0.5, anchorY: 0.5, x, y: y - z, zOrder: y + 2, mouseEnabled: false });
    hit.on('complete', hit, hit.destroy);
    this.gameInstance.gameBox.add(hit);
    hit.play();
    return hit;
  }

  private placeOfPoint(pointId: number): BasePosition {
    const { gameInstance: game } = this;
    const place = game[`point${pointId}`]?.toStage() ?? { x: 0, y: 0 };
    const { x, y } = game.gameBox.fromStage(place.x, place.y);
    return { baseX: x, baseY: y };
  }

  private react(
    container: RoleContainer,
    key: 'success' | 'error',
    field: 'tempSuccessAnimation' | 'tempErrorAnimation',
    loop: boolean,
  ): void {
    container[field]?.destroy();
    const animation = (container[field] = this.animation(key));
    if (animation) {
      if (this.isFlipped) animation.scaleX *= -1;
      container.add(animation);
      animation.play(0, loop);
      animation.on('complete', this, () => {
        if (container[field] !== animation) return;
        container[field] = undefined;
        animation.destroy();
        this.showFigure();
      });
    }
    this.showFigure();
  }
}
