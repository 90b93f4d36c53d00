import type { CatalogEntry } from '../../../protocol/records';
import { $_cache } from '../../kit/records';
import { SApi } from '../../kit/SApi';

const FORMULAS = 'formula_1';

/** What a catalogue offers. It is asked for once; after a failure the next call asks again. */
export async function loadCatalog(id: string): Promise<readonly CatalogEntry[]> {
  const key = `catalogs-${id}`;
  $_cache[key] ??= await SApi.catalog(id);
  return $_cache[key] as readonly CatalogEntry[];
}

/** The id of the pupil's formulas: the school may have a list of its own. */
export async function formulaCatalogId(): Promise<string> {
  const key = 'user-formula-id';
  $_cache[key] ??= (await SApi.get_shared_val({ key })).val || FORMULAS;
  return String($_cache[key]);
}
