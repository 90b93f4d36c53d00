import { storageKeys, type ChapterSetting } from '../../../protocol/messages';
import { attemptsOf } from '../../../protocol/marking';
import type { Question, QuestionTemplate, Reply } from '../../../protocol/records';
import { creatAns } from '../numbered/answers';

/** A question of the paper. Its four answers to choose from go back to the shell with it. */
export interface QuizQuestion extends Question {
  list: readonly string[];
}

function read<T>(key: keyof typeof storageKeys): T[] {
  try {
    const list: unknown = JSON.parse(sessionStorage.getItem(storageKeys[key]) ?? '');
    return Array.isArray(list) ? (list as T[]) : [];
  } catch {
    return [];
  }
}

/** Reads the paper that the shell has stored. A teacher's preview is stored separately. */
export function readPaper(isPreview: boolean): { questions: Question[]; isHorizontal?: boolean } {
  const questions = read<Question>(isPreview ? 'setTeacherExamQuestions' : 'setQuestions');
  if (!questions.length) throw new Error('出错了，请重试');
  const templates = read<QuestionTemplate>(isPreview ? 'setTeacherExamTemplates' : 'setTemplates');
  const last = templates.at(-1);
  return { questions, isHorizontal: last && last.isHorizontal === true };
}

/** Returns a number for the paper, which stays the same when the paper is continued. */
export const paperSeed = (): number =>
  [...(sessionStorage.getItem(storageKeys.setQuestions) ?? '')].reduce(
    (seed, letter) => (Math.imul(seed, 31) + letter.codePointAt(0)!) | 0,
    0,
  );

/** Reads the earlier replies, for a pupil who repeats wrong questions. */
export const readReplies = (): Reply[] => read('setReplies');

/**
 * Reads the replies to a paper that was interrupted, and the time it has taken so far. The pupil continues from there.
 */
export function readBegun() {
  let setting: Partial<ChapterSetting> = {};
  try {
    setting = JSON.parse(sessionStorage.getItem(storageKeys.setPeloraChapterSetting) ?? '{}') as ChapterSetting;
  } catch {
    // Unreadable data counts as none.
  }
  const { begun: { replies = [], usetime = 0 } = {}, others } = setting;
  return { replies: replies.flatMap((reply) => reply ?? []), usetime, others };
}

/** Returns the server's options if they are four different ones and contain the answer. Otherwise creates new ones. */
export function mended(options: string | undefined, answer: string): string[] {
  const list = options?.split(',') ?? [];
  return new Set(list).size === 4 && list.length === 4 && list.includes(answer) ? list : creatAns(answer);
}

/** Returns the reply to a question, with this attempt added to the earlier ones. */
export const withAttempt = (before: Reply | undefined, { r, u, m }: Reply): Reply => ({
  r,
  u,
  m,
  h: [...(before ? attemptsOf(before) : []), { r, u, m }],
});
