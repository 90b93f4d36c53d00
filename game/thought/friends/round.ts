import { animate, call, follow, Image, Path, stage, timers, to, together, wait, type Touch } from '../../../engine';
import { SoundManager } from '../../kit/SoundManager';
import { Lanes } from '../../play/thinking/lanes';
import type { Room } from '../../play/thinking/round';
import { ScoreRound } from '../../play/thinking/score';
import { DoubleTap, Pill, playMark, pointAlong, popIn, shake } from '../../ui';
import { NumberFish } from './fish';
import { AGAIN, ARRIVALS, FIRST, isPair, LIMIT, Sea } from './rules';

const SPEEDS = [60, 80, 70, 100, 90];
const REACH = 170;
const WRONG = 1000;
/** A dolphin jumps after every tenth pair. */
const LEAP = 10;

export class FriendsRound extends ScoreRound {
  readonly sea = new Sea();
  private readonly delayMillis = 250;
  private readonly lanes = new Lanes(SPEEDS);
  private readonly points = new Pill(0, 'friends/tropical-fish');
  /** When new fish arrive, in milliseconds of the round's clock. The last one of a group is marked. */
  private due: { at: number; isLast: boolean }[] = ARRIVALS.map((at, i) => ({ at, isLast: i === ARRIVALS.length - 1 }));
  private chosen?: NumberFish;
  private readonly taps = new DoubleTap();
  private isLocked = false;
  private wrong = 0;

  protected rules() {
    return { limit: LIMIT, survives: true };
  }

  protected override topBar() {
    return { ...super.topBar(), middle: undefined, clock: true };
  }

  protected counts() {
    const { found } = this.sea;
    return { qtotal: found + this.wrong, qright: found, qwrong: this.wrong };
  }

  protected begin(): void {
    this.points.set({ name: 'points', y: 36 });
    this.add(this.lanes, this.points);
    this.lanes.on('press', this, this.choose);
    for (let i = 0; i < FIRST; i++) this.createFish(false, true);
    timers.loop(this.delayMillis, this as FriendsRound, this.onTimerLoop);
    if (this.start.records.isNew) timers.once(4500, this, this.showPair);
  }

  protected layout({ y }: Room): void {
    this.lanes.set({ y: y + 10, width: stage.width, height: stage.height - y - 40 });
    this.showPoints();
  }

  private showPoints(): void {
    const { points } = this;
    points.words = this.round.score;
    points.x = (stage.width - points.width) / 2;
  }

  private onTimerLoop(): void {
    const now = this.round.clock.used;
    while (this.due.length && now >= this.due[0]!.at) this.createFish(this.due.shift()!.isLast);
  }

  private createFish(isLast: boolean, isThere = false): void {
    this.lanes.enter(new NumberFish(this.sea.createFish(isLast)), isThere);
  }

  private showPair(): void {
    if (this.isUnderWay) return;
    const fish = this.lanes.swimmers as NumberFish[];
    for (const one of fish) {
      const friend = fish.find((other) => other !== one && isPair(one.number, other.number));
      if (!friend) continue;
      pointAlong(one);
      pointAlong(friend);
      return;
    }
  }

  private choose(touch: Touch): void {
    if (this.isLocked || this.round.isOver) return;
    const fish = this.lanes.nearest(touch, REACH) as NumberFish | undefined;
    if (!fish || this.taps.repeats(fish, touch)) return;
    const { chosen } = this;
    this.chosen = undefined;
    if (chosen) chosen.isChosen = false;
    if (fish === chosen) return;
    SoundManager.playSound('comic/pop');
    if (!chosen) {
      fish.isChosen = true;
      this.chosen = fish;
      return;
    }
    const points = this.sea.match(chosen.number, fish.number);
    playMark(points > 0);
    if (points) this.reunite(chosen, fish, points);
    else this.explain(chosen, fish);
  }

  /** A pair was found. The two fish swim away side by side. */
  private reunite(one: NumberFish, other: NumberFish, points: number): void {
    const { round, lanes } = this;
    round.score += points;
    this.showPoints();
    const [x, y] = [(one.x + other.x) / 2, (one.y + other.y) / 2];
    const heart = new Image();
    heart.set({ skin: 'friends/heart', anchorX: 0.5, anchorY: 0.5, x, y: y - 110, mouseEnabled: false });
    lanes.add(heart);
    popIn(heart, 250);
    [one, other].forEach((fish, i) => {
      lanes.leave(fish);
      lanes.add(fish);
      fish.face(false);
      const meet = { x: x + (i ? 105 : -105), y };
      animate(
        fish,
        to(fish, meet, 350, 'sineOut'),
        wait(250),
        to(fish, { x: stage.width + 300 + meet.x - x }, 800, 'cubicIn'),
        call(() => fish.destroy()),
      );
    });
    animate(
      heart,
      wait(600),
      to(heart, { x: stage.width + 300 }, 800, 'cubicIn'),
      call(() => heart.destroy()),
    );
    const at = round.clock.used + AGAIN;
    this.due.push({ at, isLast: false }, { at, isLast: true });
    if (this.sea.found % LEAP === 0) this.leap();
  }

  /** Shows the wrong sum between the two fish, for example "37 + 53 = 90". */
  private explain(one: NumberFish, other: NumberFish): void {
    this.wrong++;
    this.isLocked = true;
    const sum = new Pill(`${one.number} + ${other.number} = ${one.number + other.number}`);
    const x = Math.min(stage.width - sum.width - 40, Math.max(40, (one.x + other.x - sum.width) / 2));
    this.lanes.add(sum.set({ name: 'sum', x, y: (one.y + other.y) / 2 - 50 }));
    shake(sum);
    animate(
      sum,
      wait(WRONG),
      call(() => {
        sum.destroy();
        this.isLocked = false;
      }),
    );
  }

  private leap(): void {
    const dolphin = new Image();
    const { width } = stage;
    dolphin.set({
      name: 'dolphin',
      skin: 'friends/dolphin',
      anchorX: 0.5,
      anchorY: 0.5,
      scaleX: -1,
      mouseEnabled: false,
    });
    this.add(dolphin);
    SoundManager.playSound('comic/splash');
    const way = new Path(
      [
        { x: -200, y: 900 },
        { x: width * 0.25, y: 420 },
        { x: width * 0.5, y: 260 },
        { x: width * 0.75, y: 420 },
        { x: width + 200, y: 900 },
      ],
      { round: true },
    );
    animate(
      dolphin,
      together(follow(dolphin, way, 1500), to(dolphin, { rotation: 50 }, 1500, 'sineInOut')),
      call(() => dolphin.destroy()),
    );
  }
}
