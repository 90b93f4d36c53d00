import { expect, test } from 'vitest';
import { countAfterRounds, openContest } from '../../tests/headless/contest';
import { classGames } from '../../tests/headless/rooms';

test.each(['light', ...classGames] as const)('repeated rounds leak no nodes, timers or listeners: %s', async (room) => {
  const contest = await openContest(room, {
    // Inside the app, another screen would follow each result.
    isAlone: true,
    replies: { getUserPropNum: () => ({ itemList: [] }), getRoomPropData: () => ({ recordList: [] }) },
  });
  // Three kinds with beads take turns in this room, and the page keeps the screen of each.
  const counts = await countAfterRounds(contest, room === 'light' ? 4 : 3);
  expect(counts.at(-1)).toEqual(counts.at(-2));
});
