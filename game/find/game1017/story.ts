import { animate, Box, call, Drawing, nth, random, to, together, tween, wait, type Image } from '../../../engine';
import { Story } from '../../play/numbered/story';
import { begunOf } from '../../ui';

const CABINS = 8;
const HUB = { x: -200, y: 24 };
const RADIUS = 172;
const GROUND = 232;
/** Position of the first guest in the queue, and the distance between two guests. */
const QUEUE = { x: 118, gap: 55 };
const BARS = 4;
/** Number of lamps on a string between the wheel and the stalls, above the queue. */
const LAMPS = 12;
const lampAt = (i: number) => ({ x: 30 + i * 46, y: -120 + 2.2 * i * (LAMPS - 1 - i) * 0.8 });

interface Cabin {
  box: Box;
  head: Image;
}

/** A Ferris wheel turns by one cabin at a time, and the next guest in the queue gets in. */
export class WheelStory extends Story {
  private wheel!: Image;
  private cabins: Cabin[] = [];
  private queue: Image[] = [];
  private pig!: Image;
  private bar = 0;
  /** How far the wheel has turned, counted in cabins. */
  private turned = 0;

  protected start(): void {
    this.bar = this.turned = 0;
    this.hangLamps();
    this.place('game1017/legs', HUB.x, GROUND - 100);
    this.wheel = this.place('game1017/wheel', HUB.x, HUB.y);
    this.hero = this.place('game1017/hub', HUB.x, HUB.y);
    this.cabins = Array.from({ length: CABINS }, (_, i) => {
      const box = new Box();
      const head = this.place(nth('game1017/head', i + 1), 0, 0, { visible: false });
      box.add(this.place('game1017/window', 0, 0), head, this.place(nth('game1017/door', i + 1), 0, 30));
      this.add(box);
      return { box, head };
    });
    this.pig = this.place('game1017/pig', 40, GROUND - 58);
    this.queue = Array.from({ length: CABINS }, (_, i) =>
      this.place(nth('game1017/guest', i + 1), QUEUE.x + i * QUEUE.gap, GROUND - 68 - (i % 2) * 14),
    );
    // Guests in front are drawn over those behind.
    for (const guest of [...this.queue].reverse()) this.add(guest);
    this.turn = 0;
    this.gather();
  }

  /** Updates the cast: the guests who wait and those who ride. */
  private gather(): void {
    this.cast = [...this.queue, ...this.cabins.map(({ head }) => head)];
  }

  /** Rotation of the wheel, counted in cabins. The cabins themselves stay upright. */
  get turn(): number {
    return this.turned;
  }
  set turn(value: number) {
    this.turned = value;
    this.wheel.rotation = (value * 360) / CABINS;
    this.cabins.forEach(({ box }, i) => box.set(this.spot(i, value)));
  }

  private hangLamps(): void {
    const wire = new Drawing();
    const line = Array.from({ length: LAMPS }, (_, i) => lampAt(i)).flatMap(({ x, y }) => [x, y - 30]);
    this.add(wire.poly(line, { open: true, line: '#7462C4', lineWidth: 6 }).set({ mouseEnabled: false }));
    const lamps = Array.from({ length: LAMPS }, (_, i) => {
      const { x, y } = lampAt(i);
      this.place('game1017/dark', x, y);
      return this.place(nth('game1017/lamp', (i % 6) + 1), x, y);
    });
    this.keep(lamps);
  }

  private spot(i: number, turned: number) {
    const angle = ((i + turned) / CABINS + 0.25) * 2 * Math.PI;
    return { x: HUB.x + RADIUS * Math.cos(angle), y: HUB.y + RADIUS * Math.sin(angle) };
  }

  goOn(p: number): void {
    this.bar = (this.bar % BARS) + 1;
    this.sound(nth('game1017/turn', this.bar));
    // Each answer lights a lamp. From the first one on, guests get in.
    this.show(p);
    const due = this.queue.length - (CABINS - begunOf(CABINS, p));
    const free = () => this.cabins.findIndex(({ head }, i) => !head.visible && this.isLow(i, next));
    let next = Math.round(this.turned) + 1;
    // The wheel stops when an empty cabin is at the bottom.
    while (due && free() < 0) next++;
    tween<{ turn: number }>(this, { turn: next }, 480, 'sineInOut');
    if (due) this.later(470, () => this.board(due, free()));
  }

  private isLow(i: number, turned: number): boolean {
    return (i + turned) % CABINS === 0;
  }

  /** Lets this many guests get in, the first one into this cabin. The others move up. */
  private board(count: number, first: number): void {
    for (let k = 0, i = first; k < count; i = (i + CABINS - 1) % CABINS) {
      const cabin = this.cabins[i]!;
      if (cabin.head.visible) continue;
      const guest = this.queue.shift()!;
      cabin.head.skin = guest.skin.replace('guest', 'head') as 'game1017/head-1';
      // Marks the cabin as taken, although its guest is still on the way.
      cabin.head.set({ visible: true, alpha: 0 });
      const { x, y } = cabin.box;
      this.add(guest);
      this.grow(guest, 0.7, 300);
      this.fly(guest, x, y, 90, 320, () => {
        guest.destroy();
        cabin.head.alpha = 1;
        this.hop(cabin.box, -8, 1, 160);
      });
      k++;
    }
    this.queue.forEach((guest, i) => this.slide(guest, { x: QUEUE.x + i * QUEUE.gap }, 320));
    this.gather();
  }

  /** The wheel swings, and a guest loses its ice cream. */
  mishap(): void {
    const { pig } = this;
    const still = Math.round(this.turned);
    this.sound('game1017/squeak');
    const swing = [0.3, -0.26, 0.14, 0].map((by) => to<{ turn: number }>(this, { turn: still + by }, 190, 'sineInOut'));
    animate(this, ...swing);
    const ice = this.place('game1017/ice', pig.x - 52, -160, { rotation: 180, scale: 0.8 });
    animate(
      ice,
      to(ice, { y: pig.y - 28 }, 380, 'cubicIn'),
      call(() => {
        this.sound('calls/pig');
        this.hop(pig, 22, 1, 240);
      }),
      wait(240),
      to(ice, { scale: 0 }, 220),
      call(() => ice.destroy()),
    );
  }

  /** All lamps are on, and the wheel turns once. */
  won(): void {
    if (this.queue.length)
      this.board(
        this.queue.length,
        this.cabins.findIndex(({ head }) => !head.visible),
      );
    this.wheel.skin = 'game1017/shining';
    this.show(1);
    this.sound('game1017/round');
    tween<{ turn: number }>(this, { turn: Math.round(this.turned) + CABINS }, 1700, 'sineInOut');
    this.hop(this.pig, 50, 4, 380);
    this.cabins.forEach(({ box }, i) => this.later(250 + i * 110, () => this.pop(box.x, box.y)));
  }

  private pop(x: number, y: number): void {
    const popper = this.place('game1017/popper', x + 40, y - 40, { scale: 0.3 });
    this.grow(popper, 1, 200, () => this.later(420, () => popper.destroy()));
    for (let i = 0; i < 7; i++) {
      const scrap = this.place(nth('game1017/scrap', (i % 6) + 1), x + 56, y - 60);
      const far = { x: x + 20 + i * 24 + random() * 20, y: y - 150 - random() * 60 };
      animate(
        scrap,
        to(scrap, { ...far, rotation: 200 }, 240, 'sineOut'),
        together(to(scrap, { y: far.y + 260, rotation: 500 }, 900, 'cubicIn'), to(scrap, { alpha: 0 }, 900, 'cubicIn')),
        call(() => scrap.destroy()),
      );
    }
  }
}
