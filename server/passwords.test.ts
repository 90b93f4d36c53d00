/*
 * Checks that guessing passwords is slow while the owners of accounts still get in. The first
 * tests drive `Attempts` alone on a fake clock, so minutes pass at once. The later ones use real
 * time, because they measure real hashes and log in to a whole server.
 */
import { mkdtempSync } from 'node:fs';
import { tmpdir } from 'node:os';
import path from 'node:path';
import { afterEach, expect, test, vi } from 'vitest';
import { startServer } from './main';
import { randomFrom } from './questions/chance';
import { Attempts, hashPassword, isNobody, isPassword } from './passwords';
import { asker } from '../tests/server/spawn';

afterEach(() => void vi.useRealTimers());

/**
 * Devices are unknown unless a test says otherwise, so they share the count of their address.
 */
const at = (address: string, device = '', isKnown = false) => ({ address, device, isKnown });

test('wrong passwords cause growing delays for their address, until a correct password resets them', async () => {
  vi.useFakeTimers();
  let waited: number[] = [];
  // Notes each pause and moves the fake clock by it, so that the next attempt starts exactly when
  // the pause ends.
  const attempts = new Attempts(async (ms) => {
    waited.push(ms);
    vi.advanceTimersByTime(ms);
    await Promise.resolve();
  });
  const guess = (where: ReturnType<typeof at>, right = false) => attempts.check(7, where, async () => right);
  for (let i = 0; i < 9; i++) await guess(at('1.1.1.1'));
  // Four wrong passwords cost one step of 500 each. The fifth adds a pause of 1000, the sixth one
  // of 2000, which is also the longest.
  expect(waited).toEqual([500, 500, 500, 500, 1500, 2500, 2500, 2500, 2500]);
  waited = [];
  // A known phone and another address have their own counts, so neither waits. The third login is
  // right and resets the count of the guesser's address.
  expect(await guess(at('1.1.1.1', 'own phone', true), true)).toBe(true);
  expect(await guess(at('2.2.2.2'), true)).toBe(true);
  expect(await guess(at('1.1.1.1'), true)).toBe(true);
  expect(waited).toEqual([]);
  expect(await guess(at('1.1.1.1'))).toBe(false);
  expect(waited).toEqual([500]);
  // More passwords at once than anybody can type are refused.
  const many = await Promise.allSettled(Array.from({ length: 50 }, () => guess(at('1.1.1.1', 'own phone', true))));
  // Ten passwords of a device may wait, so 50 - 10 = 40 are refused.
  expect(many.filter(({ status }) => status === 'rejected')).toHaveLength(40);
});

test('parallel requests don’t allow more guesses or lock out a new phone at the same address', async () => {
  vi.useFakeTimers();
  const attempts = new Attempts();
  let guesses = 0;
  // Counts passwords that are really checked, not requests.
  const from = (device: string, password: string) =>
    attempts.check(8, at('1.1.1.1', device), async () => (guesses++, password === 'own'));
  const guesser = async () => {
    while (guesses < 1000) await from('guesser', 'guess').catch(() => {});
  };
  for (let i = 0; i < 70; i++) void guesser();
  await vi.advanceTimersByTimeAsync(60_000);
  // One after the other, five guesses fit into the first 2 seconds, the next comes at 3.5, and
  // then one every 2.5 seconds: about 28 in a minute.
  expect(guesses).toBeLessThan(35);
  let isIn = false;
  void from('new phone', 'own').then((right) => (isIn = right));
  // Every other turn prefers the device with the fewest wrong passwords, here the new phone. A
  // wrong guess holds its turn for 2.5 seconds at most, so this covers two turns.
  await vi.advanceTimersByTimeAsync(5000);
  expect(isIn).toBe(true);
});

test.each([
  { who: 'twelve classmates guess by hand', guessers: 12, invents: false, seconds: 15 },
  { who: 'ten programs invent a device for each guess', guessers: 10, invents: true, seconds: 120 },
])('a new phone gets in after a typing mistake while $who', async ({ guessers, invents, seconds }) => {
  vi.useFakeTimers();
  // `lottery` draws its order with `Math.random`, so the test supplies the numbers.
  const chance = vi.spyOn(Math, 'random').mockImplementation(randomFrom(1));
  const attempts = new Attempts();
  let names = 0;
  const guess = async (device: string) => {
    for (;;) await attempts.check(9, at('1.1.1.1', invents ? `device ${names++}` : device), async () => false);
  };
  for (let i = 0; i < guessers; i++) void guess(`phone ${i}`);
  await vi.advanceTimersByTimeAsync(60_000);

  let isIn = false;
  const login = async (isRight: boolean) => {
    // Phones give up after 20 seconds, and their owner tries again.
    const until = Date.now() + 20_000;
    const phone = { ...at('1.1.1.1', 'new phone'), isGone: () => Date.now() > until };
    const reply = attempts.check(9, phone, async () => isRight).catch(() => false);
    // An answer that comes after the phone gave up doesn't count as a login.
    isIn ||= await Promise.race([reply, new Promise<false>((resolve) => setTimeout(resolve, 20_000, false))]);
  };
  void (async () => {
    // After this mistake, invented devices with no wrong password go before the phone in every
    // other turn. Only the random turns can let it in, so that case gets more seconds.
    await login(false);
    while (!isIn) await login(true);
  })();
  await vi.advanceTimersByTimeAsync(1000 * seconds);
  chance.mockRestore();
  expect(isIn).toBe(true);
});

test('logins with unknown names don’t delay a new phone, and get no faster reply than wrong passwords', async () => {
  const phone = (i: number) => at('1.1.1.1', `phone ${i}`);
  // Processor time of the whole process, which includes the threads that hash.
  const work = () => process.cpuUsage().user;
  const began = work();
  const stored = await hashPassword('sunflower7');
  const one = work() - began;
  const others = Array.from({ length: 4 }, (_, i) => isPassword('guess', stored, phone(i)));
  let answered = 0;
  // Each name takes a turn among the hashes but computes none.
  const names = Array.from({ length: 1000 }, (_, i) => isNobody(phone(i)).then(() => answered++));
  const last = isPassword('sunflower7', stored, phone(-1));
  await Promise.race(others);
  expect(answered).toBe(0);
  expect(await last).toBe(true);
  // Only six hashes are made: the first, four guesses and the last. A hash for each name would
  // cost about a thousand.
  expect(work() - began).toBeLessThan(100 * one);
  await Promise.all(names);
});

test('a class behind one address can log in while somebody there guesses passwords', async () => {
  const folder = mkdtempSync(path.join(tmpdir(), 'logins-'));
  vi.stubEnv('PUPILS', '42');
  vi.stubEnv('TEACHER_PASSWORD', 'blackboard7');
  const server = await startServer({ port: 0, data: folder, quiet: true, test: true });
  const ask = asker(server.url);
  const own = (account: string) => (account === 'wang' ? 'blackboard7' : 'abacus123');
  const login = (account: string, password = own(account), deviceUuid = `phone of ${account}`) =>
    ask('login', { account, password, deviceUuid });
  const pupils = Array.from({ length: 30 }, (_, i) => `pupil${i + 13}`);
  // This first login makes each phone known to its account, which the logins during the attack
  // rely on.
  for (const account of ['wang', ...pupils]) expect(await login(account)).toMatchObject({ err: 0 });
  // Later pupils get the homework of the first twelve, too.
  const { token: first } = await login(pupils[0]!);
  expect((await ask('getUserHw', { token: first })).payload.total).toBeGreaterThan(0);

  // Sends invented names from invented phones, and guesses the passwords of the teacher and of a classmate.
  let attacks = 0;
  const attack = (account: string, device: string) => login(account, 'guess', device).then(() => attacks++);
  // Not awaited yet, so that these requests compete with the logins of the class.
  const sent = Array.from({ length: 300 }, (_, i) => attack(`nobody${i}`, `device${i}`));
  for (let i = 0; i < 40; i++) attack(i % 2 ? 'wang' : pupils[0]!, `device${i}`).catch(() => {});
  // Starts the logins only when the attack is under way.
  await expect.poll(() => attacks, { timeout: 20_000 }).toBeGreaterThan(5);
  const replies = await Promise.all(['wang', ...pupils].map((account) => login(account)));
  expect(replies.filter(({ err }) => err)).toEqual([]);
  // Somebody with a new phone has to wait, but isn't refused.
  expect(await login('lele', undefined, 'new phone')).toMatchObject({ err: 0 });
  await Promise.all(sent);
  // The same is true when a pupil logs in again and again, with phones that are known by then.
  let isIn = false;
  const phones = Array.from({ length: 8 }, (_, i) => `phone ${i}`);
  // The phones log in one by one first, so each is known and has its own turns for hashing when
  // the loops start.
  for (const phone of phones) await login('yiming', undefined, phone);
  const again = phones.map(async (phone) => {
    while (!isIn) await login('yiming', undefined, phone);
  });
  expect(await login('siyuan', undefined, 'new phone')).toMatchObject({ err: 0 });
  // Ends the loops, which must finish before the server closes.
  isIn = true;
  await Promise.all(again);

  // Somebody who is logged in can't guess the password either.
  const { token } = await login('wang');
  const words = new Set<string>();
  const guess = () => ask('changeMobile', { token, mobile: '13900000000', password: 'guess' });
  // More guesses than can be checked while they arrive, however slow the machine is. The last ones still wait when the
  // server ends.
  for (let i = 0; i < 30; i++)
    guess().then(
      ({ msg }) => words.add(msg),
      () => {},
    );
  // Both answers must appear: one for a guess that was checked, the other for one too many in the
  // queue.
  await expect
    .poll(() => words, { timeout: 20_000 })
    .toEqual(new Set(['密码错误', '密码错误次数太多，请过一会儿再试']));
  await server.close();
  vi.unstubAllEnvs();
}, 180_000);
