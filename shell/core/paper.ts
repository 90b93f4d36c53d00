import { aiTestMsg, type AiTestMsg } from './aiTest';
import { isTable, spansOf } from '../../protocol/kinds';
import { attemptsOf } from '../../protocol/marking';
import type { PaperKind, PaperMode, Question, QuestionTemplate, Reply } from '../../protocol/records';

/** A paper as the question player or a game plays it. */
export interface Paper {
  kind: PaperKind;
  refId: string | number;
  partId?: number;
  name: string;
  /** `templates[i]` says how `questions[i]` is played. */
  templates: QuestionTemplate[];
  questions: Question[];
  /** The settings of a homework part. */
  qparams?: { type?: string };
  /** Adaptive tests only: the kind, the rule, and the pupil's score before the test. */
  aiTest?: { mode: string; rule: string; score: number };
  /** Data that is stored with the result. */
  other?: AiTestMsg;
  /** When mistakes are redone: the latest answer to every question. Only the wrong ones are asked again. */
  earlier?: Reply[];
  /** Milliseconds used for the earlier answers. */
  earlierTime?: number;
  /** Whether the pupil left the paper early. It then only contains the answered questions. */
  isPart?: boolean;
}

export const modeOf = ({ earlier, isPart }: Paper): PaperMode => (earlier ? 'redo' : isPart ? 'part' : '');

/** The answer stored for a question that wasn't reached in time. Slots without a question count as right. */
const unanswered = ({ a }: Question): Reply => ({ u: '', r: a ? 'F' : 'T', m: 0 });

/** Returns the questions that the page gets: the whole paper, or only those to redo. */
export function asked({ templates, questions, earlier }: Paper): {
  templates: QuestionTemplate[];
  questions: Question[];
} {
  if (!earlier) return { templates, questions };
  const again = <T>(list: readonly T[]) => list.filter((_, i) => earlier[i]?.r !== 'T');
  // Marks where each table begins, so that two tables stay separate when the right answers between them are left out.
  const groups = templates.map((slot: QuestionTemplate | null) => slot?.group ?? '');
  const spans = spansOf(groups);
  const slots = templates.map((slot, i) => (spans[i] && isTable(groups[i]) ? { ...slot, isFirst: true } : slot));
  // The first slot's time limit applies to the whole paper, so it is removed for a redo.
  return { templates: again(slots).map(({ timeLimit: _, ...slot }) => slot), questions: again(questions) };
}

/** Returns one answer for every question of the paper, even if the page returned fewer. */
export function merge({ questions, earlier }: Paper, replies: readonly (Reply | null | undefined)[]): Reply[] {
  if (!earlier) return questions.map((question, i) => replies[i] ?? unanswered(question));
  const most = Math.max(...earlier.map((reply) => attemptsOf(reply).length));
  let next = 0;
  return questions.map((question, i) => {
    const before = earlier[i] ?? unanswered(question);
    if (before.r === 'T') return before;
    const reply = replies[next++];
    if (!reply) return before;
    const { u, r, m } = reply;
    // Game pages store the attempts themselves.
    const attempts = reply.h ?? [...attemptsOf(before), { u, r, m }];
    // Earlier versions left out the attempt at a question that wasn't reached. The server takes the answers with the
    // most attempts for the new ones.
    const missing = Array.from({ length: most + 1 - attempts.length }, () => unanswered(question));
    return { u, r, m, h: [...missing, ...attempts] };
  });
}

/** A finished paper, as it is stored. */
export interface FinishedPaper {
  paper: Paper;
  /** One answer for every question, in order. */
  replies: Reply[];
  /** Time used, in milliseconds. */
  usetime: number;
}

/** The data that a page returns at the end of a paper. */
export interface HandedBack {
  replies: readonly (Reply | null)[];
  questions?: readonly Question[];
  /** Adaptive tests only. */
  score?: number;
}

/** Returns an adaptive test without the questions that the pupil didn't reach. */
export function partOf(paper: Paper, { replies, questions = paper.questions }: HandedBack): Paper {
  const answered = <T>(list: readonly T[]) => list.slice(0, replies.length);
  return { ...paper, templates: answered(paper.templates), questions: answered(questions), isPart: true };
}

/** Combines a paper with the answers that its page returned. `usetime` comes from the page's clock, in milliseconds. */
export function finished(paper: Paper, back: HandedBack, usetime: number): FinishedPaper {
  const { kind, refId, templates, earlier, earlierTime = 0 } = paper;
  // A redo only returns the questions that were asked again, so the paper's own list is used.
  const played = !earlier && back.questions?.length === templates.length ? back.questions : paper.questions;
  const done = { ...paper, questions: tidy(played) };
  const replies = merge(done, back.replies);
  // Redone mistakes don't change the score.
  if (kind === 'aiTest') done.other = aiTestMsg(String(refId), replies, earlier ? paper.other?.score : back.score);
  return { paper: done, replies, usetime: usetime + earlierTime };
}

/** Prepares questions for storage: removes fields that a page has added, and joins choices into one text. */
export const tidy = (questions: readonly Question[]): Question[] =>
  questions.map(({ qa: _, oa, ...question }) => (oa ? { ...question, o: oa.join(',') } : question));
