/*
 * Drives whole contest rooms through a real store in a temporary folder, with phones that are
 * plain objects and a clock that moves only when a test moves it. A test opens a room, lets phones
 * enter, feeds their events to the room and lets time pass in ticks. What the room sends is
 * collected per phone, and the expectations read those collections, the store or both. The store,
 * the storage and the counter of user ids are shared by the tests, so rounds and accounts of
 * earlier tests stay in the tables. A simulated restart builds a second room over the same
 * storage, which shows what survives without the old room's memory.
 */
import { mkdtempSync } from 'node:fs';
import { tmpdir } from 'node:os';
import path from 'node:path';
import { afterAll, beforeAll, expect, onTestFinished, test, vi } from 'vitest';
import type { ContestReply, PageEvents, RoundPlan, ServerEvents, StudentRankRow } from '../../protocol/contest/events';
import { ranked } from '../../protocol/contest/order';
import { slotsOf } from '../../protocol/contest/schedule';
import { questionKindOf } from '../../protocol/kinds';
import { tableSums } from '../../protocol/sums';
import { roomOf, type RoomName } from '../../tests/headless/rooms';
import { randomFrom } from '../questions/chance';
import { IN_MEMORY, Store } from '../store';
import { accountsOf } from './accounts';
import { steadyClock } from './clock';
import { createRound } from './create-round';
import { ContestStorage } from './storage';
import type { Line } from './members';
import { stockOf } from './props';
import { Room } from './room';
import type { SavedRound } from './round';
import { rooms, type ContestRoom, type RoomSettings } from './settings';

/**
 * The tests share this store and run in order, so a query has to name its own round or user.
 * Counting a whole table would also count what earlier tests left there.
 */
let folder: string;
let store: Store;
let storage: ContestStorage;
/**
 * Counts up before use, so the first pupil is 1. Ids are positive because tests tell pupils from
 * robots by the sign: robots have ids below zero. The counter isn't reset between tests, so a new
 * phone has no points and no used-up answer limit from an earlier one.
 */
let users = 0;

beforeAll(() => {
  folder = mkdtempSync(path.join(tmpdir(), 'rooms-'));
  store = new Store(folder);
  storage = new ContestStorage(store, 0);
  store.add('schools', { name: '' });
  // The rooms refer to school 1, so the school has to be added first.
  for (const { id } of rooms) store.add('pkRooms', { id, schoolId: 1 });
});
afterAll(() => store.close());

/**
 * One list per event, with an entry for each message. An event that hasn't come has no list at
 * all, which is why tests check for `undefined` rather than for an empty list. An entry can itself
 * be a tuple: SERVER_FINISH holds the result list followed by data about the round.
 */
type Told = { [Event in keyof ServerEvents]?: ServerEvents[Event][] };

/** Opens a room whose clock the test moves. `more` replaces some of its settings. */
function open(name: RoomName | number, more: Partial<RoomSettings> = {}) {
  // Tests that run once for each room pass the id, because they take it from `rooms`. Other tests
  // use a name.
  const usual = typeof name === 'number' ? rooms.find(({ id }) => id === name)! : roomOf(name);
  // The room and its settings are copied, because `rooms` is shared. Changing them in place would
  // change the room for the tests that follow.
  const own: ContestRoom = { ...usual, settings: { ...usual.settings, ...more } };
  // Each call has a clock of its own that starts at this moment, so two rooms opened by one test
  // move independently of each other.
  let now = 1_700_000_000_000;
  // A restarted room gets the same object, so its clock goes on from where it was and its random
  // numbers continue. The seed is the room's id, which makes the draws of a room repeatable.
  const world = { now: () => now, random: randomFrom(own.id), storage };
  // This is a variable because `restart` replaces the room. The phones' functions read it when
  // they are called, so after a restart they talk to the new room without being built again.
  let room = new Room(own, world);

  // Adds a phone and lets it join immediately. The id can be given so that one pupil is in several
  // rooms at once. Otherwise each call is a new user.
  function enter(viewPoint: 'student' | 'teacher' = 'student', id = ++users) {
    const told: Told = {};
    // The ranking as a page would have it, built up from the messages alone. Comparing it between
    // phones, or before and after a restart, therefore also tests that the messages carry enough.
    const rows = new Map<number, Partial<StudentRankRow>>();
    // The room gets this very object as the phone's connection. Tests that need a different
    // connection of the same pupil pass a copy, which has the same content but another identity.
    const line: Line = {
      waiting: 0,
      // A closed line only means that the connection is lost, and the room may keep the seat. A
      // pupil who leaves for good is expressed by calling `room.leave` with `true` as its third
      // argument.
      close: () => room.leave(id, line),
      send(text) {
        const { event, data } = JSON.parse(text) as { event: keyof Told; data: never };
        ((told[event] ??= []) as unknown[]).push(data);
        // The final scores come with the result, so they are merged into the rows that are already
        // known. Other fields of a row, such as its group, stay as they were.
        if (event === 'SERVER_FINISH')
          for (const { userId, score } of (data as ServerEvents['SERVER_FINISH'])[0])
            rows.set(userId, { ...rows.get(userId), score });
        if (event !== 'SERVER_RANK') return;
        const change: ServerEvents['SERVER_RANK'] = data;
        // A full ranking replaces everything. Without clearing, a player who vanished while this
        // phone was offline would stay in `rows`.
        if (change.full) rows.clear();
        // A row that isn't gone may hold only the changed fields, so it is laid over the known
        // one. A row for an unknown id starts from nothing.
        for (const { gone, ...row } of change.rows)
          if (gone) rows.delete(row.id);
          else rows.set(row.id, { ...rows.get(row.id), ...row });
      },
    };
    // Calling this again is a reconnect or a reload: the id and the line are the same, and `told`
    // keeps what was received before. `roundId` is the round whose result the page has already
    // read, or '' if there is none.
    const join = (roundId: number | '' = '') => room.join({ id, name: `P${id}`, avatar: '', viewPoint }, line, roundId);
    const say = <Event extends keyof PageEvents>(event: Event, data: PageEvents[Event]) =>
      room.receive(id, event, data);
    /** The round as this phone last received it. */
    const plan = () => told.SERVER_ROUND!.at(-1) as RoundPlan;
    join();
    return {
      id,
      told,
      rows,
      line,
      join,
      say,
      plan,
      // Takes the right answer from the plan that this phone received, so a round must have been
      // sent to it first. The default of `at` is evaluated at each call and is the room's current
      // time. Pass another time to imitate an answer that was given earlier and sent late.
      answer: (slot: number, right = true, at = now) =>
        say('ANSWER', {
          roundId: plan().roundId,
          answers: [{ slot, ua: right ? plan().questions[slot]!.a : '0.5', m: 1000, at }],
        }),
    };
  }

  return {
    enter,
    // A function, because tests destructure this object and a plain number would stay at its first
    // value.
    now: () => now,
    // A getter, so `game.room` is the present room even after `restart`. A test that destructures
    // `room` keeps the first one, so it mustn't restart and then go on using that variable.
    get room() {
      return room;
    },
    /** Moves the clock. The given phones keep their connections alive meanwhile. */
    async pass(seconds: number, phones: { id: number; line: Line }[] = []) {
      // One step is 200 ms, so `pass(3.2)` makes 16 ticks and `pass(0.2)` makes one. A time
      // between two steps is rounded up: 0.3 s gives two ticks, which is 400 ms.
      for (let i = 0; i < seconds * 5; i++) {
        now += 200;
        // A phone that is left out of the list goes silent although its line is still open. That
        // differs from a closed line, which the room learns about at once.
        for (const { id, line } of phones) room.heard(id, line);
        room.tick();
        // Lets work that a tick has started, such as storing answers or a result, go on before the
        // clock moves again. Without this pause many seconds would pass for the room while its
        // promises had no chance to settle.
        await new Promise((resolve) => setImmediate(resolve));
      }
    },
    // Begins with an empty room and restores only what the storage has. `unfinished` can list
    // rounds of other rooms too, because tests share the storage, so they are filtered by room.
    // Phones aren't connected to the new room until the test calls `join` for them.
    restart() {
      room = new Room(own, world);
      for (const { roundId, roomId: of } of storage.unfinished()) if (of === own.id) room.restore(roundId);
    },
  };
}

test('moves that a game can’t use aren’t stored', async () => {
  for (const name of ['relay', 'tower'] as const) {
    const { enter, pass } = open(name);
    const phones = [enter(), enter()];
    for (const phone of phones) await phone.say('READY', { ready: true });
    await pass(1, phones);
    // Roles and skills are used by the castle. The relay and the tower have to drop these messages
    // without leaving a row for the round.
    await phones[0]!.say('ROLE', { pointId: 1, roleId: 1 });
    await phones[0]!.say('SKILL', { n: 1 });
    expect(store.all('select * from pkMoves where roundId = ?', phones[0]!.plan().roundId)).toEqual([]);
  }
});

test('robots have answer times even in a round without pupils', () => {
  const { players } = createRound({ now: Date.now, random: randomFrom(1), storage }, roomOf('relay'), [], {
    hasTeacher: true,
    mode: '',
  });
  // The loop below would pass without checking anything if there were no players, so this comes
  // first.
  expect(players.length).toBeGreaterThan(0);
  for (const { action } of players) expect(action!.every(({ t }) => t > 0)).toBe(true);
});

test.each(['light', 'lightTeams'] as const)('in the room "%s" three kinds with beads take turns', (name) => {
  // Each of the four rounds starts from the same seed, so the change of kind isn't left to chance.
  // The expected list begins with the first kind and returns to it in the fourth round. A test
  // placed above this one that stores rounds in these rooms could shift that order.
  const kinds = [0, 1, 2, 3].map(() => {
    const world = { now: Date.now, random: randomFrom(1), storage };
    const round = createRound(world, roomOf(name), [], { hasTeacher: true, mode: '' });
    // The round has to be stored before the next is created, because the turn depends on the
    // rounds that the storage knows.
    storage.newRound(round);
    const slots = slotsOf(round.parts, round.templates);
    expect(round.questions).toHaveLength(slots.length);
    // The set keeps the order of first appearance, so index 1 is the second kind of the round, the
    // one that alternates.
    return [...new Set(slots.map(({ group }) => group))][1];
  });
  expect(kinds).toEqual(['beadToDigit', 'formsDrawBead', 'digitChoiceBead', 'beadToDigit']);
});

test('a new database doesn’t reuse the ids of earlier rounds', () => {
  const round = {
    ...createRound({ now: Date.now, random: randomFrom(1), storage }, roomOf('race'), [], {
      hasTeacher: true,
      mode: '',
    }),
  };
  const anew = new Store(IN_MEMORY);
  anew.add('schools', { name: '' });
  anew.add('pkRooms', { id: round.roomId, schoolId: 1 });
  // The same round is stored twice, and each time it has to get another id.
  const before = [storage.newRound(round), storage.newRound(round)];
  // One millisecond after the larger id, so the current time can't be equal to an id that was
  // given before.
  vi.useFakeTimers({ now: Math.max(...before) + 1 });
  // Checks two rules in one comparison. If both earlier ids were equal, the set would hold one of
  // them and the lists would differ in length. The last element says that an empty database begins
  // with the current time as its id.
  expect([...before, new ContestStorage(anew).newRound(round)]).toEqual([...new Set(before), Date.now()]);
  // The fake timers also replace `setImmediate`, which `pass` waits for. Later tests would hang if
  // the real ones didn't come back.
  vi.useRealTimers();
  // Removes the two rounds, which nobody plays, from the shared store so that later tests don't
  // find them as unfinished.
  for (const roundId of before) store.run('delete from pkRounds where id = ?', roundId);
  anew.close();
});

test('no two rooms have the same id', () => {
  const names = rooms.map(({ id, name }) => `${id} ${name}`);
  // Keeps a room only if an earlier one has the same id. With the ids 5, 7, 5 the third room is
  // listed, because the first index of 5 is 0 and not 2. A failure therefore shows the names of
  // the repeated rooms.
  expect(names.filter((_, i) => rooms.findIndex(({ id }) => id === rooms[i]!.id) !== i)).toEqual([]);
});

test('a single pupil races three robots, and the round ends when one player has answered everything', async () => {
  const { enter, pass } = open('race');
  const anna = enter();
  // Nothing starts by itself: without a tap on ready there is still no round after 20 s.
  await pass(20, [anna]);
  expect(anna.told.SERVER_ROUND).toBeUndefined();
  await anna.say('READY', { ready: true });
  await pass(3.2, [anna]);
  expect([...anna.rows.values()].filter(({ robot }) => robot)).toHaveLength(3);
  // One answer per second keeps within the limit for answers. Slots 0 to 4 are wrong and the other
  // 15 are right, which gives 15 × 10 = 150 points. Each answer reports 1000 ms, so 20 of them add
  // up to a `usetime` of 20,000.
  for (let slot = 0; slot < 20; slot++) {
    await pass(1, [anna]);
    await anna.answer(slot, slot > 4);
  }
  await pass(3, [anna]);
  const [list, { roundId }] = anna.told.SERVER_FINISH![0]!;
  expect(list[0]).toMatchObject({ userId: anna.id, qright: 15, qwrong: 5, score: 150, usetime: 20_000 });
  expect(anna.rows.get(anna.id)).toMatchObject({ right: 15, score: 150, linkAndReady: false });
  expect(anna.told.SERVER_SCORE).toEqual([{ roundId, score: 0, gain: 150 }]);
  expect(accountsOf(store, anna.id)).toMatchObject({ b1: 150, total: 150 });
  // Answers that are sent again, or given after the end, add no points.
  for (let i = 0; i < 2; i++) await anna.answer(19);
  expect(accountsOf(store, anna.id).total).toBe(150);
  expect(storage.finishList(roundId)).toEqual(list);
});

test('answers that are stored while the result is being written are in the points of the ready room', async () => {
  const { enter, pass, now } = open('again');
  const anna = enter();
  await anna.say('READY', { ready: true });
  await pass(10, [anna]);
  await anna.answer(0);
  await pass(110, [anna]);
  const at = now();
  // The real method has to be bound before the spy takes its place. Otherwise the replacement
  // below would call itself.
  const finish = storage.finish.bind(storage);
  // Holds the first call open after the result has been written: another answer arrives and a
  // second passes before the room gets the list. The nested `pass` moves the same clock as the
  // outer one. Later calls run the original method.
  vi.spyOn(storage, 'finish').mockImplementationOnce(async (round) => {
    const list = await finish(round);
    await anna.answer(1, true, at);
    await pass(1, [anna]);
    return list;
  });
  await pass(10, [anna]);
  // The result was made before the second answer, so it has 10 points. The ranking in the ready
  // room is newer and has both answers, so 20.
  expect(anna.told.SERVER_FINISH![0]![0].find(({ userId }) => userId === anna.id)).toMatchObject({ score: 10 });
  expect(anna.rows.get(anna.id)).toMatchObject({ score: 20, total: 20 });
});

test('a pupil who has finished waits at most a minute for a classmate who has stopped answering', async () => {
  const { enter, pass } = open('race');
  const [anna, ben] = [enter(), enter()];
  for (const phone of [anna, ben]) await phone.say('READY', { ready: true });
  await pass(5, [anna, ben]);
  await ben.answer(0);
  // Adds up right and wrong answers of the robots only. A growing sum shows that the round is
  // still being played while nobody else answers.
  const robotsAnswers = () =>
    [...anna.rows.values()].reduce((sum, { robot, right, wrong }) => sum + (robot ? right! + wrong! : 0), 0);
  for (let slot = 0; slot < 20; slot++) {
    await pass(1, [anna, ben]);
    // With more right answers she would end the round immediately.
    await anna.answer(slot, slot < 10);
  }
  const before = robotsAnswers();
  // Anna gave her last answer just before this. After 55 s the round still runs, and the 8 s
  // further down bring her waiting time to 63 s, beyond the minute.
  await pass(55, [anna, ben]);
  expect(robotsAnswers()).toBeGreaterThan(before);
  expect(anna.told.SERVER_FINISH).toBeUndefined();
  await pass(8, [anna, ben]);
  expect(anna.told.SERVER_FINISH).toHaveLength(1);
});

test('a pupil who was offline when the round ended gets the result on reconnecting, and offline answers count', async () => {
  const { enter, pass, now, room } = open('race');
  const anna = enter();
  await anna.say('READY', { ready: true });
  await pass(5, [anna]);
  await anna.answer(0);
  room.leave(anna.id, anna.line);
  // A moment two seconds after the connection was lost. The answer that is sent later with this
  // time counts, although the round has ended by then.
  const away = now() + 2000;
  // The round ends by itself, and the room waits for her.
  await pass(480);
  // Both are checked together: no result went to the closed line, and the room isn't idle because
  // a pupil still has to get it.
  expect([anna.told.SERVER_FINISH, room.isIdle]).toEqual([undefined, false]);
  anna.join();
  expect(anna.told.SERVER_FINISH![0]![0].find(({ userId }) => userId === anna.id)).toMatchObject({ score: 10 });
  // Answers given while she was offline count in the room's ranking, and the phone receives the round's new points.
  for (let i = 0; i < 2; i++) await anna.answer(1, true, away);
  await pass(1, [anna]);
  expect(anna.rows.get(anna.id)).toMatchObject({ right: 2, total: 20 });
  // `gain` is the sum for the round and not the increase since the last message. The second
  // message therefore says 20, although the new answer was worth 10. Sending that answer twice
  // makes no third message.
  expect(anna.told.SERVER_SCORE).toMatchObject([
    { score: 0, gain: 10 },
    { score: 0, gain: 20 },
  ]);
  room.leave(anna.id, anna.line);
  // Once she is gone and the result has been delivered, 70 s are enough for the room to become
  // idle.
  await pass(70);
  expect(room.isIdle).toBe(true);
});

// Plays two rounds, because the second one starts while an older result is known to the page. A
// page that names the older round is told about the new one and gets its result. A page that names
// the new round gets the result without the round.
test('a page that is reloaded while it shows a result gets that result again, also in later rounds', async () => {
  const { enter, pass } = open('race');
  const [teacher, anna] = [enter('teacher'), enter()];
  let last: number | '' = '';
  for (let round = 0; round < 2; round++) {
    await teacher.say('START', { mode: '' });
    const { roundId } = anna.plan();
    await pass(5, [teacher, anna]);
    await anna.answer(0);
    await teacher.say('END', { roundId });
    // The class discusses the questions.
    await pass(300, [teacher, anna]);
    for (const phone of [teacher, anna]) {
      // The page names the round whose result was read last.
      for (const [read, times] of [
        [last, 1],
        [roundId, 0],
      ] as const) {
        // Replaces the phone's lists by empty ones before it joins. `send` pushes into whatever
        // list is there, so these variables then hold only the messages caused by this join.
        const finished: ServerEvents['SERVER_FINISH'][] = (phone.told.SERVER_FINISH = []);
        const begun: unknown[] = (phone.told.SERVER_ROUND = []);
        phone.join(read);
        const told = finished.filter(([, about]) => about.roundId === roundId);
        // The number of the round is part of the comparison only so that a failure shows in which
        // round it happened.
        expect([round, begun.length, told.length]).toEqual([round, times, 1]);
      }
    }
    last = roundId;
  }
});

test('a result that is sent after a reconnect lists all players of its round, even while the next round runs', async () => {
  const { enter, pass } = open('boat');
  const [teacher, one, gone] = [enter('teacher'), enter(), enter()];
  await teacher.say('START', { mode: '' });
  const { roundId } = one.plan();
  await pass(10, [teacher, one, gone]);
  await gone.answer(0);
  teacher.line.close();
  await pass(120, [one, gone]);
  gone.line.close();
  // By now the phone that closed is no longer kept by the room, so the next round doesn't have
  // this player. The old result does, because the player answered in that round.
  await pass(70, [one]);
  await one.say('READY', { ready: true });
  await pass(20, [one]);
  teacher.join(roundId);
  const [list, { players }] = teacher.told.SERVER_FINISH![0]!;
  // `players` may contain more people than the list, but nobody from the list may be missing.
  // Otherwise the page would have a score without a name.
  expect(players!.map(({ id }) => id)).toEqual(expect.arrayContaining(list.map(({ userId }) => userId)));
});

test('answers don’t count if too fast, in the future or from another level, and a restart keeps the ranking', async () => {
  const game = open('level');
  const ben = game.enter();
  await ben.say('READY', { ready: true });
  await game.pass(3.2, [ben]);
  const score = () => ben.told.SERVER_ANSWERED!.at(-1)!.score;
  // Finds a slot by level. The parts are unrolled to one level number per slot, and the first slot
  // of the level is the base. If level 1 had 30 slots and level 2 followed, `slotOf(2, 1)` would
  // be 31.
  const slotOf = (level: number, index: number) => {
    const { parts, templates } = ben.plan();
    const levels = parts.flatMap(({ temIndex, count }) => Array<number>(count).fill(templates[temIndex]!.levelIndex!));
    return levels.indexOf(level) + index;
  };
  await game.pass(6, [ben]);
  // Twice the real time is far ahead of the room's clock. The room has to limit such times itself,
  // since they would otherwise make all 20 answers look well spaced.
  for (let i = 0; i < 20; i++) await ben.answer(slotOf(1, i), true, Date.now() * 2);
  // At most one answer a second since the start, whatever time the phone claims.
  expect(score()).toBeLessThanOrEqual(100);
  const before = score();
  await game.pass(57, [ben]);
  // Level 2 hasn't begun yet, so its question earns nothing. Five seconds later the level has
  // changed: a question of level 2 counts for 15 points, and one of level 1 adds nothing any more.
  await ben.answer(slotOf(2, 0));
  expect(score()).toBe(before);
  await game.pass(5, [ben]);
  await ben.answer(slotOf(2, 1));
  await ben.answer(slotOf(1, 25));
  expect(score()).toBe(before + 15);

  // The two removed fields depend on who is connected and has tapped, which a restart resets. The
  // rest has to be the same. `ranked` puts both lists into one order, because the rows arrive in a
  // different order after a full ranking.
  const figures = () => [...ben.rows.values()].map(({ ready: _ready, linkAndReady: _tapped, ...row }) => row);
  await game.pass(1, [ben]);
  const live = figures();
  game.restart();
  ben.join();
  expect(ranked(figures() as StudentRankRow[])).toEqual(ranked(live as StudentRankRow[]));
  await game.pass(130, [ben]);
  expect(ben.told.SERVER_FINISH).toHaveLength(1);
});

/** Plays a class contest until its tables, which have this many rows. `first`: their first slot. */
async function openTables(rows = 3) {
  const kinds = roomOf('light').settings.templates;
  // Only the table template is changed, and as a copy, since the templates belong to the shared
  // room settings.
  const { enter, pass, now } = open('light', {
    templates: kinds.map((one) => (one.group === 'table' ? { ...one, place1: [rows] } : one)),
  });
  const anna = enter();
  await anna.say('READY', { ready: true });
  await pass(4, [anna]);
  const { roundId, questions, parts, templates } = anna.plan();
  const first = slotsOf(parts, templates).findIndex(({ group }) => group === 'table');
  // Goes on until the room announces the first table as its current step. No step may have arrived
  // at the beginning, hence the optional access. The room must have a table: otherwise `first` is
  // -1 and the loop has no end.
  while (anna.told.SERVER_STEP?.at(-1)?.slot !== first) await pass(1, [anna]);
  return { anna, pass, now, roundId, questions, first };
}

test('a table takes as long as three answers, even if only its first column is sent', async () => {
  const { anna, pass, now, roundId, questions, first } = await openTables();
  // The part opens with a countdown of about three seconds, so about ten seconds remain for
  // answering.
  await pass(13, [anna]);
  // Twelve tables are sent in one message. Three neighbouring slots hold the columns of one table,
  // so table 2 begins at `first + 6`. Only that first slot carries the cells. The room still has
  // to count the table as three answers, or leaving out the other slots would get round the limit.
  const answers = Array.from({ length: 12 }, (_, table) => {
    const columns = questions.slice(first + 3 * table, first + 3 * table + 3).map(({ q }) => q.split(','));
    return { slot: first + 3 * table, ua: JSON.stringify(Object.fromEntries(tableSums(columns))), m: 9, at: now() };
  });
  await anna.say('ANSWER', { roundId, answers });
  // The limit is eleven answers in ten seconds. Four tables count as twelve, so no further table is accepted.
  expect(anna.told.SERVER_ANSWERED!.at(-1)!.score).toBe(
    4 *
      10 *
      tableSums([
        ['1', '1', '1'],
        ['1', '1', '1'],
        ['1', '1', '1'],
      ]).size,
  );
});

test('all cells of a long table count', async () => {
  const { anna, pass, now, roundId, questions, first } = await openTables(100);
  await pass(5, [anna]);
  const cells = tableSums(questions.slice(first, first + 3).map(({ q }) => q.split(',')));
  // The same cells are written twice under two keys, which makes the text for a table of 100 rows
  // especially long. It goes to all three slots, and the expected score still has each cell only
  // once.
  const ua = JSON.stringify({ ua: Object.fromEntries(cells), a: Object.fromEntries(cells) });
  await anna.say('ANSWER', { roundId, answers: [0, 1, 2].map((i) => ({ slot: first + i, ua, m: 1000, at: now() })) });
  expect(anna.told.SERVER_ANSWERED!.at(-1)).toMatchObject({ score: 10 * cells.size });
});

test('a pupil who has left gets no seat in the next round and no result of it', async () => {
  const { enter, pass, room } = open('boat');
  const [anna, ben] = [enter(), enter()];
  room.leave(ben.id, ben.line);
  await anna.say('READY', { ready: true });
  await pass(130, [anna]);
  const [list] = anna.told.SERVER_FINISH![0]!;
  // Robots are in the list as well, so it is filtered by positive ids first. Ben left before the
  // start and mustn't appear.
  expect(list.filter(({ userId }) => userId > 0)).toMatchObject([{ userId: anna.id }]);
  ben.join();
  expect(ben.told.SERVER_FINISH).toBeUndefined();
});

test('an answer that is given just after the time is up still counts', async () => {
  const { enter, pass, now } = open('boat');
  const anna = enter();
  await anna.say('READY', { ready: true });
  await pass(1, [anna]);
  const { starttime, time } = anna.plan();
  // `time` is in seconds and the clock in milliseconds. The loop stops at the first tick that is
  // at least 200 ms after the end, so the answer is certainly late, but not by more than one
  // further step.
  while (now() < starttime + 1000 * time + 200) await pass(0.2, [anna]);
  await anna.answer(0);
  expect(anna.told.SERVER_ANSWERED).toEqual([expect.objectContaining({ score: 10 })]);
  // The result is written a little after the end, and that delay is what lets the late answer into
  // the points.
  await pass(3, [anna]);
  expect(anna.told.SERVER_SCORE).toMatchObject([{ score: 0, gain: 10 }]);
});

test('answers with earlier times count only if the phone was offline at those times', async () => {
  const game = open('boat');
  const [cheat, honest] = [game.enter(), game.enter()];
  for (const phone of [cheat, honest]) await phone.say('READY', { ready: true });
  await game.pass(1, [cheat, honest]);
  await cheat.answer(0);
  await game.pass(11, [cheat, honest]);
  const { roundId, starttime, questions } = cheat.plan();
  // Builds answers for slots 1 to `count`, one per second, beginning `from` seconds after the
  // start. `seconds(5, 59)` covers the seconds 5 to 63 and leaves out slot 0, which was already
  // sent.
  const seconds = (from: number, count: number) =>
    Array.from({ length: count }, (_, i) => ({
      slot: i + 1,
      ua: questions[i + 1]!.a,
      m: 1000,
      at: starttime + (from + i) * 1000,
    }));
  honest.line.close();
  for (let i = 0; i < 60; i++) {
    await game.pass(2, [cheat]);
    // Tells the room that the phone was reached 200 ms ago. This goes on for the 120 s of the
    // loop, so the room has evidence that the phone was online at the times it claims later.
    game.room.reached(cheat.id, game.now() - 200);
  }
  expect(cheat.told.SERVER_FINISH).toHaveLength(1);
  // Calls the room directly, because one phone has no connection any more and because the return
  // value shows which slots were accepted.
  const send = (id: number, answers: ReturnType<typeof seconds>) => game.room.answer(id, roundId, answers);
  expect(await send(cheat.id, seconds(5, 59))).toMatchObject({ score: 0 });
  game.restart();
  // The refusal has to hold after a restart too. The evidence that the phone was online must
  // therefore come from the storage and not just from the old room's memory.
  expect(await send(cheat.id, seconds(5, 59))).toMatchObject({ score: 0 });
  // The last two answers can't be read, so they aren't confirmed as stored.
  const kept = [...seconds(20, 30), { slot: 1e6, ua: '', m: 0, at: 1 }, { slot: 40 } as ContestReply];
  // The thirty readable answers lie 20 to 49 s after the start, when this phone was offline, so
  // they earn 30 × 10 points. The two others are missing from `slots`, so the phone can see that
  // they weren't stored.
  expect(await send(honest.id, kept)).toMatchObject({ score: 300, slots: { length: 30 } });
  expect(accountsOf(store, honest.id).total).toBe(300);
});

test('a round that ends just after a server restart waits for phones to reconnect', async () => {
  const game = open('boat');
  const anna = game.enter();
  await anna.say('READY', { ready: true });
  await game.pass(1, [anna]);
  const { starttime, time } = anna.plan();
  const end = starttime + 1000 * time;
  // Stops one second before the end. If 90 s were left, this would pass 89.
  await game.pass((end - game.now()) / 1000 - 1, [anna]);
  const given = game.now();
  game.restart();
  // The new room passes the end about seven seconds before anybody reconnects. If it wrote the
  // result without waiting, the answer from before the restart would be lost.
  await game.pass(8);
  anna.join();
  await anna.answer(0, true, given);
  await game.pass(3, [anna]);
  expect(anna.told.SERVER_FINISH![0]![0].find(({ userId }) => userId === anna.id)).toMatchObject({ score: 10 });
});

test('a latecomer can’t claim answers from before joining, but a reconnected pupil can send offline answers', async () => {
  const game = open('boat');
  const one = game.enter();
  await one.say('READY', { ready: true });
  await game.pass(60, [one]);
  const late = game.enter();
  const { roundId, questions, starttime } = late.plan();
  // Twenty answers, one second apart. The same list is used twice: from the start of the round,
  // when the latecomer wasn't there yet, and from just after another pupil's arrival.
  const answers = (from: number) =>
    Array.from({ length: 20 }, (_, slot) => ({ slot, ua: questions[slot]!.a, m: 900, at: from + slot * 1000 }));
  await late.say('ANSWER', { roundId, answers: answers(starttime) });
  // At most as many answers as a child can give in a burst.
  expect(late.told.SERVER_ANSWERED!.at(-1)!.score).toBeLessThanOrEqual(120);
  const other = game.enter();
  const cameAt = game.now();
  other.line.close();
  // The pupil's answers are dated from 1 to 20 s after `cameAt`, so 25 s put all of them into the
  // past and into the time offline. That is why this phone gets the full 200 points and the
  // latecomer at most 120.
  await game.pass(25, [one, late]);
  other.join();
  await other.say('ANSWER', { roundId, answers: answers(cameAt + 1000) });
  expect(other.told.SERVER_ANSWERED!.at(-1)).toMatchObject({ score: 200 });
});

test('the contest clock never goes backwards, even if the system clock does', async () => {
  const game = open('boat');
  const mia = game.enter();
  await mia.say('READY', { ready: true });
  await game.pass(8, [mia]);
  await mia.answer(0);
  await game.pass(5, [mia]);
  // One more pupil joins at the current time, so that the storage has something recent for
  // `latest` to find.
  game.enter();
  // The system clock is one hour behind the room's clock. The mock is removed through
  // `onTestFinished`, so a failed expectation can't leave it in place for other tests.
  const machine = vi.spyOn(Date, 'now').mockReturnValue(game.now() - 3_600_000);
  onTestFinished(() => void machine.mockRestore());
  const now = steadyClock(storage.latest());
  const start = now();
  expect(start).toBeGreaterThanOrEqual(game.now());
  // Now the clock jumps back while it is in use, and not only between two starts. The steady clock
  // may stand still here, but it mustn't go below its first value.
  machine.mockReturnValue(0);
  expect(now()).toBeGreaterThanOrEqual(start);
});

test('all 131 answers that a phone collected while it was offline count', async () => {
  const game = open('link');
  const [kim, lou] = [game.enter(), game.enter()];
  for (const phone of [kim, lou]) await phone.say('READY', { ready: true });
  await game.pass(7, [kim, lou]);
  const { roundId, questions, starttime } = kim.plan();
  kim.line.close();
  await game.pass(150, [lou]);
  // The last of these is slot 130, dated 134 s after the start. The 150 s that have passed cover
  // it, and the whole series lies in the time without a connection.
  const answers = questions
    .slice(0, 131)
    .map(({ a }, slot) => ({ slot, ua: a, m: 1000, at: starttime + 4000 + slot * 1000 }));
  expect(await game.room.answer(kim.id, roundId, answers)).toMatchObject({ score: 1310, slots: { length: 131 } });
});

test('a pupil can give at most one answer per second, in all rooms together', async () => {
  const games = [open('race'), open('again'), open('boat')] as const;
  const id = ++users;
  // The same pupil enters three rooms. The rooms have separate clocks, but they share the storage,
  // which is where a limit across rooms can be found.
  const phones = games.map((game) => game.enter('student', id));
  for (const phone of phones) await phone.say('READY', { ready: true });
  for (const [i, game] of games.entries()) await game.pass(6, [phones[i]!]);
  for (let slot = 0; slot < 18; slot++)
    for (const [i, game] of games.entries()) {
      await phones[i]!.answer(slot);
      await game.pass(1, [phones[i]!]);
    }
  const [{ count }] = store.all<{ count: number }>(
    `select count(*) as count from pkAnswers where userId = ? and r <> ''`,
    id,
  ) as [{ count: number }];
  // 54 answers are sent, 18 in each room. Each room's clock has moved 6 + 18 = 24 s since the tap
  // on ready, so more than 24 counted answers would mean that the rooms limit the pupil
  // separately.
  expect(count).toBeLessThanOrEqual(24);
});

test('a teacher who joins can end a round that pupils have started, and they keep their points', async () => {
  const { enter, pass } = open('race');
  const [ida, jon] = [enter(), enter()];
  for (const phone of [ida, jon]) await phone.say('READY', { ready: true });
  await pass(8, [ida, jon]);
  await ida.answer(0);
  const teacher = enter('teacher');
  const { roundId, byChildren } = teacher.plan();
  expect(byChildren).toBe(true);
  // Both attempts have to fail: a pupil may not end the round, and the teacher's message names a
  // round that isn't the current one. Only the pupil's attempt is checked for a refusal.
  await ida.say('END', { roundId });
  await teacher.say('END', { roundId: roundId - 1 });
  await pass(3, [ida, jon, teacher]);
  expect(ida.told.SERVER_REFUSED).toHaveLength(1);
  expect(ida.told.SERVER_FINISH).toBeUndefined();
  await teacher.say('END', { roundId });
  await pass(3, [ida, jon, teacher]);
  expect(ida.told.SERVER_FINISH![0]![1]).toEqual({ roundId, byTeacher: true });
  expect(accountsOf(store, ida.id).total).toBe(10);
  await teacher.say('START', { mode: '' });
  expect(teacher.plan()).toMatchObject({ roundId: expect.any(Number) });
  expect(teacher.plan().roundId).not.toBe(roundId);
  // Only rounds that pupils have started carry `byChildren`, so it has to disappear with the round
  // that the teacher starts.
  expect(teacher.plan().byChildren).toBeUndefined();
});

test('a round continues while the disk is full, and latecomers can play as soon as there is space', async () => {
  const { enter, pass } = open('boat');
  const first = enter();
  await first.say('READY', { ready: true });
  await pass(8, [first]);
  const log = vi.spyOn(console, 'error').mockImplementation(() => {});
  const [{ pages }] = store.all<{ pages: number }>('select page_count as pages from pragma_page_count') as [
    { pages: number },
  ];
  // Forbids the database to grow beyond its present size, which makes SQLite report a full disk.
  // The limit is lifted again even if the test fails, because the store is shared.
  store.all(`pragma max_page_count = ${pages}`);
  onTestFinished(() => void store.all('pragma max_page_count = 1000000'));
  const filler = 'x'.repeat(3000);
  expect(() => {
    // Uses up the room that is left inside the existing pages. The loop has no other end than the
    // error, which is what the expectation wants.
    for (;;) store.add('clientLogs', { userId: 0, report: filler, createdate: '' });
  }).toThrow('full');
  const late = enter();
  for (let slot = 0; slot < 40; slot++) {
    await first.answer(slot);
    await late.answer(slot);
    await pass(1, [first, late]);
  }
  // The latecomer's 40 answers can't be stored, but that mustn't lead to one refusal for each.
  // Fewer than four messages are allowed in those 40 s.
  expect(late.told.SERVER_REFUSED!.length).toBeLessThan(4);
  expect(log.mock.calls.flat().join()).toMatch(/disk is full/);
  log.mockRestore();
  store.all('pragma max_page_count = 1000000');
  await pass(11, [first, late]);
  const { questions, starttime } = late.plan();
  // The answers are dated 6 to 25 s after the start. They reach the store only now, and all 20
  // have to count, so the lack of space may not cost the latecomer points.
  const answers = questions
    .slice(0, 20)
    .map(({ a }, slot) => ({ slot, ua: a, m: 1000, at: starttime + 6000 + slot * 1000 }));
  await late.say('ANSWER', { roundId: late.plan().roundId, answers });
  expect(late.told.SERVER_ANSWERED!.at(-1)).toMatchObject({ score: 200 });
  await pass(80, [first, late]);
  expect(late.told.SERVER_FINISH![0]![0].find(({ userId }) => userId === late.id)).toMatchObject({ score: 200 });
});

test('a latecomer in a contest of pairs plays against a robot, also after a restart', async () => {
  const { enter, pass, restart } = open('pK');
  const [one, two] = [enter(), enter()];
  for (const phone of [one, two]) await phone.say('READY', { ready: true });
  await pass(20, [one, two]);
  const late = enter();
  // Looks for a robot in the latecomer's own group. The group is read again at each call, because
  // it may change when players come or go.
  const rival = () =>
    [...late.rows.values()].find(({ id, group }) => id! < 0 && group === late.rows.get(late.id)!.group);
  await pass(12, [one, two, late]);
  expect(rival()).toMatchObject({ robot: 'T' });
  // The first two pupils have to stay together. The latecomer mustn't break up a pair that is
  // already playing.
  expect(one.rows.get(one.id)!.group).toBe(one.rows.get(two.id)!.group);
  await pass(20, [one, two, late]);
  const { right, wrong, usetime } = rival()!;
  expect(right! + wrong!).toBeGreaterThan(0);
  restart();
  for (const phone of [one, two, late]) phone.join();
  // The robot's figures must be the same as before the restart, although no time has passed in
  // which the new room could have sent changes.
  expect(rival()).toMatchObject({ right, wrong, usetime });
  // The two late players are a pair in the result, too.
  const last = enter();
  const groupOf = ({ id }: { id: number }) => last.rows.get(id)!.group;
  const pair = groupOf(last);
  while (!last.told.SERVER_FINISH) await pass(1, [one, two, late, last]);
  expect([groupOf(late), groupOf(last)]).toEqual([pair! - 1, pair]);
});

test.each([
  ['pK', 10],
  ['again', 50],
  ['relay', 170],
] as const)('%s: a pupil who has been offline for %i s still gets a seat in the next round', async (name, away) => {
  const { enter, pass, room } = open(name);
  // Five phones enter but only four get a name. The last one takes part in the room and isn't
  // addressed again.
  const [teacher, one, two, dark] = [enter('teacher'), enter(), enter(), enter(), enter()];
  await dark.say('READY', { ready: true });
  dark.line.close();
  await pass(away, [teacher, one, two]);
  await teacher.say('START', { mode: '' });
  // The phone is still offline when the teacher starts, so this shows that the room reserved a
  // seat without hearing from it.
  expect(room.has(dark.id)).toBe(true);
  dark.join();
  // A tap before this round doesn't count for the next one.
  expect(dark.rows.get(dark.id)).toMatchObject({ linkAndReady: false });
});

test.each(['pK', 'again', 'relay'] as const)('%s: the next round has no seat for a pupil who left', async (name) => {
  const { enter, pass, room } = open(name);
  const [teacher, one, gone, quick] = [enter('teacher'), enter(), enter(), enter()];
  await gone.say('READING', { on: true });
  // The third argument marks a real departure, so the seat isn't kept. The READING message that
  // follows comes from somebody who is no longer there and mustn't bring them back.
  room.leave(gone.id, gone.line, true);
  // The phone closes the last result as it leaves, and the server may read that message late.
  await gone.say('READING', { on: false });
  // This pupil reconnects, and leaves before the room has let the new connection in.
  quick.line.close();
  // The copied line is a connection that the room hasn't let in. Leaving through it still has to
  // count as leaving, and the lost first connection mustn't keep the seat.
  room.leave(quick.id, { ...quick.line }, true);
  await pass(0.4, [teacher, one]);
  await teacher.say('START', { mode: '' });
  for (const { id } of [gone, quick]) expect([one.rows.has(id), room.has(id)]).toEqual([false, false]);
});

test.each(['pK', 'again', 'castle'] as const)(
  '%s: a robot plays for a pupil who is offline when the questions begin, until the pupil reconnects',
  async (name) => {
    const game = open(name);
    const [teacher, one, dark] = [game.enter('teacher'), game.enter(), game.enter()];
    dark.line.close();
    await game.pass(1, [teacher, one]);
    await teacher.say('START', { mode: '' });
    // All rows apart from the teacher and the first pupil: the offline pupil, or whoever plays in
    // that seat.
    const others = () => [...one.rows.values()].filter(({ id }) => id !== teacher.id && id !== one.id);
    const [{ group }] = others() as [StudentRankRow];
    // The room keeps the pupil's seat for a while.
    await game.pass(name === 'castle' ? 42 : 22, [teacher, one]);
    // The seat is still the pupil's 22 s after the start, or 42 s in the castle. Two seconds later
    // a robot has it, in the same group, so the change falls within those two seconds.
    expect(others()).toMatchObject([{ id: dark.id, group }]);
    await game.pass(2, [teacher, one]);
    expect(others()).toMatchObject([{ robot: 'T', group }]);
    dark.join();
    // Rooms with steps accept the current question, so its slot is taken from the last step. Rooms
    // without steps fall back to slot 0.
    await dark.answer(dark.told.SERVER_STEP?.at(-1)!.slot ?? 0);
    await game.pass(1, [teacher, one, dark]);
    const back = { id: dark.id, group, right: 1 };
    expect(others().filter(({ score }) => score)).toEqual(expect.arrayContaining([expect.objectContaining(back)]));
    // How many answers each remaining robot row has. An unchanged list means two things: no robot
    // answered, and no robot row came or went.
    const stays = () =>
      others()
        .filter(({ id }) => id! < 0)
        .map(({ right, wrong }) => right! + wrong!);
    const before = stays();
    game.restart();
    for (const phone of [teacher, one, dark]) phone.join();
    await game.pass(30, [teacher, one, dark]);
    expect(others()).toEqual(expect.arrayContaining([expect.objectContaining(back)]));
    // The robot has given up the seat, so it answers no more.
    expect(stays()).toEqual(before);

    // A player's points stay after they leave, and their team gets a robot.
    game.room.leave(dark.id, dark.line, true);
    await game.pass(30, [teacher, one]);
    expect(others()).toEqual(expect.arrayContaining([expect.objectContaining(back)]));
    // In team rooms one more robot row appears for the player who left. In the room with pairs the
    // number stays the same, since `Number(false)` is 0.
    expect(stays().length).toBe(before.length + Number(name !== 'pK'));
  },
);

test('a pupil who reconnects after a robot scored in their place gets a new pair with another robot', async () => {
  const { enter, pass } = open('pK');
  const [teacher, one, dark] = [enter('teacher'), enter(), enter()];
  dark.line.close();
  await pass(1, [teacher, one]);
  await teacher.say('START', { mode: '' });
  await pass(35, [teacher, one]);
  // Makes sure that the robot has really scored before the pupil comes back. Only then is the seat
  // taken for good, which is the case under test.
  expect([...one.rows.values()].find(({ robot }) => robot)!.lastModifyTime).toBeGreaterThan(0);
  dark.join();
  await pass(1, [teacher, one, dark]);
  const groups = [...one.rows.values()].flatMap(({ group }) => group || []);
  // Two complete pairs: the opponent keeps the first robot in group 1, and the returning pupil
  // gets a new one in group 2. Rows without a group are dropped by the `flatMap`.
  expect(groups.sort()).toEqual([1, 1, 2, 2]);
  // A page that is reopened over the result shows the same pairs.
  await teacher.say('END', { roundId: teacher.plan().roundId });
  await pass(3, [teacher, one, dark]);
  dark.join();
  const [, { players }] = dark.told.SERVER_FINISH!.at(-1)!;
  expect(players!.find(({ id }) => id === dark.id)).toMatchObject({ group: 2 });
});

// The first number is when the phone returns and the second is the longest time its opponent may
// be alone. With `Infinity` the loop never reaches the return, so the phone stays away. Returning
// after 5 s means about five lonely seconds, and in the other cases a robot has to come by second
// 24.
test.each([
  [5, 6],
  [40, 24],
  [Infinity, 24],
])(
  'if a phone goes silent before START and returns after %d s, its opponent is alone for at most %i s',
  async (away, most) => {
    const { enter, pass } = open('pK');
    const [teacher, one, dark] = [enter('teacher'), enter(), enter()];
    await pass(3, [teacher, one, dark]);
    // The phone says nothing any more, but its connection still seems to be open.
    await pass(2, [teacher, one]);
    await teacher.say('START', { mode: '' });
    const here = [teacher, one];
    let alone = 0;
    for (let second = 0; second < 90; second++) {
      if (second === away) {
        dark.join();
        here.push(dark);
      }
      await pass(1, here);
      const { group } = one.rows.get(one.id)!;
      const opponents = [...one.rows.values()].filter((row) => row.id !== one.id && row.group === group);
      // An opponent counts as present if it is a robot or a phone that is being heard. A row alone
      // isn't enough, because the silent phone still has one.
      const isThere = ({ id, robot }: Partial<StudentRankRow>) => robot || here.some((phone) => phone.id === id);
      // Adds one for each second without a present opponent. The seconds needn't follow each
      // other, so two short gaps are added together.
      alone += Number(!opponents.some(isThere));
    }
    expect(alone).toBeLessThanOrEqual(most);
  },
);

test.each([2, 10, 18])(
  'if a phone goes dark %i s after START while it shows the last result, its opponent gets a robot 20 s after the start',
  async (seconds) => {
    const { enter, pass } = open('pK');
    const [teacher, one, reader] = [enter('teacher'), enter(), enter()];
    await reader.say('READING', { on: true });
    await teacher.say('START', { mode: '' });
    await pass(seconds, [teacher, one, reader]);
    reader.line.close();
    // The two waiting times always add up to 24 s after START, for example 18 + 6. The robot must
    // therefore be there at the same moment, no matter when the phone went dark.
    await pass(24 - seconds, [teacher, one]);
    expect([...one.rows.values()].map(({ robot }) => robot)).toEqual([undefined, 'T']);
  },
);

test('a phone that went dark with the last result on the screen gets a seat in the round that others start', async () => {
  const { enter, pass, room } = open('race');
  const [one, reader] = [enter(), enter()];
  await reader.say('READING', { on: true });
  reader.line.close();
  await one.say('READY', { ready: true });
  await pass(1, [one]);
  // A connected reader isn't waited for in this kind of room, but this one has lost the
  // connection. The room can't know whether the result is still on the screen, so it keeps a seat.
  expect(room.has(reader.id)).toBe(true);
});

test('a latecomer gets the same props as the others', async () => {
  const { enter, pass } = open('light');
  const [teacher, one] = [enter('teacher'), enter()];
  await teacher.say('START', { mode: '' });
  await pass(10, [teacher, one]);
  // The second pupil enters in the middle of this line, 10 s into the round, and is compared with
  // one who was there from the start.
  expect(stockOf(store, enter().id)).toEqual(stockOf(store, one.id));
});

test('teams are even at the start, and pupils keep their seats while offline and after a restart', async () => {
  const { enter, pass, restart } = open('again');
  const phones = [enter(), enter(), enter(), enter(), enter()];
  const [one, two, three, four, five] = phones as [(typeof phones)[0], ...typeof phones];
  const sizes = () => {
    const groups = [...one.rows.values()].map(({ group }) => group);
    return [1, 2].map((team) => groups.filter((group) => group === team).length);
  };
  // Two players of one team leave for good.
  for (const phone of [two!, four!]) phone.line.close();
  // After 61 s the two closed phones have lost their places, so only three rows are left. Had they
  // been counted, the teams would be planned for five pupils.
  await pass(61, [one, three!, five!]);
  expect(one.rows.size).toBe(3);
  for (const phone of [one, three!, five!]) await phone.say('READY', { ready: true });
  await pass(4, [one, three!, five!]);
  // Three pupils can't form even teams, so the fourth seat belongs to a robot until the latecomer
  // arrives.
  expect(sizes()).toEqual([2, 2]);
  const late = enter();
  await late.answer(0);
  three!.line.close();
  await pass(61, [one, five!, late]);
  // During a round the row stays even after 61 s offline, in contrast to the waiting time before
  // the start. Only `ready` changes.
  expect(one.rows.get(three!.id)).toMatchObject({ ready: false });
  expect(one.rows.get(late.id)).toMatchObject({ right: 1 });
  three!.join();
  await three!.answer(0);
  // After a restart the teams stay the same, whoever comes back first or stays away.
  const teams = () => [one, three!, five!, late].map(({ id }) => one.rows.get(id)?.group);
  const before = teams();
  restart();
  // The pupils return in another order, and one doesn't return at all. If teams were dealt out by
  // order of arrival, they would now differ.
  for (const phone of [late, five!, one]) phone.join();
  while (!one.told.SERVER_FINISH) await pass(0.2, [one, five!, late]);
  expect(teams()).toEqual(before);
  const list = one.told.SERVER_FINISH[0]![0];
  expect(list.filter(({ userId }) => userId > 0).map(({ userId }) => userId)).toEqual(
    expect.arrayContaining([one.id, three!.id, five!.id, late.id]),
  );
});

test('wrong answers in one message also cost lives, so later answers in it earn fewer points', async () => {
  const { enter, pass, now } = open('light');
  const anna = enter();
  await anna.say('READY', { ready: true });
  await pass(20, [anna]);
  const { roundId, questions } = anna.plan();
  // Five wrong answers come first and two right ones follow in the same message. Two right answers
  // would normally earn 20 points, but after the lost lives they bring 10 together. The order
  // within the message therefore matters.
  const answers = questions.slice(0, 7).map(({ a }, slot) => ({ slot, ua: slot < 5 ? '0.5' : a, m: 1000, at: now() }));
  await anna.say('ANSWER', { roundId, answers });
  expect(anna.told.SERVER_ANSWERED!.at(-1)).toMatchObject({ score: 10 });
});

test('a right cell of a table earns ten points even after five wrong tables', async () => {
  const { anna, pass, now, roundId, questions, first } = await openTables();
  // Sends one table with the same cells for all three slots. The five seconds before it are needed
  // because a table counts as three answers against the limit.
  const fill = async (table: number, cells: [string, string][]) => {
    await pass(5, [anna]);
    const slots = [0, 1, 2].map((i) => first + 3 * table + i);
    const ua = JSON.stringify(Object.fromEntries(cells));
    await anna.say('ANSWER', { roundId, answers: slots.map((slot) => ({ slot, ua, m: 1000, at: now() })) });
  };
  for (let table = 0; table < 5; table++) await fill(table, []);
  const columns = questions.slice(first + 15, first + 18).map(({ q }) => q.split(','));
  // Only one of the sixth table's cells is filled in. It brings the full ten points, unlike a
  // normal question after five mistakes.
  await fill(5, [...tableSums(columns)].slice(0, 1));
  expect(anna.told.SERVER_ANSWERED!.at(-1)).toMatchObject({ score: 10 });
});

test('robots that take the seats of pupils who leave have names of their own', async () => {
  const { room, enter, pass } = open('again');
  const phones = [enter(), enter(), enter()];
  for (const phone of phones) await phone.say('READY', { ready: true });
  await pass(7, phones);
  // `splice` takes the two pupils out of `phones` and returns them, so the `pass` below keeps only
  // the remaining phone alive.
  for (const { id, line } of phones.splice(1)) room.leave(id, line, true);
  await pass(2, phones);
  const names = [...phones[0]!.rows.values()].flatMap(({ robot, name }) => (robot ? name : []));
  // One robot filled the teams at the start and two took the seats of those who left. The second
  // number would be smaller if two of them shared a name.
  expect([names.length, new Set(names).size]).toEqual([3, 3]);
});

test('two towers: a latecomer takes the robot’s seat, and the higher tower has more points', async () => {
  const { enter, pass } = open('tower');
  const phones = [enter(), enter(), enter()];
  for (const phone of phones) await phone.say('READY', { ready: true });
  await pass(7, phones);
  const robots = () => [...phones[0]!.rows.values()].filter(({ robot }) => robot);
  const [{ group }] = robots() as [{ group: number }];
  const late = enter();
  phones.push(late);
  await pass(1, phones);
  expect(late.rows.get(late.id)).toMatchObject({ group });
  // The robot hadn't answered yet, so it isn't in the ranking.
  expect(robots()).toEqual([]);
  for (let slot = 0; slot < 10; slot++) {
    // The first pupil is right only in slots 0, 3, 6 and 9, so in four of ten. The others are
    // right each time. That makes the teams unequal, which the comparison of the towers needs.
    for (const [i, phone] of phones.entries()) await phone.answer(slot, i > 0 || slot % 3 === 0);
    await pass(4, phones);
  }
  await pass(3, phones);
  const [left, right] = late.told.SERVER_STEP!.at(-1)!.heights!;
  const points = (team: number) =>
    late.told.SERVER_FINISH![0]![0].reduce(
      (sum, { userId, score }) => sum + (late.rows.get(userId)?.group === team ? score : 0),
      0,
    );
  // With equal heights the next check could pass without proving anything.
  expect(left).not.toBe(right);
  expect(left > right).toBe(points(1) > points(2));
});

test('two towers: an offline answer counts if it was given before the next question appeared', async () => {
  const { enter, pass, now } = open('tower');
  const [one, two, away] = [enter(), enter(), enter()];
  for (const phone of [one, two, away]) await phone.say('READY', { ready: true });
  await pass(7, [one, two, away]);
  away.line.close();
  for (const phone of [one, two]) await phone.answer(0);
  // The answer's time is taken two seconds after the others answered, while the first question is
  // still open. Two seconds later the next question is there, and only then does the phone
  // reconnect and send.
  await pass(2, [one, two]);
  const at = now();
  await pass(2, [one, two]);
  expect(one.told.SERVER_STEP!.at(-1)).toMatchObject({ slot: 1 });
  away.join();
  await away.answer(0, true, at);
  expect(away.told.SERVER_ANSWERED!.at(-1)).toMatchObject({ score: 10 });
});

test('a pupil who still reads the last result doesn’t delay the next round, and can join it later', async () => {
  for (const name of ['race', 'again', 'relay'] as const) {
    const { enter, pass, room } = open(name);
    const [one, reader] = [enter(), enter()];
    await reader.say('READING', { on: true });
    await one.say('READY', { ready: true });
    await pass(20, [one, reader]);
    // The relay keeps a seat for the reader, while the other two rooms go on without one until the
    // result is closed.
    expect(room.has(reader.id)).toBe(name === 'relay');
    expect(one.rows.has(reader.id)).toBe(name === 'relay');
    const runners = one.told.SERVER_BATON?.flat().flatMap(({ baton }) =>
      baton.filter(({ status }) => status === 'run'),
    );
    // Even with a seat the reader mustn't hold the baton, since nobody would run. In rooms without
    // a baton the left side is `undefined`, so this passes there.
    expect(runners?.at(-1)?.userId).not.toBe(reader.id);
    await reader.say('READING', { on: false });
    await pass(1, [one, reader]);
    expect(room.has(reader.id)).toBe(true);
  }
});

/** One pupil starts a round while another one still reads the last result. */
async function startWhileReading(seconds: number) {
  const opened = open('boat');
  const [one, reader] = [opened.enter(), opened.enter()];
  await reader.say('READING', { on: true });
  await one.say('READY', { ready: true });
  await opened.pass(seconds, [one, reader]);
  return { ...opened, one, reader };
}

test('a pupil can’t claim answers from the time when they still read the last result', async () => {
  const { one, reader, pass, now } = await startWhileReading(100);
  await reader.say('READING', { on: false });
  await pass(0.4, [one, reader]);
  const { roundId, questions } = reader.plan();
  // Claims 90 answers, dated from 91 s to 2 s ago. The phone was connected and reading all that
  // time, so the room knows that they can't have been given then.
  const answers = questions
    .slice(0, 90)
    .map(({ a }, slot) => ({ slot, ua: a, m: 900, at: now() - 91_000 + 1000 * slot }));
  await reader.say('ANSWER', { roundId, answers });
  // At most as many answers as a child can give in a burst.
  expect(reader.told.SERVER_ANSWERED!.at(-1)!.score).toBeLessThanOrEqual(120);
});

test('a pupil can close the last result and play while offline, and all answers count', async () => {
  const { one, reader, pass, now, room } = await startWhileReading(20);
  reader.line.close();
  const from = now();
  await pass(80, [one]);
  // The new connection's first frames can arrive before the room has let it in.
  room.heard(reader.id, { ...reader.line });
  reader.join();
  const { roundId, questions } = reader.plan();
  // Twenty answers, 1.9 s apart, the last one 38 s after the connection was lost. The room was
  // never told that the result was closed, so it has to accept that this happened offline.
  const answers = questions.slice(0, 20).map(({ a }, slot) => ({ slot, ua: a, m: 1900, at: from + 1900 * (slot + 1) }));
  await reader.say('ANSWER', { roundId, answers });
  expect(reader.told.SERVER_ANSWERED!.at(-1)).toMatchObject({ score: 200 });
});

test('offline answers count, even if the connection broke just after the start', async () => {
  const { enter, pass, now } = open('boat');
  const [one, other] = [enter(), enter()];
  for (const phone of [one, other]) await phone.say('READY', { ready: true });
  // A single tick, and the second phone isn't heard during it. The connection then breaks almost
  // at the start, before the room knows much about this phone.
  await pass(0.2, [one]);
  other.line.close();
  const { roundId, starttime, questions } = other.plan();
  await pass(50, [one]);
  other.join(roundId);
  const answers = questions.slice(0, 20).map(({ a }, slot) => ({ slot, ua: a, m: 1900, at: starttime + 2000 * slot }));
  // Guards the test itself: if the last answer were dated in the future, it could be refused for
  // that reason instead.
  expect(answers.at(-1)!.at).toBeLessThan(now());
  await other.say('ANSWER', { roundId, answers });
  expect(other.told.SERVER_ANSWERED!.at(-1)).toMatchObject({ score: 200 });
});

test('a phone that comes back is told that the round is over, even if the result can’t be stored yet', async () => {
  const { enter, pass } = open('boat');
  const [teacher, anna] = [enter('teacher'), enter()];
  await teacher.say('START', { mode: '' });
  const { roundId } = anna.plan();
  await pass(8, [teacher, anna]);
  anna.line.close();
  await teacher.say('END', { roundId });
  // No time passes between END and this join, so the result can't have been written by a tick. The
  // page must still learn that its round is over.
  anna.join(roundId);
  expect(anna.told.SERVER_OVER).toEqual([{ roundId, byTeacher: true }]);
});

test('a pupil who goes offline while reading the last result and stays away isn’t in the room afterwards', async () => {
  const { one, reader, pass, room } = await startWhileReading(20);
  reader.line.close();
  while (!one.told.SERVER_FINISH) {
    await pass(1, [one]);
    // Checked in each second of the round: the absent reader isn't in the room, and the ranking
    // keeps its four rows without changing for them.
    expect([room.has(reader.id), one.rows.size]).toEqual([false, 4]);
  }
  await pass(1, [one]);
  expect([...one.rows.keys()].filter((id) => id > 0)).toEqual([one.id]);
});

test('a pupil who reads the last result for the whole round isn’t ranked, but one who goes offline is', async () => {
  const { enter, pass, room } = open('again');
  const [teacher, one, reader, other] = [enter('teacher'), enter(), enter(), enter()];
  for (const phone of [reader, other]) await phone.say('READING', { on: true });
  await teacher.say('START', { mode: '' });
  expect(room.has(reader.id)).toBe(true);
  await pass(1, [teacher, one, reader, other]);
  // This pupil closes the result and only then loses the connection, so they count as a player
  // without a single answer. The other one never closes it and is left out of the result and the
  // points.
  await other.say('READING', { on: false });
  other.line.close();
  await pass(130, [teacher, one, reader]);
  const [list] = one.told.SERVER_FINISH![0]!;
  const children = list.map(({ userId }) => userId).filter((id) => id > 0);
  expect(children.sort((a, b) => a - b)).toEqual([one.id, other.id]);
  expect(reader.told.SERVER_SCORE).toBeUndefined();
});

test('latecomers keep crews even: they take robots’ seats, or the other crews get new robots', async () => {
  const { enter, pass, room, now } = open('boat');
  const phones = [enter(), enter(), enter(), enter()];
  for (const phone of phones) await phone.say('READY', { ready: true });
  await pass(7, phones);
  // Rebuilds the players from the stored round instead of reading the ranking, because the ranking
  // doesn't show who has a seat. `advance` replays the round up to the current time.
  const players = () => {
    const round = storage.round(room.roundId)!;
    round.advance(now());
    return [...round.players.values()];
  };
  const crews = () => {
    const seated = players().filter(({ isSeated }) => isSeated);
    return [1, 2, 3, 4].map((team) => seated.filter(({ group }) => group === team).length);
  };
  // Four pupils and four robots fill the four crews with two each. Every latecomer replaces one
  // robot, so the sizes stay the same until eight pupils play.
  for (let late = 0; late < 4; late++) {
    phones.push(enter());
    await pass(4, phones);
    expect(crews()).toEqual([2, 2, 2, 2]);
  }
  // Robots that gave up their seats stop answering until they are needed again.
  const robots = players().filter(({ robot }) => robot);
  const answers = () => robots.map(({ id }) => phones[0]!.rows.get(id)?.lastModifyTime);
  const before = answers();
  await pass(20, phones);
  expect([before.length, answers()]).toEqual([3, before]);
  phones.push(enter());
  await pass(1, phones);
  // The ninth pupil makes one crew of three, so the other three crews need robots again. The three
  // former robots return to the game: 9 + 3 players in all, and no new ones.
  expect([crews(), players().length]).toEqual([[3, 3, 3, 3], phones.length + robots.length]);
});

test('all phones have the same ranking after two pupils join late at the same time', async () => {
  const { enter, pass } = open('boat');
  const phones = [enter('teacher'), enter(), enter(), enter(), enter()];
  await phones[0]!.say('START', { mode: '' });
  await pass(8, phones);
  phones.push(enter(), enter());
  await pass(1, phones);
  // The rows are sorted by id because each phone received them in its own order. Only the contents
  // have to agree, and the teacher's copy is the one the others are compared with.
  const [first, ...others] = phones.map(({ rows }) => [...rows.values()].sort((a, b) => a.id! - b.id!));
  for (const rows of others) expect(rows).toEqual(first);
});

test('relay: only a team’s runner can answer, and the baton skips a runner whose phone is offline', async () => {
  const game = open('relay');
  const phones = [game.enter(), game.enter(), game.enter(), game.enter()];
  const [one, two, three, four] = phones as [
    (typeof phones)[0],
    (typeof phones)[0],
    (typeof phones)[0],
    (typeof phones)[0],
  ];
  for (const phone of phones) await phone.say('READY', { ready: true });
  await game.pass(4.2, phones);
  const group = one.rows.get(one.id)!.group!;
  // Each message lists teams, so `flat` gives all reports in the order they came, and the last one
  // for this group is the present state.
  const legs = () => one.told.SERVER_BATON!.flat().findLast((team) => team.group === group)!.baton;
  expect([one.rows.size, legs().length, legs()[0]]).toEqual([6, 9, { status: 'run', userId: one.id }]);
  const { parts, templates } = one.plan();
  // `batonIndex` counts from 1, and the legs here count from 0, so leg 0 looks for 1.
  const legSlots = (leg: number) =>
    slotsOf(parts, templates).flatMap(({ batonIndex }, slot) => (batonIndex === leg + 1 ? [slot] : []));

  // A team mate's answer doesn't count before their turn.
  const mate = [three, four, two].find((phone) => one.rows.get(phone.id)!.group === group)!;
  await mate.answer(legSlots(1)[0]!);
  expect(one.rows.get(mate.id)).toMatchObject({ right: 0 });
  await game.pass(1.2, phones);
  await one.answer(legSlots(0)[0]!);
  await game.pass(0.4, phones);
  expect(
    legs()
      .map(({ status }) => status)
      .slice(0, 2),
  ).toEqual(['finish', 'run']);
  // The second runner may be a robot, which has no phone. Then there is no connection to break and
  // this part is skipped.
  const runner = phones.find(({ id }) => id === legs()[1]!.userId);
  if (runner) {
    runner.line.close();
    await game.pass(6, phones);
    expect(legs()[1]!.userId).not.toBe(runner.id);
    runner.join();
  }

  const figures = () => [...one.rows.values()].map(({ ready: _ready, linkAndReady: _tapped, ...row }) => row);
  await game.pass(20, phones);
  const [live, baton] = [figures(), legs()];
  game.restart();
  one.join();
  expect([ranked(figures() as StudentRankRow[]), legs()]).toEqual([ranked(live as StudentRankRow[]), baton]);
  for (const phone of [two, three, four]) phone.join();
  await game.pass(240, phones);
  expect(one.told.SERVER_FINISH).toHaveLength(1);
});

test('relay: after a team’s finish each turn still has one answer, which earns points but isn’t counted', async () => {
  const { enter, pass, now } = open('relay');
  const phones = Array.from({ length: 6 }, () => enter());
  for (const phone of phones) await phone.say('READY', { ready: true });
  await pass(8, phones);
  const { rows, told, plan } = phones[0]!;
  const { roundId, parts, templates, questions } = plan();
  const legs = slotsOf(parts, templates).map(({ batonIndex }) => batonIndex! - 1);
  const group = rows.get(phones[0]!.id)!.group;
  // Both first runners answer, because nobody would wait for a team without answers.
  for (const phone of phones) await phone.answer(0);
  await pass(1.2, phones);
  // Turn 0 was the answer above, and turns 1 to 8 finish the nine legs. Turns 9 to 11 come after
  // the finish and all use the first question beyond the legs, each time with a different runner.
  for (let turn = 1; turn < 12; turn++) {
    const { baton, honoured } = told.SERVER_BATON!.flat().findLast((team) => team.group === group)!;
    const leg = baton.findIndex(({ status }) => status === 'run');
    // Once no leg is running, `leg` is -1 and there is no baton entry. The report then names the
    // pupil on turn in `honoured`.
    const runner = phones.find(({ id }) => id === (baton[leg]?.userId ?? honoured))!;
    const slot = legs.indexOf(Math.min(turn, 9));
    // The last runner makes a mistake.
    const answers = [slot, slot + 1].map((one) => {
      return { slot: one, ua: turn < 11 ? questions[one]!.a : '0.5', m: 1000, at: now() };
    });
    await runner.say('ANSWER', { roundId, answers });
    await pass(1.2, phones);
  }
  const team = [...rows.values()].filter((row) => row.group === group);
  // Twelve turns give each of the three pupils four answers. Eleven are right and the last is
  // wrong, which makes 110 points, or 40 + 40 + 30. The two answers sent per turn don't double
  // this.
  expect(team.map(({ score }) => score).sort()).toEqual([30, 40, 40]);
  // Only the nine legs count in the figures, so each pupil has three right answers of 1000 ms. The
  // wrong answer came after the finish and isn't counted either.
  for (const row of team) expect(row).toMatchObject({ right: 3, wrong: 0, usetime: 3000 });
});

test('relay: a late answer from an earlier turn doesn’t use up the current turn', async () => {
  const { enter, pass, now } = open('relay');
  const phones = Array.from({ length: 6 }, () => enter());
  for (const phone of phones) await phone.say('READY', { ready: true });
  await pass(8, phones);
  const [one] = phones as [(typeof phones)[0]];
  const group = one.rows.get(one.id)!.group!;
  const runner = () => one.told.SERVER_BATON!.flat().findLast((team) => team.group === group)!.baton[0]!.userId;
  const first = phones.find(({ id }) => id === runner())!;
  const given = now();
  // Nobody answers, so the baton goes round the team.
  while (runner() === first.id) await pass(1, phones);
  // The first loop waits until the baton has left this pupil, the second until it is back. Their
  // old answer then belongs to an earlier turn of the same leg.
  while (runner() !== first.id) await pass(1, phones);
  const { roundId, questions } = first.plan();
  await first.say('ANSWER', {
    roundId,
    answers: [
      { slot: 0, ua: '0.5', m: 1000, at: given },
      { slot: 1, ua: questions[1]!.a, m: 1000, at: now() },
    ],
  });
  await pass(1, phones);
  // The old wrong answer is ignored and doesn't count as a mistake. If it used up the turn, the
  // right one behind it in the message would be lost.
  expect(one.rows.get(first.id)).toMatchObject({ right: 1, wrong: 0 });
});

test('relay: a runner who replaces an offline team mate has the full 20 s to answer', async () => {
  const { enter, pass, now } = open('relay');
  const away = enter();
  const phones = Array.from({ length: 5 }, () => enter());
  away.line.close();
  for (const phone of phones) await phone.say('READY', { ready: true });
  await pass(1, phones);
  const { rows, told } = phones[0]!;
  const { baton, until } = told.SERVER_BATON!.flat().findLast(({ group }) => group === rows.get(away.id)!.group)!;
  const runner = phones.find(({ id }) => id === baton[0]!.userId)!;
  // The time runs from the start of the round and not from when the offline pupil was called, so
  // the replacement loses nothing.
  expect(until - runner.plan().starttime).toBe(20_000);
  // Waits until the turn is over by at least 200 ms and then sends an answer given 100 ms before
  // its end. The room has to allow for that journey and credit it.
  while (now() < until + 200) await pass(0.2, phones);
  await runner.answer(0, true, until - 100);
  await pass(1, phones);
  expect(rows.get(runner.id)).toMatchObject({ right: 1 });
});

test('relay: nobody waits for a team whose only pupil with lives is offline', async () => {
  const { enter, pass } = open('relay');
  const phones = Array.from({ length: 6 }, () => enter());
  for (const phone of phones) await phone.say('READY', { ready: true });
  await pass(8, phones);
  const [{ told, plan, rows }] = phones as [(typeof phones)[0]];
  const legs = slotsOf(plan().parts, plan().templates).map(({ batonIndex }) => batonIndex! - 1);
  // Remembers which slots each pupil has used, because a repeated answer to the same slot would do
  // nothing and the loop would stop making progress.
  const given = new Map(phones.map(({ id }) => [id, new Set<number>()]));
  let there = phones;
  // The second team makes mistakes until only its last pupil has lives.
  while (there.length === 6 || told.SERVER_BATON!.flat().every(({ teamFinishTime }) => !teamFinishTime)) {
    for (const group of [1, 2]) {
      const { baton } = told.SERVER_BATON!.flat().findLast((team) => team.group === group)!;
      const leg = baton.findIndex(({ status }) => status === 'run');
      const runner = there.find(({ id }) => id === baton[leg]?.userId);
      // While all six are online, the first team stays still and only the second makes mistakes.
      // When one pupil has gone, the first team starts to answer correctly until it finishes.
      if (!runner || (group === 1 && there.length === 6)) continue;
      const slot = legs.findIndex((one, i) => one === leg && !given.get(runner.id)!.has(i));
      given.get(runner.id)!.add(slot);
      await runner.answer(slot, group === 1);
    }
    await pass(1.2, there);
    // Counts the pupils of team 2 with fewer mistakes than lives. When exactly one remains, that
    // phone is closed, so nobody in the team can run.
    const left = phones.filter(({ id }) => rows.get(id)!.group === 2 && rows.get(id)!.wrong! < plan().heart);
    if (left.length > 1 || there.length < 6) continue;
    left[0]!.line.close();
    there = phones.filter((phone) => phone !== left[0]);
  }
  // Slightly more than a minute after the first team's finish. The round must be over by then,
  // although the second team will never get there.
  await pass(62, there);
  expect(there[0]!.told.SERVER_FINISH).toHaveLength(1);
});

test('relay: each team has somebody who can run, even if pupils are offline or read the last result', async () => {
  for (const isReading of [false, true]) {
    const game = open('relay');
    const phones = Array.from({ length: 6 }, () => game.enter());
    await game.pass(1, phones);
    // Every second phone stays. If pupils were simply dealt out alternately, these three would
    // form one team and the other would have nobody to run.
    const there = phones.filter((_, i) => i % 2);
    for (const phone of phones.filter((_, i) => i % 2 === 0))
      if (isReading) await phone.say('READING', { on: true });
      else phone.line.close();
    for (const phone of there) await phone.say('READY', { ready: true });
    await game.pass(isReading ? 16 : 1, isReading ? phones : there);
    // Robots and present pupils are the ones who can run. Both groups must appear among them.
    const runners = [...there[0]!.rows.values()].filter(({ id }) => id! < 0 || there.some((phone) => phone.id === id));
    expect(new Set(runners.map(({ group }) => group))).toEqual(new Set([1, 2]));
  }
});

test('castle: correct answers hit monsters, and latecomers and a restarted server continue the same battle', async () => {
  const game = open('castle');
  const [eva, finn] = [game.enter(), game.enter()];
  for (const phone of [eva, finn]) await phone.say('READY', { ready: true });
  await game.pass(1, [eva, finn]);
  const { roundId } = eva.plan();
  // The start time is 0 while roles are still being chosen, and a later message brings the real
  // one.
  expect(eva.plan().starttime).toBe(0);
  await eva.answer(0);
  // The second choice replaces the first. The other pupil then asks for the same point and doesn't
  // get it, so only their next request shows up below.
  await eva.say('ROLE', { pointId: 2, roleId: 5 });
  await eva.say('ROLE', { pointId: 2, roleId: 2 });
  await finn.say('ROLE', { pointId: 2, roleId: 1 });
  await finn.say('ROLE', { pointId: 8, roleId: 8 });
  await game.pass(0.6, [eva, finn]);
  const info = () => eva.told.SERVER_GAME_INFO!.at(-1)!;
  expect(info().gameUsers).toEqual(
    expect.arrayContaining([
      { userId: eva.id, pointId: 2, roleId: 2 },
      { userId: finn.id, pointId: 8, roleId: 8 },
    ]),
  );
  expect(eva.told.SERVER_ROUND!.at(-1)).toMatchObject({ roundId, starttime: expect.any(Number) });
  // The latest message may carry just the changes and no questions. They are then taken from the
  // first one, which is also why the phone's own `answer` isn't used here.
  const { questions } = eva.plan().questions ? eva.plan() : (eva.told.SERVER_ROUND![0] as RoundPlan);
  const answer = (slot: number) =>
    eva.say('ANSWER', { roundId, answers: [{ slot, ua: questions[slot]!.a, m: 1000, at: Number.MAX_SAFE_INTEGER }] });
  await game.pass(6, [eva, finn]);
  for (let slot = 1; slot < 25; slot++) {
    await game.pass(2, [eva, finn]);
    await answer(slot);
  }
  await eva.say('SKILL', { n: 1 });
  await eva.say('SKILL', { n: 1 });
  await game.pass(0.4, [eva, finn]);
  const hits = eva.told.SERVER_CASTLE!.flatMap((told) => told.hits).filter(([id]) => id === eva.id);
  expect(hits.length).toBeGreaterThan(0);
  // The skill was asked for twice in a row, but it may hit at most once.
  expect(hits.filter(([, key]) => key === 'hit-3-1').length).toBeLessThan(2);

  const late = game.enter();
  await game.pass(1, [eva, finn, late]);
  finn.join();
  const live = finn.told.SERVER_GAME_INFO!.at(-1);
  expect(live!.gameUsers.map(({ userId }) => userId)).toContain(late.id);
  game.restart();
  finn.join();
  // No time has passed since `live` was read, so the battle that is rebuilt from the storage has
  // to match it in every detail.
  expect(finn.told.SERVER_GAME_INFO!.at(-1)).toEqual(live);
  for (const phone of [eva, late]) phone.join();
  await game.pass(215, [eva, finn, late]);
  expect(eva.told.SERVER_FINISH![0]![0].find(({ userId }) => userId === eva.id)!.damage).toBeGreaterThan(0);
  // There are five maps in turn, so 2 is followed by 3, and 5 by 5 % 5 + 1 = 1.
  expect(storage.nextMap(6)).toBe((live!.map % 5) + 1);
  expect(storage.strength(eva.id)!.strength).toBeGreaterThan(storage.strength(finn.id)!.strength);
});

test('castle: replaying the stored round gives the live battle, even if answers had to wait for the disk', async () => {
  const game = open('castle');
  const phones = Array.from({ length: 8 }, () => game.enter());
  for (const phone of phones) await phone.say('READY', { ready: true });
  await game.pass(1, phones);
  const { roundId, questions } = phones[0]!.plan();
  for (const [i, phone] of phones.entries())
    await phone.say('ROLE', { pointId: 1 + 2 * i, roleId: (i < 2 ? 1 : 5) + (i % 4) });
  const random = randomFrom(3);
  for (let slot = 0; slot < 60; slot++) {
    for (const phone of phones) {
      const ua = random() < 0.8 ? questions[slot]!.a : '0.5';
      // Isn't awaited on purpose, so storing overlaps with the ticks that follow. The stored order
      // and times still have to lead to the same battle.
      void phone.say('ANSWER', { roundId, answers: [{ slot, ua, m: 1000, at: game.now() }] });
      await game.pass(0.4, phones);
    }
    // Joining again makes the room send the full state of the game, which can be compared with a
    // replay at the same moment.
    phones[0]!.join();
    const told = phones[0]!.told.SERVER_GAME_INFO!.at(-1)!;
    // The game's time stops at its end.
    if (told.gameProcess === 'END') break;
    // Builds the round from the storage alone and advances it to the current time. Comparing after
    // each question finds the first point at which the two battles differ.
    const replay = storage.round(roundId)!;
    replay.advance(game.now());
    expect(replay.game!.news(true)[0]!.data).toEqual(told);
  }
});

test('with a teacher in the room, pupils can’t start a round, and practice rounds add no points to accounts', async () => {
  const { enter, pass } = open('boat');
  const [teacher, carl] = [enter('teacher'), enter()];
  await carl.say('START', { mode: '' });
  await carl.say('MUSIC', { on: false });
  await carl.say('READY', { ready: true });
  await pass(20, [teacher, carl]);
  // START and MUSIC are refused, but READY isn't. The tap is shown, yet it starts nothing while
  // the class has a teacher.
  expect(carl.told.SERVER_REFUSED).toHaveLength(2);
  expect(carl.rows.get(carl.id)).toMatchObject({ linkAndReady: true });
  // The class doesn't start by itself when the teacher's connection is lost.
  teacher.line.close();
  await pass(20, [carl]);
  expect(carl.told.SERVER_ROUND).toBeUndefined();
  teacher.join();
  await teacher.say('MUSIC', { on: false });
  await teacher.say('START', { mode: 'test' });
  await pass(4, [teacher, carl]);
  expect(teacher.rows.has(teacher.id)).toBe(false);
  await carl.answer(0);
  // The teacher isn't a player, so this answer mustn't create a row or points.
  await teacher.say('ANSWER', { roundId: teacher.plan().roundId, answers: [{ slot: 1, ua: '1', m: 1, at: 1 }] });
  await pass(130, [teacher, carl]);
  expect(carl.told.SERVER_FINISH![0]![0].find(({ userId }) => userId === carl.id)).toMatchObject({ score: 10 });
  // The result of a practice round shows the points, but no message about the account is sent and
  // the total stays 0.
  expect(carl.told.SERVER_SCORE).toBeUndefined();
  expect(accountsOf(store, carl.id).total).toBe(0);
  const hasSound = () => carl.told.SERVER_ROOM!.at(-1)!.music;
  expect(hasSound()).toBe(false);
  teacher.line.close();
  await pass(20, [carl]);
  // The teacher's switch outlives a round. It falls back to sound once the teacher has been away
  // for a while.
  expect(hasSound()).toBe(true);
});

test.each(rooms.filter(({ settings }) => settings.template).map(({ id, name }) => ({ id, name })))(
  'class contest $name: the round runs step by step to its end, and a restart changes nothing',
  async ({ id }) => {
    const game = open(id);
    const [gil, hana] = [game.enter(), game.enter()];
    for (const phone of [gil, hana]) await phone.say('READY', { ready: true });
    await game.pass(6.4, [gil, hana]);
    const { roundId, questions, parts, templates } = gil.plan();
    const kinds = parts.flatMap(({ temIndex, count }) => Array<string>(count).fill(templates[temIndex]!.group));
    const cells = (slot: number) => {
      // Goes back to the first column of the table. If the tables began at slot 60, slot 64 would
      // give 64 - (4 % 3) = 63.
      const first = slot - ((slot - kinds.indexOf('table')) % 3);
      const sums = tableSums(questions.slice(first, first + 3).map(({ q }) => q.split(',')));
      return JSON.stringify(Object.fromEntries(sums));
    };
    const given = new Set<number>();
    let known = 0;
    for (let second = 0; second < 400 && !gil.told.SERVER_FINISH; second++) {
      const { slot: open } = gil.told.SERVER_STEP!.at(-1)!;
      // Each further part begins with a countdown.
      if (open !== known) await game.pass(open ? 3.2 : 0, [gil, hana]);
      known = open;
      const slot = [...kinds.keys()].find((one) => one >= open && !given.has(one) && kinds[one] === kinds[open]);
      // In these two kinds the questions come by the clock, so only the open one may be answered.
      // In the others the pupil can work ahead within the same kind.
      const isClocked = kinds[open] === 'tower' || kinds[open] === 'pK';
      if (slot !== undefined && !(isClocked && slot !== open)) {
        const ua = kinds[slot] === 'table' ? cells(slot) : questions[slot]!.a;
        await gil.say('ANSWER', { roundId, answers: [{ slot, ua, m: 900, at: Number.MAX_SAFE_INTEGER }] });
        given.add(slot);
      }
      if (second === 20) {
        const live = gil.told.SERVER_STEP!.at(-1);
        game.restart();
        for (const phone of [gil, hana]) phone.join();
        // The room must announce the very same step after the restart, including its times, or the
        // phones would show another question than before.
        expect(gil.told.SERVER_STEP!.at(-1)).toEqual(live);
      }
      await game.pass(1.2, [gil, hana]);
    }
    const [list] = gil.told.SERVER_FINISH![0]!;
    const own = list.find(({ userId }) => userId === gil.id)!;
    expect(own.qwrong).toBe(0);
    // Each cell of a table counts. The first of its three slots gets the points for all cells.
    const rights = store.all<{ slot: number }>("select slot from pkAnswers where userId = ? and r = 'T'", gil.id);
    // A normal question has 10 points. For a table the first slot has 70 and the other two have 0,
    // so that the sum of all rows gives the score.
    const points = rights.map(({ slot }): number =>
      kinds[slot] !== 'table' ? 10 : (slot - kinds.indexOf('table')) % 3 ? 0 : 70,
    );
    expect(own.score).toBe(points.reduce((sum, one) => sum + one));
    expect(rights.length, 'questions came until the time was up').toBeGreaterThanOrEqual(Math.min(kinds.length, 60));
    // Questions that are answered together count once.
    const isOne = ({ slot }: { slot: number }) =>
      kinds[slot] === 'table'
        ? (slot - kinds.indexOf('table')) % 3 === 0
        : kinds[slot] !== 'findFriendView' || slot % 2 > 0;
    expect(own.qright).toBe(rights.filter(isOne).length);
    if (kinds[0] === 'tower') {
      const heights = gil.told.SERVER_STEP!.at(-1)!.heights!;
      expect(Math.max(...heights)).toBeGreaterThan(4);
    }
  },
);

test.each(rooms.map(({ id, name }) => ({ id, name })))(
  '$name: if all answers are sent in the first moment, at most eight count',
  async ({ id }) => {
    const { enter, pass, now } = open(id);
    const phones = [enter(), enter()];
    for (const phone of phones) await phone.say('READY', { ready: true });
    const { told } = phones[0]!;
    // Waits for a real start time, because a game with preparations first announces a round that
    // starts at 0.
    while (!told.SERVER_ROUND?.at(-1)?.starttime) await pass(0.2, phones);
    const { roundId, questions, parts } = told.SERVER_ROUND[0] as RoundPlan;
    const from = told.SERVER_STEP?.[0]!.from ?? told.SERVER_ROUND.at(-1)!.starttime;
    while (now() < from) await pass(0.2, phones);
    // In rooms with steps only the first part is open, so only its questions are sent. Without
    // steps the second argument is `undefined`, and `slice` takes all of them.
    const answers = questions
      .slice(0, told.SERVER_STEP && parts[0]!.count)
      .map(({ a }, slot) => ({ slot, ua: a, m: 0, at: from }));
    for (const phone of phones)
      for (let i = 0; i < answers.length; i += 100)
        await phone.say('ANSWER', { roundId, answers: answers.slice(i, i + 100) });
    await pass(1, phones);
    const most = Math.max(...phones.map((phone) => phone.rows.get(phone.id)!.right!));
    expect(most).toBeGreaterThan(0);
    // In the relay only the runner's answer counts. In other games the limit is the number of seconds since the start.
    expect(most).toBeLessThanOrEqual(told.SERVER_BATON ? 1 : 8);
    expect(told.SERVER_OVER).toBeUndefined();
  },
);

test.each(rooms.map(({ id, name }) => ({ id, name })))(
  '$name: latecomers play with their classmates, not with robots',
  async ({ id }) => {
    const { enter, pass } = open(id);
    const teacher = enter('teacher');
    // Fills all teams evenly. A relay team has three pupils.
    const pupils = Array.from({ length: id === roomOf('relay').id ? 6 : 8 }, () => enter());
    // Some pupils still read the last result, and other phones are offline.
    const here = [teacher, ...pupils.filter((_, i) => i % 3 === 0)];
    for (const pupil of pupils)
      if (here.includes(pupil)) await pupil.say('READING', { on: true });
      else pupil.line.close();
    await pass(10, here);
    await teacher.say('START', { mode: '' });
    // Robots as the teacher's page shows them. The list has to stay empty from the first return to
    // the end.
    const robots = () => [...teacher.rows.values()].filter(({ robot }) => robot);
    for (const pupil of pupils) {
      // With eight pupils the last one is back after 8 × 2.4 = 19.2 s, just before the room would
      // give the kept seats to robots.
      await pass(2.4, here);
      if (here.includes(pupil)) await pupil.say('READING', { on: false });
      else {
        pupil.join();
        here.push(pupil);
      }
      expect(robots()).toEqual([]);
    }
    await pass(20, here);
    expect([robots(), teacher.rows.size]).toEqual([[], pupils.length]);
  },
);

test('a pupil who leaves and rejoins 200 times is stored only once in the round’s record', async () => {
  for (const name of ['pK', 'again', 'castle'] as const) {
    const { enter, pass, room } = open(name);
    const [teacher, one, restless] = [enter('teacher'), enter(), enter()];
    await teacher.say('START', { mode: '' });
    await pass(name === 'castle' ? 25 : 5, [teacher, one, restless]);
    const record = () =>
      store.one<{ text: string }>('select record as text from pkRounds where id = ?', room.roundId)!.text;
    const before = record().length;
    for (let i = 0; i < 200; i++) {
      room.leave(restless.id, restless.line, true);
      await pass(0.2, [teacher, one]);
      restless.join();
    }
    const { players } = JSON.parse(record()) as SavedRound;
    // Besides the two pupils there is exactly one robot, with the id -1. A new robot for each
    // departure would make this list grow.
    expect(players.map(({ id }) => id)).toEqual([one.id, restless.id, -1]);
    // 200 departures may add less than 15,000 characters, which is under 75 for each time the
    // pupil leaves and comes back.
    expect(record().length).toBeLessThan(before + 15_000);
  }
});

test.each(['relay', 'castle'] as const)('%s: only rounds without a teacher have spoken questions', (room) => {
  const kindsWith = (hasTeacher: boolean) => {
    const world = { now: Date.now, random: randomFrom(1), storage };
    const round = createRound(world, roomOf(room), [], { hasTeacher, mode: '' });
    // Stored so that the next call continues the turn. The seed is the same each time, so without
    // this the rounds would have no reason to differ.
    storage.newRound(round);
    return new Set(slotsOf(round.parts, round.templates).map(({ group }) => group));
  };
  const spoken = (kinds: Set<string>) => [...kinds].filter((group) => questionKindOf(group)?.isSpoken);
  expect(spoken(kindsWith(true))).toEqual([]);
  const rounds = Array.from({ length: 6 }, () => kindsWith(false));
  // Each round without a teacher has four kinds, and exactly one of them is spoken.
  expect(rounds.map((kinds) => [kinds.size, spoken(kinds).length])).toEqual(rounds.map(() => [4, 1]));
  // All kinds take turns.
  expect(new Set(rounds.flatMap((kinds) => [...kinds])).size).toBe(6);
});
