/*
 * Plays the mole game on a headless page with prepared server replies. The tests follow a round
 * from the first tap to the stored result, then the ranking with its filters and its retry after a
 * refusal. Time passes through game.run, so the waits are part of each test's logic.
 */
import { expect, test } from 'vitest';
import { openPage, type Game } from '../../../tests/headless';
import type { Hole } from '../../play/mole/hole';
import type { Orchard } from './rules';

const myGameRank = { ranking: 2, realname: '李思源', score: 900, times: 4 };
const gameRankList = [{ ranking: 1, realname: '吴浩然', score: 1200, times: 9 }, myGameRank];

async function open() {
  const game = await openPage('thought/hitmole', {
    ratio: '4:3',
    replies: {
      // Only kind 1 has entries. Any other kind gives an empty list, which the test for the
      // ranking filters needs.
      gameRankList: ({ kind }) => (String(kind) === '1' ? { myGameRank, gameRankList } : { gameRankList: [] }),
    },
  });
  await game.run(1000);
  return game;
}

/** Taps figures of this kind until it has hit the given number. */
async function strike(game: Game, kind: 0 | 1, times: number) {
  for (let met = 0; met < times;) {
    // The moles are read anew each time, because figures rise and sink while the clock runs.
    const { moles } = game.value<Orchard>('round', 'orchard');
    const up = moles.findIndex((mole) => mole.isUp && mole.kind === kind);
    if (up >= 0) {
      // A pupil needs a moment to see who it is.
      await game.run(250);
      await game.tap(`item${up}`);
      met++;
    }
    await game.run(100);
  }
}

test('moles bring points until the time is up, and the best score is kept', async () => {
  const game = await open();
  await game.tap('start');
  await strike(game, 0, 12);
  expect(game.sees('currentScoreLabel')).toBe(true);
  // Long enough for the time to run out. Twelve hits at 100 points each make the 1200 expected
  // below.
  await game.run(150_000);
  const holes = game.value<readonly Hole[]>('round', 'holes');
  // At the end a figure looks out of every hole.
  expect(holes.filter(({ isEmpty }) => isEmpty)).toEqual([]);
  expect(game.server.results).toMatchObject([
    { mode: 'normal', levelId: '1', isSuccess: 'T', score: '1200', qright: '12', qwrong: '0' },
  ]);
  expect(game.texts()).toEqual(expect.arrayContaining(['新纪录！', '1200', '再玩一次', '排行榜']));
  await game.tap('next');
  await strike(game, 0, 2);
  // Two moles give 200 points, and three sprites take them to 100, 0 and 0 again, since the score
  // never drops below zero. The third also ends the round as a loss.
  await strike(game, 1, 3);
  await game.run(3000);
  expect(game.server.results[1]).toMatchObject({ isSuccess: 'F', qwrong: '3' });
  expect([game.text('score'), game.text('scoreTop')]).toEqual(['0', '1200']);
});

test('rankings can be chosen by period, and by score or number of rounds', async () => {
  const game = await open();
  await game.tap('rankingBtn');
  await game.run(600);
  expect(game.texts()).toEqual(expect.arrayContaining(['吴浩然', '今日最高分:1200', '2', '900']));
  await game.tap('total_2');
  await game.run(300);
  expect(game.texts()).toEqual(expect.arrayContaining(['暂无', '还没有人上榜，快来当第一名！']));
  expect(game.server.sent('gameRankList')).toMatchObject([
    { gameName: 'hitmole', kind: '1', period: 'today' },
    { kind: '2', period: 'total' },
  ]);
  await game.tap('rankingCloseBtn');
  await game.run(400);
  expect(game.texts()).toContain('开始');
});

test('a ranking that the server refused can be requested again', async () => {
  let tries = 0;
  // The counter is 0 only on the first request, so that one is refused and later ones succeed.
  const gameRankList = () => (tries++ ? { gameRankList: [myGameRank] } : { err: 1, msg: '等一下' });
  const game = await openPage('thought/hitmole', { replies: { gameRankList } });
  await game.run(1000);
  await game.tap('rankingBtn');
  await game.run(600);
  expect(game.texts()).toContain('等一下');
  await game.tap('rankingAgainBtn');
  await game.run(300);
  expect(game.texts()).toContain('李思源');
  expect(game.sees('rankingAgainBtn')).toBe(false);
});
