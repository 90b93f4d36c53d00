import { listeningCopy, listeningKey, readListening } from '../../protocol/listening';
import { GApi } from './GApi';
import { $_configs } from './records';
import { SApi } from './SApi';

/** How the pupil likes to type and listen. The shell keeps it on the phone; where there is none the server is asked. */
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
