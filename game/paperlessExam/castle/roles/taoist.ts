/*
 * Variants of the fighter that change single steps and leave the rest of the attack to `Fighter`.
 * They differ in how the figure fades, in whether it has clones, and in what happens around a
 * skill or a landing.
 */
import type { Animation } from '../../../../engine';
import type { Sound } from '../../../../art/addresses';
import type { MapPoint } from '../field';
import { Fighter } from './fighter';
import type { RoleContainer, Strike } from './role';

/** Leaves a faint shadow at home until it appears beside the monster. */
export class Role_Taoist extends Fighter {
  protected override readonly faded = 0.2;

  protected override get hitSound(): Sound {
    return this.gameInstance.hit2Sound;
  }
}

/** Fights with clones of its own. */
export class Role_Taoist2 extends Fighter {
  protected override readonly hasClones = true;

  override dealGiantAttackDamage(...args: Parameters<Fighter['dealGiantAttackDamage']>): void {
    this.stopAttack(args[0]);
    super.dealGiantAttackDamage(...args);
  }
}

/** Flies among the monsters, and strikes all its targets with lightning. */
export class Role_Taoist3 extends Fighter {
  readonly thunderInstances: Animation[] = [];

  override fadeOutForTeleport(container: RoleContainer, key?: string): void {
    const position = this.gameInstance.userRolePositions.get(container.userId);
    // Copies the entry, because `goHome` changes that object in place and would otherwise move the
    // remembered start too.
    if (position && container.onStage) this.originalPosition = { ...position };
    super.fadeOutForTeleport(container, key);
  }

  override handleBulletLanding(container: RoleContainer, at: MapPoint, key: string, strike?: Strike): void {
    // With targets A, B and C, lightning strikes B and C here, while the inherited method shows
    // the hit at `at` and lands the strike for all three. A skill's key gets no extra lightning.
    const others = key === 'hit-1' ? (strike?.targets.slice(1) ?? []) : [];
    for (const other of others) {
      const place = this.gameInstance.getMonsterPosition(other);
      if (place) this.strikeLightning(place);
    }
    super.handleBulletLanding(container, at, key, strike);
  }

  override destroy(): void {
    for (const thunder of this.thunderInstances.splice(0)) thunder.destroy();
    super.destroy();
  }

  private strikeLightning(at: MapPoint): void {
    const thunder = this.showHit(this.roleData.hit, at);
    this.thunderInstances.push(thunder);
    // `showHit` already destroys the animation on completion; this only drops it from the list, so
    // `destroy` finds just the unfinished ones.
    thunder.on('complete', this, () => this.thunderInstances.splice(this.thunderInstances.indexOf(thunder), 1));
  }
}
