import { landscape, plants } from '../../landscape';

export default {
  game1005: landscape('pond', {
    behind: plants([
      { name: 'palm-tree', x: 60, y: 470, size: 320 },
      { name: 'palm-tree', x: 420, y: 450, size: 220 },
      { name: 'palm-tree', x: 1560, y: 450, size: 240 },
      { name: 'palm-tree', x: 1900, y: 470, size: 330 },
    ]),
    front: plants([
      { name: 'hibiscus', x: -120, y: 1010, size: 120 },
      { name: 'hibiscus', x: 2050, y: 1000, size: 130 },
    ]),
  }),
};
