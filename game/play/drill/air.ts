import { Box, timers } from '../../../engine';
import type { Room } from '../../question';

/** So many things may cross the number at a time: it can always be read. */
const CROSSING = 3;

/** One thing in the air. */
export interface Flyer {
  /** It will cross the number, or is about to. */
  crosses: boolean;
  /** Moves it on; false when it has gone. */
  move(passed: number): boolean;
}

/** What is in the air before the numbers of a drill: always as many things as the weather says. */
export abstract class Air extends Box {
  /** The most there ever are. */
  abstract readonly most: number;
  protected number: Room = { x: 0, y: 0, width: 0, height: 0 };
  private flyers: Flyer[] = [];
  private count = 0;

  constructor() {
    super();
    this.set({ name: 'air', left: 0, right: 0, top: 0, bottom: 0, zOrder: 3, mouseEnabled: false });
  }

  /** Sends a thing on its way; `mayCross` says whether the number has room for one more. The first ones are there at once. */
  protected abstract launch(mayCross: boolean, isFirst: boolean): Flyer;

  /** `number` is where the numbers come. */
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
