import { $_configs } from '../../kit/records';
import { makeRecord } from '../../kit/results';
import type { Played } from '../report/facts';
import type { GameParams } from './params';
import type { RoundQuestion, ResultParams } from './types';

/** Data of a finished round from which its record is made. */
export interface RoundEnd {
  questions: readonly RoundQuestion[];
  qparams: unknown;
  isSuccess: boolean;
  levelId?: number;
  /** Stars that the end shows, if they don't follow from these counts. */
  stars?: number;
  result: Played & { score: number };
  /** Milliseconds of loading before the round, and milliseconds in total. */
  pending: number;
  totalUsetime: number;
  /** Name of the game. */
  name: string;
}

/** Creates the record of a finished round. */
export function roundRecord(end: RoundEnd, params: GameParams): ResultParams {
  const { mode, speed, interval, disturb, study, from, type } = params;
  const { pending, totalUsetime, name, qparams, questions } = end;
  const { qright, qwrong, score, usetime: used } = end.result;
  // The clock of a race counts whole seconds.
  const usetime = params.isSports ? Math.floor(used / 1000) * 1000 : used;
  const own = { pending, totalUsetime, mode, speed, interval, disturb, study, name };
  const counts = { mode, qright, qwrong, qtotal: questions.length, score };
  const record = makeRecord({
    params: { ...$_configs.params, ...own },
    qfrom: from,
    type,
    usetime,
    ...counts,
    ...(end.levelId !== undefined && { levelId: end.levelId }),
    qparams,
    ...(end.stars !== undefined && { stars: end.stars }),
    questions: questions.map(({ t, a, q, u, r, row, col }) => ({ t, a, q, u, r, row, col })),
    isSuccess: end.isSuccess,
  });
  return {
    ...record,
    ...counts,
    fun: from.includes('formula') ? 'formula' : 'custom',
    resultJson: record.questionsJson,
    templateJson: record.gameParams,
  };
}
