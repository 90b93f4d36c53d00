import { animate, call, Image, timers, to, together, wait, type Node, type Point } from '../../../engine';
import { SoundManager } from '../../kit/SoundManager';
import { Hole } from '../../play/mole/hole';
import { tokens } from '../../../art/tokens';
import { BigNumber } from '../../question';
import { shake } from '../../ui';
import { either } from './field';

const RISE = 200;
const HIT = 350;
const FLIGHT = 450;
/** Position of the sign in front of a mole. */
const SIGN = { x: 25, y: 146, width: 200, height: 124 };
const DIGITS = 84;

/** A hole of the field. The animal that comes out can be hit once, while it is up. */
export class MoleHolePrefab extends Hole {
  state: 'empty' | 'moves' | 'up' | 'hit' = 'empty';
  /** The number on the sign, or '' for a hedgehog. */
  val = '';
  private readonly sign = new Image();
  private readonly info = new BigNumber();

  constructor() {
    super();
    this.sign.set({ skin: 'mole/sign', x: SIGN.x, y: SIGN.y }).add(this.info);
    this.info.color = tokens.color.ink;
    this.figure.add(this.sign);
  }

  /** Lets an animal come up for `stay` milliseconds. `missed` is called if nobody hits it. */
  show(term: string, stay: number, missed: () => void): void {
    this.val = term;
    this.state = 'moves';
    this.sign.visible = term !== '';
    // Long numbers need a larger sign.
    const scale = term.length > 6 ? 1.4 : 1;
    this.sign.set({ scale, x: SIGN.x - ((scale - 1) * SIGN.width) / 2, y: SIGN.y - (scale - 1) * SIGN.height });
    this.info.showLong(term, { x: 18, y: 8, width: SIGN.width - 36, height: SIGN.height - 18 }, DIGITS);
    this.rise(
      term
        ? either('mole/mole-cap' as const, 'mole/mole-straw' as const)
        : either('game3007/hedgehog' as const, 'game3007/hedgehog-flower' as const),
      RISE,
    );
    timers.once(RISE, this, () => (this.state = 'up'));
    timers.once(RISE + stay, this, this.leave, missed);
  }

  /** Hits the animal. Returns false if there was none. `done` is called after the reaction. */
  strike(done: () => void): boolean {
    if (this.state !== 'up') return false;
    timers.clear(this);
    this.state = 'hit';
    if (this.val) {
      this.sign.visible = false;
      this.figure.skin = 'mole/mole-pan';
      SoundManager.playSound('mole/bonk');
    } else {
      this.figure.skin = 'game3007/hedgehog-ouch';
      shake(this.figure);
      SoundManager.playSound('mole/ouch');
    }
    timers.once(HIT, this, () => {
      this.leave();
      done();
    });
    return true;
  }

  /** Empties the hole. */
  clear(): void {
    timers.clear(this);
    if (!this.isEmpty) this.sink(100);
    this.sign.visible = false;
    this.state = 'empty';
  }

  private leave(gone?: () => void): void {
    this.state = 'moves';
    this.sink();
    timers.once(RISE, this, () => {
      this.state = 'empty';
      gone?.();
    });
  }
}

/** Lets the sign fly away face down, because the pupil has to remember the number. */
export function flySign(parent: Node, from: Point, to_: Point): void {
  const sign = new Image();
  sign.set({ skin: 'mole/sign-back', anchorX: 0.5, anchorY: 0.5, ...from, mouseEnabled: false });
  parent.add(sign);
  animate(
    sign,
    together(to(sign, to_, FLIGHT, 'sineInOut'), to(sign, { scale: 0.25, rotation: 360 }, FLIGHT)),
    wait(60),
    call(() => sign.destroy()),
  );
}
