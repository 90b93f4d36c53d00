import { answeredIn, type Answered } from '../../protocol/answered';
import { recordLimits } from '../../protocol/limits';
import { attemptsOf } from '../../protocol/marking';
import {
  type LevelTestRecord,
  type PaperKind,
  type PaperMode,
  type PaperRecord,
  type PaperSummary,
  type QuestionTemplate,
  type Reply,
} from '../../protocol/records';
import { earnsStars, rateOf } from '../../protocol/stars';
import { assigned } from '../assigned';
import { marked } from '../marking';
import { calculationsIn, noteAnswers } from '../mistakes';
import { badRequest, doneAt, list, now, whole, type Context, type Handlers } from '../operation';
import { notePractised, practisedIn } from '../practised';
import { eachOfPaper } from '../questions';
import { readPaper } from '../records';
import { Refusal } from '../refusal';
import { inPieces } from '../fair-use';
import { noteSitting } from '../sittings';

const kinds: readonly PaperKind[] = ['homework', 'level', 'chapter', 'test', 'aiTest'];

/**
 * Longest time for a paper, in milliseconds. Earlier versions of the app measure it by the phone's date, which may be
 * changed meanwhile.
 */
const LONGEST_PAPER = 86_400_000;

/** Kinds of paper whose `refId` is a number. */
const numbered: readonly PaperKind[] = ['homework', 'level', 'test'];

export const summary = `id, kind, refId, partId, name, json_extract(templatesJson, '$[0]') as template,
  qright, qwrong, rate, usetime, mode, createdate`;

/** Returns the values for `limit ? offset ?`. */
export const page = (number: string | undefined, size: string | undefined): [limit: number, offset: number] => {
  const count = whole(size, 20, 1, 100);
  return [count, (whole(number, 1, 1, 1e6) - 1) * count];
};

/**
 * Returns the question request of a homework part. It is the first entry of its list, without the settings for the app.
 */
function makeUp(qparams: string | undefined): Record<string, string> {
  const [first] = qparams ? list<Record<string, unknown> | null>(qparams) : [];
  const { isAIEnabled: _isAIEnabled, ...request } = first ?? {};
  const given = Object.entries(request).filter(([, value]) => value !== '' && typeof value !== 'object');
  return Object.fromEntries(given.map(([field, value]) => [field, String(value)]));
}

/**
 * Most milliseconds by which a bad connection can delay a paper. The paper then seems to have been done later than it
 * was.
 */
const LONGEST_WAY = 60_000;

/**
 * Returns when a paper was done. It is never earlier than what the phone did before, because corrections must come
 * after the mistakes.
 */
function dateOf(request: { timestamp?: string; sentAt?: string }, { store, user }: Context): string {
  const done = doneAt(request);
  const { last } = store.one<{ last: string | null }>(
    `select max(createdate) as last from papers
      where userId = ? and createdate > ? and createdate <= ? and timestamp < ?`,
    ...[user.id, now(done), now(new Date(done.getTime() + LONGEST_WAY)), request.timestamp!],
  )!;
  return last ?? now(done);
}

/**
 * Replaces the answers that a redo repeats from earlier results by null, because the pupil may have made or corrected
 * the same mistakes since. They have fewer attempts than the new answers.
 */
function withoutRepeated(answered: readonly Answered[], replies: readonly Reply[]): (Answered | null)[] {
  const attempts = replies.map((reply) => attemptsOf(reply).length);
  const most = Math.max(...attempts);
  return answered.map((answer, i) => (attempts[i]! < most ? null : answer));
}

export const papers = {
  async makePaper({ templates, qparams }, { user }) {
    const slots = list<QuestionTemplate>(templates);
    const isSlot = (slot: QuestionTemplate | null) =>
      typeof slot?.group === 'string' && typeof (slot.queType ?? '') === 'string';
    if (!slots.length || !slots.every(isSlot)) throw badRequest();
    return { questions: await inPieces(user.id, eachOfPaper(slots, Math.random, makeUp(qparams))) };
  },

  async savePaper(request, context) {
    const { store, user } = context;
    const kind = kinds.find((name) => name === request.kind);
    const { timestamp } = request;
    if (!kind || !request.refId || !timestamp) throw badRequest();
    // Writes the same number in the same way, because the paper would otherwise count twice.
    const refId = numbered.includes(kind) ? String(whole(request.refId, 0)) : request.refId;
    const partId = kind === 'homework' ? whole(request.partId, 0) : 0;
    const known = assigned(store, user, { kind, refId, partId });
    const sent = readPaper(request, known?.templates);
    const { templates, questions } = { ...sent, ...known };
    // Every question must have a reply, including those that the pupil didn't reach.
    if (questions.length !== sent.replies.length || (known && templates.length !== questions.length)) {
      throw badRequest();
    }
    const replies = await inPieces(user.id, marked(questions, templates, sent.replies, Boolean(known?.questions)));
    const qright = replies.filter((reply) => reply.r === 'T').length;
    const row = {
      userId: user.id,
      kind,
      refId,
      partId,
      name: request.name ?? '',
      qright,
      qwrong: replies.length - qright,
      rate: rateOf(qright, replies.length),
      usetime: whole(request.usetime, 0, 0, LONGEST_PAPER),
      mode: (request.mode ?? '') as PaperMode,
      createdate: dateOf(request, context),
      timestamp,
      templatesJson: known ? JSON.stringify(templates) : request.templatesJson || '[]',
      questionsJson: known?.questions ? JSON.stringify(questions) : request.questionsJson!,
      resultJson: JSON.stringify(replies),
      otherJson: request.otherJson ?? '',
    };
    const answered = answeredIn(questions, templates, replies);
    const isRedo = row.mode === 'redo';
    const answers = await inPieces(user.id, calculationsIn(isRedo ? withoutRepeated(answered, replies) : answered));
    // Mistakes that are done again have already counted as practice.
    const practised = isRedo ? [] : await inPieces(user.id, practisedIn(answered));
    const keep = () => {
      const id = store.addOwn('papers', row);
      if (id === undefined) return;
      if (earnsStars(row)) noteSitting(store, id, user.id, kind === 'homework' ? Number(refId) : undefined);
      noteAnswers(store, user.id, answers, row.createdate);
      notePractised(store, user.id, row.createdate, practised);
    };
    // A whole class may hand in at the same moment.
    await store.grouped(keep);
    const saved = store.one<PaperSummary>(
      `select ${summary} from papers where userId = ? and kind = ? and refId = ? and partId = ? and timestamp = ?`,
      user.id,
      kind,
      refId,
      partId,
      timestamp,
    );
    return { paper: saved! };
  },

  getPaper({ id }, { store, user }) {
    const found = store.one<PaperRecord>(
      `select ${summary}, templatesJson, questionsJson, resultJson, otherJson from papers where id = ? and userId = ?`,
      whole(id, 0),
      user.id,
    );
    if (!found) throw new Refusal('没有找到这份成绩');
    return { paper: found };
  },

  async listPapers({ kind, pageNum, pageSize }, { store, user }) {
    // An index alone finds the page, so that only papers on it are read.
    const where = `from papers where userId = ? and kind ${kind ? '= ?' : `<> ''`}`;
    const values = kind ? [user.id, kind] : [user.id];
    const ids = store.all<{ id: number }>(
      `select id ${where} order by createdate desc, id desc limit ? offset ?`,
      ...[...values, ...page(pageNum, pageSize)],
    );
    const rows = store.each<PaperSummary>(`select ${summary} from papers where id = ?`, ids);
    return {
      payload: {
        total: store.one<{ total: number }>(`select count(*) as total ${where}`, ...values)!.total,
        records: await inPieces(user.id, rows),
      },
    };
  },

  addCredit({ credit, sourceFrom = '', type = '', note = '', timestamp = '' }, { store, user }) {
    if ([sourceFrom, type, note, timestamp].some((text) => text.length > recordLimits.key)) throw badRequest();
    const row = { userId: user.id, credit: whole(credit, 0), sourceFrom, type, note, timestamp, createdate: now() };
    store.addOwn('credits', row);
    return {};
  },

  levelTests: (_request, { store, user }) => ({
    payload: store.all<LevelTestRecord>(
      `select cast(refId as integer) as level, rate, times, passTime from sittings where userId = ? and kind = 'level'
        order by level`,
      user.id,
    ),
  }),
} satisfies Partial<Handlers>;
