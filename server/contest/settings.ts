import type { ContestTemplate, GameSettings, RoundPart } from '../../protocol/contest/events';
import { liveGames, type GameType } from '../../protocol/contest/games';
import { classKinds, type ClassKind } from '../../protocol/contest/kinds';
import { LEG_COUNT } from '../../protocol/contest/relay';
import { levelParts, levels, levelSettings, spokenInLevels } from './levels';
import { productParts, products, productSettings } from './products';

export interface ContestRoom {
  id: number;
  name: string;
  settings: RoomSettings;
}

/** Settings of a room's game. */
export interface RoomSettings {
  /** Game of the class page. Live rooms have none. */
  template?: ClassKind | 'light';
  /** Topic of a room that has the rules of another one, but questions of its own. */
  topic?: 'products';
  /** True if players compete in pairs. */
  pairs?: boolean;
  gameSettings: GameSettings;
  /** Length in seconds, or 0 if the round lasts until somebody has answered everything. */
  time: number;
  heart: number;
  /** True if players may throw roses and eggs. */
  props?: boolean;
  /** Number of teams, or 0 if everybody plays alone. */
  teams: number;
  /** In rooms with levels, the questions that `dealLevels` chooses from. */
  parts: RoundPart[];
  templates: ContestTemplate[];
  /**
   * Questions that are read aloud. Rounds with a teacher don't ask them, because everybody in the classroom would hear
   * those of all phones.
   */
  spoken?: readonly ContestTemplate[];
  /** Indices of templates that take turns from round to round. `parts` contains the first one. */
  inTurn?: readonly number[];
}

const sums = { queType: 'plus,minus', queFrom: 'custom' } as const;
const watch = { group: 'watch', type: 'fill', time: -1, ...sums } as const;

/** Sums that get harder: three one-digit terms, then a two-digit one more, then two of each. */
const growing: ContestTemplate[] = [
  { ...watch, place1: [3] },
  { ...watch, place1: [3], place2: [1] },
  { ...watch, place1: [2], place2: [2] },
];

const growingParts = (slots: number): RoundPart[] => [
  { temIndex: 0, count: Math.min(10, slots) },
  ...(slots > 10 ? [{ temIndex: 1, count: Math.min(15, slots - 10) }] : []),
  ...(slots > 25 ? [{ temIndex: 2, count: slots - 25 }] : []),
];

const alone = { heart: 0, teams: 0, templates: growing };

/** On maps, every third question is one of these kinds, which take turns. */
const onMaps: ContestTemplate[] = [
  { group: 'beadToDigit', type: 'fill', time: -1, op1: [2, 3] },
  { group: 'digitDrawBead', type: 'fill', time: -1, op1: [2] },
  { ...watch, group: 'light', time: 800, place1: [3] },
];

const spokenOnMaps: ContestTemplate[] = [
  { ...watch, group: 'listen', time: 500, speed: 2, place1: [3] },
  { group: 'listenDrawBead', type: 'fill', time: 500, speed: 2, op1: [2] },
];

/** Sums that get harder from leg to leg, and the other kinds. The last leg is for teams that have already finished. */
const legs = Array.from({ length: LEG_COUNT + 1 }, (_, i): ContestTemplate[] =>
  [growing[Math.min(2, Math.floor((3 * i) / LEG_COUNT))]!, ...onMaps].map((one) => ({ ...one, batonIndex: i + 1 })),
);
/** Number of questions for each leg and for the lap of honour, more than anybody can answer. */
const LEG_SLOTS = 30;
const legParts = legs.flatMap((templates, leg): RoundPart[] =>
  // The runner of a leg answers its first questions. The other kinds are shifted, so that in each lap another of the
  // three runners begins with one.
  Array.from({ length: LEG_SLOTS }, (_, i) => {
    const isSum = (leg + Math.floor(leg / 3) + i) % 3 < 2;
    const other = 1 + ((leg + Math.floor(i / 3)) % onMaps.length);
    return { temIndex: leg * templates.length + (isSum ? 0 : other), count: 1 };
  }),
);

/** Sums as in other games, with the other kinds between them. */
const forBattles: ContestTemplate[] = [...growing, ...onMaps];
const battleParts = (slots: number): RoundPart[] =>
  Array.from({ length: Math.ceil(slots / 3) }, (_, i) => [
    { temIndex: i < 4 ? 0 : i < 10 ? 1 : 2, count: 2 },
    { temIndex: growing.length + (i % onMaps.length), count: 1 },
  ]).flat();

/**
 * Settings of a class game. Where players answer at their own pace, the clock ends the round, because there are more
 * questions than the quickest can answer.
 */
interface ClassRoom extends Partial<RoomSettings> {
  id: number;
  count: number;
  /** Length of games in which players answer at their own pace. In the others each question has its `writeTimes`. */
  seconds?: number;
  writeTimes?: number;
}

/** Creates a room of the class page. */
const classRoom = (
  id: number,
  name: string,
  settings: Pick<RoomSettings, 'template' | 'parts'> & Partial<RoomSettings>,
): ContestRoom => ({ id, name, settings: { ...alone, gameSettings: {}, time: 0, ...settings } });

/** Creates a room with a class game's own kind of question and sums that get harder. */
function ofClass(template: ClassKind, { id, count, seconds, writeTimes, ...more }: ClassRoom): ContestRoom {
  const { name, teams } = classKinds[template];
  return classRoom(id, name, {
    template,
    teams,
    templates: growing.map((one) => ({ ...one, group: template, ...(writeTimes && { writeTimes }) })),
    parts: growingParts(count).map((part, i) => (i ? part : { ...part, timeLimit: seconds })),
    ...more,
  });
}

const classGames: Readonly<Record<ClassKind, ClassRoom>> = {
  tower: { id: 8, count: 10, writeTimes: 12_000, props: true },
  virus: { id: 9, count: 80, seconds: 120, writeTimes: 10_000 },
  teamWatch: { id: 10, count: 60, seconds: 120 },
  pK: {
    id: 11,
    count: 8,
    writeTimes: 10_000,
    pairs: true,
    parts: [
      { temIndex: 0, count: 4 },
      { temIndex: 1, count: 4 },
    ],
  },
  bigStomachKing: { id: 12, count: 120, seconds: 120 },
  ski: { id: 13, count: 120, seconds: 120 },
  findFriendView: { id: 14, count: 120, seconds: 90 },
  link: { id: 15, count: 160, seconds: 180 },
};

const flashed: ContestTemplate = {
  group: 'light',
  type: 'fill',
  time: 1000,
  writeTimes: 20_000,
  place1: [3],
  ...sums,
};

/**
 * The class contest has four kinds of question. Flashed sums first have answers to choose from, then they are typed.
 * Some numbers roll up, so early that all children see it, and later ones glide further and further.
 */
const lesson: [parts: RoundPart[], templates: ContestTemplate[]] = [
  [
    { temIndex: 0, count: 4, timeLimit: 70, lifes: 5 },
    ...[3, 3, 3, 3, 3, 25].map((count, i) => ({ temIndex: 1 + i, count })),
    { temIndex: 7, count: 40, timeLimit: 50, lifes: 5 },
    { temIndex: 8, count: 40, timeLimit: 50, lifes: 5 },
    { temIndex: 9, count: 54, timeLimit: 70, lifes: 5 },
  ],
  [
    { ...flashed, type: 'option' },
    flashed,
    ...[5, 1, 2, 3, 4].map((disturbMode) => ({ ...flashed, disturbMode })),
    { group: 'beadToDigit', type: 'fill', time: 1500, op1: [2, 3], writeTimes: 20_000 },
    { ...watch, place1: [3], writeTimes: 20_000 },
    { group: 'table', type: 'fill', time: -1, place1: [3], ...sums },
    { group: 'formsDrawBead', type: 'fill', time: -1, place1: [3], ...sums },
    { group: 'digitChoiceBead', type: 'fill', time: -1, op1: [3] },
  ],
];
/** The part with beads asks another kind in each round. */
const beadKinds = [7, 10, 11];

/** Creates a room with the questions of the class contest. */
const ofLesson = (id: number, name: string, teams: 0 | 2): ContestRoom =>
  classRoom(id, name, {
    template: 'light',
    teams,
    props: true,
    parts: lesson[0],
    templates: lesson[1],
    inTurn: beadKinds,
  });

const classRooms: ContestRoom[] = [
  ofLesson(7, '班级大赛', 0),
  ...Object.entries(classGames).map(([kind, room]) => ofClass(kind as ClassKind, room)),
  ofLesson(16, '红蓝大赛', 2),
];

type LiveRoom = Pick<ContestRoom, 'id'> & Pick<RoomSettings, 'time' | 'parts'> & Partial<RoomSettings>;

/** Sums as in other games. After every three of them, beads are shown for a moment. */
const forStrips: ContestTemplate[] = [...growing, { group: 'beadToDigit', type: 'fill', time: 4000, op1: [2, 3] }];
const stripParts = (slots: number): RoundPart[] =>
  Array.from({ length: Math.ceil(slots / 4) }, (_, i) => [
    { temIndex: i < 3 ? 0 : i < 8 ? 1 : 2, count: 3 },
    { temIndex: growing.length, count: 1 },
  ]).flat();

/** A game whose teams are above the questions. */
const onStrip = (gameType: 'again' | 'boat') => ({
  gameSettings: { gameType, studentCanControlSpeed: true },
  time: 120,
  parts: stripParts(120),
  templates: forStrips,
});

/** Settings of each live game's room. There are enough questions for one a second, so the clock ends the round. */
const liveSettings: Readonly<Record<GameType, LiveRoom>> = {
  again: { id: 3, ...onStrip('again') },
  boat: { id: 4, ...onStrip('boat') },
  relay: { id: 5, time: 240, parts: legParts, templates: legs.flat(), spoken: spokenOnMaps },
  castle: {
    id: 6,
    gameSettings: { gameType: 'castle', roleSelectWaitTime: 20 },
    time: 203,
    parts: battleParts(200),
    templates: forBattles,
    spoken: spokenOnMaps,
  },
};

const liveRooms = Object.entries(liveSettings).map(([game, { id, ...more }]): ContestRoom => {
  const gameType = game as GameType;
  const { name, teams, lives } = liveGames[gameType];
  return { id, name, settings: { ...alone, gameSettings: { gameType }, teams, heart: lives, ...more } };
});

/** Returns the name of a room's game, or "" for a race. */
export const gameOf = ({ template, teams, topic, gameSettings: { gameType, mode } }: RoomSettings) =>
  template === 'light' && teams ? 'lightTeams' : (template ?? gameType ?? topic ?? mode ?? '');

/** All rooms, ordered by number. A school has them from its first day. */
export const rooms: readonly ContestRoom[] = [
  { id: 1, name: '冲刺赛', settings: { ...alone, gameSettings: {}, time: 0, parts: growingParts(20) } },
  {
    id: 2,
    name: '闯关赛',
    settings: {
      ...alone,
      gameSettings: { mode: 'level', levelSettings, studentCanControlSpeed: true },
      time: 193,
      parts: levelParts,
      templates: [...levels],
      spoken: spokenInLevels,
    },
  },
  ...liveRooms,
  ...classRooms,
  {
    id: 17,
    name: '乘除赛',
    settings: {
      ...alone,
      topic: 'products',
      gameSettings: { mode: 'level', levelSettings: productSettings },
      time: 193,
      parts: productParts,
      templates: products,
    },
  },
];
