import { Drawing, type Button } from '../../../engine';
import { tokens } from '../../../art/tokens';
import { dashes } from '../../ui';

const { color } = tokens;
const RADIUS = 38;
const LINE = 8;

/** The choice that was wrong turns into a dashed sheet, which lies flat. Gives the sheet, which belongs below the choice. */
export function wrongSheet(button: Button): Drawing {
  const frame = { x: LINE / 2, y: LINE, width: button.width - LINE, height: button.height - 2 * LINE };
  const sheet = new Drawing();
  sheet.rect(frame.x, frame.y, frame.width, frame.height, { fill: color.wrongTint, radius: RADIUS });
  dashes(sheet, frame, RADIUS, { line: color.wrong, lineWidth: LINE });
  sheet.set({ x: button.x, y: button.y, mouseEnabled: false });
  button.set({ selected: false, skin: '' });
  return sheet;
}
