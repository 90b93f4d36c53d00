import { Image, Node, timers, tween } from '../../../../engine';
import type { CastleField, MapPoint } from '../field';
import type { MonsterContainer } from '../monster';
import type { RoleContainer, Strike } from './role';
import { Shooter, type Shot } from './shooter';

/** Milliseconds for which the circle stays fast after an attack. */
const EXCITED = 1500;
const CHANGE = 200;
/** Milliseconds to which the circle's speeds refer. They are in degrees. */
const TICK = 1000 / 60;

/** Shoots fire or ice out of a turning circle of beads. */
export class Role_FireMage extends Shooter {
  magicCircle?: Node & { magicCircleZ?: number };
  magicCircleRotation = 0;
  magicCircleRotateSpeed = 0.5;
  readonly normalRotateSpeed = 0.5;
  readonly fastRotateSpeed = 6;
  readonly normalScale = 0.8;
  readonly fastScale = 0.95;
  /** True while a projectile is on its way. */
  isIceBallAttacking = false;

  private readonly isIce = this.roleData.id === 4;
  protected override readonly shot: Shot = this.isIce
    ? { skin: 'castle/ice-ball', type: 'through', after: 300, spin: 240 }
    : { skin: 'castle/fire-ball', type: 'line', after: 300 };

  override createRoleContainer(userId: number, pointId: number, x: number, y: number): RoleContainer {
    const container = super.createRoleContainer(userId, pointId, x, y);
    const circle: Role_FireMage['magicCircle'] = new Image().set({
      skin: this.isIce ? 'castle/circle-ice' : 'castle/circle-fire',
      anchorX: 0.5,
      anchorY: 0.5,
      y: -72,
      zOrder: -1,
      scale: this.normalScale,
      mouseEnabled: false,
    });
    circle.magicCircleZ = 72;
    this.magicCircle = circle;
    container.add(circle);
    this.startMagicCircleRotation();
    return container;
  }

  startMagicCircleRotation(): void {
    timers.frame(this, this.turnCircle);
  }

  speedUpMagicCircleRotation(): void {
    if (!this.magicCircle) return;
    tween<Role_FireMage>(this, { magicCircleRotateSpeed: this.fastRotateSpeed }, CHANGE, 'sineOut');
    tween(this.magicCircle, { scale: this.fastScale }, CHANGE, 'sineOut');
    timers.once(EXCITED, this, this.restoreMagicCircleRotation);
  }

  restoreMagicCircleRotation(): void {
    if (!this.magicCircle) return;
    tween<Role_FireMage>(this, { magicCircleRotateSpeed: this.normalRotateSpeed }, CHANGE, 'sineOut');
    tween(this.magicCircle, { scale: this.normalScale }, CHANGE, 'sineOut');
  }

  /** Returns where the projectiles start: in the circle. */
  getStartPoint(container: RoleContainer, game: CastleField, _key = 'hit-1'): MapPoint | undefined {
    const position = game.userRolePositions.get(container.userId);
    if (!position) {
      this.isIceBallAttacking = false;
      return undefined;
    }
    const { magicCircle: circle } = this;
    const { baseX: x, baseY: y } = position;
    return circle ? { x: x + circle.x, y, z: circle.magicCircleZ ?? 0 } : { x, y, z: 80 };
  }

  /** Returns how far along the route a place is, in px. */
  calculateMonsterPathPosition(game: CastleField, { x, y }: { x: number; y: number }): number {
    const path = game.monstersPath[`path${game.activePath}`]?.path ?? [];
    if (path.length < 2) return 0;
    const far = path.map((place) => Math.hypot(place.x - x, place.y - y));
    let [walked, nearest, walkedToNearest] = [0, far[0]!, 0];
    for (let i = 1; i < path.length; i++) {
      const length = Math.hypot(path[i]!.x - path[i - 1]!.x, path[i]!.y - path[i - 1]!.y);
      if (far[i - 1]! + far[i]! <= 1.1 * length) return walked + far[i - 1]!;
      walked += length;
      if (far[i]! < nearest) [nearest, walkedToNearest] = [far[i]!, walked];
    }
    return walkedToNearest;
  }

  protected override startAttack(
    container: RoleContainer,
    strike: Strike,
    target: MonsterContainer,
    aim: MapPoint,
  ): void {
    this.isIceBallAttacking = true;
    this.speedUpMagicCircleRotation();
    this.playSound('castle/spell');
    super.startAttack(container, strike, target, aim);
  }

  protected override startOf(container: RoleContainer): MapPoint | undefined {
    return this.getStartPoint(container, this.gameInstance);
  }

  /** Returns the monster that is nearest to the wall. */
  protected override nextTarget(): MonsterContainer | undefined {
    const { gameInstance: game } = this;
    let [first, most] = [undefined as MonsterContainer | undefined, -1];
    for (const monster of game.monsters) {
      const place = monster.isDying ? undefined : game.getMonsterPosition(monster);
      const walked = place ? this.calculateMonsterPathPosition(game, place) : -1;
      if (walked > most) [first, most] = [monster, walked];
    }
    return first;
  }

  protected override land(strike: Strike): void {
    super.land(strike);
    this.isIceBallAttacking = this.pending.size > 0;
  }

  private turnCircle(passed: number): void {
    if (!this.magicCircle || this.magicCircle.destroyed) return timers.clear(this, this.turnCircle);
    this.magicCircleRotation = (this.magicCircleRotation + (this.magicCircleRotateSpeed * passed) / TICK) % 360;
    this.magicCircle.rotation = this.magicCircleRotation;
  }
}
