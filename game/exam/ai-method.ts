import { random } from '../../engine';

/**
 * Difficulty of the next question: its level, the digits of its operands or terms, or how many terms of each length it
 * has.
 */
export interface QuestionRequest {
  /** Higher levels have smaller numbers. */
  levelId?: number;
  /** Digits of each term. */
  place?: number;
  /** Digits of the first and the second operand. */
  op1?: number;
  op2?: number;
  /** `placeK`: how many terms have K digits. */
  [place: `place${number}`]: number | undefined;
}

const MOST_DIGITS = 20;
/** Most rounds in which terms are exchanged. Without a limit, the loop would never end if nothing can be changed. */
const MOST_ROUNDS = 1001;

/** State of a test that adapts to the pupil. */
export const $_AI_cache = {
  qparams: {} as QuestionRequest,
  /** Empty before the first question. */
  lastQparms: {} as QuestionRequest,
  /** Number of right answers in a row, and of wrong ones. One of them is always 0. */
  continuityRightCount: 0,
  continuityWrongCount: 0,
  levelMin: 30,
  levelMax: 1,
  placeMin: 1,
  placeMax: 10,
  opMin: 1,
  opMax: 10,
  /**
   * `getParamByN` doesn't change terms with this many digits or more. It also stops adding terms when there are this
   * many shorter ones.
   */
  maxPlace: 10,
  /** Most terms after all terms have changed their length. */
  maxNcount: 20,
  /** Total number of digits in the next question, or 0 before the first change. */
  userNnum: 0,
};

const field = (digits: number) => `place${digits}` as const;
const countsOf = (request: QuestionRequest): [digits: number, terms: number][] =>
  Object.entries(request).flatMap(([name, terms]) => {
    const digits = Number(/^place(\d+)$/.exec(name)?.[1]);
    return digits > 0 && Number(terms) > 0 ? [[digits, Number(terms)]] : [];
  });

/** Makes the next question harder after right answers and easier after wrong ones. */
export const $_AI_method = {
  /** Returns the total number of digits in a question. */
  getN: (request: QuestionRequest): number =>
    countsOf(request).reduce((sum, [digits, terms]) => sum + digits * terms, 0),

  getParam(): QuestionRequest {
    const last = lastRequest();
    const n = $_AI_method.getN(last);
    console.info('字数n:', n);
    if (n) return $_AI_method.getParamByN();
    if (last.op1 || last.op2) return $_AI_method.getParamByOp();
    if (last.levelId) return $_AI_method.getParamByLevelId();
    if (last.place) return $_AI_method.getParamByPlace();
    return last;
  },

  getParamByLevelId(): QuestionRequest {
    const request = lastRequest();
    const { levelMin, levelMax } = $_AI_cache;
    const levelId = request.levelId ?? levelMin;
    const way = streak(3);
    if (way > 0 && levelId > levelMax) {
      console.info('根据答题情况，考虑提高级别');
      request.levelId = levelId - 1;
    } else if (way < 0 && levelId < levelMin) {
      console.info('根据答题情况，考虑降低级别');
      request.levelId = levelId + 1;
    }
    return request;
  },

  getParamByPlace(): QuestionRequest {
    const request = lastRequest();
    const { placeMin, placeMax } = $_AI_cache;
    const place = request.place ?? placeMin;
    const way = streak(2);
    if (way > 0 && place < placeMax) {
      console.info('根据答题情况，考虑提高位数');
      request.place = place + 1;
    } else if (way < 0 && place > placeMin) {
      console.info('根据答题情况，考虑降低位数');
      request.place = place - 1;
    }
    return request;
  },

  /** Changes one operand by one digit. Which operand is tried first is random. */
  getParamByOp(): QuestionRequest {
    const request = lastRequest();
    const { opMin, opMax } = $_AI_cache;
    const operands = (['op1', 'op2'] as const).filter((name) => request[name]);
    if (random() > 0.5) operands.reverse();
    const way = streak(2);
    const free = operands.find((name) => (way > 0 ? request[name]! < opMax : request[name]! > opMin));
    if (way && free) request[free] = request[free]! + way;
    return request;
  },

  /** Adapts the total number of digits to the pupil. */
  getParamByN(): QuestionRequest {
    const request = lastRequest();
    const { maxPlace, maxNcount, continuityRightCount: right, continuityWrongCount: wrong } = $_AI_cache;
    const n = $_AI_method.getN(request);
    const counts = new Array<number>(MOST_DIGITS + 1).fill(0);
    for (const [digits, terms] of countsOf(request)) {
      if (digits >= maxPlace || digits > MOST_DIGITS) continue;
      counts[digits] = terms;
      delete request[field(digits)];
    }
    const total = () => counts.reduce((sum, terms) => sum + terms, 0);
    // All terms are too long to be changed.
    if (!total()) return request;

    const average = n / total();
    const change = (0.1 * ((right || wrong) - 1) + 0.5) * average + 0.5;
    const target = ($_AI_cache.userNnum || n) + (right ? change : -change);
    $_AI_cache.userNnum = Math.ceil(Math.max(2, target));

    /** Gives all terms another length. */
    const move = (from: number, to: number, share: number) => {
      const digits = Math.round(share * $_AI_cache.userNnum);
      $_AI_cache.userNnum = digits;
      counts[from] = 0;
      counts[to] = Math.min(maxNcount, Math.max(2, Math.round(digits / to)));
    };
    const isHarder = $_AI_cache.userNnum >= n;
    let left = Math.round($_AI_cache.userNnum - n);
    for (let round = 0; left && round < MOST_ROUNDS; round++) {
      console.debug('[getParamByN]', total(), left);
      const low = counts.findIndex(Boolean);
      const high = counts.findLastIndex(Boolean);
      if (low !== high) {
        const [from, way] = left > 0 ? [low, 1] : [high, -1];
        if (from + way <= MOST_DIGITS) {
          counts[from]!--;
          counts[from + way]!++;
        }
        left -= way;
      } else if (isHarder) {
        if (counts[low]! >= 10 && low < MOST_DIGITS) {
          move(low, low + 1, 0.8);
          break;
        }
        if (counts[low]! >= maxPlace) break;
        counts[low]!++;
        left = Math.max(0, left - low);
      } else {
        if (counts[low]! <= 3 && low > 1) {
          move(low, low - 1, 1.2);
          break;
        }
        if (counts[low]! <= 2) break;
        counts[low]!--;
        left = Math.min(0, left + low);
      }
    }
    if (!total()) counts[1] = 2;
    counts.forEach((terms, digits) => terms && (request[field(digits)] = terms));
    return request;
  },
};

const lastRequest = (): QuestionRequest => {
  const { qparams, lastQparms } = $_AI_cache;
  return { ...(Object.keys(lastQparms).length ? lastQparms : qparams) };
};

/** Returns 1 after at least this many right answers in a row, -1 after as many wrong ones, and otherwise 0. */
function streak(least: number): 1 | -1 | 0 {
  const { continuityRightCount, continuityWrongCount } = $_AI_cache;
  return continuityRightCount >= least ? 1 : continuityWrongCount >= least ? -1 : 0;
}

// ---- how much a question is worth

/** Returns the score of a question with `count` terms of `place` digits each. `e` is the share that counts. */
const scoreOf = (e: number, place: number, count: number) => 2 ** (place - 1) * (100 * count + 400) * e;

/** Returns the missing one of score, digits and number of terms. */
export function method__mode_listen_calculateUnknown(
  e?: number,
  score?: number,
  place?: number,
  count?: number,
): number {
  if (!e) return 0;
  if (score && count && !place) return Math.log2(score / ((100 * count + 400) * e)) + 1;
  if (score && place && !count) return (score / (2 ** (place - 1) * e) - 400) / 100;
  if (count && place && !score) return scoreOf(e, place, count);
  return 0;
}

export interface ScoreRow {
  /** Number of terms. */
  n: number;
  /** Digits of each term. */
  p: number;
  score: number;
}

/** State of the current test. */
export const $_mathod_cache = {
  mode: '',
  rule: '',
  /** The pupil's ability, on the scale of the score table. */
  userScore: 0,
  /** Credit that the test brings. */
  vScore: 0,
  listenConfig: { listenScoreTable: [] as ScoreRow[], maxNcCount: 10, maxPlace: 8 },
};

export function initListenScoreTable(): void {
  const config = $_mathod_cache.listenConfig;
  config.listenScoreTable = [];
  for (let n = 1; n <= config.maxNcCount; n++)
    for (let p = 1; p <= config.maxPlace; p++)
      config.listenScoreTable.push({ n, p, score: Math.round(scoreOf(1, p, n)) });
}
