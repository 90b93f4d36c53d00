/*
 * Builds the gallery's scenes for each page of the arcade family. Each scene opens the game
 * afresh, taps its choices and the start button, and then plays up to the moment to be shown. The
 * clock moves only by the given times, so these decide which moment that is.
 */
import { pages } from '../../game/pages';
import { answer, hunt } from '../browser/arcade';
import type { Game } from '../browser/pupil';
import type { Scene } from './scene';

/** Every arcade game that ends with a keypad: its choices, moving numbers, a mistake, and the end. */
export const scenes: Scene[] = pages
  .filter(({ family }) => family === 'arcade')
  .flatMap(({ path }): Scene[] => {
    const id = path.replace('find/', '');
    const scene = (name: string, choice: string[], show?: (game: Game) => Promise<unknown>): Scene => ({
      name: `${id}-${name}`,
      page: path,
      handClock: true,
      async show(pupil) {
        await pupil.session();
        await pupil.open(path);
        const game = await pupil.game();
        await game.run(1000);
        // The welcome scene has no `show`, so it stays on the title and nothing is tapped.
        if (!show) return;
        await game.tap(...choice, 'start');
        await game.until(() => game.call('text', 'time'), 'the round');
        await show(game);
      },
    });
    return [
      scene('welcome', []),
      scene('begin', [], (game) => game.run(1100)),
      ...(id === 'game3006' ? [2, 3] : []).map((level) =>
        scene(`level-${level}`, [`level${level}`], (game) => game.run(2700)),
      ),
      scene('play', [], (game) => game.run(2700)),
      ...(id === 'game3007'
        ? [
            scene('bonk', [], async (game) => {
              // Of the 22 hunts only the eleventh, at index 10, is wrong, so the scene has a
              // mistake between right ones.
              for (let i = 0; i < 22; i++) {
                await hunt(game, i !== 10);
                await game.run(100);
              }
            }),
          ]
        : []),
      scene('won', [], async (game) => {
        // Five right answers finish the round. The last wait leaves time for the end to appear.
        for (let i = 0; i < 5; i++) {
          await answer(game, true);
          await game.run(2100);
        }
        await game.run(2500);
      }),
      scene('wrong', [], async (game) => {
        await answer(game, false);
        await game.run(700);
      }),
    ];
  });
