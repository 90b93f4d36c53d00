import { onShelf, type PageInfo } from './types.ts';

/** Describes a game that uses `game/play/arcade`. */
const game = (
  number: number,
  english: string,
  title: string,
  icon: string,
  name: string,
  art: string[] = [],
): PageInfo => ({
  path: `find/game${number}`,
  english,
  family: 'arcade',
  name,
  version: '0.0.1',
  title,
  icon,
  ...onShelf(title, icon),
  launchers: ['vurerEdov'],
  art: ['arcade', `game${number}`, ...art],
});

export const arcade: readonly PageInfo[] = [
  game(3001, 'billiards', '打台球', 'pool-8-ball', 'zhuoqiu'),
  game(3006, 'octopus', '干扰', 'octopus', 'kangganrao'),
  game(3007, 'mole sums', '地鼠算术', 'hammer', 'hitMole2', ['mole']),
  {
    path: 'thought/findfriend2',
    english: 'find friends',
    family: 'friends',
    name: 'kangganrao',
    version: '0.0.1',
    title: '找朋友',
    icon: 'alien-monster',
    ...onShelf('找朋友', 'alien-monster'),
    art: ['findfriend2'],
    portrait: true,
    starless: true,
  },
];
