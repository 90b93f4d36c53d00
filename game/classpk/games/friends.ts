import {
  animate,
  Box,
  call,
  Image,
  inTurn,
  loader,
  nth,
  NumberLabel,
  pick,
  repeat,
  shuffle,
  stage,
  stopTweens,
  timers,
  to,
  together,
  tween,
  wait,
} from '../../../engine';
import { tokens } from '../../../art/tokens';
import type { RoundPlan } from '../../../protocol/contest/events';
import { pointsFor } from '../../../protocol/contest/points';
import type { Question } from '../../../protocol/records';
import { thousandSeparator } from '../../kit/format';
import { SoundManager } from '../../kit/SoundManager';
import { StudentRankList } from '../../play/contest/records';
import { contest } from '../../play/contest/session';
import { writeLine } from '../../question';
import { DoubleTap, Ground, isCalm, Pill, playMark, shake } from '../../ui';
import { BLIND, ClassGame } from '../game';
import { isWall } from '../place';

const { color } = tokens;
/** Size of a fish, and place of its light side, which shows the sum. */
const SIZE = { width: 376, height: 256 };
const SIDE = { width: 176, x: -12, y: 4 };
const ROWS = [322, 582, 842] as const;
const PAIRS = 4;
/** Milliseconds for which the results of a wrong pair are shown. */
const SEEN = 1000;
/**
 * Milliseconds in which all fish then dart to other places, and milliseconds after the mistake during which none can be
 * tapped.
 */
const DART = 550;
const SHY = 2000;
const LOOKS = 6;
/** After this many pairs without a mistake, a seal comes and claps. */
const APPLAUSE = 5;

/** Milliseconds between two meetings of fish on a teacher's page. */
const MEETING = 1500;

/** A fish with a sum. It looks to the left, or mirrored to the right. The sum itself is never mirrored. */
class Fish extends Box {
  readonly halo = new Image();
  readonly body = new Image();
  readonly num = new NumberLabel();
  readonly pair: number;
  unmirrored = true;

  constructor(
    readonly slot: number,
    readonly question: Question,
    look: number,
  ) {
    super();
    this.pair = slot >> 1;
    const middle = { anchorX: 0.5, anchorY: 0.5, x: SIZE.width / 2, y: SIZE.height / 2 } as const;
    this.halo.set({ ...middle, skin: 'classpk/halo', visible: false });
    this.body.set({ ...middle, skin: nth('classpk/friend', look) });
    this.num.set({ name: 'num', y: SIZE.height / 2 + SIDE.y - 50, width: SIDE.width, height: 100, align: 'center' });
    this.add(this.halo, this.body, this.num);
    this.set({ name: `fish${slot}`, ...SIZE, anchorX: 0.5, anchorY: 0.5, visible: false, mouseEnabled: true });
    this.showSum();
    this.turn(true);
  }

  turn(unmirrored: boolean): void {
    this.unmirrored = unmirrored;
    this.body.scaleX = unmirrored ? 1 : -1;
    this.num.x = (SIZE.width - SIDE.width) / 2 + (unmirrored ? SIDE.x : -SIDE.x);
  }

  showSum(): void {
    this.write(writeLine(this.question), color.ink);
  }

  write(text: string, ink: string): void {
    this.num.set({ text, color: ink, fontSize: Math.min(88, SIDE.width / (0.6 * text.length)) });
  }
}

/** Times at which the last fish of a row set out, and at which it arrives. */
interface Row {
  start: number;
  end: number;
}

/** Fish carry sums over the sea floor. Players look for friends: two fish with the same result. */
export class FindFriendView extends ClassGame {
  private readonly sea = new Box();
  private readonly seal = new Image();
  private readonly hint = new Pill('点两条得数一样的鱼');
  private readonly rows: Row[] = ROWS.map(() => ({ start: -Infinity, end: -Infinity }));
  /** Fish that wait for their next crossing. */
  private firstQueue: Fish[] = [];
  private fishes: Fish[] = [];
  private chosen?: Fish;
  private readonly taps = new DoubleTap();
  private range: readonly [first: number, end: number] = [0, 0];
  private found = 0;
  /** Number of pairs found since the last mistake. */
  private inARow = 0;
  private time = 0;
  private classRight = 0;
  private meetAgainAt = 0;

  constructor(plan: RoundPlan) {
    super(plan);
    this.sea.set({ name: 'sea', left: 0, right: 0, top: 0, bottom: 0, mouseThrough: true });
    this.seal.set({ name: 'seal', anchorX: 0.5, anchorY: 1, visible: false, mouseEnabled: false });
    this.hint.set({ name: 'hint', centerX: 0, bottom: 8, scale: 0.8, visible: false });
    this.add(new Ground('bg/reef'), this.sea, this.seal, this.hint);
    // Loads the pictures of the fish. The round waits for them before it opens.
    void loader.load(['classpk/friends']);
    if (isWall()) contest.on('rank', this, this.watch);
  }

  /** Milliseconds that a crossing takes. */
  private get fishRandom(): number {
    return this.found < 10 ? 14_000 : 10_000;
  }

  open(first: number, end: number): void {
    this.range = [first, end];
    this.sea.mouseEnabled = !isWall();
    this.found = Math.floor([...this.marks.keys()].filter((slot) => slot >= first && slot < end).length / 2);
    this.hint.visible = !this.found && !isWall();
    this.deal();
    this.spread();
    timers.loop(100, this, this.swim);
    this.asks();
  }

  close(): void {
    timers.clear(this);
    this.choose();
    this.sea.mouseEnabled = false;
  }

  /** On a teacher's page the fish carry no sums. Whenever somebody has found friends, two fish meet. */
  private watch(): void {
    const right = StudentRankList.reduce((sum, row) => sum + row.right, 0);
    const hasMore = right > this.classRight;
    this.classRight = right;
    if (!hasMore || this.time < this.meetAgainAt) return;
    const isSeen = ({ visible, x }: Fish) => visible && x > SIZE.width / 2 && x < stage.width - SIZE.width / 2;
    const one = this.fishes.find(isSeen);
    const friend = this.fishes.find(({ pair, slot }) => pair === one?.pair && slot !== one.slot);
    if (!one || !friend) return;
    this.meetAgainAt = this.time + MEETING;
    const [first, end] = this.range;
    // The class finds more pairs than one child could, so the pairs are used again.
    if (this.marks.size >= end - first - 4 * PAIRS) this.marks.clear();
    this.unite(friend, one);
  }

  /** Adds fish until there are four pairs, each with a different result. */
  private deal(): void {
    const [first, end] = this.range;
    const there = new Set(this.fishes.map(({ question }) => question.a));
    for (let slot = first; slot < end && there.size < PAIRS; slot += 2) {
      const { a } = this.questions[slot]!;
      if (there.has(a) || this.next(slot, slot + 2) < 0) continue;
      there.add(a);
      const looks = shuffle(Array.from({ length: LOOKS }, (_, i) => i + 1));
      for (const i of [0, 1]) {
        const fish = new Fish(slot + i, this.questions[slot + i]!, looks[i]!);
        fish.num.visible = !isWall();
        fish.on('press', this, (touch) => this.taps.repeats(fish, touch) || this.choose(fish));
        this.fishes.push(fish);
        this.firstQueue.push(fish);
        this.sea.add(fish);
      }
    }
    this.firstQueue = shuffle(this.firstQueue);
  }

  /** Spreads the first fish over the screen, as if they were already on their way. */
  private spread(): void {
    this.firstQueue.splice(0).forEach((fish, i) => {
      const row = i % ROWS.length;
      const place = [0.74, 0.45, 0.16][Math.floor(i / ROWS.length)]! + 0.04 * row;
      this.onSwiming(fish, row % 2 === 0, row, place);
    });
  }

  /** Sends waiting fish into rows that are free, and will stay free until they arrive. */
  private swim(): void {
    const now = this.time;
    this.time += 100;
    const near = (1.15 * SIZE.width) / (stage.width + SIZE.width);
    const free = shuffle([...this.rows.keys()]).filter((row) => {
      const { start, end } = this.rows[row]!;
      return now >= start + near * (end - start) && now + (1 - near) * this.fishRandom >= end;
    });
    for (const row of free) {
      const fish = this.firstQueue.shift();
      if (fish) this.onSwiming(fish, row % 2 === 0, row);
    }
  }

  /** Sends a fish across the screen. `done`: part of the way that is already behind it. */
  private onSwiming(fish: Fish, unmirrored: boolean, row: number, done = 0): void {
    const half = SIZE.width / 2;
    const [from, end] = unmirrored ? [stage.width + half, -half] : [-half, stage.width + half];
    const ms = this.fishRandom;
    fish.turn(unmirrored);
    fish.set({ x: from + (end - from) * done, y: ROWS[row]!, visible: true });
    const start = this.time - done * ms;
    if (start > this.rows[row]!.start) this.rows[row] = { start, end: start + ms };
    animate(
      fish,
      to(fish, { x: end }, ms * (1 - done)),
      call(() => this.inFirstQueue(fish)),
    );
  }

  private inFirstQueue(fish: Fish): void {
    fish.visible = false;
    this.firstQueue.push(fish);
  }

  private choose(fish?: Fish): void {
    const { chosen } = this;
    if (chosen) chosen.halo.visible = false;
    this.chosen = undefined;
    if (!fish || fish === chosen) return;
    if (!chosen) {
      this.chosen = fish;
      fish.halo.visible = true;
      SoundManager.playSound('comic/pop');
    } else if (fish.pair === chosen.pair) this.unite(chosen, fish);
    else this.part(chosen, fish);
  }

  /** Called for two fish that aren't friends. Both show their results, which frightens all the others. */
  private part(...both: [Fish, Fish]): void {
    playMark(false);
    this.inARow = 0;
    this.sea.mouseEnabled = false;
    for (const fish of both) {
      fish.write(thousandSeparator(fish.question.a), color.wrong);
      shake(fish.body);
      timers.once(SEEN, fish, fish.showSum);
    }
    timers.once(SEEN, this, this.scatter);
    const isBlind = this.isBlind(false);
    if (isBlind) timers.once(SHY, this, this.hide);
    timers.once(isBlind ? BLIND : SHY, this, this.calmDown);
  }

  /** Darkens the sea for a while, and shows a hint about what friends are. */
  private hide(): void {
    tween(this.sea, { alpha: 0.55 }, 300);
    this.hint.visible = true;
  }

  private calmDown(): void {
    this.sea.mouseEnabled = true;
    this.hint.visible = !this.found;
    tween(this.sea, { alpha: 1 }, 300);
  }

  /** Lets each fish dart to another one's place and swim on from there. */
  private scatter(): void {
    const there = shuffle(this.fishes.filter(({ visible }) => visible));
    const places = there.map(({ x, y, unmirrored }) => ({ x, y, unmirrored }));
    there.forEach((fish, i) => {
      const { x, y, unmirrored } = places[(i + 1) % places.length]!;
      const way = stage.width + SIZE.width;
      const done = (unmirrored ? stage.width + SIZE.width / 2 - x : x + SIZE.width / 2) / way;
      stopTweens(fish);
      fish.turn(x < fish.x);
      animate(
        fish,
        to(fish, { x, y }, isCalm() ? 0 : DART, 'sineInOut'),
        call(() => this.onSwiming(fish, unmirrored, ROWS.indexOf(y as (typeof ROWS)[number]), done)),
      );
    });
  }

  /** Lets two friends meet and swim off side by side. */
  private unite(one: Fish, other: Fish): void {
    const isLast = this.keep(one, other);
    // The fish that was chosen first may have left the screen, so it hurries back.
    this.firstQueue = this.firstQueue.filter((fish) => fish !== one);
    one.visible = true;
    const { x, unmirrored } = other;
    const y = Math.min(ROWS[2] - 40, Math.max(ROWS[0] + 60, (one.y + other.y) / 2));
    const way = unmirrored ? -1 : 1;
    const love = new Box();
    const heart = new Image().set({ skin: 'classpk/love', anchorX: 0.5, anchorY: 0.5, scale: 1.6 });
    const gain = new NumberLabel();
    gain.set({
      name: 'gain',
      text: `+${pointsFor(this.templates[one.slot]!)}`,
      fontSize: 56,
      color: '#FFFFFF',
      align: 'center',
    });
    love.add(heart, gain.set({ x: -90, y: -44, width: 180, height: 70 }));
    love.set({ x: Math.max(110, Math.min(stage.width - 110, x)), y: y - 165, scale: 0, mouseEnabled: false });
    const pair = new Box();
    this.sea.add(pair);
    for (const fish of [one, other]) {
      stopTweens(fish);
      fish.mouseEnabled = false;
      fish.turn(unmirrored);
      fish.write(thousandSeparator(fish.question.a), color.right);
      pair.add(fish);
    }
    pair.add(love).mouseEnabled = false;
    const meet = isCalm() ? 0 : 380;
    animate(
      pair,
      together(
        to(one, { x: x - way * 50, y: y - 78, scale: 0.82 }, meet, 'sineOut'),
        to(other, { x: x + way * 50, y: y + 78, scale: 0.82 }, meet, 'sineOut'),
      ),
      to(love, { scale: 1 }, 200, 'backOut'),
      wait(250),
      to(pair, { x: way > 0 ? stage.width - x + SIZE.width : -x - SIZE.width }, 1300, 'cubicIn'),
      call(() => {
        pair.destroy();
        if (isLast) this.emit('done');
      }),
    );
  }

  /** Stores both answers. Returns whether these were the last friends. */
  private keep(one: Fish, other: Fish): boolean {
    playMark(true);
    for (const { slot, question } of [one, other])
      if (isWall()) this.marks.set(slot, 'given');
      else this.confirmResult(slot, question.a);
    this.isBlind(true);
    this.asks();
    this.found++;
    this.hint.visible = false;
    this.fishes = this.fishes.filter(({ pair }) => pair !== one.pair);
    this.deal();
    if (++this.inARow % APPLAUSE === 0) this.applaud();
    return this.next(...this.range) < 0;
  }

  private applaud(): void {
    const { seal } = this;
    const x = stage.width * pick([0.3, 0.5, 0.7]);
    const [below, up] = [stage.height + 260, stage.height + 10];
    seal.set({ skin: 'classpk/seal-clap-1', x, y: isCalm() ? up : below, scale: 1.15, visible: true });
    const hands = ([1, 2] as const).flatMap((n) => [call(() => (seal.skin = `classpk/seal-clap-${n}`)), wait(110)]);
    animate(
      seal,
      to(seal, { y: up }, 260, 'backOut'),
      call(() => SoundManager.playSound('classpk/clap')),
      repeat(inTurn(...hands), { times: 7 }),
      to(seal, { y: isCalm() ? up : below }, 260, 'cubicIn'),
      call(() => (seal.visible = false)),
    );
  }
}
