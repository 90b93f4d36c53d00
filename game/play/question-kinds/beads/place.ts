import { Abacus, ROD_END } from '../../../abacus/abacus';
import { pool, stage } from '../../../../engine';
import type { Room } from '../../../question';

export const takeAbacus = (): Abacus => pool.take('abacus', () => new Abacus());
export const giveAbacus = (abacus: Abacus): void => pool.give('abacus', abacus);

/** Returns a place in the lower right corner for the mark. Used when question and answer fill the screen. */
export const markInCorner = () => ({ x: stage.width - 200, y: stage.height - 85, scale: 0.5 });

/**
 * Returns the margins and the size of a whole abacus at its scale. With `signed` the size includes the number's sign.
 */
export function extentOf(abacus: Abacus, signed = false) {
  const left = signed ? abacus.spaceLeftIncludeOperator : abacus.spaceLeft;
  const top = ROD_END * abacus.scaleY;
  return { left, top, width: left + abacus.contentWidth + abacus.spaceRight, height: abacus.contentHeight + 2 * top };
}

/** Centres an abacus in a room, as large as possible up to a scale. */
export function placeAbacus(abacus: Abacus, room: Room, largest = 1): void {
  abacus.scale = 1;
  const whole = extentOf(abacus);
  abacus.scale = Math.min(largest, room.width / whole.width, room.height / whole.height);
  const { left, top, width, height } = extentOf(abacus);
  abacus.x = room.x + (room.width - width) / 2 + left;
  abacus.y = room.y + (room.height - height) / 2 + top;
}
