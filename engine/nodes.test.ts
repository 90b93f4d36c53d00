/*
 * Tests the engine through its public classes: layout, drawing order, listeners, building from
 * trees, transitions, touches, scrolling and line breaks. Time moves when a test calls `advance`,
 * so timers, tweens and pauses between taps are exact. The touch tests share `root`, `pointer` and
 * `heard`, which `beforeEach` creates anew. They call the pointer with plain coordinates, the
 * nodes' listeners write into `heard`, and the test compares that log with the expected one.
 * Clearing the log empties the same array, because it is also the owner of the listeners.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { advance } from './clock';
import { Box, build, Button, Emitter, List, Node, Panel, register, stage, timers, tween, View } from './index';
import type { Controller, Transition, Tree } from './index';
import { Pointer } from './pointer';
import { wrapText } from './text';
import { tweenCount } from './tween';

const box = (props: Partial<Node> = {}) => new Box().set(props);

test('edge rules like `left` apply when they are set and when the parent or the node is resized', () => {
  const parent = box({ width: 400, height: 200 });
  // Each case holds the rules, then `x` for a parent width of 400 and of 800. With `right: 10`
  // that is 400 - 10 - 100 = 290. An anchor in the middle adds half the width, which gives 340.
  // Doubled by its scale, the last node covers 200, so centring puts it at (400 - 200) / 2 = 100.
  const cases = [
    [{ left: 10 }, 10, 10],
    [{ right: 10 }, 290, 690],
    [{ centerX: 5 }, 155, 355],
    [{ right: 10, anchorX: 0.5 }, 340, 740],
    // A mirrored node still touches the edge with its visible side.
    [{ left: 0, scaleX: -1 }, 100, 100],
    [{ centerX: 0, scaleX: 2 }, 100, 300],
  ] as const;
  const nodes = cases.map(([rules]) => box({ width: 100, height: 50, ...rules }));
  // Two opposite edges also determine the width: 400 - 20 - 30 = 350, and 750 once the parent is
  // 800 wide.
  const wide = box({ left: 20, right: 30, top: 5, height: 10 });
  parent.add(...nodes, wide);
  expect(nodes.map((node) => node.x)).toEqual(cases.map(([, x]) => x));
  expect([wide.x, wide.width, wide.y]).toEqual([20, 350, 5]);

  parent.width = 800;
  expect(nodes.map((node) => node.x)).toEqual(cases.map(([, , x]) => x));
  expect(wide.width).toBe(750);

  // The right edge stays where it was, so the node moves left: 800 - 10 - 200 = 590.
  nodes[1]!.width = 200;
  expect(nodes[1]!.x).toBe(590);
  // Setting a rule to `undefined` removes it. Only the centring is left then: (800 - 100) / 2 =
  // 350.
  nodes[0]!.set({ left: undefined, centerX: 0 });
  expect(nodes[0]!.x).toBe(350);
});

test('a box without a size fits its visible children, and its edge rules follow that size', () => {
  const parent = box({ width: 1000, height: 100 });
  const group = box({ centerX: 0 });
  const first = box({ width: 100, height: 40 });
  // The scale counts for the size of the group: this child ends at 150 + 50 * 2 = 250, so the
  // group is centred at (1000 - 250) / 2 = 375.
  const second = box({ x: 150, width: 50, height: 60, scaleX: 2 });
  parent.add(group.add(first, second));
  expect([group.width, group.height, group.x]).toEqual([250, 60, 375]);
  // Only the first child counts now, so the width is 100 and `x` is (1000 - 100) / 2 = 450.
  second.visible = false;
  expect([group.width, group.x]).toEqual([100, 450]);
  // The group is measured from its own origin, not from its leftmost child: 100 + 100 = 200. The
  // test lets time pass before it reads this size, while the change of `visible` above is read at
  // once.
  first.x = 100;
  advance(20);
  expect([group.width, group.x]).toEqual([200, 400]);
});

test('a screen is laid out when it is added to the stage, and a layout that never settles throws an error', () => {
  class Screen extends View {
    readonly tile = box({ width: 100, height: 10 });
    readonly widths: number[] = [];

    constructor() {
      super();
      // The listener is added before the first call of `lay`, so a resize that `lay` itself causes
      // would call it again.
      this.add(this.tile).on('resize', this, this.lay);
      this.lay();
    }

    lay(): void {
      this.widths.push(this.width);
      // Slightly wider than the screen. Without a stage the screen would grow endlessly.
      this.tile.width = this.width + 20;
    }
  }
  const screen = new Screen();
  // Only the constructor's own call has happened. Widening the tile doesn't lead to another layout
  // while the screen has no parent.
  expect(screen.widths).toHaveLength(1);
  stage.views.add(screen);
  // The stage gives the screen a fixed width, so the wider tile no longer changes it and a single
  // further layout is enough.
  expect(screen.widths.slice(1)).toEqual([stage.width]);
  screen.destroy();
  // In a plain box the screen fits its tile. Each layout makes the tile 20 wider, which resizes
  // the screen and asks for the next layout, until the engine gives up with an error.
  expect(() => box().add(new Screen())).toThrow('never settles');
});

test('`toStage`, `fromStage` and `stageBox` include anchor, rotation and scale', () => {
  const outer = box({ x: 100, y: 50, width: 200, height: 200, scaleX: 2, scaleY: 2 });
  const inner = box({ x: 50, y: 50, width: 20, height: 40, anchorX: 0.5, anchorY: 0.5, rotation: 90 });
  outer.add(inner);
  // The corner lies at (-10, -20) from the anchor. Turned by 90 degrees that is (20, -10), so it
  // is at (70, 40) in the outer box and at (100 + 140, 50 + 80) = (240, 130) on the stage.
  const corner = inner.toStage(0, 0);
  expect([corner.x, corner.y].map(Math.round)).toEqual([240, 130]);
  // The rotation swaps the sides and the outer scale doubles them, so 20 by 40 becomes 80 by 40.
  const { x, y, width, height } = inner.stageBox;
  expect([x, y, width, height].map(Math.round)).toEqual([160, 130, 80, 40]);
  const back = inner.fromStage(corner.x, corner.y);
  // Rounding a tiny negative number gives -0, which `toEqual` tells apart from 0. `closeTo`
  // accepts both.
  expect([back.x, back.y].map(Math.round)).toEqual([0, 0].map((zero) => expect.closeTo(zero)));
});

test('nodes are drawn by `zOrder`, then in the order of `children`, which stays unchanged', () => {
  const [a, b, c] = ['a', 'b', 'c'].map((name) => box({ name })) as [Node, Node, Node];
  const parent = box().add(a, b, c);
  const order = () => parent.drawn.map((node) => node.name).join('');
  a.zOrder = 5;
  expect(order()).toBe('bca');
  // Here `zOrder` is set before the node has a parent, and it must still count after `add`.
  expect(
    box()
      .add(box({ name: 'top', zOrder: 1 }), box())
      .drawn.at(-1)!.name,
  ).toBe('top');
  // With equal values, the order of `children` decides, so `a` comes before `b` although `b` was
  // raised later.
  b.zOrder = 5;
  expect(order()).toBe('cab');
  a.zOrder = b.zOrder = 0;
  expect(order()).toBe('abc');
  c.zOrder = -1;
  advance(20);
  expect(order()).toBe('cab');
  // The Pixi views keep the order a, b, c and carry their drawing rank as `zIndex`: `c` is drawn
  // first and has 1, `a` has 2 and `b` has 3.
  expect(parent.pixi.children.map((view) => view.zIndex)).toEqual([2, 3, 1]);
  expect(parent.children.map((node) => node.name).join('')).toBe('abc');
});

test('listeners run in the order in which they were added, and adding one again replaces it in place', () => {
  const emitter = new Emitter();
  const heard: unknown[] = [];
  const owner = { first: (...args: unknown[]) => heard.push(1, ...args), last: () => heard.push('last') };
  emitter.on('deal', owner, owner.first, 'old');
  emitter.on('deal', owner, owner.last);
  // Event, owner and function are the same as in the first call, so only the stored argument
  // changes and `first` still runs before `last`. Stored arguments are passed before those of
  // `emit`, hence 'new' and then 'now'.
  emitter.on('deal', owner, owner.first, 'new');
  // An ordinary function is needed here, because `this` has to be the owner, which is the `heard`
  // array. It also removes another listener while the event is still being sent. `last` has
  // already run by then, so it is missing only from the second round.
  emitter.once('deal', heard, function (this: unknown[]) {
    this.push('once');
    emitter.off('deal', owner, owner.last);
  });
  emitter.emit('deal', 'now');
  emitter.emit('deal', 'again');
  expect(heard).toEqual([1, 'new', 'now', 'last', 'once', 1, 'new', 'again']);
  // `emit` returns `false` when nobody listens.
  expect(emitter.offAll().emit('deal')).toBe(false);
});

test('`build` sets the owner’s fields and refuses unregistered classes, and `child` finds direct children', () => {
  class Stepper extends View {
    static override uiView: Tree = {
      type: 'View',
      props: { width: 30, height: 10 },
      child: [{ type: 'Box', props: { var: 'plus' } }],
    };
    /**
     * `declare` only states the type. A real field would be initialised after the base constructor
     * returns and could replace the node that was set there with `undefined`.
     */
    declare plus: Box;
  }
  // The class must be registered before `build` meets its name as a `type`.
  register('test.Stepper', Stepper);
  const owner = {} as { rows: Box; stepper: Stepper };
  const root = build(
    {
      type: 'Box',
      child: [
        { type: 'Box', props: { var: 'rows', name: 'rows' }, child: [{ type: 'Box', props: { name: 'deep' } }] },
        { type: 'test.Stepper', props: { var: 'stepper', x: 7 } },
      ],
    },
    owner,
  );
  expect(root.child('rows')).toBe(owner.rows);
  // The node named `deep` is a grandchild, and `child` doesn't search that far.
  expect(root.child('deep')).toBeUndefined();
  // A `var` inside the tree of a view belongs to that view, so `plus` is set on the stepper and
  // not on `owner`.
  expect(owner.stepper.plus).toBeInstanceOf(Box);
  expect([owner.stepper.x, owner.stepper.width]).toEqual([7, 30]);
  // The first two names exist on every ordinary object, so a plain lookup would find something for
  // them. They must fail like a name that was never registered.
  for (const type of ['constructor', '__proto__', 'game.Missing']) {
    expect(() => build({ type } as Tree)).toThrow(`"${type}"`);
  }
});

test('a controller’s pages set properties and restore them, and a transition ends with its last values', () => {
  // Inside this test, this class hides the imported `Panel`.
  class Panel extends View {
    static override uiView: Tree = {
      type: 'View',
      pages: { status: { lost: { alpha: 0.5 } } },
      child: [
        {
          type: 'Box',
          props: { var: 'face', x: 10, y: 5 },
          pages: { status: { 0: { visible: false }, won: { x: 50, zOrder: 3 } }, stars: { 3: { y: 90 } } },
          moves: {
            open: [
              { at: 0, scale: 0, alpha: 0 },
              { at: 100, visible: true, alpha: 1 },
              { at: 200, scale: 1, ease: 'backOut' },
            ],
          },
        },
      ],
    };
    declare face: Box;
    declare status: Controller;
    declare stars: Controller;
    declare open: Transition;
  }
  const panel = new Panel();
  const { face, status, stars, open } = panel;
  const look = () => [face.visible, face.x, face.y, face.zOrder, panel.alpha];
  // The controller starts on page 0, which hides the face. The other values are those from
  // `props`.
  expect(look()).toEqual([false, 10, 5, 0, 1]);
  status.page = 'won';
  // The two controllers are independent: `stars` sets only `y`, while `won` sets `x` and `zOrder`.
  stars.page = 3;
  expect(look()).toEqual([true, 50, 90, 3, 1]);
  // This page has no entry for the face, so `x` and `zOrder` return to 10 and 0. `y` stays at 90,
  // because `stars` is still on page 3. The entry of the view itself sets its `alpha`.
  status.page = 'lost';
  expect(look()).toEqual([true, 10, 90, 0, 0.5]);

  const ends: string[] = [];
  status.page = 0;
  // This callback must not be called, because the transition is played again before it has ended.
  open.play(() => ends.push('never'));
  advance(50, 50);
  // After 50 ms, `alpha` is half way to its key at 100. `scale` has done a quarter of its way to
  // 200, where `backOut` already gives about 0.82. `visible` can't be blended, so it waits for its
  // key at 100.
  expect([face.scale, face.alpha, face.visible]).toEqual([expect.closeTo(0.81, 1), expect.closeTo(0.5), false]);
  open.play(() => ends.push('open'));
  advance(199, 1);
  expect([face.visible, ends]).toEqual([true, []]);
  advance(1);
  expect([face.scale, ends]).toEqual([1, ['open']]);
  open.play(() => ends.push('gone'));
  // Destroying the view stops the running transition without calling its callback, and no tween is
  // left.
  panel.destroy();
  advance(500);
  expect([ends, tweenCount()]).toEqual([['open'], 0]);
});

test('a destroyed screen leaves no timer, tween or listener, and can still be changed without an error', () => {
  // The numbers are compared with those from before, so the test doesn't depend on what else is
  // running.
  const before = [timers.count, tweenCount(), stage.listenerCount];
  const view = new View();
  const child = box({ width: 10, height: 10 });
  stage.views.add(view.add(child));
  expect([view.width, view.height]).toEqual([stage.width, stage.height]);
  timers.loop(10, child, vi.fn());
  tween(child, { x: 5 }, 100);
  stage.on('move', child, vi.fn());
  view.destroy();
  expect([timers.count, tweenCount(), stage.listenerCount]).toEqual(before);
  // Late callbacks may still touch a destroyed node, so setting its properties must not throw.
  child.set({ x: 3, visible: false, width: 4 });
  expect(child.onStage).toBe(false);
});

let root: Node;
let pointer: Pointer;
let heard: string[];
/**
 * Adds one listener for each event, which logs the name of the node and the event, such as 'inner
 * press'. It returns the node, so that the call can be nested in `add`.
 */
const listen = (node: Node, ...events: ('press' | 'release' | 'click' | 'move' | 'out')[]) => {
  for (const event of events) node.on(event, heard, () => heard.push(`${node.name} ${event}`));
  return node;
};
const all = ['press', 'release', 'click', 'move', 'out'] as const;

// The root lets touches through where it has no children, so it never takes a touch from the nodes
// under test. `everything` receives what has bubbled past the root, logged as 'stage press' and so
// on.
beforeEach(() => {
  const everything = new Emitter();
  heard = [];
  root = box({ width: 1000, height: 1000, mouseThrough: true });
  pointer = new Pointer(root, everything);
  for (const event of ['press', 'release', 'click'] as const)
    everything.on(event, heard, () => heard.push(`stage ${event}`));
});

/**
 * Gives the clicked nodes of a single tap, such as 'button click', or an empty string if no node
 * was clicked. The pause keeps successive taps apart.
 */
const tap = (x: number, y: number) => {
  heard.length = 0;
  advance(500);
  pointer.press(1, x, y);
  pointer.release(1, x, y);
  return heard.filter((event) => event.endsWith('click') && !event.startsWith('stage')).join();
};

test('`release` and then `click` bubble from the touched node to the stage, unless a listener stops them', () => {
  const inner = listen(box({ name: 'inner', width: 50, height: 50 }), ...all);
  root.add(listen(box({ name: 'outer', width: 100, height: 100 }), 'release', 'click').add(inner));
  tap(10, 10);
  expect(heard.join()).toBe(
    'inner press,stage press,inner release,outer release,stage release,inner click,outer click,stage click',
  );
  // This is a second listener next to the logging one, so the click of `inner` is still logged,
  // but `outer` no longer hears it.
  inner.on('click', inner, (touch) => touch.stop());
  expect(tap(10, 10)).toBe('inner click');
});

test('each press gets a release, even if the finger slides off, is cancelled or presses again', () => {
  root.add(listen(box({ name: 'bead', width: 100, height: 100 }), ...all));
  // Finger 1 slides off, finger 2 is cancelled, and finger 3 presses twice without a release
  // between. The second press therefore has to release the first, and `releaseAll` ends the last
  // one: four presses, four releases and no click.
  pointer.press(1, 50, 50);
  pointer.press(2, 60, 60);
  pointer.move(1, 300, 300);
  pointer.release(1, 300, 300);
  pointer.release(2, 60, 60, true);
  pointer.press(3, 50, 50);
  pointer.press(3, 50, 50);
  pointer.releaseAll();
  const count = (event: string) => heard.filter((one) => one === `bead ${event}`).length;
  expect([count('press'), count('release'), count('out'), count('click')]).toEqual([4, 4, 1, 0]);
  expect(pointer.touches).toEqual([]);
});

test('a second finger can’t click a button after the first one has closed its dialog', () => {
  const dialog = box({ width: 300, height: 100 });
  const back = listen(box({ name: 'back', width: 100, height: 100 }), 'click');
  const start = listen(box({ name: 'start', x: 200, width: 100, height: 100 }), 'release', 'click');
  root.add(dialog.add(back, start));
  const pressBoth = () => {
    heard.length = 0;
    pointer.press(1, 50, 50);
    pointer.press(2, 250, 50);
    pointer.release(1, 50, 50);
    pointer.release(2, 250, 50);
    return heard.filter((event) => !event.startsWith('stage')).join();
  };
  // Finger 2 still rests on `start` when the dialog disappears. `start` gets its release, so it
  // can't stay pressed, but no click.
  back.on('click', back, () => (dialog.visible = false));
  expect(pressBoth()).toBe('back click,start release');
  dialog.visible = true;
  back.on('click', back, () => dialog.remove());
  expect(pressBoth()).toBe('back click,start release');
});

test('a button isn’t clicked if it was disabled, hidden or covered while it was pressed', () => {
  const screen = box({ width: 300, height: 300 });
  const ok = new Button().set({ width: 100, height: 100 });
  listen(ok, 'click');
  const cover = box({ width: 300, height: 300, mouseEnabled: true });
  root.add(screen.add(ok));
  // Presses the button, makes the changes 100 ms apart while the finger is down, then releases it
  // and counts the clicks.
  const clicks = (...changes: (() => void)[]) => {
    heard.length = 0;
    advance(500);
    pointer.press(1, 50, 50);
    for (const change of changes) {
      advance(100);
      change();
    }
    pointer.release(1, 50, 50);
    // The button has no name, so its log entry begins with the space.
    return heard.filter((event) => event === ' click').length;
  };
  const grey = (disabled: boolean) => () => void (ok.disabled = disabled);
  const show = (visible: boolean) => () => void (screen.visible = visible);
  const close = (mouseEnabled: boolean) => () => void (screen.mouseEnabled = mouseEnabled);
  // The first call leaves the button disabled, so it is enabled again before the second. That one
  // shows that enabling it before the release doesn't bring the click back.
  expect([clicks(grey(true)), (grey(false)(), clicks(grey(true), grey(false)))]).toEqual([0, 0]);
  expect([clicks(close(false)), (close(true)(), clicks(close(false), close(true)))]).toEqual([0, 0]);
  expect(clicks(show(false), show(true))).toBe(0);
  // The last call changes nothing and must click, which proves that the button still works after
  // all these cases.
  expect([clicks(() => root.add(cover)), (cover.remove(), clicks())]).toEqual([0, 1]);
});

test('quick and inexact taps count as clicks', () => {
  const keys = ['1', '2', 'ok'].map((name, i) => listen(box({ name, x: i * 200, width: 100, height: 100 }), 'click'));
  const [one, , ok] = keys as [Node, Node, Node];
  const fish = listen(box({ name: 'fish', y: 300, width: 100, height: 100 }), 'click');
  const other = listen(box({ name: 'other', x: 300, y: 300, width: 100, height: 100 }), 'click');
  root.add(...keys, fish, other);
  const clicked = (play: () => void) => {
    heard.length = 0;
    advance(500);
    play();
    return heard.filter((event) => /^(?!stage).*click/.test(event)).map((event) => event.split(' ')[0]);
  };
  const press = (id: number, x: number, y = 50) => (pointer.press(id, x, y), advance(30));
  const release = (id: number, x: number, y = 50) => (pointer.release(id, x, y), advance(30));
  // Two different fingers tap the same key shortly after each other, and both taps must count.
  const twice = () => [1, 2].forEach((id) => (press(id, 50), release(id, 50)));
  expect(clicked(twice)).toEqual(['1', '1']);
  // The finger slips slightly, out of the button.
  expect(clicked(() => (press(1, 90), pointer.move(1, 115, 60), release(1, 115, 60)))).toEqual(['1']);
  // Typing with two thumbs: each key is pressed before the last one is released.
  const thumbs = () => (press(1, 50), press(2, 250), release(1, 50), press(1, 450), release(2, 250), release(1, 450));
  // Finger 1 types the first and the third key, while finger 2 holds the second one in between.
  // The clicks come in the order of the releases.
  expect(clicked(thumbs)).toEqual(['1', '2', 'ok']);
  // All taps within one frame, as on a slow phone. OK disables the first key and enables it again before its next
  // press.
  ok.on('click', ok, () => one.set({ mouseEnabled: false }).set({ mouseEnabled: true }));
  // No time passes between these taps, so nothing that is only updated with the next frame may
  // decide about them.
  const atOnce = () => [450, 50, 450].forEach((x) => (pointer.press(1, x, 50), pointer.release(1, x, 50)));
  expect(clicked(atOnce)).toEqual(['ok', '1', 'ok']);
  // The pressed fish swims away, and another one moves into its place before the release.
  const swim = () => (press(1, 50, 350), (fish.x = 150), (other.x = 0), release(1, 50, 350));
  // The click belongs to the node that was pressed, even though `other` is now under the finger.
  expect(clicked(swim)).toEqual(['fish']);
});

test('a tap on a new question counts by the time when the finger went down, not when a busy page handles it', () => {
  const choice = listen(box({ width: 100, height: 100 }), 'press');
  root.add(choice);
  // `renew` starts a waiting time for the node, and `delay` says how long ago the finger went
  // down. 500 - 200 = 300 ms is too early, while 700 - 200 = 500 ms is enough.
  const isHeard = (ms: number, delay: number) => {
    choice.renew();
    advance(ms);
    heard.length = 0;
    pointer.press(1, 50, 50, undefined, delay);
    pointer.release(1, 50, 50);
    // The log is read a second later, so a press that arrives late would be noticed too.
    advance(1000);
    return heard.length > 0;
  };
  expect([isHeard(500, 0), isHeard(500, 200), isHeard(700, 200)]).toEqual([true, false, true]);
});

test('a touch reaches the topmost node that has listeners or blocks touches', () => {
  const game = listen(box({ name: 'game', width: 1000, height: 1000 }), 'click');
  const button = listen(box({ name: 'button', x: 100, y: 100, width: 100, height: 100 }), 'click');
  const screen = box({ width: 800, height: 800 }).add(button);
  root.add(game, screen);
  expect(tap(150, 150)).toBe('button click');
  // A screen with buttons blocks all touches for the nodes below, unless `mouseThrough` is set.
  expect(tap(500, 500)).toBe('');
  screen.mouseThrough = true;
  expect(tap(500, 500)).toBe('game click');
  // A node without listeners doesn't block touches, unless `mouseEnabled` is `true`.
  const cover = box({ width: 300, height: 300 });
  root.add(cover);
  // The cover lies on top but has no listeners, so the touch goes through it to the button.
  expect(tap(150, 150)).toBe('button click');
  cover.mouseEnabled = true;
  expect(tap(150, 150)).toBe('');
  cover.mouseEnabled = false;
  button.mouseEnabled = false;
  // With the button switched off and the screen letting touches through, the game below gets the
  // tap.
  expect(tap(150, 150)).toBe('game click');
  // A small node can have a touch area that is larger than its picture.
  button.set({ mouseEnabled: true, hitScale: 1.6 });
  // The touch area grows around the middle of the button: 100 * 1.6 = 160 wide, from 70 to 230. So
  // 75 hits it and 65 doesn't.
  expect(tap(75, 150)).toBe('button click');
  expect(tap(65, 150)).toBe('game click');
});

test('dragging scrolls a panel, and a tap clicks one of its rows', () => {
  const panel = new Panel().set({ width: 200, height: 200 });
  const rows = Array.from({ length: 10 }, (_, i) =>
    listen(box({ name: `${i}`, y: i * 100, width: 200, height: 100 }), ...all),
  );
  root.add(panel.add(...rows));
  expect(tap(100, 150)).toBe('1 click');
  pointer.press(1, 100, 150);
  for (let y = 140; y >= 20; y -= 10) {
    advance(16);
    pointer.move(1, 100, y);
  }
  // The finger moves by 130, but the start of a drag may be used up before scrolling begins, so
  // the test only asks for more than 90.
  expect(panel.offset).toBeGreaterThan(90);
  heard.length = 0;
  advance(200);
  pointer.release(1, 100, 20);
  advance(1000);
  // The log was cleared after the drag. The row hears neither a release nor a click now, because
  // the panel has taken over the touch.
  expect(heard.join()).toBe('stage release');
  // Finds the row under y = 150. With an offset of 120, for example, (120 + 150) / 100 gives row
  // 2.
  const shown = Math.floor((panel.offset + 150) / 100);
  expect(tap(100, 150)).toBe(`${shown} click`);
  // There is a row at this height, but it lies outside the 200 visible pixels, so it can't be
  // touched.
  expect(tap(100, 250)).toBe('');

  // The content returns when it was pulled beyond its end.
  pointer.press(1, 100, 10);
  pointer.move(1, 100, 100);
  pointer.move(1, 100, 600);
  expect(panel.offset).toBeLessThan(0);
  // `pull` limits how far the content follows the finger beyond its end.
  expect(panel.offset).toBeGreaterThanOrEqual(-panel.pull);
  pointer.release(1, 100, 600);
  advance(1000);
  expect(panel.offset).toBe(0);
});

test('a panel doesn’t scroll if one of its children takes the touch', () => {
  const panel = new Panel().set({ width: 200, height: 200 });
  const ware = box({ width: 200, height: 400 });
  // Taking the touch on press keeps it from the panel, so the moves reach `ware` and the offset
  // stays 0.
  ware.on('press', ware, (touch) => touch.take(ware));
  ware.on('move', ware, (touch) => (ware.data.at = touch.y));
  root.add(panel.add(ware));
  pointer.press(1, 100, 150);
  pointer.move(1, 100, 50);
  pointer.release(1, 100, 50);
  expect([panel.offset, ware.data.at]).toEqual([0, 50]);
});

test('a panel can be scrolled while another finger rests on it, which then clicks nothing', () => {
  const panel = new Panel().set({ width: 200, height: 200 });
  root.add(panel.add(listen(box({ width: 200, height: 900 }), 'click')));
  advance(500);
  // Moves a finger up by 140 and returns how far the panel has scrolled. The finger stays down, so
  // the caller has to release it.
  const swipe = (id: number) => {
    const from = panel.offset;
    pointer.press(id, 100, 190);
    for (let y = 190; y >= 50; y -= 10) pointer.move(id, 100, y);
    return panel.offset - from;
  };
  pointer.press(1, 20, 20);
  expect(swipe(2)).toBeGreaterThan(90);
  // A finger that comes later doesn't stop it.
  pointer.press(3, 20, 20);
  pointer.move(2, 100, 20);
  expect(panel.offset).toBeGreaterThan(120);
  // Finger 3 is still down, so the next swipe again happens beside a resting finger.
  for (const id of [2, 1]) pointer.release(id, 20, 20);
  expect(swipe(4)).toBeGreaterThan(90);
  for (const id of [3, 4]) pointer.release(id, 20, 20);
  expect(heard.filter((event) => event.endsWith('click'))).toEqual([]);
});

test('a panel in a panel can be scrolled one way, then the other', () => {
  const outer = new Panel().set({ width: 200, height: 200, scroll: 'x' });
  const inner = new Panel().set({ width: 400, height: 200 });
  root.add(outer.add(inner.add(box({ width: 400, height: 400 }))));
  // The first move covers half the way and decides which panel takes the touch. Only the second
  // one scrolls, so a swipe of 100 changes an offset by 50.
  const swipe = (id: number, x: number, y: number) => {
    advance(500);
    pointer.press(id, 150, 150);
    pointer.move(id, (150 + x) / 2, (150 + y) / 2);
    pointer.move(id, x, y);
    advance(200);
    pointer.release(id, x, y);
    return [outer.offset, inner.offset];
  };
  expect([swipe(1, 150, 50), swipe(2, 50, 150), swipe(3, 150, 50)]).toEqual([
    [0, 50],
    [50, 50],
    [50, 100],
  ]);
});

test('a list has cells only for its visible rows, also after scrolling', () => {
  const list = new List().set({
    width: 200,
    height: 300,
    gap: 10,
    render: { type: 'Box', props: { width: 200, height: 50 } },
  });
  list.renderItem = (cell, index) => (cell.name = list.data[index]);
  list.data = Array.from({ length: 100 }, (_, i) => `row ${i}`);
  root.add(list);
  // The names are sorted, because the order of the cells among the children doesn't matter.
  const names = () => list.children.map((cell) => cell.name).sort();
  // A row and its gap take 60, so five rows start within 300, and row 5 would start exactly at the
  // lower edge.
  expect(names()).toEqual(['row 0', 'row 1', 'row 2', 'row 3', 'row 4']);
  // The target is limited to the end: 100 * 60 - 10 - 300 = 5690. Row 94 ends exactly there, so
  // row 95 is the first visible one.
  list.scrollTo(1e6);
  advance(500);
  expect(names()).toEqual(['row 95', 'row 96', 'row 97', 'row 98', 'row 99']);
  pointer.press(1, 100, 299);
  pointer.release(1, 100, 299);
  expect(list.selected).toBe(99);
  list.data = ['only'];
  // The single row fits into the list, so the old offset has to return to 0.
  expect([names(), list.offset]).toEqual([['only'], 0]);
  list.render = { type: 'Box', child: [{ type: 'Box', props: { name: 'flag', width: 9, height: 9 } }] };
  list.renderItem = undefined;
  // Without `renderItem`, each key names a child of the cell and its value holds the properties to
  // set. Keys without such a child, like `missing` and `id`, are ignored.
  list.data = [{ flag: { x: 5 }, missing: {}, id: 7 }];
  expect(list.cellOf(0)!.child('flag')!.x).toBe(5);
});

test('lines break between Chinese characters and between Latin words, but not before closing punctuation', () => {
  // Measures Chinese characters and full-width signs as 2 and others as 1, so the room in each
  // case is counted in these units.
  const wide = (line: string) => [...line].reduce((sum, sign) => sum + (/[⺀-￯]/.test(sign) ? 2 : 1), 0);
  // In the first case four characters fill the 8 units, but the comma can't start a line, so the
  // character before it moves down too. In the second, two more characters would fit after the
  // comma (15 of 16), yet the break comes after the punctuation. A word longer than the room is
  // split, a narrow no-break space holds a number together, and a minus stays with its number.
  const cases = [
    ['再想一想，好吗？', 8, ['再想一', '想，好', '吗？']],
    ['答对了3题，再想一想！', 16, ['答对了3题，', '再想一想！']],
    ['Repeat the mistakes', 10, ['Repeat the', 'mistakes']],
    ['Повторить', 5, ['Повто', 'рить']],
    ['一\n\n二', 8, ['一', '', '二']],
    ['12\u202f345 + 67', 9, ['12\u202f345 +', '67']],
    ['67 + 12\u202f345', 9, ['67 +', '12\u202f345']],
    ['精灵 -100', 6, ['精灵', '-100']],
  ] as const;
  for (const [text, room, lines] of cases) expect(wrapText(text, room, wide)).toEqual(lines);
});
