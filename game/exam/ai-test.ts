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

/** Tests of rhymes, products and quotients, and those that go step by step, have their questions from the start. */
const isFixed = ({ mode = '', rule }: ChapterSetting): boolean =>
  rule === 'order' || /_(divide|multiply|f)$/.test(mode);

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

  private constructor({ mode = '', rule = '', score = 0 }: ChapterSetting, slot: QuestionTemplate) {
    initListenScoreTable();
    $_mathod_cache.mode = mode;
    $_mathod_cache.rule = rule;
    $_mathod_cache.userScore = score;
    $_mathod_cache.vScore = 0;
    $_AI_cache.qparams = score ? requestFor(score) : requestOf(slot);
    $_AI_cache.lastQparms = {};
    $_AI_cache.continuityRightCount = 0;
    $_AI_cache.continuityWrongCount = 0;
    $_AI_cache.userNnum = 0;
  }

  static of(setting: ChapterSetting): AiTest | undefined {
    const slot = setting.templates[0] as QuestionTemplate | undefined;
    return setting.mode && slot && !isFixed(setting) ? new AiTest(setting, slot) : undefined;
  }

  answered(right: boolean, { qa = [] }: Question): void {
    const digits = qa.reduce((sum, term) => sum + term.replace(/\D/g, '').length, 0);
    const wanted = $_AI_method.getN(this.request);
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
  async ask(slot: QuestionTemplate): Promise<Question | undefined> {
    const rest = Object.entries(slot).filter(([name]) => !/^place\d+$/.test(name));
    const sizes = Object.entries(this.request).map(([name, count]) => [name, [count]]);
    try {
      const templates = JSON.stringify([Object.fromEntries([...rest, ...sizes])]);
      return (await call('makePaper', { templates })).questions[0];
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
    const rights = all.filter(({ right }) => right);
    const mean = (marks: typeof rights) => marks.reduce((sum, { worth }) => sum + worth, 0) / Math.max(1, all.length);
    // The difficulty that the pupil has found; one right answer and a rest of guesses don't keep it up. Only right answers
    // earn something.
    return { score: rights.length ? Math.round(mean(all)) : 0, vScore: mean(rights) / 1000 };
  }

  /** The test is over: the app keeps its answers and books its credit. */
  async save(replies: readonly unknown[], questions: readonly Question[]): Promise<void> {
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

/** What is worth nearest to a score. */
function requestFor(score: number): QuestionRequest {
  const { listenScoreTable } = $_mathod_cache.listenConfig;
  const far = (row: { score: number }) => Math.abs(row.score - score);
  // One number alone asks nothing.
  const { n, p } = listenScoreTable.filter(({ n }) => n > 1).reduce((best, row) => (far(row) < far(best) ? row : best));
  return { [`place${p}`]: n };
}
