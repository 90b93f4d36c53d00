/*
 * Pins down the exact words that numbers and signs turn into for each language, and the choice of
 * the language itself. The tables pass a text through inWords or languageOf and compare the whole
 * result, so a changed space or sound also fails.
 */
import { expect, test } from 'vitest';
import { inWords, languageOf } from './words';

// In 300005000 the middle group 0000 gets no unit, but its zeros leave a gap, so a single 零 comes
// before 五千.
test.each([
  ['44', '四十四'],
  ['-77', '减七十七'],
  ['1234.5', '一千二百三十四点五'],
  ['10', '十'],
  ['112', '一百一十二'],
  ['1004', '一千零四'],
  ['0.05', '零点零五'],
  ['120000', '十二万'],
  ['100012', '十万零一十二'],
  ['10010000', '一千零一万'],
  ['105000', '十万五千'],
  ['300005000', '三亿零五千'],
  ['300000000', '三亿'],
  ['1000200030004', '一万零二亿零三万零四'],
  ['1000000000000', '一万亿'],
  ['*3', '乘三'],
  ['/56', '除以五十六'],
  ['第12题', '第十二题'],
  ['007', '零零七'],
])('%s is read as %s', (text, words) => expect(inWords(text, 'CN')).toBe(words));

test('listening options change how numbers are read', () => {
  expect(inWords('12', 'CN', { read10: 'T' })).toBe('一十二');
  expect(inWords('-120.5', 'CN', { notUnit: 'T' })).toBe('减一二零点五');
  expect(inWords('-12.5', 'EN', { notUnit: 'T' })).toBe('minus 1 2 point 5');
  // Russian has no digit words here, so the digits stay as they are, with spaces between them.
  expect(inWords('0.05', 'RUS', { notUnit: 'T' })).toBe('0 запятая 0 5');
});

// In /5121034 the thousands are 121, which end in a single one, so the number is split around
// "одну тысячу". In *11000 they end in 11, and the digits stay whole.
test.each([
  ['JA', '-13600', 'ひく いちまん さんぜんろっぴゃく'],
  ['JA', '800.5', 'はっぴゃく てん ご'],
  ['JA', '1.5', 'いってん ご'],
  ['JA', '18.8', 'じゅうはってん はち'],
  ['JA', '10.5', 'じゅってん ご'],
  ['KOR', '11234.05', '만 천이백삼십사 점 영오'],
  ['KOR', '*44', '곱하기 사십사'],
  ['JA', '10000000', 'いっせんまん'],
  ['JA', '第12問', '第十二問'],
  ['KOR', '100010000', '일억 일만'],
  ['RUS', '+2000', 'плюс 2000'],
  ['RUS', '21.25', '20 одна целая 25 сотых'],
  ['RUS', '-111.001', 'минус 111 целых одна тысячная'],
  ['RUS', '0.5', '0 целых 5 десятых'],
  ['RUS', '/2.1', 'разделить на две целых одну десятую'],
  ['RUS', '*1.05', 'умножить на одну целою 5 сотых'],
  ['RUS', '*1000', 'умножить на одну тысячу'],
  ['RUS', '/5121034', 'разделить на 5000000 120 одну тысячу 34'],
  ['RUS', '*11000', 'умножить на 11000'],
  ['RUS', '-1000', 'минус 1000'],
  ['EN', '-77', 'minus seventy seven'],
  ['EN', '1984', 'one thousand nine hundred and eighty four'],
  ['EN', '1200005', 'one million two hundred thousand and five'],
  ['EN', '*30.05', 'times thirty point 0 5'],
  ['EN', 'Question 13', 'Question thirteen'],
] as const)('in %s, %s is read as %s', (lang, text, words) => expect(inWords(text, lang)).toBe(words));

// Kana is looked for before Chinese characters, so 答えを書いて is Japanese even for a pupil with CN.
test.each([
  ['44', 'KOR', 'KOR'],
  ['等于', 'EN', 'CN'],
  ['等号', 'JA', 'JA'],
  ['答えを書いて', 'CN', 'JA'],
  ['Равно', 'CN', 'RUS'],
  ['equals 5', 'CN', 'EN'],
] as const)('%s for a pupil with %s is read in %s', (text, own, lang) => expect(languageOf(text, own)).toBe(lang));
