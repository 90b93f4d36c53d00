/*
 * Plays whole scenes in physics worlds on a fresh 1000 x 600 node and checks where the bodies end
 * and what they report. Time passes only through `advance`, so each test sets up its bodies first
 * and then lets them run.
 */
import { beforeEach, expect, test } from 'vitest';
import { advance } from '../clock';
import { Box } from '../index';
import { timers } from '../timers';
import { World, type Body, type BodyOptions } from './index';

let table: Box;
beforeEach(() => void (table = new Box().set({ width: 1000, height: 600 })));

const ball = (x: number, y: number, size = 80) =>
  new Box().set({ x, y, width: size, height: size, anchorX: 0.5, anchorY: 0.5 });
const round: BodyOptions = { shape: 'circle', restitution: 0.9, friction: 0, damping: 0.3 };
const places = (world: World) => world.bodies.map(({ node }) => [node.x, node.y, node.rotation].map(Math.round));

test('balls end in the same places at any frame rate, between the walls and without overlapping', () => {
  const play = (frame: number) => {
    const world = new World(table, { restitution: 0.8 });
    const cue = world.add(ball(850, 300), round);
    // Four rows of 1 to 4 balls. Neighbours start 84 or about 83 pixels apart, so balls 80 pixels
    // wide don't touch yet.
    for (let row = 0; row < 4; row++)
      for (let i = 0; i <= row; i++) world.add(ball(400 - row * 72, 300 + (i - row / 2) * 84), round);
    cue.push(-2000, 30);
    const shown = [0, 500, 10_000].map((ms) => (advance(ms, frame), places(world)));
    // Both plays share the table. Without clearing its timers, the first world would keep running
    // during the second play.
    table.destroyChildren();
    timers.clear(table);
    return shown;
  };
  const [start, middle, end] = play(1000 / 60);
  // A frame of 40 ms holds 2.4 steps; the world carries the remainder over to the next frame.
  expect(play(1000 / 25).slice(1)).toEqual([middle, end]);
  expect(middle).not.toEqual(start);
  for (const [i, [x = 0, y = 0]] of end!.entries()) {
    // With a radius of 40, centres belong between 40 and 960, or 40 and 560. Two pixels are
    // tolerance.
    expect([x >= 38, x <= 962, y >= 38, y <= 562]).toEqual([true, true, true, true]);
    for (const [otherX = 0, otherY = 0] of end!.slice(i + 1))
      expect(Math.hypot(x - otherX, y - otherY)).toBeGreaterThan(77);
  }
});

test('bodies fall until they rest on the floor, and harder hits report a greater force', () => {
  const heard: string[] = [];
  const world = new World(table, { gravity: 2000, walls: ['left', 'right', 'bottom'] });
  const [low, high] = [400, 100].map((y) => world.add(ball(300, y), { ...round, restitution: 0.3 })) as [Body, Body];
  const line = new Box().set({ width: 1000, height: 4, y: 450 });
  const sensor = world.add(line, { type: 'static', sensor: true });
  const forces: number[] = [];
  // `heard` is also the listener's owner. Hits on the floor arrive with `other` undefined and
  // count as forces.
  low.on<string>('hit', heard, (other: unknown, force: number) => {
    if (other === sensor) heard.push('line');
    else forces.push(force);
  });
  advance(5000);
  // The first bounce keeps 0.3 of the speed, so it rises about 14 of the 160 pixels fallen, too
  // little to reach the line again.
  expect(heard).toEqual(['line']);
  expect(forces[0]).toBeGreaterThan(forces.at(-1)! * 2);
  // The ball rests on the floor. It sinks in too little to be visible.
  expect(low.node.y).toBeCloseTo(560, -1);

  // A destroyed ball no longer blocks others.
  low.node.destroy();
  high.place(300, 100);
  advance(5000);
  // The ball and the sensor remain. Halving before rounding accepts 559 to 561.
  expect([world.bodies.length, Math.round(high.node.y / 2)]).toEqual([2, 280]);
  high.enabled = false;
  high.place(300, 100);
  advance(500);
  expect(high.node.y).toBe(100);
});

test('bodies of one group don’t collide, kinematic ones push others, and a body has the size of its node', () => {
  const world = new World(table, {});
  const [left, right] = [300, 600].map((x) => world.add(ball(x, 300), { ...round, damping: 0, group: 1 }));
  left!.velocity = { x: 300, y: 0 };
  const lift = world.add(ball(900, 300, 40), { type: 'kinematic' });
  lift.velocity = { x: -50, y: 0 };
  // The left ball travels 450 pixels to 750, straight through the right one. The lift's edge is
  // then at 805, still 15 pixels away from the ball.
  advance(1500);
  expect([left!.velocity.x, right!.node.x]).toEqual([300, 600]);
  // The lift is now so wide that it hits the ball, which turns back.
  lift.node.width = 200;
  advance(1000);
  expect(left!.velocity.x).toBeLessThan(-200);
  expect(lift.velocity.x).toBe(-50);
});
