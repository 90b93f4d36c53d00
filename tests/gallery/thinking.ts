import { pages } from '../../game/pages';
import type { Pupil } from '../bench/pupil';
import type { Scene } from './scene';

async function begin(pupil: Pupil, path: string, query = '') {
  await pupil.session();
  await pupil.open(`${path}?${query}`);
  const game = await pupil.game();
  await game.run(1200);
  await game.tap('start');
  // A round's own pictures come first.
  if (query) await game.until(async () => (await game.call('value', 'round', 'name')) !== null, 'the round', 100);
  await game.run(600);
  return game;
}

/** The screens of every thinking game: its levels, a round of an early and a late level, and a lost round. */
export const scenes: Scene[] = pages
  .filter(({ path, development }) => path.startsWith('thought/') && !development)
  .flatMap(({ path }): Scene[] => {
    const name = path.replace('thought/', '');
    return [
      { name: `${name}-levels`, page: path, handClock: true, show: (pupil) => begin(pupil, path) },
      ...[2, 10].map((level) => ({
        name: `${name}-round-${level}`,
        page: path,
        handClock: true,
        show: (pupil: Pupil) => begin(pupil, path, `levelId=${level}`),
      })),
      {
        name: `${name}-lost`,
        page: path,
        handClock: true,
        async show(pupil) {
          const game = await begin(pupil, path, 'levelId=1');
          await game.until(async () => (await game.text('endCard')) !== null, 'the end', 1000);
          await game.run(2000);
        },
      },
    ];
  });
