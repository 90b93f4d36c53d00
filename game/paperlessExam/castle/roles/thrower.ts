import type { MapPoint } from '../field';
import type { RoleContainer } from './role';
import { Shooter, type Shot } from './shooter';

/** Operates a catapult or a cannon. */
export class Role_Thrower extends Shooter {
  protected readonly isGunner = this.roleData.id === 2;

  protected override readonly shot: Shot = this.isGunner
    ? { skin: 'castle/cannon-ball', type: 'projectile', after: 400 }
    : { skin: 'castle/stone', type: 'area', after: 260, spin: 500 };

  /** Returns where a shot starts: at the cannon's mouth, or in the catapult's spoon. */
  protected override startOf({ x, y }: RoleContainer): MapPoint {
    return this.isGunner ? { x: x + 126, y, z: 74 } : { x: x + 36, y, z: 118 };
  }

  protected override playAttack(from = 0): void {
    super.playAttack(from);
    this.playSound(this.isGunner ? 'castle/shot' : 'castle/sling');
  }
}
