/*
 * Checks timing and grid figures exactly for fixed inputs, and samples the random drifts
 * repeatedly against bounds.
 */
import { expect, test } from 'vitest';
import { cellsIn, grids } from './disturb';
import { scrollTime } from './mental';
import { innerWay, outerWay } from './reflection';

const screen = { width: 1920, height: 1080 };

test('scroll times and number grids have the expected values', () => {
  // A text of 630 on a screen of 1080 takes 4000 * (1 + 630 / 1080), about 6333 ms.
  expect([scrollTime(4, 1712.7, 1920), scrollTime(4, 630, 1080)].map(Math.round)).toEqual([7568, 6333]);
  expect(Object.values(grids).map((grid) => cellsIn(grid, screen))).toEqual([
    { columns: 18, rows: 8, left: 15 },
    { columns: 22, rows: 11, left: 0 },
    { columns: 13, rows: 6, left: 17.5 },
  ]);
});

test('drifting numbers stay inside their margins', () => {
  const box = { width: 360, height: 200 };
  // The ways are random, so each distance from 0 to 3 gets 100 tries.
  for (let i = 0; i < 400; i++) {
    const { to } = innerWay(box, screen, i % 4);
    // Upper limits are screen minus box minus margin: 1920 - 360 - 50 = 1510 and 1080 - 200 - 90 =
    // 790.
    expect(to.x >= 50 && to.x <= 1510 && to.y >= 75 && to.y <= 790).toBe(true);
    const { from } = outerWay(box, screen, i % 4);
    expect([-360, 1920]).toContain(from.x);
  }
});
