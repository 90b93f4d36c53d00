import { group, picture } from '../../draw';
import { landscape, strokes } from '../../landscape';

export default {
  game1012: landscape('sea', {
    behind: group(picture('sun'), 1180, 230, 5),
    shapes: {
      far: [
        [-240, 470],
        [480, 462],
        [1260, 474],
        [2160, 464],
      ],
      middle: [
        [-240, 640],
        [240, 662],
        [760, 640],
        [1240, 668],
        [1720, 640],
        [2160, 660],
      ],
      near: [
        [-240, 820],
        [200, 800],
        [700, 830],
        [1220, 806],
        [1740, 800],
        [2160, 820],
      ],
    },
    middle: strokes('#A8D8F2', [
      [80, 720],
      [420, 750],
      [900, 716],
      [1300, 752],
      [1760, 720],
    ]),
  }),
};
