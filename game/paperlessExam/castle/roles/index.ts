import type { CastleField } from '../field';
import { CastleRole } from './role';
import { roleTable } from './table';

export { roleTable } from './table';
export type { CastleRole, RoleContainer, RoleData, Strike } from './role';

class Fighter extends CastleRole {}

/** A player's role; the player stands on the map at once. */
export function makeRole(field: CastleField, userId: number, roleId: number, pointId: number): CastleRole {
  const role = new Fighter(field, roleTable[roleId - 1]!);
  const point = field[`point${pointId}`];
  const place = point?.toStage() ?? { x: 0, y: 0 };
  const { x, y } = field.gameBox.fromStage(place.x, place.y);
  field.gameBox.add(role.createRoleContainer(userId, pointId, x, y));
  field.userRolePositions.set(userId, { baseX: x, baseY: y });
  return role;
}
