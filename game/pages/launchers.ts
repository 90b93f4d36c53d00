import type { PageInfo } from './types';

const launcher = (id: string, title: string, icon: string): PageInfo => ({
  path: `find/${id}`,
  family: 'launcher',
  title,
  icon,
  art: ['fair'],
});

/** Where a pupil picks one of the numbered games. */
export const launchers: readonly PageInfo[] = [
  launcher('ketangGame', '闯关游戏', 'ferris-wheel'),
  launcher('vurerEdov', '能力加油站', 'circus-tent'),
  { ...launcher('tkGame', '读珠游戏', 'abacus'), shelf: 'calculate' },
];

/** The games of a launcher by their numbers, in this order. */
export const gamesBy = (pages: readonly PageInfo[], numbers: readonly number[]) =>
  numbers.flatMap((number) => {
    const page = pages.find(({ path }) => path.endsWith(`/game${number}`));
    return page ? [{ id: `game${number}`, title: page.title }] : [];
  });

const row = (from: number, to: number) => Array.from({ length: to - from + 1 }, (_, i) => from + i);
export const gameNumbers = {
  ketangGame: [...row(1001, 1003), ...row(1005, 1021), 2001, 2002, 3002, 3003],
  vurerEdov: [3001, 3004, 3005, 3006, 3007, 3008, 3009],
  tkGame: [1004, ...row(1001, 1003), ...row(1005, 1021), 2001, 2002, 3002],
} as const;
