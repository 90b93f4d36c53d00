// What the browser tests are written with.
import { mkdirSync } from 'node:fs';
import path from 'node:path';
import { afterAll, afterEach, beforeAll, onTestFailed } from 'vitest';
import { openSchool, root, type PupilOptions, type School } from './school';

export { ratios, type Ratio } from './school';
export { Game, Pupil } from './pupil';

/** One school for the tests of a file. Each test has pupils of its own, and a picture of their screen if it fails. */
export function bench() {
  let school: School;
  beforeAll(async () => void (school = await openSchool()));
  afterEach(() => school.leave());
  afterAll(() => school?.close());

  return {
    get school() {
      return school;
    },
    async pupil(options?: PupilOptions) {
      const pupil = await school.pupil(options);
      onTestFailed(async ({ task }) => {
        mkdirSync(path.join(root, 'shots/failed'), { recursive: true });
        const file = path.join(root, 'shots/failed', `${task.name.replace(/[^\p{L}\p{N}]+/gu, '-')}.png`);
        await pupil.page.screenshot({ path: file }).catch(() => {});
        console.error([`Picture of the failure: ${path.relative(root, file)}`, ...pupil.errors].join('\n'));
      });
      return pupil;
    },
  };
}
