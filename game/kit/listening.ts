import { listeningCopy, listeningKey, readListening } from '../../protocol/listening';
import { GApi } from './GApi';
import { $_configs } from './records';
import { SApi } from './SApi';

/**
 * Loads the pupil's settings for typing and listening. The shell stores a copy on the phone. Without it, the server is
 * asked.
 */
export async function getUserSet(): Promise<void> {
  const copy = localStorage.getItem(listeningCopy($_configs.userId ?? ''));
  $_configs.userset = readListening(copy);
  if (copy && !GApi.alone) return;
  try {
    $_configs.userset = readListening((await SApi.get_shared_val({ key: listeningKey })).val);
  } catch (error) {
    console.warn('[getUserSet]', error);
  }
}
