import { pick, random } from '../../../engine/random';

/** Milliseconds between two steps, and number of steps in a round. */
export const STEP = 400;
export const STEPS = 360;
export const HEARTS = 3;
export const POINTS = 100;
/** Milliseconds for which a hole stays empty after a hit. */
const REST = 500;
const SPRITES = 1 / 6;
/** A sprite that began to rise less than this many milliseconds ago can't be hit, because nobody has seen it yet. */
const UNSEEN = 250;

/** Share of the time that is left, number of figures per step, and milliseconds for which they stay. */
const waves = [
  [0.1, 4, 750],
  [0.2, 3, 800],
  [0.4, 3, 850],
  [0.6, 2, 900],
  [0.8, 1, 950],
] as const;

export function waveAt(left: number): { figures: number; stayTime: number } {
  const wave = waves.find(([most]) => left <= most);
  if (!wave) return { figures: random() < 0.7 ? 1 : 0, stayTime: 1000 };
  return { figures: wave[1], stayTime: wave[2] };
}

/** The highest possible score: every mole that can appear is hit. */
export const mostPoints = Array.from({ length: STEPS }, (_, step) => {
  const wave = waves.find(([most]) => 1 - (step + 1) / STEPS <= most);
  return POINTS * (wave?.[1] ?? 1);
}).reduce((sum, points) => sum + points, 0);

/** 0 is a mole, 1 is the sprite, which mustn't be hit. */
export type Kind = 0 | 1;

/** The state of a hole. Times are milliseconds of the round's clock. */
export interface Mole {
  kind: Kind;
  isUp: boolean;
  stayTime: number;
  /** When the figure goes down, or when an empty hole can be used again. */
  until: number;
}

export class Orchard {
  readonly moles: readonly Mole[];
  /** Share of the time that is left, from 1 to 0. */
  timeBar = 1;
  qright = 0;
  qwrong = 0;

  constructor(holes = 9) {
    this.moles = Array.from({ length: holes }, () => ({ kind: 0, isUp: false, stayTime: 0, until: 0 }));
  }

  /** Runs one step. Returns the figures that appear. */
  raise(now: number): Mole[] {
    this.timeBar -= 1 / STEPS;
    const { figures, stayTime } = waveAt(this.timeBar);
    const risen: Mole[] = [];
    for (let i = 0; i < figures; i++) {
      const mole = pick(this.moles);
      if (mole.isUp || now < mole.until) continue;
      const isSprite = this.qright > 0 && random() < SPRITES && !this.moles.some((one) => one.isUp && one.kind);
      mole.kind = isSprite ? 1 : 0;
      mole.isUp = true;
      mole.stayTime = stayTime;
      mole.until = now + stayTime;
      risen.push(mole);
    }
    return risen;
  }

  /** Lowers the figures whose time is over, and returns them. */
  lower(now: number): Mole[] {
    const gone = this.moles.filter((mole) => mole.isUp && now >= mole.until);
    for (const mole of gone) this.empty(mole, now);
    return gone;
  }

  private empty(mole: Mole, now: number): void {
    mole.isUp = false;
    mole.until = now + REST;
  }

  /** Records a hit. Returns the figure's kind, or `undefined` if the pupil saw an empty hole. */
  hit(mole: Mole, now: number): Kind | undefined {
    const risen = now - (mole.until - mole.stayTime);
    if (!mole.isUp || (mole.kind && risen < UNSEEN)) return undefined;
    this.empty(mole, now);
    if (mole.kind) this.qwrong++;
    else this.qright++;
    return mole.kind;
  }
}
