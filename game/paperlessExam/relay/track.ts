import { Box, timers, tween } from '../../../engine';
import type { TeamBatonStatus } from '../../../protocol/contest/events';
import { legsRun } from '../../../protocol/contest/relay';
import { StudentRankList } from '../../play/contest/records';
import { Runner } from './runner';

/** Length of a leg in px. It represents a hundred metres. */
export const LEG = 900;
export const START = 300;
/** Px from the line to the place where the next runner waits. */
const AHEAD = 96;
/** Px from the finish line to the place where runners stop, in each lane. */
const HOME = 150;
/** Milliseconds for ten strides. */
const STRIDES = 1000;
/**
 * Px between the two runners when the baton changes hands, and milliseconds until the first one begins to disappear.
 */
const REACH = 190;
const GONE = 250;
const CHEERED = 3000;

export const placeOf = (legs: number): number => START + legs * LEG;

/**
 * A team on the track: its runner, and the one who waits for the baton. Whatever the room reports is shown one thing
 * after another. Emits 'stride', 'baton' when it has changed hands, and 'finish'.
 */
export class Track extends Box {
  runner?: Runner;
  private taker?: Runner;
  private status?: TeamBatonStatus;
  /** The leg that is shown, from 0. */
  private leg = 0;
  private isMoving = false;

  constructor(readonly group: number) {
    super();
    this.set({ name: `track${group}`, mouseEnabled: false });
  }

  /** Shows an arrow at the runner. */
  set isMeant(isMeant: boolean) {
    this.#isMeant = isMeant;
    this.point();
  }
  #isMeant = false;

  private point(): void {
    if (this.runner) this.runner.isMeant = this.#isMeant;
  }

  /** True when the team has finished and been cheered for a while. */
  isHome = false;

  /** True if the team has lost all its lives, so that its runner stands still. */
  get isOut(): boolean {
    return this.status?.until === 0;
  }

  /** Scale of the runners. */
  size = 1;

  show(status: TeamBatonStatus): void {
    const isNew = !this.status;
    this.status = status;
    if (isNew || legsRun(status) - this.leg > 2) this.placeAll();
    else this.goOn();
  }

  get x0(): number {
    return this.runner?.x ?? START;
  }

  /** Lets the runner stumble after a wrong answer. */
  stumble(id: number): void {
    if (this.runner?.id === id && !this.isMoving) this.runner.stumble();
  }

  /** Shows everybody in their present place, without an animation. */
  private placeAll(): void {
    const { status } = this;
    if (!status) return;
    this.isMoving = false;
    this.destroyChildren();
    this.leg = legsRun(status);
    const isIn = this.leg === status.baton.length;
    this.isHome = isIn;
    this.runner = this.make(isIn ? this.leg - 1 : this.leg, placeOf(this.leg) + (isIn ? HOME : 0), status.honoured);
    this.runner?.run(false);
    this.point();
    this.taker = isIn ? undefined : this.make(this.leg + 1, placeOf(this.leg + 1) + AHEAD);
  }

  private make(leg: number, x: number, id = this.status?.baton[leg]?.userId): Runner | undefined {
    const row = StudentRankList.find((one) => one.id === id);
    if (!row) return undefined;
    const runner = new Runner(row, this.group);
    this.add(runner.set({ x, scale: this.size }));
    return runner;
  }

  /** Shows the next thing that has happened. */
  private goOn(): void {
    const { status, runner, leg } = this;
    if (!status || !runner || this.isMoving) return;
    const last = status.baton.length;
    if (leg >= last) return this.isHome ? this.honour() : undefined;
    if (legsRun(status) === leg) return this.relieve(status.baton[leg]!.userId);
    const goal = placeOf(leg + 1) + (leg + 1 < last ? AHEAD - REACH * this.size : HOME);
    if (goal <= runner.x + 1) return this.pass();
    this.isMoving = true;
    runner.run(true);
    this.emit('stride', runner.id);
    const ms = Math.min(1.6, (goal - runner.x) / (LEG / 2)) * STRIDES;
    tween(runner, { x: goal }, ms, 'sineInOut', () => {
      this.isMoving = false;
      runner.run(false);
      this.goOn();
    });
  }

  /** Replaces the runner, for example after a mistake. The next one runs on from the same place. */
  private relieve(id: number): void {
    const { runner } = this;
    if (!runner || runner.id === id) return;
    const next = this.make(this.leg, runner.x, id);
    if (!next) return;
    runner.isMeant = false;
    this.leave(runner, 0);
    this.taker?.destroy();
    this.taker = this.make(this.leg + 1, placeOf(this.leg + 1) + AHEAD);
    this.runner = next;
    next.run(false);
    this.point();
  }

  /** Shows who runs on after the finish, until the other teams arrive. */
  private honour(): void {
    const { runner, status } = this;
    if (status?.honoured && status.honoured !== runner?.id) this.relieve(status.honoured);
    else runner?.run(false);
  }

  private leave(runner: Runner, after: number): void {
    timers.once(after, runner, () => tween(runner, { alpha: 0 }, 300, 'linear', () => runner.destroy()));
  }

  private pass(): void {
    const { runner, taker, status } = this;
    this.leg++;
    runner!.pose('cheer');
    runner!.isMeant = false;
    if (this.leg >= status!.baton.length) {
      timers.once(CHEERED, this, () => {
        this.isHome = true;
        this.honour();
      });
      return void this.emit('finish');
    }
    this.leave(runner!, GONE);
    // Somebody else may have replaced the player who waited.
    const next = status!.baton[this.leg]!.userId;
    if (taker && taker.id !== next) taker.destroy();
    this.runner = taker?.id === next ? taker : this.make(this.leg, placeOf(this.leg) + AHEAD);
    this.runner?.run(false);
    this.point();
    this.taker = this.make(this.leg + 1, placeOf(this.leg + 1) + AHEAD);
    this.emit('baton', runner!.x);
    this.goOn();
  }
}
