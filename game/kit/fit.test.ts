/*
 * Checks how texts are split, translated and shrunk to fit their nodes, with plain objects in
 * place of real screen nodes. That works because the fitting code recognises a button by its
 * `labelSize` and a text by its `fontSize`. It changes these objects in place, so most tests
 * compare the object afterwards. The language is state shared by the whole module, and Chinese
 * makes many of the functions return early, so each test starts in English.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { setLangArr } from '../../lang/lookup';
import {
  countStrToBit,
  designOf,
  findCenterSpace,
  fontSizeChangeByBit,
  fontSizeChangeByBitAuto,
  imageLoadingChangeAll,
  quicklyAdaptfontSize,
  replaceTextAll,
  wordWrap,
  type FitOptions,
} from './fit';
import { setFontType } from './records';

const label = (text: string, fontSize = 40, width = 400) => ({ text, fontSize, font: 'title', width, height: 60 });
const button = (text: string) => ({ label: text, labelSize: 40, labelFont: 'title', width: 200, height: 80 });

beforeEach(() => setFontType('EN'));

// Two spaces equally far from the middle resolve to the left one: "ab c de" has its middle at 3
// and spaces at 2 and 4, so it splits at 2. Double spaces count separately, which gives index 3 in
// the third row.
test.each([
  ['ab c de', { index: 1, shortStr: 'ab', longStr: 'c de' }],
  ['aa bb cc', { index: 2, shortStr: 'cc', longStr: 'aa bb' }],
  [' one  two three four ', { index: 3, shortStr: 'one  two', longStr: 'three four' }],
  ['word', { index: 0, shortStr: 'wor', longStr: 'word' }],
])('a text is split at the space nearest to its middle: %j', (text, split) => {
  expect(findCenterSpace(text)).toEqual(split);
});

// At size 40, a width of 400 has room for 20 half-width characters.
test.each<[string, number, FitOptions, number, string?]>([
  ['short', 40, {}, 40],
  ['x'.repeat(40), 40, {}, 20],
  ['x'.repeat(40), 40, { min_size: 28 }, 28],
  ['十'.repeat(20), 40, { max_width: 200 }, 10],
  [
    'eight letters eight letters eight letters eight letters',
    40,
    { autoWarp: true, originFontSize: 40 },
    29,
    'eight letters eight letters\neight letters eight letters',
  ],
  [
    'eight letters eight letters eight letters eight letters',
    40,
    { autoWarp: true, originFontSize: 40, max_size_when_wrap: 22.5 },
    22,
    'eight letters eight letters\neight letters eight letters',
  ],
  ['already\n' + 'y'.repeat(40), 40, { autoWarp: true, originFontSize: 41 }, 20],
  ['x'.repeat(80), 40, { autoWarp: true, originFontSize: 40 }, 10],
])('%j with font size %i and options %j is fitted to size %i', (text, size, options, fitted, wrapped = text) => {
  // The long sentence has 55 units, so one line gets floor(800 / 55) = 14. That is below half of
  // 40, so a break is tried, and 27 units per line give 29. The row with 41 has a break already:
  // 20 is below 20.5, but the text must stay as it is.
  const node = label(text, size);
  expect(fontSizeChangeByBitAuto(node, text, size, options)).toBe(fitted);
  expect(node).toMatchObject({ text: wrapped, fontSize: fitted });
});

test('Japanese text is wrapped between words, and Chinese text stays unchanged', () => {
  setFontType('JA');
  for (const text of [
    'フラッシュ\n暗算',
    '最初の\n数のけた',
    'くり下がりの\nひき算',
    '城壁を\nまもれ',
    '読み上げ算',
    'たし算・\nひき算',
    '順番どおり:',
    'ぞうがもっていったら',
    'マトリックス',
  ]) {
    // By unit count, seven full-width characters get floor(200 / 14) = 14 here, less than half of
    // 40, so a break is tried.
    const node = label(text.replace('\n', ''), 40, 100);
    fontSizeChangeByBitAuto(node, node.text, 40, { autoWarp: true, originFontSize: 40 });
    expect(node.text).toBe(text);
  }
  // Some browsers don't know where a Japanese word ends.
  vi.stubGlobal('Intl', {});
  const whole = label('フラッシュ暗算', 40, 100);
  fontSizeChangeByBitAuto(whole, whole.text, 40, { autoWarp: true, originFontSize: 40 });
  expect(whole.text).toBe('フラッシュ暗算');
  vi.unstubAllGlobals();

  setFontType('CN');
  // If Chinese weren't skipped, `min_size` would raise the size to 50.
  const chinese = label('长长的一句话', 40, 10);
  expect(fontSizeChangeByBitAuto(chinese, chinese.text, 40, { min_size: 50 })).toBeUndefined();
  expect(chinese.fontSize).toBe(40);
});

test('the font size depends on the text length, with limits listed upwards or downwards', () => {
  const sizeAt = (units: number, ...steps: [number, number[], number[], { type: 'reverse' }?]) => {
    const node = label('');
    fontSizeChangeByBit(node, 'x'.repeat(units), ...steps);
    return node.fontSize;
  };
  // A limit counts as reached when the length equals it, so 10 gives 40, not 50.
  expect([9, 10, 19, 20].map((units) => sizeAt(units, 50, [10, 20], [40, 30]))).toEqual([50, 40, 40, 30]);
  // The constant tuples are readonly, so they are copied below for the mutable parameters.
  const falling = [24, [20, 10], [30, 40], { type: 'reverse' }] as const;
  expect(
    [21, 20, 11, 10].map((units) => sizeAt(units, falling[0], [...falling[1]], [...falling[2]], falling[3])),
  ).toEqual([24, 30, 30, 40]);
  expect(countStrToBit('あ字한aЖ')).toBe(8);
});

test('a line break is only added if the text has enough spaces', () => {
  const node = { ...label('one two three'), align: 'left' };
  // Two spaces can't provide a third, so the alignment and size must stay unchanged too.
  wordWrap(node, 3, 20, { align: 'center' });
  expect(node).toMatchObject({ text: 'one two three', align: 'left', fontSize: 40 });
  wordWrap(node, 2, 20, { align: 'center' });
  expect(node).toMatchObject({ text: 'one two\nthree', align: 'center', fontSize: 20 });
});

test('a screen is translated and fitted only once, and later texts start from the designed font size', () => {
  setLangArr([
    ['开始', { TEP1: { EN: 'Start the whole thing now' } }],
    ['好', { TEP1: { EN: 'OK' } }],
  ]);
  const [start, title] = [button('开始'), label('好')];
  const view = { children: [{ children: [start] }, title] };
  // The second call translates the stored Chinese original again, not the English result, so
  // nothing changes.
  replaceTextAll(view);
  replaceTextAll(view);
  expect([start.label, title.text]).toEqual(['Start the\nwhole thing now', 'OK']);
  expect(start.labelSize).toBeLessThan(40);
  expect(designOf(start)).toEqual({ originFontSize: 40, origin: '开始' });
  start.label = 'OK';
  quicklyAdaptfontSize(start);
  // Fitting starts from the designed 40, not from the reduced size, so a short text grows back.
  expect(start.labelSize).toBe(40);
});

test('pictures that contain text are replaced once by their translation, but not for Chinese', () => {
  const images = [{ skin: 'ui/go.png' }, { skin: 'ui/stop' }];
  setFontType('CN');
  imageLoadingChangeAll(images);
  setFontType('EN');
  // The second pass finds the `_EN` suffix and doesn't append another.
  for (let times = 0; times < 2; times++) imageLoadingChangeAll(images);
  expect(images).toEqual([{ skin: 'ui/go_EN.png' }, { skin: 'ui/stop_EN' }]);
});
