import { classKindOf } from './kinds';
import type { ContestTemplate, LevelSetting, LevelSettings, RoundPart } from './events';

/** Milliseconds of countdown at the start of a round. In level mode the time of level 1 begins after it. */
export const LEAD_IN = 3000;

export const levelLength = ({ minute, second }: LevelSetting): number => (minute * 60 + second) * 1000;

/** Returns the template of every slot, in the order of the parts. */
export const slotsOf = (parts: readonly RoundPart[], templates: readonly ContestTemplate[]): ContestTemplate[] =>
  parts.flatMap(({ temIndex, count }) => Array.from({ length: count }, () => templates[temIndex]!));

export interface LevelNow {
  /** Number of the level, from 1. During a pause, the next level. */
  levelIndex: number;
  /** Remaining milliseconds of the pause between levels. */
  remainGrassTime: number;
}

/** Returns the start time of a level. */
function levelStart(starttime: number, { set, grassTime }: LevelSettings, levelIndex: number): number {
  const before = set.slice(0, Math.max(0, levelIndex - 1));
  return starttime + LEAD_IN + before.reduce((sum, level) => sum + levelLength(level) + grassTime * 1000, 0);
}

/** Returns the level at this server time. After the end that is the last level. */
export function getCurrentLevelAndTemplate(starttime: number, settings: LevelSettings, now: number): LevelNow {
  const { set } = settings;
  const found = set.findIndex((level, i) => now < levelStart(starttime, settings, i + 1) + levelLength(level));
  const levelIndex = found < 0 ? set.length : found + 1;
  const wait = levelStart(starttime, settings, levelIndex) - now;
  return { levelIndex, remainGrassTime: levelIndex > 1 ? Math.max(0, wait) : 0 };
}

/** Returns the remaining milliseconds of a level. During the pause before it, its whole length. */
export function levelRemaining(
  starttime: number,
  settings: LevelSettings | undefined,
  { levelIndex, remainGrassTime }: LevelNow,
  now: number,
): number {
  const level = settings?.set?.[levelIndex - 1];
  if (!settings || !level) return 0;
  if (remainGrassTime > 0) return levelLength(level);
  return Math.max(0, levelStart(starttime, settings, levelIndex) + levelLength(level) - now);
}

/** Returns the parts that continue a level when its slots are used up. `range` contains its first and last template. */
export function refillParts(
  parts: readonly RoundPart[],
  range: { start: number; end: number } | undefined,
  loopType?: string,
): RoundPart[] {
  const own = range ? parts.filter(({ temIndex }) => temIndex >= range.start && temIndex <= range.end) : [];
  return loopType === 'last' ? own.slice(-1) : own;
}

/** Returns the first and last template of a level. */
export function getLevelTemIndexRange(
  templates: readonly ContestTemplate[],
  level: number,
): { start: number; end: number } | undefined {
  const start = templates.findIndex(({ levelIndex }) => levelIndex === level);
  return start < 0 ? undefined : { start, end: templates.findLastIndex(({ levelIndex }) => levelIndex === level) };
}

/** Returns the whole seconds left on the round's clock. */
export const clockAt = (starttime: number, time: number, now: number): number =>
  Math.max(0, time - Math.floor(Math.max(0, now - starttime) / 1000));

/** A step of the class page. It is a whole part or, if all players answer together, a single question. */
export interface StepPlan {
  first: number;
  /** The slot after the last one of this step. */
  end: number;
  /** Length in milliseconds. */
  length: number;
  /** Lives in this part, or 0 for unlimited. */
  lifes: number;
}

/** Whether all players get each question at the same time. */
export const isClocked = (group?: string): boolean => (classKindOf(group)?.pace ?? 'own') !== 'own';

/** Returns the milliseconds from the end of a step until the next one is announced. */
export const stepPause = (kind?: string): number => classKindOf(kind)?.pause ?? 2000;

/** Returns the milliseconds from the announcement of a step to its start. */
export const stepLead = (kind?: string): number => classKindOf(kind)?.lead ?? 3000;

/** Returns the steps of a round. A part without its own time limit shares the step of the part before it. */
export function stepsOf(parts: readonly RoundPart[], slots: readonly ContestTemplate[]): StepPlan[] {
  const steps: StepPlan[] = [];
  let first = 0;
  for (const { count, timeLimit, lifes = 0 } of parts) {
    const end = first + count;
    const last = steps.at(-1);
    if (isClocked(slots[first]?.group))
      for (let slot = first; slot < end; slot++)
        steps.push({ first: slot, end: slot + 1, length: slots[slot]!.writeTimes ?? 10_000, lifes });
    else if (timeLimit === undefined && last) last.end = end;
    else steps.push({ first, end, length: 1000 * (timeLimit ?? 0), lifes });
    first = end;
  }
  return steps;
}
