import type { ContestTemplate, LevelSettings, RoundPart } from '../../protocol/contest/events';

/** The last kind of question in each level is repeated until its time is up. */
export const productSettings: LevelSettings = {
  set: ['乘法', '除法', '乘方和开方'].map((levelName) => ({ levelName, minute: 1, second: 0 })),
  grassTime: 5,
  loopType: 'last',
};

const written = { group: 'watchBead', type: 'fill', time: -1 } as const;

/** Products, quotients, and powers with roots. They are for older children, so their numbers aren't disturbed. */
export const products: ContestTemplate[] = [
  { ...written, queType: 'multiply', place2: [1], place1: [1], levelIndex: 1 },
  { ...written, queType: 'multiply', place3: [1], place1: [1], levelIndex: 1 },
  // The numbers disappear after five seconds, because a look at them is enough.
  { ...written, queType: 'divide', modeType: 'divisible', op1: [2], readTimes: 5000, levelIndex: 2 },
  // Quotients of a decimal number have to be rounded.
  { ...written, queType: 'divide', place0: [1], place1: [1], levelIndex: 2 },
  // There are only eight cubes of one digit, so they are never the last kind, which is repeated.
  { ...written, queType: 'pow3', op1: [1], levelIndex: 3 },
  { ...written, queType: 'sqrt3', op1: [1], levelIndex: 3 },
  { ...written, queType: 'pow2', op1: [2], levelIndex: 3 },
  { ...written, queType: 'sqrt2', op1: [2], levelIndex: 3 },
];

export const productParts = products.map((_, temIndex): RoundPart => ({ temIndex, count: 4 }));
