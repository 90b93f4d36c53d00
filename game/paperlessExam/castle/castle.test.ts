import { expect, test } from 'vitest';
import type { Node } from '../../../engine';
import { openPoints, placeAt, pointKind } from '../../../protocol/contest/castle';
import type { Phone } from '../../../tests/browser/room';
import { answer, countAfterRounds, openContest, takePlace, type Contest } from '../../../tests/headless/contest';
import type { BasePosition } from './field';
import type { MonsterContainer } from './monster';

/** Returns the monsters' HP that this page shows, by id. */
const seen = ({ game }: Contest) =>
  Object.fromEntries(
    game
      .value<{ enemyData: { id: number; hp: number } }[]>('castle', 'monsters')
      .map(({ enemyData }) => [enemyData.id, enemyData.hp]),
  );

/** Returns the monsters' HP that another phone was told, by id. */
function heard({ told }: Phone) {
  const hp = new Map<number, number>();
  for (const { settleMonsterInfoList } of told.SERVER_GAME_INFO ?? [])
    for (const monster of settleMonsterInfoList) hp.set(monster.id, monster.hp);
  for (const { hits } of told.SERVER_CASTLE ?? [])
    for (const [, , targets] of hits) for (const [id, left] of targets) hp.set(id, Math.min(left, hp.get(id)!));
  const [last] = told.SERVER_GAME_INFO!.slice(-1);
  return Object.fromEntries(
    [...hp].filter(([id, left]) => left > 0 && last!.settleMonsterInfoList.some((one) => one.id === id)),
  );
}

/** Returns how far (in pixels) this page shows each monster from the place where another phone would show it. */
function astray({ game, room }: Contest, { told }: Phone): number[] {
  const walks = new Map<number, { s: number; v: number; at: number }>();
  for (const { settleMonsterInfoList } of told.SERVER_GAME_INFO ?? [])
    for (const { id, s, v, at } of settleMonsterInfoList) walks.set(id, { s, v, at });
  for (const { moves } of told.SERVER_CASTLE ?? []) for (const [id, s, v, at] of moves) walks.set(id, { s, v, at });
  return game
    .value<{ enemyData: { id: number }; x: number; visible: boolean }[]>('castle', 'monsters')
    .filter(({ visible }) => visible)
    .map(({ enemyData, x }) => {
      const { s, v, at } = walks.get(enemyData.id)!;
      return Math.abs(x - placeAt(told.SERVER_GAME_INFO![0]!.map, s + (v * (room.now - at)) / 1000).x);
    });
}

/** Starts a battle: both players have chosen, and the first monsters are on their way. */
async function begin(contest: Contest, ms = 32_000): Promise<Phone> {
  const { game, room, pass } = contest;
  const anna = room.enter('Anna');
  await pass(300);
  await game.tap('readyBtn');
  await anna.say('READY', { ready: true });
  await pass(600);
  await takePlace(contest, 1);
  await anna.say('ROLE', { pointId: 12, roleId: 5 });
  await pass(ms);
  return anna;
}

test('all phones show the same HP of monsters after an answer, even after a reload', async () => {
  const contest = await openContest('castle');
  const anna = await begin(contest);
  const before = seen(contest);
  expect(Object.keys(before).length).toBeGreaterThan(1);
  await answer(contest, true, 1200);
  await anna.answer(0);
  await contest.pass(2000);
  const after = seen(contest);
  expect(after).not.toEqual(before);
  expect(after).toEqual(heard(anna));
  await contest.reload();
  await contest.pass(1500);
  expect(seen(contest)).toEqual(heard(anna));
  await answer(contest, true, 1200);
  await contest.pass(1500);
  expect(seen(contest)).toEqual(heard(anna));
  await contest.pass(6000);
  const far = astray(contest, anna);
  expect(far.length).toBeGreaterThan(1);
  expect(Math.max(...far)).toBeLessThan(10);
});

test.each([false, true])(
  'a role chosen while offline is sent again (another pupil has the place: %s)',
  async (isTaken) => {
    const contest = await openContest('castle');
    const { game, room, pass } = contest;
    const [anna] = [room.enter('Anna'), room.enter('Ben')];
    await pass(300);
    await game.tap('readyBtn');
    await anna.say('READY', { ready: true });
    while (!game.sees('spot2')) await pass(100);
    let isRefused = false;
    const choose = async (role: number) => {
      await takePlace(contest, role);
      for (let i = 0; i < 15; i++) {
        await pass(400);
        isRefused ||= game.texts().includes('这个位置已经有人了');
      }
    };
    contest.cut();
    if (isTaken) await anna.say('ROLE', { pointId: 2, roleId: 3 });
    contest.mend();
    await choose(1);
    // The same place, with another role.
    if (!isTaken) await choose(2);
    const own = anna.told.SERVER_GAME_INFO!.at(-1)!.gameUsers.find(({ userId }) => userId === 1);
    expect([own?.roleId, isRefused]).toEqual(isTaken ? [undefined, true] : [2, false]);
  },
);

test('strikes that landed while the player was offline aren’t shown as waiting', async () => {
  const contest = await openContest('castle');
  const { game, pass } = contest;
  await begin(contest, 5000);
  while (!game.sees('keyboardBtnOkNode')) await pass(100);
  // No monster has come yet, so the strike has to wait.
  await answer(contest, true, 100);
  const waiting = () => game.value('charge', 'count');
  expect(waiting()).toBe(1);
  contest.cut();
  await pass(12_000);
  contest.mend();
  await pass(4000);
  expect(waiting()).toBe(0);
});

test('the map can be dragged by its ground, but not by a figure', async () => {
  const contest = await openContest('castle');
  const { game } = contest;
  await begin(contest);
  const map = game.value<Node>('castle', 'gameBox');
  const { baseX, baseY } = game.value<Map<number, BasePosition>>('castle', 'userRolePositions').get(1)!;
  for (const [high, isMoving] of [
    [60, false],
    [180, true],
  ] as const) {
    const from = map.toStage(baseX, baseY - high);
    const { x } = map;
    // A thumb that holds the phone may be on the ground, too.
    game.press(map.toStage(baseX + 300, baseY - 180));
    await game.drag(from, { x: from.x - 200, y: from.y });
    expect(map.x < x).toBe(isMoving);
  }
});

test('only the monster that was tapped last is tinted', async () => {
  const contest = await openContest('castle', {
    before(room) {
      for (const userId of [1, 2]) room.store.add('castleStrengths', { userId, strength: 9 });
    },
  });
  const { game, pass } = contest;
  await begin(contest, 45_000);
  const monsters = game.value<MonsterContainer[]>('castle', 'monsters').filter(({ visible }) => visible);
  const tapped = [];
  for (const one of [monsters[0]!, monsters.at(-1)!]) {
    await game.tap(one.toStage(0, -40));
    await pass(400);
    tapped.push(game.value('castle', 'selectedMonster'));
    expect(monsters.filter(({ monster }) => monster.tint !== 0xffffff)).toEqual(tapped.slice(-1));
  }
  expect(tapped[0]).not.toBe(tapped[1]);
});

test('a player who shares a place sees their own figure there, and the number of the others', async () => {
  const contest = await openContest('castle', {
    before: (room) => void Array.from({ length: 20 }, (_, i) => room.enter(`Anna${i}`)),
  });
  const { game, room, pass } = contest;
  await pass(300);
  await game.tap('readyBtn');
  for (const phone of room.phones) await phone.say('READY', { ready: true });
  await pass(600);
  await room.phones[0]!.say('ROLE', { pointId: 2, roleId: 1 });
  await pass(600);
  await takePlace(contest, 2);
  await pass(1000);
  expect(game.texts()).toContain('陈小雨 +1');
});

test('every player in the field has a visible name, even in a crowd', async () => {
  const names = ['李思源', '张乐乐', '刘子涵', '赵星辰', '周可心', '何小川', '孙语桐', '林朵朵'];
  const { game, room, pass } = await openContest('castle', {
    before(room) {
      const record = JSON.stringify({ castle: { map: 1 } });
      room.store.add('pkRounds', { roomId: room.id, record, finish: '[]', createdate: '2024-01-01 00:00:00' });
      for (const name of names) room.enter(name);
    },
  });
  await pass(300);
  await game.tap('readyBtn');
  for (const phone of room.phones) await phone.say('READY', { ready: true });
  await pass(600);
  const field = openPoints(2).filter((point) => pointKind(point) === 's2');
  for (const [i, phone] of room.phones.entries()) await phone.say('ROLE', { pointId: field[i]!, roleId: 5 + (i % 4) });
  await pass(30_000);
  expect(game.value('castle', 'activePath')).toBe(2);
  expect(names.filter((name) => !game.texts().includes(name))).toEqual([]);
});

test('a player without hearts can’t answer until a new heart comes with time', async () => {
  const contest = await openContest('castle');
  await begin(contest);
  const { game, pass } = contest;
  const isOut = () => game.sees('centerTipBox');
  for (let i = 0; i < 5 && !isOut(); i++) await answer(contest, false, 2000);
  expect(isOut()).toBe(true);
  expect(game.text('heartsTip')).toMatch(/\d+秒/);
  await pass(18_000);
  expect(isOut()).not.toBe(true);
  await answer(contest, true, 1200);
});

test('a teacher can scroll and hide the ranking of a battle, and see the question of a tapped player', async () => {
  const { game, room, pass } = await openContest('castle', { viewPoint: 'teacher' });
  const anna = room.enter('李思源');
  const others = Array.from({ length: 11 }, (_, i) => room.enter(`P${i}`));
  await pass(600);
  await game.tap('readyBtn');
  await pass(600);
  const points = openPoints(1);
  for (const [i, phone] of [anna, ...others].entries())
    await phone.say('ROLE', { pointId: points[i]!, roleId: pointKind(points[i]!) === 's1' ? 1 : 6 });
  await pass(7000);
  await anna.answer(0);
  await pass(1000);
  const isAsked = () => game.value('gameAction', 'template') !== null;
  expect([isAsked(), game.value('queCheckBox', 'disabled')]).toEqual([false, true]);
  await game.tap(`rank-${anna.person.id}`);
  await pass(600);
  expect([isAsked(), game.value('gameAction', 'current')]).toEqual([true, 1]);
  await game.tap('queCheckBox');
  expect(isAsked()).toBe(false);
  const seesLast = () => game.sees(`rank-${others.at(-1)!.person.id}`);
  expect(seesLast()).toBe(false);
  const { x, y } = game.place(`rank-${anna.person.id}`);
  await game.drag({ x, y }, { x, y: y - 700 });
  expect(seesLast()).toBe(true);
  expect(game.sees('castleTeacher/rank')).toBe(true);
  await game.tap('rankCheckBox');
  expect(game.sees('castleTeacher/rank')).toBe(false);
});

test('on a narrow teacher’s screen, the ranking is shown in columns below the battle', async () => {
  const { game, room, pass } = await openContest('castle', { viewPoint: 'teacher', ratio: '4:3' });
  const phones = Array.from({ length: 6 }, (_, i) => room.enter(`P${i}`));
  await pass(600);
  await game.tap('testBtn');
  await pass(40_000);
  expect(game.value('gameBox', 'scale')).toBeGreaterThan(0.6);
  const [first, second] = phones.map(({ person }) => game.place(`rank-${person.id}`));
  expect([first!.y > 700, first!.y, first!.x < second!.x]).toEqual([true, second!.y, true]);
  // The practice note must be below the hit points.
  for (let slot = 0; !game.sees('enemyBloodBox'); slot++) {
    await phones[0]!.answer(slot);
    await pass(1000);
  }
  const box = (name: string, field: string) => game.value<number>(name, field);
  expect(box('testTip', 'y')).toBeGreaterThanOrEqual(box('enemyBloodBox', 'y') + box('enemyBloodBox', 'height'));
});

test('no questions are asked after the castle wall has fallen, even before the result is shown', async () => {
  const contest = await openContest('castle');
  await begin(contest);
  const { game, pass } = contest;
  expect(game.sees('keyboardBtnOkNode')).toBe(true);
  while (game.sees('keyboardBtnOkNode')) await pass(200);
  expect([game.value('castle', 'wall'), game.sees('place')]).toEqual([0, false]);
  await pass(4000);
  expect(game.sees('place')).toBe(true);
});

test('the next battle uses the next map, and begins with the choice of roles', async () => {
  const { game, room, pass } = await openContest('castle');
  const teacher = room.enter('王老师', 'teacher');
  await pass(300);
  await teacher.say('START', { mode: '' });
  await pass(35_000);
  expect(game.value('castle', 'isFighting')).toBe(true);
  const map = game.value<number>('castle', 'activePath');
  await teacher.say('END', { roundId: room.room.roundId });
  await pass(4000);
  expect(game.text('place')).toBe('比赛结束！');
  await game.tap('sureBtn');
  await pass(500);
  await teacher.say('START', { mode: '' });
  await pass(1000);
  expect(game.value('castle', 'activePath')).toBe(map + 1);
  expect(game.value('castle', 'isFighting')).toBe(false);
  expect(game.sees('spot2')).toBe(true);
});

test.each(['student', 'teacher'] as const)('rounds leak no nodes or timers on a %s’s page', async (viewPoint) => {
  const contest = await openContest('castle', { viewPoint });
  if (viewPoint === 'teacher') contest.room.enter('Anna');
  // The player gets a place automatically, and robots fight.
  const counts = await countAfterRounds(contest);
  expect(counts[2]).toEqual(counts[1]);
});
