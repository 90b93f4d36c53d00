import { buildRequest, type QuestionRequest } from '../../calculate';
import type { RoundPlan } from './plan';

/** What another game is given: the request that a round with these settings would send. */
export function handOverRequest(plan: RoundPlan): QuestionRequest {
  const { params } = plan;
  plan.prepare?.();
  const request = buildRequest(params);
  // As in a round: rounding is always written in a line.
  if (params.from === 'round') params.isScroll = 2;
  return request;
}
