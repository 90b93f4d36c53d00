import { timers, type Node } from '../../../engine';
import type { MapPoint } from './field';

export interface Bullet {
  container: Node;
  /**
   * How the bullet flies: "projectile" in a low arc, "area" in a high one, "line" straight to its target, "through"
   * straight on past it.
   */
  config: {
    type: 'projectile' | 'area' | 'through' | 'line';
    /** Rotation in degrees per second. Without it, the bullet points in the direction in which it flies. */
    spin?: number;
  };
  startX: number;
  startY: number;
  startZ: number;
  targetX: number;
  targetY: number;
  targetZ: number;
  currentZ: number;
  /** Milliseconds of the whole flight, and those that have passed. */
  ms: number;
  passed: number;
  /** Returns where the target is now. If it returns nothing, the last known place counts. */
  aim?: () => MapPoint | undefined;
  landed?: (at: MapPoint) => void;
}

const bows = { projectile: 50, area: 130, through: 0, line: 0 };
/** A bullet of type "through" flies this many times the distance to its target. */
const BEYOND = 1.35;

/** Moves everything that flies over the map. */
export class BulletManager {
  readonly bullets: Bullet[] = [];

  constructor() {
    timers.frame(this, this.updateBullets);
  }

  /** Sends a picture on the map from one point to another. */
  shoot(container: Node, from: MapPoint, to: MapPoint, ms: number, more: Partial<Bullet> = {}): Bullet {
    const bullet: Bullet = {
      container,
      config: { type: 'line' },
      startX: from.x,
      startY: from.y,
      startZ: from.z,
      targetX: to.x,
      targetY: to.y,
      targetZ: to.z,
      currentZ: from.z,
      ms: Math.max(1, ms),
      passed: 0,
      ...more,
    };
    this.bullets.push(bullet);
    this.move(bullet, 0);
    return bullet;
  }

  /** Moves all bullets by `dt` milliseconds. */
  updateBullets(dt: number): void {
    for (let i = this.bullets.length - 1; i >= 0; i--) {
      const bullet = this.bullets[i]!;
      if (!bullet.container.onStage) {
        this.bullets.splice(i, 1);
        continue;
      }
      bullet.container.visible = true;
      if (this.move(bullet, dt)) continue;
      // The function called at the landing may have cleared the list.
      const place = this.bullets.indexOf(bullet);
      if (place >= 0) this.bullets.splice(place, 1);
      bullet.container.destroy();
    }
  }

  destroy(): void {
    timers.clear(this);
    for (const { container } of this.bullets.splice(0)) container.destroy();
  }

  /** Moves a bullet. Returns false when its flight is over. */
  private move(bullet: Bullet, dt: number): boolean {
    const { container, config } = bullet;
    const aim = bullet.landed && bullet.aim?.();
    if (aim) [bullet.targetX, bullet.targetY, bullet.targetZ] = [aim.x, aim.y, aim.z];
    bullet.passed += dt;
    const share = bullet.passed / bullet.ms;
    const part = config.type === 'through' ? Math.min(BEYOND, share) : Math.min(1, share);
    const x = bullet.startX + (bullet.targetX - bullet.startX) * part;
    const y = bullet.startY + (bullet.targetY - bullet.startY) * part;
    bullet.currentZ =
      bullet.startZ + (bullet.targetZ - bullet.startZ) * part + bows[config.type] * 4 * part * (1 - part);
    const [dx, dy] = [x - container.x, y - bullet.currentZ - container.y];
    if (config.spin) container.rotation += (config.spin * dt) / 1000;
    else if (bullet.passed > dt && (dx || dy)) container.rotation = (Math.atan2(dy, dx) * 180) / Math.PI;
    container.x = x;
    container.y = y - bullet.currentZ;
    container.zOrder = Math.round(y) + 1;
    if (share < 1) return true;
    const { landed } = bullet;
    bullet.landed = undefined;
    landed?.({ x: bullet.targetX, y: bullet.targetY, z: bullet.targetZ });
    if (config.type !== 'through') return false;
    container.alpha = Math.max(0, (BEYOND - share) / (BEYOND - 1));
    return share < BEYOND;
  }
}
