import { buildRequest, type QuestionRequest } from '../calculation-round';
import type { RoundPlan } from './plan';

/**
 * Returns the request that a round with these settings would send, for another game. For a race, it also has the
 * race's settings, so that games with a race of their own begin it. After a practice without hearts, the game has none
 * either.
 */
export function handOverRequest(plan: RoundPlan): QuestionRequest {
  plan.prepare?.();
  const { isSports, qcount_sp, time_sp, study } = plan.params;
  return { ...buildRequest(plan.params), ...(isSports ? { isSports: 'T', qcount_sp, time_sp } : { study }) };
}
