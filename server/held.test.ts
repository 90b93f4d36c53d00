/*
 * Tests the limit on what unread answers may hold, from the bookkeeping up to a running server.
 * The first test uses a small `Held` with plain names, the second calls `holdAnswer` with a socket
 * and a response that aren't connected to anything, and the third lets real connections ask for
 * much and read nothing. The server for the last one runs in a process of its own, started before
 * all tests and killed after them.
 */
import { mkdtempSync, rmSync } from 'node:fs';
import { ServerResponse, type IncomingMessage } from 'node:http';
import { connect, Socket } from 'node:net';
import { tmpdir } from 'node:os';
import path from 'node:path';
import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import { operations } from '../protocol/operations';
import { asker, spawnServer, type OwnServer } from '../tests/server/spawn';
import { Held, holdAnswer, memory } from './held';

// What requests and answers hold when nobody reads them.

const folder = mkdtempSync(path.join(tmpdir(), 'held-'));
let server: OwnServer;
let token: string;

beforeAll(async () => {
  server = await spawnServer(folder);
  ({ token } = await asker(server.url)('login', { account: 'lele', password: 'abacus123' }));
});
afterAll(() => {
  server.process.kill('SIGKILL');
  rmSync(folder, { recursive: true, force: true });
});

/**
 * A request as raw text, so that several can be sent on one connection without waiting for
 * answers. `more` takes complete header lines, each with its own line end.
 */
const request = (address: string, more = '') => `GET ${address} HTTP/1.1\r\nhost: a\r\n${more}\r\n`;
const open: Socket[] = [];
/**
 * Resolves when the text is written or the connection is closed, whichever comes first, so a line
 * that the server cuts can't block the test. Without the empty error listener, a cut line would
 * throw.
 */
function line(text: string): Promise<Socket> {
  const { hostname, port } = new URL(server.url);
  return new Promise((resolve) => {
    const socket = connect(Number(port), hostname, () => socket.write(text, () => resolve(socket)));
    socket.on('error', () => {}).on('close', () => resolve(socket));
    open.push(socket);
  });
}

test('who has most loses what has been still for longest', () => {
  const lost: string[] = [];
  const held = new Held<string>(10);
  const part = (owner: string, name: string) => ({ owner, drop: () => lost.push(name) });
  const [a, b, c] = [part('many', 'a'), part('many', 'b'), part('one', 'c')];
  held.hold(a, 3);
  held.hold(b, 3);
  held.hold(c, 4);
  // Holding `a` again moves it behind `b` and `c`, and it still counts once: the sum stays 3 + 3 +
  // 4 = 10, which is just within the limit.
  held.hold(a, 3);
  expect(lost).toEqual([]);
  // Now the sum is 11. "many" holds 6 and "one" holds 5, so "many" loses its oldest part, which is
  // `b` since `a` was renewed.
  held.hold(part('one', 'd'), 1);
  expect(lost).toEqual(['b']);
  held.release(a);
  // The second release must change nothing. What remains is 4 + 1 = 5, so another 5 fits exactly.
  held.release(a);
  held.hold(part('new', 'e'), 5);
  expect(lost).toEqual(['b']);
});

test('an answer takes memory until it or its line has ended, and none when nobody is left', () => {
  const drops = vi.spyOn(memory, 'release');
  const held = () => {
    const [line, answer] = [new Socket(), new ServerResponse({ method: 'GET' } as IncomingMessage)];
    holdAnswer(line, answer, 'x'.repeat(9000), () => 1);
    // `hold` begins by releasing the part, so the last call of the spy reveals the part that
    // `holdAnswer` has made.
    const [part] = drops.mock.lastCall!;
    expect(memory.has(part)).toBe(true);
    return { line, answer, part };
  };
  for (const which of ['line', 'answer'] as const) {
    const one = held();
    one[which].emit('close');
    expect(memory.has(one.part)).toBe(false);
    // Whichever of the two closes first, the listeners on both must go. Otherwise a line that
    // stays open would collect one for each answer.
    expect(one.line.listenerCount('close') + one.answer.listenerCount('close')).toBe(0);
  }
  const { line, answer } = held();
  line.destroy();
  // Cleared after the line was destroyed, so that only calls caused by the next `holdAnswer`
  // count. It must return before it holds anything, as no later event would release it.
  drops.mockClear();
  holdAnswer(line, answer, 'x'.repeat(9000), () => 1);
  expect(drops).not.toHaveBeenCalled();
  drops.mockRestore();
});

test('answers that nobody takes make room for others', async () => {
  const ask = asker(server.url);
  // Ten such records together hold 14 million characters, so a few unread lists of them are enough
  // to reach the limit of 100 million bytes.
  const record = { gameName: 'deaf', gameParams: 'x'.repeat(1_400_000) };
  for (let levelId = 1; levelId <= 10; levelId++)
    expect(await ask('addGameResult', { ...record, levelId, timestamp: levelId }, { token })).toMatchObject({ err: 0 });
  const address = `${operations.listGameResults.path}?gameName=deaf`;
  const deaf: Socket[] = [];
  // Who writes on a line that was cut learns it, and on others an empty line says nothing.
  const isCut = () => deaf.some((socket) => socket.destroyed || void socket.write('\r\n'));
  // Nine requests per line stay below the ten at which a line is cut for asking too much at once,
  // so that this isn't what the test sees. Paused sockets take no data, and the answers pile up in
  // the server.
  for (let i = 0; i < 15 && !isCut(); i++) {
    // More than the line itself takes.
    deaf.push((await line(request(address, `token: ${token}\r\n`).repeat(9))).pause());
    // Waits behind them: too many at once would be turned away.
    await ask('userInfo', {}, { token });
  }
  await expect.poll(isCut).toBe(true);
  // The same pupil's other requests must still be answered after lines were cut.
  expect(await ask('userInfo', {}, { token })).toMatchObject({ err: 0 });
});
