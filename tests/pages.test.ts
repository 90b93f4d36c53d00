import { expect, test } from 'vitest';
import { pages } from '../game/pages';
import { openSchool } from './bench/school';

/** Side by side: a login elsewhere ends an earlier one. */
const accounts = ['xiaoyu', 'lele', 'kexin'];

test('every page opens without an error or a missing file', { timeout: 600_000, retry: 1 }, async () => {
  const school = await openSchool();
  const left = pages.map(({ path }) => path);
  const bad: string[] = [];
  const openAll = async (account: string) => {
    const pupil = await school.pupil({ handClock: true });
    await pupil.session(account);
    for (let path = left.shift(); path; path = left.shift()) {
      await pupil.open(path);
      await pupil.game().catch((error: Error) => pupil.errors.push(error.message));
      bad.push(...pupil.errors.splice(0).map((error) => `${path}: ${error}`));
    }
  };
  await Promise.all(accounts.map(openAll));
  await school.close();
  expect(bad).toEqual([]);
});
