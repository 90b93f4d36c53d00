/*
 * Gives the castle game its way to the roles: it builds a figure, places its container on the map
 * and records the player's home position.
 */
import type { CastleField } from '../field';
import type { CastleRole } from './role';
import { createRole } from './table';

export { roleTable } from './table';
export type { CastleRole, RoleContainer, RoleData, Strike } from './role';

/** Creates a player's role and puts it on the map. */
export function makeRole(field: CastleField, userId: number, roleId: number, pointId: number): CastleRole {
  const role = createRole(field, roleId);
  const place = field[`point${pointId}`]?.toStage() ?? { x: 0, y: 0 };
  const { x, y } = field.gameBox.fromStage(place.x, place.y);
  field.gameBox.add(role.createRoleContainer(userId, pointId, x, y));
  // `goHome` in the role moves the figure only while this entry exists.
  field.userRolePositions.set(userId, { baseX: x, baseY: y });
  return role;
}
