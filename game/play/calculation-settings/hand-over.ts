import { buildRequest, type QuestionRequest } from '../calculation-round';
import type { RoundPlan } from './plan';

/** What another game is given: the request that a round with these settings would send. */
export function handOverRequest(plan: RoundPlan): QuestionRequest {
  plan.prepare?.();
  return buildRequest(plan.params);
}
