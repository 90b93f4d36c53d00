import type { PageInfo } from './types';

/** Games on the program of `game/play/numbered`. Launchers open them; their pictures are in the group of their id. */
const game = (number: number, title: string, icon: string, more: Partial<PageInfo> = {}): PageInfo => ({
  path: `find/game${number}`,
  family: 'numbered',
  title,
  icon,
  art: [`game${number}`],
  ...more,
});

export const numbered: readonly PageInfo[] = [game(1021, '四季小火车', 'locomotive')];
