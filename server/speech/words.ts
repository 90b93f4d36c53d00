// not translated: words that are spoken
import type { Switches } from '../../protocol/listening';
import { languages, type LangCode } from '../../protocol/languages';

type HowToRead = Partial<Pick<Switches, 'read10' | 'notUnit'>>;

/** Words for the signs, and for the point of a decimal. */
const signs: Record<LangCode, Record<string, string>> = {
  CN: { '+': '加', '-': '减', '*': '乘', '/': '除以', '=': '等于', '.': '点' },
  EN: { '+': 'plus', '-': 'minus', '*': 'times', '/': 'divided by', '=': 'equals', '.': 'point' },
  KOR: { '+': '더하기', '-': '빼기', '*': '곱하기', '/': '나누기', '=': '는', '.': '점' },
  RUS: { '+': 'плюс', '-': 'минус', '*': 'умножить на', '/': 'разделить на', '=': 'равно', '.': 'запятая' },
  JA: { '+': 'たす', '-': 'ひく', '*': 'かける', '/': 'わる', '=': 'わ', '.': 'てん' },
};
const sameSigns: Record<string, string> = { '−': '-', '×': '*', '÷': '/' };

/**
 * Number words of a language that counts in groups of four digits. The speech engine misreads its large numbers and
 * decimals.
 */
interface Counting {
  digits: string;
  /** Returns the word for tens, hundreds or thousands. */
  place: (digit: number, power: 1 | 2 | 3) => string;
  groups: readonly string[];
  /** Changes sounds where words meet. */
  join?: (words: string) => string;
}

const word = ({ digits }: Pick<Counting, 'digits'>, digit: number) => digits.split(' ')[digit]!;

const chinese: Counting = {
  digits: '零 一 二 三 四 五 六 七 八 九',
  place: (digit, power) => word(chinese, digit) + '十百千'[power - 1],
  groups: ['', '万', '亿', '万亿'],
};
const korean: Counting = {
  digits: '영 일 이 삼 사 오 육 칠 팔 구',
  place: (digit, power) => (digit === 1 ? '' : word(korean, digit)) + '십백천'[power - 1],
  groups: ['', '만', '억', '조'],
};
const japaneseHundreds =
  'ひゃく にひゃく さんびゃく よんひゃく ごひゃく ろっぴゃく ななひゃく はっぴゃく きゅうひゃく'.split(' ');
const japaneseThousands = 'せん にせん さんぜん よんせん ごせん ろくせん ななせん はっせん きゅうせん'.split(' ');
const japanese: Counting = {
  digits: 'れい いち に さん よん ご ろく なな はち きゅう',
  place: (digit, power) =>
    power === 1
      ? (digit === 1 ? '' : word(japanese, digit)) + 'じゅう'
      : (power === 2 ? japaneseHundreds : japaneseThousands)[digit - 1]!,
  groups: ['', 'まん', 'おく', 'ちょう'],
  join: (words) =>
    words
      .replace(/(?<!\S)せん(?=まん|おく|ちょう)/, 'いっせん')
      .replace(/(いち|はち|じゅう)(?=ちょう| てん)/, (found) => ({ いち: 'いっ', はち: 'はっ' })[found] ?? 'じゅっ')
      .replace('っ てん', 'ってん'),
};
/** Beside other kanji, the dictionary only reads numbers in kanji: 第八問, not 第はち問. */
const kanji: Counting = {
  digits: chinese.digits,
  place: (digit, power) => (digit === 1 ? '' : word(kanji, digit)) + '十百千'[power - 1],
  groups: ['', '万', '億', '兆'],
};
const countings: Partial<Record<LangCode, Counting>> = { CN: chinese, KOR: korean, JA: japanese };

function whole(text: string, counting: Counting, { read10 }: HowToRead): string {
  const isChinese = counting === chinese;
  let words = '';
  let gap = false;
  for (let index = 0; index < text.length; index++) {
    const digit = Number(text[index]);
    const left = text.length - 1 - index;
    const power = left % 4;
    if (!digit) gap = true;
    else {
      if (gap && words && isChinese) words += '零';
      gap = false;
      // 12 alone is 十二, but 112 is 一百一十二.
      if (isChinese && !words && digit === 1 && power === 1 && read10 !== 'T') words += '十';
      else words += power ? counting.place(digit, power as 1 | 2 | 3) : word(counting, digit);
    }
    const group = text.slice(Math.max(0, index - 3 + power), index + 1);
    if (left && power === 0 && Number(group)) {
      const unit = counting.groups[left / 4]!;
      // Zeros at the end of a group are silent: 105000 is 十万五千.
      gap = false;
      // 10000 is 만, not 일만.
      if (unit === '만' && words === '일') words = '';
      // In 1 0000 0000 0000 the unit is only 万 if the next group isn't empty, because that group says 亿 itself.
      words += unit === '万亿' && Number(text.slice(index + 1, index + 5)) ? '万' : unit;
      if (!isChinese) words += ' ';
    }
  }
  return (counting.join?.(words) ?? words).trim();
}

const englishNumbers = (
  'zero one two three four five six seven eight nine ten eleven twelve thirteen fourteen fifteen sixteen seventeen ' +
  'eighteen nineteen'
).split(' ');
const englishTens = 'twenty thirty forty fifty sixty seventy eighty ninety'.split(' ');
const englishGroups = ['', ' thousand', ' million', ' billion', ' trillion', ' quadrillion'];

/** Writes a number in English words, because the engine would read 1984 as a year. */
function english(text: string): string {
  const words: string[] = [];
  const groups = text
    .replace(/\B(?=(\d{3})+$)/g, ' ')
    .split(' ')
    .map(Number);
  groups.forEach((group, i) => {
    if (!group) return;
    const below = group % 100;
    if (group > 99) words.push(`${englishNumbers[Math.floor(group / 100)]} hundred`);
    // 1005 is "one thousand and five".
    if (below && (group > 99 || (i && i === groups.length - 1))) words.push('and');
    if (below > 19) words.push(englishTens[Math.floor(below / 10) - 2]!);
    const one = below > 19 ? below % 10 : below;
    if (one) words.push(englishNumbers[one]!);
    words[words.length - 1] += englishGroups[groups.length - 1 - i]!;
  });
  return words.join(' ');
}

/**
 * Writes a number that follows "multiply by" or "divide by". There 21000 is "двадцать одну тысячу", but the engine
 * would say "одна тысяча".
 */
function russianOperand(digits: string): string {
  const thousands = digits.slice(-6, -3);
  if (!/(^|[^1])1$/.test(thousands)) return digits;
  const parts = [`${digits.slice(0, -6)}000000`, `${thousands.slice(0, -1)}0`, 'одну тысячу', digits.slice(-3)];
  return parts
    .map((part) => part.replace(/^0+/, ''))
    .filter(Boolean)
    .join(' ');
}

const russianParts = ['десят', 'сот', 'тысячн', 'десятитысячн', 'стотысячн', 'миллионн'];

/**
 * Writes a decimal in Russian words: 21.5 is "двадцать одна целая пять десятых". `accusative`: the form after "multiply
 * by" and "divide by".
 */
function russianDecimal(integer: string, decimals: string, accusative: boolean): string {
  const count = (digits: string, part: string) => {
    const [, tens = '', one] = /^0*(\d*?)((?<!1)[12])?$/.exec(digits)!;
    const larger = tens && one ? `${tens}0` : tens;
    const spoken = accusative ? russianOperand(larger) : larger;
    const number = one ? `${spoken && `${spoken} `}${one === '1' ? 'одна' : 'две'}` : spoken || '0';
    return `${number} ${part}${one === '1' ? 'ая' : 'ых'}`;
  };
  const words = `${count(integer, 'цел')} ${count(decimals, russianParts[decimals.length - 1]!)}`;
  if (!accusative) return words;
  // The engine reads "целую" as "I kiss". "целою" sounds like the right word.
  return words
    .replaceAll('одна', 'одну')
    .replaceAll('целая', 'целою')
    .replaceAll(/ая(?!\S)/g, 'ую');
}

/** Returns a number as an arithmetic teacher reads it out. */
function number(text: string, sign: string, lang: LangCode, how: HowToRead, inText = false): string {
  const counting = inText ? kanji : countings[lang];
  const [integer = '', decimals] = text.split('.');
  const places = decimals?.length ?? 0;
  const spelled = how.notUnit === 'T' || integer.length > 16 || places > russianParts.length || /^0\d/.test(integer);
  const space = lang === 'CN' ? '' : ' ';
  const spell = (digits: string) =>
    [...digits].map((digit) => (counting ? word(counting, Number(digit)) : digit)).join(lang === 'KOR' ? '' : space);
  if (lang === 'RUS' && !spelled) {
    const accusative = sign === '*' || sign === '/';
    if (decimals) return russianDecimal(integer, decimals, accusative);
    return accusative ? russianOperand(text) : text;
  }
  // The other voices can read the numbers of their language.
  const read = (digits: string) => (counting ? whole(digits, counting, how) : lang === 'EN' ? english(digits) : digits);
  const start = spelled || !Number(integer) ? spell(integer) : read(integer);
  if (!decimals) return start;
  const words = [start, signs[lang]['.'], spell(decimals)].join(space);
  return counting?.join?.(words) ?? words;
}

/** Returns the text for the speech engine, with numbers and signs in words. */
export function inWords(text: string, lang: LangCode, how: HowToRead = {}): string {
  const space = lang === 'CN' ? '' : ' ';
  const inText = lang === 'JA' && /\p{Script=Han}/u.test(text);
  return text
    .replaceAll(/[−×÷]/g, (sign) => sameSigns[sign]!)
    .replaceAll(/(?:([+*/=-])\s*)?(\d+(?:\.\d+)?)|=/g, (found, sign = '', digits?: string) =>
      digits ? (sign ? signs[lang][sign]! + space : '') + number(digits, sign, lang, how, inText) : signs[lang][found]!,
    )
    .trim();
}

const isLatin = (lang: LangCode) => new Intl.Locale(languages[lang].html).maximize().script === 'Latn';

/**
 * Returns the language of a text, judged by its letters. Chinese characters alone may also be Japanese, and digits
 * alone belong to any language.
 */
export function languageOf(text: string, own: LangCode): LangCode {
  if (/\p{Script=Hangul}/u.test(text)) return 'KOR';
  if (/[\p{Script=Hiragana}\p{Script=Katakana}]/u.test(text)) return 'JA';
  if (/\p{Script=Cyrillic}/u.test(text)) return 'RUS';
  if (/\p{Script=Han}/u.test(text)) return own === 'JA' ? 'JA' : 'CN';
  return /\p{Script=Latin}/u.test(text) && !isLatin(own) ? 'EN' : own;
}
