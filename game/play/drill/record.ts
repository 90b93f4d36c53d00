import { $_configs } from '../../kit/records';
import { makeRecord } from '../../kit/results';
import type { Round } from '../../ui';
import type { RoundQuestion } from '../calculation-round';
import { isPassed } from '../report/facts';
import type { DrillParams } from './params';

/** Returns the record of a drill, whether it is over or not. */
export function drillRecord({ result }: Round, params: DrillParams, questions: readonly RoundQuestion[]) {
  const { qright, qwrong, qtotal, usetime, score } = result;
  return makeRecord({
    params: { ...$_configs.params, ...params },
    type: params.type,
    mode: params.type,
    usetime,
    score,
    qright,
    qwrong,
    qtotal,
    isSuccess: isPassed(result),
    qparams: params,
    questions: questions.map(({ t, a, q, u, r }) => ({ t, a, q, u, r })),
  });
}
