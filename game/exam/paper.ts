import { isAskable } from '../../protocol/askable';
import type { ChapterSetting } from '../../protocol/messages';
import { isSlotKind } from '../../protocol/kinds';
import { storageKeys } from '../../protocol/messages';
import type { Question, QuestionTemplate } from '../../protocol/records';
import { writeTerm } from '../../protocol/writing';
import { t } from '../kit/fit';
import type { PaperQuestion } from '../play/question-kinds/controller';
import { normalize, textOf } from '../play/question-kinds/normalize';

export interface Paper {
  questions: Question[];
  setting: ChapterSetting;
}

const read = (key: string): unknown => JSON.parse(sessionStorage.getItem(key) ?? 'null');

/** Returns the paper that the app has handed over. */
export function handedOver(): Paper | undefined {
  const questions = read(storageKeys.setPeloraQuestions);
  const setting = read(storageKeys.setPeloraChapterSetting) as ChapterSetting | null;
  if (!Array.isArray(questions) || !Array.isArray(setting?.templates)) return undefined;
  return { questions: questions as Question[], setting };
}

/**
 * Describes the size of a question's numbers: "2位5笔" or "1-3位5笔" for a sum. Products and quotients give the digits of
 * each number, a single number its digits, and a table its rows and columns.
 */
export function sizeOf({ q, row, col }: Question): string {
  if (row && col && !q) return [row, col].map((heads) => heads.split(',').length).join('×');
  if (!/^\d+(\.\d+)?(,[-+*/]?\d+(\.\d+)?)*$/.test(q)) return '';
  const terms = q.split(',');
  const digits = terms.map((term) => term.replace(/\D/g, '').length);
  if (/[*/]/.test(q) || terms.length === 1)
    return digits
      .map((size, i) => (i ? writeTerm(terms[i]![0]!) : '') + t('【-x1-】位数', { customize: [size] }))
      .join('');
  const size = [...new Set([Math.min(...digits), Math.max(...digits)])].join('-');
  return t('【-x1-】位【-x2-】笔', { customize: [size, digits.length] });
}

export interface Slots {
  questions: PaperQuestion[];
  templates: QuestionTemplate[];
  /** Slots whose question can't be asked. They become slots that ask nothing. */
  spoilt: number[];
}

/**
 * Returns the slots of a paper, ready to be played. They are copies, so that the page never changes the paper itself.
 */
export function slotsOf({ questions, setting }: Paper): Slots {
  const slots = questions.map((_, i): QuestionTemplate => {
    const slot = setting.templates[i] as Partial<QuestionTemplate> | undefined | null;
    const group = textOf(slot?.group);
    return { ...slot, group: isSlotKind(group) ? group : '' };
  });
  const spoilt: number[] = [];
  const ready = questions.map((from, i) => {
    const question = normalize(from, (setting.qparams as { type?: unknown } | undefined)?.type);
    const { group } = slots[i]!;
    if (isAskable(question, group)) return question;
    if (group !== 'match') spoilt.push(i);
    slots[i]!.group = 'match';
    return { ...question, a: '' };
  });
  if (spoilt.length === questions.length) throw new Error(t('这份试卷没有要做的题'));
  return { questions: ready, templates: slots, spoilt };
}
