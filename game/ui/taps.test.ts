import { expect, test } from 'vitest';
import { openScreen } from '../../tests/headless';
import { Box, timers, View, type Node } from '../../engine';
import { Tile } from './buttons';

/** Two steps of a round in the same place. A tap on "first" shows the second. */
class Steps extends View {
  taps: string[] = [];
  readonly first: Node;
  readonly second: Node;

  constructor(make: () => Node, after: (screen: Steps) => void) {
    super();
    const [first, second] = ['first', 'second'].map((name) => {
      const spot = make();
      spot.set({ name, x: 500, y: 500, width: 300, height: 150 });
      return spot.on('click', this, () => this.taps.push(name));
    }) as [Node, Node];
    this.first = first;
    this.second = second;
    second.visible = false;
    this.add(second, first);
    first.on('click', first, () => after(this));
  }

  next(): void {
    this.first.visible = false;
    this.second.visible = true;
  }
}
const box = () => new Box();
const tile = () => new Tile({ words: '买好了' });

test.each([
  ['a button that replaces the tapped one', tile, (screen: Steps) => screen.next()],
  ['a button that appears just before the tap', tile, (screen: Steps) => timers.once(300, screen, screen.next)],
  ['an answer that replaces the tapped node', box, (screen: Steps) => screen.next()],
])('the second tap of a double tap doesn’t hit a new node: %s', async (_, make, after) => {
  const game = await openScreen(() => new Steps(make, after));
  await game.tapTwice('first', 350);
  expect(game.screen.taps).toEqual(['first']);
  await game.run(500);
  await game.tapTwice('second', 100);
  expect(game.screen.taps).toEqual(['first', 'second', 'second']);
});

test('a new screen ignores touches at first, but a node that appears beside a tap reacts immediately', async () => {
  const game = await openScreen(() => new Steps(box, ({ second }) => second.set({ visible: true, x: 900 })));
  expect(() => game.press('first')).toThrow('only just come');
  await game.look('first');
  await game.press('first').release();
  await game.run(50);
  await game.press('second').release();
  expect(game.screen.taps).toEqual(['first', 'second']);
});

test('a node that has been visible for a while reacts to taps in every frame', async () => {
  const game = await openScreen(() => new Steps(tile, () => {}));
  await game.run(500);
  for (let i = 0; i < 400; i++) {
    await game.run(7);
    await game.press('first').release();
  }
  expect(game.screen.taps).toHaveLength(400);
});
