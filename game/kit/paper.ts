import type { Reply } from '../../protocol/records';
import { GApi } from './GApi';

/**
 * Stores the answers of a paper and the milliseconds used after each answer, because phones may close the app at any
 * time.
 */
export const keepPaper = (replies: (Reply | null)[], usetime: number): Promise<unknown> =>
  Promise.all([GApi.post('setPeloraReplies', replies), GApi.post('keepTime', Math.round(usetime))]);
