/*
 * Checks that a choice made while the stored settings are still loading survives a late or failed
 * reply. The mocked `Api` keeps the stored value in `server`, whose `delay` and `isLost` shape
 * each reply.
 */
import { createPinia, setActivePinia } from 'pinia';
import { expect, test, vi } from 'vitest';

vi.stubGlobal('window', {});
vi.stubGlobal('localStorage', { getItem: () => null, setItem: () => {} });
const server = { val: '{"readPlus":"F"}', delay: 0, isLost: false };
vi.mock('./api', () => ({
  succeeded: (reply: Promise<unknown>) => reply,
  Api: {
    async getSharedVal() {
      // Copied before the wait, so a reply carries the state from when it was requested.
      const { val, delay, isLost } = server;
      await new Promise((resolve) => setTimeout(resolve, delay));
      if (isLost) throw new Error('no reply');
      return { val };
    },
    setSharedVal: async ({ val }: { val: string }) => void (server.val = val),
  },
}));
setActivePinia(createPinia());
const { useListening } = await import('./listening');

test.each(['late', 'lost'])(
  'a setting is changed immediately while the reply with the stored ones is %s',
  async (reply) => {
    server.val = '{"readPlus":"F"}';
    const { listening, load, choose } = useListening();
    let isLoading = true;
    Object.assign(server, { delay: 50, isLost: reply === 'lost' });
    const loaded = load().finally(() => (isLoading = false));
    // Lets `load` get past its first await and send its request with the slow settings, before the
    // next line makes replies fast again.
    await Promise.resolve();
    Object.assign(server, { delay: 0, isLost: false });
    await choose({ readPlus: 'T' });
    expect([server.val, isLoading]).toEqual([expect.stringContaining('"readPlus":"T"'), true]);
    await loaded;
    // It doesn't jump back.
    expect(listening.value.readPlus).toBe('T');
  },
);
