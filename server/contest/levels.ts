import type { ContestTemplate, LevelSettings, RoundPart } from '../../protocol/contest/events';
import { getLevelTemIndexRange, levelLength, refillParts } from '../../protocol/contest/schedule';
import { questionKindOf } from '../../protocol/kinds';

/** Most kinds of question in one level, because a minute has no room for more. */
const MOST_KINDS = 3;
/** A level has one slot for each 1.5 seconds, so that nobody runs out of questions. */
const SLOT_TIME = 1.5;

export const levelSettings: LevelSettings = {
  set: ['起步', '加速', '冲刺'].map((levelName) => ({ levelName, minute: 1, second: 0 })),
  grassTime: 5,
};

const sums = { type: 'fill', queType: 'plus,minus', queFrom: 'custom' } as const;

/**
 * The questions of the levels. Short numbers of the last two levels are shown only for a while, and disturbed. Kinds with
 * choices are so far apart that no round has two of them, because they can be guessed.
 */
export const levels: readonly ContestTemplate[] = [
  { group: 'watch', ...sums, time: -1, place1: [3], levelIndex: 1 },
  { group: 'light', ...sums, time: 1000, interval: 200, place1: [3], disturb: 3, levelIndex: 2 },
  { group: 'memory', type: 'fill', time: 2500, op1: [4, 5], disturb: 1, levelIndex: 2 },
  { group: 'doubleCal', ...sums, time: 1500, place1: [2], levelIndex: 2 },
  { group: 'watch', ...sums, time: 4000, place1: [4], levelIndex: 2 },
  { group: 'beadToDigit', type: 'fill', time: 4000, op1: [2, 3], disturb: 2, levelIndex: 3 },
  { group: 'digitDrawBead', type: 'fill', time: 4000, op1: [3], disturb: 2, levelIndex: 3 },
  { group: 'watchBead', ...sums, time: -1, place1: [2], place2: [1], levelIndex: 3 },
  { group: 'digitChoiceBead', type: 'fill', time: -1, op1: [3], levelIndex: 3 },
  { group: 'beadAddDigit', ...sums, time: -1, place1: [3], levelIndex: 3 },
  { group: 'formsDrawBead', ...sums, time: -1, place1: [3], levelIndex: 3 },
  { group: 'table', ...sums, time: -1, place1: [2], levelIndex: 3 },
  { group: 'formulaOpt', type: 'option', time: -1, modeType: 'formula', levelIndex: 3 },
];

export const spokenInLevels: readonly ContestTemplate[] = [
  { group: 'listen', ...sums, time: 500, speed: 2, place1: [3], levelIndex: 2 },
  { group: 'listenDrawBead', type: 'fill', time: 500, speed: 2, op1: [2], levelIndex: 3 },
];

/** The three columns of a table have a slot each, and so have the two sums that are asked together. */
export const levelParts = [...levels, ...spokenInLevels].map(({ levelIndex, group }, temIndex): RoundPart => ({
  temIndex,
  count: levelIndex === 1 ? 10 : (questionKindOf(group)?.together ?? 2),
}));

/** Returns the next `count` of these kinds, which take turns. `turn` counts the room's rounds from 0. */
export function takeTurns<Kind>(kinds: readonly Kind[], turn: number, count = 1): Kind[] {
  const first = (count * turn) % (kinds.length || 1);
  return [...kinds.slice(first), ...kinds.slice(0, first)].slice(0, count);
}

interface Dealt {
  parts: RoundPart[];
  templates: ContestTemplate[];
}

/**
 * Chooses the kinds of question for each level of a round, and repeats them until there are enough questions for its
 * time. If a level has many kinds, they take turns.
 */
export function dealLevels({ parts, templates }: Dealt, { set, loopType }: LevelSettings, turn: number): Dealt {
  const kindsOf = (level: number) => templates.filter(({ levelIndex }) => levelIndex === level);
  const chosen = set.flatMap((_, i) => takeTurns(kindsOf(i + 1), turn, MOST_KINDS));
  const own = parts.flatMap(({ temIndex, ...part }): RoundPart[] => {
    const index = chosen.indexOf(templates[temIndex]!);
    return index < 0 ? [] : [{ ...part, temIndex: index }];
  });
  const dealt = set.flatMap((level, i) => {
    const range = getLevelTemIndexRange(chosen, i + 1);
    const all = refillParts(own, range);
    const more = refillParts(own, range, loopType);
    const slots = () => all.reduce((sum, { count }) => sum + count, 0);
    while (more.some(({ count }) => count > 0) && slots() < levelLength(level) / 1000 / SLOT_TIME) all.push(...more);
    return all;
  });
  return { parts: dealt, templates: chosen };
}
