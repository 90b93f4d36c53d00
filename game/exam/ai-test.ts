import { rhymeLevels, stageAt, stageKind, stages, type Stage } from '../../protocol/levels/ai-test';
import type { AiTestScore, ChapterSetting } from '../../protocol/messages';
import type { Question, QuestionTemplate } from '../../protocol/records';
import { GApi } from '../kit/GApi';
import { call } from '../kit/http';
import {
  $_AI_cache,
  $_AI_method,
  $_mathod_cache,
  initListenScoreTable,
  method__mode_listen_calculateUnknown,
  type QuestionRequest,
} from './ai-method';

/** What holds until a test or a stage begins. */
const bounds = { ...$_AI_cache };

/** Counts of a slot are lists of those allowed; a request has one. */
const requestOf = (slot: QuestionTemplate): QuestionRequest =>
  Object.fromEntries(
    Object.entries(slot).flatMap(([name, counts]) =>
      /^place\d+$/.test(name) && Array.isArray(counts) ? [[name, Number(counts[0])]] : [],
    ),
  );

/** A test whose questions follow the pupil: each is made after the answer to the one before. */
export class AiTest {
  /** What each question was worth, and how it was answered. */
  private readonly marks: { worth: number; right: boolean; isSpare: boolean }[] = [];
  /** Of products and quotients. */
  private readonly kind?: keyof typeof stages;
  private stage = -1;
  /** Tests of sums find what the pupil can do; the others have no score. */
  private readonly hasScore: boolean;

  private constructor({ mode = '', rule = '', score = 0 }: ChapterSetting, slot: QuestionTemplate) {
    this.kind = stageKind(mode);
    const asksRhymes = mode.endsWith('_f');
    this.hasScore = !this.kind && !asksRhymes;
    initListenScoreTable();
    $_mathod_cache.mode = mode;
    $_mathod_cache.rule = rule;
    $_mathod_cache.userScore = score;
    $_mathod_cache.vScore = 0;
    const levels = rhymeLevels.length;
    if (asksRhymes) begin({ levelId: levels }, { levelMin: levels });
    else begin(score ? requestFor(score) : requestOf(slot));
    this.enter(0);
  }

  /** Each stage begins anew, with numbers of its own. */
  private enter(question: number): void {
    if (!this.kind || stageAt(question) === this.stage) return;
    this.stage = stageAt(question);
    const { op1, op2, follows, least = 0, most = 0 }: Stage = stages[this.kind][this.stage]!;
    if (follows === 'place') return begin({ place: op1 }, { placeMin: least, placeMax: most });
    const sizes = { op1, op2 };
    begin(Object.fromEntries((follows ?? []).map((name) => [name, sizes[name]])), { opMin: least, opMax: most });
  }

  /** Digits of both numbers of a product or quotient. */
  private get operands(): { op1: number; op2: number } | undefined {
    if (!this.kind) return undefined;
    const { op1, op2 }: Stage = stages[this.kind][this.stage]!;
    const { request } = this;
    return { op1: request.place ?? request.op1 ?? op1, op2: request.op2 ?? op2 };
  }

  static of(setting: ChapterSetting): AiTest | undefined {
    const slot = setting.templates[0] as QuestionTemplate | undefined;
    // Those that go step by step have their questions from the start.
    return setting.mode && slot && setting.rule !== 'order' ? new AiTest(setting, slot) : undefined;
  }

  answered(right: boolean, { qa = [] }: Question, question: number): void {
    this.enter(question);
    const digits = qa.reduce((sum, term) => sum + term.replace(/\D/g, '').length, 0);
    const { operands, request } = this;
    const wanted = operands ? operands.op1 + operands.op2 : $_AI_method.getN(request) || digits;
    // Right answers to a spare question prove nothing: what was asked for in vain is asked for again.
    if (!right || digits === wanted) {
      $_AI_cache.continuityRightCount = right ? $_AI_cache.continuityRightCount + 1 : 0;
      $_AI_cache.continuityWrongCount = right ? 0 : $_AI_cache.continuityWrongCount + 1;
      $_AI_cache.lastQparms = $_AI_method.getParam();
    }
    const worth = method__mode_listen_calculateUnknown(1, undefined, digits / qa.length, qa.length);
    this.marks.push({ worth, right, isSpare: right && digits < wanted });
  }

  private get request(): QuestionRequest {
    const { lastQparms, qparams } = $_AI_cache;
    return Object.keys(lastQparms).length ? lastQparms : qparams;
  }

  /** A question of the present difficulty; none when the network fails. */
  async ask(slot: QuestionTemplate, question: number): Promise<Question | undefined> {
    this.enter(question);
    const { kind, operands, request } = this;
    // Only sums of other sizes replace the slot's own: rhymes get harder in the same numbers.
    const keepsSize = !$_AI_method.getN(request);
    const rest = Object.entries(slot).filter(([name]) => keepsSize || !/^place\d+$/.test(name));
    const asked = request.levelId
      ? [['queType', rhymeLevels[request.levelId - 1]!.join(',')]]
      : operands
        ? []
        : Object.entries(request).map(([name, count]) => [name, [count]]);
    try {
      const templates = JSON.stringify([Object.fromEntries([...rest, ...asked])]);
      const qparams = operands && JSON.stringify([{ type: kind, ...operands }]);
      return (await call('makePaper', { templates, qparams })).questions[0];
    } catch (error) {
      console.warn('[AiTest]', error);
      return undefined;
    }
  }

  /** What the pupil has reached, and what that earns. */
  get result(): AiTestScore {
    // A cut line brings easier questions, and must not take the pupil's score down.
    const followed = this.marks.filter(({ isSpare }) => !isSpare);
    const all = followed.length ? followed : this.marks;
    const mean = (marks: typeof all) => marks.reduce((sum, { worth }) => sum + worth, 0) / Math.max(1, all.length);
    const right = all.filter((mark) => mark.right);
    // The difficulty that the pupil has found: guesses don't keep it up. With nothing right it can only go down.
    const most = right.length ? Infinity : $_mathod_cache.userScore;
    // Only right answers earn something.
    return { score: Math.min(most, Math.round(mean(all))), vScore: mean(right) / 1000 };
  }

  /** The test is over: the app keeps its answers and books its credit. */
  async saveAiTest(replies: readonly unknown[], questions: readonly Question[]): Promise<void> {
    if (!this.hasScore) return;
    const message = this.result;
    $_mathod_cache.userScore = message.score;
    $_mathod_cache.vScore = message.vScore;
    await Promise.all([
      GApi.post('setAiTestReplies', replies as never),
      GApi.post('setAiTestQuestions', [...questions]),
      GApi.post('setAiTestScoreMsg', message),
    ]);
    console.info('保存成功', replies, questions, message);
  }
}

function begin(qparams: QuestionRequest, own: Partial<typeof bounds> = {}): void {
  Object.assign($_AI_cache, bounds, { qparams, lastQparms: {} }, own);
}

/** What is worth nearest to a score. */
function requestFor(score: number): QuestionRequest {
  const { listenScoreTable } = $_mathod_cache.listenConfig;
  const far = (row: { score: number }) => Math.abs(row.score - score);
  // One number alone asks nothing.
  const { n, p } = listenScoreTable.filter(({ n }) => n > 1).reduce((best, row) => (far(row) < far(best) ? row : best));
  return { [`place${p}`]: n };
}
