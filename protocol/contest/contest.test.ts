/*
 * Checks the rules of a contest as plain calculations: level timing, the end of a round, ranking,
 * robots, points to the next place and relay order. The tests pass times, rows and settings in as
 * arguments, so no server, socket or real clock is involved. They share no state and can run in
 * any order. Millisecond times and second-based settings are mixed, so the units matter when a
 * case is changed.
 */
import { expect, test } from 'vitest';
import { endRule } from './ends';
import { findHighestScoreStudent, ranked } from './order';
import type { TeamBatonStatus } from './events';
import { pointsToWin } from './points';
import { LEG_COUNT, raced } from './relay';
import { initRobot, robotsLike } from './robots';
import { clockAt, getCurrentLevelAndTemplate, levelRemaining, refillParts, getLevelTemIndexRange } from './schedule';

test('levels follow each other with an intermission', () => {
  const settings = {
    set: [
      { minute: 1, second: 30 },
      { minute: 2, second: 0 },
    ],
    grassTime: 10,
  };
  // Starts at 1000 instead of 0, so a calculation that ignores the start time fails. The level
  // found first is then passed to `levelRemaining`, as the two results must fit together.
  const at = (seconds: number) => {
    const level = getCurrentLevelAndTemplate(1000, settings, 1000 + seconds * 1000);
    return [level.levelIndex, level.remainGrassTime, levelRemaining(1000, settings, level, 1000 + seconds * 1000)];
  };
  // Level 1 lasts until 93 s, which is its 90 s plus 3 s at the start. The pause runs to 103 s and
  // level 2 to 223 s. During the pause the level index is already 2, but its 120 s stay untouched.
  // Afterwards the remaining time stops at 0.
  expect([0, 3, 92.9, 93, 103, 113, 223, 500].map(at)).toEqual([
    [1, 0, 93_000],
    [1, 0, 90_000],
    [1, 0, 100],
    [2, 10_000, 120_000],
    [2, 0, 120_000],
    [2, 0, 110_000],
    [2, 0, 0],
    [2, 0, 0],
  ]);
  const second = { levelIndex: 2, remainGrassTime: 0 };
  // With no pause left in `second`, the time is counted to the level's end even at 100 s: 223 -
  // 100 = 123 s, more than the level's own length.
  expect(levelRemaining(0, settings, second, 100_000)).toBe(123_000);
  expect(levelRemaining(0, undefined, second, 0)).toBe(0);
  // A remainder of 4.5 s shows as 5, and before the start the clock stays at the full 300.
  expect([clockAt(0, 300, 295_500), clockAt(5000, 300, 0)]).toEqual([5, 300]);
});

test('a level repeats its last part or all of its parts', () => {
  const templates = [1, 1, 2, 2, 2].map((levelIndex) => ({ group: 'watch' as const, levelIndex }));
  const parts = [0, 1, 2, 3, 4].map((temIndex) => ({ temIndex, count: 5 }));
  const indexes = (loopType?: string) =>
    refillParts(parts, getLevelTemIndexRange(templates, 2), loopType).map(({ temIndex }) => temIndex);
  // Level 2 owns the templates 2 to 4, so "last" leaves only 4. A level without templates gives no
  // parts.
  expect([indexes(), indexes('last')]).toEqual([[2, 3, 4], [4]]);
  expect(refillParts(parts, getLevelTemIndexRange(templates, 3))).toEqual([]);
});

test.each([
  // Without a clock, the round ends when the first player has answered everything well.
  [0, undefined, [[7, 3]], 'end'],
  [
    0,
    undefined,
    [
      [6, 4],
      [1, 1],
    ],
    'end',
  ],
  [
    0,
    undefined,
    [
      [5, 5],
      [1, 1],
    ],
    undefined,
  ],
  // With a clock, everybody must have finished. Players who are away don't count, and neither do robots.
  [
    300,
    200,
    [
      [7, 3],
      [1, 1],
    ],
    undefined,
  ],
  [
    300,
    200,
    [
      [7, 3],
      [5, 5],
    ],
    'end',
  ],
  [
    300,
    200,
    [
      [7, 3],
      [1, 1, 'away'],
      [0, 0, 'robot'],
    ],
    'end',
  ],
  [300, 200, [[10, 0, 'robot']], undefined],
  [300, 10, [[1, 1]], 'countdown'],
] as const)('time limit %i s, %s s left, players %j: `endRule` returns %s', (time, clock, players, end) => {
  // Robots count as ready here, so only their `robot` field can exclude them.
  const rows = players.map(([right, wrong, kind]) => ({
    right,
    wrong,
    ready: kind !== 'away',
    ...(kind === 'robot' && { robot: 'T' as const }),
  }));
  // The [1, 1] player beside [6, 4] or [5, 5] keeps `allCompleted` false, so the share of right
  // answers decides: 0.6 is just enough, 0.5 isn't.
  expect(endRule({ time, slots: 10 }, clock, rows)).toBe(end);
});

test.each([
  ['the most points', [20, 9, 0, 5], [30, 3, 0, 9], 2],
  ['more answers, even if they were wrong', [30, 3, 0, 5], [30, 3, 2, 9], 2],
  ['the earlier last answer', [30, 3, 0, 9], [30, 3, 0, 5], 2],
  ['the smaller id', [30, 3, 0, 5], [30, 3, 0, 5], 1],
] as const)('the best scorer has %s', (_, one, two, best) => {
  const rows = [one, two].map(([score, right, wrong, lastModifyTime], i) => ({
    ...{ id: i + 1, score, right, wrong, lastModifyTime },
    usetime: 0,
  }));
  // The reversed list shows that the order of the rows doesn't matter. It is a copy because
  // `reverse` changes its array.
  expect([rows, [...rows].reverse()].map((list) => findHighestScoreStudent(list)?.id)).toEqual([best, best]);
});

test('players are ranked by score, mistakes, right answers and time, and robots answer at planned times', () => {
  const row = (id: number, score: number, wrong: number, usetime: number, lastModifyTime: number, right = 2) => ({
    id,
    score,
    right,
    wrong,
    usetime,
    lastModifyTime,
  });
  const rows = [
    row(1, 20, 0, 8, 9),
    row(2, 30, 3, 8, 9),
    row(3, 20, 1, 2, 3),
    row(4, 20, 0, 8, 5),
    row(0, 20, 0, 8, 5),
    row(5, 20, 0, 7, 9),
    row(6, 20, 0, 9, 9, 3),
  ];
  // Player 2 leads on score despite three mistakes, and one mistake puts 3 last. Player 6 has more
  // right answers, 5 was faster, and 0 and 4 answered last before 1 did. Their own tie goes to the
  // smaller id.
  expect(ranked(rows).map(({ id }) => id)).toEqual([2, 6, 5, 0, 4, 1, 3]);

  // A constant instead of random numbers makes the robot's times repeatable.
  const half = () => 0.5;
  const [child, robot] = initRobot(
    [{}, { robot: 'T' as const }] as { robot?: 'T'; action?: { t: number; a: string }[] }[] as never[],
    { starttime: 1000, paces: Array(20).fill(4000) },
    robotsLike(0.9, 4),
    half,
  ) as { action?: { t: number; a: string }[] }[];
  expect(child).toEqual({});
  expect(robot!.action).toHaveLength(20);
  expect(robot!.action![0]).toEqual({ t: 1000 + 4280, a: 'T' });
});

test('the points that a player needs for the next place are an amount that answers can add up to', () => {
  const one = [{ temIndex: 0, count: 1 }];
  const friends = [{ group: 'findFriendView' }] as const;
  expect([10, 20, 21].map((gap) => pointsToWin(gap, one, friends))).toEqual([20, 20, 40]);
  const levels = [1, 2, 3].map((levelIndex) => ({ group: 'watch' as const, levelIndex }));
  const parts = levels.map((_, temIndex) => ({ temIndex, count: 5 }));
  // A gap that answers can match exactly stays as it is, such as 30. Others go up to the next
  // possible sum, and 5 isn't one, so a gap of 1 needs 10.
  expect([1, 11, 30, 31, 1001].map((gap) => pointsToWin(gap, parts, levels))).toEqual([10, 15, 30, 35, 1005]);
});

test('a round doesn’t wait for players who have no lives left', () => {
  const row = { right: 1, wrong: 3, ready: true };
  const rule = (heart: number) => endRule({ time: 0, slots: 20, heart }, undefined, [row]);
  // Three mistakes use up three lives but not four, and 0 means unlimited lives.
  expect([rule(0), rule(4), rule(3)]).toEqual([undefined, undefined, 'end']);
});

test('a relay team without lives or legs comes last, unless it had reached the finish', () => {
  const team = (group: number, legs: number, until: number, teamFinishTime?: number): TeamBatonStatus => ({
    group,
    baton: Array.from({ length: LEG_COUNT }, (_, leg) => ({ userId: leg, status: leg < legs ? 'finish' : 'wait' })),
    until,
    teamFinishTime,
  });
  const teams = [team(5, 0, 9000), team(1, 5, 0), team(2, 2, 9000), team(3, LEG_COUNT, 0, 8000), team(4, 6, 0)];
  // Team 3 has finished, so its `until` of 0 doesn't matter. Teams 4 and 1 are out and follow by
  // legs, while team 5 is behind them without a single leg, although its turn still runs.
  expect(raced(teams).map(({ group }) => group)).toEqual([3, 2, 4, 1, 5]);
});
