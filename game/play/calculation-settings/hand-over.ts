import { buildRequest, type QuestionRequest } from '../calculation-round';
import type { RoundPlan } from './plan';

/**
 * Returns the request that a round with these settings would send, for another game. After a race, it also has the
 * race's settings, so that games with a race of their own begin it.
 */
export function handOverRequest(plan: RoundPlan): QuestionRequest {
  plan.prepare?.();
  const { isSports, qcount_sp, time_sp } = plan.params;
  return { ...buildRequest(plan.params), ...(isSports && { isSports: 'T', qcount_sp, time_sp }) };
}
