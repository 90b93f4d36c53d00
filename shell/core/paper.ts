import { aiTestMsg, type AiTestMsg } from './aiTest';
import { isTable, spansOf } from '../../protocol/kinds';
import { attemptsOf } from '../../protocol/marking';
import type { PaperKind, Question, QuestionTemplate, Reply } from '../../protocol/records';

/** A paper as a runner plays it. */
export interface Paper {
  kind: PaperKind;
  refId: string | number;
  partId?: number;
  name: string;
  /** Template i plays question i. */
  templates: QuestionTemplate[];
  questions: Question[];
  /** A homework part's make-up. */
  qparams?: { type?: string };
  /** Only a test that follows the pupil has these: its kind, its rule, and the pupil's score before it. */
  aiTest?: { mode: string; rule: string; score: number };
  /** What is kept with its result. */
  other?: AiTestMsg;
  /** A redo: the reply to every question so far. Only the wrong ones are asked. */
  earlier?: Reply[];
  /** Milliseconds used for them. */
  earlierTime?: number;
}

/** Time may run out before a question comes; a slot that asks nothing can't be wrong. */
const unanswered = ({ a }: Question): Reply => ({ u: '', r: a ? 'F' : 'T', m: 0 });

/** What the page is given: the whole paper, or what is to be done again. */
export function asked({ templates, questions, earlier }: Paper): {
  templates: QuestionTemplate[];
  questions: Question[];
} {
  if (!earlier) return { templates, questions };
  const again = <T>(list: readonly T[]) => list.filter((_, i) => earlier[i]?.r !== 'T');
  // Two tables with something right between them stay two.
  const groups = templates.map((slot: QuestionTemplate | null) => slot?.group ?? '');
  const spans = spansOf(groups);
  const slots = templates.map((slot, i) => (spans[i] && isTable(groups[i]) ? { ...slot, isFirst: true } : slot));
  // The time limit stands on the first slot and is meant for the whole paper.
  return { templates: again(slots).map(({ timeLimit: _, ...slot }) => slot), questions: again(questions) };
}

/** One reply for every question of the paper, whatever the page handed back. */
export function merge({ questions, earlier }: Paper, replies: readonly (Reply | null | undefined)[]): Reply[] {
  if (!earlier) return questions.map((question, i) => replies[i] ?? unanswered(question));
  let next = 0;
  return questions.map((question, i) => {
    const before = earlier[i] ?? unanswered(question);
    if (before.r === 'T') return before;
    const reply = replies[next++];
    if (!reply) return before;
    const { u, r, m } = reply;
    // Game pages keep the attempts themselves.
    const h = reply.h ?? [...attemptsOf(before), { u, r, m }];
    return { u, r, m, h };
  });
}

/** A paper that is over, as it is kept. */
export interface FinishedPaper {
  paper: Paper;
  /** One for every question, in order. */
  replies: Reply[];
  /** Milliseconds. */
  usetime: number;
}

/** What its page has handed back. */
export interface HandedBack {
  replies: readonly (Reply | null)[];
  questions?: readonly Question[];
  /** Of a test that follows the pupil. */
  score?: number;
}

/** `usetime`: by the page's clock. */
export function finished(paper: Paper, back: HandedBack, usetime: number): FinishedPaper {
  const { kind, refId, templates, earlier, earlierTime = 0 } = paper;
  // A redo hands back only what was asked again.
  const played = !earlier && back.questions?.length === templates.length ? back.questions : paper.questions;
  const done = { ...paper, questions: tidy(played) };
  const replies = merge(done, back.replies);
  // Mistakes that are done again change no score.
  if (kind === 'aiTest') done.other = aiTestMsg(String(refId), replies, earlier ? paper.other?.score : back.score);
  return { paper: done, replies, usetime: usetime + earlierTime };
}

/** Questions as they are kept: what a page added for itself is dropped, choices are one text. */
export const tidy = (questions: readonly Question[]): Question[] =>
  questions.map(({ qa: _, oa, ...question }) => (oa ? { ...question, o: oa.join(',') } : question));
