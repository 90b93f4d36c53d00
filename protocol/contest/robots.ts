import { asksPairs } from './kinds';
import { isClocked } from './schedule';

/** An answer of a robot. `t` is its server time in milliseconds, and `a` is "T" if it is right. */
export interface RobotAction {
  t: number;
  a: 'T' | 'F';
}

export interface RobotConfig {
  /** Probability of a right answer: a fixed part, and a random part for each robot. */
  accuracyBase: number;
  accuracyFloat: number;
  /**
   * Time between two answers, relative to a child's time: a fixed part, a random part for each robot, and a random part
   * for each answer.
   */
  answerTimeFloat: number;
  answerTimeBase: number;
  answerTimeOnceFloat: number;
}

/**
 * Returns settings that adapt robots to the children in the room. `right` is the children's share of right answers.
 * With two sides, both are equally strong. With more sides, a single child still wins nearly every second round.
 */
export const robotsLike = (right: number, sides: number): RobotConfig => ({
  accuracyBase: right - (sides > 2 ? 0.16 : 0.12),
  accuracyFloat: 0.22,
  answerTimeFloat: sides > 2 ? 0.72 : 0.65,
  answerTimeBase: 0.4,
  answerTimeOnceFloat: 0.3,
});

/**
 * Settings for games with pairs. Luck plays a role there, so the robots differ more. A weak child is then seldom behind
 * all of them.
 */
export const seekers: Partial<RobotConfig> = { answerTimeFloat: 0.45, answerTimeBase: 1.6 };

/**
 * Returns settings for children who play for the first time, whose ability isn't known. Some robots are slow, so that
 * hardly any child comes last. They differ most in games with pairs. If all players answer together, the robots differ
 * in their mistakes instead.
 */
export function strangers(group: string): Partial<RobotConfig> {
  if (isClocked(group)) return { accuracyBase: 0.3, accuracyFloat: 0.5 };
  return { answerTimeFloat: 0.9, answerTimeBase: asksPairs(group) ? 6 : 2.4 };
}

/**
 * Plans the answers of each robot, one for every slot from `starttime` on. `paces` contains a child's time for each
 * slot in milliseconds. Rows of children aren't changed.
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
