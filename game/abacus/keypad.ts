import { Button, measureText, stage, type Node, type Tree } from '../../engine';
import type { Picture } from '../../art/addresses';
import { tokens } from '../../art/tokens';
import { $_color } from '../kit/contest';
import { fontSizeChangeByBitAuto2, t } from '../kit/fit';
import type { AnswerKey } from './answer';
import { typeOn } from './computer-keys';
import { corrections } from './corrections';

export type Theme = 'night' | 'paper' | 'plum';
export type KeyName = AnswerKey | 'ok';

const { color, night, type } = tokens;

interface Look {
  /** Theme of the pictures. */
  skin: 'night' | 'paper';
  digits: string;
  tools: string;
  disabled: string;
  reply: string;
  /** Colour of the note above the panel, which is directly on the screen's background. */
  readonly note: string;
  /** Position of the first key in a paper's keypad, and the keypad's width. */
  place?: readonly [x: number, y: number, width: number];
}

const paper: Look = {
  skin: 'paper',
  digits: color.ink,
  tools: color.ink,
  disabled: color.disabledText,
  reply: color.ink,
  note: color.ink,
};

const looks: Record<Theme, Look> = {
  night: {
    skin: 'night',
    digits: night.text,
    tools: night.text,
    disabled: night.disabledText,
    reply: night.text,
    get note() {
      return $_color.textColor;
    },
  },
  paper,
  /** The app "quarn" has light keys on a dark background. */
  plum: {
    ...paper,
    digits: '#7a3563',
    get note() {
      return $_color.textColor;
    },
    place: [43, 320, 795],
  },
};

/** For each key: the part of its field name, its text, and the kind of picture behind it. */
const keyKinds = {
  dot: ['Dot', '.', ''],
  minus: ['Minus', '-', ''],
  /** The same key, under the name that the game keypad uses. */
  negative: ['Negative', '-', ''],
  clear: ['Clear', '清空', '-tool'],
  del: ['Del', '删除', '-tool'],
  /** Repeats the question. Types nothing. */
  again: ['Again', '重看', '-tool'],
  ok: ['Ok', '确定', '-ok'],
} as const;

export interface KeyGrid {
  /** Rows of keys: "1", "dot", "ok" and so on. A key that is named twice covers both places. */
  rows: readonly string[];
  /** Position of the first key's upper left corner. */
  x: number;
  y: number;
  /**
   * Size of the keys, and the distance from one to the next. A pair is width and height, for keys that aren't square.
   */
  size: number | readonly [number, number];
  pitch: number | readonly [number, number];
  theme?: Theme;
}

/** Creates keys in a grid. They are positioned by their centres. */
export function keyGrid({ rows, x, y, size, pitch, theme = 'night' }: KeyGrid): Tree[] {
  const [wide, high] = typeof size === 'number' ? [size, size] : size;
  const [pitchX, pitchY] = typeof pitch === 'number' ? [pitch, pitch] : pitch;
  const places = new Map<string, { left: number; top: number; right: number; bottom: number }>();
  rows.forEach((row, top) =>
    row.split(' ').forEach((key, left) => {
      const place = places.get(key) ?? { left, top, right: left, bottom: top };
      places.set(key, { ...place, right: Math.max(left, place.right), bottom: Math.max(top, place.bottom) });
    }),
  );
  const look = looks[theme];
  return [...places].map(([key, { left, top, right, bottom }]): Tree => {
    const [name, label, kind] = keyKinds[key as keyof typeof keyKinds] ?? [key, key, ''];
    const text = { '': look.digits, '-tool': look.tools, '-ok': color.ink }[kind];
    return {
      type: 'Button',
      props: {
        var: `keyboardBtn${name}Node`,
        name: `keyboardBtn${name}Node`,
        anchorX: 0.5,
        anchorY: 0.5,
        x: x + ((left + right) * pitchX + wide) / 2,
        y: y + ((top + bottom) * pitchY + high) / 2,
        width: wide + (right - left) * pitchX,
        height: high + (bottom - top) * pitchY,
        skin: `common/key-${look.skin}${kind}-normal` as Picture,
        label,
        labelFont: kind ? 'title' : 'tvhand',
        labelSize: kind ? 52 : type.size.key,
        labelColors: [text, text, text, look.disabled].join(),
        labelPadding: kind ? '0,8,0,8' : '0',
        // Selects the translation "Enter" instead of "Confirm".
        ...(kind === '-ok' && { data: { TEP: 2 } }),
      },
    };
  });
}

interface Area {
  x: number;
  y: number;
  width: number;
  height: number;
}

/** Free pixels at both ends of the answer. */
export const REPLY_MARGIN = 40;
/** Smallest font size of an answer. If it still doesn't fit, the field shows the part that is being typed. */
export const REPLY_LEAST = 44;

/**
 * Creates the field that shows the answer. The pupil can't edit it directly, so the phone's own keyboard never opens.
 */
export const replyField = (area: Area, fontSize: number, theme: Theme = 'night'): Tree => ({
  type: 'Input',
  props: {
    ...area,
    var: 'keyboardReplyNode',
    name: 'keyboardReplyNode',
    skin: `common/field-${looks[theme].skin}`,
    editable: false,
    fontSize,
    color: looks[theme].reply,
    padding: `0,${REPLY_MARGIN},0,${REPLY_MARGIN}`,
  },
});

export interface KeypadSettings {
  /** `sign` has a key for the sign, and 确定 is two rows high. `plain` has no sign, and 删除 is two rows high. */
  keys?: 'sign' | 'plain';
  place?: 'left' | 'center' | 'right';
  theme?: Theme;
  /** Whether there is a line above the reply for answers that are rounded. It is hidden at first. */
  note?: boolean;
}

const KEY_ROWS = {
  sign: ['1 2 3 clear', '4 5 6 del', '7 8 9 ok', '0 dot minus ok'],
  plain: ['1 2 3 clear', '4 5 6 del', '7 8 9 del', '0 dot ok ok'],
};

/** Creates the keypad of papers and contests: `keyboardNode` with its keys, its reply field and its background. */
export function keypad({ keys = 'sign', place = 'right', theme = 'night', note = true }: KeypadSettings = {}): Tree {
  const [x, y, width] = looks[theme].place ?? [20, 340, 748];
  const reply = { x, y: y - 160, width: 710, height: 145 };
  const panel = { x: x - 16, y: y - 176, width: 742, height: 906 };
  const edge = { left: { left: 0 }, center: { centerX: 0 }, right: { right: 0 } }[place];
  return {
    type: 'Box',
    props: { var: 'keyboardNode', name: 'keyboardNode', width, height: 1080, ...edge },
    child: [
      {
        type: 'Image',
        props: {
          var: 'keyboardBg',
          name: 'keyboardBg',
          skin: `common/panel-${looks[theme].skin}`,
          ...panel,
          mouseEnabled: true,
        },
      },
      replyField(reply, 60, theme),
      ...(note
        ? [noteLine('keepDecimalsNode', '(答案保留两位小数)', { ...panel, y: panel.y - 60, height: 50 }, theme)]
        : []),
      ...keyGrid({
        rows: KEY_ROWS[keys],
        x,
        y,
        size: 170,
        pitch: 180,
        theme,
      }),
    ],
  };
}

const noteLine = (name: string, text: string, area: Area, theme: Theme): Tree => ({
  type: 'Label',
  props: {
    ...area,
    var: name,
    name,
    text,
    fontSize: 46,
    get color() {
      return looks[theme].note;
    },
    align: 'center',
    valign: 'middle',
    visible: false,
  },
});

/** Creates the keypad of the pages with calculations, practice and level tests. */
export function gameKeypad({ sign = true, theme = 'night' }: { sign?: boolean; theme?: Theme } = {}): Tree {
  const grid = keyGrid({
    rows: ['1 2 3 clear', '4 5 6 del', '7 8 9 del', sign ? '0 dot negative ok' : '0 dot ok ok'],
    x: 34,
    y: 332,
    size: 162,
    pitch: 180,
    theme,
  });
  return {
    type: 'Box',
    props: { width: 768, height: 1080 },
    child: [
      {
        type: 'Box',
        props: { var: 'keyboardNode', name: 'keyboardNode', width: 768, height: 1080 },
        child: [
          {
            type: 'Image',
            props: {
              var: 'keyboardBg',
              name: 'keyboardBg',
              skin: `common/panel-${looks[theme].skin}`,
              x: 21,
              y: 133,
              width: 730,
              height: 924,
              mouseEnabled: true,
            },
          },
          noteLine('tipLabel', '要求保留两位小数，以下四舍五入', { x: 27, y: 78, width: 719, height: 55 }, theme),
          replyField({ x: 37, y: 154, width: 698, height: 160 }, type.size.answer, theme),
          ...grid,
        ],
      },
    ],
  };
}

/** Smallest width of a column of keys with words. */
const WORDY = 150;
const ARRANGED = {
  wide: ['1 2 3 4 5 dot clear ok', '6 7 8 9 0 minus del ok'],
  high: ['1 2 3 clear', '4 5 6 del', '7 8 9 ok', '0 dot minus ok'],
};
/** Share of a key's width that a word may take. */
const WORD = 0.84;

/** Places the keys, the reply and the background of a keypad in a part of the screen. */
export function arrangeKeys(
  panel: Node,
  { x, y, width, height }: Area,
  { theme, reply = 92 }: { theme: Theme; reply?: number },
): void {
  const rim = 20;
  const gap = 14;
  const rows = width > height ? ARRANGED.wide : ARRANGED.high;
  const columns = rows[0]!.split(' ').length;
  /** Number of columns at the end that contain words. */
  const wordy = rows === ARRANGED.wide ? 2 : 1;
  // The note about the answer has a line of its own.
  const note = panel.child('keepDecimalsNode');
  const start = rim + (note?.visible ? 44 : 0);
  const top = start + reply + gap;
  const pitch = [(width - 2 * rim + gap) / columns, (height - top - rim + gap) / rows.length] as const;
  const size = [pitch[0] - gap, pitch[1] - gap] as const;
  panel.set({ left: undefined, right: undefined, top: undefined, x, y, width, height, scale: 1 });
  panel.child('keyboardBg')?.set({ x: 0, y: 0, width, height });
  panel.child('keyboardReplyNode')?.set({ x: rim, y: start, width: width - 2 * rim, height: reply });
  note?.set({ x: rim, y: rim - 10, width: width - 2 * rim });
  const grid: KeyGrid = { rows, x: rim, y: top, size, pitch, theme };
  // If keys are narrow, those with digits leave more room for the words in the last columns.
  const digits = columns - wordy;
  const more = Math.max(0, WORDY - pitch[0]);
  const startOf = (column: number) =>
    rim + column * pitch[0] + more * (column > digits ? column - columns : (-wordy * column) / digits);
  for (const { props } of keyGrid(grid)) {
    const place = props as Button;
    const { name, y, height, labelSize } = place;
    const key = panel.child<Button>(name) ?? panel.child<Button>(name.replace('Minus', 'Negative'));
    if (!key) continue;
    const first = Math.round((place.x - place.width / 2 - rim) / pitch[0]);
    const x = startOf(first);
    const width = startOf(first + Math.round((place.width + gap) / pitch[0])) - gap - x;
    key.set({ x: x + width / 2, y, width, height });
    if (key.labelFont === 'title') fontSizeChangeByBitAuto2(key, String(key.label), labelSize, WORD * width);
  }
}

const keyNames: Record<string, KeyName> = {
  Dot: '.',
  Negative: 'minus',
  Minus: 'minus',
  Del: 'del',
  Clear: 'clear',
  Ok: 'ok',
};

/** Smallest font size of words on keys, before a narrow screen makes everything smaller. */
const WORDS = 47;

/** Widens the last column for long words. The digits get less room. */
export function makeRoomForWords(panel: Node): void {
  const keys = panel.children.filter(
    (node): node is Button => node instanceof Button && /^keyboardBtn/.test(node.name),
  );
  const sides = (key: Button) => [key.x - key.width / 2, key.x + key.width / 2] as const;
  const column = Math.max(...keys.map((key) => sides(key)[0]));
  const words = keys.filter((key) => key.labelFont === 'title' && sides(key)[0] === column);
  const needs = words.map(({ label, data, labelFont, width }) => {
    const { TEP } = data as { TEP?: number };
    const lines = t(String(label), { TEP }).split(' ');
    return (
      Math.max(...lines.map((text) => measureText(text, { font: labelFont, fontSize: WORDS }).width)) / 0.88 - width
    );
  });
  const more = Math.ceil(Math.max(0, ...needs));
  if (!more) return;
  const [first, last] = [Math.min(...keys.map((key) => sides(key)[0])), Math.max(...keys.map((key) => sides(key)[1]))];
  const move = (x: number) =>
    x < column
      ? first + ((x - first) * (column - more - first)) / (column - first)
      : last - ((last - x) * (last - column + more)) / (last - column);
  for (const key of keys) {
    const [left, right] = sides(key).map(move) as [number, number];
    key.set({ x: (left + right) / 2, width: right - left });
  }
}

function keyOf(node: Node): KeyName | undefined {
  const name = /^keyboardBtn(.+)Node$/.exec(node.name)?.[1];
  return name && name !== 'Again' ? (keyNames[name] ?? (name as KeyName)) : undefined;
}

/**
 * Calls the owner's method with the name of each key that is pressed, on the screen or on a computer's keyboard. Two
 * fingers always count as two keys, however quickly one follows the other.
 */
export function bindKeys<O extends object>(panel: Node, owner: O, method: (this: O, key: KeyName) => void): void {
  for (const node of panel.children) {
    const key = keyOf(node);
    if (key) node.on('press', stage, stage.completeTaps).on('press', owner, method, key);
  }
  typeOn(panel);
  // Disabled keys emit no events, but children who correct their answer press them, too.
  stage.on('press', panel, ({ target }) => {
    const key = target?.parent === panel && target.swallowsTouches && keyOf(target);
    if (key) corrections.takes(key, true);
  });
}
