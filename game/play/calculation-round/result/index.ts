/*
 * Turns a finished round into the screen that shows its outcome. `showResult` collects the wrong
 * answers, chooses how to list them, and hands the list over together with the summary and the
 * buttons' actions. Whole tables are drawn as grids by `WrongTables`, and other questions become
 * lines of text with the typed and the right answer. The same wrong answers feed both the list and
 * the round that repeats them.
 */
import { sortOf } from '../../../../protocol/sorts';
import { t } from '../../../kit/fit';
import { thousandSeparator } from '../../../kit/format';
import { mistakeRows, type FillBook } from '../../report/book';
import { factsOf, questionCount, starsWon, verdict } from '../../report/facts';
import type { Summary } from '../../report/sheet';
import { showOutcome } from '../../report/view';
import { isApproximate, resultNote } from '../../../question';
import type { GameParams } from '../params';
import type { FinishedRound, RoundQuestion } from '../types';
import { calculationsOf, questionLine, percent, wrongAnswers, type Answered } from './summary';
import { WrongTables } from './tables';

/**
 * Returns the summary of a round. A race is never lost, but its accuracy also counts the questions that weren't
 * reached.
 */
export function summaryOf({ record, questions, params, group }: FinishedRound, isShort?: boolean): Summary {
  // The record stores success as the text "T", so it can't be tested for truth.
  const isDone = record.isSuccess === 'T';
  if (!params.isSports) return { ...verdict(record, isDone), facts: factsOf(record, { isShort }) };
  // Tables count as one question each: 9 questions in groups of 3 give a total of 3. With 14 right
  // out of 20, the accuracy is 70%, even if only 15 were reached.
  const total = Math.ceil(questions.length / group);
  return {
    title: isDone ? '全部做完！' : '时间到！',
    mascot: 'happy',
    stars: isDone ? starsWon(record) : undefined,
    facts: factsOf(record, {
      isShort,
      between: [
        { name: 'qwrong', icon: 'common/icon-list', caption: '总题数', value: questionCount(total) },
        { name: 'accuracy', icon: 'common/target', caption: '正确率', value: percent(record.qright, total) },
      ],
    }),
  };
}

const tableRows =
  (wrong: readonly Answered[]): FillBook =>
  (list, width) => {
    // Both callbacks below share this object, so the plans of the tables are made once per list
    // and not for each row.
    const tables = new WrongTables(wrong);
    list.name = 'tableQwrongList';
    list.gap = 20;
    list.rowHeight = (row) => tables.heightOf(row);
    list.renderItem = (cell, index) => tables.show(cell, index, width);
    list.data = wrong;
  };

/** Writes a question, and how exact its answer must be. */
function askedText(question: RoundQuestion, params: GameParams): string {
  const text = questionLine(question) + (isApproximate(question, params) ? ' ≈' : '');
  // "5" alone is no quotient of 80,812 ÷ 16.
  return `${text} ${sortOf(question.t)?.isBegun ? t('估首商') : resultNote(question, params)}`.trim();
}

/**
 * An operation table is a single question, but `calculationsOf` gives one row for each of its
 * wrong cells. A question without a typed answer shows an empty text.
 */
const calculationRows = (wrong: readonly Answered[], params: GameParams): FillBook =>
  mistakeRows(
    wrong
      .flatMap(({ questions }) => calculationsOf(questions[0]!))
      .map((question) => ({
        question: askedText(question, params),
        typed: thousandSeparator(question.u ?? ''),
        right: thousandSeparator(question.a),
      })),
  );

/** Shows the result of a round. */
export function showResult(round: FinishedRound): void {
  const { record, params, group, replay, leave } = round;
  const wrong = wrongAnswers(round);
  const isTable = params.mode === 'table' && group > 1;
  // A summary supplied by the round itself takes precedence over `summaryOf`. Without mistakes the
  // list is undefined, not empty.
  showOutcome({
    isWon: record.isSuccess === 'T',
    summary: round.summary?.(round) ?? summaryOf(round),
    mistakes: wrong.length ? (isTable ? tableRows : calculationRows)(wrong, params) : undefined,
    // A wrong table is repeated with all its questions, including those that have no mark of their
    // own.
    redo: () => round.redo(wrong.flatMap(({ questions }) => questions)),
    replay,
    leave,
  });
}
