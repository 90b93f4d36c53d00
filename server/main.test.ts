/*
 * Tests the server as phones see it: one server is started on temporary folders, and nearly all
 * tests send it requests over HTTP. `login` gets a token, `ask` posts the fields of an operation
 * and returns the parsed answer, and what was stored is mostly checked by asking again. The tests
 * share the server and its data, so they run in order and some build on earlier ones, such as a
 * changed password. Tests that damage data, occupy it or kill a server use folders of their own.
 * Since the shared server runs in this process, a faked date and a mocked console apply to it as
 * well.
 */
import { existsSync, mkdirSync, mkdtempSync, readFileSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import path from 'node:path';
import { afterAll, beforeAll, expect, onTestFinished, test, vi } from 'vitest';
import { WebSocket } from 'ws';
import { socketPath } from '../protocol/contest/events';
import { errFailed, operations, type AnswerOf, type OperationName, type RequestOf } from '../protocol/operations';
import { slotsOf } from '../protocol/homework';
import { questionKinds } from '../protocol/kinds';
import { levelTable, levelTableCount } from '../protocol/levels/tables';
import { pointsOf } from '../protocol/points';
import type { HomeworkPart, PaperMode, Question, Reply } from '../protocol/records';
import type { StoredResult } from '../protocol/rounds';
import { exactSum } from '../protocol/sums';
import { parseForm } from './bodies';
import { day } from './operation';
import { Store } from './store';
import { startServer, type Server } from './main';
import { spawnServer } from '../tests/server/spawn';
import { compressFiles } from './web';

const root = mkdtempSync(path.join(tmpdir(), 'server-'));
const data = path.join(root, 'data');
const web = path.join(root, 'web');
let server: Server;

beforeAll(async () => {
  mkdirSync(path.join(web, 'assets'), { recursive: true });
  mkdirSync(path.join(web, 'game/exam'), { recursive: true });
  writeFileSync(path.join(web, 'index.html'), '<p>home</p>');
  writeFileSync(path.join(web, 'game/exam/index.html'), '<p>exam</p>');
  // With 5000 characters, this is the one file here that the caching test expects to be sent
  // compressed. The short pages are expected as they are.
  writeFileSync(path.join(web, 'assets/main-B3fK9_aZ.js'), 'x'.repeat(5000));
  await compressFiles(web);
  // A second web folder, as an earlier version of the app would leave it. Its script must still be
  // served, because `web` has none of that name, but its home page must not replace the current
  // one.
  const earlier = path.join(root, 'earlier');
  mkdirSync(path.join(earlier, 'assets'), { recursive: true });
  writeFileSync(path.join(earlier, 'index.html'), '<p>old home</p>');
  writeFileSync(path.join(earlier, 'assets/main-A1fK9_aZ.js'), 'old');
  // Port 0 lets the system choose a free port, which the tests read from `server.url`.
  server = await startServer({ port: 0, data, web, earlier, quiet: true, test: true });
});
afterAll(() => server.close());

/**
 * Fields beyond those that the protocol's types allow, so that tests can also send what no proper
 * app would send.
 */
type Open = Record<string, string | number>;

/**
 * Posts the fields as a form and returns the JSON of the answer, whatever its HTTP status is. The
 * answer is cast and not checked, so each test must look at `err` itself. The promise is rejected
 * if the connection fails or the answer isn't JSON.
 */
async function ask<Name extends OperationName>(
  name: Name,
  fields: RequestOf<Name> | Open = {},
  headers: Record<string, string> = {},
  url = server.url,
): Promise<AnswerOf<Name>> {
  const body = new URLSearchParams(fields as Record<string, string>);
  const reply = await fetch(url + operations[name].path, { method: 'POST', body, headers });
  return (await reply.json()) as AnswerOf<Name>;
}

/**
 * Each login makes the pupil's earlier token invalid, so a test must not go on using a token after
 * logging the same pupil in again. If the login is refused, there is no token in the answer.
 */
const login = async (account: string, password = 'abacus123', url = server.url) =>
  (await ask('login', { account, password }, {}, url)).token;

test('a damaged page in the data file stops the start with the advice to restore a backup', async () => {
  const folder = mkdtempSync(path.join(tmpdir(), 'damaged-'));
  const store = new Store(folder);
  // The page where SQLite keeps the start of this table. Pages are numbered from 1, so page 5, for
  // example, takes the bytes from 16384 up to 20480.
  const { rootpage } = store.one<{ rootpage: number }>(`select rootpage from sqlite_schema where name = 'schools'`)!;
  // Must be closed before the file is read, because closing the last connection moves what is
  // still in the write-ahead log into the file.
  store.close();
  const file = path.join(folder, 'school.db');
  const bytes = readFileSync(file);
  writeFileSync(file, bytes.fill('x', 4096 * (rootpage - 1), 4096 * rootpage));
  await expect(startServer({ port: 0, data: folder, test: true })).rejects.toThrow('Replace it with a backup');
});

test('a token is accepted as a field, header or cookie, and a new login invalidates the earlier one', async () => {
  expect(await ask('login', { account: 'xiaoyu', password: 'abacus124' })).toEqual({ err: 1, msg: '账号或密码错误' });
  expect(await ask('login', { account: 'nobody', password: 'abacus123' })).toMatchObject({ err: 1 });
  const first = await login('xiaoyu');
  // The same pupil as `first`, this time by phone number, as the name in the replies below shows.
  // From here on `first` is an invalid token.
  const token = await login('13800000001');

  const { path: address } = operations.userInfo;
  const replies = await Promise.all([
    ask('userInfo', { token }),
    ask('userInfo', {}, { token }),
    ask('userInfo', {}, { cookie: `a=b; _tv_token=${token}` }),
    fetch(`${server.url}${address}?token=${token}`).then((reply) => reply.json()),
  ]);
  for (const reply of replies) expect(reply).toMatchObject({ err: 0, ssoAuth: { name: 'xiaoyu', realname: '陈小雨' } });

  // Phones keep a cookie for long only if the server has set it. Each start of the app renews it.
  const cookieOf = async (name: OperationName, headers: Record<string, string>, fields = {}) =>
    (
      await fetch(server.url + operations[name].path, { method: 'POST', headers, body: new URLSearchParams(fields) })
    ).headers.get('set-cookie');
  // The origin has https, and the expected cookie has `Secure` for that reason. The login below
  // sends no origin.
  const origin = 'https://school.example';
  expect(await cookieOf('userInfo', { cookie: `_tv_token=${token}`, token, origin })).toMatch(
    new RegExp(`^_tv_token=${token}; Path=/; Max-Age=31536000; SameSite=Lax; Secure$`),
  );
  // The cookie holds another token than the header, so it isn't renewed.
  expect(await cookieOf('userInfo', { cookie: `_tv_token=${first}`, token })).toBeNull();
  expect(await cookieOf('login', {}, { account: 'yutong', password: 'abacus123' })).toMatch(/^_tv_token=[\w-]{9,}; /);

  expect(await ask('userInfo')).toMatchObject({ err: -1 });
  // A result with the login of somebody who has logged out mustn't be stored for the pupil who is logged in now.
  const cookie = `_tv_token=${token}`;
  const round = { gameName: 'panda', levelId: 1, timestamp: 1 };
  // A token in the fields or in the header counts before the cookie. If it is invalid, the request
  // must fail and not fall back to the valid cookie.
  expect(await ask('addGameResult', { ...round, token: first }, { cookie })).toMatchObject({ err: -1 });
  expect(await ask('addGameResult', round, { cookie, token: first })).toMatchObject({ err: -1 });
  expect(await ask('listGameResults', { gameName: 'panda' }, { cookie })).toMatchObject({ gameResults: [] });
  // Other sites can't write either, by a request or by a link.
  expect(await ask('addGameResult', round, { cookie, 'sec-fetch-site': 'cross-site' })).toMatchObject({ err: -1 });
  // Both are plain links with a valid cookie. The next check shows that neither worked: the pupil
  // is still logged in, and the list is still empty.
  for (const name of ['logout', 'addGameResult'] as const)
    await fetch(`${server.url}${operations[name].path}?gameName=panda&levelId=1&timestamp=1`, { headers: { cookie } });
  expect(await ask('listGameResults', { gameName: 'panda' }, { cookie })).toMatchObject({ err: 0, gameResults: [] });
  await ask('logout', { token });
  expect(await ask('userInfo', { token })).toMatchObject({ err: -1 });
});

test('only the new password works after a change, and the data file contains no password or token', async () => {
  const token = await login('lele');
  expect(await ask('changePassword', { token, oldPassword: 'wrong', newPassword: 'sunflower7' })).toMatchObject({
    err: 1,
  });
  expect(await ask('changePassword', { token, oldPassword: 'abacus123', newPassword: 'short' })).toMatchObject({
    err: 1,
  });
  const change = { token, oldPassword: 'abacus123', newPassword: 'sunflower7' };
  expect(await ask('changePassword', change)).toMatchObject({ err: 0 });
  // The login that made the change stays valid, so the pupil isn't thrown out of the app.
  expect(await ask('userInfo', { token })).toMatchObject({ err: 0 });
  expect(await ask('login', { account: 'lele', password: 'abacus123' })).toMatchObject({ err: 1 });
  const next = await login('lele', 'sunflower7');
  // Recent changes may still be in the write-ahead log, so both files are searched. Read as
  // latin1, each byte becomes one character, and nothing gets lost in binary data.
  const stored = ['school.db', 'school.db-wal'].map((file) => readFileSync(path.join(data, file), 'latin1')).join('');
  for (const secret of [token, next, 'sunflower7', 'abacus123']) expect(stored).not.toContain(secret);
});

// Besides hyphens and spaces, the forms contain the country code, brackets and non-breaking
// spaces. The second and third run set a number that the pupil already has, which must be
// accepted, too.
test.each(['138-0013-8000', '+86 138 0013 8000', '(+86)\u00A0138\u00A00013\u00A08000'])(
  'a phone number is accepted as autofill writes it: %s',
  async (mobile) => {
    const token = await login('kexin');
    expect(await ask('changeMobile', { token, mobile, password: 'abacus123' })).toMatchObject({ err: 0 });
    // Logging in must work with the number as it was typed and with its bare eleven digits.
    for (const account of [mobile, '13800138000']) expect(await login(account)).toBeTruthy();
  },
);

test('a shared value can be overwritten, and each pupil has their own', async () => {
  const [one, other] = [await login('siyuan'), await login('zihan')];
  await ask('setSharedVal', { token: one, key: 'user-listen-config', val: '{"read10":"T"}' });
  await ask('setSharedVal', { token: one, key: 'user-listen-config', val: '{"read10":"F"}' });
  const request = { key: 'user-listen-config', dataFrom: 'some game' };
  expect(await ask('getSharedVal', { token: one, ...request })).toMatchObject({ err: 0, val: '{"read10":"F"}' });
  // A value that was never set comes back as an empty text and not as an error.
  expect(await ask('getSharedVal', { token: other, ...request })).toMatchObject({ err: 0, val: '' });
});

test('a result that is sent twice is stored once, and the reply contains the level’s best result', async () => {
  const token = await login('haoran');
  const round = { token, gameName: 'garbage', mode: 'mix', levelId: 3, qright: 9, qwrong: 1, timestamp: 1 };
  const send = async (fields: Open) =>
    JSON.parse((await ask('addGameResult', { ...round, ...fields })).ext1!) as StoredResult;

  // A lost round is the best result as long as there is no other one for the level.
  expect(await send({ isSuccess: 'F', usetime: 10 })).toMatchObject({ isSuccess: 'F', usetime: 10, levelId: 3 });
  const won = { isSuccess: 'T', usetime: 500, timestamp: 2 };
  // Won in 500 beats lost in 10: success counts before time.
  const best = await send(won);
  expect(best).toMatchObject({ ...won, gameName: 'garbage', mode: 'mix' });
  expect(best).not.toHaveProperty('token');
  expect(await send(won)).toEqual(best);
  // An equal round is stored under its own id, but the earlier one stays the best. So does it when
  // a lost round was faster.
  expect(await send({ isSuccess: 'T', usetime: 500, timestamp: 3 })).toEqual(best);
  expect(await send({ isSuccess: 'F', usetime: 5, timestamp: 4 })).toEqual(best);
  const faster = await send({ isSuccess: 'T', usetime: 400, timestamp: 5, levelId: 3 });
  // Rounds 3, 4 and 5 took the three ids after `best`. The round that was sent again took none, or
  // the difference would be 4.
  expect(faster.id).toBe(best.id + 3);

  const practice = { token, gameName: 'redrain', time: '2024-12-20 10:00:00.000', usetime: 9, qright: 3, qwrong: 0 };
  for (const timestamp of [6, 7])
    expect(await ask('addUserPractice', { ...practice, timestamp })).toEqual({ err: 0, msg: '' });
  expect(await ask('listGameResults', { token, gameName: 'garbage' })).toMatchObject({ gameResults: [faster] });
  // The id after `faster` belongs to round 6, so the equal round 7 hasn't taken its place.
  expect((await ask('recentlyGameResult', { token, gameName: 'redrain' })).recentlyResult?.id).toBe(faster.id + 1);
  expect(await ask('addGameResult', { token, gameName: 'garbage' })).toMatchObject({ err: 1 });
});

test('stars count for the tile that the pupil tapped, and a worse round doesn’t remove any', async () => {
  const token = await login('kexin');
  let timestamp = 0;
  const play = (fields: Open) => ask('addUserPractice', { token, mode: 'light', timestamp: ++timestamp, ...fields });
  // Ten right answers and no mistake bring three stars. The next round has nine and one, and
  // brings two.
  const sums = { gameName: 'zoro-redidirid', qright: 10, qwrong: 0 };
  await play({ ...sums, tile: 'find/calculate?type=multiply' });
  // Earlier versions of the app don't send the tile, and others may send anything.
  await play({ ...sums, qright: 9, qwrong: 1, subFun: 'pow2', tile: 'find/none' });
  // Mistakes that are practised again aren't a whole round.
  await play({ ...sums, gameName: 'practice', qright: 1, paramJson: '{"from":"prone_1"}' });
  const level = { gameName: 'game1003', tile: 'find/tkGame', levelId: 4, isSuccess: 'T' };
  await play({ ...level, stars: 3, usetime: 900 });
  // Faster, but with fewer stars. The answer joins the best of both rounds: the time of this one
  // and the three stars of the one before.
  const { ext1 } = await play({ ...level, stars: 1, usetime: 300 });
  expect(JSON.parse(ext1!)).toMatchObject({ usetime: 300, stars: 3 });
  // Wrong answers that are marked as right bring no stars.
  const questionsJson = JSON.stringify(
    [1, 2, 3, 4, 5].map((a) => ({ t: 'plus', q: `${a},1`, a: a + 1, u: 9, r: 'T' })),
  );
  // The right answers are 2 to 6, but each was answered with 9. The tile `find/redrain` must
  // therefore be missing from the sums below.
  await play({ gameName: 'find', qright: 5, qwrong: 0, stars: 3, tile: 'find/redrain', questionsJson });
  // A round that was left early brings none either, whatever its page says.
  const left = { gameName: 'game3001', isPart: 'T', isSuccess: 'T', stars: 3, usetime: 9, tile: 'find/fruit' };
  // Without `ext1` the app gets no best result for the level, and the list must not show the round
  // either.
  expect(await play({ ...left, levelId: 1 })).not.toHaveProperty('ext1');
  expect((await ask('listGameResults', { token, gameName: 'game3001' })).gameResults).toEqual([]);
  // Tiles that share a page, or lead to the same game, are counted separately.
  await play({ ...level, tile: 'find/calculate?type=multiply', stars: 1, usetime: 200 });
  // The last 1 of the total is the game's star under the other tile. That tile goes on showing 3,
  // but takes over the time of 200.
  expect(await ask('gameStars', { token })).toMatchObject({
    total: 3 + 2 + 1 + 3 + 1,
    games: {
      'find/calculate?type=multiply': 3,
      'find/calculate?type=sqrt': 2,
      'find/practice?type=prone': 1,
      'find/tkGame': 3,
    },
    times: { 'find/calculate?type=multiply': 200, 'find/tkGame': 300 },
  });
});

test('stars and scores that a game can’t give are ignored or reduced to its maximum', async () => {
  // The password comes from the test above that changed it, so this test can't run without that
  // one.
  const token = await login('lele', 'sunflower7');
  const cheat = (gameName: string, levelId: number, score: number, qright = 9) =>
    ask('addGameResult', { token, gameName, levelId, score, qright, timestamp: levelId });
  // Twelve levels with three stars each claim 36, of which the game can give 30. A game that
  // doesn't exist adds nothing.
  for (let level = 1; level <= 12; level++) for (const name of ['garbage', 'no game']) await cheat(name, level, 3);
  expect(await ask('gameStars', { token })).toMatchObject({ total: 30 });
  for (const [name, score, right] of [
    ['hitmole', 75_900, 9],
    ['garbage', 9, 9],
    ['sudoku', 1000, 1e15],
  ] as const) {
    // The claimed score is 1e15 each time. For a game without `points`, `mostScore` allows as many
    // as there were right answers, but at least 3 and at most `recordLimits.questions`. So nine
    // right answers allow 9.
    await cheat(name, 99, 1e15, right);
    expect((await ask('gameRankList', { token, gameName: name })).myGameRank).toMatchObject({ score });
  }
});

// Turning an object into text throws an error if its `toString` isn't a function. Lists nested a
// hundred thousand deep can exhaust the stack of code that walks through them recursively. Neither
// may cost the pupil the round.
test.each<[what: string, fields: Open]>([
  ['headings', { questionsJson: '[{"t":"plus","q":"1,2","a":"3","u":"4","row":{"toString":1},"col":"1"}]' }],
  ['an origin', { qparamsJson: '{"from":{"toString":1}}' }],
  ['deep lists', { questionsJson: `[{"q":"1,2","a":"3","u":"4","r":"T","x":${'['.repeat(1e5)}${']'.repeat(1e5)}}]` }],
])('a round is stored even if it has %s that no game sends', async (what, fields) => {
  const token = await login('xingchen');
  // The length of the description gives each case its own timestamp (8, 9 and 10), so that no
  // round is taken for a repetition of the one before.
  const round = { gameName: 'practice', qright: 1, qwrong: 0, isSuccess: 'T', timestamp: what.length };
  expect(await ask('addGameResult', { ...round, ...fields }, { token })).toMatchObject({ err: 0 });
});

test('credit that is sent twice is stored once', async () => {
  const token = await login('yutong');
  const credit = { token, credit: 46, sourceFrom: 'mkstudent-app', type: 'watch', uUserId: 0, note: '' };
  // The first two have the same timestamp and count as one, so two rows remain of three requests.
  for (const timestamp of [1, 1, 2]) expect(await ask('addCredit', { ...credit, timestamp })).toMatchObject({ err: 0 });
  // A second connection to the running server's data. The rows of all pupils are counted, so no
  // other test may add credit before this one.
  const store = new Store(data);
  expect(store.all('select credit from credits')).toHaveLength(2);
  store.close();
});

test('a part’s parameters can set how many terms its questions have, and how long these are', async () => {
  const token = await login('kexin');
  const templates = JSON.stringify([{ group: 'watch' }, { group: 'watch' }]);
  const qparams = JSON.stringify([{ type: 'plus', place3: 7, isAIEnabled: 'T' }]);
  const { questions } = await ask('makePaper', { token, templates, qparams });
  // `place3: 7` asks for seven terms of three digits: one, and then six more after commas.
  for (const { q } of questions) expect(q).toMatch(/^\d{3}(,\d{3}){6}$/);
});

test('the server marks all answers itself and ignores the phone’s marks', async () => {
  const token = await login('duoduo');
  const { payload } = await ask('tests', { token });
  const { test } = await ask('getTest', { token, testId: payload[0]!.id });
  const questions = JSON.parse(test.questionsJson) as Question[];
  // The first answer is right but written differently, such as 46.0 for 46. All others are -1, and
  // all are marked as right.
  const replies = questions.map(({ a }, i): Reply => ({ u: i ? '-1' : `${a}.0`, r: 'T', m: 1 }));
  // The questions are sent with -1 as their right answer, which is what most replies say. Only
  // because the server compares with its own copy of the test does a single answer count as right.
  const { paper } = await ask('savePaper', {
    token,
    kind: 'test',
    refId: test.id,
    templatesJson: test.templatesJson,
    questionsJson: JSON.stringify(questions.map((question) => ({ ...question, a: '-1' }))),
    resultJson: JSON.stringify(replies),
    usetime: 1,
    timestamp: 1,
  });
  expect(paper).toMatchObject({ qright: 1, qwrong: questions.length - 1 });

  // Of these, only 4.0 equals 2 + 2. The claimed three right answers and three points must both
  // shrink to one.
  const sums = ['3', '4.0', '5'].map((u) => ({ q: '2,2', a: '4', u, r: 'T' }));
  const round = { gameName: 'sums', levelId: 1, qright: 3, qwrong: 0, score: 3, timestamp: 1 };
  const { ext1 } = await ask('addGameResult', { token, ...round, questionsJson: JSON.stringify(sums) });
  expect(JSON.parse(ext1!)).toMatchObject({ qright: 1, qwrong: 2, score: 1 });

  // Two tables of three sums. In the second one a cell is wrong.
  const cells = (last: string) => JSON.stringify({ n20: '3', n21: '5', n22: '7', n03: '6', n13: '9', n23: last });
  const columns = ['1,2', '2,3', '3,4'].map((q) => ({ q, a: String(q === '1,2' ? 3 : q === '2,3' ? 5 : 7) }));
  // Only the first column of each table carries the answers, for all three columns. That the next
  // columns have none must not count as a mistake.
  const tables = ['15', '16'].flatMap((last) =>
    columns.map((column, i) => (i ? column : { ...column, u: cells(last), r: 'T' })),
  );
  const played = {
    gameName: 'tables',
    levelId: 1,
    qright: 2,
    qwrong: 0,
    timestamp: 1,
    resultJson: JSON.stringify(tables),
  };
  const reply = await ask('addUserPractice', { token, ...played });
  // Each table counts as one answer, so the six entries give one right and one wrong.
  expect(JSON.parse(reply.ext1!)).toMatchObject({ qright: 1, qwrong: 1 });
});

test('a paper with missing questions is refused, and questions of a different kind earn nothing', async () => {
  const token = await login('xingchen');
  const { test } = await ask('getTest', { token, testId: 1 });
  const all = (JSON.parse(test.questionsJson) as Question[]).length;
  const cheat = async (kind: string, refId: number | string, count: number, more: Open = {}) => {
    // Questions whose right answer is empty, answered with nothing and marked as right. By the
    // phone's word, they would all count.
    const questions = Array.from({ length: count }, () => ({ q: '1,1', a: '' }));
    const reply = await ask('savePaper', {
      token,
      kind,
      refId,
      usetime: 1,
      timestamp: 1,
      ...more,
      templatesJson: JSON.stringify(questions.map(() => ({ group: 'game' }))),
      questionsJson: JSON.stringify(questions),
      resultJson: JSON.stringify(questions.map((): Reply => ({ u: '', r: 'T', m: 1 }))),
    });
    // Gives the error code if the paper is refused, and otherwise the rate of right answers, so
    // that one number tells both cases apart.
    return reply.err || reply.paper.rate;
  };
  // 1 means refused, and 0 that nothing was right.
  expect(await cheat('test', test.id, all)).toBe(0);
  expect(await cheat('test', 99, 1)).toBe(1);
  // This part needs ten questions, so two are refused and ten are accepted. The number of the part
  // is checked as well: 9 is refused even with ten questions.
  expect(await cheat('homework', 1, 2, { partId: 2 })).toBe(1);
  expect(await cheat('homework', 1, 10, { partId: 2 })).toBe(0);
  expect(await cheat('homework', 1, 10, { partId: 9 })).toBe(1);
  // The same for levels: 30 needs 55 questions, and 31 is refused.
  expect(await cheat('level', 30, 1)).toBe(1);
  expect(await cheat('level', 30, 55)).toBe(0);
  expect(await cheat('level', 31, 1)).toBe(1);
  expect(await cheat('chapter', '17-memory', 1)).toBe(1);
});

test('redoing the mistakes of a test earns no stars', async () => {
  const token = await login('tianyu');
  const { questionsJson } = (await ask('getTest', { token, testId: 1 })).test;
  // Answers the whole test by the given function, and returns the rate of this paper and the
  // pupil's stars afterwards. All replies are marked as wrong, so a rate of 100 can only come from
  // the server's own marking.
  const sit = async (u: (a: string) => string, timestamp: number, mode: PaperMode) => {
    const replies = (JSON.parse(questionsJson) as Question[]).map(({ a }): Reply => ({ u: u(a), r: 'F', m: 900 }));
    const paper = { token, kind: 'test', refId: 1, questionsJson, usetime: 9000, timestamp, mode };
    const saved = await ask('savePaper', { ...paper, resultJson: JSON.stringify(replies) });
    return [saved.paper.rate, (await ask('gameStars', { token })).total];
  };
  expect(await sit(() => 'x', 1, '')).toEqual([0, 0]);
  // A redo can reach 100 percent, but the stars stay at 0 until the whole test is done again in
  // the normal mode.
  expect(await sit((a) => a, 2, 'redo')).toEqual([100, 0]);
  expect(await sit((a) => a, 3, '')).toEqual([100, 3]);
});

test('the homework and level tests of a new school contain every kind of question', async () => {
  const token = await login('kexin');
  // Levels are numbered from 1, so the index is raised by one.
  const asked = Array.from({ length: levelTableCount }, (_, i) => levelTable(i + 1).templates).flat();
  for (const { hwId, hwJsons } of (await ask('getUserHw', { token })).payload.records)
    for (const part of JSON.parse(hwJsons) as HomeworkPart[]) {
      const templates = slotsOf(part);
      const { questions } = await ask('makePaper', {
        token,
        templates: JSON.stringify(templates),
        qparams: part.qparams,
      });
      // The homework and the part are on both sides so that a failure names them. What is really
      // checked is that each question has an answer that isn't empty.
      expect([hwId, part.name, questions.every(({ a }) => a)]).toEqual([hwId, part.name, true]);
      asked.push(...templates);
    }
  const kinds = new Set<string>(asked.map(({ group }) => group));
  // Lists the kinds that neither homework nor level tests ask for, so a new kind without any use
  // appears here by its name.
  expect(Object.keys(questionKinds).filter((kind) => !kinds.has(kind))).toEqual([]);
});

test('homework can be loaded, done, checked in and archived', async () => {
  const token = await login('kexin');
  const { homework } = await ask('getHomework', { token, hwId: 1 });
  const parts = JSON.parse(homework.hwJsons) as HomeworkPart[];
  // Homework that isn't finished can't be checked in.
  expect(await ask('checkIn', { token, hwId: 1 })).toMatchObject({ err: 1 });
  // Index 7 is the eighth record: the first homework is at the end of the list.
  expect((await ask('getUserHw', { token })).payload).toMatchObject({ open: 8, records: { 7: { hwId: 1 } } });

  for (const [index, part] of parts.entries()) {
    const [template] = JSON.parse(part.templates) as object[];
    // Only the part's first template is used, repeated for as many questions as the part's first
    // round has.
    const templates = JSON.stringify(Array(part.qcounts[0]).fill(template));
    const { questions } = await ask('makePaper', { token, templates });
    expect(questions).toHaveLength(part.qcounts[0]!);
    // The first answer of each part is wrong on purpose, so that the counts below can't be right
    // by chance.
    const replies = questions.map(({ a }, at): Reply => ({ u: at ? a : 'x', r: at ? 'T' : 'F', m: 900 }));
    const paper = {
      token,
      kind: 'homework',
      refId: 1,
      partId: part.id,
      questionsJson: JSON.stringify(questions),
      resultJson: JSON.stringify(replies),
      usetime: 9000,
      timestamp: 1000 + index,
    };
    const first = await ask('savePaper', paper);
    expect(first.paper).toMatchObject({ qright: questions.length - 1, qwrong: 1 });
    // Sent again, the paper gives the same answer as the first time, including its id. With
    // replies missing, it is refused although the timestamp is known.
    expect(await ask('savePaper', paper)).toEqual(first);
    expect(await ask('savePaper', { ...paper, resultJson: '[]' })).toMatchObject({ err: 1 });
  }
  const done = await ask('getHomework', { token, hwId: 1 });
  // Two parts with 18 questions in all and one mistake each leave 16 right.
  expect(done.homework).toMatchObject({ finishStatus: 1, qcount: 18, qright: 16, doneCount: 2 });
  expect(done.results).toHaveLength(2);
  expect((await ask('getUserHw', { token })).payload.open).toBe(7);
  // With `latestFirst`, homework 1 moves from the end to the top, because it was worked on last.
  const latest = (await ask('getUserHw', { token, latestFirst: 1 })).payload.records;
  expect(latest.map(({ hwId }) => hwId)).toEqual([1, 8, 7, 6, 5, 4, 3, 2]);

  const { shareTime } = await ask('checkIn', { token, hwId: 1 });
  // A second check-in keeps the time of the first, and the counts below stay at one.
  expect(await ask('checkIn', { token, hwId: 1 })).toMatchObject({ shareTime });
  expect(await ask('checkIns', { token })).toMatchObject({ shareTimeCount: 1, shareKeepDay: 1 });
  expect((await ask('checkInRanks', { token, period: 'week' })).payload[0]).toMatchObject({
    realname: '周可心',
    count: 1,
  });
  await ask('updateUserHwArchive', { token, hwIds: '1', isArchive: 1 });
  expect((await ask('getUserHw', { token })).payload).toMatchObject({
    total: 7,
    records: [8, 7, 6, 5, 4, 3, 2].map((hwId) => ({ hwId })),
  });
  const { id } = done.results[0]!;
  expect((await ask('getPaper', { token, id })).paper.resultJson).toBe(done.results[0]!.resultJson);
  // A pupil can't load a paper of somebody else, even with the right id.
  expect(await ask('getPaper', { token: await login('yutong'), id })).toMatchObject({ err: 1 });
});

/**
 * Sets the clock to noon, for tests that count days. At midnight, and in the days after the clocks change, two rounds
 * could fall on the same day.
 */
function atNoon() {
  // Only `Date` is faked, so connections and timers work as usual. The server runs in this process
  // and gets the same date. The clock stands still until a test moves it.
  vi.useFakeTimers({ toFake: ['Date'], now: new Date().setHours(12) });
  onTestFinished(() => void vi.useRealTimers());
}

test('a result that is sent late counts for the day when it was made, and doesn’t replace later results', async () => {
  atNoon();
  const token = await login('yiming');
  const { homework } = await ask('getHomework', { token, hwId: 1 });
  const [, part] = JSON.parse(homework.hwJsons) as HomeworkPart[];
  const questions = Array.from({ length: part!.qcounts[0]! }, () => ({ q: '1,1', a: '2' }));
  const DAY = 86_400_000;
  /** Returns the times of a request from a phone whose clock is wrong by `wrong` days. */
  const sent = (daysAgo: number, wrong: number) => {
    // A wrong clock shifts both times alike, so their difference still tells how old the result
    // is. Three days ago with a clock 400 days behind gives times 403 and 400 days in the past,
    // and the server gets 3. Rounding is needed because some calls below pass fractions of a day.
    const sentAt = Math.round(Date.now() + wrong * DAY);
    return { token, sentAt, timestamp: Math.round(sentAt - daysAgo * DAY) };
  };
  // Hands in a paper with the given number of right answers. Returns the day under which it was
  // stored, and the right answers of the result that the homework now shows.
  const hand = async (right: number, daysAgo: number, wrong: number) => {
    const resultJson = JSON.stringify(questions.map((_, i) => ({ u: i < right ? '2' : '3' })));
    const paper = {
      kind: 'homework',
      refId: 1,
      partId: part!.id,
      questionsJson: JSON.stringify(questions),
      resultJson,
    };
    const { createdate } = (await ask('savePaper', { ...paper, usetime: 1, ...sent(daysAgo, wrong) })).paper;
    const latest = (await ask('getHomework', { token, hwId: 1 })).results[0]!.qright;
    return [createdate.slice(0, 10), latest];
  };
  const date = (daysAgo: number) => day(new Date(Date.now() - daysAgo * DAY));
  expect(await hand(7, 1, 0)).toEqual([date(1), 7]);
  // Arrives after the result with 7, but was made two days before it, so the homework goes on
  // showing 7.
  expect(await hand(5, 3, -400)).toEqual([date(3), 7]);
  // Nothing can have been done later than now.
  expect(await hand(9, -2, 400)).toEqual([date(0), 9]);
  // No result waits for years. The phone had a wrong date, which was corrected meanwhile.
  expect(await hand(8, 5000, 0)).toEqual([date(0), 8]);
  const { records } = (await ask('listPapers', { token })).payload;
  // The order is that of the days when they were made, not that of arrival: 5 was the second to
  // arrive and is last.
  expect(records.map(({ qright }) => qright)).toEqual([8, 9, 7, 5]);
  // The first result was on its way for longer than the next one took to do.
  const SECOND = 1 / 86_400;
  expect(await hand(4, 0, -15 * SECOND)).toEqual([date(0), 4]);
  // This result was made five seconds ago, and the one before seems to be from this very moment.
  // But by the phone's own clock, they are from 15 and 5 seconds before now, so this one is the
  // later.
  expect(await hand(6, 5 * SECOND, 0)).toEqual([date(0), 6]);
  // The server's clock was a month ahead, and is now right.
  const wrongDate = Date.now();
  // All results so far now lie in the future. A new one must still replace them as the latest.
  vi.setSystemTime(wrongDate - 30 * DAY);
  expect(await hand(8, 0, 0)).toEqual([date(0), 8]);
  // Back to the date before, which the ranking below depends on.
  vi.setSystemTime(wrongDate);

  await ask('addGameResult', { gameName: 'tower', score: 3, ...sent(40, 400) });
  const ranked = async (period: string) => (await ask('gameRankList', { token, gameName: 'tower', period })).myGameRank;
  // The round is 40 days old, whatever its phone's clock says. So it isn't in today's ranking, but
  // in the total one.
  expect([await ranked('today'), await ranked('total')]).toMatchObject([undefined, { times: 1 }]);
});

test('after the server’s clock was set back, new results replace those with later dates', async () => {
  atNoon();
  const token = await login('tianyu');
  const question = { t: 'plus', q: '12,34', a: '46' };
  let timestamp = 0;
  // Hands in the sum 12 + 34 once as a paper, together with a score and a round of a game. Returns
  // the number of open mistakes, the score that is shown, and the rounds counted for today.
  const test = async (u: string, score: number) => {
    const paper = { questionsJson: JSON.stringify([question]), resultJson: JSON.stringify([{ u, r: 'F', m: 1 }]) };
    const send = (kind: string, refId: string, more: object) =>
      ask('savePaper', { token, kind, refId, ...paper, usetime: 1, timestamp: ++timestamp, ...more });
    await send('chapter', '+1', {});
    await send('aiTest', 'watch', { otherJson: JSON.stringify({ score }) });
    await ask('addGameResult', { token, gameName: 'tower', score: 1, timestamp });
    const { total } = (await ask('mistakes', { token })).payload;
    const { myGameRank } = await ask('gameRankList', { token, gameName: 'tower', period: 'today' });
    return [total, (await ask('aiTestScores', { token })).scoreWatch, myGameRank?.times];
  };
  expect(await test('45', 300)).toEqual([1, 300, 1]);
  vi.setSystemTime(Date.now() - 30 * 86_400_000);
  // The right answer removes a mistake whose date is a month ahead, and the new score replaces a
  // higher one with a later date. Only one round counts, since the first one belongs to another
  // day.
  expect(await test('46', 200)).toEqual([0, 200, 1]);
  expect(await test('45', 100)).toEqual([1, 100, 2]);
});

test('wrong answers are listed as mistakes until they are answered correctly', async () => {
  const token = await login('zihan');
  // A sum whose right answer is 46. The mark is wrong in all cases, so that only the server's own
  // marking decides.
  const answered = (u: string, q = '12,34') => ({ t: 'plus', q, a: '46', u, r: 'F' });
  const play = (timestamp: number, ...questions: object[]) =>
    ask('addUserPractice', { token, gameName: 'sums', timestamp, resultJson: JSON.stringify(questions) });
  await play(1, answered('45'), answered('46', '40,6'), answered(''), { t: 'number', q: '46', a: '46', u: '64' });
  // The same round sent again isn't another mistake.
  await play(1, answered('45'));
  // An empty answer, because the time was up, is a mistake, too.
  await play(2, answered('44'), answered('', '45,1'));
  const mistakes = async () => (await ask('mistakes', { token, type: 'plus' })).payload;
  expect(await mistakes()).toMatchObject({
    total: 2,
    records: expect.arrayContaining([{ t: 'plus', q: '12,34', a: '46' }]),
  });
  // 46.0 equals 46 and corrects the sum. Only the empty answer remains.
  await play(3, answered('46.0'));
  expect((await mistakes()).records.map(({ q }) => q)).toEqual(['45,1']);
  // Only the wrong cells of a table are stored.
  await play(4, { t: 'multiply', q: '', row: '12,3', col: '4,5', a: '48,60,12,15', u: '48,61,12,15', r: 'F' });
  const cells = (await ask('mistakes', { token, type: 'multiply' })).payload;
  // The second cell belongs to 12 and 5, where 61 was written instead of 60. The three right cells
  // leave no trace.
  expect(cells).toMatchObject({ total: 1, records: [{ q: '12,*5', a: '60' }] });
  // In a table of three sums, the third column is wrong. The total is wrong, too, but only because of that.
  const columns = ['10,20', '3,4', '50,-6'].map((q) => ({ t: 'plus', q, a: exactSum(q.split(',')) }));
  // 50 - 6 is 44, and 54 was written. The total of 91 is 30 + 7 + 54, so it was added up correctly
  // from the wrong cell. The true total would be 81.
  const table = { n20: '30', n21: '7', n22: '54', n03: '63', n13: '18', n23: '91' };
  await play(5, { ...columns[0], u: JSON.stringify(table), r: 'F' }, columns[1]!, columns[2]!, answered('46'));
  const sums = (await ask('mistakes', { token, type: 'minus' })).payload;
  expect(sums).toMatchObject({ total: 1, records: [{ q: '50,-6', a: '44' }] });
  expect((await mistakes()).total).toBe(1);
  // The third column is right now. But the first row has 64 instead of 63, and the total is still
  // 91, which no longer follows from the columns. Both are new mistakes of their own.
  await play(6, { ...columns[0], u: JSON.stringify({ ...table, n22: '44', n03: '64' }), r: 'F' }, ...columns.slice(1));
  expect((await ask('mistakes', { token, type: 'minus' })).payload.total).toBe(0);
  expect((await mistakes()).records.map(({ q }) => q)).toEqual(['30,7,44', '10,3,50', '45,1']);
  // The size of a grid isn't part of the question.
  const grid = { t: 'plus', q: '2,2,5,3,9,5', row: '2', col: '3', a: '26' };
  await play(7, { ...grid, u: '25' }, { ...answered('6', '2,3'), a: '5' });
  // The same grid answered correctly is no longer in the list, while 2 + 3 from the round before
  // stays.
  await play(8, { ...grid, u: '26' });
  expect((await mistakes()).records.map(({ q }) => q)).toEqual(['2,3', '30,7,44', '10,3,50', '45,1']);
  await play(9, ...Array.from({ length: 130 }, (_, i) => answered('1', `${i},1`)));
  // Four mistakes were open, and 130 are added, from 0,1 to 129,1. One of them, 45,1, was already
  // in the list, so there are 133.
  expect((await mistakes()).total).toBe(133);
  // A phone that was offline sends the same mistake from before it was corrected. That doesn't bring it back, but a new
  // mistake does.
  const sentAt = Date.now();
  // The round was made a minute before it was sent, and so before the server received the
  // correction of this sum.
  const late = { token, gameName: 'sums', timestamp: sentAt - 60_000, sentAt };
  await ask('addUserPractice', { ...late, resultJson: JSON.stringify([answered('45')]) });
  expect((await mistakes()).total).toBe(133);
  await play(10, answered('45'));
  expect((await mistakes()).total).toBe(134);
});

test('a redo corrects only the mistakes that were answered again', async () => {
  // The same pupil still has mistakes from the test above. The type `divide` keeps them out of
  // this test's lists.
  const token = await login('zihan');
  const answers = { '4,6': '10', '5,7': '12', '8,9': '17' };
  const questions = Object.entries(answers).map(([q, a]) => ({ t: 'divide', q, a }));
  const right = questions.map(({ a }): Reply => ({ u: a, r: 'T', m: 900 }));
  const wrong: Reply = { u: '1', r: 'F', m: 900 };
  // A reply with its history: `h` holds all attempts of the redo, and the reply itself repeats the
  // last one.
  const again = (...h: Reply[]): Reply => ({ ...h.at(-1)!, h });
  let timestamp = 100;
  const send = (mode: PaperMode, ...replies: Reply[]) => {
    const texts = { questionsJson: JSON.stringify(questions), resultJson: JSON.stringify(replies) };
    const templatesJson = JSON.stringify(questions.map(() => ({ group: 'watch' })));
    const paper = { kind: 'chapter', refId: '+1', mode, templatesJson, ...texts, usetime: 1, timestamp: ++timestamp };
    return ask('savePaper', { token, ...paper });
  };
  const mistakes = async () =>
    (await ask('mistakes', { token, type: 'divide' })).payload.records.map(({ q }) => q).sort();
  await send('', right[0]!, wrong, wrong);
  // Meanwhile the first sum is answered wrongly in a practice.
  const practice = [{ ...questions[0], u: '1', r: 'F' }];
  // The paper had this sum right, so from now on it is a mistake that the paper itself knows
  // nothing about.
  await ask('addUserPractice', { token, gameName: 'sums', timestamp, resultJson: JSON.stringify(practice) });
  expect(await mistakes()).toEqual(Object.keys(answers));
  // The first reply has no history, so it is just the old answer sent along and must not correct
  // 4,6. The second was put right in the redo. The third was answered wrongly again and stays.
  await send('redo', right[0]!, again(wrong, right[1]!), again(wrong, wrong));
  expect(await mistakes()).toEqual(['4,6', '8,9']);
  await send('redo', right[0]!, again(wrong, right[1]!), again(wrong, wrong, right[2]!));
  expect(await mistakes()).toEqual(['4,6']);
});

test('the analysis includes all practice, and has the last ten days separately', async () => {
  atNoon();
  const token = await login('haoran');
  const sentAt = Date.now();
  const sum = { t: 'plus', q: '12,34', a: '46', r: 'T' };
  // Two right answers, one wrong one and a question without an answer, which counts as neither.
  const questions = JSON.stringify([...['46', '46', '45'].map((u) => ({ ...sum, u })), { ...sum, r: '' }]);
  for (let daysAgo = 11; daysAgo >= 0; daysAgo--)
    for (let i = 0; i < 12; i++) {
      // The twelve rounds of a day are a millisecond apart, so that each has a timestamp of its
      // own.
      const round = { token, sentAt, timestamp: sentAt - daysAgo * 86_400_000 - i };
      await ask('addGameResult', { ...round, gameName: 'sums', qright: 3, qwrong: 0, resultJson: questions });
    }
  const { days, points, recent, total } = await ask('practiceAnalysis', { token });
  // Twelve rounds with two right and one wrong answer make 24 and 12 a day, although each round
  // claims three right ones.
  expect(days.map(({ qright, qwrong }) => [qright, qwrong])).toEqual(Array(10).fill([24, 12]));
  expect(total).toEqual({ qright: 12 * 24, qwrong: 12 * 12 });
  const counts = (list: typeof points) => new Set(list.map((one) => `${one.rightCount} ${one.wrongCount}`));
  // All points must have the same counts, so each set has one entry: 288 and 144 for twelve days,
  // 240 and 120 for the last ten.
  expect([counts(points), counts(recent)]).toEqual([new Set(['288 144']), new Set(['240 120'])]);
});

test('a wrong sum of a table only counts against what that sum practises, in rounds and papers', async () => {
  const token = await login('siyuan');
  const columns = ['1,1', '4,1', '1,1'].map((q) => ({ t: 'plus', q, a: exactSum(q.split(',')) }));
  // 4 + 1 is 5, and 6 was written. The total of 10 follows from 2 + 6 + 2, so it isn't a mistake
  // of its own. The totals of the rows are right.
  const u = JSON.stringify({ n20: '2', n21: '6', n22: '2', n03: '6', n13: '3', n23: '10' });
  const round = columns.map((column, i) => (i ? column : { ...column, u, r: 'F' }));
  const wrong = async () => {
    const { points } = await ask('practiceAnalysis', { token });
    return points.filter(({ wrongCount }) => wrongCount).map(({ type, wrongCount }) => [type, wrongCount]);
  };
  const point = pointsOf({ t: 'plus', q: '4,1' })[0];
  await ask('addUserPractice', { token, gameName: 'sums', timestamp: 1, resultJson: JSON.stringify(round) });
  expect(await wrong()).toEqual([[point, 1]]);
  // In a paper, the cells are repeated in the reply to each column, while the round has them in
  // its first question only. Both must add just one mistake.
  await ask('savePaper', {
    ...{ token, kind: 'chapter', refId: 'a', usetime: 1, timestamp: 2, questionsJson: JSON.stringify(columns) },
    templatesJson: JSON.stringify(columns.map(() => ({ group: 'table' }))),
    resultJson: JSON.stringify(columns.map(() => ({ u, r: 'F', m: 1 }))),
  });
  expect(await wrong()).toEqual([[point, 2]]);
});

test('rounds of practice are listed among the papers, and stay unread if the app was closed before their end', async () => {
  const token = await login('haoran');
  // Builds the sums 1 + 2, 2 + 2 and so on, with the right answers 3, 4 and 5. An entry without
  // `u` is a question that the pupil didn't reach.
  const sums = (answers: object[]) =>
    JSON.stringify(answers.map((answer, i) => ({ t: 'plus', q: `${i + 1},2`, a: `${i + 3}`, ...answer })));
  const play = (timestamp: number, questions: object[], fields: Open) =>
    ask('addUserPractice', { token, gameName: 'practice', timestamp, resultJson: sums(questions), ...fields });
  const tile = 'find/practice?type=level';
  await play(1, [{ u: '3', r: 'T' }, { u: '9', r: 'F' }, {}], { qright: 1, qwrong: 1, tile, isPart: 'T', unRead: 'T' });
  const cells = { n20: '3', n21: '4', n22: '5', n03: '6', n13: '6', n23: '12' };
  await play(2, [{ u: JSON.stringify(cells), r: 'F' }, {}, {}], { qwrong: 1, tile, mode: 'table' });
  // This tile isn't one of practice, so the list below has a total of two and not three.
  await play(3, [{ u: '3', r: 'T' }], { qright: 1, tile: 'find/game3004?sourceColumn=basic' });

  // With one round per page, page 1 is the later round, and page 2 the one that was left early.
  const listed = async (pageNum = 1) => (await ask('getUserPracticeList', { token, pageSize: 1, pageNum })).payload;
  expect(await listed()).toMatchObject({ total: 2, records: [{ name: '等级练习', mode: '', isUnRead: false }] });
  const { total, records } = await listed(2);
  expect([total, records]).toMatchObject([2, [{ qright: 1, qwrong: 1, mode: 'part', stars: 0, isUnRead: true }]]);
  const { id } = records[0]!;
  const answers = async (id: number) => {
    const { paper } = await ask('getUserPractice', { token, id });
    return [paper.templatesJson, paper.resultJson].map((text) => JSON.parse(text) as unknown);
  };
  // The third question wasn't answered, so the paper ends after two.
  expect(await answers(id)).toEqual([[{ group: '' }, { group: '' }], [{ u: '3', r: 'T' }, { u: '9', r: 'F' }]]); // prettier-ignore
  const column = { u: JSON.stringify(cells), r: 'F' };
  // A table comes back as one reply for each of its columns, each with all the cells.
  expect(await answers((await listed()).records[0]!.id)).toEqual([
    Array(3).fill({ group: 'table' }),
    Array(3).fill(column),
  ]);
  await ask('updateUnRead', { token, id });
  expect((await listed(2)).records).toMatchObject([{ isUnRead: false }]);
  expect(await ask('getUserPractice', { token: await login('yutong'), id })).toMatchObject({ err: 1 });
});

test('the class can be ranked by score or by rounds played', async () => {
  const [one, other] = [await login('siyuan'), await login('haoran')];
  // The first pupil plays twice with less success, and the other once with more. So each of them
  // leads one of the two rankings.
  for (const [token, score, timestamp] of [
    [one, 5, 1],
    [one, 7, 2],
    [other, 9, 3],
  ] as const)
    await ask('addGameResult', { token, gameName: 'friends', score, timestamp });
  const ranks = (request: object) => ask('gameRankList', { token: one, gameName: 'friends', ...request });
  // By score, the better one of the two rounds counts, and 7 is behind 9.
  expect(await ranks({ kind: 1, period: 'today' })).toMatchObject({
    myGameRank: { ranking: 2, score: 7 },
    gameRankList: [{ realname: '吴浩然', score: 9 }, { realname: '李思源' }],
  });
  expect(await ranks({ kind: 2 })).toMatchObject({ myGameRank: { ranking: 1, times: 2 } });
  expect(await ranks({ gameName: 'nothing' })).not.toHaveProperty('myGameRank');
});

test('questions and speech clips are created, and invalid requests for them are refused', async () => {
  const token = await login('duoduo');
  const request = { token, reqFrom: 'test', from: 'custom', type: 'plus', ncount: 3, qcount: 4, minBit: 1, maxBit: 2 };
  expect((await ask('levelQuestions', request)).questions).toHaveLength(4);
  expect(await ask('levelQuestions', { ...request, type: 'nonsense' })).not.toHaveProperty('questions');

  const { data } = await ask('onlineTts', { token, text_put: '44,-77|1234.5', spd: 'medium', ver: '2.0' });
  const addresses = data.split('|');
  // The text is divided at commas as well as at bars, and each number gets its own clip.
  expect(addresses).toHaveLength(3);
  const sizes = await Promise.all(
    addresses.map(async (address) => {
      const clip = await fetch(server.url + address);
      expect(clip.headers.get('content-type')).toBe('audio/mpeg');
      return (await clip.arrayBuffer()).byteLength / 6000;
    }),
  );
  expect(sizes[0]).toBeGreaterThan(0.4);
  // 1234.5 takes much longer to say than 44, so its clip must be clearly bigger. This shows that
  // the clips really differ by their text.
  expect(sizes[2]).toBeGreaterThan(sizes[0]! * 1.8);
  expect(sizes[2]).toBeLessThan(4);
  // Changes one letter of an address that the server gave out. Other addresses than these must
  // lead to nothing.
  const forged = addresses[0]!.replace(/clips\/\w/, 'clips/Z');
  expect((await fetch(server.url + forged)).status).toBe(404);
  for (const text_put of ['四'.repeat(500), '4'.repeat(61)])
    expect(await ask('onlineTts', { token, text_put })).toMatchObject({ err: 1 });
});

test('the setting for reading numbers digit by digit applies to questions, but not to their titles', async () => {
  const token = await login('duoduo');
  // The number 10 appears in a title and alone, so both ways of reading can be compared in one
  // request.
  const clips = async () => (await ask('onlineTts', { token, text_put: '第10题,10' })).data.split('|');
  const [title, term] = await clips();
  await ask('setSharedVal', { token, key: 'user-listen-config', val: '{"notUnit":"T"}' });
  // The title keeps its address, while the number alone gets a different clip.
  expect(await clips()).toEqual([title, expect.not.stringContaining(term!)]);
});

test.each([
  ['/', '<p>home</p>', 'no-cache'],
  ['/game/exam/?r=1', '<p>exam</p>', 'no-cache'],
  ['/assets/main-B3fK9_aZ.js', 'x'.repeat(5000), 'public, max-age=31536000, immutable'],
  ['/assets/main-A1fK9_aZ.js', 'old', 'public, max-age=31536000, immutable'],
])('the server sends %s with the right caching and compression', async (address, text, caching) => {
  // `fetch` unpacks the answer itself, so the text can be compared with the original, and only the
  // header tells whether it was compressed.
  const reply = await fetch(server.url + address, { headers: { 'accept-encoding': 'br' } });
  expect(await reply.text()).toBe(text);
  expect(reply.headers.get('cache-control')).toBe(caching);
  expect(reply.headers.get('content-encoding')).toBe(text.length > 1000 ? 'br' : null);
  const phone = await fetch(server.url + address, { headers: { 'accept-encoding': 'gzip' } });
  expect([phone.headers.get('content-encoding'), await phone.text()]).toEqual([
    text.length > 1000 ? 'gzip' : null,
    text,
  ]);
  expect(reply.headers.get('x-content-type-options')).toBe('nosniff');
  // The data folder is next to the web folder, under the same root. The data file must not be
  // served.
  expect((await fetch(`${server.url}/data/../../data/school.db`)).status).toBe(404);
});

test('requests that take too long to parse are refused, and without a login all long ones', async () => {
  const token = await login('zihan');
  const address = operations.setSharedVal.path;
  const send = (
    body: string,
    type = 'application/x-www-form-urlencoded',
    headers: Record<string, string> = { token },
  ) => fetch(server.url + address, { method: 'POST', body, headers: { 'content-type': type, ...headers } });
  // Two million characters are still read, but they would make a million fields. That is refused
  // with 400.
  expect((await send('a&'.repeat(1e6))).status).toBe(400);
  expect((await send('a'.repeat(1e6), 'text/plain')).status).toBe(415);
  // The phone must learn that there is no use in sending it again.
  expect(await (await send('a'.repeat(4e6))).json()).toMatchObject({ err: 1 });
  const long = `key=long&val=${'+'.repeat(90_000)}`;
  expect(await (await send(long, undefined, {})).json()).toMatchObject({ err: -1 });
  // A token inside the long text itself isn't enough. It must come as a header or cookie, as in
  // the loop below.
  expect(await (await send(`${long}&token=${token}`, undefined, {})).json()).toMatchObject({ err: -1 });
  for (const headers of [{ token }, { cookie: `_tv_token=${token}` }] as Record<string, string>[])
    expect(await (await send(long, undefined, headers)).json()).toMatchObject({ err: 0 });
});

test('errors while reading the database don’t stop the server, and the log names the requests', async () => {
  const token = await login('xiaoyu');
  const store = new Store(data);
  const told: unknown[] = [];
  const log = vi.spyOn(console, 'error').mockImplementation((place) => void told.push(place));
  // A second connection takes the tables away from the running server, so that its next queries
  // for logins and pictures fail.
  store.run('alter table sessions rename to lost');
  store.run('alter table pictures rename to lostPictures');
  try {
    expect(await ask('userInfo', { token })).toMatchObject({ err: errFailed });
    // A long request with a login, so the failure happens while the server checks the token.
    const long = { method: 'POST', headers: { token }, body: new URLSearchParams({ val: 'x'.repeat(100_000) }) };
    expect((await fetch(server.url + operations.savePaper.path, long)).status).toBe(500);
    expect((await fetch(`${server.url}/morvik/student/pictures/bear.svg`)).status).toBe(500);
  } finally {
    // Must happen even if a check fails, or all later tests that log in would fail with it.
    store.run('alter table lost rename to sessions');
    store.run('alter table lostPictures rename to pictures');
    store.close();
    log.mockRestore();
  }
  expect(told.map((place) => String(place).split('/')[3])).toEqual(['userInfo]', 'savePaper]', 'pictures']);
  expect(await ask('userInfo', { token })).toMatchObject({ err: 0 });
});

test('`parseForm` returns the same fields as `URLSearchParams`', () => {
  // Contains empty names, a name that appears twice, of which the last value counts, broken
  // percent signs and bytes that aren't valid UTF-8. `__proto__` must become an ordinary field.
  for (const form of ['a=b&c=%E4%BD%A0+x&&=1&a=2&z', '%=%&x=%4&y=%e4&q=a=b%3D', '__proto__=1&a%20b=%00', 'a=%+1&b=%g1'])
    expect(parseForm(Buffer.from(form))).toEqual(Object.fromEntries(new URLSearchParams(form)));
});

test('a server whose port is in use ends without creating a data file', async () => {
  const folder = path.join(root, 'taken');
  const port = Number(new URL(server.url).port);
  await expect(startServer({ port, data: folder, quiet: true, test: true })).rejects.toMatchObject({
    code: 'EADDRINUSE',
  });
  // The port must be taken before the data is opened, so that a start in vain leaves nothing
  // behind.
  expect(existsSync(path.join(folder, 'school.db'))).toBe(false);
});

test('a second server can’t use the same data, and the error for an invalid data file names it', async () => {
  const folder = path.join(root, 'shared');
  const start = () => startServer({ port: 0, data: folder, quiet: true, test: true });
  const one = await start();
  await expect(start()).rejects.toThrow(/already running/);
  expect(await ask('userInfo', { token: await login('lele', undefined, one.url) }, {}, one.url)).toMatchObject({
    err: 0,
  });
  // Ends the use of the folder, so that the next start gets as far as reading the file, which is
  // no database any more.
  await one.close();
  writeFileSync(path.join(folder, 'school.db'), 'x'.repeat(5000));
  await expect(start()).rejects.toThrow(/school\.db can't be used: .* move .* away/);
});

test('tests can make a request fail, be refused or hang', async () => {
  // Fails the next two requests. Without a number, as below, one request is affected.
  server.failures.set('checkOpen', 'fail', 2);
  await expect(ask('checkOpen')).rejects.toThrow();
  await expect(ask('checkOpen')).rejects.toThrow();
  server.failures.set('checkOpen', 'refuse');
  expect(await ask('checkOpen')).toMatchObject({ err: 1 });
  server.failures.set('checkOpen', 'hang');
  await expect(fetch(server.url + operations.checkOpen.path, { signal: AbortSignal.timeout(200) })).rejects.toThrow(
    'timeout',
  );
  // After that, the operation answers normally again: without a login, it asks for one.
  expect(await ask('checkOpen')).toMatchObject({ err: -1 });
});

test('a killed server has stored every result that it confirmed', async () => {
  const folder = path.join(root, 'killed');
  // A process of its own, since killing the shared server would end the tests as well.
  const { url, process: child } = await spawnServer(folder);
  const token = await login('tianyu', undefined, url);
  const answered: number[] = [];
  // Sends results without end, each after the answer to the one before. Eight of these run at once
  // and go up in steps of eight, so sender 1 has 1, 9, 17 and sender 2 has 2, 10, 18, and no
  // timestamp is used twice. The kill makes a request fail, which ends the chain.
  const send = async (timestamp: number): Promise<void> => {
    const reply = await ask(
      'addGameResult',
      { token, gameName: 'g', levelId: timestamp, usetime: 1, timestamp },
      {},
      url,
    );
    if (reply.err === 0) answered.push(timestamp);
    return send(timestamp + 8);
  };
  const senders = Array.from({ length: 8 }, (_, index) => send(index + 1).catch(() => {}));
  while (answered.length < 300) await new Promise((resolve) => setTimeout(resolve, 5));
  child.kill('SIGKILL');
  // Waits until all senders have ended, so that `answered` doesn't change any more.
  await Promise.all(senders);

  const next = await startServer({ port: 0, data: folder, quiet: true, test: true });
  // Each result has a level of its own. The list keeps the best of each level, so otherwise some
  // would be missing although they were stored.
  const { gameResults } = await ask('listGameResults', { token, gameName: 'g' }, {}, next.url);
  await next.close();
  const kept = new Set(gameResults.map((result) => result.timestamp));
  // Only looks for confirmed results that are missing. A result that was stored but not yet
  // confirmed at the kill may be there, too.
  expect(answered.filter((timestamp) => !kept.has(timestamp))).toEqual([]);
});

test('an exchange of points that is sent twice counts once, and is refused if there are too few points', async () => {
  const store = new Store(data);
  // Gives the pupil 150 points directly, through a second connection.
  store.run(`insert into accounts (userId, b1, total) select id, 150, 150 from users where name = 'duoduo'`);
  store.close();
  const token = await login('duoduo');
  const exchange = async (timestamp: number) =>
    (await ask('addAccountRecord', { token, revAccountId: 2, amount: 100, timestamp })).err;
  // The repeated exchange is confirmed but takes nothing. The one with a new timestamp needs 100
  // points, and only 50 are left.
  expect([await exchange(1), await exchange(1), await exchange(2)]).toEqual([0, 0, 1]);
  const [account] = (await ask('getUserAccounts', { token })).accountList;
  // 100 points became 1 in the other account, while the total stays as it was.
  expect(account).toMatchObject({ accountBalance1: 50, accountBalance2: 1, total: 150 });
});

test('a notice stays read for the pupil who has read it, and unread for the others', async () => {
  const readBy = async (name: string) => {
    const token = await login(name);
    const { payload } = await ask('notices', { token });
    return { token, notices: payload, isRead: payload.map(({ isRead }) => Boolean(isRead)) };
  };
  const { token, notices, isRead } = await readBy('duoduo');
  // A new school has exactly one notice, and nobody has read it.
  expect(isRead).toEqual([false]);
  await ask('readNotices', { token, ids: String(notices[0]!.id) });
  // Both log in again, so the mark must come from the server's data and not from the login that
  // set it.
  expect([(await readBy('duoduo')).isRead, (await readBy('tianyu')).isRead]).toEqual([[true], [false]]);
});

test('the log says why a phone could not connect to a contest, also behind a proxy', async () => {
  const log = vi.spyOn(console, 'error').mockReturnValue();
  onTestFinished(() => log.mockRestore());
  const address = `${server.url}${socketPath}?roomId=3`;
  // An ordinary request without the header `Upgrade`, which is what arrives if a proxy drops it.
  expect((await fetch(address)).status).toBe(426);
  // The origin doesn't match the host that the server sees, as happens behind a proxy that
  // replaces the host. The connection must be refused, and the log must name the header.
  const line = new WebSocket(address.replace('http', 'ws'), { origin: 'https://school.example' });
  await new Promise((resolve) => line.once('error', resolve));
  expect(log.mock.calls.map((texts) => texts.join(' '))).toEqual([
    expect.stringContaining('pass on the headers "Upgrade" and "Connection"'),
    expect.stringContaining('pass on the header "Host"'),
  ]);
});
