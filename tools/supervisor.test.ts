/*
 * Tests the supervisor with real server processes, whose one-word page shows whether a server
 * answers. The first test makes the server fail in three ways and then stops it. The second runs
 * the supervisor in a process of its own, because the output of that process gets closed.
 */
import { spawn } from 'node:child_process';
import { once } from 'node:events';
import { mkdirSync, mkdtempSync, readFileSync, statSync, writeFileSync } from 'node:fs';
import { createServer, type AddressInfo } from 'node:net';
import { tmpdir } from 'node:os';
import path from 'node:path';
import { expect, test, vi } from 'vitest';
import { Supervisor } from './supervisor';

const folder = mkdtempSync(path.join(tmpdir(), 'kept-'));
const serve = path.join(import.meta.dirname, 'serve.ts');

const page = (port: number) =>
  fetch(`http://localhost:${port}/`, { signal: AbortSignal.timeout(10_000) }).then((reply) => reply.text());
const serves = (port: number) => expect.poll(() => page(port).catch(() => '')).toBe('home');
const web = path.join(folder, 'web');
mkdirSync(web);
writeFileSync(path.join(web, 'index.html'), 'home');

/**
 * Port 0 lets the system choose a free port. The probe closes before the port is returned, so that
 * the server can use it.
 */
const freePort = () =>
  new Promise<number>((resolve) => {
    const probe = createServer().listen(0, () => {
      const { port } = probe.address() as AddressInfo;
      probe.close(() => resolve(port));
    });
  });

test('the supervisor restarts a server that crashes or hangs, and the error log has the stack trace', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  const port = await freePort();
  // Code that makes the server crash or hang when it gets a message.
  const faults = `process.on('message', (word) => {
    if (word === 'fail') setTimeout(async () => { throw new Error('unforeseen') });
    if (word === 'stand still') for (;;);
  });`;
  // Node.js imports the code in NODE_OPTIONS before `serve.ts`, so the server understands the two
  // words without any change.
  const env = {
    ...process.env,
    PORT: String(port),
    DATA_DIR: path.join(folder, 'data'),
    NODE_OPTIONS: `--import=data:text/javascript,${encodeURIComponent(faults)}`,
  };
  const supervisor = new Supervisor(serve, { args: [web], env, pause: 100, patience: 5 });
  await serves(port);
  const seen = new Set<number>();
  for (const end of ['fail', 'die', 'stand still']) {
    // The first message comes when the server is ready, so each fault hits a running server, also
    // after a restart.
    await once(supervisor.process, 'message');
    const { pid } = supervisor.process;
    seen.add(pid!);
    if (end === 'die') supervisor.process.kill('SIGKILL');
    else supervisor.process.send(end);
    // Without this wait, the old process could still answer the next request.
    await expect.poll(() => supervisor.process.pid).not.toBe(pid);
    await serves(port);
  }
  expect(seen.size).toBe(3);
  expect(readFileSync(path.join(folder, 'data/errors.log'), 'utf8')).toMatch(/unforeseen\n +at .*data:text/);

  // A server that can't even start isn't started again.
  const second = new Supervisor(serve, { args: [web], env });
  // The first server still occupies the port, so this one ends with code 1. This must come before
  // `stop`, which frees the port.
  expect(await second.ended).toBe(1);
  expect(await supervisor.stop()).toBe(0);
  await expect(page(port)).rejects.toThrow();
  // The server had time to write everything into the data file.
  expect(statSync(path.join(folder, 'data/school.db-wal')).size).toBe(0);
});

test('the supervisor restarts the server even if its output is closed, for example with the terminal', async () => {
  const port = await freePort();
  const script = `import { Supervisor } from ${JSON.stringify(new URL('supervisor.ts', import.meta.url))};
    const supervisor = new Supervisor(${JSON.stringify(serve)}, { args: [${JSON.stringify(web)}], pause: 100 });
    process.on('SIGTERM', () => supervisor.stop().then(() => process.exit()));
    supervisor.process.once('message', () => console.log('serves:', supervisor.process.pid));`;
  const supervisor = spawn(process.execPath, ['--import', 'tsx', '--input-type=module', '-e', script], {
    env: { ...process.env, PORT: String(port), DATA_DIR: path.join(folder, 'unread') },
    stdio: ['ignore', 'pipe', 'pipe'],
  });
  let said = '';
  supervisor.stdout.on('data', (text) => (said += text));
  await expect.poll(() => said).toMatch(/serves: \d+\n/);
  // From here on, whatever the supervisor's process prints goes to a closed pipe.
  supervisor.stdout.destroy();
  supervisor.stderr.destroy();
  process.kill(Number(/serves: (\d+)/.exec(said)![1]), 'SIGKILL');
  // An empty text means that the request failed. The old server must be gone first, or the next
  // check could pass without a restart.
  await expect.poll(() => page(port).catch(() => '')).toBe('');
  await serves(port);
  supervisor.kill();
  await once(supervisor, 'exit');
});
