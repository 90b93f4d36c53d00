/*
 * Gives the meadow its own far and middle hills as points from left to right, and takes the near
 * edge from the shared ledge.
 */
import { landscape, ledge } from '../../draw/landscape';

export default {
  /** The place where the journey begins. */
  game1020: landscape('meadow', {
    shapes: {
      far: [
        [-240, 420],
        [200, 390],
        [700, 440],
        [1260, 400],
        [1780, 440],
        [2160, 400],
      ],
      middle: [
        [-240, 500],
        [240, 520],
        [760, 500],
        [1240, 530],
        [1720, 500],
        [2160, 520],
      ],
      near: ledge,
    },
  }),
};
