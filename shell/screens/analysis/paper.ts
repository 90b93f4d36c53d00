/*
 * Fetches a stored result and unpacks it into single answers for the screens.
 */
import type { LocationQuery } from 'vue-router';
import { answeredIn, singly } from '../../../protocol/answered';
import type { Question, QuestionTemplate, Reply } from '../../../protocol/records';
import { Api, succeeded } from '../../core/api';

/** Loads the finished paper or practice round that a screen's address names. */
export async function loadPaper({ kind }: LocationQuery, id: number) {
  // Any `kind` other than "round", even a missing one, loads a paper.
  const reply = kind === 'round' ? await succeeded(Api.getUserPractice({ id })) : await succeeded(Api.getPaper({ id }));
  const { paper } = reply;
  // The three texts are parsed in the order of the names on the left; malformed JSON rejects the
  // promise.
  const [questions, templates, replies] = [paper.questionsJson, paper.templatesJson, paper.resultJson].map(
    (text) => JSON.parse(text) as unknown,
  ) as [Question[], QuestionTemplate[], Reply[]];
  return { paper, templates, answers: [...singly(answeredIn(questions, templates, replies))] };
}
