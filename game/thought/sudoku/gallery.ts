import type { Scene } from '../../../tests/gallery/scene';
import type { Garden } from './rules';

/** Fills `count` cells of a level, and then follows the steps in `more`. */
const scene = (name: string, query: string, count: number, more: readonly (string | number)[]): Scene => ({
  name: `sudoku-${name}`,
  page: 'thought/sudoku',
  handClock: true,
  async show(pupil) {
    const game = await pupil.play(`thought/sudoku?${query}`);
    await game.run(1200);
    await game.tap('start');
    await game.run(800);
    const { cells, solution } = (await game.call('value', 'round', 'garden')) as Pick<Garden, 'cells' | 'solution'>;
    const side = Math.sqrt(cells.length);
    const empty = [...cells.keys()].filter((cell) => !cells[cell]!.t);
    const nameOf = (cell: number) => `c${Math.floor(cell / side)}${cell % side}`;
    for (const cell of empty.slice(0, count)) {
      await game.tap(nameOf(cell), `digit${solution[cell]}`);
      await game.run(60);
    }
    // A number waits for that many milliseconds. "+2" taps the second cell that is still empty, and "!" a wrong digit
    // for the first.
    for (const step of more) {
      if (typeof step === 'number') await game.run(step);
      else if (step === '!') await game.tap(`digit${(solution[empty[count]!]! % side) + 1}`);
      else await game.tap(step.startsWith('+') ? nameOf(empty[count + Number(step) - 1]!) : step);
    }
  },
});

const digits = ['digit1', 'digit2', 'digit3', 'digit4', 'digit5', 'digit6', 'digit7', 'digit8', 'digit9'];

/** A hard board with pencil marks, a duplicate, a garden in bloom, a wrong cell, and the two questions. */
export const scenes: Scene[] = [
  scene('marks', 'mode=hard9&levelId=10', 6, ['mark', '+1', ...digits, '+2', ...digits, '+8', ...digits, 900]),
  scene('medium', 'mode=medium6&levelId=8', 10, ['+1', 'digit1', 400]),
  scene('bloom', 'mode=medium6&levelId=1', 6, [2900]),
  scene('wrong', 'levelId=3', 4, ['+1', '!', 1600]),
  scene('end', 'levelId=3', 4, ['+1', '!', 4500]),
  scene('leave', 'mode=hard9&levelId=2', 3, ['pause', 500]),
  scene('clear', 'levelId=2', 2, ['clear', 500]),
];
