import { PASS_RATE } from '../../../protocol/records';
import { rateOf } from '../../../protocol/stars';
import { $_configs } from '../../kit/records';
import { resultOrigin } from '../../kit/results';
import { SApi } from '../../kit/SApi';
import type { Round } from '../../ui';
import type { RoundQuestion } from '../calculation-round';
import type { DrillParams } from './params';

/** Tells the server how a drill went. A result that can't be sent waits on the phone. */
export function sendResult({ result }: Round, params: DrillParams, questions: readonly RoundQuestion[]): void {
  const { qright, qwrong, qtotal, usetime, score } = result;
  const record = {
    ...resultOrigin(),
    gameParams: JSON.stringify({ ...$_configs.params, ...params }),
    type: params.type,
    mode: params.type,
    usetime,
    score,
    qright,
    qwrong,
    qtotal,
    isSuccess: rateOf(qright, qtotal) >= PASS_RATE ? 'T' : 'F',
    qparamsJson: JSON.stringify(params),
    questionsJson: JSON.stringify(questions.map(({ t, a, q, u, r }) => ({ t, a, q, u, r }))),
  };
  SApi.add_game_result(record).catch((error: unknown) => console.warn('[drill sendResult]', error));
}
