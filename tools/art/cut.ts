// Reduces fonts to the characters that the app shows.
import { createRequire } from 'node:module';
import path from 'node:path';
import { hash, hashed, named } from './files.ts';
import { threads } from './threads.ts';

const require = createRequire(import.meta.url);

/** Source of a font: a file in the font packages, without its extension. */
export interface Source {
  family: string;
  source: string;
  weight: string;
}

const anyWeight = '100 900';
export const chineseTitle: Source = {
  family: 'ZCOOL KuaiLe',
  source: 'zcool-kuaile/files/zcool-kuaile-chinese-simplified-400-normal',
  weight: anyWeight,
};
export const koreanTitle: Source = { family: 'Jua', source: 'jua/files/jua-korean-400-normal', weight: anyWeight };
export const japaneseTitle: Source = {
  family: 'M PLUS Rounded 1c',
  source: 'm-plus-rounded-1c/files/m-plus-rounded-1c-japanese-800-normal',
  weight: anyWeight,
};
export const sentence = (weight: string, script: string): Source => ({
  family: 'Noto Sans SC',
  source: `noto-sans-sc/files/noto-sans-sc-${script}-${weight}-normal`,
  weight,
});

/** Increase this number to make all fonts again. */
const version = '2';

type Cut = [name: string, source: string, text: string];
const fileOf = (...[name, ...sources]: Cut): [address: string, sources: string] => [
  `/fonts/${name}.woff2`,
  hash(version, ...sources),
];
/** Returns the address of a font's file, which may not exist yet. */
export const fontAddress = (...cut: Cut) => named(...fileOf(...cut));

export function cutter() {
  const workers = threads(path.join(import.meta.dirname, 'subset.js'));
  return {
    close: workers.close,
    /** Returns the address of a file with only these characters of a font. The file is created in `folder`. */
    cut: (name: string, source: string, text: string, folder?: string) =>
      hashed(
        ...fileOf(name, source, text),
        async () => {
          const file = require.resolve(`@fontsource/${source}.woff`);
          const { font } = await workers.run<{ font: Uint8Array }>({ file, text });
          return Buffer.from(font);
        },
        folder,
      ),
  };
}
