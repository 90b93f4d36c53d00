/*
 * Opens each game of two fairs in turn, checks that it reacts to a finger, and goes back until the
 * fair is on top again. One pupil plays all games of a fair without a reload, so each game must be
 * left properly before the next one can be opened.
 */
import { expect, test } from 'vitest';
import { gameInfo } from '../game/pages';
import { bench } from './browser';

const lab = bench();

test.each([
  ['levelplusBtn', 'vurerEdov', 'xiaoyu'],
  ['gameBtn', 'ketangGame', 'lele'],
] as const)(
  'every game behind %s reacts to a tap, and back returns to the list of games',
  async (button, fair, account) => {
    const pupil = await lab.pupil();
    const { page } = pupil;
    await pupil.login('/find/practice/', account);
    await pupil.tap('加减算');
    await (await pupil.top('calculate')).tap(button);
    for (const { id } of gameInfo(fair)) {
      // The fair itself isn't tested with a finger, because a sliding finger turns its pages.
      const shelf = await pupil.top(fair);
      const find = (what: string) => shelf.call('find', what);
      await shelf.until(async () => (await find(id)) ?? (await find('after')), 'the fair');
      // Turns at most one page, so a game must be on the page shown or the one after it.
      if (!(await find(id))) await shelf.tap('after');
      await shelf.tap(id);
      const game = await pupil.top(id);
      await expect.poll(() => pupil.takesTap(), { message: `${id} doesn't react to a tap` }).toBe(true);

      const hasTitle = () => game.sees('start').catch(() => false);
      // Has to be read before going back, because afterwards a title no longer tells how the game
      // opened.
      const isRound = !(await hasTitle());
      const isLeft = () => !page.frames().at(-1)!.url().includes(`/${id}/`);
      await pupil.tapBack();
      await expect
        .poll(async () => isLeft() || (isRound && (await hasTitle())), { message: `${id} can't be left` })
        .toBe(true);
      // A game that opens with a round first returns to its own title.
      if (!isLeft()) await pupil.tapBack();
    }
    await pupil.top(fair);
    expect(pupil.errors).toEqual([]);
  },
);
