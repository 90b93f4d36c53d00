import type { Game, Pupil } from '../bench/pupil';

/** One screen of the gallery: brings the pupil to it. */
export interface Scene {
  name: string;
  /** The only page that it shows: without the shell it is built in a moment. */
  page?: string;
  show: (pupil: Pupil) => Promise<unknown>;
  /** The page's clock stands still until the scene moves it. */
  handClock?: boolean;
}

/** What a pupil does: taps something by its name, lets so many milliseconds go by, or something else. */
export type Step = string | number | ((game: Game) => Promise<unknown>);

export async function follow(game: Game, steps: readonly Step[]): Promise<void> {
  for (const step of steps) {
    if (typeof step === 'number') await game.run(step);
    else await (typeof step === 'string' ? game.tap(step) : step(game));
  }
}

/** Tables that an earlier scene has left in the middle would go on. */
const forgetTables = ({ page }: Pupil) =>
  page
    .evaluate(() => {
      for (const key of Object.keys(localStorage)) if (key.includes('_tables:')) localStorage.removeItem(key);
    })
    // The first scene comes from no page.
    .catch(() => {});

/** A page's screen after these steps. */
export const sceneAfter = (name: string, address: string, steps: readonly Step[]): Scene => ({
  name,
  page: address.split('?')[0],
  handClock: true,
  async show(pupil) {
    await forgetTables(pupil);
    await follow(await pupil.play(address), steps);
  },
});
