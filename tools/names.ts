// Names of pictures and sounds are checked by their types, but not where they are put together, or may be any address.
import { readFileSync } from 'node:fs';
import path from 'node:path';
import type { Plugin } from 'vite';
import type { ArtIndex } from '../art/types';
import { root } from './run.ts';

const TEXT = /(['`])([a-z]\w*)\/((?:(?!\1)[^\n])+)\1/g;
/** A part that only the running page knows. */
const PART = /\$\{[^{}]*\}/g;

const escape = (text: string) => text.replace(/[.*+?^${}()|[\]\\]/g, '\\$&');

/** Names in the code whose group there is, but which no picture, animation or sound can have. */
export function unknownNames(code: string, known: ReadonlySet<string>, groups: ReadonlySet<string>): string[] {
  const all = [...known];
  return [...code.matchAll(TEXT)].flatMap(([, quote, group, name]) => {
    const text = `${group}/${name}`;
    if (!groups.has(group!) || known.has(text)) return [];
    // A number or a language may follow.
    if (quote !== '`') return known.has(`${text}-1`) || known.has(`${text}-CN`) ? [] : [text];
    const pattern = new RegExp(`^${text.split(PART).map(escape).join('.+')}$`);
    return all.some((one) => pattern.test(one)) ? [] : [text];
  });
}

export function namesOf({ groups, singles, sounds, anis }: ArtIndex) {
  const pictures = Object.entries(groups).flatMap(([part, atlases]) =>
    atlases.flatMap(({ frames }) => Object.keys(frames).map((name) => `${part.split('/')[0]}/${name}`)),
  );
  const known = new Set([...Object.keys(groups), ...pictures, ...[singles, sounds, anis].flatMap(Object.keys)]);
  return { known, groups: new Set([...known].map((name) => name.split('/')[0]!)) };
}

/** Fails the build where a page would look for what isn't there. */
export function artNames(): Plugin {
  let names: ReturnType<typeof namesOf> | undefined;
  return {
    name: 'art-names',
    apply: 'build',
    enforce: 'pre',
    transform(code, id) {
      if (!id.startsWith(`${root}/game/`) || !id.endsWith('.ts') || id.includes('/pages/')) return;
      names ??= namesOf(JSON.parse(readFileSync(path.join(root, '.cache/art/index.json'), 'utf8')) as ArtIndex);
      const [unknown] = unknownNames(code, names.known, names.groups);
      if (unknown) this.error(`There is no picture or sound "${unknown}".`);
    },
  };
}
