import type { PageInfo } from './types';

const drill = (id: string, title: string, icon: string, art: readonly string[]): PageInfo => ({
  path: `find/${id}`,
  family: 'calculate',
  version: '1.0.0',
  title,
  icon,
  shelf: 'practice',
  art,
});

/** Tests against the clock; the shell shows them behind both of its buildings for practice. */
const levelTest = (id: string, title: string, icon: string): PageInfo => ({
  ...drill(id, title, icon, ['calc']),
  shelf: 'levelTest',
});

/** Numbers that flash through something that falls or hops. */
const weather = (id: string, title: string, icon: string): PageInfo => ({
  path: `find/${id}`,
  family: 'drill',
  version: '1.0.0',
  title,
  icon,
  shelf: 'calculate',
  art: [id],
});

export const rains: readonly PageInfo[] = [
  weather('redrain', '花瓣雨', 'cherry-blossom'),
  weather('fruit', '水果雨', 'strawberry'),
];

export const levelTests: readonly PageInfo[] = [
  levelTest('level', '级别鉴定', 'sports-medal'),
  levelTest('expert', '高手鉴定', 'trophy'),
  levelTest('rank', '段位鉴定', 'crown'),
];

export const drills: readonly PageInfo[] = [
  {
    path: 'find/practice',
    family: 'calculate',
    version: '1.0.0',
    title: '等级练习',
    icon: 'ladder',
    shelf: 'practice',
    tiles: [
      { query: 'type=level', title: '等级练习', icon: 'glowing-star' },
      { query: 'type=formula', title: '口诀练习', icon: 'parrot' },
      { query: 'type=prone', title: '易错题', icon: 'owl' },
    ],
    art: ['calc'],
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
      { query: 'type=free', title: '虚拟算盘', icon: 'yo-yo', starless: true },
    ],
    art: ['vabacus'],
  },
  {
    path: 'find/dabaizi',
    family: 'drill',
    version: '1.0.0',
    title: '打百子',
    icon: 'ladder',
    shelf: 'practice',
    art: ['dabaizi', 'vabacus'],
  },
  drill('tabulation', '表格计算', 'spiral-calendar', ['calc']),
  drill('obdc', '双题闪算', 'panda', ['calc', 'obdc']),
  drill('remember', '数字记忆', 'elephant', ['calc']),
];
