import { sounds, timers, type Box } from '../../engine';
import { Pill, popIn } from '../ui';

const STAYS = 4000;
let isSaid = false;

/**
 * Reminds the pupil to turn on the sound. A page can't read the phone's volume, so the first round shows this, and
 * every round while the app itself is muted. `bottom` is the distance from the lower edge.
 */
export function remindOfSound(round: Box, bottom = 24): void {
  if (isSaid && !sounds.silent) return;
  isSaid = true;
  const sign = new Pill('请打开声音，用耳朵听！', 'common/icon-sound');
  sign.set({ name: 'ears', centerX: 0, bottom, zOrder: 50 });
  round.add(sign);
  popIn(sign, 300);
  timers.once(STAYS, sign, sign.destroy);
}
