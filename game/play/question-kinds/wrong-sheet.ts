import { Drawing, Image, type Button } from '../../../engine';
import { tokens } from '../../../art/tokens';
import { dashes, popIn } from '../../ui';

const { color } = tokens;
const RADIUS = 38;
const LINE = 8;
const SEAL = { anchorX: 0.5, anchorY: 0.5, scale: 0.84, mouseEnabled: false };

/** Turns a wrong choice into a flat, dashed sheet. Returns the sheet, which the caller adds below the choice. */
export function wrongSheet(button: Button): Drawing {
  const frame = { x: LINE / 2, y: LINE, width: button.width - LINE, height: button.height - 2 * LINE };
  const sheet = new Drawing();
  sheet.rect(frame.x, frame.y, frame.width, frame.height, { fill: color.wrongTint, radius: RADIUS });
  dashes(sheet, frame, RADIUS, { line: color.wrong, lineWidth: LINE });
  sheet.set({ x: button.x, y: button.y, mouseEnabled: false });
  button.set({ selected: false, skin: '' });
  return sheet;
}

/** Returns a tick or a cross for the upper right corner of a choice. The caller adds it above the choice. */
export function sealFor({ x, y, width }: Pick<Button, 'x' | 'y' | 'width'>, isRight: boolean): Image {
  const seal = new Image().set({ skin: isRight ? 'common/mark-right' : 'common/mark-wrong', ...SEAL });
  seal.set({ x: x + width - 24, y: y + 14 });
  popIn(seal);
  return seal;
}
