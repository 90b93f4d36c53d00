import type { PageInfo } from './types';

const drill = (id: string, english: string, title: string, icon: string, art: readonly string[]): PageInfo => ({
  path: `find/${id}`,
  english,
  family: 'calculate',
  version: '1.0.0',
  title,
  icon,
  shelf: 'practice',
  art,
});

/** Describes a test against the clock. The app shows these tests in both buildings for practice. */
const levelTest = (id: string, english: string, title: string, icon: string): PageInfo => ({
  ...drill(id, english, title, icon, ['calc']),
  shelf: 'levelTest',
});

/** Describes a game in which numbers flash behind falling or jumping things. */
const weather = (id: string, english: string, title: string, icon: string): PageInfo => ({
  path: `find/${id}`,
  english,
  family: 'drill',
  version: '1.0.0',
  title,
  icon,
  shelf: 'calculate',
  art: [id],
});

export const rains: readonly PageInfo[] = [
  weather('redrain', 'petal rain', '花瓣雨', 'cherry-blossom'),
  weather('fruit', 'fruit rain', '水果雨', 'strawberry'),
];

export const levelTests: readonly PageInfo[] = [
  levelTest('level', 'beginner test', '级别鉴定', 'sports-medal'),
  levelTest('expert', 'master test', '高手鉴定', 'trophy'),
  levelTest('rank', 'champion test', '段位鉴定', 'crown'),
];

export const drills: readonly PageInfo[] = [
  {
    path: 'find/practice',
    english: 'levels and formulas',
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
    english: 'abacus examples',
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
    english: 'hundred ladder',
    family: 'drill',
    version: '1.0.0',
    title: '打百子',
    icon: 'ladder',
    shelf: 'practice',
    art: ['dabaizi', 'vabacus'],
  },
  drill('tabulation', 'tables', '表格计算', 'spiral-calendar', ['calc']),
  drill('obdc', 'two at once', '双题闪算', 'panda', ['calc', 'obdc']),
  drill('remember', 'number memory', '数字记忆', 'elephant', ['calc']),
];
