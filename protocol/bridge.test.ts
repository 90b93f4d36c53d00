/*
 * Checks the messages that a `Bridge` exchanges with another window, without a real window. `open`
 * connects a bridge to a fake partner that records what is sent, and `hear` hands it messages as
 * if they had arrived. A request carries a method and an id, and its reply has an empty method and
 * the same id.
 */
import { expect, test, vi } from 'vitest';
import { Bridge } from './bridge';
import type { BridgeMessage } from './messages';

/**
 * Only types the requests. The fake partner runs none of these methods, so replies are passed in
 * through `hear`.
 */
interface Shell {
  getUUID(): string;
  getToken(): string;
  loaded(): void;
}

/** Returns a bridge whose partner records its messages. The time is fixed, and so are random numbers unless given. */
function open(random = () => 0.5, handlers = {}) {
  const sent: BridgeMessage[] = [];
  const partner = { postMessage: (message: BridgeMessage) => void sent.push(message) } as unknown as Window;
  const bridge = new Bridge<Shell, { back(): boolean }>({
    name: 'test',
    origin: 'http://app',
    handlers,
    now: () => 1700000000000,
    random,
  });
  bridge.partner = partner;
  // `from` overrides the source or origin, to imitate messages from elsewhere.
  const hear = (data: unknown, from: Partial<MessageEvent> = {}) =>
    bridge.receive({ source: partner, origin: 'http://app', data, ...from });
  return { bridge, sent, hear };
}

test('requests that are sent in the same millisecond get their own replies, in any order', async () => {
  // With the time fixed, the second 0.1 would repeat the first id, so the second request is
  // expected to use 0.2.
  const draws = [0.1, 0.1, 0.2];
  const { bridge, sent, hear } = open(() => draws.shift() ?? 0.9);
  const [uuid, token] = [bridge.post('getUUID'), bridge.post('getToken')];
  expect(sent.map(({ id }) => id)).toEqual(['00000000000100000000000', '00000000000200000000000']);
  // The replies arrive in reverse order, so only their ids can match them to the requests.
  hear({ method: '', param: 'the token', id: sent[1]?.id });
  hear({ method: '', param: 'the device', id: sent[0]?.id });
  expect(await Promise.all([uuid, token])).toEqual(['the device', 'the token']);
});

test('messages are ignored unless they come from the partner window and its origin', async () => {
  const back = vi.fn(() => true);
  const { hear, sent } = open(undefined, { back });
  const request = { method: 'back', id: '1' };
  hear(request, { source: {} as Window });
  hear(request, { origin: 'http://elsewhere' });
  // None of these is a valid request: two aren't objects, one has a number as its id and one has
  // no method.
  for (const data of [undefined, 'back', { method: 'back', id: 1 }, { id: '1' }]) hear(data);
  expect(back).not.toHaveBeenCalled();
  hear(request);
  await vi.waitFor(() => expect(sent).toEqual([{ method: '', param: true, id: '1' }]));
});

test('a proxy is sent as a plain copy, and a value that can’t be copied as `undefined`', async () => {
  vi.spyOn(console, 'error').mockReturnValue();
  const circle: { in?: object } = {};
  // `structuredClone` can copy an object that contains itself, but `JSON.stringify` throws on it.
  circle.in = circle;
  const answers = [new Proxy({ level: 3 }, {}), circle];
  const { bridge, sent, hear } = open(undefined, { back: () => answers.shift() });
  // Taken before it is replaced below, or the new function would call itself.
  const { postMessage } = bridge.partner!;
  // Imitates a real window, which throws when it is given a proxy. The recorder alone would accept
  // anything.
  bridge.partner!.postMessage = (message: unknown) => postMessage(structuredClone(message), '');
  hear({ method: 'back', id: '1' });
  hear({ method: 'back', id: '2' });
  await vi.waitFor(() =>
    expect(sent).toEqual([
      { method: '', param: { level: 3 }, id: '1' },
      { method: '', id: '2' },
    ]),
  );
});

test('a request gets a reply even if its handler fails, but not if its method is unknown', async () => {
  vi.spyOn(console, 'error').mockReturnValue();
  const { hear, sent } = open(undefined, {
    back: () => {
      throw new Error('broken');
    },
  });
  // Every plain object inherits `toString`, so this name must not pass for a handler. An empty
  // method marks a reply, and no request with the id 2 is waiting.
  for (const [method, id] of [
    ['toString', '1'],
    ['', '2'],
    ['back', '3'],
  ])
    hear({ method, id });
  // Replies are sent asynchronously, so the test waits for them.
  await vi.waitFor(() => expect(sent).toEqual([{ method: '', param: undefined, id: '3' }]));
});
