import { pages } from '../../game/pages';
import type { Game, Pupil } from '../browser/pupil';
import type { Scene } from './scene';

async function begin(pupil: Pupil, path: string, query = '') {
  const game = await pupil.play(`${path}?${query}`);
  await game.run(1200);
  await game.tap('start');
  await game.run(1000);
  return game;
}

/**
 * Starts a round. Some games first ask for a picture or explain the level. The server decides which of these steps
 * appear.
 */
async function play(pupil: Pupil, path: string, level: number) {
  const game = await begin(pupil, path, `levelId=${level}&set=2`);
  await game.until(async () => {
    for (const step of ['set2', 'set11', 'level1', 'go']) {
      if ((await game.call('find', step)) === null) continue;
      await game.tap(step);
      await game.run(1000);
    }
    return await game.sees('round');
  }, 'the round');
  // The countdown: 3, 2, 1.
  await game.run(4000);
  return game;
}

/** Ends the round as lost, because some rounds have no time limit and can't be lost by waiting. */
const lose = (game: Game) =>
  game.frame.evaluate(() => (globalThis.__page!.value('round', 'round') as { end(isWon: boolean): void }).end(false));

/** Games that can't be lost, because wrong answers may be corrected. */
const neverLost = ['thought/security'];

const lost = (name: string, path: string): Scene => ({
  name: `${name}-lost`,
  page: path,
  handClock: true,
  async show(pupil) {
    const game = await play(pupil, path, 1);
    if ((await game.call('find', 'remember')) !== null) await game.tap('remember');
    for (let i = 0; i < 40 && !(await game.sees('endCard')); i++) await game.run(5000);
    if (!(await game.sees('endCard'))) await lose(game);
    await game.until(() => game.sees('endCard'), 'the end', 500);
    await game.run(2000);
  },
});

/** The screens of every thinking game: its levels, a round of an early and of a late level, and a lost round. */
export const scenes: Scene[] = pages
  .filter(({ family, path, portrait }) => family === 'thinking' && path.startsWith('thought/') && !portrait)
  .flatMap(({ path }): Scene[] => {
    const name = path.replace('thought/', '');
    return [
      {
        name: `${name}-levels`,
        page: path,
        handClock: true,
        async show(pupil) {
          const game = await begin(pupil, path);
          // Games without levels begin a round immediately.
          if (await game.sees('round')) return;
          if ((await game.call('find', 'level1')) === null && !(await game.sees('strip'))) await game.tap('levels');
          await game.run(600);
        },
      },
      ...[2, 10].map((level) => ({
        name: `${name}-round-${level}`,
        page: path,
        handClock: true,
        show: (pupil: Pupil) => play(pupil, path, level),
      })),
      ...(neverLost.includes(path) ? [] : [lost(name, path)]),
    ];
  });
