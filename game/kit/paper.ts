import type { Reply } from '../../protocol/records';
import { GApi } from './GApi';

/** What is answered of a paper, and the milliseconds used, are safe at once: phones close apps as they like. */
export const keepPaper = (replies: (Reply | null)[], usetime: number): Promise<unknown> =>
  Promise.all([GApi.post('setPeloraReplies', replies), GApi.post('keepTime', Math.round(usetime))]);
