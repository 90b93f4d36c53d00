/** What a robot answers, and when: `t` in server time, `a` "T" for right. */
export interface RobotAction {
  t: number;
  a: 'T' | 'F';
}

export interface RobotConfig {
  /** Chance of a right answer: fixed part and random part. */
  accuracyBase: number;
  accuracyFloat: number;
  /** Milliseconds from answer to answer: fixed part, a robot's own random part, and one for every answer. */
  answerTimeFloat: number;
  answerTimeBase: number;
  answerTimeOnceFloat: number;
}

/**
 * Robots take after the children in the room: `right` is their share of right answers, `pace` the milliseconds from
 * answer to answer. A child alone then wins every second or third round.
 */
export const robotsLike = (right = 0.8, pace = 7000): RobotConfig => ({
  accuracyBase: right - 0.15,
  accuracyFloat: 0.3,
  answerTimeFloat: 0.75 * pace,
  answerTimeBase: 0.5 * pace,
  answerTimeOnceFloat: 0.3 * pace,
});

/** Draws each robot's plan: an answer for every slot, counted from the start. Other rows stay as they are. */
export function initRobot<Row extends { robot?: 'T'; action?: RobotAction[] }>(
  rows: Row[],
  { starttime, slots }: { starttime: number; slots: number },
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
      ...Array.from({ length: slots }, (): RobotAction => {
        t += Math.round(random() * config.answerTimeOnceFloat + step);
        return { t, a: random() < chance ? 'T' : 'F' };
      }),
    ];
  }
  return rows;
}
