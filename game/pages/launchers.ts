import type { Launcher, PageInfo } from './types';

const launcher = (id: Launcher, english: string, title: string, icon: string): PageInfo => ({
  path: `find/${id}`,
  english,
  family: 'launcher',
  title,
  icon,
  art: ['fair'],
});

/** Pages where a pupil chooses a game. Each game's entry says in `launchers` where it is offered. */
export const launchers: readonly PageInfo[] = [
  launcher('ketangGame', 'fair of all games', '闯关游戏', 'ferris-wheel'),
  launcher('vurerEdov', 'fair of ability games', '能力加油站', 'circus-tent'),
  { ...launcher('tkGame', 'fair of bead games', '读珠游戏', 'abacus'), shelf: 'calculate' },
];
