/*
 * Runs the server script under a `Keeper` and makes its process fail in three ways: by an uncaught
 * error, by a kill and by an endless loop. After each, the test waits for another process id and
 * for the page to be served again. The second keeper gets the same port and data folder while the
 * first still uses them.
 */
import { once } from 'node:events';
import { mkdirSync, mkdtempSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { createServer, type AddressInfo } from 'node:net';
import { tmpdir } from 'node:os';
import path from 'node:path';
import { afterAll, expect, test, vi } from 'vitest';
import { Keeper } from './keeper';

const folder = mkdtempSync(path.join(tmpdir(), 'kept-'));
const serve = path.join(import.meta.dirname, 'serve.ts');
afterAll(() => rmSync(folder, { recursive: true, force: true }));

/**
 * Port 0 lets the system choose. The promise resolves only once the probe is closed, so that the
 * server can take the port.
 */
const freePort = () =>
  new Promise<number>((resolve) => {
    const probe = createServer().listen(0, () => {
      const { port } = probe.address() as AddressInfo;
      probe.close(() => resolve(port));
    });
  });

test('a server that ends by itself or stands still comes back, and its error is written down with its place', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  const [port, web] = [await freePort(), path.join(folder, 'web')];
  mkdirSync(web);
  writeFileSync(path.join(web, 'index.html'), 'home');
  // What nobody foresaw, at a signal.
  const faults = `process.on('SIGUSR2', () => setTimeout(async () => { throw new Error('unforeseen') }));
    process.on('SIGHUP', () => { for (;;); });`;
  // Node loads the faults as a `data:` module before the server's own code. That address is what
  // the stack trace in `errors.log` must show.
  const env = {
    ...process.env,
    ...{ PORT: String(port), DATA_DIR: path.join(folder, 'data') },
    NODE_OPTIONS: `--import=data:text/javascript,${encodeURIComponent(faults)}`,
  };
  const keeper = new Keeper(serve, { args: [web], env, pause: 100, patience: 5 });
  const page = () =>
    fetch(`http://localhost:${port}/`, { signal: AbortSignal.timeout(1000) }).then((reply) => reply.text());
  const serves = () => expect.poll(() => page().catch(() => ''), { timeout: 30_000 }).toBe('home');
  await serves();
  const seen = new Set<number>();
  // `keeper.process` is read again in each round, because a restart replaces it.
  for (const signal of ['SIGUSR2', 'SIGKILL', 'SIGHUP'] as const) {
    await once(keeper.process, 'message');
    const { pid } = keeper.process;
    seen.add(pid!);
    keeper.process.kill(signal);
    await expect.poll(() => keeper.process.pid, { timeout: 30_000 }).not.toBe(pid);
    await serves();
  }
  expect(seen.size).toBe(3);
  expect(readFileSync(path.join(folder, 'data/errors.log'), 'utf8')).toMatch(/unforeseen\n +at .*data:text/);

  // One that can't begin isn't tried for ever.
  const second = new Keeper(serve, { args: [web], env });
  expect(await second.ended).toBe(1);
  expect(await keeper.stop()).toBe(0);
  await expect(page()).rejects.toThrow();
}, 180_000);
