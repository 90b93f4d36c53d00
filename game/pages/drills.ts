import type { PageInfo } from './types';

export const drills: readonly PageInfo[] = [
  {
    path: 'find/dabaizi',
    family: 'drill',
    version: '1.0.0',
    title: '打百子',
    icon: 'ladder',
    shelf: 'practice',
    art: ['dabaizi', 'vabacus'],
  },
  {
    path: 'find/vabacusexample',
    family: 'drill',
    version: '1.0.0',
    title: '算盘示范',
    icon: 'abacus',
    shelf: 'practice',
    tiles: [
      { query: 'type=example', title: '算盘示范', icon: 'abacus' },
      { query: 'type=free', title: '虚拟算盘', icon: 'yo-yo' },
    ],
    art: ['vabacus'],
  },
];
