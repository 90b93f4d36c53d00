import { timeLimitOf } from '../../protocol/kinds';
import { storageKeys, type AiTestScore, type Begun, type ChapterSetting } from '../../protocol/messages';
import type { Question, QuestionTemplate, Reply } from '../../protocol/records';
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

const gameSlot = (templates: readonly QuestionTemplate[]) => templates.find(({ group }) => group === 'game');
export const isGame = ({ templates }: Paper): boolean => Boolean(gameSlot(templates));

/**
 * Returns the address of the page that plays the paper: the question player, or a game if a slot names one. Games read
 * the paper from session storage while they start, so it is stored there first.
 */
export function prepare(paper: Paper): string {
  clearHandOver();
  const { templates, questions } = asked(paper);
  const slot = gameSlot(templates);
  if (!slot) return playerAddress();
  sessionStorage.setItem(storageKeys.setQuestions, JSON.stringify(questions));
  sessionStorage.setItem(storageKeys.setTemplates, JSON.stringify(templates));
  const replies = paper.earlier?.filter(({ r }) => r !== 'T');
  if (replies) sessionStorage.setItem(storageKeys.setReplies, JSON.stringify(replies));
  const { id } = gameOf(slot);
  const game = findGame(`mini/${id}`) ?? findGame(id);
  return game ? gameAddress({ ...game, query: 'mode=exam' }) : playerAddress();
}

/** Returns the data that a page gets after it has loaded. */
export function handed(paper: Paper, chapterName: string, begun?: Begun) {
  const { templates, questions } = asked(paper);
  const setting: ChapterSetting = {
    templates,
    qparams: paper.qparams,
    name: chapterName,
    ...paper.aiTest,
    timeLimit: timeLimitOf(templates),
    begun: begun && { replies: begun.replies, usetime: begun.usetime, time: begun.time, cells: begun.cells },
  };
  return { questions, setting };
}

/** Sends the paper to the loaded page, and then starts it. */
export async function handOver(paper: Paper, chapterName: string, begun?: Begun) {
  const { questions, setting } = handed(paper, chapterName, begun);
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
