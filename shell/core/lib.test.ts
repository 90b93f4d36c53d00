/*
 * Checks the formatting helpers in Chinese, then translated messages and dates after a switch of
 * language. The language is shared module state, so a test that changes it switches back to `CN`
 * at its end. Otherwise later expectations in Chinese would fail.
 */
import { expect, test, vi } from 'vitest';

vi.stubGlobal('window', {});
const { getDateLang } = await import('./dates');
const { formatDuration, scoreToDan, utf8Encode, versionLess } = await import('./lib');
const { switchLanguage, translateError } = await import('./texts');
const { templateDescription } = await import('./templateDescription');

test.each([
  ['1.9.2', '1.10', true],
  ['1.10', '1.9.2', false],
  ['2.0', '2', false],
  ['2', '2.0.1', true],
])('version %s is older than %s: %s', (first, second, older) => expect(versionLess(first, second)).toBe(older));

test('durations, grades, UTF-8 bytes and descriptions of templates are formatted for the screens', () => {
  expect([3605, 65, 5].map(formatDuration)).toEqual(['01时00分05秒', '01分05秒', '05秒']);
  // 1999 falls just short of 2000 and gets the row for 1400, grade 3. 699 is below the lowest row.
  expect([16_000, 1999, 699].map(scoreToDan)).toEqual([
    { msgText: '十段', level: 10 },
    { msgText: '三段', level: 3 },
    undefined,
  ]);
  // Covers two and three bytes per character, and a CRLF that becomes a single line feed.
  expect(utf8Encode('é\r\n珠')).toBe('\xc3\xa9\n\xe7\x8f\xa0');
  expect(templateDescription({ place1: [3], place2: [2], type: 'plus' })).toBe('1位3笔+2位2笔，连加，');
  expect(templateDescription({ type: 'minus' }, { t: 2.504, tn: 0.626 })).toBe('加减，2.5秒(0.63秒/字)');
});

test.each([
  ['请填写标题', 'Please write a title'],
  ['第3题', 'Question 3'],
  ['全部做完，答对70%以上，就可以打卡啦！', 'All done and at least 70% right? Get the stamp!'],
  ['老师还没有出题', '老师还没有出题'],
])('the server’s message %s is translated into English as %s', async (text, english) => {
  vi.stubGlobal('document', { documentElement: {} });
  await switchLanguage('EN');
  expect(await translateError(text)).toBe(english);
  await switchLanguage('CN');
});

test('Russian dates keep their zeros, because 3.5 would be a number', async () => {
  vi.stubGlobal('document', { documentElement: {} });
  // The first date is built from the current year, because the year is left out only then.
  const dates = [`${new Date().getFullYear()}-05-03 18:00:00`, '2024-05-03'];
  expect(dates.map(getDateLang)).toEqual(['5月3日', '2024年5月3日']);
  await switchLanguage('RUS');
  expect(dates.map(getDateLang)).toEqual(['03.05', '03.05.2024']);
  await switchLanguage('CN');
});
