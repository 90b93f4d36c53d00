import { expect, test } from 'vitest';
import { slotsOf } from '../../protocol/contest/schedule';
import { answerRightly, type } from '../../tests/browser/exam';
import type { Phone } from '../../tests/browser/room';
import { answer, begin, openContest } from '../../tests/headless/contest';
import type { Question } from '../../protocol/records';
import { tableSums } from '../../protocol/sums';
import { roomOf } from '../../tests/headless/rooms';
import type { BigNumber } from '../question';

/** Returns the first slot of a kind in the class's own contest. */
const firstOf = (group: string) => {
  const { parts, templates } = roomOf('light').settings;
  return slotsOf(parts, templates).findIndex((slot) => slot.group === group);
};

test('the list of players to throw at keeps its places and points together', async () => {
  const replies = { getUserPropNum: () => ({ itemList: [{}] }), getRoomPropData: () => ({ recordList: [] }) };
  const contest = await openContest('light', { replies });
  const { game, pass, room } = contest;
  const [anna, ben] = ['Anna', 'Ben'].map((name) => room.enter(name)) as [Phone, Phone];
  for (const phone of room.phones) await phone.say('READY', { ready: true });
  await begin(contest);
  await anna.answer(0);
  await pass(500);
  await game.tap('btnRank');
  // Place, name and points of three players, below the title.
  const lines = () =>
    game
      .texts()
      .slice(game.texts().indexOf('排行榜') + 1)
      .slice(0, 9);
  const before = lines();
  expect(before.slice(0, 3)).toEqual(['1', 'Anna', '10']);
  for (const slot of [0, 1]) {
    await ben.answer(slot);
    await pass(1100);
  }
  await game.tap('Ben');
  expect(lines()).toEqual(before);
});

test('players can throw props at each other, and each throw reduces the stock by one', async () => {
  const sent: Record<string, unknown>[] = [];
  const stock = Object.fromEntries([1, 2, 3, 4, 5, 6].map((id) => [`itemBalance${id}`, 2]));
  let thrown: { id: number; relatePkRoomJson: string }[] = [];
  const contest = await openContest('light', {
    replies: {
      getUserPropNum: () => ({ itemList: [stock] }),
      sendProp: (request: Record<string, unknown>) => {
        sent.push(request);
        return { record: { expItemId: 2, expItemBalance: 1 } };
      },
      getRoomPropData: () => ({ recordList: thrown }),
    },
  });
  const { game, pass, room } = contest;
  const anna = room.enter('李思源');
  await pass(500);
  await game.tap('readyBtn');
  await anna.say('READY', { ready: true });
  await pass(6700);
  expect(game.value('slots', 'current')).toBe(0);

  // Nobody has been chosen, so the ranking opens. A tap there chooses somebody.
  await game.tap('obj_2');
  expect(game.texts()).toContain('请选择选手');
  await game.tap('李思源');
  await game.tap('obj_2');
  await game.tap('obj_2');
  await pass(300);
  expect(sent).toHaveLength(1);
  expect(JSON.parse(String(sent[0]!.relatePkRoomJson))).toEqual({ propId: 2, playerId: anna.person.id });
  expect(game.text('obj_2/nt')).toBe('1');
  expect(game.text('obj_2/num')).toBe('9');

  // Malformed data from other players is ignored.
  thrown = [
    { id: 1, relatePkRoomJson: 'rose' },
    { id: 2, relatePkRoomJson: '{"propId":4,"playerId":1}' },
    { id: 3, relatePkRoomJson: '{"propId":99,"playerId":1}' },
  ];
  room.room.tellProp(1);
  await pass(600);
  // Thrown things disturb, even while a number is being flashed.
  expect([game.sees('thrown4'), game.value('slots', 'isFlashing')]).toEqual([true, true]);
  await pass(13_000);
  expect(game.sees('thrown4')).toBe(false);

  for (let i = 0; i < 3; i++) {
    await answer(contest, i === 1, 300);
    // Only the heart that was just lost breaks, in an animation of its own.
    expect(game.value('redHeartBox', 'children')).toHaveLength(i === 1 ? 5 : 6);
    // Waits while the next sum is flashed.
    await pass(4900);
  }
  await contest.reload();
  await pass(500);
  expect(contest.game.value('redHeartBox', 'value')).toBe(3);
  await pass(55_000);
  expect(contest.game.value('slots', 'current')).toBe(firstOf('beadToDigit'));
  await pass(2500);
  await answer(contest);
  await pass(200_000);
  expect(contest.game.text('place')).toMatch(/名/);
});

test('numbers that roll up rest in the middle one after another, before they can be added', async () => {
  const contest = await openContest('light', {
    replies: { getUserPropNum: () => ({ itemList: [] }), getRoomPropData: () => ({ recordList: [] }) },
    settings: { parts: [{ temIndex: 2, count: 3, timeLimit: 60 }] },
  });
  const { game, pass } = contest;
  await begin(contest);
  const seen = new Set<string>();
  while (!game.sees('keyboardBtnOkNode')) {
    const resting = game.sees('rollBox') && game.value<BigNumber[]>('rollBox', 'rows').find(({ alpha }) => alpha === 1);
    if (resting) seen.add(`${game.value<{ current: number }>('slots', 'template').current} ${resting.text}`);
    await pass(100);
  }
  const { qa } = game.value<{ qa: string[] }>('slots', 'question');
  expect([...seen]).toEqual(qa.map((term, i) => `${i} ${term}`));
  expect(game.sees('rollBox')).toBe(false);
  await answer(contest);
});

test('numbers typed into a table survive a reload', async () => {
  const { templates } = roomOf('light').settings;
  const contest = await openContest('light', {
    replies: { getUserPropNum: () => ({ itemList: [] }), getRoomPropData: () => ({ recordList: [] }) },
    settings: {
      templates: templates.filter(({ group }) => group === 'table'),
      parts: [{ temIndex: 0, count: 6, timeLimit: 90, lifes: 5 }],
    },
  });
  const { pass } = contest;
  await pass(500);
  await contest.game.tap('readyBtn');
  await pass(6700);
  await type(contest.game, '12');
  await contest.game.tap('keyboardBtnOkNode');
  await type(contest.game, '34');
  const cells = () => contest.game.texts().filter((text) => ['12', '34'].includes(text));
  const before = cells();
  expect(before).toEqual(expect.arrayContaining(['12', '34']));
  await contest.reload();
  await pass(500);
  expect(cells()).toEqual(before);
  // The cell that was being filled can be continued.
  await type(contest.game, '5');
  expect(contest.game.texts()).toContain('345');
});

test('a table can be corrected until the pupil opens the next one, and is submitted when time is up', async () => {
  const { templates } = roomOf('light').settings;
  const contest = await openContest('light', {
    replies: { getUserPropNum: () => ({ itemList: [] }), getRoomPropData: () => ({ recordList: [] }) },
    settings: {
      templates: templates.filter(({ group }) => group === 'table'),
      parts: [{ temIndex: 0, count: 6, timeLimit: 60, lifes: 5 }],
    },
  });
  const { pass } = contest;
  await pass(500);
  await contest.game.tap('readyBtn');
  await pass(6700);
  const enter = async (text: string) => {
    await type(contest.game, text);
    await contest.game.tap('keyboardBtnOkNode');
  };
  const points = () => contest.game.text('l_rank0/score');
  const columns = contest.game.value<{ q: string }[]>('slots', 'questions').map(({ q }) => q.split(','));
  const sums = [...tableSums(columns.slice(0, 3)).values()];
  // The last sum is wrong at first. Leading zeros don't make the others wrong.
  for (const [i, sum] of sums.entries()) await enter(i < sums.length - 1 ? sum.replace(/^(-?)/, '$10') : '999');
  await pass(1500);
  expect(points()).toBe('0');
  await contest.reload();
  await pass(500);
  expect(contest.game.sees('nextTable')).toBe(true);
  await contest.game.tap('999');
  expect(contest.game.sees('nextTable')).toBe(false);
  await contest.game.tap('keyboardBtnClearNode');
  await enter(sums.at(-1)!);
  await contest.game.tap('nextTable');
  await pass(2000);
  expect(points()).toBe(String(10 * sums.length));

  await enter(tableSums(columns.slice(3)).values().next().value!);
  await pass(60_000);
  expect(points()).toBe(String(10 * (sums.length + 1)));
});

test.each([1500, 4000])('a half-filled table counts even if the phone freezes for %i ms at its end', async (stall) => {
  const { templates } = roomOf('light').settings;
  const { game, pass, room } = await openContest('light', {
    replies: { getUserPropNum: () => ({ itemList: [] }), getRoomPropData: () => ({ recordList: [] }) },
    settings: {
      templates: templates.filter(({ group }) => group === 'table'),
      parts: [{ temIndex: 0, count: 3, timeLimit: 60, lifes: 5 }],
    },
  });
  const other = room.enter('李思源');
  await pass(500);
  await game.tap('readyBtn');
  await other.say('READY', { ready: true });
  await pass(6700);
  const columns = game.value<{ q: string }[]>('slots', 'questions').map(({ q }) => q.split(','));
  for (const sum of [...tableSums(columns).values()].slice(0, 2)) {
    await type(game, sum);
    await game.tap('keyboardBtnOkNode');
  }
  const { until } = other.told.SERVER_STEP!.at(-1)!;
  await pass(until - room.now - 300);
  // The phone still answers the server's pings.
  for (let ms = 0; ms < stall; ms += 100) {
    room.tick();
    room.room.reached(1, room.now);
  }
  await pass(4000);
  expect(other.told.SERVER_FINISH?.[0]![0].find(({ userId }) => userId === 1)).toMatchObject({ score: 20 });
});

test('a prop that has already been thrown isn’t shown again after a reload', async () => {
  const relatePkRoomJson = '{"propId":4,"playerId":1}';
  const contest = await openContest('light', {
    replies: {
      getUserPropNum: () => ({ itemList: [] }),
      getRoomPropData: () => ({ recordList: [{ id: 9, relatePkRoomJson }] }),
    },
  });
  const { pass } = contest;
  await pass(500);
  await contest.game.tap('readyBtn');
  await pass(7500);
  expect(contest.game.sees('thrown4')).toBe(true);
  await contest.reload();
  await pass(500);
  expect(contest.game.value('slots', 'current')).toBe(0);
  expect(contest.game.sees('thrown4')).toBe(false);
});

test('without a connection, the next part starts by the page’s own clock', async () => {
  const contest = await openContest('light', {
    replies: { getUserPropNum: () => ({ itemList: [] }), getRoomPropData: () => ({ recordList: [] }) },
  });
  const { game, pass } = contest;
  await pass(500);
  await game.tap('readyBtn');
  await pass(6700);
  contest.cut();
  await pass(80_000);
  const first = firstOf('beadToDigit');
  expect(game.value('slots', 'current')).toBe(first);
  await answer(contest);
  contest.mend();
  await pass(5000);
  expect(game.value('slots', 'current')).toBe(first + 1);
  const given = contest.room.store.all<{ r: string }>('select r from pkAnswers where userId = 1 order by slot');
  expect(given.map(({ r }) => r).join('')).toBe('FFT');
});

test('a connection that is lost between the last part and the result doesn’t restart anything', async () => {
  const contest = await openContest('light', {
    replies: { getUserPropNum: () => ({ itemList: [] }), getRoomPropData: () => ({ recordList: [] }) },
    settings: { parts: [{ temIndex: 0, count: 2, timeLimit: 8, lifes: 5 }] },
  });
  await begin(contest);
  const { game, pass } = contest;
  expect(game.sees('speedText')).toBe(true);
  // After the last part nothing can be thrown any more.
  while (game.sees('bar')) await pass(100);
  contest.cut();
  await pass(6000);
  expect(game.sees('speedText')).toBe(false);
});

test('pupils can change the speed of questions, and choose results before they have to type them', async () => {
  const contest = await openContest('light', {
    replies: { getUserPropNum: () => ({ itemList: [] }), getRoomPropData: () => ({ recordList: [] }) },
  });
  const { game, pass } = contest;
  await begin(contest);
  expect(game.text('speedText')).toBe('1.0秒');
  await game.tap('btn_right_big');
  expect(game.text('speedText')).toBe('1.5秒');
  await game.tap('btn_left_big', 'btn_left_big');
  expect(game.text('speedText')).toBe('0.1秒');
  // The first number keeps its old speed.
  await pass(1400);
  const { o } = game.value<{ o: string }>('slots', 'question');
  expect(game.texts()).toEqual(expect.arrayContaining(o.split(',')));
  expect(game.sees('keyboardBtnOkNode')).toBe(false);
  for (let i = 0; i < 5; i++) {
    await answer(contest);
    await pass(900);
  }
  expect(game.sees('keyboardBtnOkNode')).toBe(true);
  expect(contest.room.store.one("select count(*) n from pkAnswers where userId = 1 and r = 'T'")).toEqual({ n: 5 });

  await pass(68_000);
  expect(game.value('slots', 'current')).toBe(firstOf('beadToDigit'));
  await game.tap('gearBox/btn_1');
  await pass(1100);
  await answer(contest, true, 100);
  expect(game.sees('gearBox')).toBe(false);
  await pass(600);
  expect(game.sees('gearBox')).toBe(true);
  expect(game.value('slots', 'template')).toMatchObject({ time: 600 });
  await contest.reload();
  await pass(300);
  expect(contest.game.value('slots', 'template')).toMatchObject({ time: 600 });
});

test('on narrow screens the props don’t cover the button that checks the boards', async () => {
  const contest = await openContest('light', {
    ratio: '4:3',
    settings: { parts: [1, 10].map((temIndex) => ({ temIndex, count: 3, timeLimit: 20, lifes: 5 })), inTurn: [] },
    replies: { getUserPropNum: () => ({ itemList: [] }), getRoomPropData: () => ({ recordList: [] }) },
  });
  await begin(contest);
  // The props keep the size that they had beside the keypad.
  await contest.pass(26_000);
  await answerRightly(contest.game, 'formsDrawBead', contest.game.value<Question>('slots', 'question'));
  await contest.pass(300);
  expect(contest.room.store.one("select count(*) n from pkAnswers where userId = 1 and r = 'T'")).toEqual({ n: 1 });
});

test('a part that has been announced doesn’t start after the teacher has ended the round', async () => {
  const contest = await openContest('light', {
    replies: { getUserPropNum: () => ({ itemList: [] }), getRoomPropData: () => ({ recordList: [] }) },
  });
  const { game, pass, room } = contest;
  const teacher = room.enter('王老师', 'teacher');
  await pass(500);
  await teacher.say('START', { mode: '' });
  while (!game.sees('notice')) await pass(500);
  await pass(1500);
  await teacher.say('END', { roundId: teacher.plan.roundId });
  await pass(1500);
  expect(game.sees('gearBox')).toBe(false);
});
