import type { Ani, Picture, Sound } from '../../../../art/addresses';
import { animate, Animation, call, Node, stopTweens, timers, wait } from '../../../../engine';
import type { CastleRoleInfo } from '../../../../protocol/contest/castle';
import { SoundManager } from '../../../kit/SoundManager';
import { $_USER } from '../../../play/contest/records';
import type { BasePosition, CastleField, MapPoint } from '../field';
import type { MonsterContainer } from '../monster';

/** An animation of a role. The offset is measured from the role's feet. */
export interface AnimationSpec {
  key: string;
  url: Ani;
  offsetX?: number;
  offsetY?: number;
  scale?: number;
}

/** Facts about a role that don't depend on the player who chooses it. */
export interface RoleData extends Omit<CastleRoleInfo, 'roleId'> {
  id: number;
  avatar: Picture;
  intro: string;
  nameLabelOffsetX: number;
  nameLabelOffsetY: number;
  /** Animations of the figure itself: "normal", "success" and "error". */
  elf: readonly AnimationSpec[];
  /** Animations of its attacks: "hit-1". */
  ani: readonly AnimationSpec[];
  /** Animation and sound for the place where its strikes land. */
  hit: Ani;
  hitSound: Sound;
}

/** A strike to be shown. The server has already decided what it does. */
export interface Strike {
  /** "hit-1", or "hit-3-1" for a skill. */
  key: string;
  /** Monsters that the strike hits. It is aimed at the first one. */
  targets: readonly MonsterContainer[];
  /** Called once, when the strike is seen to land. */
  landed(): void;
}

/** The node that represents a player on the map. */
export class RoleContainer extends Node {
  readonly roleData: RoleData;
  readonly roleId: number;
  tempSuccessAnimation?: Animation;
  tempErrorAnimation?: Animation;

  constructor(
    readonly roleInstance: CastleRole,
    readonly roleAnimation: Animation,
    readonly userId: number,
    /** Number of the player's place on the map. */
    readonly pointId: number,
  ) {
    super();
    this.name = `userRole_${userId}`;
    this.roleData = roleInstance.roleData;
    this.roleId = roleInstance.roleId;
    this.add(roleAnimation);
  }
}

/** Where the ground is in the animations' frames, as a share of their height. */
const groundShare = 260 / 300;
/** Length in ms of the frames that time the attacks. */
export const FRAME = 50;
export const framesOf = (animation?: Animation): number => Math.round((animation?.duration || 20 * FRAME) / FRAME);
/** Returns how many milliseconds a dash takes. It ends before the animation that goes with it. */
export const dashTime = (animation?: Animation): number => Math.max(1, framesOf(animation) - 8) * FRAME;

/** Milliseconds for which the golden bead of a skill falls. */
const GIANT_FALL = 380;
/** Volume of other players' sounds. */
const FAR_VOLUME = 0.3;

/** A player's figure on the map. It idles, reacts to answers, and strikes. */
export abstract class CastleRole {
  roleContainer?: RoleContainer;
  elfAnimation?: Animation;
  attackAnimation?: Animation;
  isAttacking = false;
  isReturning = false;
  currentTargetMonster?: MonsterContainer;
  /** Where the current attack began. */
  originalPosition?: BasePosition;
  /** The figure's home. */
  initialPosition?: BasePosition;
  isFlipped = false;

  /** Strikes that haven't landed yet. */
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

  /** Creates a player's figure. The caller adds it to the map. */
  createRoleContainer(userId: number, pointId: number, x: number, y: number): RoleContainer {
    const idle = (this.elfAnimation = this.animation('normal')!);
    const attack = (this.attackAnimation = this.animation('hit-1'));
    const container = new RoleContainer(this, idle, userId, pointId).set({ x, y, zOrder: y });
    this.initialPosition = { baseX: x, baseY: y };
    // Starts each animation at a different moment, so that the figures don't breathe in unison.
    idle.play((userId * 700) % idle.duration, true);
    if (attack) {
      attack.visible = false;
      attack.on('complete', this, this.endAttackAnimation);
      container.add(attack);
    }
    return (this.roleContainer = container);
  }

  /** Shows a strike, and calls its `landed` when it lands. */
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

  /** Shows a strike that isn't a skill. `aim` is where its target stands now. */
  protected abstract startAttack(
    container: RoleContainer,
    strike: Strike,
    target: MonsterContainer,
    aim: MapPoint,
  ): void;

  /**
   * Ends everything that the figure is doing and puts it back home. Roles with clones have `_cloneCount` of them
   * afterwards.
   */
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

  /** Adds clones until there are `_count`. Most roles have none. */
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

  /** Shows a skill: the figure swings at home while a golden bead falls on the target. */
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
    this.handleBulletLanding(container, { x, y, z }, `hit-3-${stage}`, strike);
  }

  /** Shows a hit at a point, and lets the strike that it belongs to land. */
  handleBulletLanding(container: RoleContainer, at: MapPoint, key: string, strike?: Strike): void {
    const isGiant = key.startsWith('hit-3-');
    this.showHit(isGiant ? 'castle/hit-giant' : this.roleData.hit, at);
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
    SoundManager.playSound(address, { volume: isOwn ? 1 : FAR_VOLUME });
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

  /** Shows one animation at a time. An attack has priority over a reaction, and a reaction over idling. */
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

  /** Lets all open strikes land now, because they won't be shown any more. */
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
