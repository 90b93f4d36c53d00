import { classKindOf } from './kinds';
import type { ContestTemplate, LevelSetting, LevelSettings, RoundPart } from './events';

/** A round opens with the notice's countdown, in level mode before the first level's time runs. */
export const LEAD_IN = 3000;

export const levelLength = ({ minute, second }: LevelSetting): number => (minute * 60 + second) * 1000;

/** The template of every slot, part after part. */
export const slotsOf = (parts: readonly RoundPart[], templates: readonly ContestTemplate[]): ContestTemplate[] =>
  parts.flatMap(({ temIndex, count }) => Array.from({ length: count }, () => templates[temIndex]!));

export interface LevelNow {
  /** From 1; in an intermission the level that follows. */
  levelIndex: number;
  /** Milliseconds of the intermission that are left. */
  remainGrassTime: number;
}

/** When a level begins. */
function levelStart(starttime: number, { set, grassTime }: LevelSettings, levelIndex: number): number {
  const before = set.slice(0, Math.max(0, levelIndex - 1));
  return starttime + LEAD_IN + before.reduce((sum, level) => sum + levelLength(level) + grassTime * 1000, 0);
}

/** Which level it is at this server time. After the end the last one stays. */
export function getCurrentLevelAndTemplate(starttime: number, settings: LevelSettings, now: number): LevelNow {
  const { set } = settings;
  const found = set.findIndex((level, i) => now < levelStart(starttime, settings, i + 1) + levelLength(level));
  const levelIndex = found < 0 ? set.length : found + 1;
  const wait = levelStart(starttime, settings, levelIndex) - now;
  return { levelIndex, remainGrassTime: levelIndex > 1 ? Math.max(0, wait) : 0 };
}

/** Milliseconds that are left of a level; all of them while the intermission before it runs. */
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

/** The parts with which a level goes on when its slots are used up; `range` holds its first and last template. */
export function refillParts(
  parts: readonly RoundPart[],
  range: { start: number; end: number } | undefined,
  loopType?: string,
): RoundPart[] {
  const own = range ? parts.filter(({ temIndex }) => temIndex >= range.start && temIndex <= range.end) : [];
  return loopType === 'last' ? own.slice(-1) : own;
}

/** First and last template of a level. */
export function getLevelTemIndexRange(
  templates: readonly ContestTemplate[],
  level: number,
): { start: number; end: number } | undefined {
  const start = templates.findIndex(({ levelIndex }) => levelIndex === level);
  return start < 0 ? undefined : { start, end: templates.findLastIndex(({ levelIndex }) => levelIndex === level) };
}

/** Whole seconds left on the round's clock. */
export const clockAt = (starttime: number, time: number, now: number): number =>
  Math.max(0, time - Math.floor(Math.max(0, now - starttime) / 1000));

/** The class page opens its questions step by step: a part, or where all answer at once a single question. */
export interface StepPlan {
  first: number;
  /** Behind its last slot. */
  end: number;
  /** Milliseconds. */
  length: number;
  /** Lives of the part; 0: none. */
  lifes: number;
}

/** Kinds whose questions everybody gets at the same time. */
export const isClocked = (group?: string): boolean => (classKindOf(group)?.pace ?? 'own') !== 'own';

/** Between the end of a step and the next one. */
export const stepPause = (kind?: string): number => classKindOf(kind)?.pause ?? 2000;

/** From there on: a further part begins with a countdown. */
export const stepLead = (kind?: string): number => classKindOf(kind)?.lead ?? 3000;

/** A part without a time of its own goes on in the time of the one before it. */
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
