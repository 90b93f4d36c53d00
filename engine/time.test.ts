/*
 * Checks timers, tweens, animation steps, holds, random numbers and the node pool. In the tests
 * about time, `advance(ms, frame)` moves the clock by hand in frames of the given length,
 * callbacks write to a log or change plain objects, and the results are compared with the expected
 * moments. Clock, timers and tweens are shared between the tests, so a test that leaves a loop or
 * an unfinished tween must clear it, or later checks of `timers.count` and `tweenCount()` would
 * include it.
 */
import { expect, test, vi } from 'vitest';
import { advance, clock } from './clock';
import { hold } from './hold';
import { pool } from './pool';
import { pick, random, randomInt, seedRandom, shuffle } from './random';
import { timers } from './timers';
import { call, inTurn, repeat, to, together, wait } from './steps';
import { animate, finishTweens, stopTweens, tween, tweenCount } from './tween';

/** Each frame takes a little time itself. */
const near = (value: number) => expect.closeTo(value, 1);

/**
 * Records texts with the time of their arrival, such as `timer@80`. Times count from the creation
 * of the log, because the shared clock has already run in earlier tests.
 */
class Log {
  lines: string[] = [];
  private start = clock.now();
  note(text: string) {
    this.lines.push(`${text}@${Math.round(clock.now() - this.start)}`);
  }
  /**
   * Gives the same owner a second method. Timers are identified by owner and method, so one on
   * `other` runs beside one on `note` instead of replacing it.
   */
  other(text: string) {
    this.note(text);
  }
}

test('timers fire in the order of their times, at any frame rate', () => {
  for (const frame of [1000 / 60, 100]) {
    const calls: string[] = [];
    const a = { hit: () => void calls.push('a') };
    const b = { hit: () => void calls.push('b') };
    timers.loop(40, a, a.hit);
    timers.once(100, b, b.hit);
    advance(200, frame);
    // The loop is due at 40, 80, 120, 160 and 200, the single timer at 100. With frames of 100 ms,
    // the first frame alone has to call a, a and b in this order.
    expect(calls.join('')).toBe('aabaaa');
    timers.clear(a);
  }
  expect(timers.count).toBe(0);
});

test('a chain of timers that are shorter than a frame isn’t delayed', () => {
  let count = 0;
  const chain = {
    next() {
      count++;
      timers.once(10, chain, chain.next);
    },
  };
  timers.once(10, chain, chain.next);
  advance(1000);
  // Each new timer counts from the moment when the last one was due, so calls fall at 10, 20, 30
  // and so on up to 1000. Counting from the frame's time would allow only one call per frame.
  expect(count).toBe(100);
  timers.clear(chain);
});

test('time in which the phone slept counts where it should, but a date that is corrected meanwhile doesn’t', () => {
  let date = 0;
  const dates = vi.spyOn(Date, 'now').mockImplementation(() => date);
  const start = clock.withSleep();
  advance(1000);
  // The date jumps while the clock is running, which is a correction and not sleep. The minute
  // added below passes during a pause and does count.
  date += 8 * 3_600_000;
  clock.pause();
  date += 60_000;
  clock.resume();
  advance(1000);
  // 1000 ms before the pause, 60,000 ms of sleep and 1000 ms after it.
  expect(clock.withSleep() - start).toEqual(near(62_000));
  dates.mockRestore();
});

test('pausing the clock stops timers and tweens, and resuming it continues them', () => {
  const log = new Log();
  const ball = { x: 0 };
  timers.once(80, log, log.note, 'timer');
  tween(ball, { x: 100 }, 100);
  advance(50, 10);
  clock.pause();
  advance(500, 10);
  expect(ball.x).toEqual(near(50));
  clock.resume();
  advance(20, 10);
  expect([ball.x, log.lines]).toEqual([near(70), []]);
  advance(30, 10);
  // The 500 ms of the pause appear nowhere: 50 + 20 + 30 ms complete the tween, and the log's
  // clock also stood still.
  expect([ball.x, log.lines]).toEqual([100, ['timer@80']]);
});

test('`hold` pauses the timers and tweens of a node and its children, but not others', () => {
  const log = new Log();
  const screen = {};
  const [inside, outside] = [{ parent: screen, x: 0, note: () => log.note('inside') }, { x: 0 }];
  timers.once(80, inside, inside.note);
  timers.once(90, log, log.note, 'outside');
  // The function first runs in `advance`, when `frames` below has been initialised.
  timers.frame(inside, () => (frames += 1));
  let frames = 0;
  for (const ball of [inside, outside]) tween(ball, { x: 100 }, 100);
  advance(50, 10);
  const holds = [hold(screen), hold(inside)];
  advance(30, 10);
  holds[0]!();
  advance(30, 10);
  // `inside` is still held by its own hold after the one on its parent has ended. Its frame method
  // ran only in the five frames before the holds.
  expect([inside.x, outside.x, frames]).toEqual([near(50), 100, 5]);
  holds[1]!();
  // One frame passes before the node moves again.
  advance(10 + 30, 10);
  // `inside` stood still for 60 ms and this one frame, so its timer moves from 80 to 150, and its
  // tween gets 30 ms further, from 50 to 80.
  expect([inside.x, log.lines]).toEqual([near(80), ['outside@90', 'inside@150']]);
  timers.clear(inside);
  stopTweens(inside);
});

test('setting a timer again replaces it, and `clear` removes one method’s timer or all of an owner', () => {
  const log = new Log();
  timers.once(50, log, log.note, 'old');
  // Same owner and method as the line above, so the timer for 50 ms never fires.
  timers.once(80, log, log.note, 'new');
  timers.loop(30, log, log.other, 'loop');
  advance(60, 10);
  timers.clear(log, log.other);
  advance(60, 10);
  expect(log.lines).toEqual(['loop@30', 'loop@60', 'new@80']);
  timers.loop(10, log, log.note, 'x');
  timers.later(log, log.other, 'x');
  timers.frame(log, () => log.note('frame'));
  timers.clear(log);
  advance(50);
  expect(log.lines).toHaveLength(3);
  expect(timers.count).toBe(0);
});

test('a loop stops if its own method clears it', () => {
  let turns = 0;
  const owner = {
    turn() {
      // A loop is queued again before its method runs, so clearing it here must also cancel the
      // call that is already queued.
      if (++turns === 3) timers.clear(owner);
    },
  };
  timers.loop(5, owner, owner.turn);
  advance(100);
  expect(turns).toBe(3);
});

test('after a very long frame a loop continues without making up for missed calls', () => {
  let turns = 0;
  const owner = { turn: () => void turns++ };
  timers.loop(100, owner, owner.turn);
  advance(60_000, 60_000);
  // The call due at 100 is far more than 250 ms late, so the loop starts afresh from the current
  // time. The next 1000 ms add ten calls.
  expect(turns).toBe(1);
  advance(1000);
  expect(turns).toBe(11);
  timers.clear(owner);
});

test('`later` calls a method once, with the latest arguments, even if no time has passed', () => {
  const log = new Log();
  timers.later(log, log.note, '1');
  timers.later(log, log.note, '2');
  clock.tick();
  clock.tick();
  expect(log.lines).toEqual(['2@0']);
});

test('`frame` calls a method with the time that has passed', () => {
  let sum = 0;
  const owner = { move: (passed: number) => void (sum += passed) };
  timers.frame(owner, owner.move);
  advance(500);
  expect(sum).toEqual(near(500));
  timers.clear(owner);
});

test('tweens can be paused, replaced for a single property, finished and stopped', () => {
  const node = { x: 0, y: 0, name: 'n' };
  const ends: string[] = [];
  const move = tween(node, { x: 100, y: 10 }, 100, 'linear', () => ends.push('move'));
  advance(50, 50);
  expect(node).toMatchObject({ x: near(50), y: near(5) });
  move.pause();
  advance(500);
  expect(node.x).toEqual(near(50));
  move.resume();
  // Takes only `x` away from the first tween, which goes on moving `y` to 10 and still reports its
  // end.
  tween(node, { x: 0 }, 200, 'backOut', () => ends.push('back'));
  advance(50, 50);
  expect(node.y).toBe(10);
  expect(ends).toEqual(['move']);
  advance(150, 50);
  expect(node.x).toBe(0);
  expect(ends).toEqual(['move', 'back']);

  tween(node, { x: 70 }, 100, 'cubicOut', () => ends.push('finished'));
  finishTweens(node);
  expect([node.x, ends.at(-1)]).toEqual([70, 'finished']);
  tween(node, { x: 0 }, 100, 'linear', () => ends.push('never'));
  stopTweens(node);
  advance(200);
  // Stopping leaves `x` where it was and skips the callback, whereas finishing jumped to 70 and
  // called it.
  expect([node.x, ends.at(-1), tweenCount()]).toEqual([70, 'finished', 0]);
});

test('animation steps run one after the other or together, and can be repeated, stopped and finished', async () => {
  const node = { x: 0, y: 0, scale: 1 };
  const log: string[] = [];
  const note = (text: string) => call(() => log.push(`${text} ${node.x} ${node.y}`));
  const play = () =>
    animate(
      node,
      wait(50),
      together(to(node, { x: 100 }, 100), to(node, { y: 8 }, 40)),
      note('there'),
      to(node, { x: 0 }, 100),
      note('back'),
    );
  const first = play();
  advance(130, 10);
  // After the wait of 50 ms, 80 of the 100 ms for `x` have passed, and the shorter movement of `y`
  // is over.
  expect(node).toMatchObject({ x: near(80), y: 8 });
  // A very long frame skips no step.
  advance(1000, 1000);
  expect(log).toEqual(['there 100 8', 'back 0 8']);
  expect(await first.ended).toBe(true);

  const second = play();
  advance(60, 10);
  second.stop();
  advance(500);
  // Only 10 ms of movement followed the wait. A stopped animation resolves `ended` with false and
  // makes no more notes.
  expect([node.x, log.length, await second.ended]).toEqual([near(10), 2, false]);
  play();
  finishTweens(node);
  // Finishing also runs the remaining `call` steps, which adds two notes.
  expect([node.x, log.length]).toEqual([0, 4]);

  // A step that stops its own movement also cancels the later steps.
  const own = animate(
    node,
    wait(10),
    call(() => own.stop()),
    note('never'),
  );
  advance(100);
  expect([log.length, tweenCount()]).toEqual([4, 0]);

  const swing = animate(node, repeat(inTurn(to(node, { x: 10 }, 10), to(node, { y: 20 }, 10)), { back: true }));
  const places = Array.from({ length: 6 }, () => (advance(10, 10), `${Math.round(node.x)},${Math.round(node.y)}`));
  // On the way back the steps run in reverse order: first `y` returns to 8, then `x` to 0.
  expect(places).toEqual(['10,8', '10,20', '10,8', '0,8', '10,8', '10,20']);
  // A property that another tween moves belongs to that tween.
  tween(node, { x: 500 }, 10);
  advance(20, 10);
  expect(node).toMatchObject({ x: 500, y: 8 });
  swing.finish();
  expect([node.y, tweenCount()]).toEqual([8, 0]);
});

test('an animation that a timer starts begins at that moment and runs each `call` once', () => {
  const ball = { x: 0 };
  let calls = 0;
  const begin = () =>
    void animate(
      ball,
      call(() => calls++),
      to(ball, { x: 100 }, 100),
    );
  timers.once(50, ball, begin);
  advance(100, 10);
  // The animation starts at 50, so half of its movement is done at 100.
  expect([calls, ball.x]).toEqual([1, near(50)]);
  advance(100);
  expect([calls, ball.x]).toEqual([1, 100]);
});

test('random numbers repeat with the same seed and are evenly distributed', () => {
  const draw = () => {
    seedRandom(7);
    return [random(), randomInt(1, 6), pick(['a', 'b', 'c']), ...shuffle([1, 2, 3, 4, 5])];
  };
  expect(draw()).toEqual(draw());
  const counts = [0, 0, 0, 0, 0, 0];
  // A result of 6 would add a seventh entry that is NaN and fails the comparison below.
  for (let i = 0; i < 6000; i++) counts[randomInt(0, 5)]!++;
  for (const count of counts) expect(Math.abs(count - 1000)).toBeLessThan(150);
  // Sorting undoes the shuffle and shows that no item was lost or doubled.
  expect(shuffle([1, 2, 3, 4]).sort()).toEqual([1, 2, 3, 4]);
});

test('the pool doesn’t return a node twice, even if it was given back twice', () => {
  let recycled = 0;
  const create = () => ({ recycle: () => void recycled++ });
  const bead = pool.take('bead', create);
  pool.give('bead', bead);
  pool.give('bead', bead);
  expect(recycled).toBe(1);
  expect(pool.take('bead', create)).toBe(bead);
  expect(pool.take('bead', create)).not.toBe(bead);
});
