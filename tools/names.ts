// Checks names of pictures and sounds that are composed in the code or may be any address. All other names are checked
// by their types.
import { readFileSync } from 'node:fs';
import path from 'node:path';
import type { Plugin } from 'vite';
import { root } from './run.ts';

const TEXT = /(['`])([a-z]\w*)\/((?:(?!\1)[^\n])+)\1/g;
/** A part of the name that is only known at run time. */
const PART = /\$\{[^{}]*\}/g;

const escape = (text: string) => text.replace(/[.*+?^${}()|[\]\\]/g, '\\$&');

/** Returns names in the code that begin with an existing group but match no picture, animation or sound. */
export function unknownNames(code: string, known: ReadonlySet<string>, groups: ReadonlySet<string>): string[] {
  const all = [...known];
  return [...code.matchAll(TEXT)].flatMap(([, quote, group, name]) => {
    const text = `${group}/${name}`;
    if (!groups.has(group!) || known.has(text)) return [];
    // The code may add a number or a language to the name.
    if (quote !== '`') return known.has(`${text}-1`) || known.has(`${text}-CN`) ? [] : [text];
    const pattern = new RegExp(`^${text.split(PART).map(escape).join('.+')}$`);
    return all.some((one) => pattern.test(one)) ? [] : [text];
  });
}

/** Stops the build if a page uses a picture or sound that doesn't exist. */
export function artNames(): Plugin {
  let known: ReadonlySet<string> | undefined;
  let groups: ReadonlySet<string>;
  return {
    name: 'art-names',
    apply: 'build',
    enforce: 'pre',
    transform(code, id) {
      if (!id.startsWith(`${root}/game/`) || !id.endsWith('.ts') || id.includes('/pages/')) return;
      known ??= new Set(JSON.parse(readFileSync(path.join(root, '.cache/art/names.json'), 'utf8')) as string[]);
      groups ??= new Set([...known].map((name) => name.split('/')[0]!));
      const [unknown] = unknownNames(code, known, groups);
      if (unknown) this.error(`There is no picture or sound "${unknown}".`);
    },
  };
}
