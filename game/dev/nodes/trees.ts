// The layouts of the three cards. Functions create the repeated parts.
import { tokens } from '../../../art/tokens';
import type { Picture, Tree } from '../../../engine';

const { color, night } = tokens;

const note = (text: string, x: number, y: number, width = 0): Tree => ({
  type: 'Label',
  props: { text, x, y, width, align: 'center', font: 'title', fontSize: 36, color: color.inkSoft },
});

const round = (
  icon: Picture,
  x: number,
  props: { name?: string; selected?: boolean; disabled?: boolean } = {},
): Tree => ({
  type: 'Button',
  props: { skin: 'common/round-paper-normal', selectedSkin: 'common/round-selected', x, y: 352, ...props },
  child: [{ type: 'Image', props: { skin: icon, centerX: 0, centerY: -5 } }],
});

const tab = (label: string, x: number, props: { selected?: boolean; disabled?: boolean } = {}): Tree => ({
  type: 'Button',
  props: {
    skin: 'common/plate-paper-normal',
    selectedSkin: 'common/tab-selected',
    labelColors: `${color.ink},${color.ink},${color.white},${color.disabledText}`,
    label,
    labelSize: 44,
    x,
    y: 206,
    ...props,
  },
});

export const press: Tree = {
  type: 'Box',
  props: { var: 'pressBox', width: 560, height: 860 },
  child: [
    { type: 'Image', props: { skin: 'common/card', width: 560, height: 860 } },
    {
      type: 'Button',
      props: { var: 'startBtn', skin: 'common/main-normal', label: '开始', labelSize: 52, x: 80, y: 44 },
    },
    {
      type: 'Box',
      props: { var: 'tabs' },
      child: [tab('图片', 30), tab('声音', 200, { selected: true }), tab('混合', 370, { disabled: true })],
    },
    round('common/icon-redo', 32, { name: 'redo' }),
    round('common/icon-sound', 160, { name: 'sound', selected: true }),
    round('common/icon-set', 288, { name: 'set' }),
    round('common/icon-lock', 416, { disabled: true }),
    {
      type: 'Input',
      props: {
        var: 'nameInput',
        skin: 'common/field-paper',
        font: 'title',
        fontSize: 44,
        prompt: '写下名字',
        padding: '0,28,0,28',
        maxChars: 8,
        x: 32,
        y: 496,
        width: 240,
        height: 108,
      },
    },
    {
      type: 'Input',
      props: {
        var: 'answerInput',
        skin: 'common/field-active',
        editable: false,
        fontSize: 64,
        text: '7,305',
        padding: '0,28,0,28',
        x: 288,
        y: 496,
        width: 240,
        height: 108,
      },
    },
    { type: 'ProgressBar', props: { var: 'timeBar', x: 32, y: 640, width: 496, height: 32 } },
    { type: 'Clip', props: { var: 'beadClip', skin: 'nodes/beads', frames: 7, interval: 400, x: 32, y: 716 } },
    { type: 'Drawing', props: { var: 'pie', x: 226, y: 752, name: 'pie' } },
    {
      type: 'Image',
      props: { var: 'face', skin: 'common/panel-night', x: 286, y: 690, width: 130, height: 116 },
      child: [{ type: 'Image', props: { skin: 'nodes/owl', centerX: 0, y: 8 } }],
    },
    { type: 'Image', props: { var: 'greyFox', skin: 'nodes/fox', x: 426, y: 696 } },
  ],
};

const SIDE = 12;
const CELL = 46;

/** 12 by 12 numbers, as many as the most complex games change at the same time. */
export const numbers: Tree = {
  type: 'Box',
  props: { var: 'numbersBox', width: 616, height: 860 },
  child: [
    { type: 'Image', props: { skin: 'common/panel-night', width: 616, height: 616 } },
    {
      type: 'Box',
      props: { var: 'cells', x: 32, y: 32 },
      child: Array.from({ length: SIDE * SIDE }, (_, i) => ({
        type: 'NumberLabel',
        props: {
          text: i % 100,
          fontSize: 28,
          color: night.text,
          align: 'center',
          width: CELL,
          height: CELL,
          x: (i % SIDE) * CELL,
          y: Math.floor(i / SIDE) * CELL,
        },
      })),
    },
    { type: 'Animation', props: { var: 'mascot', source: 'common/cheer', x: 0, y: 620, width: 252, height: 240 } },
    {
      type: 'Button',
      props: { var: 'changeBtn', skin: 'common/plate-paper-normal', label: '换数字', x: 280, y: 690, width: 320 },
    },
  ],
};

const row: Tree = {
  type: 'Box',
  props: { width: 480, height: 112 },
  child: [
    { type: 'Image', props: { name: 'animal', x: 0, y: -2 } },
    {
      type: 'Label',
      props: { name: 'place', font: 'title', fontSize: 44, x: 132, width: 180, height: 112, valign: 'middle' },
    },
    {
      type: 'NumberLabel',
      props: { name: 'points', fontSize: 52, color: color.goldText, align: 'right', x: 300, width: 160, height: 112 },
    },
  ],
};

export const lists: Tree = {
  type: 'Box',
  props: { var: 'listsBox', width: 560, height: 860 },
  child: [
    { type: 'Image', props: { skin: 'common/card-cream', width: 560, height: 860 } },
    { type: 'List', props: { var: 'ranking', render: row, gap: 8, x: 40, y: 40, width: 480, height: 500 } },
    {
      type: 'Panel',
      props: { var: 'shelf', scroll: 'x', x: 40, y: 580, width: 480, height: 130 },
      child: (['gold', 'red', 'green', 'blue', 'yellow', 'white'] as const).map((style, i) => ({
        type: 'Image',
        props: { skin: `common/bead-${style}`, x: i * 212, y: 0, name: style },
      })),
    },
    note('向左滑，点一点珠子', 40, 736, 480),
  ],
};
