import { landscape, plants } from '../../landscape';

export default {
  game1007: landscape('sea', {
    behind: plants([
      { name: 'sailboat', x: 330, y: 360, size: 130 },
      { name: 'sailboat', x: 1600, y: 340, size: 90 },
    ]),
    shapes: {
      middle: [
        [-240, 520],
        [240, 545],
        [760, 525],
        [1240, 550],
        [1720, 520],
        [2160, 540],
      ],
      near: [
        [-240, 790],
        [200, 775],
        [700, 800],
        [1220, 780],
        [1740, 770],
        [2160, 790],
      ],
    },
    front: plants([
      { name: 'spiral-shell', x: 60, y: 860, size: 70 },
      { name: 'palm-tree', x: 2050, y: 830, size: 330 },
    ]),
  }),
};
