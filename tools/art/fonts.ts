// Reduces the fonts to the characters in the app's texts, and writes fonts.css. Each font is split into small files,
// and the browser only loads those whose characters a page shows.
import { readdirSync, readFileSync } from 'node:fs';
import path from 'node:path';
import { pathToFileURL } from 'node:url';
import { fontPackages } from '../notices';
import { chineseTitle, cutter, fontAddress, japaneseTitle, koreanTitle, sentence, type Source } from './cut';
import { publicFolder, root, sweep, write } from './files';

type Texts = { chinese: string; korean: string; japanese: string };

/** Returns the characters of each file in the language table. */
async function areas(): Promise<Record<string, Texts>> {
  const folder = path.join(root, 'lang');
  const files = readdirSync(folder).filter((name) => /^(?!(index|load|lookup|table)\.)[\w-]+\.ts$/.test(name));
  const entries = files.map(async (name) => {
    const file = path.join(folder, name);
    const texts: Texts = { chinese: '', korean: '', japanese: '' };
    try {
      const exports = (await import(pathToFileURL(file).href)) as Record<string, Record<string, readonly string[]>>;
      for (const [key, row] of Object.values(exports).flatMap((rows) => Object.entries(rows))) {
        texts.chinese += key + (row[4] ?? '');
        texts.korean += row[1] ?? '';
        texts.japanese += row[3] ?? '';
      }
    } catch {
      // A file with a syntax error is reported elsewhere. Its characters still count.
      texts.chinese = readFileSync(file, 'utf8');
    }
    return [name.slice(0, -3), texts] as const;
  });
  return Object.fromEntries(await Promise.all(entries));
}

const characters = (text: string, test: RegExp) => [...new Set(text.match(test) ?? [])].sort();
const han = /[\p{Script=Han}\u3001-\u301f\uff01-\uff5e\u2014\u2018\u201c\u201d\u2026\u00b7]/gu;
const hangul = /\p{Script=Hangul}/gu;
const always = '国，。！？：；、（）《》“”…—·零一二三四五六七八九十百千万年月日分秒';
const kana = String.fromCodePoint(...Array.from({ length: 0x30ff - 0x3041 }, (_, i) => 0x3041 + i));

/**
 * Splits characters into groups: one for those that several files of texts use, and one for the remaining characters of
 * each file.
 */
function slices(texts: Record<string, string>, test: RegExp, everywhere = ''): Record<string, string[]> {
  const sets = Object.entries(texts).map(([area, text]) => [area, characters(text, test)] as const);
  const uses = new Map<string, number>();
  for (const [, set] of sets) for (const one of set) uses.set(one, (uses.get(one) ?? 0) + 1);
  for (const one of everywhere) uses.set(one, 2);
  const shared = [...uses].filter(([, count]) => count > 1).map(([one]) => one);
  const own = sets.map(([area, set]) => [area, set.filter((one) => uses.get(one) === 1)] as const);
  return Object.fromEntries([['shared', shared.sort()] as const, ...own].filter(([, set]) => set.length));
}

function unicodeRange(set: readonly string[]): string {
  const runs: [number, number][] = [];
  for (const code of set.map((one) => one.codePointAt(0)!).sort((a, b) => a - b)) {
    const last = runs.at(-1);
    if (last?.[1] === code - 1) last[1] = code;
    else runs.push([code, code]);
  }
  const hex = (code: number) => code.toString(16);
  return runs.map(([from, to]) => `U+${hex(from)}${to > from ? `-${hex(to)}` : ''}`).join();
}

const between = (from: number, to: number) =>
  String.fromCodePoint(...Array.from({ length: to - from + 1 }, (_, i) => from + i));
const latinText = between(0x20, 0x7e) + '\u00a0°±²³×÷«»’−';
const cyrillicText = between(0x400, 0x45f) + '№';

export interface Face extends Source {
  name: string;
  text: string;
  /** Set if the range differs from the characters in `text`. */
  range?: string;
  extra?: string;
}

async function faces(): Promise<Face[]> {
  const table = await areas();
  const of = (language: keyof Texts) =>
    Object.fromEntries(Object.entries(table).map(([area, texts]) => [area, texts[language]]));
  const chinese = Object.entries(slices(of('chinese'), han, always));
  const korean = Object.entries(slices(of('korean'), hangul, '가한국어'));
  const japanese = Object.entries(slices(of('japanese'), han, `${kana}${always}日本語`));
  const cut = (all: typeof chinese, face: Omit<Face, 'text' | 'name'>, name: string): Face[] =>
    all.map(([area, set]) => ({ ...face, name: `${name}-${area}`, text: set.join('') }));

  // Names of pupils and schools can contain any character. The rest of the title font is therefore available in large
  // files. They come first, because the later rule wins where ranges overlap.
  const step = 0x100;
  const rest = (face: Omit<Face, 'text' | 'name'>, name: string) =>
    Array.from({ length: Math.ceil((0x9fff - 0x4e00) / step) }, (_, i): Face => {
      const [from, to] = [0x4e00 + i * step, Math.min(0x9fff, 0x4e00 + (i + 1) * step - 1)];
      const range = `U+${from.toString(16)}-${to.toString(16)}`;
      return { ...face, name: `${name}-${i}`, text: between(from, to), range };
    });
  return [
    ...rest(chineseTitle, 'title-rest'),
    // The Japanese title font is heavy and lacks many characters of Chinese names, so another heavy font is used for
    // these.
    ...rest({ ...japaneseTitle, source: sentence('700', 'chinese-simplified').source }, 'title-japanese-rest'),
    ...cut(chinese, chineseTitle, 'title'),
    {
      family: 'Grandstander',
      source: 'grandstander/files/grandstander-latin-600-normal',
      name: 'title-latin',
      weight: '100 900',
      text: latinText,
      extra: 'ascent-override:90%;descent-override:20%;line-gap-override:0%;',
    },
    {
      family: 'Balsamiq Sans',
      source: 'balsamiq-sans/files/balsamiq-sans-cyrillic-700-normal',
      name: 'title-cyrillic',
      weight: '100 900',
      text: cyrillicText,
    },
    ...cut(korean, koreanTitle, 'title-korean'),
    ...cut(japanese, japaneseTitle, 'title-japanese'),
    ...['500', '700'].flatMap((weight): Face[] => [
      ...cut(chinese, sentence(weight, 'chinese-simplified'), `text-${weight}`),
      { ...sentence(weight, 'latin'), name: `text-${weight}-latin`, text: latinText },
      { ...sentence(weight, 'cyrillic'), name: `text-${weight}-cyrillic`, text: cyrillicText },
    ]),
  ];
}

/** Families whose rules are only loaded for one language. */
const ownRules: Record<string, string> = { [koreanTitle.family]: 'KOR', [japaneseTitle.family]: 'JA' };

/** Font of the digits. Its name has no hash, so that pages can request it before the style sheet has loaded. */
const digits = '/fonts/tvhand.woff2';

/** Fonts that every page of a language needs immediately, with the values of their CSS rules. */
export type FirstFonts = Record<string, { family: string; weight: string; address: string }>;

/** Writes the style sheets. The fonts that they name may not exist yet. */
export async function readFonts(): Promise<Face[]> {
  const styles = new Map<string, string[]>();
  const first: FirstFonts = {};
  const all = await faces();
  write(fontPackages, JSON.stringify([...new Set(all.map(({ source }) => `@fontsource/${source.split('/')[0]}`))]));
  for (const { family, source, name, weight, text, range, extra = '' } of all) {
    const address = fontAddress(name, source, text);
    const css =
      `@font-face{font-family:'${family}';font-weight:${weight};font-display:swap;${extra}` +
      `src:url(${path.basename(address)})format('woff2');unicode-range:${range ?? unicodeRange([...text])}}`;
    if (/-(latin|cyrillic)$/.test(name)) first[name] = { family, weight, address };
    const style = ownRules[family] ?? 'fonts';
    // Keep the rules in order, because the later one wins where ranges overlap.
    styles.set(style, [...(styles.get(style) ?? []), css]);
  }
  first.tvhand = { family: 'tvhand', weight: '100 900', address: digits };
  styles
    .get('fonts')!
    .unshift(
      `@font-face{font-family:tvhand;font-weight:100 900;font-display:swap;src:url(tvhand.woff2)format('woff2')}`,
    );
  for (const [name, rules] of styles) write(path.join(publicFolder, `fonts/${name}.css`), rules.join('\n') + '\n');
  write(path.join(root, '.cache/art/first-fonts.json'), JSON.stringify(first));
  return all;
}

/** Makes missing font files. Returns how many fonts there are. */
export async function buildFonts(all: Face[]): Promise<number> {
  const { cut, close } = cutter();
  const used = await Promise.all(all.map(({ name, source, text }) => cut(name, source, text)));
  await close();
  write(path.join(publicFolder, digits), readFileSync(path.join(root, 'art/fonts/tvhand.woff2')));
  const sheets = ['fonts', ...Object.values(ownRules)].map((name) => `/fonts/${name}.css`);
  sweep('/fonts', new Set([digits, ...sheets, ...used]));
  return used.length + 1;
}
