/*
 * Checks the list of update steps from three sides. Hashes hold the source of released steps
 * fixed; a data file built at each released version is opened by Store and compared with today's
 * tables; and a contest saved in an older form is converted by one step and then continued. The
 * rows in school are both what fileOf writes and what must come out, so those of derived tables
 * have to be exactly what the updates compute from the others.
 */
import Database from 'libsql';
import { createHash } from 'node:crypto';
import { mkdtempSync, readFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import path from 'node:path';
import { expect, test } from 'vitest';
import { ContestStorage } from '../contest/storage';
import { IN_MEMORY, Store } from '../store';
import { updates } from '.';
import saved from './round-of-30.json';

/**
 * Several papers share this question, so a change here moves the expected rows of practised.
 * Answered wrong in paper 1, it gives 0 right and 1 wrong for '', '+', '+-:0-4' and '+-:1-5' on
 * the first day.
 */
const sum = '{"t":"plus","q":"1,2"}';
/**
 * Three dates keep the days of practised apart. On the second just '45,7' counts, as paper 2 has
 * the mode 'redo'; on the third, papers 4 and 6 and result 1 add up to 3 right under ''.
 */
const [first, second, third] = ['2024-05-01 08:00:00', '2024-05-02 08:00:00', '2024-05-03 08:00:00'];

/** A small school in the tables of all versions. Each table has its fields, and its rows in the order of their keys. */
const school: Record<string, [fields: string, ...rows: (string | number | null)[][]]> = {
  schools: ['id, name', [1, 'A']],
  users: ['id, schoolId, identity, name, password, realname', [4, 1, 'student', 'xiaoyu', '', '']],
  sessions: ['token, userId, deviceUuid, createdate', ['a', 4, 'phone', first]],
  devices: ['id, userId, device', [1, 4, 'phone']],
  settings: ['key, val', ['clips', 'secret']],
  pictures: ['name, svg', ['fox', '<svg/>']],
  sharedValues: ['userId, key, val', [4, 'colour', 'blue']],
  visits: ['id, userId, gameName, record, createdate', [1, 4, 'puzzle', '{}', first]],
  complaints: ['id, userId, title, content, mobile, realname, createdate', [1, 4, 'a', 'b', '1', 'c', first]],
  notices: ['id, schoolId, title, content, createdate', [1, 1, 'a', 'b', first]],
  noticesRead: ['userId, noticeId', [4, 1]],
  credits: [
    'id, userId, credit, sourceFrom, type, note, createdate, timestamp',
    [1, 4, 5, 'homework', 'add', 'a', first, ''],
  ],
  tests: [
    'id, schoolId, name, teacherName, templatesJson, questionsJson, createdate',
    [1, 1, 'a', 'b', '[]', '[]', first],
  ],
  mistakes: ['id, userId, t, q, a, u, times, createdate', [1, 4, 'plus', '1,2', '3', '4', 2, first]],
  pkRooms: ['id, schoolId', [1, 1]],
  pkRounds: ['id, roomId, record, finish, endedAt, createdate', [1, 1, '{}', '{}', 7, first]],
  pkAnswers: ['id, roundId, userId, slot, ua, r, score, m, at, seen', [1, 1, 4, 0, '3', 'T', 10, 900, 5, 6]],
  pkMoves: ['id, roundId, userId, kind, data, seen', [1, 1, 4, 'baton', '{}', 6]],
  props: ['userId, itemId, balance', [4, 2, 3]],
  thrownProps: ['id, roundId, userId, playerId, itemId, createdate', [1, 1, 4, 5, 2, first]],
  accounts: ['userId, b1, b2, b3, b4, total', [4, 1, 2, 3, 4, 1234]],
  accountRecords: [
    'id, userId, revAccountId, expAccountId, amount, tradeType, ref, createdate',
    [1, 4, 1, 2, 10, 3, 'a', first],
  ],
  clientLogs: ['id, userId, report, createdate', [1, 4, 'a', first]],
  castleStrengths: ['userId, strength', [4, 0.5]],
  homeworks: [
    'id, name, teacherName, remark, deadline, parts, createdate',
    [1, '', '', '', '2024-05-09', '[{"id":1},{"id":2}]', first],
    [2, '', '', '', '2024-05-09', '[{"id":1},{"id":2}]', first],
  ],
  userHomeworks: ['userId, hwId, shareTime, isDone', [4, 1, second, 1], [4, 2, '', 0]],
  papers: [
    `id, userId, kind, refId, partId, name, qright, qwrong, rate, usetime, mode, createdate, timestamp, templatesJson,
      questionsJson, resultJson, otherJson`,
    [1, 4, 'homework', '1', 1, '', 0, 1, 0, 9, '', first, 'a', '[]', `[${sum}]`, '[{"r":"F"}]', ''],
    [2, 4, 'homework', '1', 1, '', 1, 0, 100, 8, 'redo', second, 'b', '[]', `[${sum}]`, '[{"r":"T"}]', ''],
    [3, 4, 'homework', '1', 2, '', 1, 0, 100, 9, '', second, 'c', '[]', '[{"q":"45,7"}]', '[{"r":"T"}]', ''],
    [4, 4, 'test', '1', 0, '', 1, 1, 50, 9, '', third, 'd', '[]', `[${sum},null]`, '[{"r":"T"},{"r":"F"}]', ''],
    [5, 4, 'test', '1', 0, '', 2, 0, 100, 9, 'redo', third, 'e', '[]', `[${sum},null]`, '[{"r":"T"},{"r":"T"}]', ''],
    // Malformed data that a phone has sent.
    [
      6,
      4,
      'level',
      '1',
      0,
      '',
      1,
      0,
      100,
      9,
      '',
      third,
      'f',
      '',
      '[{"t":{"toString":1},"q":"3,*4"}]',
      '[{"r":"T"}]',
      '',
    ],
  ],
  sittings: [
    'userId, kind, refId, partId, rate, times, passTime, paperId, qright, qwrong, usetime, createdate',
    [4, 'homework', '1', 1, 100, 2, second, 2, 1, 0, 8, second],
    [4, 'homework', '1', 2, 100, 1, second, 3, 1, 0, 9, second],
    [4, 'level', '1', 0, 100, 1, third, 6, 1, 0, 9, third],
    [4, 'test', '1', 0, 50, 1, '', 4, 1, 1, 9, third],
  ],
  results: [
    'id, userId, gameName, timestamp, record, createdate, unRead',
    [
      1,
      4,
      'zoro-redidirid',
      'a',
      `{"type":"multiply","qright":10,"resultJson":"[{\\"q\\":\\"8,-8\\",\\"r\\":\\"T\\"}]"}`,
      third,
      0,
    ],
    [2, 4, 'zoro-redidirid', 'b', '{"type":"divide","qright":10,"qwrong":1}', third, 0],
    [3, 4, 'zoro-redidirid', 'c', '{"type":"sqrt","qright":1,"qwrong":9}', third, 0],
    [
      4,
      4,
      'practice',
      'd',
      '{"subFun":"multiply","paramJson":"{\\"from\\":\\"level_cnzs2020\\"}","qright":10}',
      third,
      0,
    ],
    [5, 4, 'puzzle', 'e', '{"levelId":7,"score":2,"tile":"thought/puzzle","usetime":9}', third, null],
    [6, 4, 'puzzle', 'f', '{"levelId":8,"score":1,"tile":"thought/puzzle","usetime":8}', third, null],
    [7, 4, 'ddh', 'g', '{"score":3,"qright":14}', third, null],
    [8, 4, 'gone', 'h', '{"qright":9}', third, null],
  ],
  bests: [
    'userId, gameName, mode, levelId, resultId, isSuccess, usetime, stars',
    [4, 'ddh', '', '', 7, 'T', 9, 3],
    [4, 'gone', '', '', 8, 'T', 9, 3],
    [4, 'practice', '', '', 4, 'T', 9, 3],
    [4, 'puzzle', '', '7', 5, 'T', 9, 2],
    [4, 'puzzle', '', '8', 6, 'T', 9, 1],
    [4, 'zoro-redidirid', '', '', 1, 'T', 9, 3],
  ],
  bestTimes: ['userId, tile, usetime', [4, 'thought/puzzle', 8]],
  tileStars: [
    'userId, tile, stars',
    [4, 'find/calculate?type=divide', 2],
    [4, 'find/calculate?type=multiply', 3],
    [4, 'find/practice?type=level', 3],
    [4, 'find/tkGame', 3],
    [4, 'thought/puzzle', 2],
  ],
  starsWon: [
    'userId, tile, gameName, mode, levelId, stars',
    [4, '', 'gone', '', '', 3],
    [4, 'find/calculate?type=divide', 'zoro-redidirid', '', '', 2],
    [4, 'find/calculate?type=multiply', 'zoro-redidirid', '', '', 3],
    [4, 'find/practice?type=level', 'practice', '', '', 3],
    [4, 'find/tkGame', 'ddh', '', '', 3],
    [4, 'thought/puzzle', 'puzzle', '', '7', 2],
    [4, 'thought/puzzle', 'puzzle', '', '8', 1],
  ],
  ranks: [
    'board, period, userId, since, score, times',
    ['checkIn ', 'all', 4, '', null, 1],
    ['game ddh', 'all', 4, '', 3, 1],
    ['game gone', 'all', 4, '', null, 1],
    ['game practice', 'all', 4, '', null, 1],
    ['game puzzle', 'all', 4, '', 2, 2],
    ['game zoro-redidirid', 'all', 4, '', null, 3],
  ],
  practised: [
    'userId, date, point, qright, qwrong',
    [4, '2024-05-01', '', 0, 1],
    ...['+', '+-:0-4', '+-:1-5'].map((point) => [4, '2024-05-01', point, 0, 1]),
    ...['', '40-50:6-9:+,90-100:6-9:+', '6-9:+7'].map((point) => [4, '2024-05-02', point, 1, 0]),
    [4, '2024-05-03', '', 3, 0],
    ...['+', '+-:0-4', '+-:1-5', '+-:6-9', '-', 'multiply'].map((point) => [4, '2024-05-03', point, 1, 0]),
  ],
};

/** Tables that updates fill from older rows. */
const madeLater = ['bestTimes', 'devices', 'practised', 'ranks', 'sittings', 'starsWon'];

/** Creates a data file as the server of this version has left it. Also returns the tables in it. */
function fileOf(version: number) {
  const folder = mkdtempSync(path.join(tmpdir(), 'update-'));
  const db = new Database(path.join(folder, 'school.db'));
  const tables: string[] = [];
  // Rows may refer to others that are added after them.
  db.exec('pragma foreign_keys = off; begin');
  // A version is the number of steps done, so version 5 takes the first five. Steps that are
  // functions are left out: they compute rows from older ones, and no row of school has been
  // written yet. The derived rows come from school below.
  for (const update of updates.slice(0, version)) if (typeof update === 'string') db.exec(update);
  for (const [table, [fields, ...rows]] of Object.entries(school)) {
    // Asks the file which columns this version has. isNeeded marks those that may not be null and
    // have no default, so the insert has to supply them.
    const columns = db
      .prepare(`select name, "notnull" and dflt_value is null as isNeeded from pragma_table_info('${table}')`)
      .all() as { name: string; isNeeded: number }[];
    // A table that this version lacks yields no columns. Leaving it out of tables tells the test
    // to expect it empty unless an update fills it.
    if (!columns.length) continue;
    tables.push(table);
    // The field list of papers runs over two lines, so a comma may be followed by a line break and
    // several spaces.
    const names = fields.split(/,\s+/);
    // Fields that a later version has dropped stay empty.
    const filled = columns.filter(({ name, isNeeded }) => isNeeded || names.includes(name)).map(({ name }) => name);
    const add = db.prepare(`insert into ${table} (${filled.join()}) values (${filled.map(() => '?').join()})`);
    // Values are found by field name, not by position. A listed field keeps its null, while a
    // needed column that school doesn't list gets ''.
    for (const row of rows)
      add.run(filled.map((name) => row[names.indexOf(name)] ?? (names.includes(name) ? null : '')));
  }
  // The file itself carries the number of steps it has had. It has to match the slice above, or
  // steps would be repeated or passed over.
  db.exec(`commit; pragma user_version = ${version}`);
  db.close();
  return { folder, tables };
}

/** The released versions, each with a hash of its steps since the one before. */
const released: Record<number, string> = {
  1: 'afd3fc2d',
  2: 'a819f9a0',
  3: '42c14e4c',
  4: '0eecf99c',
  5: '319e2d66',
  8: '7381a344',
  9: 'c05a88b3',
  10: '4a239fd4',
  11: '803b6731',
  13: '452ec661',
  14: 'ac57f139',
  15: '0e64f164',
  16: 'b6285e5a',
  19: 'a638a56c',
  20: '31fe5012',
  21: '8fb544af',
  22: 'f00be564',
  25: 'bdc909c6',
  26: '7d16febd',
  28: 'a69be0be',
  29: '542fadc0',
  30: 'e3b0c442',
  31: '2a335f88',
  32: 'e3b0c442',
  33: '0da833f2',
  34: 'c1ec7c68',
  35: 'dffb00ec',
};
/**
 * JavaScript lists whole-number keys in ascending order. The ranges in the next test and its
 * at(-1) depend on that.
 */
const versions = Object.keys(released).map(Number);

/** Returns what a step runs: its SQL, or the files that contain its function. */
function sourceOf(update: (typeof updates)[number]): string {
  if (typeof update === 'string') return update;
  // A function named practised is read from practised.ts, another one from stars.ts, and data.ts
  // goes along because both import from it. Whole files are hashed, so even a changed comment in
  // them changes the hash.
  const files = ['data.ts', update.name === 'practised' ? 'practised.ts' : 'stars.ts'];
  return files.map((file) => readFileSync(path.join(import.meta.dirname, file), 'utf8')).join('');
}

test('released updates never change, so a correction is a new update at the end', () => {
  // Versions may skip numbers: 8 follows 5, so it covers updates[5] to updates[7]. The first
  // version starts at 0.
  const steps = (version: number, i: number) => updates.slice(versions[i - 1] ?? 0, version).map(sourceOf);
  // The separator makes the hash change when text moves from the end of one step to the start of
  // the next, which plain joining would hide.
  const print = (texts: string[]) => createHash('sha256').update(texts.join('\0')).digest('hex').slice(0, 8);
  expect(Object.fromEntries(versions.map((version, i) => [version, print(steps(version, i))]))).toEqual(released);
  // A step after the last released version would be in no hash, so that version has to reach the
  // end of the list.
  expect(versions.at(-1), 'add a line for the new update to `released`').toBe(updates.length);
});

test.each(versions)('an update from version %i to today’s tables keeps all data', (version) => {
  const { folder, tables } = fileOf(version);
  const store = new Store(folder);
  // tileStars is filled in older files and feeds starsWon, but it is no table of today, so the
  // comparison leaves it out and expects it to be gone.
  const { tileStars: _, ...today } = school;
  const now = store.all<{ name: string }>(`select name from sqlite_schema where type = 'table' order by name`);
  // A new table fails here until school has an entry for it, so its rows can't go unchecked.
  expect(Object.keys(today).sort()).toEqual(now.map(({ name }) => name));
  for (const [table, [fields, ...rows]] of Object.entries(today)) {
    // A table that the old file lacked must exist now but be empty, except those in madeLater,
    // which the updates fill from other tables.
    const isFilled = tables.includes(table) || madeLater.includes(table);
    // A soft expectation lets the other tables be compared after a failure. The query has no order
    // by, so the rows in school have to stand in the order in which the table returns them.
    expect.soft(store.all(`select ${fields} from ${table}`).map(Object.values), table).toEqual(isFilled ? rows : []);
  }
  store.close();
});

test('a contest that began in version 30 continues after the update, with each player stored once', () => {
  // Player 5 has left twice. The first robot gave the seat back. The second one had already answered, so player 5 got
  // another opponent.
  const store = new Store(IN_MEMORY);
  // Parents are added before children: the room refers to the school and the round to the room.
  // The room's schoolId 1 relies on the first school getting that id.
  store.add('schools', { name: '' });
  store.add('pkRooms', { id: 11, schoolId: 1 });
  store.add('pkRounds', { id: 1, roomId: 11, record: saved.record, createdate: '' });
  for (const answer of JSON.parse(saved.answers) as object[]) store.add('pkAnswers', { roundId: 1, ...answer });
  // Index 30 holds the step from version 30 to 31. It is run by hand once the rows are in, since
  // they still have the form of version 30.
  store['db'].exec(updates[30] as string);
  const round = new ContestStorage(store).round(1)!;
  // The moment comes from the saved data, so the round is advanced to the same time in each run.
  round.advance(saved.now);
  const players = Array.from(
    round.players.values(),
    ({ id, group, right, wrong }) => `${id}:${group}/${right}/${wrong}`,
  );
  expect(players.join(' ')).toBe(saved.players);
  // A player stored twice in the saved list would make it longer than the list of players compared
  // above.
  expect(round.saved.players).toHaveLength(players.length);
  store.close();
});
