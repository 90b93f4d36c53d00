import { expect, test } from 'vitest';
import { cellMiddle, mazeScenes, reach, rightWay, themes, type MazeTheme } from '../../../art/games/hyjj';
import { seeded } from '../../../protocol/random';
import { LEVELS, ON_MAP, timesOf } from './levels';
import { aimAt, deal, MISHAP, PACE, standsBefore, stepTo, type Lead } from './rules';

const all = Object.keys(themes) as MazeTheme[];
const levels = Array.from({ length: LEVELS }, (_, i) => i + 1);

/** A simulated child's speed, in cells per second, and how often it chooses the right way at a fork. */
const SPEED = 3;
const SENSE = 0.8;
/** Seconds that a child looks at the maze at first, and at each fork. */
const LOOK = 3;
const FORK_LOOK = 1;
/** Chance in each cell that a thumb hides the way or slips off, and the seconds that this costs. */
const SLIPS = 0.04;
const SLIP = 0.8;

/** Returns the seconds that a simulated child needs to reach the target. */
function play(lead: Lead, homewards: Map<number, number>, sense: number, chance: () => number): number {
  const { maze, trail } = lead;
  const seen = new Set(trail);
  let from = -1;
  let time = LOOK;
  while (standsBefore(lead) !== maze.right) {
    const at = trail.at(-1)!;
    const good = homewards.get(at)!;
    const onwards = maze.open[at]!.filter((next) => next !== from);
    const astray = onwards.filter((next) => next !== good && !seen.has(next));
    let next = good;
    if (onwards.length === 1) next = onwards[0]!;
    else if (astray.length) {
      time += FORK_LOOK;
      if (chance() >= sense) next = astray[Math.floor(chance() * astray.length)]!;
    }
    from = at;
    const aim = aimAt(lead, ...cellMiddle(maze, next));
    if (aim !== next || !stepTo(lead, aim)) throw new Error(`the hero can't be led to cell ${next}`);
    if (standsBefore(lead) !== undefined && !seen.has(next)) time += MISHAP / 1000;
    seen.add(next);
    time += 1 / SPEED;
    if (sense < 1 && chance() < SLIPS) time += SLIP;
  }
  return time;
}

/** Returns the sorted times of many simulated children. */
function timesFor(theme: MazeTheme, level: number, sense = SENSE, children = 150): number[] {
  const lead = deal(theme, level);
  const { maze } = lead;
  const homewards = reach(maze, maze.fronts[maze.right]!);
  const chance = seeded(level);
  return Array.from({ length: children }, () =>
    play({ ...lead, trail: [maze.start.cell] }, homewards, sense, chance),
  ).sort((a, b) => a - b);
}

test('time limits let 97% of simulated pupils win early levels, and two thirds win the last ones', async () => {
  const rows = all.map((theme) => {
    let longest = 25;
    const row = levels.map((level) => {
      const { maze } = mazeScenes[theme][level - 1]!;
      const found = timesFor(theme, level);
      const winners = maze <= 8 ? 0.97 : 0.97 - (0.3 * (Math.min(ON_MAP, maze) - 8)) / 16;
      const limit = Math.ceil(found[Math.floor(winners * found.length)]!);
      // The time limit never gets shorter in later levels, except where an early maze is used again.
      if (maze >= level) longest = Math.max(longest, limit);
      const flawless = timesFor(theme, level, 1, 1)[0]!;
      const time = maze < level ? 25 : longest;
      return `[${time}, ${Math.ceil(flawless * 1.1)}]`;
    });
    return `  ${theme}: [${row.join(', ')}],\n`;
  });
  await expect(`// Generated from the simulated children in \`levels.test.ts\`. To update it, run \`npx vitest run --project unit hyjj -u\`.
import type { MazeTheme } from '../../../art/games/hyjj';

/** For each level: the time limit, and the longest time for three stars. Both in seconds. */
// prettier-ignore
export const times: Readonly<Record<MazeTheme, readonly (readonly [limit: number, three: number])[]>> = {
${rows.join('')}};
`).toMatchFileSnapshot('times.ts');
});

test('every maze on the map has a fork, and each has a longer right way than the one before', () => {
  for (const theme of all) {
    const ways = [...new Set(mazeScenes[theme].slice(0, ON_MAP).map(({ maze }) => maze))]
      .sort((a, b) => a - b)
      .map((maze) => rightWay(deal(theme, mazeScenes[theme].findIndex((scene) => scene.maze === maze) + 1).maze));
    for (const [i, { cells, forks }] of ways.entries()) {
      expect(forks.length, `${theme} ${i}`).toBeGreaterThanOrEqual(Math.max(1, ways[i - 1]?.forks.length ?? 0));
      expect(cells.length, `${theme} ${i}`).toBeGreaterThan(ways[i - 1]?.cells.length ?? 0);
    }
  }
});

test('a finger that moves at random rarely leads the hero to the target', () => {
  const wins = (from: number): number[] =>
    all.map((theme) => {
      let won = 0;
      const chance = seeded(from);
      for (let i = 0; i < 60; i++) {
        const level = from + (i % 6);
        const lead = deal(theme, level);
        const { left, top, columns, rows, wide, high } = lead.maze;
        let aim: number | undefined;
        let [x, y] = cellMiddle(lead.maze, lead.maze.start.cell);
        let [goalX, goalY] = [x, y];
        for (let time = 0; time < timesOf(theme, level).limit; time += wide / PACE) {
          // Moves the finger to and fro at random, faster than the hero.
          const far = Math.hypot(goalX - x, goalY - y);
          if (far < 1.5 * wide) [goalX, goalY] = [left + chance() * columns * wide, top + chance() * rows * high];
          else [x, y] = [x + ((goalX - x) * 1.5 * wide) / far, y + ((goalY - y) * 1.5 * wide) / far];
          aim = aimAt(lead, x, y) ?? aim;
          if (aim !== undefined) stepTo(lead, aim);
          if (standsBefore(lead) === lead.maze.right) {
            won++;
            break;
          }
        }
      }
      return won / 60;
    });
  expect(Math.max(...wins(1))).toBeLessThan(0.25);
  expect(Math.max(...wins(13), ...wins(19))).toBeLessThan(0.1);
});
