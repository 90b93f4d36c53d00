/*
 * Expands a compact notation into the full list of question templates of each level test. The
 * catalogue gives each table number a family of papers and, except for beginners, an operation.
 * `levelTable` looks both up, walks through the family's groups and runs in the order in which
 * they are written, and turns each code into operands or question types. The timing is then chosen
 * from the group, the number of digits and the family. Position matters throughout: moving a
 * catalogue entry renumbers the tables, and moving a key or run changes the order of questions.
 */
import type { QuestionKind } from '../kinds';
import type { QuestionTemplate } from '../records';
import { TemplateTiming as time } from './timing';

/**
 * Papers of a family: for each group of kinds, the questions. Each entry describes a question, and "*3" repeats it
 * three times:
 * - "34": a number of 3 or 4 digits
 * - "1x3|4": three or four terms of 1 digit
 * - "3:1,1:2": one term of 3 digits and two of 1 digit
 * - "f2:5": practises formulas of the table
 * - "op": only the table's operation
 * - "open": the same, but a table may mix in other operations
 * - "-": nothing further
 */
type Family = Record<string, string>;

/**
 * Shared by E and H, which spread it first, so that these groups open their papers.
 */
const numbersOfE: Family = {
  memory: '34567*8',
  'beadToDigit digitDrawBead listenDrawBead': '3 4 5 56 6',
};
const numbersOfB: Family = {
  memory: '45678*8',
  'beadToDigit digitDrawBead': '4 56*2 78*2',
  listenDrawBead: '456*2 678 78*2',
};

/**
 * The order of the keys is the order in which the groups are asked. A key that names several kinds
 * gives each of them the full list of runs: "watch listen" with "op*7" makes 7 questions to watch,
 * then 7 to listen to.
 */
const families = {
  A: {
    memory: '12*3 3456*5',
    'beadToDigit digitDrawBead listenDrawBead': '12 2 3 4 5',
    'watchBead listenBead': '2:5*2 2:10*2 3:3*2 op*2',
    beadAddDigit: '3:1,2:1,1:3*5',
    formsDrawBead: '2:5*2 3:5*3',
    'watch listen': '2:3*2 2:5*3 -*3',
    light: '2:3 2:3|5 2:5 -*2',
  },
  B: { ...numbersOfB, 'watchBead listenBead watch listen': 'op*7' },
  C: {
    memory: '45678*8',
    'beadToDigit digitDrawBead': '4 56*2 67*2',
    listenDrawBead: '4567*5',
    'watchBead listenBead watch listen': 'op*7',
  },
  D: {
    memory: '12*3 345*5',
    'beadToDigit digitDrawBead': '1 2 3 4*2',
    listenDrawBead: '12 2 3 4*2',
    'watchBead listenBead': '1:3 1:5 1:10*2 f2:3*2 f2:5*2',
    beadAddDigit: '2:1,1:2*8',
    formsDrawBead: '1:5*2 f2:5*3',
    'watch listen': '1:3*2 1:3|5 1:5*2 1:5|8 1:8*2',
    light: '1:3 1:3|5 1:5 1:5|8 1:8',
  },
  E: { ...numbersOfE, 'watchBead listenBead watch listen': 'op*8' },
  F: {
    memory: '12*3 3456*5',
    'beadToDigit digitDrawBead listenDrawBead': '12 2 3 4 5',
    'watchBead listenBead': '1:10*2 f2:5*2 f2:10*2 op*2',
    beadAddDigit: '3:1,1:3*5',
    formsDrawBead: 'f2:5*5',
    'watch listen': '1:5*2 1:5|10 1:10*2 -*3',
    light: '1:5 1:5|10 1:10 -*2',
  },
  G: {
    memory: '34567*8',
    'beadToDigit digitDrawBead': '3*2 4 5 6',
    listenDrawBead: '3 34 4 5 6',
    'watchBead listenBead': '2:10*2 3:5*2 3:10*2 op*2',
    beadAddDigit: 'op*5',
    formsDrawBead: '3:5*5',
    'watch listen': '2:5*2 2:10*2 3:3*2 -*2',
    light: '2:5 2:10 3:3 -*2',
  },
  H: {
    ...numbersOfE,
    'watchBead listenBead': '3:5*2 3:10*2 4:5*2 open*2',
    beadAddDigit: 'op*5',
    formsDrawBead: '3:5*3 4:5*2',
    'watch listen': '2:10*2 3:3*2 3:5*2 open*2',
    light: '2:10 3:3 3:5 op*2',
  },
  I: {
    'beadToDigit digitDrawBead': '2*2 3*2 4*2',
    listenDrawBead: '1 2 23 3 34 4',
    beadAddDigit: '1:1,2:1*4 1:1,3:1*4',
    formsDrawBead: '1:3,2:1*2 1:3,3:1*3',
    watchBead: '1:2,2:1*3 1:2,3:1*3',
    watch: '1x3*3 1:2,2:1*3',
    listen: '1x3*4 1:2,2:1*4',
    memory: '2*3 3*3 34 4*3',
    light: '1x3*2 1:1,2:1*3',
  },
  J: { ...numbersOfB, 'watchBead listenBead': 'op*8', 'watch listen': 'op*7' },
  K: {
    'beadToDigit digitDrawBead': '1*5 2*5',
    listenDrawBead: '1*4 2*4',
    beadAddDigit: '1x2*5 2x2*5',
    formsDrawBead: '1x3*8',
    watchBead: '1x3*10',
    memory: '1*10',
  },
  L: {
    'beadToDigit digitDrawBead': '1*5 2*5',
    listenDrawBead: '1*4 2*4',
    beadAddDigit: '1x2*5 2x2*5',
    formsDrawBead: '1x3*8',
    watchBead: '1x2*3 1x3*3 1x3|4 1x4*3',
    memory: '1*5 2*5',
  },
  M: {
    'beadToDigit digitDrawBead listenDrawBead': '1*2 2*2 3*2 4*2',
    beadAddDigit: '1:1,2:1*4 1:1,3:1*4',
    formsDrawBead: '1:3,2:1*2 1:3,3:1*3',
    watchBead: '1:2,2:1*4 1:2,3:1*4',
    'watch listen': '1x3*4 1:2,2:1*4',
    memory: '1*5 2*5',
    light: '1x3*2 1:1,2:1*3',
  },
  N: {
    memory: '4567*8',
    beadToDigit: '4 5 56 67 7',
    'digitDrawBead listenDrawBead': '4 5 56 6 7',
    'watchBead listenBead watch listen': 'op*8',
  },
} satisfies Record<string, Family>;

/** Family and operation of tables 1 to 30. Beginners' tables have no operation. */
const catalogue =
  `A plus,minus|B multiply|B decimal_divide|A minus|C divide|D plus,minus|E multiply|F plus,minus|G plus|
B divide|H plus|B decimal_multiply|C multiply|D plus|I|J multiply|K|H plus,minus|A plus|F minus|
G plus,minus|L|H minus|E divide|F plus|J divide|M|G minus|N multiply|N divide`
    .replaceAll('\n', '')
    .split('|')
    .map((table) => table.split(' ') as [keyof typeof families, string?]);

export const levelTableCount = catalogue.length;

/**
 * The first two rules and the last two are separate halves, because `formulas` slices both lists
 * in the middle to interleave them.
 */
const adding = ['40-50:+10', '40-50:6-9:+', '90-100:+10', '90-100:6-9:+'];
const taking = ['50-40:-10', '50-40:6-9:-', '100-90:-10', '100-90:6-9:-'];
/**
 * Only a table purely for "plus" gets the four rules for adding. Each other operation, even
 * "minus" alone, gets all eight: two for adding, two for taking away, then the same again for the
 * second halves.
 */
const formulas = (op: string) =>
  (op === 'plus'
    ? adding
    : [...adding.slice(0, 2), ...taking.slice(0, 2), ...adding.slice(2), ...taking.slice(2)]
  ).join(',');

type Timing = Pick<QuestionTemplate, 'time' | 'speed'>;

/**
 * `fewestDigits` is the first entry of `op1`, or 0 if the question has none. `quick` is set for
 * families D and F and only affects "watch" and "listen". Kinds that aren't listed get no timing
 * fields at all.
 */
function standardTiming(group: QuestionKind, fewestDigits: number, quick: boolean): Timing {
  const { level } = time;
  // One to four digits give 1, 2, 3 or 4 seconds. From five digits on, the index is past the end
  // and the fallback of 6 seconds applies. "56" counts as five digits, because its smallest number
  // decides.
  const byDigits = [level.timeMFast, level.timeFast, level.timeMedium, level.timeSlow][fewestDigits - 1];
  switch (group) {
    case 'memory':
      return { time: fewestDigits === 1 ? level.timeMFast : level.timeFast };
    case 'beadToDigit':
    case 'digitDrawBead':
      return { time: byDigits ?? level.timeXSlow };
    case 'listenDrawBead':
      return { speed: time.speedFast };
    case 'listenBead':
      return { time: level.timeListenMedium, speed: time.speedFast };
    case 'beadAddDigit':
      return { time: time.timeCancel };
    case 'watch':
      return { time: quick ? level.timeWatchMedium : level.timeWatchXSlow };
    case 'listen':
      return quick
        ? { time: level.timeListenMedium, speed: time.speedFast }
        : { time: level.timeListenFast, speed: time.speedMedium };
    case 'light':
      return { time: level.timeLightMedium };
    default:
      return {};
  }
}

/**
 * Returns the timing for beginners' tables. K and L are the first steps; I and M also have written and spoken
 * calculations.
 */
function beginnerTiming(group: QuestionKind, family: string): Timing {
  const first = family === 'K' || family === 'L';
  switch (group) {
    case 'memory':
      return { time: first ? time.timeMedium : time.timeFast };
    case 'beadToDigit':
    case 'digitDrawBead':
      return { time: family === 'K' ? time.timeCancel : first ? time.timeBeadSlow : time.timeBeadMedium };
    case 'listenDrawBead':
      return { speed: first ? time.speedSlow : time.speedMedium };
    case 'beadAddDigit':
      return { time: time.timeCancel };
    case 'watch':
      return { time: time.timeWatchSlow };
    case 'listen':
      return { time: family === 'I' ? time.timeSpaceMedium : time.timeSpaceSlow, speed: time.speedMedium };
    case 'light':
      return { time: time.timeSlow };
    default:
      return {};
  }
}

/**
 * "3|5" becomes [3, 5]. A missing text becomes [0], because `Number('')` is 0.
 */
const counts = (text = '') => text.split('|').map(Number);

/**
 * Turns one code of the notation, already without its "*" part, into the fields that it
 * determines. The order of the checks matters: fixed words, plain digits and "x" codes return
 * early, so that what remains must be a list of places.
 */
function makeUp(code: string, group: QuestionKind, table: number, op?: string): Partial<QuestionTemplate> {
  if (code === '-') return {};
  // Each character is a separate choice: "34" becomes `op1: [3, 4]`, not the number 34. Therefore
  // no choice can have more than 9 digits.
  if (/^\d+$/.test(code)) return { op1: [...code].map(Number) };
  if (code.includes('x')) {
    const [digits, terms] = code.split('x');
    return { op1: counts(digits), op2: counts(terms) };
  }
  // Beginners' tables have no operation, so their "beadAddDigit" questions don't get this flag.
  const first: Partial<QuestionTemplate> = op && group === 'beadAddDigit' ? { maxBitFirst: 'T' } : {};
  if (code === 'op') return { ...first, queType: op };
  // Table 18 is the only one that mixes in multiplication and division. In the other tables of
  // family H, "open" has the same result as "op".
  if (code === 'open') return { ...first, queType: table === 18 ? 'plus,minus,multiply,divide' : op };
  const formula = code.startsWith('f');
  const places = code.replace('f', '').split(',');
  // "3:1,1:3|5" becomes `place3: [1]` and `place1: [3, 5]`. The number of digits must be a single
  // character, because the terms are read from the third character on. Without an operation,
  // neither `queFrom` nor `queType` is set.
  return {
    ...first,
    ...Object.fromEntries(places.map((place) => [`place${place[0]}`, counts(place.slice(2))])),
    ...(op && (formula ? { queFrom: 'formula', queType: formulas(op) } : { queFrom: 'custom', queType: op })),
  };
}

/** The paper of one level test: a template for each question, in the order in which they are asked. */
export interface LevelTemplateTable {
  templates: QuestionTemplate[];
}

/** Returns a new copy of level table 1 to 30, which the caller may change. */
export function levelTable(table: number): LevelTemplateTable {
  // A number outside the catalogue, such as 0 or 31, finds no entry and ends in the `RangeError`
  // instead of an empty paper.
  const [family, op] = catalogue[table - 1] ?? [];
  if (!family) throw new RangeError(`There is no level table ${table}`);
  const templates = Object.entries<string>(families[family]).flatMap(([groups, runs]) =>
    (groups.split(' ') as QuestionKind[]).flatMap((group) =>
      runs.split(' ').flatMap((run) => {
        // "op*7" gives the code "op" and 7 repeats. Without "*", the question is asked once.
        const [code = '', times = '1'] = run.split('*');
        const asked = makeUp(code, group, table, op);
        // In the first steps, questions whose numbers have two digits are marked with `isSame`.
        // This covers both "2" and "2x2", since both set `op1` to [2].
        const same = (family === 'K' || family === 'L') && asked.op1?.[0] === 2;
        // The repeats of a run share one `asked`, so each gets its own clone. Otherwise, a caller
        // who changes the `op1` of one question would change its repeats too.
        return Array.from({ length: Number(times) }, (): QuestionTemplate => ({
          group,
          type: 'fill',
          ...(op
            ? standardTiming(group, asked.op1?.[0] ?? 0, family === 'D' || family === 'F')
            : beginnerTiming(group, family)),
          ...structuredClone(asked),
          ...(same && { isSame: true }),
        }));
      }),
    ),
  );
  return { templates };
}
