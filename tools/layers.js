// The one-way import rule: a folder may import only from the folders listed for it.
import path from 'node:path';

const root = path.resolve(import.meta.dirname, '..');
/** As the table below writes it, on Windows too. */
const inProject = (file) => path.relative(root, file).replaceAll(path.sep, '/');

const base = ['engine', 'protocol', 'lang', 'art'];
const shared = ['game/play', 'game/abacus', 'game/question', 'game/ui', 'game/kit', ...base];

/** Longest matching folder wins. `self` stands for the page's own folder. */
const allowed = {
  protocol: ['protocol'],
  lang: ['lang', 'protocol'],
  /** A map is drawn along the ways that its figures walk. */
  art: ['art', 'game/pages', 'protocol'],
  /** Phrases are spoken in the words of the language table. */
  'art/sounds': ['art', 'lang'],
  'game/pages': ['game/pages', 'game/kit/families', 'protocol'],
  engine: ['engine', 'protocol', 'art'],
  'game/kit': ['game/kit', 'game/pages', ...base],
  'game/ui': ['game/ui', 'game/kit', ...base],
  'game/question': ['game/question', 'game/kit', ...base],
  'game/abacus': ['game/abacus', 'game/question', 'game/ui', 'game/kit', ...base],
  'game/play': shared,
  game: ['self', 'game/pages', ...shared],
  shell: ['shell', 'protocol', 'lang', 'art', 'game/pages'],
  /** What brought old data up to date does the same for ever. */
  'server/updates': ['server/updates'],
  server: ['server', 'game/pages', 'protocol', 'lang'],
};
const folders = Object.keys(allowed).sort((a, b) => b.length - a.length);
const inside = (file, folder) => file === folder || file.startsWith(`${folder}/`);

/** A page is the folder that holds a `main.ts`: `exam`, `find/calculate`, `thought/maze`. */
const pageOf = (file) => {
  const parts = file.split('/');
  return parts.slice(0, ['find', 'thought', 'mini', 'dev'].includes(parts[1]) ? 3 : 2).join('/');
};

export default {
  rules: {
    'one-way': {
      meta: { type: 'problem', schema: [] },
      create(context) {
        const file = inProject(context.filename);
        const layer = folders.find((folder) => inside(file, folder));
        if (!layer || /(\.test|\/gallery)\.ts$/.test(file)) return {};
        const check = (node) => {
          const from = node.source?.value;
          if (typeof from !== 'string' || !from.startsWith('.')) return;
          const target = inProject(path.resolve(path.dirname(context.filename), from));
          const ok = allowed[layer].some((folder) =>
            folder === 'self' ? inside(target, pageOf(file)) : inside(target, folder) || `${target}.ts` === folder,
          );
          if (!ok) context.report({ node, message: `${layer} may not import ${target}` });
        };
        return {
          ImportDeclaration: check,
          ExportNamedDeclaration: check,
          ExportAllDeclaration: check,
          ImportExpression: check,
        };
      },
    },
  },
};
