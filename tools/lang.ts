// Makes one small file for each language from the table in lang/, so that pupils only load their own.
import { runnerImport, type Plugin } from 'vite';
import type { LangCode } from '../protocol/records';
import { root } from './run.ts';

const folder = `${root}/lang/`;
/**
 * By Rollup's convention, the leading NUL character keeps other plugins away from the id. Imports
 * are written without it: `virtual:lang/CN` is resolved to the id with NUL, and `load` cuts off
 * the whole prefix to get `CN`.
 */
const PREFIX = '\0virtual:lang/';

export function languages(): Plugin {
  let table: Promise<typeof import('../lang/index')> | undefined;
  const load = async () => (await runnerImport<typeof import('../lang/index')>(`${folder}index.ts`)).module;
  return {
    name: 'languages',
    resolveId: (id) => (id.startsWith(PREFIX.slice(1)) ? `\0${id}` : undefined),
    async load(id) {
      if (!id.startsWith(PREFIX)) return undefined;
      const { languageText } = await (table ??= load());
      return `export default ${JSON.stringify(languageText(id.slice(PREFIX.length) as LangCode))};`;
    },
    hotUpdate({ file }) {
      if (!file.startsWith(folder)) return;
      // The table is forgotten before the modules are invalidated. Otherwise they would be made
      // again from the old texts.
      table = undefined;
      const { moduleGraph } = this.environment;
      for (const [id, module] of moduleGraph.idToModuleMap)
        if (id.startsWith(PREFIX)) moduleGraph.invalidateModule(module);
      this.environment.hot.send({ type: 'full-reload' });
    },
  };
}
