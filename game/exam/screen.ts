/*
 * Describes the exam page as plain data: a background, the title, a clock pill, a waiting message
 * and a closing panel with a button to repeat. The waiting message and the closing panel start
 * with visible set to false, so the code that uses the tree has to reveal them. The background
 * skin is also exported by itself, because the start page and the notice need it without the tree.
 */
import type { Tree } from '../../engine';
import { tokens } from '../../art/tokens';
import { goldButton, isQuarn } from '../play/question-kinds/screen';

const { night } = tokens;

/** Leaves room for the shell's back button to the left of the title. */
export const TITLE_X = 180;

/**
 * Chosen once, when the module loads, so the tree, the notice and the preload list share one skin.
 * The start page picks its background colour by the same flag, so change both together.
 */
export const ground = isQuarn ? 'bg/night-plum' : 'bg/night';

/**
 * The mascot is centred in endNode by hand: with anchorX 0.5 its x of 500 is half the width of
 * 1000. Another width needs another x.
 */
export const examUI: Tree = {
  type: 'View',
  child: [
    { type: 'Image', props: { name: 'bg', skin: ground, centerX: 0, centerY: 0, mouseEnabled: false } },
    {
      type: 'Label',
      props: {
        var: 'modeNameNode',
        name: 'modeNameNode',
        font: 'title',
        fontSize: 52,
        color: night.text,
        left: TITLE_X,
        top: 36,
        height: 100,
        valign: 'middle',
      },
    },
    {
      type: 'Image',
      props: {
        var: 'clockNode',
        name: 'clockNode',
        skin: 'common/pill-night',
        height: 92,
        top: 40,
        mouseEnabled: false,
      },
      child: [
        { type: 'Image', props: { var: 'clockIcon', skin: 'common/clock', x: 26, y: 17 } },
        {
          type: 'Label',
          props: {
            var: 'timeNode',
            name: 'timeNode',
            font: 'title',
            fontSize: 44,
            color: night.text,
            x: 100,
            height: 92,
            valign: 'middle',
          },
        },
      ],
    },
    {
      type: 'Label',
      props: {
        var: 'loadingTip01',
        name: 'loadingTip01',
        text: '正在智能匹配合适的题目',
        font: 'title',
        fontSize: 60,
        color: night.text,
        y: 300,
        height: 300,
        align: 'center',
        valign: 'middle',
        wordWrap: true,
        visible: false,
      },
    },
    {
      type: 'Box',
      props: { var: 'endNode', name: 'endNode', centerX: 0, y: 200, width: 1000, height: 700, visible: false },
      child: [
        { type: 'Image', props: { var: 'endMascot', skin: 'common/mascot-cheer', anchorX: 0.5, x: 500 } },
        {
          type: 'Label',
          props: {
            var: 'endText',
            text: '做完了！',
            font: 'title',
            fontSize: 90,
            color: night.text,
            width: 1000,
            height: 130,
            y: 320,
            align: 'center',
            valign: 'middle',
          },
        },
        goldButton('btnRepeat', '再做一次', { width: 480, x: 500, y: 520 }),
      ],
    },
  ],
};
