import { createHash } from 'node:crypto';
import type { Question, QuestionTemplate } from '../../protocol/records';
import { Refusal } from '../refusal';
import { randomFrom, type Random } from './chance';
import { choices } from './options';
import { makePaper } from './paper';
import { makeQuestions, type Request } from './request';

/**
 * Most characters in a field. All rhymes by name need a tenth of it. Longer lists would take long, because every
 * question goes through them again.
 */
const LONGEST_FIELD = 5000;

function measure(request: object): void {
  if (Object.values(request).some((value) => String(value).length > LONGEST_FIELD)) throw new Refusal('内容太长了');
}

export function* eachQuestion(request: Request, random: Random = Math.random): Generator<Question> {
  measure(request);
  yield* makeQuestions(random, request);
}

export const levelQuestions = (request: Request, random?: Random): Question[] => [...eachQuestion(request, random)];

/**
 * Limit for the work of making options. It grows with the square of an answer's length, because any digit may be the
 * wrong one.
 */
const MOST_WORK = 2e6;

/** Returns random numbers that are the same for the same text. */
const drawnFrom = (text: string): Random => randomFrom(createHash('sha256').update(text).digest().readUInt32LE());

// not translated: the app's own lists are always whole
/**
 * Yields the options for each answer in the request's list. The same list always gets the same options. Otherwise
 * somebody who reopens a paper would see which number stays.
 */
export function* eachOptions(request: Request, random: Random = drawnFrom(String(request.list))): Generator<string> {
  const count = Number(request.option || 4);
  let list: unknown;
  try {
    list = JSON.parse(request.list ?? '');
  } catch {
    throw new Refusal('题目不完整，无法出选项 !');
  }
  if (!Array.isArray(list) || list.length > 1000) throw new Refusal('题目不完整，无法出选项 !');
  if (!(Number.isInteger(count) && count > 1 && count <= 10)) throw new Refusal('选项要在 2 到 10 个之间 !');
  let work = 0;
  for (const item of list as ({ a?: unknown } | null)[]) {
    const text = typeof item?.a === 'object' ? '' : String(item?.a ?? '').trim();
    if (!/^-?\d+(\.\d+)?$/.test(text) || text.length > 200) throw new Refusal('答案不是数字，无法出选项 !');
    work += text.length ** 2;
    if (work > MOST_WORK) throw new Refusal('题目太长了，请减少笔数或位数 !');
    yield choices(random, text, count, request.isSame === 'T').join(',');
  }
}

export const genOptions = (request: Request, random?: Random): string[] => [...eachOptions(request, random)];

/**
 * Yields one question for each template, in order. `qparams` is a question request that fills in what templates leave
 * open. A table takes three slots in a row. Throws a `Refusal` if a template asks for something that doesn't exist.
 */
export function* eachOfPaper(
  templates: readonly QuestionTemplate[],
  random: Random = Math.random,
  qparams: Request = {},
): Generator<Question> {
  for (const request of [qparams, ...templates]) measure(request);
  yield* makePaper(random, templates, qparams);
}

export const paper = (templates: readonly QuestionTemplate[], random?: Random, qparams?: Request): Question[] => [
  ...eachOfPaper(templates, random, qparams),
];
