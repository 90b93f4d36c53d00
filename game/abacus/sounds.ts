import type { Sound } from '../../art/addresses';
import { SoundManager } from '../kit/SoundManager';

const play = (address: Sound) => SoundManager.playSound(address);

export const playBead = () => play('common/bead');
export const playKey = () => play('common/key');
