import { animate, Animation, call, Node, stopTweens, timers, to, tween, wait } from '../../../../engine';
import type { BasePosition, CastleField, MapPoint } from '../field';
import type { MonsterContainer } from '../monster';
import { CastleRole, dashTime, FRAME, framesOf, type RoleContainer, type Strike } from './role';

/** Where a figure appears after a teleport, and whether it then looks to the left. */
export interface TeleportTarget {
  x: number;
  y: number;
  needFlip: boolean;
}

const places = ['left', 'center', 'right'] as const;
type ClonePlace = (typeof places)[number];
const offsets: Record<ClonePlace, number> = { left: -50, center: 0, right: 50 };
const CLONE_DOWN = 30;
const CLONE_ALPHA = 0.82;

export interface RoleClone {
  container: Node & { teleportTarget?: TeleportTarget };
  animation: Animation;
  position: ClonePlace;
  isAttacking: boolean;
  /** The clone's own home. Without one it stays with the role. */
  originalBaseX?: number;
  originalBaseY?: number;
  originalPosition?: BasePosition;
  currentTargetMonster?: MonsterContainer;
}

/** An attack that is shown by itself, because the role is busy with another one. */
export interface IndependentAttack {
  animation: Animation;
  tempContainer: Node;
  roleContainer: RoleContainer;
  targetMonster?: MonsterContainer;
  monsterCenter: MapPoint;
  context: Strike;
  hasHit: boolean;
  frameCheckHandler: () => void;
}

/** Distance in px from the monster at which a dash ends. */
const SHORT = 30;
/** Frames in which an independent attack begins and hits. It skips the run-up. */
const FIRST_FRAME = 7;
const HIT_FRAME = 11;
const RETURN = 150;

export function dashEnd(from: { x: number; y: number }, { x, y }: { x: number; y: number }): { x: number; y: number } {
  const far = Math.hypot(x - from.x, y - from.y);
  return far ? { x: x - ((x - from.x) / far) * SHORT, y: y - ((y - from.y) / far) * SHORT } : { x, y };
}

/** Returns a place beside the monster, on the side from which the figure comes, and a little in front of it. */
export function landingAt(homeX: number, { x, y }: { x: number; y: number }, distance: number): TeleportTarget {
  if (homeX === x) return { x, y, needFlip: false };
  const needFlip = homeX > x;
  return { x: x + (needFlip ? distance : -distance), y: y + 1, needFlip };
}

/** A role that vanishes, appears beside a monster and dashes into it. Clones may fight beside it. */
export class Fighter extends CastleRole {
  readonly clones: RoleClone[] = [];
  readonly attackAnimations: IndependentAttack[] = [];
  teleportDistance = 90;
  teleportTarget?: TeleportTarget;

  /** Opacity of the figure after it has vanished. */
  protected readonly faded: number = 0;
  /** True if the role can have clones. */
  protected readonly hasClones: boolean = false;
  private strike?: Strike;
  private fallbackPoint: MapPoint = { x: 0, y: 0, z: 0 };

  // ---- the role's own attack

  protected override startAttack(
    container: RoleContainer,
    strike: Strike,
    target: MonsterContainer,
    aim: MapPoint,
  ): void {
    if (this.isAttacking || this.isReturning) {
      const id = this.gameInstance.monsterIds.get(target) ?? target.enemyData.id;
      return this.createIndependentAttackAnimation(container, strike, id, aim);
    }
    this.isAttacking = true;
    this.currentTargetMonster = target;
    this.strike = strike;
    this.fallbackPoint = aim;
    this.playAttack();
    this.fadeOutForTeleport(container);
    this.clones.forEach((clone, i) => this.startClone(clone, target, aim, i));
  }

  fadeOutForTeleport(container: RoleContainer, key = 'hit-1'): void {
    const { gameInstance: game, attackAnimation } = this;
    const position = game.userRolePositions.get(container.userId);
    if (!position || !attackAnimation) return this.stopAttack(container);
    this.originalPosition ??= this.initialPosition ??= { ...position };
    tween(attackAnimation, { alpha: this.faded }, 4 * FRAME, 'linear', () => this.fadeInAtTarget(container));
    this.prepareTeleportTarget(container, game, key);
  }

  prepareTeleportTarget(container: RoleContainer, game: CastleField, _key: string): void {
    const home = this.originalPosition?.baseX ?? container.x;
    this.teleportTarget = landingAt(home, this.aimAt(game), this.teleportDistance);
  }

  fadeInAtTarget(container: RoleContainer): void {
    const { gameInstance: game, teleportTarget, attackAnimation } = this;
    const position = game.userRolePositions.get(container.userId);
    if (!position || !teleportTarget || !attackAnimation) return this.stopAttack(container);
    const { x, y, needFlip } = teleportTarget;
    this.setFacingDirection(!needFlip);
    container.set({ x, y, zOrder: y });
    position.baseX = x;
    position.baseY = y;
    attackAnimation.alpha = 0;
    tween(attackAnimation, { alpha: 1 }, 2 * FRAME, 'linear', () => this.startDashToMonster(container, game));
  }

  startDashToMonster(container: RoleContainer, game: CastleField): void {
    const end = dashEnd(container, this.aimAt(game));
    tween<Node>(container, { ...end, zOrder: end.y }, dashTime(this.attackAnimation), 'linear', () => {
      const position = game.userRolePositions.get(container.userId);
      if (position) {
        position.baseX = end.x;
        position.baseY = end.y;
      }
      this.dealDamageAtFrame(container, game, this.fallbackPoint, 'hit-1');
      this.returnHome(container);
    });
  }

  dealDamageAtFrame(container: RoleContainer, game: CastleField, fallbackPoint: MapPoint, key: string): void {
    this.playSound(this.hitSound);
    const { currentTargetMonster: target, strike } = this;
    const at = (target && game.getMonsterPosition(target)) ?? fallbackPoint;
    this.strike = undefined;
    this.handleBulletLanding(container, at, key, strike);
  }

  /** Breaks off the attack. Its strike lands immediately. */
  stopAttack(container: RoleContainer): void {
    const { strike, attackAnimation } = this;
    this.strike = this.originalPosition = this.currentTargetMonster = undefined;
    this.isAttacking = this.isReturning = false;
    if (attackAnimation) {
      stopTweens(attackAnimation);
      attackAnimation.stop();
      attackAnimation.set({ visible: false, alpha: 1 });
    }
    this.setFlipped(false);
    this.showFigure();
    this.goHome(container);
    if (strike) this.land(strike);
  }

  private aimAt(game: CastleField): MapPoint {
    const { currentTargetMonster: target } = this;
    return (this.fallbackPoint = (target && game.getMonsterPosition(target)) ?? this.fallbackPoint);
  }

  private returnHome(container: RoleContainer): void {
    const { attackAnimation, elfAnimation } = this;
    this.isAttacking = false;
    this.isReturning = true;
    if (!attackAnimation || !elfAnimation) return this.stopAttack(container);
    tween(attackAnimation, { alpha: 0 }, RETURN, 'linear', () => {
      this.stopAttack(container);
      elfAnimation.alpha = 0;
      tween(elfAnimation, { alpha: 1 }, RETURN);
    });
  }

  // ---- clones

  override growClones(count: number, areNew = true): void {
    const { roleContainer: container, clones } = this;
    if (!container || !this.hasClones) return;
    for (const place of places.slice(clones.length, Math.max(0, count))) this.createClone(container, place, areNew);
  }

  override resetStatus(cloneCount = 0): void {
    super.resetStatus(cloneCount);
    this.strike = undefined;
    this.clearClones();
    this.endIndependentAttacks();
    this.growClones(cloneCount, false);
  }

  /** Adds a clone. With `isNew`, the clone is shown stepping out of the figure. */
  createClone(container: RoleContainer, position: ClonePlace, isNew: boolean): RoleClone {
    const animation = this.animation('normal')!;
    animation.play((this.clones.length + 1) * 500, true);
    const clone: RoleClone = { container: new Node(), animation, position, isAttacking: false };
    clone.container.set({ alpha: CLONE_ALPHA, scale: 0.8, mouseEnabled: false });
    clone.container.tint = 0xcfe4ff;
    clone.container.add(animation);
    this.clones.push(clone);
    this.gameInstance.gameBox.add(clone.container);
    this.updateClonesPosition(container);
    if (isNew) {
      const { x, y } = clone.container;
      clone.container.set({ x: container.x, y: container.y });
      tween<Node>(clone.container, { x, y }, 400, 'backOut');
      this.playSound('castle/clone');
    }
    return clone;
  }

  clearClones(): void {
    for (const { container } of this.clones.splice(0)) container.destroy();
  }

  updateClonesPosition(container: RoleContainer): void {
    const position = this.gameInstance.userRolePositions.get(container.userId);
    // While the role is away, its clones wait at its home.
    const home = this.originalPosition ?? position;
    if (!home) return;
    for (const clone of this.clones) {
      if (clone.isAttacking) continue;
      const [x, y] = [clone.originalBaseX ?? home.baseX, clone.originalBaseY ?? home.baseY];
      clone.container.set({ x: x + offsets[clone.position], y: y + CLONE_DOWN, zOrder: y + CLONE_DOWN });
    }
  }

  clonePrepareTeleportTarget(clone: RoleClone, game: CastleField, fallbackPoint: MapPoint): TeleportTarget {
    const target = clone.currentTargetMonster;
    const aim = (target && game.getMonsterPosition(target)) ?? fallbackPoint;
    const home = clone.originalPosition?.baseX ?? clone.container.x;
    return (clone.container.teleportTarget = landingAt(home, aim, this.teleportDistance));
  }

  cloneDealDamageAtFrame(clone: RoleClone, game: CastleField): void {
    const { roleContainer: container } = this;
    const target = clone.currentTargetMonster;
    const aim = target && game.getMonsterPosition(target);
    if (!container || !aim || !clone.container.onStage) return;
    this.playSound(this.hitSound);
    this.handleBulletLanding(container, aim, 'hit-2-1');
  }

  /** Lets a clone attack. `turn` delays it, so that clones follow one after the other. */
  private startClone(clone: RoleClone, target: MonsterContainer, aim: MapPoint, turn: number): void {
    if (clone.isAttacking) return;
    const { gameInstance: game } = this;
    const { container, animation } = clone;
    clone.isAttacking = true;
    clone.currentTargetMonster = target;
    clone.originalPosition = { baseX: container.x, baseY: container.y };
    const jump = () => {
      const { x, y, needFlip } = this.clonePrepareTeleportTarget(clone, game, aim);
      container.set({ x, y, zOrder: y });
      animation.source = this.attackAnimation!.source;
      animation.scaleX = needFlip ? -1 : 1;
      animation.play(FIRST_FRAME * FRAME);
      const end = dashEnd(container, game.getMonsterPosition(target) ?? aim);
      tween<Node>(container, { ...end, zOrder: end.y }, 5 * FRAME, 'linear', strike);
    };
    const strike = () => {
      this.cloneDealDamageAtFrame(clone, game);
      animate(container, wait(5 * FRAME), to<Node>(container, { alpha: 0 }, RETURN), call(goHome));
    };
    const goHome = () => {
      clone.isAttacking = false;
      clone.currentTargetMonster = clone.originalPosition = undefined;
      animation.source = this.elfAnimation!.source;
      animation.scaleX = 1;
      animation.play(0, true);
      if (this.roleContainer) this.updateClonesPosition(this.roleContainer);
      tween<Node>(container, { alpha: CLONE_ALPHA }, RETURN);
    };
    animate(
      container,
      wait(turn * 120),
      to<Node>(container, { alpha: 0 }, 4 * FRAME),
      call(jump),
      to<Node>(container, { alpha: CLONE_ALPHA }, 2 * FRAME),
    );
  }

  // ---- attacks while the role is busy

  createIndependentAttackAnimation(
    container: RoleContainer,
    context: Strike,
    monsterId: number,
    fallbackPoint: MapPoint,
  ): void {
    const { gameInstance: game } = this;
    const position = game.userRolePositions.get(container.userId);
    const animation = this.animation('hit-1');
    if (!animation || !position) return this.land(context);
    const targetMonster = this.monsterBy(monsterId);
    const monsterCenter = (targetMonster && game.getMonsterPosition(targetMonster)) ?? fallbackPoint;
    const { x, y } = monsterCenter;
    const isFromRight = (this.originalPosition?.baseX ?? position.baseX) > x;
    if (isFromRight) animation.scaleX *= -1;
    const tempContainer = new Node();
    tempContainer.set({
      x: x + (isFromRight ? this.teleportDistance : -this.teleportDistance),
      y: y + 1,
      zOrder: y + 1,
      mouseEnabled: false,
    });
    tempContainer.add(animation);
    game.gameBox.add(tempContainer);

    const hit = () => {
      if (attack.hasHit) return;
      attack.hasHit = true;
      this.handleIndependentDamage(attack, monsterId, fallbackPoint, context);
    };
    const attack: IndependentAttack = {
      animation,
      tempContainer,
      roleContainer: container,
      targetMonster,
      monsterCenter,
      context,
      hasHit: false,
      frameCheckHandler: () => {
        if (animation.time >= HIT_FRAME * FRAME || !animation.playing) hit();
      },
    };
    this.attackAnimations.push(attack);
    animation.on('complete', this, () => {
      hit();
      this.finishIndependentAttack(attack);
    });
    animation.play(Math.min(FIRST_FRAME, framesOf(animation) - 1) * FRAME);
    timers.frame(attack, attack.frameCheckHandler);
    this.startIndependentDash(attack, game);
  }

  startIndependentDash({ tempContainer, targetMonster, animation }: IndependentAttack, game: CastleField): void {
    const aim = targetMonster && game.getMonsterPosition(targetMonster);
    if (!aim) return;
    const end = dashEnd(tempContainer, aim);
    tween<Node>(tempContainer, { ...end, zOrder: end.y }, dashTime(animation));
  }

  finishIndependentAttack(attack: IndependentAttack): void {
    timers.clear(attack);
    attack.tempContainer.destroy();
    const place = this.attackAnimations.indexOf(attack);
    if (place >= 0) this.attackAnimations.splice(place, 1);
  }

  handleIndependentDamage(
    { roleContainer: container }: IndependentAttack,
    monsterId: number,
    fallbackPoint: MapPoint,
    context: Strike,
  ): void {
    this.playSound(this.hitSound);
    const target = this.monsterBy(monsterId);
    const at = (target && this.gameInstance.getMonsterPosition(target)) ?? fallbackPoint;
    this.handleBulletLanding(container, at, 'hit-1', context);
  }

  override destroy(): void {
    this.endIndependentAttacks();
    this.clearClones();
    super.destroy();
  }

  private endIndependentAttacks(): void {
    for (const attack of [...this.attackAnimations]) this.finishIndependentAttack(attack);
  }

  private monsterBy(id: number): MonsterContainer | undefined {
    const { monsters, monsterIds } = this.gameInstance;
    return monsters.find((monster) => (monsterIds.get(monster) ?? monster.enemyData.id) === id);
  }
}
