import { arcade } from './arcade';
import { bonus } from './bonus';
import { calculate } from './calculate';
import { contests } from './contests';
import { development } from './development';
import { drills } from './drills';
import { launchers } from './launchers';
import { mini } from './mini';
import { numbered } from './numbered';
import { stories } from './stories';
import { thinking } from './thinking';
import { gameId, type PageInfo } from './types';

export * from './types';

/**
 * Every page that opens in the shell's frame, a file for each shelf. The build makes each page's HTML and `version.json`
 * from it. A page's code starts at `game/<path>/main.ts`.
 */
export const pages: readonly PageInfo[] = [
  { path: 'exam', family: 'exam', title: '练习', icon: 'pencil', art: ['exam'] },
  ...bonus,
  ...calculate,
  ...contests,
  ...drills,
  ...launchers,
  ...mini,
  ...numbered,
  ...stories,
  ...arcade,
  ...thinking,
  ...development,
];

/** A page by its path or its id. */
export const findPage = (name: string): PageInfo | undefined =>
  pages.find((page) => page.path === name || gameId(page) === name);
