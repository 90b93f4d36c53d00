import { expect, test } from 'vitest';
import { advance } from '../../engine/clock';
import { openPage, type Options } from '../../tests/headless';
import { browser } from '../../tests/headless/browser';
import { rounds } from './rest';

test('a break is allowed after each round, never during one, and never before a round that can’t wait', () => {
  const told = () => browser.posted.splice(0).map(({ method }) => method?.replace('antiAddiction', ''));
  const [first, second, third] = [{}, {}, {}];
  rounds.begin(first);
  rounds.end(first);
  expect(told()).toEqual(['Stop']);
  // The next round begins while the child still looks at the end of the first one, which is only removed afterwards.
  rounds.begin(second);
  rounds.end(first, 0);
  advance(9000);
  expect(told()).toEqual(['Start', 'Stop']);
  rounds.end(second);
  rounds.begin(third, true);
  advance(9000);
  expect(told()).toEqual(['Stop']);
  rounds.end(third);
  advance(8000);
  expect(told()).toEqual(['Start']);
});

const param = { type: 'plus', ncount: 2, minBit: 1, maxBit: 1, qcount: 2, qtype: 'tra', mode: 'watch' };
test.each<[page: string, start: string, options?: Options]>([
  ['thought/hyjj?levelId=1', 'start'],
  ['find/game1004', 'start'],
  ['find/game3001', 'start'],
  ['find/game3004', 'start'],
  // Without sums to play, this game has its own round.
  ['find/game3009', 'start', {}],
  ['find/translate', 'startBtn'],
  ['find/redrain', 'sureBtn'],
])('%s tells the app when its round begins and when the pupil leaves it', async (page, start, options = { param }) => {
  const game = await openPage(page, options);
  await game.run(1000);
  await game.tap(start);
  await game.until(() => game.told('antiAddictionStop').length, 'the round', 500);
  expect(game.told('antiAddictionStart')).toEqual([]);
  await game.run(1500);
  await game.tell('back');
  await game.run(600);
  if (game.sees('leave')) await game.tap('leave');
  await game.run(600);
  expect(game.told('antiAddictionStart')).toHaveLength(1);
});
