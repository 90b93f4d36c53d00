import { expect, test } from 'vitest';
import { countAfterRounds, openContest } from '../../tests/headless/contest';
import { classGames } from '../../tests/headless/rooms';

test.each(['light', ...classGames] as const)('repeated rounds leak no nodes, timers or listeners: %s', async (room) => {
  const contest = await openContest(room, {
    // Inside the app, another screen would follow each result.
    isAlone: true,
    replies: { getUserPropNum: () => ({ itemList: [] }), getRoomPropData: () => ({ recordList: [] }) },
  });
  const counts = await countAfterRounds(contest);
  expect(counts[2]).toEqual(counts[1]);
});
