import {
  animate,
  Box,
  call,
  Drag,
  Image,
  randomInt,
  repeat,
  shuffle,
  to,
  together,
  wait,
  type Node,
  type Point,
} from '../../../engine';
import { shake } from '../../ui';
import { Bin } from './bin';
import { SortRound, TEACH } from './sort-round';
import { kindOf } from './things';

const MIDDLE = 960;
/** Scale of things in the cart and on the crane. The table is fuller, so things there are smaller. */
const LARGE = 1.25;
/** Milliseconds in which the crane returns. */
const BACK = 300;

/** Lets the pupil drag a thing into a bin. If it is dropped elsewhere, it flies back. */
function carry(thing: Node, bins: readonly Bin[], drop: (bin: Bin) => boolean, home?: () => Point): Drag {
  let below: Bin | undefined;
  return new Drag(thing, {
    home,
    onto: () => bins,
    over(target) {
      below?.open(false);
      below = target as Bin | undefined;
      below?.open();
    },
    drop: (target) => (target && drop(target as Bin) ? undefined : false),
  });
}

/** Levels in the park: the sprite's cart brings one thing after another. */
export class Park extends SortRound {
  private readonly cart = new Image();
  private readonly sprite = new Image();
  private cargo?: Image;
  private drag?: Drag;
  /** Height at which the wheels roll. */
  private road = 0;

  protected override firstDrag() {
    const bin = this.bins.find(({ kind }) => kind === kindOf(this.sorting.left[0]!))!;
    return [this.cargo!, bin];
  }

  protected open(): void {
    this.sprite.set({ name: 'sprite', anchorX: 0.5, anchorY: 1, mouseEnabled: false });
    this.cart.set({ name: 'cart', skin: 'garbage/cart', anchorX: 0.5, anchorY: 1, mouseEnabled: false });
    this.field.add(this.sprite, this.cart, ...this.bins);
    this.bring();
  }

  protected arrange(height: number): void {
    this.road = height - 430;
    this.rowOfBins(height, 1.02, 420);
    for (const part of [this.sprite, this.cart]) part.y = this.road;
    if (this.cargo && !this.drag?.held) this.cargo.y = this.road - 165;
  }

  private bring(): void {
    const { sprite, cart, road } = this;
    const [id] = this.sorting.left;
    if (!id) return void (sprite.skin = 'garbage/sprite-cheer');
    const thing = this.thing(id).set({ scale: LARGE, x: -40, y: road - 165 });
    this.cargo = thing;
    this.field.insert(thing, this.field.children.indexOf(cart));
    sprite.x = -280;
    cart.x = -60;
    const roll = (node: Image, x: number) => to(node, { x }, 600, 'sineOut');
    const place = () => ({ x: MIDDLE + 50, y: this.road - 165 });
    animate(cart, together(roll(sprite, MIDDLE - 190), roll(cart, MIDDLE + 30), roll(thing, place().x)));
    const pose = (skin: Image['skin']) => call(() => (sprite.skin = skin));
    animate(
      sprite,
      ...[1, 2, 3].flatMap(() => [pose('garbage/sprite-step'), wait(100), pose('garbage/sprite-walk'), wait(100)]),
    );
    this.drag = carry(thing, this.bins, (bin) => this.sort(id, thing, bin), place);
  }

  private sort(id: string, thing: Image, bin: Bin): boolean {
    if (!this.judge(id, bin.kind)) return false;
    this.fall(thing, bin);
    const { cart, sprite } = this;
    const off = together(to(cart, { x: 2200 }, 350, 'cubicIn'), to(sprite, { x: 2000 }, 350, 'cubicIn'));
    if (this.sorting.isDone) this.bring();
    else
      animate(
        cart,
        off,
        call(() => this.bring()),
      );
    return true;
  }
}

/** Levels in the yard: a crane holds a thing, and a tap on a bin drops it there. */
export class Yard extends SortRound {
  /** The rope, the hook and the thing on it. Its position is that of the hook. */
  private readonly arm = new Box();
  private readonly rest = { x: MIDDLE, y: 250 };
  private cargo?: Image;
  private isBusy = false;

  protected override hint() {
    return this.bins.filter(({ kind }) => kind === kindOf(this.sorting.left[0]!));
  }

  protected open(): void {
    const [rope, hook] = [new Image(), new Image()];
    rope.set({ skin: 'garbage/rope', tiled: true, x: -8, y: -1290, height: 1300 });
    this.arm.add(rope, hook.set({ skin: 'garbage/hook', x: -75 }));
    this.arm.set({ ...this.rest, mouseEnabled: false });
    this.field.add(...this.bins, this.arm);
    for (const bin of this.bins) bin.on('click', this, this.send, bin);
    this.take();
  }

  protected arrange(height: number): void {
    this.rowOfBins(height, 1.1, 440);
  }

  private take(): void {
    const [id] = this.sorting.left;
    this.isBusy = false;
    for (const bin of this.bins) bin.renew();
    if (!id) return;
    this.cargo = this.thing(id).set({ scale: LARGE, y: 165 });
    this.arm.add(this.cargo);
  }

  private send(bin: Bin): void {
    if (this.isBusy || !this.cargo || this.round.isOver) return;
    this.isBusy = true;
    bin.open();
    const { arm, rest, sorting } = this;
    const isRight = kindOf(sorting.left[0]!) === bin.kind;
    if (sorting.left.length === 1 && isRight) this.round.decide(true);
    animate(
      arm,
      to(arm, { x: bin.x }, 260, 'sineOut'),
      to(arm, { y: bin.mouth.y - 290 }, 160, 'cubicIn'),
      call(() => this.letGo(bin)),
      to(arm, rest, BACK, 'sineOut'),
      // After a mistake pupils tap the bin that is shown as right. That mustn't drop the next thing.
      wait(isRight ? 0 : TEACH - BACK),
      call(() => this.take()),
    );
  }

  /** Drops the thing into the bin. A wrong one jumps out again, and returns at the end. */
  private letGo(bin: Bin): void {
    const thing = this.cargo!;
    const [id] = this.sorting.left;
    this.cargo = undefined;
    this.field.add(thing.set({ x: this.arm.x, y: this.arm.y + 165 }));
    if (this.judge(id!, bin.kind)) return this.fall(thing, bin);
    this.sorting.later();
    bin.open(false);
    animate(
      thing,
      to(thing, { y: thing.y - 120, rotation: 60 }, 200, 'cubicOut'),
      to(thing, { y: this.field.height + 200, rotation: 200 }, 380, 'cubicIn'),
      call(() => thing.destroy()),
    );
  }
}

/** Levels at the table, where all things are shown at once. */
export class Table extends SortRound {
  private readonly lying = shuffle(this.sorting.left).map((id) => ({ id, thing: this.thing(id) }));
  private readonly drags: Drag[] = [];

  protected override hint() {
    const { id, thing } = this.lying[0]!;
    return [thing, this.bins.find(({ kind }) => kind === kindOf(id))!];
  }

  protected open(): void {
    this.field.add(...this.bins);
    this.lying.forEach(({ id, thing }, i) => {
      this.field.add(thing);
      const drop = (bin: Bin) => {
        const isRight = this.judge(id, bin.kind);
        if (isRight) this.fall(thing, bin);
        return isRight;
      };
      this.drags.push(carry(thing, this.bins, drop, () => this.placeOf(i)));
    });
  }

  protected arrange(height: number): void {
    this.rowOfBins(height, 0.8, 400);
    this.lying.forEach(({ thing }, i) => {
      if (!thing.destroyed && !this.drags[i]?.held) thing.set({ ...this.placeOf(i), rotation: ((i * 29) % 44) - 22 });
    });
  }

  /** Scatters the things, but in the same way on every screen. */
  private placeOf(i: number): Point {
    const rows = 3;
    const columns = this.lying.length / rows;
    const [width, deep] = [1620, this.field.height - 320 - 170];
    const [column, row] = [i % columns, Math.floor(i / columns)];
    const [dx, dy] = [((i * 37) % 50) - 25, ((i * 53) % 36) - 18];
    return { x: 150 + (column + 0.5) * (width / columns) + dx, y: 180 + (row + 0.5) * (deep / rows) + dy };
  }
}

/** Levels at the pond: the bin asks for a kind, and the pupil taps something of that kind in the water. */
export class Pond extends SortRound {
  private readonly bin = new Bin(1);
  private readonly floating = this.sorting.left.map((id) => ({ id, thing: this.thing(id) }));

  protected override hint() {
    return this.floating
      .filter(({ id }) => kindOf(id) === this.bin.kind)
      .slice(0, 1)
      .map(({ thing }) => thing);
  }

  protected open(): void {
    this.bin.mouseEnabled = false;
    this.field.add(this.bin);
    for (const { id, thing } of this.floating) {
      this.field.add(thing.on('click', this, this.fish, id, thing));
      thing.rotation = -7;
      animate(thing, repeat(to(thing, { rotation: 7 }, randomInt(900, 1600), 'sineInOut'), { back: true }));
    }
    this.ask();
  }

  protected arrange(height: number): void {
    this.bin.set({ x: 210, y: height - 40, scale: 1.25 });
    const count = this.floating.length;
    const rows = count > 10 ? 3 : 2;
    const columns = Math.ceil(count / rows);
    const top = 330 / this.field.scale;
    const [left, width, high] = [420, 1460, height - top - 70];
    this.floating.forEach(({ thing }, i) => {
      if (thing.destroyed) return;
      const [column, row] = [i % columns, Math.floor(i / columns)];
      const shift = row % 2 ? 30 : -30;
      thing.set({
        x: left + (column + 0.5) * (width / columns) + shift,
        y: top + (row + 0.5) * (high / rows) + ((i * 31) % 40) - 20,
        scale: count > 14 ? 1 : LARGE,
      });
    });
  }

  private ask(): void {
    const kind = this.sorting.ask();
    if (!kind) return;
    // The next taps may still be meant for the last kind.
    if (kind !== this.bin.kind) this.field.renew();
    this.bin.kind = kind;
    const tilt = (rotation: number) => to(this.bin, { rotation }, 100);
    animate(this.bin, tilt(-5), tilt(5), tilt(0));
  }

  private fish(id: string, thing: Image): void {
    const { bin, round } = this;
    if (round.isOver) return;
    if (!this.judge(id, bin.kind)) return shake(thing);
    thing.mouseEnabled = false;
    const bubble = new Image();
    const { width, height } = thing;
    thing.add(
      bubble.set({ skin: 'garbage/bubble', anchorX: 0.5, anchorY: 0.5, x: width / 2, y: height / 2, scale: 0.95 }),
    );
    this.field.add(thing);
    animate(
      thing,
      to(thing, { y: thing.y - 110 }, 260, 'sineOut'),
      call(() => this.fall(thing, bin)),
    );
    this.ask();
  }
}
