import { createPinia, setActivePinia } from 'pinia';
import { expect, test, vi } from 'vitest';

vi.stubGlobal('window', {});
vi.stubGlobal('localStorage', { getItem: () => null, setItem: () => {} });
const server = { val: '{"readPlus":"F"}', delay: 0 };
vi.mock('./api', () => ({
  succeeded: (reply: Promise<unknown>) => reply,
  Api: {
    async getSharedVal() {
      const { val, delay } = server;
      await new Promise((resolve) => setTimeout(resolve, delay));
      return { val };
    },
    setSharedVal: async ({ val }: { val: string }) => void (server.val = val),
  },
}));
setActivePinia(createPinia());
const { useListening } = await import('./listening');

test('a setting doesn’t jump back if the stored settings arrive after it was changed', async () => {
  const { listening, load, choose } = useListening();
  server.delay = 50;
  const loaded = load();
  await Promise.resolve();
  server.delay = 0;
  await choose({ readPlus: 'T' });
  await loaded;
  expect(listening.value.readPlus).toBe('T');
});
