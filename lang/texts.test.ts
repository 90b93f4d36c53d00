import { expect, test } from 'vitest';
import { pages, tiles } from '../game/pages';
import { langCodes, type LangCode } from '../protocol/languages';
import { findTexts } from '../tools/texts';
import { allRows } from './index';

/** All characters of the Shift JIS encoding. Simplified Chinese ones aren't among them. */
const japanese = new Set(
  Array.from({ length: 0x7d }, (_, row) => (row < 0x1f ? 0x81 + row : 0xc1 + row)).flatMap((lead) => {
    const codes = Array.from({ length: 0xbd }, (_, i) => [lead, 0x40 + i]).flat();
    return [...new TextDecoder('shift_jis').decode(new Uint8Array(codes))];
  }),
);
const HAN = /\p{Script=Han}/gu;
const placeholders = (text: string) => (text.match(/【-.*?-】|<[^>]*>/g) ?? []).sort().join(' ');

test('each text is translated into all languages, with the same placeholders and without Chinese characters', () => {
  const faults = allRows.flatMap(({ area, key, texts }) => {
    const fault = (text: string) => `lang/${area}.ts "${key}": ${text}`;
    const own: string[] = [];
    if (key !== key.trim()) own.push(fault('blanks around the key, so it is never found'));
    for (const [code, text] of Object.entries(texts)) {
      if (!text?.trim()) own.push(fault(`no translation for ${code}`));
      else if (placeholders(text) !== placeholders(key))
        own.push(fault(`different placeholders in ${code}: "${text}"`));
      const left = code === 'CN' ? [] : (text?.match(HAN) ?? []).filter((sign) => code !== 'JA' || !japanese.has(sign));
      if (left.length) own.push(fault(`Chinese in ${code}: "${text}" (${left.join('')})`));
    }
    return own;
  });
  expect(faults).toEqual([]);
});

test.each(langCodes)('no two tiles have the same name in %s', (code) => {
  const names = tiles.map(({ title }) => allRows.find(({ key }) => key === title)?.texts[code] ?? title);
  expect(names.filter((name, i) => names.indexOf(name) !== i)).toEqual([]);
});

/** Words that were translated in different ways, with the translation that the app uses now. */
const WORDS: readonly [LangCode, RegExp, string][] = [
  // These characters would come from the Chinese font and be too wide.
  ...(['EN', 'KOR', 'RUS'] as const).map((code): [LangCode, RegExp, string] => [code, /[‘’“”…]/, `' " ...`]),
  ['EN', /rhyme|heard (flash )?sum|matrix|check(ed)?[ -]in/i, 'formula, spoken, number square, stamp'],
  ['KOR', /계정|관리자|니다|매트릭스|출석|승강기/, '아이디, 선생님, …요, 숫자판, 도장, 엘리베이터'],
  ['RUS', /задач|вопрос|\p{L}[йи]те(?!\p{L})/iu, 'пример, ты'],
  ['RUS', /счёт(ы|ах)(?!\p{L})|матриц|отмет(ок|к|ит)/iu, 'абакус, квадрат чисел, штамп'],
  // Curly quotes would come from the Chinese font and be too wide.
  ['EN', /[‘’“”]/, 'straight quotes'],
  ['KOR', /[‘’“”]/, 'straight quotes'],
  ['JA', /玉|桁|割[らる]|割り切|足し|足す|口訣/, '珠, けた, わる, たす, きまり'],
];

/** Texts that are exceptions, because their wording is fixed. */
const GIVEN = ['确定', '第【-x1-】题', '写答案', '确认退出？', '找呀找呀找朋友，数字朋友们都走散了，快来帮帮它们吧!'];

test('translations use the same word for the same thing', () => {
  const faults = allRows.flatMap(({ area, key, texts }) =>
    WORDS.filter(() => !GIVEN.includes(key))
      .filter(([code, other]) => other.test(texts[code]))
      .map(([code, , word]) => `lang/${area}.ts "${key}": use ${word} in "${texts[code]}"`),
  );
  expect(faults).toEqual([]);
});

/** Kanji that Japanese schools teach in the first two years, and the character for a bead. */
const KANJI = new Set(
  '珠一右雨円王音下火花貝学気九休玉金空月犬見五口校左三山子四糸字耳七車手十出女小上森人水正生青夕石赤千川先早草足村大男竹中虫町天田土二日入年白八百文木本名目立力林六引羽雲園遠何科夏家歌画回会海絵外角楽活間丸岩顔汽記帰弓牛魚京強教近兄形計元言原戸古午後語工公広交光考行高黄合谷国黒今才細作算止市矢姉思紙寺自時室社弱首秋週春書少場色食心新親図数西声星晴切雪船線前組走多太体台地池知茶昼長鳥朝直通弟店点電刀冬当東答頭同道読内南肉馬売買麦半番父風分聞米歩母方北毎妹万明鳴毛門夜野友用曜来里理話',
);
/** Texts for parents and teachers: descriptions of games, agreements, and starting or ending a contest. */
const FOR_ADULTS =
  /训练|锻炼|培养|在于|认识|启发|右脑|环保意识|组成整体|同意|协议|隐私|要结束这场比赛|^结束比赛$|^让他们比完$|^同学们到齐了/;

test('Japanese texts only use kanji that children can read', () => {
  const faults = allRows
    // A number of seconds is written as on clocks, because the kana don't fit into steppers.
    .filter(({ key }) => !FOR_ADULTS.test(key) && !GIVEN.includes(key) && key !== '【-x1-】秒')
    .map(({ area, key, texts }) => ({ at: `lang/${area}.ts "${key}"`, hard: texts.JA.match(HAN) ?? [] }))
    .filter(({ hard }) => hard.some((sign) => !KANJI.has(sign)))
    .map(({ at, hard }) => `${at}: write in kana ${hard.filter((sign) => !KANJI.has(sign)).join('')}`);
  expect(faults).toEqual([]);
});

test('no text is translated twice', () => {
  const areas = new Map<string, string>();
  const faults = allRows.flatMap(({ area, key, set }) => {
    const earlier = areas.get(set + key);
    areas.set(set + key, area);
    return earlier ? [`"${key}" is in lang/${earlier}.ts and in lang/${area}.ts`] : [];
  });
  expect(faults).toEqual([]);
});

test('every Chinese text in the code has a row in `lang/`', () => {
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
    // This text is composed at run time, so the whole text must be in the table.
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
        ? `${at}: "${text.replaceAll('\0', '…')}" is composed of parts: use one text with 【-x1-】 and add a row for it`
        : `${at}: "${text}" has no row in lang/. If pupils don't see it, mark it "// not translated"`,
    );
  expect(faults).toEqual([]);
});
