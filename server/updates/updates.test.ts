import Database from 'libsql';
import { mkdtempSync } from 'node:fs';
import { tmpdir } from 'node:os';
import path from 'node:path';
import { expect, test } from 'vitest';
import { Store } from '../store';
import { updates } from '.';

const sum = '{"t":"plus","q":"1,2"}';
const [first, second, third] = ['2024-05-01 08:00:00', '2024-05-02 08:00:00', '2024-05-03 08:00:00'];

/** A small school, in the tables of all versions: their fields, and the rows in the order of their keys. */
const school: Record<string, [fields: string, ...rows: (string | number | null)[][]]> = {
  schools: ['id, name', [1, 'A']],
  users: ['id, schoolId, identity, name, password, realname', [4, 1, 'student', 'xiaoyu', '', '']],
  sessions: ['token, userId, deviceUuid, createdate', ['a', 4, 'phone', first]],
  devices: ['id, userId, device', [1, 4, 'phone']],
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
    // Whatever a phone had sent.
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
    'id, userId, gameName, timestamp, record, createdate',
    [
      1,
      4,
      'zoro-redidirid',
      'a',
      `{"type":"multiply","qright":10,"resultJson":"[{\\"q\\":\\"8,-8\\",\\"r\\":\\"T\\"}]"}`,
      third,
    ],
    [2, 4, 'zoro-redidirid', 'b', '{"type":"divide","qright":10,"qwrong":1}', third],
    [3, 4, 'zoro-redidirid', 'c', '{"type":"sqrt","qright":1,"qwrong":9}', third],
    [4, 4, 'practice', 'd', '{"subFun":"multiply","paramJson":"{\\"from\\":\\"level_cnzs2020\\"}","qright":10}', third],
    [5, 4, 'puzzle', 'e', '{"levelId":7,"score":2}', third],
    [6, 4, 'puzzle', 'f', '{"levelId":8,"score":1}', third],
    [7, 4, 'ddh', 'g', '{"score":3,"qright":14}', third],
    [8, 4, 'gone', 'h', '{"qright":9}', third],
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

/** A data file as the server of that version has left it. */
function fileOf(version: number): string {
  const folder = mkdtempSync(path.join(tmpdir(), 'update-'));
  const db = new Database(path.join(folder, 'school.db'));
  db.exec('begin');
  for (const update of updates.slice(0, version)) if (typeof update === 'string') db.exec(update);
  for (const [table, [fields, ...rows]] of Object.entries(school)) {
    const columns = db.prepare(`select name from pragma_table_info('${table}')`).all() as { name: string }[];
    const isThere = fields.split(/,\s+/).map((field) => columns.some(({ name }) => name === field));
    const own = <Item>(items: readonly Item[]) => items.filter((_, i) => isThere[i]);
    const places = own(isThere)
      .map(() => '?')
      .join();
    if (!columns.length) continue;
    const add = db.prepare(`insert into ${table} (${own(fields.split(',')).join()}) values (${places})`);
    for (const row of rows) add.run(own(row));
  }
  db.exec(`commit; pragma user_version = ${version}`);
  db.close();
  return folder;
}

/** Those between were never released. */
const versions = [1, 2, 3, 4, 5, 8, 9, 10, 11, 13, 14, 15, 16, 19, 20, 21, 22, 25, 26, 28, 29];

test.each(versions)('data of version %i reach today’s tables unchanged', (version) => {
  const store = new Store(fileOf(version));
  const { tileStars: _, ...today } = school;
  for (const [table, [fields, ...rows]] of Object.entries(today))
    expect.soft(store.all(`select ${fields} from ${table}`).map(Object.values), table).toEqual(rows);
  store.close();
});
