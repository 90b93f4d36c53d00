// Simulates whole classes in contests, with a simulated clock. The seed decides who acts when, and what fails: slow or
// broken connections, sleeping phones, reloaded pages, latecomers, or a killed server. The same seed always gives the
// same class.
import { vi } from 'vitest';
import type { SavedAnswer } from '../../server/contest/round';
import { gameOf, rooms } from '../../server/contest/settings';
import { below, pick, randomFrom, type Random } from '../../server/questions/chance';
import { Child } from './simulation/child';
import { pass, School } from './simulation/school';
import { ScreenChild } from './simulation/screen-child';

/** Milliseconds of one step. Messages arrive in the next step. */
const STEP = 50;
const ROUNDS = 2;
/** Longest duration of a class's rounds, including the waiting times, in milliseconds. */
const LONGEST = 3_600_000;
/** Milliseconds after which nothing may happen any more. */
const QUIET = 60_000;
/** Pupils who were connected this many milliseconds before a round must still get a seat in it. */
const SEAT_KEPT = 55_000;
/**
 * An answer that arrives later than this, in milliseconds, may come from a pupil without a connection. The relay team's
 * baton may have moved on by then.
 */
const BATON = 1000;

/** A child with real screens slows the test down. So only one class in this many has one, in each room. */
const SCREENS = 4;

/** Average milliseconds between two failures. Phones mostly sleep while no round is running. */
const breaks = { waiting: 40_000, playing: 150_000, server: 600_000 };

class Class {
  rounds = 0;
  answers = 0;
  /** Violations of the rules. */
  readonly faults: string[] = [];
  readonly game: string;
  private readonly school: School;
  private readonly people: Child[];
  private readonly began = Date.now();
  private restartAt = 0;
  /** The last round, when it began, and when its ranking appeared. */
  private roundId = 0;
  private begunAt = 0;
  private listedAt = Date.now();

  constructor(
    private readonly seed: number,
    private readonly random: Random,
  ) {
    const { id, settings } = rooms[seed % rooms.length]!;
    this.game = gameOf(settings) || 'race';
    const hasScreens = Math.floor(seed / rooms.length) % SCREENS === 0;
    this.school = new School(id);
    const count = 1 + below(random, pick(random, [3, 8, 16]));
    this.people = Array.from({ length: count + Number(random() < 0.4) }, (_, i) => {
      const owner = this.school.enrol(i < count ? 'student' : 'teacher', `person${i}`);
      const skill = { right: 0.5 + 0.5 * random(), pace: 1500 + 12_000 * random() ** 2 };
      const child = new (hasScreens && !i ? ScreenChild : Child)(this.school, owner, id, random, skill);
      child.zeal = 0.002 + 0.03 * random() ** 2;
      child.opensAt = Date.now() + (random() < 0.8 ? 5000 : 200_000) * random();
      return child;
    });
  }

  private fail(rule: string, how: string): void {
    const second = (Date.now() - this.began) / 1000;
    this.faults.push(`${rule}: class ${this.seed} (${this.game}) at ${second.toFixed(1)} s: ${how}`);
  }

  /** Plays some rounds, and then waits until nobody wants another one and nothing happens any more. */
  async play(): Promise<this> {
    const { people, school } = this;
    const isOn = () => this.rounds < ROUNDS || !this.listedAt || Date.now() < this.listedAt + QUIET;
    while (isOn() && Date.now() < this.began + LONGEST) {
      await this.go();
      if (this.rounds < ROUNDS) await this.disturb();
      else for (const child of people) child.zeal = 0;
    }
    if (isOn()) this.fail('stuck', `after ${this.rounds} rounds`);
    for (const { owner, state, isOnline } of people)
      if (state === 'plays' && isOnline) this.fail('stuck', `${owner.token} still plays`);
    // On the next day, the phones send their remaining results.
    for (const child of people) child.open();
    for (let ms = 0; ms < 10_000; ms += STEP) await this.go();
    this.audit();
    await school.close();
    return this;
  }

  private async go(): Promise<void> {
    await pass(STEP);
    if (this.school.isDown && Date.now() >= this.restartAt) this.school.start();
    for (const child of this.people) child.step();
    this.watch();
  }

  private async disturb(): Promise<void> {
    const { random, school } = this;
    const isTime = (pause: number) => random() < STEP / pause;
    const ms = 1000 + 39_000 * random() ** 2;
    for (const child of this.people) {
      if (!child.isOpen || !isTime(child.state === 'waits' ? breaks.waiting : breaks.playing)) continue;
      const happens = [
        () => child.cut(ms, true),
        () => child.cut(ms, false),
        () => (child.darkUntil = Date.now() + ms),
        () => child.open(),
      ];
      if (random() < 0.1 && child !== this.people[0]) child.leave();
      else pick(random, happens)();
    }
    if (school.isDown || !isTime(breaks.server)) return;
    await school.kill();
    this.restartAt = Date.now() + ms / 4;
  }

  // ---- Rules

  private watch(): void {
    const { course, isDown } = this.school;
    if (!course || isDown) return;
    if (course.isRunning && course.roundId !== this.roundId) this.checkStart();
    if (this.listedAt || course.isRunning || course.roundId !== this.roundId) return;
    this.listedAt = Date.now();
    this.rounds++;
    this.checkList();
  }

  /** Checks that everybody who was there plays, and that no round begins by itself. */
  private checkStart(): void {
    const { saved, players } = this.school.course!.round!;
    const children = this.people.filter(({ owner }) => owner.role === 'student');
    const now = Date.now();
    for (const { owner, heardAt, backAt, leftAt, readUntil, state } of children) {
      // Relays keep the seats of pupils who leave, so a restarted server doesn't know that they have left.
      const hasLeft = leftAt < now - 1000 && (this.game !== 'relay' || leftAt > this.restartAt);
      if (hasLeft && players.has(owner.id)) this.fail('seats', `${owner.token} has left, and is dealt one`);
      const isReading = state === 'reads' || this.school.room!['members'].get(owner.id)?.presence === 'reading';
      // A restarted server only knows pupils who have connected since. It must also know that they have finished
      // reading the last result.
      const isKnown = now - backAt > 1000 && heardAt - Math.max(this.restartAt, readUntil) > 1000;
      const isThere = now - heardAt < SEAT_KEPT && isKnown && leftAt === Infinity;
      if (isThere && !isReading && !players.has(owner.id))
        this.fail('seats', `${owner.token} was there ${now - heardAt} ms ago and has none`);
    }
    if (saved.byChildren && !children.some(({ tappedAt }) => tappedAt > this.begunAt))
      this.fail('starts', 'nobody has said to be ready');
    this.roundId = saved.roundId;
    this.begunAt = now;
    this.listedAt = 0;
  }

  /** Returns the points for a child's answers that had arrived by this time. */
  private points(roundId: number, userId: number, until = Date.now()): number {
    return this.school.store.one<{ sum: number }>(
      'select coalesce(sum(score), 0) as sum from pkAnswers where roundId = ? and userId = ? and seen <= ?',
      ...[roundId, userId, until],
    )!.sum;
  }

  private checkList(): void {
    for (const { userId, score } of this.school.storage.finishList(this.roundId)!) {
      const points = this.points(this.roundId, userId, Date.now() - STEP);
      // Answers of the last step may have arrived before or after the ranking was made.
      if (userId < 0 || score === points || score === this.points(this.roundId, userId)) continue;
      this.fail('list', `${userId} has ${score} points in place of ${points}`);
    }
  }

  /**
   * Checks that every right answer counts exactly once, in points, ranking and account, and that all phones have shown
   * the same result.
   */
  private audit(): void {
    const { store, storage } = this.school;
    for (const { id } of store.all<{ id: number }>('select id from pkRounds')) {
      const list = storage.finishList(id) ?? [];
      const { players } = storage.round(id)!;
      const result = list.map(({ userId, score }) => `${userId}:${score}/${players.get(userId)!.group}`).join(' ');
      for (const child of this.people) {
        const { owner, results } = child;
        const shown = results.get(id) ?? result;
        if (shown !== result) this.fail('results', `${owner.token} sees ${shown} in place of ${result}`);
        const points = this.points(id, owner.id);
        const booked = store.one<{ amount: number }>(
          'select amount from accountRecords where userId = ? and ref = ?',
          ...[owner.id, String(id)],
        );
        if (points !== (booked?.amount ?? 0))
          this.fail('account', `${owner.token} has ${booked?.amount} in place of ${points}`);
        if (points && !list.some(({ userId }) => userId === owner.id)) this.fail('list', `${owner.token} isn't in it`);
        this.checkAnswers(child, id);
      }
    }
    for (const { owner, slips } of this.people) for (const slip of slips) this.fail('pages', `${owner.token} ${slip}`);
    for (const { report } of store.all<{ report: string }>('select report from clientLogs'))
      this.fail('errors', report);
  }

  private checkAnswers({ owner, given }: Child, roundId: number): void {
    const stored = this.school.store.all<SavedAnswer>(
      'select * from pkAnswers where roundId = ? and userId = ?',
      ...[roundId, owner.id],
    );
    const second = (time: number) => (time - this.began) / 1000;
    for (const { slot, isRight, isAsked, at } of given.filter((one) => one.roundId === roundId)) {
      this.answers++;
      const saved = stored.find((one) => one.slot === slot);
      if (saved && this.game === 'relay' && saved.seen - at > BATON) continue;
      if (saved?.r === 'T' || (saved && !(isRight && isAsked))) continue;
      const fate = saved ? `dated ${second(saved.at)} s, came at ${second(saved.seen)} s: "${saved.r}"` : 'never came';
      this.fail('answers', `${owner.token}, slot ${slot}, given at ${second(at)} s, ${fate}`);
    }
  }
}

/** Each class plays on a different day, because the server limits the disk space per day. */
const DAY = 86_400_000;
let days = 0;

/** Plays some rounds with a class. */
export async function playClass(seed: number): Promise<Class> {
  const random = randomFrom(seed);
  const times = ['setTimeout', 'clearTimeout', 'setInterval', 'clearInterval', 'Date', 'performance'] as const;
  vi.useFakeTimers({ now: 1_700_000_000_000, toFake: [...times, 'setImmediate', 'clearImmediate'] });
  // Advances the date, so that what the server remembers about the last class is in the past.
  vi.advanceTimersByTime(DAY * ++days);
  const chance = vi.spyOn(Math, 'random').mockImplementation(random);
  try {
    return await new Class(seed, random).play();
  } finally {
    chance.mockRestore();
    vi.useRealTimers();
  }
}
