/*
 * Opens every page in the list and gathers each error with its path, so one run reports all bad
 * pages. The accounts work in parallel and take paths from one shared queue. In each page a
 * script, installed before the page's own code, reports Chinese texts drawn before their font has
 * loaded as console errors.
 */
import { expect, test } from 'vitest';
import { pages } from '../game/pages';
import { openSchool } from './browser/school';

/** One account for each pupil, because a second login ends the first one. */
const accounts = ['xiaoyu', 'lele', 'kexin'];

/** Reports texts on a first screen whose fonts only load later. Development pages aren't checked. */
function watchLetters() {
  if (location.pathname.includes('/dev/')) return;
  const pen = new OffscreenCanvas(1, 1).getContext('2d')!;
  const shape = (sign: string, font: string) => {
    pen.font = `100px ${font}`;
    const { actualBoundingBoxAscent, actualBoundingBoxLeft, actualBoundingBoxRight } = pen.measureText(sign);
    return `${actualBoundingBoxAscent} ${actualBoundingBoxLeft} ${actualBoundingBoxRight}`;
  };
  // Until the font has loaded, the browser falls back to serif, so both measurements are equal.
  const isLate = (sign: string) => shape(sign, '"ZCOOL KuaiLe", serif') === shape(sign, 'serif');
  let askLater: typeof laterLetters;
  // Catches the page's own assignment and hands out a wrapper, which checks the visible texts
  // before it asks for later letters.
  Object.defineProperty(globalThis, 'laterLetters', {
    set: (ask: typeof laterLetters) => (askLater = ask),
    get: () => () => {
      for (const text of __page!.texts())
        if ((text.match(/\p{Script=Han}/gu) ?? []).some(isLate)) console.error(`"${text}" is shown before its font`);
      return askLater!();
    },
  });
}

test('every page opens without an error or a missing file', { timeout: 600_000, retry: 1 }, async () => {
  const school = await openSchool();
  const left = pages.map(({ path }) => path);
  const bad: string[] = [];
  const openAll = async (account: string) => {
    const pupil = await school.pupil({ handClock: true });
    await pupil.page.addInitScript(watchLetters);
    await pupil.session(account);
    // `shift` runs without a pause, so no two pupils get the same path.
    for (let path = left.shift(); path; path = left.shift()) {
      await pupil.open(path);
      const started = async () => {
        await pupil.game();
        // Waits until the page loads the fonts of later screens.
        if (!path.startsWith('dev/'))
          await pupil.page.waitForFunction(() => performance.getEntriesByName('started').length);
      };
      await started().catch((error: Error) => pupil.errors.push(error.message));
      // Emptying the list keeps these errors from being reported again under the next path.
      bad.push(...pupil.errors.splice(0).map((error) => `${path}: ${error}`));
    }
  };
  await Promise.all(accounts.map(openAll));
  await school.close();
  expect(bad).toEqual([]);
});
