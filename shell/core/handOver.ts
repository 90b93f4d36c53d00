import { spansOf, timeLimitOf } from '../../protocol/kinds';
import {
  storageKeys,
  type AiTestScore,
  type Begun,
  type ChapterSetting,
  type OtherParts,
} from '../../protocol/messages';
import type { Question, Reply } from '../../protocol/records';
import { app } from './app';
import { GameApi } from './gameApi';
import { findGame, fresh, gameAddress } from './games';
import { gameOf } from './groups';
import { asked, type Paper } from './paper';
import { langType } from './texts';

const read = <T>(key: string): T[] | undefined => {
  try {
    const value: unknown = JSON.parse(sessionStorage.getItem(key) ?? '');
    return Array.isArray(value) ? (value as T[]) : undefined;
  } catch {
    return undefined;
  }
};

/** Removes the previous paper's data, so that the next paper doesn't get it. */
export function clearHandOver() {
  for (const key of Object.values(storageKeys)) sessionStorage.removeItem(key);
}

/** Returns the question player's address. The order of the parameters must not change. */
function playerAddress(): string {
  const query = new URLSearchParams({
    ...(app.runEnv === 'dev' && { runEnv: 'dev' }),
    platform: app.platform,
    platformVersion: app.platformVersion,
    mode: 'test',
    appfrom: 'morvik',
    lang: langType.value,
    r: fresh(),
  });
  return `${app.static}game/exam/index.html?${query}`;
}

/**
 * Consecutive slots that the same page plays. Ordinary slots are played by the question player, and game slots by their
 * game. A paper with both kinds is played by several pages, one after the other.
 */
export interface Run {
  from: number;
  to: number;
  /** Id of the game. Missing for the question player. */
  game?: string;
}

/** Returns the run that continues a paper after this many slots. */
export function runAt(paper: Paper, done = 0): Run {
  const { templates, questions } = asked(paper);
  const runs: (Run & { isEmpty: boolean })[] = [];
  templates.forEach((slot, i) => {
    const game = slot.group === 'game' ? gameOf(slot).id : undefined;
    // Slots that ask nothing need no page of their own.
    const isEmpty = !questions[i]?.a;
    const last = runs.at(-1);
    if (!last || !(isEmpty || last.isEmpty || last.game === game)) runs.push({ from: i, to: i + 1, game, isEmpty });
    else Object.assign(last, { to: i + 1 }, last.isEmpty && { game, isEmpty });
  });
  return runs.find(({ to }) => to > done) ?? runs.at(-1) ?? { from: 0, to: 0 };
}

/** Whether a page plays the last slots of the paper. */
export const isLast = (paper: Paper, { to }: Run): boolean => to >= asked(paper).templates.length;

/** Returns the slots that a page plays. */
function slotsOf(paper: Paper, { from, to }: Run) {
  const { templates, questions } = asked(paper);
  // Only the first slot's time limit applies to the paper.
  const slots = templates.slice(from, to).map(({ timeLimit, ...slot }) => (from ? slot : { ...slot, timeLimit }));
  return { templates: slots, questions: questions.slice(from, to) };
}

/**
 * Returns the address of the page that plays this part of the paper. Games read it from session storage while they
 * start, so it is stored there first.
 */
export function prepare(paper: Paper, run = runAt(paper)): string {
  clearHandOver();
  if (!run.game) return playerAddress();
  const { templates, questions } = slotsOf(paper, run);
  sessionStorage.setItem(storageKeys.setQuestions, JSON.stringify(questions));
  sessionStorage.setItem(storageKeys.setTemplates, JSON.stringify(templates));
  const replies = paper.earlier?.filter(({ r }) => r !== 'T').slice(run.from, run.to);
  if (replies) sessionStorage.setItem(storageKeys.setReplies, JSON.stringify(replies));
  const game = findGame(`mini/${run.game}`) ?? findGame(run.game);
  return game ? gameAddress({ ...game, query: 'mode=exam' }) : playerAddress();
}

/** Returns the progress in the parts of the paper that other pages play. */
function othersOf(paper: Paper, { from, to }: Run, replies: Begun['replies']): OtherParts | undefined {
  const { templates } = asked(paper);
  if (!from && to >= templates.length) return undefined;
  const spans = spansOf(
    templates.map(({ group }) => group),
    templates.map(({ isFirst }) => isFirst),
  );
  const before = spans
    .slice(0, from)
    .flatMap((span, slot) => (span ? [replies.slice(slot, slot + span).every((reply) => reply?.r !== 'F')] : []));
  return { before, after: spans.slice(to).filter(Boolean).length };
}

/** Returns the data that a page gets after it has loaded. `begun` is the state of the whole paper. */
export function handed(paper: Paper, chapterName: string, begun?: Begun, run = runAt(paper, begun?.replies.length)) {
  const { templates, questions } = slotsOf(paper, run);
  const setting: ChapterSetting = {
    templates,
    qparams: paper.qparams,
    name: chapterName,
    ...paper.aiTest,
    timeLimit: timeLimitOf(asked(paper).templates),
    begun: begun && {
      replies: begun.replies.slice(run.from),
      usetime: begun.usetime,
      time: begun.time,
      cells: begun.cells,
    },
    others: othersOf(paper, run, begun?.replies ?? []),
  };
  return { questions, setting };
}

/** Sends the paper to the loaded page, and then starts it. */
export async function handOver(paper: Paper, chapterName: string, begun: Begun | undefined, run: Run) {
  const { questions, setting } = handed(paper, chapterName, begun, run);
  await Promise.all([GameApi.post('setPeloraQuestions', questions), GameApi.post('setPeloraChapterSetting', setting)]);
  await GameApi.post('init', { chapterName });
}

/** Reads the score of the adaptive test that the page has returned. */
function aiTestScore(): number | undefined {
  try {
    return (JSON.parse(sessionStorage.getItem(storageKeys.setAiTestScoreMsg) ?? '{}') as Partial<AiTestScore>).score;
  } catch {
    return undefined;
  }
}

/** Reads the results that the page has returned. Fields without a result are `undefined`. */
export const handedBack = () => ({
  replies: read<Reply>(storageKeys.setPeloraReplies),
  questions: read<Question>(storageKeys.setPeloraQuestions),
  score: aiTestScore(),
});
