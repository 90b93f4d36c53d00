/*
 * A fighter with clones that takes its hit sound from the field and places the clones only while
 * its player has a position there; otherwise it stops the attack.
 */
import type { Sound } from '../../../../art/addresses';
import { Fighter } from './fighter';
import type { RoleContainer } from './role';

/** Drives monsters back, with clones of its own. */
export class Role_Traveler extends Fighter {
  protected override readonly hasClones = true;

  protected override get hitSound(): Sound {
    return this.gameInstance.hitSound;
  }

  override updateClonesPosition(container: RoleContainer): void {
    if (this.gameInstance.userRolePositions.has(container.userId)) super.updateClonesPosition(container);
    else this.stopAttack(container);
  }
}
