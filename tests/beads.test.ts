/*
 * Plays whole papers of the bead exercises and judges them by the score at the end. The first test
 * gives one right and one wrong answer per kind, through boards, keypad or buttons. The second
 * plays a question of its own and sets the first two boards by sliding fingers.
 */
import { expect, test } from 'vitest';
import type { Question } from '../protocol/records';
import { bench, type Game } from './browser';
import { openExam, setBeads, type } from './browser/exam';

const { pupil } = bench();

/**
 * Changes just the last digit, so the answer keeps its length and is sure to be wrong: 304 becomes
 * 301, and 321 becomes 322.
 */
const wrongly = (a: string) => (a.endsWith('1') ? `${a.slice(0, -1)}2` : `${a.slice(0, -1)}1`);

/**
 * A list has one board per number. For a wrong answer only the last board differs: 12,35 is set as
 * 12 and 31.
 */
async function onBoards(game: Game, { a }: Question, right: boolean) {
  for (const [i, digits] of (right ? a : wrongly(a)).split(',').entries()) await setBeads(game, digits, i);
  await game.tap('检查');
}
async function onKeypad(game: Game, { a }: Question, right: boolean) {
  await type(game, right ? a : wrongly(a));
  await game.tap('确定');
}

test.each([
  ['beadToDigit', { op1: [3], time: 1000 }, onKeypad],
  ['beadAddDigit', { place2: [3], maxBitFirst: 'T' }, onKeypad],
  ['beadAddDigit', { place2: [3], speed: 30, beadNumber: 2 }, onKeypad],
  ['digitDrawBead', { op1: [4], time: 500 }, onBoards],
  ['formsDrawBead', { place2: [5], queType: 'plus' }, onBoards],
  ['listenDrawBead', { op1: [3] }, onBoards],
  [
    'listenPluckBead',
    { op1: [3] },
    (game: Game, _: Question, right: boolean) => game.tap(right ? '我拨对了' : '我拨错了'),
  ],
  [
    'digitChoiceBead',
    { op1: [3] },
    async (game: Game, { a, o }: Question, right: boolean) => {
      const options = JSON.parse(o!) as string[];
      // Finds the first option that equals the answer, or for a wrong reply the first that
      // doesn't. With options 12 and 15 and the answer 12, these are option 0 and option 1.
      await game.tap(`option-${options.findIndex((option) => (option === a) === right)}`);
    },
  ],
] as const)('%s: a right and a wrong answer give the result 1 / 2', async (group, setting, answer) => {
  const anna = await pupil({ handClock: true });
  const slot = { group, ...structuredClone(setting) } as never;
  const { game, questions } = await openExam(anna, [slot, slot]);
  for (const [i, right] of [true, false].entries()) {
    await game.until(() => game.call('find', 'modeNameNode'));
    // A spoken number must be over before it is answered; the button for hearing it again shows
    // that.
    if (group.startsWith('listen')) await game.until(() => game.call('find', 'btnAgainNode'), 'the end of the number');
    await answer(game, questions[i]!, right);
    await game.run(1500);
  }
  expect(await game.text('endText')).toBe('1 / 2');
  expect(anna.errors).toEqual([]);
});

test('sliding a finger moves beads, or scrolls a long row of abacuses sideways', async () => {
  const anna = await pupil({ handClock: true, ratio: '4x3' });
  const qa = ['0.1', '0.2', '0.4', '-0.05', '1'];
  // The answer lists the running totals of q, one for each board: 0.1, then 0.1 + 0.2 = 0.3, up to
  // 1.65.
  const question = { id: '1', t: 'plus', q: qa.join(','), a: '0.1,0.3,0.7,0.65,1.65' };
  const { game } = await openExam(anna, [{ group: 'formsDrawBead' }], {}, [question]);
  const touches = await anna.page.context().newCDPSession(anna.page);
  /** Presses a bead and moves the finger. Some fingers leave the screen without a 'touchEnd' event. */
  const slide = async (bead: string, dx: number, dy: number, end: 'touchEnd' | 'touchCancel' = 'touchEnd') => {
    const { x, y } = await game.place(bead);
    const at = (part: number) => [{ x: Math.round(x + part * dx), y: Math.round(y + part * dy) }];
    await touches.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints: at(0) });
    // The finger moves in steps, as a real one does: a slide of -60 passes -18 and -36.
    for (const part of [0.3, 0.6, 1])
      await touches.send('Input.dispatchTouchEvent', { type: 'touchMove', touchPoints: at(part) });
    await touches.send('Input.dispatchTouchEvent', { type: end, touchPoints: [] });
    await game.run(500);
  };
  await game.until(() => game.call('find', 'board-0/bead-0-1'));
  await game.run(500);
  await slide('board-0/bead-0-1', 10, -60, 'touchCancel');
  // A sideways movement scrolls the row instead of moving the bead.
  await slide('board-0/bead-2-1', -250, 20);
  // Pushing up the fourth bead takes the three above it along, and pulling it down again leaves
  // those three: 0.3.
  await slide('board-1/bead-0-4', 0, -60);
  await slide('board-1/bead-0-4', 0, 60);
  // Boards 0 and 1 are already set by the slides, and more taps would move their beads again.
  for (const [i, digits] of question.a.split(',').entries()) if (i > 1) await setBeads(game, digits, i);
  await game.tap('检查');
  await game.run(1500);
  expect(await game.text('endText')).toBe('1 / 1');
});
