import { pages } from '../../game/pages';
import type { Pupil } from '../bench/pupil';
import type { Scene } from './scene';

/** Goes on from the title; games may ask for a kind of play, a picture, or explain a level first. */
async function begin(pupil: Pupil, path: string, query: string, steps: readonly string[]) {
  await pupil.session();
  await pupil.open(`${path}?${query}`);
  const game = await pupil.game();
  await game.run(1200);
  for (const step of ['start', ...steps]) {
    if ((await game.text(step)) === null) continue;
    await game.tap(step);
    await game.run(1000);
  }
  return game;
}

const play = ['set2', 'level1', 'go'];

/** The screens of every thinking game: its levels, a round of an early and a late level, and a lost round. */
export const scenes: Scene[] = pages
  .filter(({ path, development }) => path.startsWith('thought/') && !development)
  .flatMap(({ path }): Scene[] => {
    const name = path.replace('thought/', '');
    return [
      { name: `${name}-levels`, handClock: true, show: (pupil) => begin(pupil, path, '', ['levels']) },
      ...[2, 10].map((level) => ({
        name: `${name}-round-${level}`,
        handClock: true,
        async show(pupil: Pupil) {
          const game = await begin(pupil, path, `levelId=${level}`, play);
          // 3, 2, 1
          await game.run(3500);
        },
      })),
      {
        name: `${name}-lost`,
        handClock: true,
        async show(pupil) {
          const game = await begin(pupil, path, 'levelId=1', play);
          for (let i = 0; i < 130 && (await game.text('endCard')) === null; i++) await game.run(1000);
          await game.run(2000);
        },
      },
    ];
  });
