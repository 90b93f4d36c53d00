import { expect, test } from 'vitest';
import { pages } from '../game/pages';
import { openSchool } from './bench/school';

test('every page opens without an error or a missing file', { timeout: 300_000 }, async () => {
  const school = await openSchool();
  const pupil = await school.pupil();
  await pupil.session();
  const bad: string[] = [];
  for (const { path } of pages) {
    await pupil.open(path);
    await pupil.game().catch((error: Error) => pupil.errors.push(error.message));
    bad.push(...pupil.errors.splice(0).map((error) => `${path}: ${error}`));
  }
  await school.close();
  expect(bad).toEqual([]);
});
