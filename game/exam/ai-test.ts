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

/** Initial values, which are restored when a test or a stage begins. */
const bounds = { ...$_AI_cache };

/** Converts a slot to a request. A slot lists all allowed counts, while a request has one. */
const requestOf = (slot: QuestionTemplate): QuestionRequest =>
  Object.fromEntries(
    Object.entries(slot).flatMap(([name, counts]) =>
      /^place\d+$/.test(name) && Array.isArray(counts) ? [[name, Number(counts[0])]] : [],
    ),
  );

/** A test that adapts to the pupil. Each question is created after the answer to the previous one. */
export class AiTest {
  /** Score of each question, and how it was answered. */
  private readonly marks: { worth: number; right: boolean; isSpare: boolean }[] = [];
  /** Set for tests of products or quotients. */
  private readonly kind?: keyof typeof stages;
  private stage = -1;
  /** Whether the test measures the pupil's ability. Only tests of sums do. */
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

  /** Begins the stage to which a question belongs, with numbers of its own. */
  private enter(question: number): void {
    if (!this.kind || stageAt(question) === this.stage) return;
    this.stage = stageAt(question);
    const { op1, op2, follows, least = 0, most = 0 }: Stage = stages[this.kind][this.stage]!;
    if (follows === 'place') return begin({ place: op1 }, { placeMin: least, placeMax: most });
    const sizes = { op1, op2 };
    begin(Object.fromEntries((follows ?? []).map((name) => [name, sizes[name]])), { opMin: least, opMax: most });
  }

  /** Digits of both numbers in a product or quotient. */
  private get operands(): { op1: number; op2: number } | undefined {
    if (!this.kind) return undefined;
    const { op1, op2 }: Stage = stages[this.kind][this.stage]!;
    const { request } = this;
    return { op1: request.place ?? request.op1 ?? op1, op2: request.op2 ?? op2 };
  }

  static of(setting: ChapterSetting): AiTest | undefined {
    const slot = setting.templates[0] as QuestionTemplate | undefined;
    // Tests that go step by step have all their questions from the start.
    return setting.mode && slot && setting.rule !== 'order' ? new AiTest(setting, slot) : undefined;
  }

  answered(right: boolean, { qa = [] }: Question, question: number): void {
    this.enter(question);
    const digits = qa.reduce((sum, term) => sum + term.replace(/\D/g, '').length, 0);
    const { operands, request } = this;
    const wanted = operands ? operands.op1 + operands.op2 : $_AI_method.getN(request) || digits;
    // A right answer to an easier spare question proves nothing, so the same difficulty is requested again.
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

  /** Requests a question of the current difficulty. Returns `undefined` if the request fails. */
  async ask(slot: QuestionTemplate, question: number): Promise<Question | undefined> {
    this.enter(question);
    const { kind, operands, request } = this;
    // Only a new size of sums replaces the slot's own. Rhymes become harder with the same numbers.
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

  /** The score that the pupil has reached, and the credit for it. */
  get result(): AiTestScore {
    // Leaves out the easier spare questions that replace failed requests. They must not lower the pupil's score.
    const followed = this.marks.filter(({ isSpare }) => !isSpare);
    const all = followed.length ? followed : this.marks;
    const mean = (marks: typeof all) => marks.reduce((sum, { worth }) => sum + worth, 0) / Math.max(1, all.length);
    const right = all.filter((mark) => mark.right);
    // The score is the average difficulty that the test has reached, so a few lucky guesses don't keep it up. Without a
    // right answer it can only go down.
    const most = right.length ? Infinity : $_mathod_cache.userScore;
    // Only right answers bring credit.
    return { score: Math.min(most, Math.round(mean(all))), vScore: mean(right) / 1000 };
  }

  /**
   * Passes the score so far to the app, because it counts if the pupil leaves the test now. Questions that weren't
   * reached bring no credit.
   */
  keepScore(unreached: number): void {
    if (!this.hasScore) return;
    const { score, vScore } = this.result;
    const answered = this.marks.length;
    void GApi.post('setAiTestScoreMsg', { score, vScore: (vScore * answered) / (answered + unreached) });
  }

  /** Ends the test. The app stores its answers and adds the credit. */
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

/** Returns the request whose score is nearest to this one. */
function requestFor(score: number): QuestionRequest {
  const { listenScoreTable } = $_mathod_cache.listenConfig;
  const far = (row: { score: number }) => Math.abs(row.score - score);
  // A single number is no question.
  const { n, p } = listenScoreTable.filter(({ n }) => n > 1).reduce((best, row) => (far(row) < far(best) ? row : best));
  return { [`place${p}`]: n };
}
