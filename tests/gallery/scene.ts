import type { Game, Pupil } from '../browser/pupil';

/** A screen of the gallery, and how to get there. */
export interface Scene {
  name: string;
  /** The game page that the scene shows. Without the app around it, it is built very quickly. */
  page?: string;
  show: (pupil: Pupil) => Promise<unknown>;
  /** Stops the page's clock, so that only the scene advances it. */
  handClock?: boolean;
}

/** One action of a pupil: a name to tap, milliseconds to wait, or a function. */
export type Step = string | number | ((game: Game) => Promise<unknown>);

export async function follow(game: Game, steps: readonly Step[]): Promise<void> {
  for (const step of steps) {
    if (typeof step === 'number') await game.run(step);
    else await (typeof step === 'string' ? game.tap(step) : step(game));
  }
}

/** Removes unfinished tables, because the next scene would resume them. */
const forgetTables = ({ page }: Pupil) =>
  page
    .evaluate(() => {
      for (const key of Object.keys(localStorage)) if (key.includes('_tables:')) localStorage.removeItem(key);
    })
    // Before the first scene there is no page, so this fails.
    .catch(() => {});

/** Makes a scene that shows a page after these steps. */
export const sceneAfter = (name: string, address: string, steps: readonly Step[]): Scene => ({
  name,
  page: address.split('?')[0],
  handClock: true,
  async show(pupil) {
    await forgetTables(pupil);
    await follow(await pupil.play(address), steps);
  },
});
