import type { Tree } from '../../../engine';
import type { IconName } from '../../../art/icons';
import { keypad, type KeypadSettings } from '../../abacus/keypad';
import { $_color } from '../../kit/contest';
import '../../ui';
import type { Words } from '../../ui';

interface Place {
  x?: number;
  y?: number;
  right?: number;
  bottom?: number;
  width: number;
}

/** A second button, with an icon before its words. */
export const nightButton = (name: string, words: Words, icon: IconName | '', place: Place): Tree => ({
  type: 'ui.Tile',
  props: { var: name, name, words, icon, look: 'night', size: 46, anchorX: 0.5, ...place },
});

const choice = (name: string, words: Words): Tree => ({
  type: 'ui.Option',
  props: { var: name, name, words, isNight: true, size: 60, anchorX: 0.5, width: 400, height: 132 },
});

/** The one thing to do next. */
export const goldButton = (name: string, words: Words, place: Place): Tree => ({
  type: 'ui.Tile',
  props: { var: name, name, words, look: 'goldNight', size: 52, height: 132, anchorX: 0.5, ...place },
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
  const icon = again === '再看一次' ? 'replay' : 'ear';
  return {
    type: 'View',
    child: [
      ...child,
      ...(keys
        ? [
            {
              type: 'Box',
              props: { var: 'askNode', name: 'askNode', anchorX: 0.5 },
              child: [
                { type: 'ui.Balloon', props: { var: 'askBalloon', visible: false } },
                {
                  type: 'ui.Text',
                  props: {
                    var: 'askText',
                    words: '答案是多少？',
                    font: 'title',
                    size: 72,
                    get color() {
                      return $_color.textColor;
                    },
                    left: 0,
                    right: 0,
                    height: 100,
                    align: 'center',
                  },
                },
                {
                  type: 'Image',
                  props: { var: 'askMascot', skin: 'common/mascot-think', centerX: 0, y: 140 },
                },
              ],
            } satisfies Tree,
            keypad(keys),
          ]
        : []),
      ...(divisible ? [choice('divisible', '够除'), choice('indivisible', '不够除')] : []),
      nightButton('btnAgainNode', again, icon, { width: 360 }),
      mark('resultRightNode', 'common/right'),
      mark('resultWrongNode', 'common/wrong'),
    ],
  };
};
