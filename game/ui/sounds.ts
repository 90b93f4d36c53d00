import { pick } from '../../engine';
import { SoundManager } from '../kit/SoundManager';

/** Never the same note a hundred times. */
const marks = {
  right: ['common/right-1', 'common/right-2', 'common/right-3', 'common/right-4'],
  wrong: ['common/wrong-1', 'common/wrong-2'],
} as const;

/** Two rising notes, or one soft knock. */
export const playMark = (isRight: boolean): void =>
  void SoundManager.playSound(pick(marks[isRight ? 'right' : 'wrong']));
