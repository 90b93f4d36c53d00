/*
 * Strikes from a distance: an attack starts the figure's animation, waits, and then hands an image
 * to the field's bullet manager, whose landing callback shows the hit and lands the strike.
 * Subclasses supply the shot and its starting point, and may name a substitute target.
 */
import type { Picture } from '../../../../art/addresses';
import { animate, call, Image, wait } from '../../../../engine';
import type { Bullet } from '../bullets';
import type { MapPoint } from '../field';
import type { MonsterContainer } from '../monster';
import { CastleRole, type RoleContainer, type Strike } from './role';

/** What a role shoots, and how many ms after the start of its attack. */
export interface Shot {
  skin: Picture;
  type: Bullet['config']['type'];
  after: number;
  /** Rotation in degrees per second. */
  spin?: number;
}

/** A role that strikes from where it stands. */
export abstract class Shooter extends CastleRole {
  protected abstract readonly shot: Shot;

  protected abstract startOf(container: RoleContainer): MapPoint | undefined;

  protected override startAttack(
    container: RoleContainer,
    strike: Strike,
    target: MonsterContainer,
    aim: MapPoint,
  ): void {
    this.playAttack();
    // The wait runs on the container, so `resetStatus` cancels it with the container's tweens and
    // then lands the pending strike itself.
    animate(
      container,
      wait(this.shot.after),
      call(() => this.shoot(container, strike, target, aim)),
    );
  }

  /** Returns another target for a shot whose target has disappeared. */
  protected nextTarget(): MonsterContainer | undefined {
    return undefined;
  }

  private shoot(container: RoleContainer, strike: Strike, target: MonsterContainer, aim: MapPoint): void {
    const { gameInstance: game, shot } = this;
    const from = this.startOf(container);
    if (!from) return this.land(strike);
    const bullet = new Image();
    bullet.set({ skin: shot.skin, anchorX: 0.5, anchorY: 0.5, mouseEnabled: false });
    game.gameBox.add(bullet);
    // Looks the target up again on each call. If neither it nor a substitute has a position, the
    // shot below starts towards the older `aim`.
    const find = () => {
      const known = game.getMonsterPosition(target);
      if (known) return known;
      const next = this.nextTarget();
      return next && game.getMonsterPosition(next);
    };
    // The wait is taken off the role's delay: a delay of 1000 with `after` at 400 leaves 600.
    game.bulletManager.shoot(bullet, from, find() ?? aim, this.roleData.delay - shot.after, {
      config: { type: shot.type, spin: shot.spin },
      aim: find,
      landed: (at) => {
        this.playSound(this.hitSound);
        this.handleBulletLanding(container, at, 'hit-1', strike);
      },
    });
  }
}
