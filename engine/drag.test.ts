/*
 * Drives the drag code through simulated fingers on a headless screen and checks where the pieces
 * end up, plus one test of points along a path. Nearly all tests share one board, built by `open`,
 * whose options go to the drag of both pieces. Fingers move in stage coordinates while results are
 * read in the frame's own, so each stage pixel counts double. Flights, the edge timer and the
 * press effect need time, so a test runs the clock before it reads their result.
 */
import { expect, test } from 'vitest';
import { openScreen } from '../tests/headless';
import { Box, Drag, Path, View, type DragOptions, type Node } from './index';

const box = (name: string, x: number, y: number, size = 100) =>
  new Box().set({ name, x, y, width: size, height: size, mouseEnabled: true });

/** Two pieces and two slots in a frame with scale 0.5. */
const open = (options: DragOptions = {}) =>
  openScreen(() => {
    // A frame position p lies on the stage at 200 + p.x / 2 and 100 + p.y / 2, so a piece of 100
    // covers 50 stage pixels.
    const frame = new Box().set({ x: 200, y: 100, width: 2000, height: 1600, scale: 0.5, mouseThrough: true });
    const slots = [box('slot1', 1000, 200, 140), box('slot2', 1000, 600, 140)];
    const pieces = [box('piece1', 0, 0), box('piece2', 0, 400)];
    // `options` is spread last, so a test can replace `onto` too.
    for (const piece of pieces) new Drag(piece, { onto: () => slots, ...options });
    return new View().add(frame.add(...slots, ...pieces));
  });

const at = (node: Node) => [Math.round(node.x), Math.round(node.y)];

test('two fingers can drag two pieces: one snaps into its slot, the other returns to its start', async () => {
  const game = await open();
  // The slots were added before the pieces, so the first two children are skipped.
  const [, , one, two] = game.screen.children[0]!.children as [Node, Node, Node, Node];
  await game.look('piece1');
  const [first, second] = [game.press('piece1'), game.press('piece2')];
  // Not exactly over the slot.
  await first.move({ x: 740, y: 250 });
  // From the piece's middle at (225, 325) this is (275, -75) on the stage, so (550, -150) in the
  // frame: the piece goes from (0, 400) to (550, 250), over no slot.
  await second.move({ x: 500, y: 250 });
  // Each press raises a shared counter that is added to `zOrder` as a small fraction, so the later
  // press wins.
  expect(two.zOrder).toBeGreaterThan(one.zOrder);
  await first.release();
  await game.run(300);
  // The slot is 140 wide and the piece 100, so centring adds 20 to the slot's corner (1000, 200).
  expect([at(one), at(two)]).toEqual([
    [1020, 220],
    [550, 250],
  ]);
  // Without `drop`, a release over no target sends the piece home, which takes 300 ms.
  await second.release();
  await game.run(300);
  expect(at(two)).toEqual([0, 400]);
});

test('joined pieces follow one finger at a time', async () => {
  const joined: Node[] = [];
  const game = await open({ group: () => joined, drop: () => {} });
  const [, , one, two] = game.screen.children[0]!.children as [Node, Node, Node, Node];
  // `group` is called anew at each press and move, so filling the array after `open` is enough.
  joined.push(one, two);
  await game.look('piece1');
  const [first, second] = [game.press('piece1'), game.press('piece2')];
  await first.move({ x: 325, y: 125 });
  const before = at(two);
  // The first finger still holds the group, so this move only updates the second finger's last
  // position.
  await second.move({ x: 425, y: 325 });
  expect(at(two)).toEqual(before);
  await first.release();
  // Counts from (425, 325), not from the press: 20 stage pixels are 40 in the frame, without a
  // jump.
  await second.move({ x: 445, y: 325 });
  expect(at(two)).toEqual([before[0]! + 40, before[1]]);
});

test('the game decides where a dropped piece goes, a tap isn’t a drag, and a second finger rotates the piece', async () => {
  const dropped: (string | undefined)[] = [];
  const game = await open({
    // Gives `false` for slot2, which sends the piece home, and `undefined` otherwise, which leaves
    // it where it was dropped.
    drop: (slot) => (dropped.push(slot?.name), slot?.name !== 'slot2' && undefined),
    turn: 45,
  });
  const piece = game.screen.children[0]!.children[2]!;
  let taps = 0;
  piece.on('click', game, () => taps++);
  await game.look('piece1');
  const start = game.place('piece1');
  const finger = game.press('piece1');
  await finger.move({ x: start.x + 10, y: start.y });
  await finger.release();
  await game.drag('piece1', { x: 400, y: 900 });
  // The tap never became a drag, so `drop` ran once only. The drag covered (175, 775) on the
  // stage, which is (350, 1550) in the frame.
  expect([taps, dropped, at(piece)]).toEqual([1, [undefined], [350, 1550]]);
  await game.drag('piece1', 'slot2');
  await game.run(300);
  // Home is where this drag picked the piece up, not its first place.
  expect([dropped.at(-1), at(piece)]).toEqual(['slot2', [350, 1550]]);

  const { x, y } = game.place('piece1');
  const holding = game.press({ x: x - 10, y });
  const turning = game.press({ x: x + 10, y });
  await turning.move({ x: x + 30, y: y + 50 });
  // The line between the fingers was level at the press. Now it spans (40, 50), and atan2(50, 40)
  // is about 51 degrees.
  expect(Math.round(piece.rotation)).toBe(51);
  await turning.release();
  await holding.release();
  await game.run(200);
  // 51 / 45 rounds to 1, so the piece settles at one step of 45 degrees.
  expect(piece.rotation).toBe(45);
});

test('on a small phone, a tap may slip by some pixels', async () => {
  const game = await open();
  const piece = game.screen.children[0]!.children[2]!;
  let taps = 0;
  // With a click listener the drag compares the distance with `leastDrag()` instead of `SLIP`.
  piece.on('click', game, () => taps++);
  await game.turn(800, 360);
  await game.look('piece1');
  const { x, y } = game.place('piece1');
  const finger = await game.press('piece1').move({ x: x + 7, y });
  await finger.release();
  expect([taps, at(piece)]).toEqual([1, [0, 0]]);
});

test('a press can’t become a drag after its board was disabled, even if the board is enabled again', async () => {
  const lifted: string[] = [];
  const game = await open({ lift: () => lifted.push('piece') });
  const frame = game.screen.children[0]!;
  await game.look('piece1');
  const finger = game.press('piece1');
  frame.mouseEnabled = false;
  // The drag checks `mouseEnabled` up through the parents on this move and lets go of the finger,
  // so the next move is ignored.
  await finger.move({ x: 500, y: 400 });
  frame.mouseEnabled = undefined;
  await finger.move({ x: 600, y: 500 });
  await finger.release();
  expect([lifted, at(frame.children[2]!)]).toEqual([[], [0, 0]]);
  await game.drag('piece1', 'slot1');
  expect(lifted).toEqual(['piece']);
});

test('a piece that is held at the edge of the screen for a while is dropped', async () => {
  const game = await open({ edge: { share: 0.5, ms: 250 } });
  const piece = game.screen.children[0]!.children[2]!;
  await game.look('piece1');
  // The piece is 50 wide on the stage, so its middle counts as at the edge within 25 pixels. This
  // starts the 250 ms timer, and the next move clears it.
  const finger = await game.press('piece1').move({ x: 5, y: 600 });
  await finger.move({ x: 300, y: 600 });
  await game.run(400);
  expect(at(piece)).not.toEqual([0, 0]);
  await finger.move({ x: 5, y: 600 });
  // Covers the 250 ms wait and the 300 ms flight home.
  await game.run(600);
  expect(at(piece)).toEqual([0, 0]);
  // The timer's release has already ended the drag, so the finger no longer moves the piece.
  await finger.move({ x: 900, y: 600 });
  expect(at(piece)).toEqual([0, 0]);
});

test('equal steps along a path are equally far apart, with sharp and with round corners', () => {
  const corners = [0, 100, 100, 0].map((x, i) => ({ x, y: i < 2 ? 0 : 100 }));
  const square = new Path(corners, { closed: true });
  expect(square.length).toBe(400);
  expect(square.at(150)).toEqual({ x: 100, y: 50, angle: 90 });
  // Three sides take 300, and the other 75 lead up the left side from (0, 100).
  expect(square.at(375)).toEqual({ x: 0, y: 25, angle: -90 });
  const round = new Path(corners, { closed: true, round: true });
  expect(round.length).toBeGreaterThan(400);
  const steps = Array.from({ length: 20 }, (_, i) => round.at((round.length * i) / 20));
  // `slice(1)` shifts the index, so `steps[i]` is the point before this one. A chord is slightly
  // shorter than its arc, hence the tolerance of half a pixel.
  for (const [i, { x, y }] of steps.slice(1).entries())
    expect(Math.hypot(x - steps[i]!.x, y - steps[i]!.y)).toBeCloseTo(round.length / 20, 0);
});

test('a pressed piece is drawn larger, but its `scale` and place stay the same', async () => {
  const game = await open();
  const piece = game.screen.children[0]!.children[2]!;
  // Reads the scale from the Pixi transform, since `piece.scale` doesn't show the press effect.
  const drawn = () => {
    piece.pixi.updateLocalTransform();
    return piece.pixi.localTransform.a;
  };
  await game.look('piece1');
  const place = game.place('piece1');
  const finger = game.press('piece1');
  await game.run(100);
  expect([drawn(), piece.scale, game.place('piece1')]).toEqual([1.08, 1, place]);
  await finger.release();
  await game.run(300);
  expect(drawn()).toBe(1);
  // A tap can also be shorter than a frame.
  await game.press('piece1').release();
  await game.run(300);
  // Growing and shrinking began without a frame between them, and the piece must still not stay
  // enlarged.
  expect(drawn()).toBe(1);
});
