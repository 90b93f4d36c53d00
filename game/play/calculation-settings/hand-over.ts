import { buildRequest, type QuestionRequest } from '../calculation-round';
import type { RoundPlan } from './plan';

/** Returns the request that a round with these settings would send, for another game. */
export function handOverRequest(plan: RoundPlan): QuestionRequest {
  plan.prepare?.();
  return buildRequest(plan.params);
}
