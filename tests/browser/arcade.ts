// Plays rounds of the arcade games, in a browser or without one.
import type { Game } from './pupil';

type Player = Pick<Game, 'until' | 'call' | 'tap' | 'run'>;

/** Hits the moles that hold up a number, or the hedgehogs if `numbers` is false. */
export async function hunt(game: Player, numbers = true): Promise<void> {
  for (let i = 0; i < 9; i++) {
    const hole = `hole${i}`;
    if (!(await game.call('sees', hole)) || (await game.call('value', hole, 'state')) !== 'up') continue;
    if (Boolean(await game.call('value', hole, 'val')) === numbers) await game.tap(hole);
  }
}

/** Waits for the keypad and types the right answer, or a wrong one with an extra digit. */
export async function answer(game: Player, isRight: boolean): Promise<void> {
  await game.until(async () => {
    await hunt(game);
    return Boolean(await game.call('sees', 'answerBox'));
  }, 'the keypad');
  await game.run(500);
  const { a } = (await game.call('value', 'round', 'question')) as { a: string };
  for (const sign of isRight ? a : `${a}1`) await game.tap(`keyboardBtn${sign === '-' ? 'Minus' : sign}Node`);
  await game.tap('keyboardBtnOkNode');
}
