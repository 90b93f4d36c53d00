// Gives every page of the build small fonts with exactly the characters that it shows. The page's HTML requests them
// immediately, so that the first screen is measured and drawn with them. The characters of its rounds follow after the
// first screen, and all others when a text first needs them.
import { readFileSync } from 'node:fs';
import path from 'node:path';
import { runnerImport, type Plugin, type Rolldown } from 'vite';
import { langCodes, type LangCode } from '../protocol/languages.ts';
import { chineseTitle, cutter, japaneseTitle, koreanTitle, sentence, type Source } from './art/cut.ts';
import { pages } from '../game/pages/index.ts';
import { root, sweep } from './art/files.ts';
import type { FirstFonts } from './art/fonts.ts';
import { htmlFile } from './pages.ts';

type Chunk = Rolldown.OutputChunk;
type Texts = Map<Chunk, string[]>;
/** A font that the page's HTML requests: family, weight, file and further descriptors. */
type Asked = [family: string, weight: string, file: string, more?: object];

const cache = path.join(root, '.cache/letters');
const written = /[\p{Script=Han}\u3001-\u301f\uff01-\uff5e\u2014\u2018\u201c\u201d\u2026\u00b7]/gu;
const hangul = /\p{Script=Hangul}/gu;
const japanese = /[\p{Script=Han}\u3001-\u30ff\uff01-\uff5e]/gu;
/** This character determines the vertical position of lines in each script, so it is always included. */
const always = '国';
/**
 * Modules whose texts no first screen shows: rounds and their ends, dialogs, spoken texts and error messages.
 * `tests/pages.test.ts` fails if a first screen does show one.
 */
const saidLater =
  /\/game\/(.*\/(round|keypad)\.ts$|play\/calculation-round\/|ui\/(dialog|end-card)|kit\/(speech|http|events|contest))/;

const languages: Partial<Record<LangCode, [font: Source, name: string, signs: RegExp][]>> = {
  CN: [
    [chineseTitle, 'title', written],
    [sentence('500', 'chinese-simplified'), 'text', written],
  ],
  KOR: [
    [koreanTitle, 'title-korean', hangul],
    [chineseTitle, 'title', /国/g],
    [sentence('500', 'chinese-simplified'), 'text', /国/g],
  ],
  JA: [[japaneseTitle, 'title-japanese', japanese]],
};
const scripts = (code: LangCode) => (code === 'RUS' ? ['latin', 'cyrillic'] : ['latin']);
// Without these values, labels would be too high.
const latinLine = { ascentOverride: '90%', descentOverride: '20%', lineGapOverride: '0%' };

interface Head {
  fonts: Record<string, Asked[]>;
  /** Fonts for texts after the first screen. */
  later: Record<string, Asked[]>;
  /** File with the texts of each language. */
  texts: Record<string, string>;
  isShell: boolean;
}

/** The shell shows its texts in another font until these have loaded. */
const askByScreen = `([family, weight, file, more]) => {
    const face = new FontFace(family, 'url(/fonts/' + file + ')', { weight, display: 'swap', ...more });
    document.fonts.add(face);
    return /Noto|tvhand/.test(family) || face.load();
  }`;
const askAtOnce = `async ([family, weight, file, more]) => {
    const data = await (await download('/fonts/' + file)).arrayBuffer();
    document.fonts.add(await new FontFace(family, data, { weight, ...more }).load());
  }`;

/**
 * Returns the script that requests the fonts and texts of the page's language. A game's first screen waits for
 * `letters`.
 */
const head = ({ fonts, later, texts, isShell }: Head) => `{
  const fonts = ${JSON.stringify(fonts)};
  const wanted = ${isShell ? `localStorage.getItem('langType')` : `/[?&]lang=(\\w+)|$/.exec(location.search)[1]`};
  const code = fonts[wanted] ? wanted : 'CN';
  const link = (rel, href) => new Promise((onload) => {
    document.head.append(Object.assign(document.createElement('link'), { rel, href, onload, onerror: onload }));
  });
  if (parent === window) link('modulepreload', ${JSON.stringify(texts)}[code]);
  const ask = ${isShell ? askByScreen : askAtOnce};
  window.letters = fonts[code].map(ask);
  const others = ['fonts', 'KOR', 'JA'].filter((name) => ${isShell} || name === 'fonts' || name === code);
  const askOthers = () => others.map((name) => link('stylesheet', '/fonts/' + name + '.css'));
  ${
    isShell
      ? 'askOthers();'
      : `const later = ${JSON.stringify(later)};
  window.laterLetters = () => [...askOthers(), ...later[code].map(ask)];`
  }
}`;

export function pageFonts(): Plugin {
  /** Scripts for the HTML files, by file name. */
  const heads = new Map<string, string>();
  return {
    name: 'letters',
    apply: 'build',
    async generateBundle(_, bundle) {
      const base = JSON.parse(readFileSync(path.join(root, '.cache/art/first-fonts.json'), 'utf8')) as FirstFonts;
      const { languageText } = (await runnerImport<typeof import('../lang/index')>(path.join(root, 'lang/index.ts')))
        .module;
      type Rows = [key: string, texts: Record<string, Record<string, string>>][];
      const tables = new Map(langCodes.map((code) => [code, new Map(JSON.parse(languageText(code)) as Rows)]));

      const chunks = Object.values(bundle).filter((one) => one.type === 'chunk');
      const byFile = new Map(chunks.map((chunk) => [chunk.fileName, chunk]));
      /**
       * Texts in the chunks' code, separately for first screens and for later ones. Code between the texts is included,
       * which does no harm.
       */
      const [first, later] = [false, true].map((isLater) => {
        const textsOf = ({ modules }: Chunk) =>
          Object.entries(modules)
            .filter(([id]) => saidLater.test(id) === isLater)
            .flatMap(([, { code }]) => code?.split(/["'`{}]|\\n/) ?? []);
        return new Map(chunks.map((chunk) => [chunk, [...new Set(textsOf(chunk))]]));
      }) as [Texts, Texts];
      const closure = (chunk: Chunk, all = new Set<Chunk>()): Set<Chunk> => {
        all.add(chunk);
        for (const file of chunk.imports)
          if (byFile.has(file) && !all.has(byFile.get(file)!)) closure(byFile.get(file)!, all);
        return all;
      };
      const signsOf = (code: LangCode, texts: Iterable<string>, signs: RegExp) => {
        const table = tables.get(code)!;
        const found = new Set<string>();
        for (const text of texts) {
          const known = Object.values(table.get(text) ?? {}).map((set) => set[code] ?? '');
          for (const sign of [text, ...known].join('').match(signs) ?? []) found.add(sign);
        }
        return found;
      };
      const known = new Map<string, Set<string>>();
      /** Remembers the characters of a chunk, because many pages share it. */
      const signsOfChunk = (code: LangCode, chunk: Chunk, texts: Texts, signs: RegExp) => {
        const key = [code, signs, texts === first, chunk.fileName].join();
        const found = known.get(key) ?? signsOf(code, texts.get(chunk)!, signs);
        known.set(key, found);
        return found;
      };

      const { cut, close } = cutter();
      const used = new Set<string>();
      const slice = async (source: Source, name: string, signs: Set<string>): Promise<Asked | undefined> => {
        if (!signs.size) return undefined;
        const address = await cut(name, source.source, [...signs].sort().join(''), cache);
        if (!used.has(address)) {
          used.add(address);
          this.emitFile({ type: 'asset', fileName: address.slice(1), source: readFileSync(path.join(cache, address)) });
        }
        return [source.family, source.weight, path.basename(address)];
      };

      const texts = Object.fromEntries(
        langCodes.map((code) => [code, `/${chunks.find(({ name }) => name === code)!.fileName}`]),
      );
      const kit = chunks.find(({ name }) => name === 'kit');
      await Promise.all(
        chunks.map(async (entry) => {
          const file = entry.facadeModuleId;
          if (!entry.isEntry || !file?.endsWith('.html')) return;
          const all = closure(entry);
          const isShell = file === `${root}/index.html`;
          // Leaves out the texts of the shell's later screens and the names of all pages, which can wait. The engine
          // has no texts.
          const closeBy = (one: Chunk) =>
            isShell ? one === entry || one.name === 'shared' : !['shared', 'engine', 'kit'].includes(one.name);
          const own = [...all].filter(closeBy);
          const more = new Set<Chunk>();
          const loadedLater = isShell ? [] : own.flatMap(({ dynamicImports }) => dynamicImports);
          for (const name of loadedLater) if (byFile.has(name)) closure(byFile.get(name)!, more);
          const after = [...more].filter((one) => !all.has(one) && closeBy(one));
          // Texts that all pages share have their own font files, which the next page finds in the browser's cache.
          const common = kit && all.has(kit) ? [kit] : [];
          const page = pages.find((one) => file === htmlFile(one));
          const titles = page ? [page.title, ...(page.tiles ?? []).map(({ title }) => title)] : [];
          const fonts: Record<string, Asked[]> = {};
          const laterFonts: Record<string, Asked[]> = {};
          await Promise.all(
            langCodes.map(async (code) => {
              const cuts = (languages[code] ?? []).map(([source, name, signs]) => {
                const signsIn = (texts: Texts, chunks: Iterable<Chunk>) =>
                  [...chunks].flatMap((chunk) => [...signsOfChunk(code, chunk, texts, signs)]);
                const without = (all: Iterable<string>, ...known: Set<string>[]) =>
                  new Set([...all].filter((sign) => !known.some((set) => set.has(sign))));
                const shared = new Set([
                  ...signsOf(code, common.length ? [always] : [], signs),
                  ...signsIn(first, common),
                ]);
                const atOnce = without([...signsIn(first, own), ...signsOf(code, titles, signs)], shared);
                const sharedLater = without(signsIn(later, common), shared);
                const rest = without(
                  [...signsIn(later, own), ...signsIn(first, after), ...signsIn(later, after)],
                  shared,
                  atOnce,
                  sharedLater,
                );
                return [shared, atOnce, sharedLater, rest].map((set) => slice(source, name, set));
              });
              const asked = async (from: number, to: number) =>
                (await Promise.all(cuts.flatMap((parts) => parts.slice(from, to)))).filter((one) => one !== undefined);
              const names = ['tvhand', ...scripts(code).flatMap((script) => [`title-${script}`, `text-500-${script}`])];
              fonts[code] = [
                ...names.map((name): Asked => {
                  const { family, weight, address } = base[name]!;
                  const asked: Asked = [family, weight, path.basename(address)];
                  return name === 'title-latin' ? [family, weight, path.basename(address), latinLine] : asked;
                }),
                ...(await asked(0, 2)),
              ];
              laterFonts[code] = await asked(2, 4);
            }),
          );
          heads.set(file, head({ fonts, later: laterFonts, texts, isShell }));
        }),
      );
      await close();
      sweep('/fonts', used, cache);
    },
    transformIndexHtml: {
      order: 'post',
      handler(html, { filename }) {
        const script = heads.get(filename);
        if (!script) return html;
        return {
          html: html.replace(/\s*<link rel="stylesheet"[^>]*\/fonts\/\w+\.css"[^>]*>/g, ''),
          tags: [{ tag: 'script', children: script, injectTo: 'head' }],
        };
      },
    },
  };
}
