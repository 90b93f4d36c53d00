import { expect, test } from 'vitest';
import { countAfterRounds, openContest } from '../../tests/headless/contest';

test.each([7, 8, 9, 10, 11, 12, 13, 14, 15])('rounds leave nothing behind: room %i', async (roomId) => {
  const contest = await openContest(roomId, {
    page: 'classpk',
    replies: { getUserPropNum: () => ({ itemList: [] }), getRoomPropData: () => ({ recordList: [] }) },
  } as never);
  const counts = await countAfterRounds(contest);
  expect(counts[2]).toEqual(counts[1]);
});
