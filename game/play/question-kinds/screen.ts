import type { Tree } from '../../../engine';
import type { IconName } from '../../../art/icons';
import { keypad, type KeypadSettings } from '../../abacus/keypad';
import { $_color } from '../../kit/contest';
import { $_GET } from '../../kit/records';
import '../../ui';
import type { Words } from '../../ui';

/** Whether the page runs in the app "quarn", which has its own keypad and background. */
export const isQuarn = $_GET.appfrom === 'quarn';

interface Place {
  x?: number;
  y?: number;
  right?: number;
  bottom?: number;
  width: number;
}

/** Returns a secondary button, with an icon before its text. */
export const nightButton = (name: string, words: Words, icon: IconName | '', place: Place): Tree => ({
  type: 'ui.Tile',
  props: { var: name, name, words, icon, look: 'night', size: 46, anchorX: 0.5, ...place },
});

const choice = (name: string, words: Words): Tree => ({
  type: 'ui.Option',
  props: { var: name, name, words, isNight: true, size: 60, isKnown: true, anchorX: 0.5, width: 400, height: 132 },
});

/** Returns the golden button for the next step. */
export const goldButton = (name: string, words: Words, place: Place): Tree => ({
  type: 'ui.Tile',
  props: { var: name, name, words, look: 'goldNight', size: 52, height: 132, anchorX: 0.5, ...place },
});

const mark = (name: string, source: 'common/right' | 'common/wrong'): Tree => ({
  type: 'Animation',
  props: { var: name, name, source, anchorX: 0.5, anchorY: 0.5, visible: false, mouseEnabled: false, zOrder: 99 },
});

export interface TemplateScreen {
  /** Default: no keypad, because the kind has a board or choices of its own. */
  keypad?: KeypadSettings;
  /** Text of the button that repeats the question. */
  again?: '再看一次' | '再听一次';
  /** Whether the kind may also ask if a number can be divided. */
  divisible?: boolean;
  child?: Tree[];
}

/**
 * Returns the screen that all question kinds share, with the marks and the button that repeats the question. With a
 * keypad, the mascot also asks for the answer once the numbers have disappeared.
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
                  props: { var: 'askMascot', skin: 'common/mascot-think', centerX: 0, y: 114 },
                },
              ],
            } satisfies Tree,
            keypad({ theme: isQuarn ? 'plum' : 'night', ...keys }),
          ]
        : []),
      ...(divisible ? [choice('divisible', '够除'), choice('indivisible', '不够除')] : []),
      {
        type: 'ui.Text',
        props: {
          var: 'nextNode',
          name: 'nextNode',
          words: '下一题',
          font: 'title',
          get color() {
            return $_color.textColor;
          },
          align: 'center',
          valign: 'middle',
          visible: false,
          mouseEnabled: false,
        },
      },
      nightButton('btnAgainNode', again, icon, { width: 360 }),
      mark('resultRightNode', 'common/right'),
      mark('resultWrongNode', 'common/wrong'),
    ],
  };
};
