import { measureText, type Button, type Image, type Picture, type Tree } from '../../engine';
import { tokens } from '../../art/tokens';
import { designOf, quicklyAdaptfontSize } from '../kit/fit';
import { say, type Words } from './words';

const { color } = tokens;
const ICON = 50;
const GAP = 10;
/** Room for the round corners, and for the ends of a bead. */
const SIDE = { tile: 12, bead: 40 };

export interface TileSettings {
  name: string;
  icon?: Picture;
  size?: number;
  props?: object;
}

/** A paper tile with an icon before its words. */
export const tile = ({ name, icon, size = 48, props }: TileSettings): Tree => ({
  type: 'Button',
  props: { name, skin: 'common/plate-paper-normal', labelSize: size, ...props },
  child: icon
    ? [
        {
          type: 'Image',
          props: { name: 'icon', skin: icon, width: ICON, height: ICON, centerY: -5, mouseEnabled: false },
        },
      ]
    : [],
});

/** Its label is always a text. */
export type TileButton = Button & { label: string };

/** Fits the words of tiles that stand together: all get the smallest size that one of them needs. */
export function fitTiles(tiles: readonly { button: TileButton; label: Words }[]): void {
  for (const { button, label } of tiles) {
    const room = button.child('icon') ? ICON + GAP : 0;
    const side = SIDE[button.skin.startsWith('common/main-') ? 'bead' : 'tile'];
    designOf(button);
    button.label = say(label);
    quicklyAdaptfontSize(button, { isAcceptCN: true, max_width: button.width - room - 2 * side });
  }
  const size = Math.min(...tiles.map(({ button }) => button.labelSize));
  for (const { button } of tiles) {
    button.labelSize = size;
    const icon = button.child('icon');
    if (!icon) continue;
    const { width } = measureText(button.label, { font: button.labelFont, fontSize: size });
    const room = ICON + GAP;
    button.labelPadding = `0,0,0,${room}`;
    icon.x = (button.width - room - width) / 2;
  }
}

/** One of several tiles is chosen: it is dark and lies deeper. */
export function mark(button: Button, isOn: boolean): void {
  const ink = isOn ? color.white : color.ink;
  button.set({
    skin: isOn ? 'common/tab-selected' : 'common/plate-paper-normal',
    labelColors: `${ink},${ink},${ink},${color.disabledText}`,
  });
  const icon = button.child<Image>('icon');
  if (icon?.skin.startsWith('common/check-')) icon.skin = isOn ? 'common/check-on' : 'common/check-off';
  else if (icon) icon.skin = `${icon.skin.replace(/-white$/, '')}${isOn ? '-white' : ''}` as Picture;
}
