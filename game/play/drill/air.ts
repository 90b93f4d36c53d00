import { Box, timers } from '../../../engine';
import type { Room } from '../../question';

/** Most things that may cross the number at the same time, so that it can always be read. */
const CROSSING = 3;

/** One thing in the air. */
export interface Flyer {
  /** True if it crosses the number, or is going to. */
  crosses: boolean;
  /** Moves the thing on. Returns false when it has gone. */
  move(passed: number): boolean;
}

/**
 * Things that fly in front of a drill's numbers. New ones replace those that have gone, so that their number stays the
 * same.
 */
export abstract class Air extends Box {
  /** Most things that are ever in the air. */
  abstract readonly most: number;
  protected number: Room = { x: 0, y: 0, width: 0, height: 0 };
  private flyers: Flyer[] = [];
  private count = 0;

  constructor() {
    super();
    this.set({ name: 'air', left: 0, right: 0, top: 0, bottom: 0, zOrder: 3, mouseEnabled: false });
  }

  /**
   * Creates a flying thing. `mayCross` says whether it may cross the number. The first things are in the air
   * immediately.
   */
  protected abstract launch(mayCross: boolean, isFirst: boolean): Flyer;

  /** Lets `count` things fly. `number` is the area in which the numbers appear. */
  show(count: number, number: Room): void {
    this.hide();
    this.count = count;
    this.number = number;
    this.fill(true);
    if (count) timers.frame(this, this.fly);
  }

  hide(): void {
    timers.clear(this);
    this.flyers = [];
    this.destroyChildren();
  }

  private fill(isFirst: boolean): void {
    while (this.flyers.length < this.count) {
      const crossing = this.flyers.filter(({ crosses }) => crosses).length;
      this.flyers.push(this.launch(crossing < CROSSING, isFirst));
    }
  }

  private fly(passed: number): void {
    this.flyers = this.flyers.filter((flyer) => flyer.move(passed));
    this.fill(false);
  }
}
