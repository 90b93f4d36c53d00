import type { PageInfo } from './types';

/** Papers whose slots name one of these games are played in it. */
const game = (id: string, title: string, icon: string, art = id): PageInfo => ({
  path: `mini/${id}`,
  family: 'mini',
  title,
  icon,
  art: [art],
});

export const mini: readonly PageInfo[] = [
  game('boxing', '拳击', 'boxing-glove'),
  game('shootsun', '射太阳', 'sun-with-face'),
];
