import { measureText, type Button, type Tree } from '../../../engine';
import type { Picture } from '../../../art/addresses';
import { tokens } from '../../../art/tokens';
import { keypad, type KeypadSettings } from '../../abacus/keypad';

const { color, night } = tokens;

interface Place {
  x?: number;
  y?: number;
  right?: number;
  bottom?: number;
  width: number;
}

const ICON = { room: 104, side: 24, gap: 18 };

/** A second button: paper or night tile with an icon before its words. */
export const tile = (name: string, label: string, icon: Picture | undefined, place: Place): Tree => ({
  type: 'Button',
  props: {
    var: name,
    name,
    height: 116,
    anchorX: 0.5,
    skin: 'common/plate-night-normal',
    label,
    labelSize: 46,
    labelColors: [night.text, night.text, night.text, night.disabledText].join(),
    labelPadding: `0,${ICON.side},0,${icon ? ICON.room : ICON.side}`,
    ...place,
  },
  child: icon ? [{ type: 'Image', props: { name: 'icon', skin: icon, x: 34, y: 26, mouseEnabled: false } }] : [],
});

/** Once a tile has its words, the icon moves up to them. */
export function joinIcon(button: Button): void {
  const icon = button.child('icon');
  if (!icon) return;
  const { width } = measureText(String(button.label), { font: button.labelFont, fontSize: button.labelSize });
  const words = ICON.room + (button.width - ICON.room - ICON.side - width) / 2;
  icon.x = Math.max(ICON.side, words - ICON.gap - icon.width);
}

/** The one thing to do next. */
export const goldButton = (name: string, label: string, place: Place): Tree => ({
  type: 'Button',
  props: {
    var: name,
    name,
    height: 132,
    anchorX: 0.5,
    skin: 'common/main-night-normal',
    label,
    labelSize: 52,
    labelColors: [color.ink, color.ink, color.ink, night.disabledText].join(),
    labelPadding: '0,40,0,40',
    // "Enter", not "Confirm".
    ...(label === '确定' && { data: { TEP: 2 } }),
    ...place,
  },
});

const mark = (name: string, source: 'common/right' | 'common/wrong'): Tree => ({
  type: 'Animation',
  props: { var: name, name, source, anchorX: 0.5, anchorY: 0.5, visible: false, mouseEnabled: false, zOrder: 99 },
});

export interface TemplateScreen {
  /** None: the kind has a board or choices of its own. */
  keypad?: KeypadSettings;
  /** Words of the button that shows the question again. */
  again?: '再看一次' | '再听一次';
  /** Also asks whether a division works out. */
  divisible?: boolean;
  child?: Tree[];
}

/**
 * What every question kind has on its screen: the marks, the again button and, with a keypad, the question of the mascot
 * that follows a number which has gone.
 */
export const templateScreen = ({ keypad: keys, again = '再看一次', divisible, child = [] }: TemplateScreen): Tree => {
  const icon = again === '再看一次' ? 'common/icon-replay-white' : 'common/icon-ear-white';
  return {
    type: 'View',
    child: [
      ...child,
      ...(keys
        ? [
            {
              type: 'Box',
              props: { var: 'askNode', name: 'askNode', width: 800, anchorX: 0.5 },
              child: [
                {
                  type: 'Label',
                  props: {
                    text: '答案是多少？',
                    font: 'title',
                    fontSize: 72,
                    color: night.text,
                    width: 800,
                    height: 100,
                    align: 'center',
                  },
                },
                {
                  type: 'Image',
                  props: { skin: 'common/mascot-think', anchorX: 0.5, x: 400, y: 140 },
                },
              ],
            } satisfies Tree,
            keypad(keys),
          ]
        : []),
      ...(divisible
        ? [
            tile('divisible', '够除', undefined, { width: 400 }),
            tile('indivisible', '不够除', undefined, { width: 400 }),
          ]
        : []),
      tile('btnAgainNode', again, icon, { width: 360 }),
      mark('resultRightNode', 'common/right'),
      mark('resultWrongNode', 'common/wrong'),
    ],
  };
};
