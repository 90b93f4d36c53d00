/*
 * Checks the factor lengths of practice papers, with the server's own generator in place of
 * requests.
 */
import { expect, test, vi } from 'vitest';
import { paper } from '../../../server/questions';

vi.stubGlobal('window', {});
vi.mock('../../core/api', () => ({
  Api: { makePaper: ({ templates }: { templates: string }) => ({ questions: paper(JSON.parse(templates)) }) },
  succeeded: (reply: unknown) => reply,
}));
/**
 * Imported dynamically, because a static import would run before `window` is stubbed.
 */
const { runners } = await import('./runners');

test('the practice for a level with multiplication has factors as long as in the level’s test', async () => {
  for (const [catalogId, digits] of [
    ['2-watch', [3, 2]],
    ['2-watchBead', [4, 3]],
  ] as const) {
    // A question such as "123,*45" splits into factors of 3 and 2 digits.
    const { templates, questions } = await runners.PeloraExam.load({ catalogId });
    expect(questions).toHaveLength(templates.length);
    for (const { q } of questions) expect(q.split(',*').map((factor) => factor.length)).toEqual(digits);
  }
});
