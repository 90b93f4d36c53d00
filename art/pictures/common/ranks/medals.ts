import { plain } from '../../../draw';

export default {
  'rank-1': plain('1st-place-medal', 84),
  'rank-2': plain('2nd-place-medal', 84),
  'rank-3': plain('3rd-place-medal', 84),
  /** Sign on the leaderboard for players who never give up. */
  patience: plain('fire', 84),
};
