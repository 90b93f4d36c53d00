// Lint rule for imports: a folder may only import from the folders listed for it.
import path from 'node:path';

const root = path.resolve(import.meta.dirname, '..');
/** Returns a path as the table below writes it, also on Windows. */
const inProject = (file) => path.relative(root, file).replaceAll(path.sep, '/');

const base = ['engine', 'protocol', 'lang', 'art'];
const shared = ['game/play', 'game/abacus', 'game/question', 'game/ui', 'game/kit', ...base];

/** Imports that each folder may use. The longest matching folder applies. `self` means the page's own folder. */
const allowed = {
  protocol: ['protocol'],
  lang: ['lang', 'protocol'],
  /** Maps are drawn along the routes of their figures, which are defined in `protocol/`. */
  art: ['art', 'game/pages', 'protocol'],
  /** Spoken phrases use the texts of the language table. */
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
  /** Released updates must never change, so they import only each other. */
  'server/updates': ['server/updates'],
  server: ['server', 'game/pages', 'protocol', 'lang'],
};
const folders = Object.keys(allowed).sort((a, b) => b.length - a.length);
const inside = (file, folder) => file === folder || file.startsWith(`${folder}/`);

/** Returns the page's folder, which contains its `main.ts`: `exam`, `find/calculate`, `thought/maze`. */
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
