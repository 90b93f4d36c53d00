import type { Answered } from '../protocol/answered';
import { isSlotKind } from '../protocol/kinds';
import { recordLimits as limits } from '../protocol/limits';
import type { Question, QuestionTemplate, Reply } from '../protocol/records';
import { factsOf, type RoundRecord } from '../protocol/rounds';
import { badRequest, list } from './operation';
import { Refusal } from './refusal';

type Fields = Readonly<Record<string, string | undefined>>;

const tooLong = () => new Refusal('内容太长了');

/**
 * Returns whether a value is missing, or a text or number with at most `most` characters. Lists and records aren't
 * allowed there.
 */
const isText = (value: unknown, most: number) =>
  value === undefined || value === null || (typeof value !== 'object' && String(value).length <= most);

/** Returns whether a value is a text as above, or a list of texts that are no longer than `most` together. */
const isTexts = (value: unknown, most: number) =>
  isText(value, most) ||
  (Array.isArray(value) && value.every((text) => isText(text, most)) && value.join().length <= most);

/**
 * Returns whether a value can be written as JSON again. A record a hundred thousand levels deep can be read, but not
 * written.
 */
const isShallow = (value: unknown, levels = 10): boolean =>
  typeof value !== 'object' ||
  value === null ||
  (levels > 0 && Object.values(value).every((part) => isShallow(part, levels - 1)));

const isQuestion = (question: Partial<Question> & Answered) => {
  const { t, q, a, u, o, qa, row, col } = question;
  return (
    isText(t, limits.key) &&
    [q, a, row, col].every((text) => isText(text, limits.question)) &&
    isText(u, limits.answer) &&
    [o, qa].every((texts) => isTexts(texts, limits.question)) &&
    isShallow(question)
  );
};

const isAnswer = (reply: Reply | null) => typeof reply?.u === 'string' && reply.u.length <= limits.answer;

const isReply = (reply: Reply | null) =>
  isAnswer(reply) &&
  (reply!.h === undefined ||
    (Array.isArray(reply!.h) && reply!.h.length <= limits.attempts && reply!.h.every(isAnswer)));

/** Checks the length of all fields together, and of each field by which the record will be found again. */
function measure(fields: Fields, keys: readonly string[]): void {
  let length = 0;
  for (const text of Object.values(fields)) length += text?.length ?? 0;
  if (length > limits.text || keys.some((key) => (fields[key]?.length ?? 0) > limits.key)) throw tooLong();
}

/** Returns a list that has an entry for each question of a paper or round. */
function listed<Entry>(text: string | undefined): Entry[] {
  const entries = list<Entry>(text);
  if (entries.length > limits.questions) throw new Refusal('题目太多了，请减少题数 !');
  return entries;
}

/**
 * Reads a paper that a phone sends back. `given`: the templates as they were given out. If they are known, those of the
 * phone are ignored.
 */
export function readPaper(fields: Fields, given?: QuestionTemplate[]) {
  measure(fields, ['timestamp', 'mode', 'partId']);
  if ((fields.refId?.length ?? 0) > limits.refId) throw tooLong();
  const questions = listed<Question | null>(fields.questionsJson);
  const templates = given ?? listed<QuestionTemplate | null>(fields.templatesJson || '[]');
  const replies = listed<Reply>(fields.resultJson);
  const isSound =
    questions.every((question) => question === null || (typeof question === 'object' && isQuestion(question))) &&
    (given || templates.every((slot) => isText(slot?.group, limits.key) && isSlotKind(String(slot?.group ?? '')))) &&
    replies.every(isReply);
  if (!isSound) throw badRequest();
  return { questions, templates, replies };
}

/** Fields that become numbers, because games compare them and add them up. All others stay text. */
const numbers = ['levelId', 'usetime', 'qright', 'qwrong', 'qtotal', 'qcount', 'score', 'timestamp'];

/**
 * Reads a game's round as a phone sends it. Leaves out the fields that every request has, and those that have their own
 * columns.
 */
export function readRound(fields: Fields): Partial<RoundRecord> {
  measure(fields, ['gameName', 'mode', 'levelId', 'timestamp', 'time']);
  const { deviceUuid: _deviceUuid, sentAt: _sentAt, stars: _stars, unRead: _unRead, ...kept } = fields;
  const isNumber = (field: string, text: string) =>
    numbers.includes(field) && text.trim() !== '' && Number.isFinite(Number(text));
  return Object.fromEntries(
    Object.entries(kept).flatMap(([field, text]) =>
      text === undefined ? [] : [[field, isNumber(field, text) ? Number(text) : text]],
    ),
  );
}

/** Returns the questions of a round, or none if they don't have the usual form. Some games store their boards there. */
export function questionsOf(record: Partial<RoundRecord>): (Question | null)[] {
  try {
    const entries = list<Question | null>(factsOf(record).questions || '[]');
    if (entries.length > limits.questions) return [];
    return entries.map((entry) => (entry && typeof entry === 'object' && isQuestion(entry) ? entry : null));
  } catch {
    return [];
  }
}
