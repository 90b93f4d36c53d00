import { expect, test } from 'vitest';
import { pages, tiles } from '../game/pages';
import { langCodes, type LangCode } from '../protocol/languages';
import { findTexts } from '../tools/texts';
import { allRows } from './index';

/** All signs that Japanese print knows: simplified Chinese is not among them. */
const japanese = new Set(
  Array.from({ length: 0x7d }, (_, row) => (row < 0x1f ? 0x81 + row : 0xc1 + row)).flatMap((lead) => {
    const codes = Array.from({ length: 0xbd }, (_, i) => [lead, 0x40 + i]).flat();
    return [...new TextDecoder('shift_jis').decode(new Uint8Array(codes))];
  }),
);
const HAN = /\p{Script=Han}/gu;
const placeholders = (text: string) => (text.match(/【-.*?-】|<[^>]*>/g) ?? []).sort().join(' ');

test('every row has all languages, none of them Chinese, with the same placeholders', () => {
  const faults = allRows.flatMap(({ area, key, texts }) => {
    const fault = (text: string) => `lang/${area}.ts "${key}": ${text}`;
    const own: string[] = [];
    if (key !== key.trim()) own.push(fault('blanks around the key, so it is never found'));
    for (const [code, text] of Object.entries(texts)) {
      if (!text?.trim()) own.push(fault(`no ${code}`));
      else if (placeholders(text) !== placeholders(key)) own.push(fault(`other placeholders in ${code}: "${text}"`));
      const left = code === 'CN' ? [] : (text?.match(HAN) ?? []).filter((sign) => code !== 'JA' || !japanese.has(sign));
      if (left.length) own.push(fault(`Chinese in ${code}: "${text}" (${left.join('')})`));
    }
    return own;
  });
  expect(faults).toEqual([]);
});

test.each(langCodes)('no two tiles have one name in %s', (code) => {
  const names = tiles.map(({ title }) => allRows.find(({ key }) => key === title)?.texts[code] ?? title);
  expect(names.filter((name, i) => names.indexOf(name) !== i)).toEqual([]);
});

/** What has had several words in a language, and the one that the app keeps to. */
const WORDS: readonly [LangCode, RegExp, string][] = [
  // Sentences have these from the Chinese font, as wide as a whole sign.
  ...(['EN', 'KOR', 'RUS'] as const).map((code): [LangCode, RegExp, string] => [code, /[‘’“”…]/, `' " ...`]),
  ['EN', /rhyme|heard (flash )?sum/i, 'formula, spoken'],
  ['KOR', /계정|관리자|니다/, '아이디, 선생님, …요'],
  ['RUS', /задач|вопрос|\p{L}[йи]те(?!\p{L})/iu, 'пример, ты'],
  // Curly ones come from the Chinese fonts, as wide as a sign.
  ['EN', /[‘’“”]/, 'straight quotes'],
  ['KOR', /[‘’“”]/, 'straight quotes'],
  ['JA', /玉|桁|割[らる]|割り切|足し|足す|口訣|えらぶ/, '珠, けた, わる, たす, きまり, 選ぶ'],
];

/** These have always been said in other words. */
const GIVEN = ['第【-x1-】题', '写答案', '确认退出？', '找呀找呀找朋友，数字朋友们都走散了，快来帮帮它们吧!'];

test('one thing has one word', () => {
  const faults = allRows.flatMap(({ area, key, texts }) =>
    WORDS.filter(() => !GIVEN.includes(key))
      .filter(([code, other]) => other.test(texts[code]))
      .map(([code, , word]) => `lang/${area}.ts "${key}": say ${word} in "${texts[code]}"`),
  );
  expect(faults).toEqual([]);
});

test('no text is translated twice', () => {
  const areas = new Map<string, string>();
  const faults = allRows.flatMap(({ area, key, set }) => {
    const earlier = areas.get(set + key);
    areas.set(set + key, area);
    return earlier ? [`"${key}" stands in lang/${earlier}.ts and lang/${area}.ts`] : [];
  });
  expect(faults).toEqual([]);
});

test('every text in the code has a row', () => {
  const keys = new Set(allRows.map(({ key }) => key));
  const known = (text: string) => keys.has(text.trim()) || keys.has(text.replace(/\s/g, ''));
  const has = (text: string): boolean => {
    if (!text.includes('\0'))
      return (
        known(text) ||
        [',', '|', '、', '\n'].some(
          (sign) => text.includes(sign) && text.split(sign).every((part) => !part.match(HAN) || known(part)),
        )
      );
    // Put together at run time: the whole texts must be in the table.
    const pattern = new RegExp(
      `^${text
        .split('\0')
        .map((part) => part.replace(/[.*+?^${}()|[\]\\]/g, '\\$&'))
        .join('.+')}$`,
    );
    return [...keys].some((key) => pattern.test(key));
  };
  const development = pages.filter((page) => page.development);
  const faults = findTexts(['game', 'shell', 'protocol', 'server'], (file) =>
    development.some(({ path }) => file.startsWith(`game/${path}/`)),
  )
    .filter(({ text }) => !has(text) && !development.some(({ title }) => title === text))
    .map(({ at, text }) =>
      text.includes('\0')
        ? `${at}: "${text.replaceAll('\0', '…')}" is put together from parts; use one text with 【-x1-】 and a row for it`
        : `${at}: "${text}" has no row in lang/ (or isn't for pupils: mark it "// not translated")`,
    );
  expect(faults).toEqual([]);
});
