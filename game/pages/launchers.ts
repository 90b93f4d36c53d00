import type { Launcher, PageInfo } from './types';

const launcher = (id: Launcher, title: string, icon: string): PageInfo => ({
  path: `find/${id}`,
  family: 'launcher',
  title,
  icon,
  art: ['fair'],
});

/** Where a pupil picks a game; whose row names them says `launchers`. */
export const launchers: readonly PageInfo[] = [
  launcher('ketangGame', '闯关游戏', 'ferris-wheel'),
  launcher('vurerEdov', '能力加油站', 'circus-tent'),
  { ...launcher('tkGame', '读珠游戏', 'abacus'), shelf: 'calculate' },
];
