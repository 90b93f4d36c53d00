import { sounds, timers, type Box } from '../../engine';
import { Pill, popIn } from '../ui';

const STAYS = 4000;
let isSaid = false;

/**
 * Reminds the pupil to turn on the sound. A page can't read the phone's volume, so the first round shows this, and
 * every round while the app itself is muted. `edge` is the distance from the upper or lower edge.
 *
 * Returns the sign, which disappears by itself. Destroy it earlier if something else needs its place.
 */
export function remindOfSound(
  round: Box,
  edge: { top: number } | { bottom: number } = { bottom: 24 },
): Pill | undefined {
  if (isSaid && !sounds.silent) return undefined;
  isSaid = true;
  const sign = new Pill('请打开声音，用耳朵听！', 'common/icon-sound');
  sign.set({ name: 'ears', centerX: 0, ...edge, zOrder: 50 });
  round.add(sign);
  popIn(sign, 300);
  timers.once(STAYS, sign, sign.destroy);
  return sign;
}
