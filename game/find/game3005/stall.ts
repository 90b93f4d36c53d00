import { animate, Box, call, Image, nth, to, wait } from '../../../engine';
import { SoundManager } from '../../kit/SoundManager';
import { doneOf, isCalm, popIn } from '../../ui';

const FRIENDS = 8;
/** Number of friends in each of the two rows on the stage. */
const IN_ROW = 4;
/** Pixels between two friends on the stage, and in the queue. */
const OUT_PITCH = 200;
const PITCH = 101;
const HOP = 110;

/** The stall: a monkey behind the counter, and eight friends who wait for a lollipop. */
export class Stall extends Box {
  private readonly monkey = new Image();
  private readonly friends: Image[];
  private readonly sweets: Image[];
  /** Whether the friends have left the queue and are on the stage. */
  private areOut = false;

  /** `served`: how many friends already have a lollipop. */
  constructor(private served = 0) {
    super();
    this.set({ name: 'stall', left: 0, right: 0, top: 0, bottom: 0, mouseEnabled: false });
    this.monkey.set({ skin: 'game3005/monkey', anchorX: 0.5, anchorY: 1 });
    this.friends = Array.from({ length: FRIENDS }, (_, i) =>
      new Image().set({ skin: nth('game3005/friend', i + 1), anchorX: 0.5, anchorY: 0.5 }),
    );
    this.sweets = this.friends.map((_, i) =>
      new Image().set({ skin: 'game3005/sweet', anchorX: 0.5, anchorY: 0.5, rotation: -18, visible: i < served }),
    );
    this.add(this.monkey, ...this.friends, ...this.sweets);
    this.on('resize', this, this.lay);
  }

  /**
   * Passes a lollipop from (x, y) along the queue. `share` is the share of friends who have one then. If nobody new
   * gets one, the monkey eats it.
   */
  serve(x: number, y: number, share: number): void {
    const due = Math.min(FRIENDS, doneOf(FRIENDS, share));
    const isFor = due > this.served ? this.friends.slice(0, due) : [this.monkey];
    const sweet = this.sweets[due - 1];
    this.served = Math.max(this.served, due);
    const flying = new Image();
    flying.set({ skin: 'game3005/sweet', anchorX: 0.5, anchorY: 0.5, x, y, scale: 1.4 });
    this.add(flying);
    const last = isFor.at(-1)!;
    const arrive = () => {
      flying.destroy();
      if (last === this.monkey) return this.hop(last);
      if (sweet) sweet.visible = true;
      SoundManager.playSound('game3005/yum');
      this.hop(last);
    };
    if (isCalm()) return arrive();
    const ways = isFor.map((one) =>
      to(flying, { x: one.x - (one === this.monkey ? 0 : 46), y: one.y - (one === this.monkey ? 90 : 0) }, HOP),
    );
    animate(flying, to(flying, { x: isFor[0]!.x - 60, scale: 1 }, 240, 'sineInOut'), ...ways, call(arrive));
  }

  /** The figures on the stage, for the photo. */
  get figures(): readonly Image[] {
    return [this.monkey, ...this.friends, ...this.sweets];
  }

  /** Places all friends on the stage, for the photo of a lost round. */
  gather(): void {
    this.areOut = true;
    this.lay();
  }

  /** All friends come onto the stage with their lollipops. The monkey has one behind its ear. */
  surprise(): void {
    const { monkey } = this;
    this.areOut = true;
    const x = this.place;
    if (isCalm()) this.lay();
    else this.friends.forEach((friend, i) => this.comeOut(friend, i));
    const sweet = new Image();
    sweet.set({ skin: 'game3005/sweet', anchorX: 0.5, anchorY: 0.9, x: x + 74, y: monkey.y - 150, scale: 1.5 });
    sweet.set({ rotation: 34, visible: false });
    this.insert(sweet, 0);
    animate(
      this,
      to(monkey, { x, rotation: -14 }, 300, 'sineOut'),
      call(() => {
        sweet.visible = true;
        popIn(sweet);
        SoundManager.playSound('calls/monkey');
      }),
      wait(500),
      to(monkey, { rotation: 0 }, 220, 'sineOut'),
      call(() => this.hop(monkey)),
    );
  }

  private hop(one: Image): void {
    if (isCalm()) return;
    const { y } = one;
    animate(one, to(one, { y: y - 26 }, 120, 'sineOut'), to(one, { y }, 140, 'cubicIn'));
  }

  private comeOut(friend: Image, i: number): void {
    const { own, sweet } = this.placeOf(i);
    const ms = 450 + i * 50;
    animate(this.sweets[i]!, to(this.sweets[i]!, sweet, ms, 'sineInOut'));
    animate(
      friend,
      to(friend, own, ms, 'sineInOut'),
      call(() => this.hop(friend)),
    );
  }

  /** The monkey's position. At the end it comes closer, so that the photo shows everybody large. */
  private get place(): number {
    return this.areOut ? this.width / 2 - 480 : 190;
  }

  private placeOf(i: number) {
    const { width, height, monkey, place } = this;
    if (!this.areOut) {
      const own = { x: width - 100, y: (height - 1080) / 2 + 232 + i * PITCH, scale: 1 };
      return { own, sweet: { ...own, x: own.x - 50 } };
    }
    const isBehind = i < IN_ROW;
    const x = place + 230 + ((i % IN_ROW) + (isBehind ? 0.5 : 0)) * OUT_PITCH;
    const own = { x, y: monkey.y - (isBehind ? 325 : 70), scale: 2 };
    return { own, sweet: { x: own.x - 40, y: own.y - 146, scale: 2 } };
  }

  private lay(): void {
    const { height, monkey, friends, sweets, place } = this;
    monkey.set({ x: place, y: height - 74 });
    friends.forEach((friend, i) => {
      const { own, sweet } = this.placeOf(i);
      friend.set(own);
      sweets[i]!.set(sweet);
    });
  }
}
