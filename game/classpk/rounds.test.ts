import { expect, test } from 'vitest';
import { openContest } from '../../tests/headless/contest';

test.each([7, 8, 9, 10, 11, 12, 13, 14, 15])('rounds leave nothing behind: room %i', async (roomId) => {
  const { game, pass } = await openContest(roomId, {
    page: 'classpk',
    replies: { getUserPropNum: () => ({ itemList: [] }), getRoomPropData: () => ({ recordList: [] }) },
  } as never);
  const counts = [];
  for (let round = 0; round < 3; round++) {
    await pass(500);
    await game.tap('readyBtn');
    await pass(20_000);
    while (game.text('sureBtn') === null) await pass(2000);
    await pass(2000);
    await game.tap('sureBtn');
    await pass(3000);
    counts.push(await game.call('counts'));
  }
  expect(counts[2]).toEqual(counts[1]);
});
