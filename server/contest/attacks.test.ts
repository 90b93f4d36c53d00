/*
 * Drives a running server process over HTTP and WebSocket connections, and checks how it copes
 * with odd data, early disconnects, double joins and foreign origins. One server and the tokens of
 * two accounts serve the whole run, so what a test does to an account or a room is still there for
 * the next one. Requests go through `ask`. Connections come from `open`, which records what the
 * server says and the code with which it closes, so that tests can wait for either.
 */
import { mkdtempSync } from 'node:fs';
import { connect } from 'node:net';
import { tmpdir } from 'node:os';
import path from 'node:path';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { WebSocket } from 'ws';
import { socketPath } from '../../protocol/contest/events';
import { operations } from '../../protocol/operations';
import { roomOf, type RoomName } from '../../tests/headless/rooms';
import { spawnServer, type OwnServer } from '../../tests/server/spawn';

const folder = mkdtempSync(path.join(tmpdir(), 'attacks-'));
let server: OwnServer;
const tokens: string[] = [];

/**
 * The reply is cast and not checked. It can carry other fields, such as the `msg` that the egg
 * test looks at.
 */
async function ask(
  name: 'login' | 'userInfo' | 'sendProp',
  fields: Record<string, string>,
): Promise<{ err: number; token: string }> {
  const reply = await fetch(server.url + operations[name].path, { method: 'POST', body: new URLSearchParams(fields) });
  return (await reply.json()) as { err: number; token: string };
}

/**
 * Only the first `http` is replaced, so `http:` becomes `ws:`, and `https:` would become `wss:`.
 */
const address = (room: RoomName) => `${server.url.replace('http', 'ws')}${socketPath}?roomId=${roomOf(room).id}`;

/** Opens a connection that can send anything. */
async function open(room: RoomName = 'race', origin?: string) {
  const line = new WebSocket(address(room), { origin });
  const said: string[] = [];
  // Stays 0 as long as the connection is open, so it also serves as a flag.
  let code = 0;
  line.on('message', (text) => said.push(String(text)));
  // Without a listener, an `error` event would be thrown and end the test run.
  line.on('error', () => {});
  line.on('close', (why) => (code = why));
  // Also goes on after `close`, because a refused connection never opens and the test would hang.
  await new Promise((resolve) => line.once('open', resolve).once('close', resolve));
  const send = (event: string, data: unknown) => line.send(JSON.stringify({ event, data }));
  return {
    line,
    said,
    send,
    // A getter, because the code changes after `open` has returned. A plain property would stay 0.
    get code() {
      return code;
    },
    join(token: unknown, roundId: unknown = '') {
      send('JOIN', { token, roundId });
    },
    // Returns false if the server has closed the connection. Empties `said` so that an older PONG
    // doesn't count, so read earlier messages before calling it.
    async pong(): Promise<boolean> {
      said.length = 0;
      line.send('PING');
      await expect.poll(() => said.includes('PONG') || code).toBeTruthy();
      return !code;
    },
  };
}

beforeAll(async () => {
  server = await spawnServer(folder);
  // Logs in one after the other, so that the tokens keep the order of the accounts.
  for (const account of ['xiaoyu', 'lele']) tokens.push((await ask('login', { account, password: 'abacus123' })).token);
});
afterAll(() => void server.process.kill('SIGKILL'));

test('malformed messages and requests neither crash the server nor close a classmate’s connection', async () => {
  const classmate = await open();
  classmate.join(tokens[0]);
  expect(await classmate.pong()).toBe(true);

  // Joins a running round, where every message could have an effect.
  const player = await open('castle');
  player.join(tokens[1]);
  player.send('READY', { ready: true });
  // No `pong` may come before the next line, because it would delete the message that holds the
  // round's id.
  await expect.poll(() => player.said.join()).toContain('SERVER_ROUND');
  const roundId = Number(/"roundId":(\d+)/.exec(player.said.join())![1]);
  // Usable values for the other fields, so that a message isn't dropped for them before the spoilt
  // field is read.
  const good = { roundId, answers: [], pointId: 1, roleId: 1, n: 1 };
  // Objects whose `toString` and `valueOf` are numbers throw when they are converted to text or a
  // number. `JSON.parse` creates a real `__proto__` key, which an object literal wouldn't.
  const bad: unknown[] = [
    ...[null, true, '', 'constructor', -1, 0.5, 1e300, [], [[]], {}, { toString: 1, valueOf: 1 }, { length: 1e9 }],
    JSON.parse('{"__proto__":{"slot":0}}'),
    [null, 1, 'x', { slot: { valueOf: 1, toString: 1 }, ua: {}, m: [], at: {} }],
    [{ slot: 0, ua: '1', m: { toString: 1, valueOf: 1 }, at: { toString: 1, valueOf: 1 } }],
  ];
  // The last two events are names that every plain object inherits, so a careless lookup of a
  // handler would find something.
  const fields: [event: string, ...names: string[]][] = [
    ['JOIN', 'token', 'roundId'],
    ['READY', 'ready'],
    ['START', 'mode'],
    ['END', 'roundId'],
    ['MUSIC', 'on'],
    ['ANSWER', 'roundId', 'answers'],
    ['ROLE', 'pointId', 'roleId'],
    ['SKILL', 'n'],
    ['REPORT_DEVICE_INFO', 'deviceId', 'power', 'probeId'],
    ['constructor', 'x'],
    ['__proto__', 'x'],
  ];
  for (const [event, ...names] of fields) {
    // Pings, because the server closes connections that are silent for too long.
    expect(await classmate.pong()).toBe(true);
    for (const name of names) {
      const pupil = await open('castle');
      pupil.join(tokens[1]);
      // Sends 17 messages for each field: two empty ones and one for each of the 15 bad values.
      // The stranger sends the same without having joined.
      for (const data of [{}, [], ...bad.map((value) => ({ ...good, [name]: value }))]) {
        pupil.send(event, data);
        const stranger = await open();
        stranger.send(event, data);
        stranger.line.terminate();
      }
      // Written as text, because `JSON.stringify` turns Infinity into null, while `JSON.parse`
      // reads 1e999 as Infinity. If a key occurs twice, the later one counts.
      const endless = '{"slot":1e999,"ua":"","m":1e999,"at":1e999}';
      pupil.line.send(`{"event":"${event}","data":{"roundId":${roundId},"${name}":1e999,"answers":[${endless}]}}`);
      expect([event, name, await pupil.pong()]).toEqual([event, name, true]);
      pupil.line.terminate();
    }
  }

  // These clients disconnect before the server answers.
  const { port, hostname } = new URL(server.url);
  // The last target ends in an incomplete percent code, on which `decodeURIComponent` throws.
  for (const target of ['/', socketPath, `${socketPath}?roomId=1`, `${socketPath}?%E0%A4%A`])
    for (let i = 0; i < 20; i++) {
      const phone = connect(Number(port), hostname);
      phone.on('error', () => {});
      await new Promise((resolve) => phone.once('connect', resolve));
      phone.write(`GET ${target} HTTP/1.1\r\nhost: a\r\nconnection: upgrade\r\nupgrade: websocket\r\n\r\n`);
      // Every second connection lives 3 ms longer, so that resets hit the server at different
      // stages of its work.
      if (i % 2) await new Promise((resolve) => setTimeout(resolve, 3));
      phone.resetAndDestroy();
    }
  // Leaves time for errors that show up late. The exit code is null while the process runs.
  await new Promise((resolve) => setTimeout(resolve, 300));
  expect(server.process.exitCode).toBeNull();
  expect(await ask('userInfo', { token: tokens[0]! })).toMatchObject({ err: 0 });
  expect(await classmate.pong()).toBe(true);
});

test('a pupil who joins a second room is disconnected from the first one', async () => {
  const [one, other] = [await open('race'), await open('again')];
  one.join(tokens[0]);
  // Waits for the server's reply, so that the first join arrives before the second.
  await one.pong();
  other.join(tokens[0]);
  await expect.poll(() => one.code).toBe(4409);
  expect(await other.pong()).toBe(true);
});

test('pupils can’t throw eggs in a room without props', async () => {
  const phones = await Promise.all([open('race'), open('race')]);
  phones.forEach((phone, i) => phone.join(tokens[i]));
  for (const phone of phones) phone.send('READY', { ready: true });
  await expect.poll(() => phones[1].said.join()).toContain('SERVER_ROUND');
  const [, playerId] = /"userId":(\d+)/.exec(phones[1].said.join())!;
  const egg = { relatePkRoomId: '1', expItemId: '2' };
  // The second target can't be converted to a number or text, and has to get the same refusal as a
  // real player.
  for (const target of [Number(playerId), { toString: 1, valueOf: 1 }]) {
    const relatePkRoomJson = JSON.stringify({ playerId: target });
    expect(await ask('sendProp', { token: tokens[0]!, ...egg, relatePkRoomJson })).toMatchObject({
      msg: '现在不能丢给这位同学',
    });
  }
});

test('only the app’s own pages and phones can connect, pages of other sites can’t', async () => {
  const { host } = new URL(server.url);
  const origins = [`http://${host}`, 'https://localhost', 'capacitor://localhost', undefined];
  // One foreign origin has the server's host in its path, so a mere search for the host would let
  // it in. `undefined` sends no origin at all.
  for (const origin of [...origins, 'https://example.org', `http://example.org/${host}`, 'null', 'x']) {
    const { line } = await open('race', origin);
    expect([origin, line.readyState === WebSocket.OPEN]).toEqual([origin, origins.includes(origin)]);
    line.terminate();
  }
});
