import { expect, test, vi } from 'vitest';
import type { Image, Node } from '../../engine';
import type { Question } from '../../protocol/records';
import { GApi } from '../kit/GApi';
import { writeCalculation } from '../question';
import { begin, openContest } from '../../tests/headless/contest';
import { classGames, type RoomName } from '../../tests/headless/rooms';

const asWall = async (room: RoomName) => {
  const contest = await openContest(room, { viewPoint: 'teacher' });
  const { pass, game } = contest;
  const anna = contest.room.enter('Anna');
  await pass(500);
  await anna.say('READY', { ready: true });
  await game.tap('readyBtn');
  await pass(6700);
  return { ...contest, anna };
};

test('a teacher sees the podium, the question of a tapped player, and all asked questions afterwards', async () => {
  const child = await openContest('light');
  await begin(child);
  expect(child.game.sees('obj_1/nt')).toBe(true);
  const { game, pass, anna } = await asWall('light');
  expect(game.sees('gathered')).toBe(true);
  expect(game.sees('obj_1/nt')).toBe(false);
  expect(game.value('slots', 'current')).toBe(-1);
  await anna.answer(0);
  await pass(500);
  await game.tap(`rank-${anna.person.id}`);
  expect(game.text('studentInfoLabel')).toBe('Anna：第2题');
  expect(game.value('slots', 'current')).toBe(1);
  await anna.answer(1, false);
  await pass(500);
  expect(game.value('slots', 'current')).toBe(2);
  await game.tap(`rank-${anna.person.id}`);
  expect(game.sees('podium')).toBe(true);
  // Nobody else has points, so only one player has steps on the podium.
  const stairs = game.value<Image[]>('podium', 'children').filter(({ skin }) => skin?.includes('stair'));
  expect(new Set(stairs.map(({ x }) => x)).size).toBe(1);

  // Two questions of the first part were answered. The review skips the others of that part, because nobody has seen
  // them.
  await pass(268_000);
  await game.tap('reviewBtn');
  expect(game.text('studentInfoLabel')).toMatch(/^1\//);
  await game.tap('btnNextNode', 'btnNextNode');
  expect(game.value('slots', 'current')).toBe(44);
});

test('the music button covers neither the review nor the name of a team', async () => {
  const { game, pass, anna } = await asWall('tower');
  await anna.answer(0);
  await pass(150_000);
  await game.tap('reviewBtn');
  expect(game.value('musicBtn', 'y')).toBe(32);
  await game.tell('back');
  // In the ready room a team's name is in the corner, so the button is on the beam.
  expect(game.value('musicBtn', 'y')).toBe(479);
});

test('the teacher’s screen shows the question of the tapped player in every game except link', async () => {
  for (const room of classGames.filter((game) => game !== 'link')) {
    const { game, pass, anna } = await asWall(room);
    if (!game.sees('wall')) throw new Error(`no wall in room ${room}`);
    const row = `rank-${anna.person.id}`;
    if (!game.sees(row)) await game.tap('btnRank');
    await pass(300);
    await game.tap(row);
    // The scene is beside the ranking, not under it.
    if (room === 'virus') expect(game.value<Node[]>('virusBox', 'children')[0]!.x).toBeGreaterThan(500);
    if (room === 'tower') expect(game.value('site1', 'x')).toBeGreaterThan(500);
    const [first] = game.value<Question[]>('game', 'questions');
    expect(game.text('childSign/question')).toBe(writeCalculation(first!));
    // A pair has two slots, but is one answer.
    if (room === 'findFriendView') {
      for (let slot = 0; slot < 4; slot++) await anna.answer(slot);
      await pass(500);
      expect(game.text('studentInfoLabel')).toBe('Anna：第3题');
    }
    await game.tap(row);
    expect(game.sees('childSign/question')).toBe(false);
  }
});

test('a disconnected player who has points stays on the podium and in the ranking', async () => {
  const { game, pass, room, anna } = await asWall('link');
  await anna.answer(0);
  room.room.moved(anna.person.id);
  await pass(1000);
  expect([game.text('podium1'), game.text('l_rank0/headName')]).toEqual(['10', 'Anna']);
});

test.each([
  ['bigStomachKing', 'king', 'scale'],
  ['ski', 'jump', 'visible'],
] as const)('the teacher’s screen shows the final scene of %s', async (room, node, field) => {
  const { game, pass, anna } = await asWall(room);
  await anna.answer(0);
  await pass(121_000);
  expect(game.value(node, field)).toSatisfy((value: number | boolean) => value === true || Number(value) < 0.8);
  await pass(3000);
  expect(game.text('place')).toBe('比赛结束！');
});

test('if nobody has points, the teacher’s screen and the phones show an encouragement, not a ranking', async () => {
  const { game, pass } = await asWall('findFriendView');
  await pass(100_000);
  expect(game.texts()).toEqual(expect.arrayContaining(['下次一定行！加油！', 'Anna']));
  const child = await openContest('findFriendView');
  const teacher = child.room.enter('王老师', 'teacher');
  await child.pass(500);
  await teacher.say('START', { mode: '' });
  await child.pass(107_000);
  expect(child.game.text('note')).toBe('下次一定行！加油！');
  expect(child.game.sees('2')).toBe(false);
});

test('the ready room shows both teams, and the teacher returns to it after the result', async () => {
  const { game, pass } = await openContest('tower', { viewPoint: 'teacher' });
  await pass(500);
  expect(game.texts()).toEqual(expect.arrayContaining(['蓝队', '红队']));

  const wall = await asWall('tower');
  vi.spyOn(GApi, 'alone', 'get').mockReturnValue(false);
  await wall.pass(170_000);
  await wall.game.tap('sureBtn');
  vi.restoreAllMocks();
  await wall.pass(300);
  expect(wall.game.text('readyBtn')).toBe('开始');
});
