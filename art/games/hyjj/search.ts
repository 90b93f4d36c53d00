// Searches for seeds that give good mazes, and writes them to seeds.ts. Run `npx tsx art/games/hyjj/search.ts` after
// positions have changed.
import { writeFileSync } from 'node:fs';
import path from 'node:path';
import { growMaze, mazeScenes, rightWay, themes, type MazeTheme } from '.';

/** Number of suitable mazes to compare. The one with the longest side ways is chosen. */
const CHOICE = 12;
const TRIES = 60_000;

const sum = (list: readonly number[]) => list.reduce((all, one) => all + one, 0);

/** Finds a seed. The right way gets longer with the number of the picture, and has more side ways. */
function seedFor(theme: MazeTheme, picture: number, shortest: number): { seed: number; length: number } {
  const step = Math.min(picture, 24) - 1;
  const length = Math.round(11 + 1.2 * step + 0.04 * step ** 2);
  const forks = 1 + Math.floor((step + 1) / 4);
  const found: { seed: number; length: number; astray: number }[] = [];
  for (let seed = 1; seed < TRIES && found.length < CHOICE; seed++) {
    const maze = growMaze(theme, picture, seed);
    if (!maze) continue;
    const way = rightWay(maze);
    const { length: cells } = way.cells;
    if (cells < Math.max(shortest, length - 1) || cells > Math.max(shortest, length) + 1) continue;
    if (way.forks.length === forks) found.push({ seed, length: cells, astray: sum(way.forks) });
  }
  const [best] = found.sort((a, b) => b.astray - a.astray);
  if (!best) throw new Error(`no maze for ${theme} ${picture}`);
  return best;
}

const rows = (Object.keys(themes) as MazeTheme[]).map((theme) => {
  const seeds: string[] = [];
  let last = 0;
  for (const picture of [...new Set(mazeScenes[theme].map(({ maze }) => maze))].sort((a, b) => a - b)) {
    const { seed, length } = seedFor(theme, picture, picture > 24 ? 0 : last + 1);
    last = length;
    seeds.push(`${picture}: ${seed}`);
  }
  return `  ${theme}: { ${seeds.join(', ')} },\n`;
});
writeFileSync(
  path.join(import.meta.dirname, 'seeds.ts'),
  `// Written by search.ts: from which seed the maze of each picture grows.
import type { MazeTheme } from '.';

// prettier-ignore
export const seeds: Readonly<Record<MazeTheme, Readonly<Record<number, number>>>> = {
${rows.join('')}};
`,
);
