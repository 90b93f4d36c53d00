import type { PageInfo } from './types';

export const calculate: readonly PageInfo[] = [
  {
    path: 'find/calculate',
    english: 'calculation',
    family: 'calculate',
    name: 'zoro-redidirid',
    version: '1.0.0',
    title: '计算练习',
    icon: 'abacus',
    shelf: 'practice',
    tiles: [
      { query: 'type=plus', title: '加减算', icon: 'plus' },
      { query: 'type=multiply', title: '乘算', icon: 'multiply' },
      { query: 'type=divide', title: '除算', icon: 'divide' },
      { query: 'type=sqrt', title: '平方立方', icon: 'triangular-ruler' },
    ],
    art: ['calc'],
  },
];
