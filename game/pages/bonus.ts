import { onShelf, type PageInfo } from './types.ts';

/**
 * Describes a game in which the pupil chooses the result of a calculation. A second question follows each right answer.
 */
const game = (number: number, family: 'colour' | 'lollipop', more: Omit<PageInfo, 'path' | 'family'>): PageInfo => ({
  path: `find/game${number}`,
  family,
  ...more,
  ...onShelf(more.title, more.icon),
  launchers: ['vurerEdov'],
  art: ['bonus', `game${number}`, ...(more.art ?? [])],
});

export const bonus: readonly PageInfo[] = [
  game(3004, 'colour', {
    english: 'colours',
    title: '辨别颜色',
    icon: 'snail',
    name: 'zoro-redidirid',
    version: '0.1.12.200304',
    art: ['calc'],
  }),
  game(3005, 'lollipop', {
    english: 'lollipop',
    title: '找棒棒糖',
    icon: 'lollipop',
    name: 'vadir',
    version: '1.0.0',
    art: ['boxes'],
  }),
];
