import type { LocationQuery } from 'vue-router';
import { Api, succeeded } from '../../core/api';

/** Loads the finished paper or practice round that a screen's address names. */
export async function loadPaper({ kind }: LocationQuery, id: number) {
  const reply = kind === 'round' ? await succeeded(Api.getUserPractice({ id })) : await succeeded(Api.getPaper({ id }));
  return reply.paper;
}
