import type { CatalogEntry } from '../../../protocol/records';
import { $_cache } from '../../kit/records';
import { SApi } from '../../kit/SApi';

/** Returns the entries of a catalogue. They are requested only once, unless the request fails. */
export async function loadCatalog(id: string): Promise<readonly CatalogEntry[]> {
  const key = `catalogs-${id}`;
  $_cache[key] ??= await SApi.catalog(id);
  return $_cache[key] as readonly CatalogEntry[];
}

/** Returns the id of the pupil's catalogue. The school may have chosen another one than the usual. */
async function ownCatalog(key: string, usual: string): Promise<string> {
  $_cache[key] ??= (await SApi.get_shared_val({ key })).val || usual;
  return String($_cache[key]);
}
export const formulaCatalogId = () => ownCatalog('user-formula-id', 'formula_1');
export const levelCatalogId = () => ownCatalog('user-level-id', 'level_cnzs2020');
