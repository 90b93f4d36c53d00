// Helpers for the browser tests.
import { mkdirSync } from 'node:fs';
import path from 'node:path';
import { afterAll, afterEach, beforeAll } from 'vitest';
import { openSchool, root, type PupilOptions, type School } from './school';
import type { Pupil } from './pupil';

export { ratios, type PupilOptions, type Ratio } from './school';
export { Game, Pupil } from './pupil';

/** Saves a screenshot of a failed test, and prints the errors of its pages. */
async function keepPicture(pupil: Pupil, name: string) {
  const file = path.join(root, 'shots/failed', `${name.trim().replace(/[^\p{L}\p{N}]+/gu, '-')}.png`);
  mkdirSync(path.dirname(file), { recursive: true });
  await pupil.page.screenshot({ path: file });
  console.error([`Picture of the failure: ${path.relative(root, file)}`, ...pupil.errors].join('\n'));
}

/** Starts one school for all tests of a file. Each test gets its own pupils, and screenshots of them if it fails. */
export function bench() {
  let school: School;
  let pupils: Pupil[] = [];
  beforeAll(async () => void (school = await openSchool()));
  afterEach(async ({ task }) => {
    const open = pupils.filter(({ page }) => !page.isClosed());
    pupils = [];
    if (task.result?.state === 'fail')
      for (const [i, pupil] of open.entries()) await keepPicture(pupil, `${task.name} ${i || ''}`);
    await school.leave();
  });
  afterAll(() => school?.close());

  return {
    get school() {
      return school;
    },
    async pupil(options?: PupilOptions) {
      const pupil = await school.pupil(options);
      pupils.push(pupil);
      return pupil;
    },
  };
}
