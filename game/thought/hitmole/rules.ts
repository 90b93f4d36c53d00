import { pick, random } from '../../../engine/random';

/** Milliseconds between two steps; a round has 360. */
export const STEP = 400;
export const STEPS = 360;
export const HEARTS = 3;
export const POINTS = 100;
/** A hole where somebody was hit stays empty for a while. */
const REST = 500;
const SPRITES = 1 / 6;

/** How many figures come in a step, and how long they stay: by the share of time that is left. */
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

/** Whoever hits every mole that can come. */
export const mostPoints = Array.from({ length: STEPS }, (_, step) => {
  const wave = waves.find(([most]) => 1 - (step + 1) / STEPS <= most);
  return POINTS * (wave?.[1] ?? 1);
}).reduce((sum, points) => sum + points, 0);

/** 1: the sprite, which isn't to be hit. */
export type Kind = 0 | 1;

/** What happens in one of the holes. Times are those of the round's clock. */
export interface Mole {
  kind: Kind;
  isUp: boolean;
  stayTime: number;
  /** Until then it is up; after a hit until then it is empty. */
  until: number;
}

export class Orchard {
  readonly moles: readonly Mole[];
  /** From 1 down to 0. */
  timeBar = 1;
  qright = 0;
  qwrong = 0;

  constructor(holes = 9) {
    this.moles = Array.from({ length: holes }, () => ({ kind: 0, isUp: false, stayTime: 0, until: 0 }));
  }

  /** One step: gives back who comes up. */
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

  /** Those whose time is over go down again. */
  lower(now: number): Mole[] {
    const gone = this.moles.filter((mole) => mole.isUp && now >= mole.until);
    for (const mole of gone) this.empty(mole, now);
    return gone;
  }

  private empty(mole: Mole, now: number): void {
    mole.isUp = false;
    mole.until = now + REST;
  }

  /** Who was hit; nobody in an empty hole. */
  hit(mole: Mole, now: number): Kind | undefined {
    if (!mole.isUp) return undefined;
    this.empty(mole, now);
    if (mole.kind) this.qwrong++;
    else this.qright++;
    return mole.kind;
  }
}
