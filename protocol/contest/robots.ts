import { asksPairs } from './kinds';
import { isClocked } from './schedule';

/** What a robot answers, and when: `t` in server time, `a` "T" for right. */
export interface RobotAction {
  t: number;
  a: 'T' | 'F';
}

export interface RobotConfig {
  /** Chance of a right answer: fixed part and random part. */
  accuracyBase: number;
  accuracyFloat: number;
  /** From answer to answer, as parts of a child's time: fixed, a robot's own random part, and one for every answer. */
  answerTimeFloat: number;
  answerTimeBase: number;
  answerTimeOnceFloat: number;
}

/**
 * Robots take after the children in the room, whose share of right answers this is. Two sides are equally strong; against
 * more, a child alone still wins nearly every second round.
 */
export const robotsLike = (right: number, sides: number): RobotConfig => ({
  accuracyBase: right - (sides > 2 ? 0.16 : 0.12),
  accuracyFloat: 0.22,
  answerTimeFloat: sides > 2 ? 0.72 : 0.65,
  answerTimeBase: 0.4,
  answerTimeOnceFloat: 0.3,
});

/** Pairs are found by luck, too: robots differ more there, so that a weak child is seldom behind all of them. */
export const seekers: Partial<RobotConfig> = { answerTimeFloat: 0.45, answerTimeBase: 1.6 };

/**
 * Nothing is known of children who play for the first time: some robots are slow, so that hardly any child is last. Who
 * seeks pairs differs most; where all answer together, marks differ instead.
 */
export function strangers(group: string): Partial<RobotConfig> {
  if (isClocked(group)) return { accuracyBase: 0.3, accuracyFloat: 0.5 };
  return { answerTimeFloat: 0.9, answerTimeBase: asksPairs(group) ? 6 : 2.4 };
}

/**
 * Draws each robot's plan: an answer for every slot, counted from the start. `paces`: the milliseconds that a child takes
 * for each. Other rows stay as they are.
 */
export function initRobot<Row extends { robot?: 'T'; action?: RobotAction[] }>(
  rows: Row[],
  { starttime, paces }: { starttime: number; paces: readonly number[] },
  config: RobotConfig,
  random: () => number,
): Row[] {
  for (const row of rows) {
    const chance = config.accuracyBase + random() * config.accuracyFloat;
    const step = config.answerTimeFloat + random() * config.answerTimeBase;
    if (row.robot !== 'T') continue;
    let t = starttime;
    row.action = [
      ...(row.action ?? []),
      ...paces.map((pace): RobotAction => {
        t += Math.round(pace * (random() * config.answerTimeOnceFloat + step));
        return { t, a: random() < chance ? 'T' : 'F' };
      }),
    ];
  }
  return rows;
}
