import { pick } from '../../engine';
import { SoundManager } from '../kit/SoundManager';

/** Several sounds for each mark, so that a child doesn't hear the same one a hundred times. */
const marks = {
  right: ['common/right-1', 'common/right-2', 'common/right-3', 'common/right-4'],
  wrong: ['common/wrong-1', 'common/wrong-2'],
} as const;

/** Plays two rising notes for a right answer, and one soft knock for a wrong one. */
export const playMark = (isRight: boolean): void =>
  void SoundManager.playSound(pick(marks[isRight ? 'right' : 'wrong']));
