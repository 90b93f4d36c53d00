// Measures how fast the server answers a class. The server runs in its own process, which also uses this file.
import { fork } from 'node:child_process';
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import path from 'node:path';
import { WebSocket } from 'ws';
import { socketPath, type RoundPlan } from '../protocol/contest/events';
import { langCodes } from '../protocol/languages';
import { operations, type OperationName, type AnswerOf, type ReplyOf } from '../protocol/operations';
import { startServer } from '../server/main';

const [, , role, folder = ''] = process.argv;
/** Password of the pupils. The server's process gets it, too. */
const password = (process.env.DEMO_PASSWORD ??= 'abacus123');
// This branch runs only in the forked process. Its first message is the server's address, and
// after that it answers each message with its CPU usage. It exits when the parent disconnects, so
// it also ends if the parent dies.
if (role === 'server') {
  const { url } = await startServer({ port: 0, data: folder, quiet: true, test: true });
  process.send!(url);
  process.on('message', () => process.send!(process.cpuUsage()));
  process.on('disconnect', () => process.exit());
}

type Measured = [what: string, value: number, unit: string, budget: number];

const PHONES = 40;
/** Number of players in one contest room. */
const PLAYERS = 100;
/**
 * Returns how long the work takes, rounded to two decimals. `toFixed` gives a string, which the
 * plus sign turns back into a number.
 */
const milliseconds = async (work: () => Promise<unknown>) => {
  const start = performance.now();
  await work();
  return +(performance.now() - start).toFixed(2);
};

type Ask = <Name extends OperationName>(name: Name, fields: Record<string, string>) => Promise<AnswerOf<Name>>;

/** Measures the server's work while a hundred phones play tug-of-war, with an answer from each every three seconds. */
async function contest(url: string, ask: Ask, worked: () => Promise<number>): Promise<number> {
  const names = Array.from({ length: PLAYERS }, (_, i) => `pupil${i + 13}`);
  const tokens = await Promise.all(names.map((account) => ask('login', { account, password })));
  // Each promise resolves when its phone is told that the round begins, and its value is the
  // function that stops this phone.
  const begun = tokens.map(
    ({ token }) =>
      new Promise<() => void>((resolve) => {
        const line = new WebSocket(`${url.replace('http', 'ws')}${socketPath}?roomId=3`);
        const send = (event: string, data: object) => line.send(JSON.stringify({ event, data }));
        line.on('open', () => {
          send('JOIN', { token, roundId: '' });
          send('READY', { ready: true });
        });
        line.on('message', (text) => {
          const { event, data } = JSON.parse(String(text)) as { event: string; data: RoundPlan };
          if (event !== 'SERVER_ROUND') return;
          let slot = 0;
          // `slot` is read before `slot++` moves on, so an answer and its question belong
          // together: slot 0 with question 0, then slot 1 with question 1.
          const answer = () =>
            send('ANSWER', {
              roundId: data.roundId,
              answers: [{ slot, ua: data.questions[slot++]!.a, m: 3000, at: Date.now() }],
            });
          // The first answer comes after 4 to 7 seconds, at random, so that the phones don't all
          // answer at the same moment. After that each phone keeps its own rhythm of 3 seconds.
          const first = setTimeout(
            () => {
              answer();
              timer = setInterval(answer, 3000);
            },
            4000 + Math.random() * 3000,
          );
          let timer: NodeJS.Timeout | undefined;
          // Both timers are cleared, because the phone may be stopped before or after its first
          // answer. Clearing an undefined timer does nothing.
          resolve(() => {
            clearTimeout(first);
            clearInterval(timer);
            line.terminate();
          });
        });
      }),
  );
  const stops = await Promise.all(begun);
  // First answers come up to 7 seconds after the start of the round, so the phones are in their
  // rhythm when the measurement begins.
  await new Promise((resolve) => setTimeout(resolve, 7000));
  const [before, start] = [await worked(), performance.now()];
  await new Promise((resolve) => setTimeout(resolve, 15_000));
  // CPU time divided by elapsed time: 1500 ms of work in 15,000 ms is 0.1, which is returned as 10
  // percent.
  const share = ((await worked()) - before) / (performance.now() - start);
  for (const stop of stops) stop();
  return +(share * 100).toFixed(1);
}

export async function measureServer(): Promise<Measured[]> {
  const data = mkdtempSync(path.join(tmpdir(), 'abacus-'));
  // The child runs this same file in the role `server`, and needs `tsx` to read TypeScript. The
  // contest logs in `pupil13` to `pupil112`, hence 12 more than the number of players.
  const server = fork(import.meta.filename, ['server', data], {
    execArgv: ['--import', 'tsx'],
    env: { ...process.env, PUPILS: String(PLAYERS + 12) },
  });
  // Takes the next message, whatever it is. Messages carry no mark of their request, so calls must
  // not overlap: two waiting at once would both get the first reply.
  const told = <Answer>() =>
    new Promise<Answer>((resolve) => server.once('message', (answer) => resolve(answer as Answer)));
  const url = await told<string>();
  /** Returns the CPU time of the server's process in milliseconds. It is reliable even on a busy machine. */
  const worked = async () => {
    server.send('');
    const { user, system } = await told<NodeJS.CpuUsage>();
    // Node counts in microseconds: 250,000 become 250 ms.
    return (user + system) / 1000;
  };

  async function ask<Name extends OperationName>(name: Name, fields: Record<string, string>): Promise<AnswerOf<Name>> {
    const reply = await fetch(url + operations[name].path, { method: 'POST', body: new URLSearchParams(fields) });
    const answer = (await reply.json()) as ReplyOf<Name>;
    // A refused request must stop the measurement, or it would count as a fast answer.
    if (answer.err) throw new Error(`${name}: ${answer.msg}`);
    return answer;
  }
  const { token } = await ask('login', { account: 'xiaoyu', password });

  const pupils = await Promise.all(
    Array.from({ length: PHONES }, (_, i) => ask('login', { account: `pupil${i + 13}`, password })),
  );

  /** Returns the average CPU time per request, while every phone sends one request after the other. */
  async function mean(name: OperationName, fields: Record<string, string>) {
    const times = 200;
    const phone = async ({ token }: { token: string }) => {
      for (let i = 0; i < times; i++) await ask(name, { ...fields, token, timestamp: `${1000 + i}` });
    };
    const before = await worked();
    await Promise.all(pupils.map(phone));
    // The total is shared among 40 × 200 = 8000 requests, so 4000 ms of CPU time give 0.5 ms each.
    return +(((await worked()) - before) / PHONES / times).toFixed(2);
  }
  const sums = { type: 'plus,minus', minBit: '1', maxBit: '3', ncount: '5', qcount: '12' };
  const questionsJson = JSON.stringify((await ask('levelQuestions', { ...sums, token })).questions);
  const result = { gameName: 'bench', mode: 'light', levelId: '1', usetime: '9000', questionsJson };
  // The result of this first run is dropped, so that one-time work such as compiling doesn't count
  // in the figures below.
  await mean('levelQuestions', sums);
  const measured: Measured[] = [
    ['server: a list of 12 questions', await mean('levelQuestions', sums), 'ms', 0.5],
    ['server: a result stored', await mean('addGameResult', result), 'ms', 1],
  ];

  for (const lang of langCodes) {
    const { data: addresses } = await ask('onlineTts', { text_put: '一,44|-77|1234.5', lang, token });
    const [first, ...clips] = addresses.split('|').map((address) => url + address);
    const hear = async (clip: string) => (await fetch(clip)).arrayBuffer();
    // The first clip is fetched without being timed, so that one-time work for the language isn't
    // counted with the others.
    await hear(first!);
    const slowest = async () => {
      const times = [];
      for (const clip of clips) times.push(await milliseconds(() => hear(clip)));
      return Math.max(...times);
    };
    // The first call of `slowest` must be this one, because it makes the clips known for the runs
    // that follow.
    measured.push([`server: a spoken number (${lang}), new`, await slowest(), 'ms', 400]);
    // The best of several runs, because the others are slowed down by other work on this machine.
    const again = [];
    for (let i = 0; i < 5; i++) again.push(await slowest());
    measured.push([`server: a spoken number (${lang}), known`, Math.min(...again), 'ms', 5]);
  }
  measured.push(['server: a contest of 100 phones', await contest(url, ask, worked), '% of a core', 10]);
  // Disconnecting makes the server's process exit. The folder is deleted only after that, because
  // the server works in it until then.
  server.disconnect();
  await new Promise((resolve) => server.once('exit', resolve));
  rmSync(data, { recursive: true });
  return measured;
}
