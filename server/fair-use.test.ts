/*
 * Runs a real server inside the test process, on a temporary data folder, and loads it with huge,
 * numerous or slow requests to check that it stays quick, fair and polite. Some tests go through
 * HTTP or a raw socket; others call the queue and the disk shares directly. Both ways reach the
 * same state, so a charge made here counts against a pupil who then asks over HTTP. Tests that
 * look at stored papers or disk shares therefore log in with accounts of their own, and direct
 * calls use negative ids.
 */
import { mkdtempSync } from 'node:fs';
import { connect } from 'node:net';
import { tmpdir } from 'node:os';
import path from 'node:path';
import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import { operations, type OperationName } from '../protocol/operations';
import { startServer, type Server } from './main';
import { chargeRoom, hasRoom, inPieces, inTurn } from './fair-use';
import { asker, type Open } from '../tests/server/spawn';

// These tests send what a pupil might send, by mistake or on purpose, and check how the others fare meanwhile.

const folder = mkdtempSync(path.join(tmpdir(), 'shares-'));
let server: Server;
let ask: ReturnType<typeof asker>;
const login = async (account: string) => (await ask('login', { account, password: 'abacus123' })).token;

beforeAll(async () => {
  // Port 0 lets the system pick a free port, so the address is only known after the start. That's
  // why `ask` is created here and not where it is declared.
  server = await startServer({ port: 0, data: folder, quiet: true, test: true });
  ask = asker(server.url);
});
afterAll(() => server.close());

/**
 * Returns JSON text, not an array: `many(2, { u: '' })` gives `[{"u":""},{"u":""}]`.
 */
const many = <Entry>(count: number, entry: Entry) => JSON.stringify(Array(count).fill(entry));
const digits = '1'.repeat(200_000);
/**
 * `join()` puts commas between the entries, so this is one column with 100 cells.
 */
const table = Array(100).fill('1').join();

// `err` 1 means that the paper is refused, 0 that it is accepted. Both outcomes must stay within
// the same CPU time.
test.each<[what: string, record: Open, err: number]>([
  ['an extremely long answer', { questionsJson: many(1, { a: digits }), resultJson: many(1, { u: `${digits}x` }) }, 1],
  ['a quarter of a million questions', { questionsJson: many(250_000, 0), resultJson: many(250_000, { u: '' }) }, 1],
  [
    'an unknown kind of question',
    { questionsJson: '[{}]', resultJson: '[{"u":""}]', templatesJson: '[{"group":"x"}]' },
    1,
  ],
  [
    'three hundred large tables',
    {
      questionsJson: many(999, { q: table, a: '1' }),
      resultJson: many(999, { u: '{}' }),
      templatesJson: many(999, { group: 'table' }),
    },
    0,
  ],
  [
    'thousands of choices',
    {
      questionsJson: many(35, { q: '1', a: many(9000, 1).slice(1, -1), o: many(9000, 2) }),
      resultJson: many(35, { u: '1' }),
      templatesJson: many(35, { group: 'digitChoiceBead' }),
    },
    0,
  ],
])('a paper with %s takes less than 5 s of CPU time', async (_, record, err) => {
  // Logs in before the measurement starts, so that the login's own work isn't counted.
  const token = await login('haoran');
  // Covers the whole process, and thus the server's work too. The values are microseconds, so
  // dividing by 1000 gives milliseconds.
  const before = process.cpuUsage();
  // The fields are joined below without encoding, so no value may contain `&`, `%` or `+`.
  const paper = { token, kind: 'chapter', refId: 'x', usetime: 1, timestamp: 1, ...record };
  // Sends most characters unencoded, so that more fits into the form.
  const body = Object.entries(paper)
    .map((field) => field.join('='))
    .join('&');
  const headers = { 'content-type': 'application/x-www-form-urlencoded', token };
  const reply = await fetch(server.url + operations.savePaper.path, { method: 'POST', body, headers });
  expect(await reply.json()).toMatchObject({ err });
  // Without limits these took 15 seconds to an hour. The test measures CPU time, because a busy machine may take
  // longer.
  expect(process.cpuUsage(before).user / 1000).toBeLessThan(5000);
});

test.each<[OperationName, Open, err: number]>([
  [
    'makePaper',
    { templates: many(1000, { group: 'watch' }), qparams: many(1, { type: `${'plus,'.repeat(1e5)}plus` }) },
    1,
  ],
  ['levelQuestions', { type: 'sqrt2', qcount: 1000, limit: 'x,'.repeat(5e5) }, 1],
  ['genOptions', { option: 10, list: many(1000, { a: '9'.repeat(200) }) }, 1],
  ['readNotices', { ids: '1,'.repeat(5e5) }, 0],
  ['updateUserHwArchive', { hwIds: '9,'.repeat(5e5), isArchive: 0 }, 0],
])('%s: a very long list takes less than 5 s of CPU time', async (name, request, err) => {
  const token = await login('kexin');
  const before = process.cpuUsage();
  expect(await ask(name, request, { token })).toMatchObject({ err });
  expect(process.cpuUsage(before).user / 1000).toBeLessThan(5000);
});

test.each(['listPapers', 'getUserPracticeList'] as const)(
  '%s: the reply stays short, however long the papers are',
  async (name) => {
    // Each paper's template name alone has 1.4 million characters. The page has room for 20
    // records, but only two of the three papers come back, so the size of the reply limits the
    // list before `pageSize` does.
    const token = await login('lele');
    const paper = { kind: 'chapter', refId: 'x', questionsJson: '[{}]', resultJson: '[{"u":""}]' };
    const templatesJson = JSON.stringify([{ group: 'watch', name: 'x'.repeat(1_400_000) }]);
    for (const timestamp of [1, 2, 3]) await ask('savePaper', { ...paper, templatesJson, timestamp }, { token });
    const { records } = (await ask(name, { pageSize: 20 }, { token })).payload;
    expect(records).toHaveLength(2);
  },
);

test('one pupil’s requests wait in a queue of limited length, and a classmate’s request overtakes them', async () => {
  // `inTurn` is called directly here, and this local `ask` hides the one that sends requests.
  const done: string[] = [];
  const ask = (pupil: number, name: string) => inTurn(pupil, () => done.push(name));
  const greedy = Array.from({ length: 100 }, (_, i) => ask(-6, `greedy ${i}`));
  const answers = await Promise.allSettled([...greedy, ask(-7, 'classmate')]);
  // 100 requests less 70 refused ones leaves 30 that one pupil may have in the queue. The
  // classmate's request isn't among the refused.
  expect(answers.filter(({ status }) => status === 'rejected')).toHaveLength(70);
  // The classmate asked last but comes second, because pupils take turns. The other 29 accepted
  // requests follow in their old order.
  expect(done).toEqual(['greedy 0', 'classmate', ...Array.from({ length: 29 }, (_, i) => `greedy ${i + 1}`)]);
});

test('papers count even if the phone closes the connection before it is the pupil’s turn', async () => {
  // Blocks the thread for 5 ms. A timer wouldn't do, because it would let other work run
  // meanwhile.
  const work = () => {
    for (const end = performance.now() + 5; performance.now() < end;);
  };
  const token = await login('yutong');
  const { hostname, port } = new URL(server.url);
  for (const timestamp of [1, 2, 3, 4, 5]) {
    // Puts 40 pupils with 5 ms of work each, about 200 ms, ahead of every paper.
    for (let pupil = -50; pupil < -10; pupil++) void inTurn(pupil, work);
    const body = `kind=chapter&refId=x&questionsJson=[{}]&resultJson=[{"u":""}]&timestamp=${timestamp}`;
    const head = [
      `POST ${operations.savePaper.path} HTTP/1.1`,
      `Host: ${hostname}`,
      `token: ${token}`,
      'Content-Type: application/x-www-form-urlencoded',
      `Content-Length: ${body.length}`,
    ];
    const phone = connect(Number(port), hostname);
    // Closes the phone's side right after sending, without waiting for a reply.
    phone.end(`${head.join('\r\n')}\r\n\r\n${body}`);
  }
  // Nobody reads the replies, so the stored papers are the only evidence. The count is exact, so
  // no other test may save papers with this account.
  await expect.poll(async () => (await ask('listPapers', { token })).payload.records).toHaveLength(5);
});

test('a hundred phones can start the app at the same time while the server is busy', async () => {
  const work = () => {
    for (const end = performance.now() + 5; performance.now() < end;);
  };
  for (let pupil = -50; pupil < -10; pupil++) void inTurn(pupil, work);
  // No token is passed, and 100 requests are far more than the 30 that one pupil may have waiting.
  // Yet none may fail.
  const starts = Array.from({ length: 100 }, () => ask('recordAccess', { gameName: 'app', gameParams: '{}' }));
  expect((await Promise.all(starts)).filter(({ err }) => err)).toEqual([]);
});

test('long lists are created in pieces, so that other requests get a turn in between', async () => {
  function* list() {
    for (let i = 0; i < 60; i++) {
      for (const end = performance.now() + 1; performance.now() < end;);
      yield i;
    }
  }
  let isMade = false;
  let others = 0;
  // `finally` also ends the loop below when a list fails. The error then appears where `lists` is
  // awaited.
  const lists = Promise.all([-2, -3, -4, -5].map((pupil) => inPieces(pupil, list()))).finally(() => (isMade = true));
  while (!isMade) {
    // Each pass is one turn of the event loop, in which another request could be handled. The
    // lists take about 240 ms in total, and made in one go they would leave hardly any turns to
    // count.
    await new Promise((resolve) => setImmediate(resolve));
    others++;
  }
  expect((await lists).map(({ length }) => length)).toEqual([60, 60, 60, 60]);
  expect(others).toBeGreaterThan(30);
});

test('results are refused for now once the pupil’s share of the disk is used up', async () => {
  const token = await login('tianyu');
  const round = { gameName: 'friends', gameParams: 'x'.repeat(1_400_000) };
  const { userId } = (await ask('userInfo', { token })).ssoAuth;
  // With 28 million charged, two rounds of 1.4 million bring the total to about 30.8 million, and
  // the third is refused with `err` 2.
  chargeRoom(userId, 28e6);
  const errs: number[] = [];
  for (const timestamp of [1, 2, 3]) errs.push((await ask('addGameResult', { ...round, timestamp }, { token })).err);
  expect(errs).toEqual([0, 0, 2]);
  const tooLong = { ...round, gameParams: 'x'.repeat(2_000_000), timestamp: 99 };
  // A text that is too long gets 1 even now that the share is used up, so the length matters
  // before the share does.
  expect(await ask('addGameResult', tooLong, { token })).toMatchObject({ err: 1 });
  expect(await ask('practiceAnalysis', { token })).toMatchObject({ err: 0 });
});

test('texts are limited to the length that their screens allow, and count towards the pupil’s share of the disk', async () => {
  const token = await login('zihan');
  const x = (length: number) => 'x'.repeat(length);
  // Every field has exactly its greatest length. One more character in any of them must be refused
  // below.
  const message = { token, title: x(100), content: x(2000), mobile: x(30), realname: x(50) };
  const credit = { token, credit: 1, sourceFrom: 'app', type: 'watch', note: x(100), timestamp: 1 };
  expect(await ask('addComplaint', message)).toMatchObject({ err: 0 });
  expect(await ask('addCredit', credit)).toMatchObject({ err: 0 });
  expect(await ask('recordAccess', { gameName: 'app', gameParams: x(900) })).toMatchObject({ err: 0 });
  for (const field of ['title', 'content', 'mobile', 'realname'] as const)
    expect(await ask('addComplaint', { ...message, [field]: `${message[field]}x` })).toMatchObject({ err: 1 });
  expect(await ask('addCredit', { ...credit, note: x(101) })).toMatchObject({ err: 1 });
  expect(await ask('recordAccess', { gameName: 'app', gameParams: x(1000) })).toMatchObject({ err: 1 });

  // Uses up the rest of the pupil's share.
  chargeRoom((await ask('userInfo', { token })).ssoAuth.userId, 30e6);
  // The same message was accepted above, so only the used-up share can be the reason for the
  // refusal.
  expect(await ask('addComplaint', message)).toMatchObject({ err: 2 });
  expect(await ask('addCredit', { ...credit, timestamp: 2 })).toMatchObject({ err: 2 });
});

test('a pupil can play 300 rounds a day for a year without using up their share of the disk', () => {
  // Fakes only `performance`, the clock by which shares recover, so that a year passes at once.
  vi.useFakeTimers({ toFake: ['performance'] });
  for (let day = 0; day < 365; day++) {
    // Each round is five times as long as an ordinary one. After a holiday without a network, a week's rounds come at
    // once.
    for (let round = 0; round < (day % 30 ? 300 : 2100); round++) chargeRoom(-1, 12_000);
    // Checks right after the day's rounds, when the share is fullest. An ordinary day adds 3.6
    // million, and every thirtieth, starting with the first, 25.2 million.
    expect(hasRoom(-1)).toBe(true);
    vi.advanceTimersByTime(86_400_000);
  }
  vi.useRealTimers();
});

test.each(['close', 'keep-alive'])(
  'a request that is too large gets an error reply instead of a broken connection (%s)',
  async (line) => {
    const { hostname, port } = new URL(server.url);
    const phone = connect(Number(port), hostname);
    const head = [
      `POST ${operations.savePaper.path} HTTP/1.1`,
      `Host: ${hostname}`,
      `Connection: ${line}`,
      'Content-Type: application/x-www-form-urlencoded',
      `Content-Length: ${2e7}`,
    ];
    // Announces 20 million bytes but sends only the head. The loop below then writes exactly that
    // many, in 20 parts.
    phone.write(`${head.join('\r\n')}\r\n\r\n`);
    // Sends slowly enough for the answer to come meanwhile. A browser only reads it after sending everything.
    for (let i = 0; i < 20; i++) {
      // Waits until each part is written. If the server cuts the connection, the write fails and
      // so does the test.
      await new Promise<void>((resolve, reject) =>
        phone.write('a'.repeat(1e6), (cut) => (cut ? reject(cut) : resolve())),
      );
      await new Promise((resolve) => setTimeout(resolve, 10));
    }
    // The socket keeps data that arrives earlier until somebody listens, so an early reply isn't
    // lost.
    const answer = await new Promise((resolve, reject) => phone.once('data', resolve).once('error', reject));
    expect(String(answer)).toMatch(/\{"err":-1,/);
    phone.destroy();
  },
);
