/*
 * Checks how requests are built, sent and answered, with `fetch`, the console and the page's
 * address stubbed. A test sets the server's reply with `answer`, calls `send`, which runs
 * `core.assign` and then `core.send`, and inspects the recorded call or the outcome. Hooks and
 * language are shared module state, so they are reset before each test.
 */
import { beforeEach, expect, test, vi } from 'vitest';

const logs = vi.fn();
vi.stubGlobal('window', {});
vi.stubGlobal('location', { href: 'https://app.test/shell/', origin: 'https://app.test' });
vi.stubGlobal('console', { debug: logs, info: logs, warn: logs, error: logs });
/**
 * Loaded dynamically, because static imports would be hoisted above the stubs.
 */
const { core, hooks } = await import('./core');
const { langType } = await import('./texts');

const token = 'secret-token';
const answer = (text: string, status = 200) =>
  vi.stubGlobal('fetch', vi.fn().mockResolvedValue({ status, text: async () => text }));
/**
 * Reads the first call since the latest `answer`, which installs a new mock.
 */
const sent = () => vi.mocked(fetch).mock.calls[0]! as [string, RequestInit];
const send = (options: object = {}) =>
  core.send(core.assign({ URL: 'https://app.test/x', method: 'POST', keyWord: '登录', ...options }));

beforeEach(() => {
  hooks.token = () => token;
  hooks.isOwn = (url) => url.startsWith('https://api.test/');
  hooks.logoutHandler = vi.fn();
  langType.value = 'CN';
  answer('{"err":0,"msg":""}');
});

test('the token is only sent to our own services, and never appears in a URL or a log', async () => {
  await send({ method: 'GET', URL: 'https://api.test/x', data: { a: 1, password: 'p4ss' } });
  // The added token turns this GET into a POST, so the address gets no query.
  expect(sent()[0]).toBe('https://api.test/x');
  expect(String(sent()[1].body)).toBe(`a=1&password=p4ss&token=${token}`);
  // The first address has the app's own origin, so its token travels in a header. The second fails
  // `isOwn`.
  for (const URL of ['https://app.test/x', 'https://elsewhere.test/x']) {
    answer('{"err":0}');
    await send({ URL, data: { a: 1 } });
    expect(String(sent()[1].body)).toBe('a=1');
  }
  expect(JSON.stringify(logs.mock.calls)).not.toMatch(/p4ss|secret-token/);
});

test('`send` returns the reply or one of its fields, and rejects with the reply if the login is invalid', async () => {
  answer('{"err":7,"msg":"不行"}');
  expect(await send()).toEqual({ err: 7, msg: '不行' });
  answer('{"err":0,"payload":null}');
  expect(await send({ result: { key: 'payload', default: [] } })).toEqual([]);
  answer('{"err":-1,"msg":"请先登录"}');
  await expect(send()).rejects.toEqual({ err: -1, msg: '请先登录' });
  expect(hooks.logoutHandler).toHaveBeenCalledOnce();
  // A late answer to a pupil who has logged out doesn't log out the next one.
  const late = send();
  // `send` runs synchronously up to `fetch`, so it has already read the old token.
  hooks.token = () => 'of the next child';
  await expect(late).rejects.toMatchObject({ err: -1 });
  expect(hooks.logoutHandler).toHaveBeenCalledOnce();
});

test('error messages name the failed operation, in other languages by a code', async () => {
  // The first isn't JSON. The others parse, but have no numeric `err`.
  for (const text of ['<html>', '[]', 'null']) {
    answer(text);
    await expect(send()).rejects.toBe('数据解析错误，登录失败，请稍后重试或联系管理员');
  }
  // The status is checked before parsing, so this isn't a parse error.
  answer('<html>', 502);
  await expect(send()).rejects.toMatch(/^网络错误.*（登录失败）$/);
  langType.value = 'RUS';
  vi.stubGlobal('fetch', vi.fn().mockRejectedValue(new TypeError('Failed to fetch')));
  // The code points of 登 and 录 in hexadecimal.
  await expect(send()).rejects.toMatch(/ code:767b-5f55$/);
});
