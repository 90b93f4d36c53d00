/*
 * Opens the game tiles in a browser and checks that each leads to its own page, reacts to a tap
 * and can be left again. One pupil first walks through the buildings and collects the tiles in a
 * list. Then several pupils empty this shared list in parallel, each taking the next tile after
 * finishing the last. Problems are gathered as text and checked only at the end, so one broken
 * tile doesn't hide the others.
 */
import { expect, test } from 'vitest';
import { tiles } from '../game/pages';
import type { Pupil } from './browser/pupil';
import { openSchool } from './browser/school';

/** One account for each pupil, because a second login ends the first one. */
const accounts = ['xiaoyu', 'lele', 'kexin', 'duoduo'];

interface Tile {
  /** Address and title of the screen with the tile. */
  address: string;
  heading: string;
  place: number;
}

const forTests = tiles.filter(({ development }) => development).map(({ title }) => title);
const wayBack = ({ page }: Pupil) => page.getByRole('button', { name: /^(返回|关闭)$/ });

/** Returns all tiles of game pages that the buildings lead to. Other buildings open a screen without tiles. */
async function walk(pupil: Pupil): Promise<Tile[]> {
  const { page } = pupil;
  const buildings = page.getByRole('navigation').getByRole('button');
  await buildings.first().waitFor();
  const found: Tile[] = [];
  for (let i = 0; i < (await buildings.count()); i++) {
    await buildings.nth(i).tap();
    await wayBack(pupil).waitFor();
    const address = new URL(page.url()).hash.slice(1);
    const heading = (await page.getByRole('heading').last().textContent())!;
    // Places are counted before the test tiles are dropped, so they still fit `nth(place)` in
    // `visit`: if the first of three tiles is skipped, the others keep 1 and 2.
    for (const [place, title] of (await page.locator('.cupboard .game').allTextContents()).entries())
      if (!forTests.includes(title.trim())) found.push({ address, heading, place });
    await page.keyboard.press('Escape');
    // Without this wait, `wayBack` could find the old screen's button right after the next
    // building is tapped.
    await wayBack(pupil).waitFor({ state: 'detached' });
  }
  return found;
}

/** Taps a tile, waits until its page reacts to a finger, and returns to the shelf. */
async function visit(pupil: Pupil, { address: shelf, heading, place }: Tile): Promise<void> {
  const { page } = pupil;
  await pupil.open(`/#${shelf}`);
  await page.getByRole('heading', { name: heading, exact: true }).waitFor();
  // Waits until the previous screen has gone.
  await expect.poll(() => page.locator('.screen').count()).toBe(1);
  const tile = page.locator('.cupboard .game').nth(place);
  const title = (await tile.textContent())?.trim();
  await tile.tap();
  const wide = page.viewportSize()!;
  const isUpright = tiles.some((one) => one.title === title && one.portrait);
  if (isUpright) await page.setViewportSize({ width: wide.height, height: wide.width });
  await expect.poll(() => pupil.takesTap(), { message: `${title} doesn't react to a tap` }).toBe(true);
  const address = page.frames().at(-1)!.url();
  // Compares the query as well as the path, because the path alone can't tell apart tiles that
  // share it. Exactly one tile may match: the tapped one.
  const opened = tiles.filter(({ path, address: own }) => {
    const [, query = ''] = own.split('?');
    return address.includes(`/${path}/`) && address.includes(query);
  });
  expect(opened.map((one) => one.title)).toEqual([title]);
  await pupil.tapBack();
  if (isUpright) await page.setViewportSize(wide);
  await expect.poll(() => page.locator('iframe').count(), { message: `${title} can't be left` }).toBe(0);
}

/** Rejects after a time limit, because a frozen page never answers. */
const inTime = <T>(job: Promise<T>) =>
  Promise.race([job, new Promise<T>((_, reject) => setTimeout(reject, 100_000, new Error('the page has frozen')))]);

test('every game tile opens a page that reacts to a tap', { timeout: 900_000 }, async () => {
  const school = await openSchool();
  const enter = async (account: string) => {
    const pupil = await school.pupil();
    await pupil.login('/', account);
    await pupil.page.getByRole('navigation').waitFor();
    return pupil;
  };
  const left = await walk(await enter('yutong'));
  expect(left.length).toBeGreaterThan(40);
  const bad: string[] = [];
  const visitSome = async (account: string) => {
    let pupil = await enter(account);
    // `shift` reads and removes a tile in one synchronous step, so no two pupils get the same one.
    for (let tile = left.shift(); tile; tile = left.shift()) {
      const { heading, place } = tile;
      const failure = await inTime(visit(pupil, tile)).catch((error: Error) => error.message);
      bad.push(...[...pupil.errors, failure ?? []].flat().map((error) => `${heading} ${place + 1}: ${error}`));
      pupil.errors.length = 0;
      // The time limit doesn't stop a visit that is still running, so the account goes on with a
      // new pupil instead of sharing the page with it.
      if (failure) pupil = await enter(account);
    }
  };
  await Promise.all(accounts.map(visitSome));
  await school.close();
  expect(bad).toEqual([]);
});
