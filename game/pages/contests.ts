import { liveGames } from '../../protocol/contest/games.ts';
import type { PageInfo } from './types';

/** Version of the live contest page. Rooms may require a newer one. */
export const plVersion = '1.0.0';

/** Pages that play contests. The app opens them from its lists of rooms. */
export const contests: readonly PageInfo[] = [
  {
    path: 'paperlessExam',
    english: 'live contest',
    family: 'exam',
    version: plVersion,
    title: '现场比赛',
    icon: 'trophy',
    art: ['contest'],
    lateArt: ['exam', ...Object.values(liveGames).flatMap(({ art }) => art)],
  },
  {
    path: 'classpk',
    english: 'class contest',
    family: 'exam',
    version: '1.0.0',
    title: '班级比赛',
    icon: 'school',
    art: ['contest', 'classpk'],
    lateArt: ['exam'],
  },
];
