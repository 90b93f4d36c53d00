import { expect, test } from 'vitest';
import { batons, runOn } from '../../../tests/bench/relay';
import type { Phone } from '../../../tests/bench/room';
import { answer, countAfterRounds, openContest, type Contest } from '../../../tests/headless/contest';

const ownLegs = ({ room }: Contest) =>
  [...batons(room).values()].find((legs) => legs.some(({ userId }) => userId === 1))!;
const isMine = (contest: Contest) => ownLegs(contest).find(({ status }) => status === 'run')?.userId === 1;

/** Four phones: two teams, in which the own child waits for the baton. */
async function start(): Promise<Contest> {
  let others: Phone[] = [];
  const contest = await openContest('relay', {
    before: (room) => (others = ['李思源', '张乐乐', '刘子涵'].map((name) => room.enter(name))),
  });
  const { game, pass } = contest;
  await pass(500);
  await game.tap('readyBtn');
  for (const phone of others) await phone.say('READY', { ready: true });
  await pass(7500);
  return contest;
}

/** The others give right answers until it is the own child's turn, or for so many seconds. */
async function wait(contest: Contest, until = () => isMine(contest), most = 90): Promise<void> {
  for (let i = 0; i < most && !until(); i++) {
    await runOn(contest.room);
    await contest.pass(1100);
  }
}

test('the baton passes from phone to phone; after the last leg all see the times', async () => {
  const contest = await start();
  const { game, pass, room } = contest;
  const visible = () => game.sees('gameAction');
  let turns = 0;
  for (; turns < 6; turns++) {
    await wait(contest);
    if (!isMine(contest)) break;
    expect(visible()).toBe(true);
    expect(game.text('tipTitle')).toContain('陈小雨(0/2)');
    await answer(contest);
    if (!turns) await answer(contest, false, 3200);
    await answer(contest);
    expect([isMine(contest), visible()]).toEqual([false, false]);
  }
  expect(turns).toBe(2);
  await wait(contest, () => game.sees('sureBtn'));
  await pass(1000);
  expect(game.texts().filter((text) => /^\d\d:\d\d\.\d+$/.test(text))).toHaveLength(2);
  expect(room.store.all('select slot from pkAnswers where userId = 1')).toHaveLength(5);
});

test('who comes back in mid-race goes on with the same leg', async () => {
  const contest = await start();
  await wait(contest);
  await answer(contest);
  const slot = contest.game.value('gameAction', 'current');
  await contest.reload();
  await contest.pass(600);
  expect(contest.game.value('gameAction', 'current')).toBe(slot);
  await answer(contest);
  expect(isMine(contest)).toBe(false);
});

test('a leg that lasts too long goes to a team mate, and the child hears of it', async () => {
  const contest = await start();
  const { game, pass } = contest;
  await wait(contest);
  const left = () => game.value<number>('pkProgressBar', 'value');
  await pass(1000);
  expect(left()).toBeGreaterThan(0.9);
  await pass(40_000);
  expect(left()).toBeLessThan(0.12);
  for (let i = 0; i < 60 && isMine(contest); i++) await pass(100);
  expect([isMine(contest), game.sees('gameAction')]).toEqual([false, false]);
  expect(game.texts()).toContain('接力棒传给队友啦！');
});

test('who comes late watches: the teams are complete', async () => {
  const contest = await openContest('relay');
  const { room, game, pass } = contest;
  const others = ['李思源', '张乐乐', '刘子涵'].map((name) => room.enter(name));
  contest.cut();
  // Longer than a seat is kept.
  await pass(62_000);
  for (const phone of others) await phone.say('READY', { ready: true });
  await pass(9000);
  contest.mend();
  await wait(contest, () => false, 8);
  expect(game.text('tipTitle')).toMatch(/^第.棒：.+\(/);
  expect(game.text('tipSubTitle')).toMatch('观众');
  expect(game.sees('gameAction')).toBe(false);
});

test('a teacher follows a team and its question, and drags the map', async () => {
  const { room, game, pass } = await openContest('relay', { viewPoint: 'teacher' });
  room.enter('李思源');
  await pass(600);
  await game.tap('readyBtn');
  await pass(7500);
  const isAsked = () => game.sees('gameAction');
  expect(isAsked()).toBe(false);
  await game.tap('rank-1');
  await pass(600);
  expect(isAsked()).toBe(true);
  await game.tap('queCheckBox');
  await pass(600);
  expect(isAsked()).toBe(false);
  await game.drag({ x: 900, y: 500 }, { x: 300, y: 500 });
  await pass(3000);
  expect(game.value('world', 'x')).toBeLessThan(-200);
});

test('rounds leave nothing behind', async () => {
  // The robots run on, and a leg that nobody runs ends by itself.
  const counts = await countAfterRounds(await openContest('relay'));
  expect(counts[2]).toEqual(counts[1]);
});
