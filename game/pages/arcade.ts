import { onShelf, type PageInfo } from './types';

/** Games on the program of `game/play/arcade`. */
const game = (number: number, title: string, icon: string, name: string, art: string[] = []): PageInfo => ({
  path: `find/game${number}`,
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
  game(3001, '打台球', 'pool-8-ball', 'zhuoqiu'),
  game(3006, '干扰', 'octopus', 'kangganrao'),
  game(3007, '地鼠算术', 'hammer', 'hitMole2', ['mole']),
  {
    path: 'thought/findfriend2',
    family: 'friends',
    name: 'kangganrao',
    version: '0.0.1',
    title: '找朋友',
    icon: 'alien-monster',
    shelf: 'calculate',
    art: ['findfriend2'],
    portrait: true,
    starless: true,
  },
];
