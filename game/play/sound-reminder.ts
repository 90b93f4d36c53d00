import { sounds, timers, type Box } from '../../engine';
import { Pill, popIn } from '../ui';

const STAYS = 4000;
let isSaid = false;

/** Distances in px from the upper or lower edge and from the middle, and the greatest width. */
export interface ReminderPlace {
  top?: number;
  bottom?: number;
  centerX?: number;
  most?: number;
}

/**
 * Reminds the pupil to turn on the sound. A page can't read the phone's volume, so the first round shows this, and
 * every round while the app itself is muted.
 *
 * Returns the sign, which disappears by itself. Destroy it earlier if something else needs its place.
 */
export function remindOfSound(
  round: Box,
  { most = Infinity, ...place }: ReminderPlace = { bottom: 24 },
): Pill | undefined {
  if (isSaid && !sounds.silent) return undefined;
  isSaid = true;
  const sign = new Pill('请打开声音，用耳朵听！', 'common/icon-sound');
  sign.set({ name: 'ears', centerX: 0, ...place, scale: Math.min(1, most / sign.width), zOrder: 50 });
  round.add(sign);
  popIn(sign, 300);
  timers.once(STAYS, sign, sign.destroy);
  return sign;
}
