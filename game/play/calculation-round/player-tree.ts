import type { Tree } from '../../../engine';
import { tokens } from '../../../art/tokens';
import './board';

const { night, color, type } = tokens;

const text = (name: string, props: object): Tree => ({
  type: 'Label',
  props: {
    var: name,
    name,
    color: night.text,
    align: 'center',
    valign: 'middle',
    mouseEnabled: false,
    visible: false,
    ...props,
  },
});

/**
 * Layout of the player, in front of a quiet night. Everything but the background is on the board, which is smaller on
 * narrow screens.
 */
export const playerTree: Tree = {
  type: 'View',
  child: [
    { type: 'Image', props: { name: 'bg', skin: 'bg/night', centerX: 0, bottom: 0 } },
    {
      type: 'calculate.QuestionBoard',
      props: { var: 'board', name: 'board' },
      child: [
        {
          type: 'Box',
          props: { var: 'waitBox', width: 1300, height: 640, centerX: 0, centerY: 0, visible: false },
          child: [
            { type: 'Image', props: { var: 'waiter', skin: 'common/mascot-happy', centerX: 0, bottom: 330 } },
            text('tipLabel', { y: 340, width: 1300, height: 120, fontSize: 48, wordWrap: true, visible: true }),
            {
              type: 'Button',
              props: {
                var: 'againBtn',
                name: 'againBtn',
                skin: 'common/main-normal',
                label: '重新加载',
                labelSize: type.size.heading,
                width: 420,
                height: 132,
                centerX: 0,
                y: 500,
                visible: false,
              },
            },
          ],
        },
        {
          type: 'Drawing',
          props: { var: 'progressBar', name: 'progressBar', mouseEnabled: false, zOrder: 1.5 },
        },
        {
          type: 'Box',
          props: { var: 'topRightBox', name: 'topRightBox', height: 84, y: 28, zOrder: 1.5, mouseEnabled: false },
          child: [
            { type: 'Image', props: { var: 'pill', skin: 'common/pill-night', height: 84 } },
            { type: 'Image', props: { var: 'clockIcon', skin: 'common/clock', x: 24, y: 12, width: 60, height: 60 } },
            text('clockCaption', { x: 98, height: 84, fontSize: 38, color: night.textSoft, visible: true }),
            {
              type: 'NumberLabel',
              props: {
                var: 'progressLabel',
                name: 'progressLabel',
                fontSize: type.size.clock,
                color: night.text,
                height: 84,
              },
            },
          ],
        },
      ],
    },
  ],
};

/** Progress band at the top, filled by the share of answered questions. */
export const BAND = { height: 15, color: color.paper, rest: night.panel };
