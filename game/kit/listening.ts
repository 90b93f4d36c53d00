import type { Configs } from './records';
import { SApi } from './SApi';

/** How the pupil likes to type and listen, in all games. Undefined if nothing is set or it can't be read. */
export async function loadUserset(): Promise<Configs['userset']> {
  try {
    const { val } = await SApi.get_shared_val({ key: 'user-listen-config' });
    const userset: unknown = val && JSON.parse(val);
    if (userset && typeof userset === 'object') return userset;
  } catch (error) {
    console.warn('[loadUserset]', error);
  }
  return undefined;
}
