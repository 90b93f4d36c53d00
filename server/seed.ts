/*
 * Fills an empty database with a school, its pupils, pictures, homework, a test and a notice, and
 * says how to log in. The homework is written as short tuples, which `partsOf` turns into the form
 * that is stored. Seeding does nothing once there is a school, so it can run at each start.
 * Reading the icons and hashing the passwords come first, because the rows are then written in one
 * callback that doesn't wait for anything. Within it, the order matters: the ids of the school,
 * pupils and homework are needed by the rows that follow.
 */
import { readFile } from 'node:fs/promises';
import { createRequire } from 'node:module';
import type { HomeworkPart, QuestionTemplate } from '../protocol/records';
import { day, now } from './operation';
import { hashPassword } from './passwords';
import { pupilsPassword, pupilWithGiven } from './pupils-password';
import { paper } from './questions';
import type { Store } from './store';

// not translated: names
/** Account, name, sex and picture. The first pupil is the demo login. */
const pupils = [
  ['xiaoyu', '陈小雨', 'girl', 'girl'],
  ['yiming', '王一鸣', 'boy', 'boy'],
  ['siyuan', '李思源', 'boy', 'fox'],
  ['lele', '张乐乐', 'girl', 'panda'],
  ['zihan', '刘子涵', 'girl', 'rabbit-face'],
  ['xingchen', '赵星辰', 'boy', 'lion'],
  ['kexin', '周可心', 'girl', 'koala'],
  ['haoran', '吴浩然', 'boy', 'frog'],
  ['yutong', '孙语桐', 'girl', 'penguin'],
  ['duoduo', '林朵朵', 'girl', 'unicorn'],
  ['xiaochuan', '何小川', 'boy', 'bear'],
  ['tianyu', '马天宇', 'boy', 'tiger-face'],
] as const;
/**
 * Stored as plain text with the homework and the test. No user is added here for this name.
 */
const teacherName = '王老师'; // not translated
/**
 * Name of an icon in the set. The school's row refers to the stored picture by it, as the pupils'
 * rows do with their avatars.
 */
const logo = 'school';

/**
 * A part of a homework. `request`: settings that a template doesn't have, such as the size of a table. If there are
 * several templates, each gets `count` questions.
 */
type Part = [
  name: string,
  count: number,
  template: QuestionTemplate | QuestionTemplate[],
  request?: Record<string, string>,
];

/**
 * Most templates spread this last, so it would override a `queType` written before it. `played`
 * spreads `own` after it, and so a game can have another type, such as "continue_minus".
 */
const sums = { queType: 'plus,minus', queFrom: 'custom' } as const;

/** Returns a homework part with three sums that are played in a game. */
const played = (id: string, name: string, own: Partial<QuestionTemplate> = {}, request?: Part[3]): Part => [
  '游戏模板',
  3,
  { group: 'game', id, name, isHorizontal: true, place1: [3], ...sums, ...own },
  request,
];

/** A table in which single digits are multiplied. */
const timesTable = { type: 'multiply', row: '3', col: '4', op1MaxBit: '1', op1MinBit: '1', op2MaxBit: '1' };

/** Homework of a new school. Together with the level tests, it has every kind of question. */
export const homeworks: { name: string; remark: string; days: number; parts: Part[] }[] = [
  {
    name: '每天五分钟',
    remark: '先看清楚，再动手。算完检查一遍！',
    days: 2,
    parts: [
      ['数码秒记', 8, { group: 'memory', type: 'fill', time: 2000, op1: [3, 4] }],
      ['看心算', 10, { group: 'watch', type: 'fill', time: -1, place1: [3], ...sums }],
    ],
  },
  {
    name: '周末珠心算小练习',
    remark: '大家这周进步很大！听算部分慢慢听，先想好再写。',
    days: 7,
    parts: [
      ['闪电算', 12, { group: 'light', type: 'fill', time: 1200, place1: [4], ...sums }],
      ['读珠', 10, { group: 'beadToDigit', type: 'fill', time: -1, op1: [2, 3] }],
      [
        '听心算',
        10,
        { group: 'listen', type: 'fill', time: 1000, speed: 2, showNumber: 1, place1: [3], place2: [1], ...sums },
      ],
      ['拨珠', 8, { group: 'digitDrawBead', type: 'fill', time: -1, op1: [2, 3] }],
    ],
  },
  {
    name: '边玩边算',
    remark: '算对了，故事才会往下走。玩得开心！',
    days: 9,
    parts: [
      played('shootsun', '射太阳'),
      played('boxing', '拳击'),
      played('baby', '喂宝宝'),
      played('castle', '保卫城堡'),
      played('deepsea', '深海寻宝'),
      played('fireworks', '放烟花'),
      played('fish', '钓鱼'),
      played('hair', '理发店', { isHorizontal: false }),
      played('jigswa', '拼图'),
      played('stomach', '大胃王'),
    ],
  },
  {
    name: '耳朵和算珠',
    remark: '听清楚再拨珠。口诀想一想，再选。',
    days: 12,
    parts: [
      ['选珠', 8, { group: 'digitChoiceBead', type: 'fill', time: -1, op1: [2, 3] }],
      ['听数拨珠', 6, { group: 'listenPluckBead', type: 'fill', speed: 2, op1: [2, 3] }],
      ['听珠', 8, { group: 'listenBeadToDigit', type: 'fill', speed: 2, op1: [3, 4] }],
      ['口诀选择', 8, { group: 'formulaOpt', type: 'fill', modeType: 'formula' }],
      ['选算式', 5, { group: 'formulaOpt', type: 'fill' }],
    ],
  },
  {
    name: '一心二用',
    remark: '两边一起算，不着急。表格一格一格填。',
    days: 14,
    parts: [
      ['一脑双算', 8, { group: 'doubleCal', type: 'fill', time: 2000, place1: [3], ...sums }],
      ['听闪算', 8, { group: 'listenLight', type: 'fill', time: 1000, speed: 2, place1: [3], ...sums }],
      ['思维表格', 6, { group: 'table', type: 'fill', time: -1, place1: [3], ...sums }],
      ['表格算', 2, { group: 'tabulation', type: 'fill', time: -1 }, timesTable],
      [
        '数字方阵',
        4,
        { group: 'matrix', type: 'fill', time: 6000, place1: [6], queType: 'plus' },
        { row: '2', col: '3' },
      ],
    ],
  },
  {
    name: '和时间赛跑',
    remark: '倒计时开始就别停！对错做完再看。',
    days: 16,
    parts: [
      [
        '三分钟看心算',
        15,
        {
          group: 'watch',
          type: 'fill',
          time: -1,
          readTimes: 10_000,
          timeLimit: 3,
          answerMode: 'last',
          place2: [3],
          ...sums,
        },
      ],
      ['快闪', 8, { group: 'light', type: 'fill', time: 900, answerMode: 'last', place1: [5], ...sums }],
      [
        '能不能整除',
        10,
        { group: 'light', type: 'fill', time: 1500, queType: 'divide', modeType: 'divisible', op1: [2] },
      ],
      [
        '乘方和开方',
        2,
        (['pow2', 'sqrt2', 'pow3', 'sqrt3'] as const).map((queType) => ({
          group: 'watchBead',
          type: 'fill',
          queType,
        })),
      ],
    ],
  },
  {
    name: '眼睛追上算珠',
    remark: '算珠会变小，也会往上走。眼睛跟紧它，在心里算。',
    days: 18,
    parts: [
      [
        '大珠、中珠、小珠',
        3,
        (['large', 'medium', 'small'] as const).map((beadSize) => ({
          group: 'beadToDigit',
          type: 'fill',
          time: 2000,
          beadSize,
          op1: [3],
        })),
      ],
      [
        '往上走的算珠',
        3,
        (['large', 'small'] as const).map((beadSize, i) => ({
          group: 'beadAddDigit',
          type: 'fill',
          speed: 15,
          beadNumber: 2 + i,
          beadSize,
          place2: [4],
          ...sums,
        })),
      ],
      [
        '从上往下的方阵',
        3,
        { group: 'matrix', type: 'fill', time: 6000, place1: [8], queType: 'plus' },
        { row: '4', col: '2', display: 'topToBottom' },
      ],
      [
        '从左往右的方阵',
        3,
        { group: 'matrix', type: 'fill', time: 6000, place1: [8], queType: 'plus' },
        { row: '2', col: '4', display: 'rightToLeft' },
      ],
    ],
  },
  {
    name: '小数和除法',
    remark: '小数点对齐了再算。除不尽的，保留两位小数。',
    days: 20,
    parts: [
      ['思维表格', 3, { group: 'table', type: 'fill', time: -1, place0: [2], place00: [1], ...sums }],
      ['画珠练习', 3, { group: 'formsDrawBead', type: 'fill', time: -1, place0: [2], place1: [1], ...sums }],
      ['算珠加起来', 6, { group: 'beadToDigit', type: 'fill', time: 2000, op1: [1, 2], op2: [2, 3] }],
      [
        '两边够不够除',
        6,
        { group: 'doubleCal', type: 'fill', time: 4000, queType: 'divide', modeType: 'divisible', op1: [2] },
      ],
      [
        '除不尽的除法',
        6,
        { group: 'watchBead', type: 'fill', time: -1, queType: 'divide', place2: [1], place1: [1] },
        // This part is the hardest, so half of the answers are enough for the check-in.
        { divisible: '-1', isAIEnabled: 'T' },
      ],
      [
        '只做一次的闪电算',
        8,
        {
          group: 'light',
          type: 'fill',
          time: 1000,
          showAgainTime: 2,
          writeTimes: 30_000,
          isRedo: 'F',
          place2: [3],
          ...sums,
        },
      ],
      // These sums are so long that they pass by.
      played('fireworks', '放烟花', { queType: 'plus', place2: [12] }),
      played(
        'stomach',
        '大胃王',
        { queType: 'continue_minus', isSame: true, place1: undefined, op1: [2], op2: [3] },
        { sameNumber: 'T' },
      ),
    ],
  },
];

/** A test for the class, with the same questions for everybody. */
const test: [name: string, count: number, template: QuestionTemplate][] = [
  ['读珠', 3, { group: 'beadToDigit', type: 'fill', time: -1, op1: [2, 3] }],
  ['看心算', 5, { group: 'watch', type: 'fill', time: -1, place1: [3], place2: [1], ...sums }],
  ['闪电算', 2, { group: 'light', type: 'fill', time: 1500, place1: [3], ...sums }],
];

/**
 * The ids count from 1 in each homework, so they are unique only within it. `JSON.stringify`
 * leaves out fields that are undefined, which is how a game with `place1: undefined` loses the
 * `[3]` that `played` sets. `qcounts` has one entry for each template: four templates with a count
 * of 2 give `[2,2,2,2]`, which is eight questions.
 */
export const partsOf = (parts: Part[]): HomeworkPart[] =>
  parts.map(([name, count, template, request], index) => {
    // Accepts one template or a list. Only the outer list is flattened, so ranges like `op1: [2,
    // 3]` inside a template stay whole.
    const templates = [template].flat();
    // Names each type once, in the order of the templates: the powers and roots give
    // "pow2,sqrt2,pow3,sqrt3", and three bead sizes without a type give an empty text. The request
    // is spread later and wins, so the times table gets "multiply" although its template has no
    // type, and `isAIEnabled` can become "T".
    const type = [...new Set(templates.map(({ queType = '' }) => queType))].join();
    return {
      id: index + 1,
      name,
      templates: JSON.stringify(templates),
      qparams: JSON.stringify([{ type, isAIEnabled: 'F', ...request }]),
      qcounts: templates.map(() => count),
    };
  });

/**
 * The fields of the icon set that are used here. An icon may be missing, so a name has to be
 * checked against the set when it is added.
 */
interface Icons {
  width: number;
  height: number;
  icons: Record<string, { body: string } | undefined>;
}

/** Creates a school at the first start, with a class of pupils and their homework. */
export async function seed(store: Store): Promise<void> {
  // Asked twice: first to spare a normal start the reading and hashing, then again right before
  // writing, because time passes in between.
  const isThere = () => store.one('select id from schools limit 1') !== undefined;
  if (isThere()) return;
  // Finds the file wherever the package is installed, whatever folder the server was started in.
  const file = createRequire(import.meta.url).resolve('@iconify-json/fluent-emoji-flat/icons.json');
  const { width, height, icons } = JSON.parse(await readFile(file, 'utf8')) as Icons;
  const password = await pupilsPassword(store);
  // Everybody gets the same password, but it is hashed for each pupil. `Promise.all` keeps the
  // order, so `passwords[index]` belongs to `pupils[index]`.
  const passwords = await Promise.all(pupils.map(() => hashPassword(password)));
  // All dates come from this one moment, so they agree even if seeding runs past midnight.
  const today = new Date();

  store.together(() => {
    // Another server may have created it meanwhile.
    if (isThere()) return;
    const schoolId = store.add('schools', { name: '星星珠心算学校', logo })!; // not translated
    for (const name of [logo, ...pupils.map(([, , , avatar]) => avatar)]) {
      // The set holds only the inner elements of an icon, so the `svg` element is put around them
      // here. A name that isn't in the set throws, and the school isn't completed.
      const svg = `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 ${width} ${height}">${icons[name]!.body}</svg>`;
      store.add('pictures', { name, svg });
    }
    // The position gives each pupil a different phone number and birthday. It is also the month,
    // so the third pupil was born on 15 March, eight years before the year of seeding. A
    // thirteenth pupil would get a month that doesn't exist. The ids are kept for handing out the
    // homework.
    const users = pupils.map(([name, realname, sex, avatar], index) =>
      store.add('users', {
        schoolId,
        identity: 'student',
        name,
        mobile: `138000000${String(index + 1).padStart(2, '0')}`,
        password: passwords[index]!,
        realname,
        sex,
        birthday: `${today.getFullYear() - 8}-${String(index + 1).padStart(2, '0')}-15`,
        avatar,
      })!,
    );
    for (const { name, remark, days, parts } of homeworks) {
      // `Date` carries days beyond the end of a month over: 30 January and 9 days is the 39th,
      // which becomes 8 February.
      const deadline = day(new Date(today.getFullYear(), today.getMonth(), today.getDate() + days));
      // The templates and settings are already JSON texts inside the parts, so whoever reads this
      // column has to parse twice.
      const row = { name, teacherName, remark, deadline, parts: JSON.stringify(partsOf(parts)) };
      const hwId = store.add('homeworks', { ...row, createdate: now(today) })!;
      // Every pupil gets every homework: eight of them for twelve pupils make 96 rows.
      for (const userId of users) store.add('userHomeworks', { userId, hwId });
    }
    // Repeats each template for each of its questions, so 3, 5 and 2 give a list of ten. The names
    // of the parts aren't stored.
    const templates = test.flatMap(([, count, template]) => Array.from({ length: count }, () => template));
    // The questions are made once and stored with the test, and not made anew for each pupil. That
    // keeps them the same for the whole class.
    store.add('tests', {
      schoolId,
      name: '珠心算小测验',
      teacherName,
      templatesJson: JSON.stringify(templates),
      questionsJson: JSON.stringify(paper(templates)),
      createdate: now(today),
    });
    // One row serves the whole school, unlike homework, which needs a row for each pupil.
    store.add('notices', {
      schoolId,
      title: '欢迎新同学',
      content: '作业在学校里，游戏在摩天轮上。每天练一练，算得快又准！',
      createdate: now(today),
    });
  });
}

/** Returns how to log in, which is printed when the server starts. */
export async function demoLogin(store: Store): Promise<string> {
  // Pupils who came later may have a new password, which the first ones never had.
  const pupil = (await pupilWithGiven(store)) ?? (await pupilWithGiven(store, true));
  // If neither search finds a pupil whose password is known, only the first account is named,
  // without a password.
  return pupil ? `Log in as "${pupil.name}" with the password "${pupil.password}"` : `Log in as "${pupils[0][0]}"`;
}
