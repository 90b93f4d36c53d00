import { sounds, timers, type Box } from '../../engine';
import { Pill, popIn } from '../ui';

const STAYS = 4000;
let isSaid = false;

/**
 * Who hears nothing should know that there is something to hear. A page can't see how loud a phone is set, so the first
 * round says it, and each one for which the loudspeaker is shut. `bottom` is what the round shows below.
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
