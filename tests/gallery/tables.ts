/*
 * Shows rounds of calculations and their results, with the answers tapped on the page's keypad.
 * `round` opens the page with some settings and waits for the questions, and `result` extends it
 * with fixed answers up to the result. `won` needs the right answers, so it starts through the
 * imported `played`, which also returns the questions.
 */
import type { Game } from '../browser/pupil';
import { round as played } from '../browser/round';
import type { Scene } from './scene';

/** A round without a countdown, `ms` milliseconds after its questions have loaded. */
const round = (name: string, settings: string, ms: number, more?: (game: Game) => Promise<unknown>): Scene => ({
  name: `tables-${name}`,
  page: 'dev/calculatedemo',
  handClock: true,
  async show(pupil) {
    const game = await pupil.play(`calculatedemo?${settings}`);
    // A total of zero doesn't count as loaded: `1/12` matches, `0/0` doesn't.
    await game.until(async () => /\/[1-9]/.test(await game.text('progressLabel')), 'the questions');
    await game.run(ms);
    await more?.(game);
  },
});

const type = async (game: Game, ...answers: (string | number)[]) => {
  await game.until(() => game.call('find', 'keyboardBtn1Node'), 'the keypad');
  // Each answer is tapped digit by digit and then confirmed: 300 becomes the keys 3, 0, 0 and OK.
  for (const one of answers)
    await game.tap(...[...String(one)].map((digit) => `keyboardBtn${digit}Node`), 'keyboardBtnOkNode');
};

/** Types an answer, or one for each cell of a table, and waits for the next question. */
const answer = async (game: Game, ...answers: (string | number)[]) => {
  await type(game, ...answers);
  await game.run(1600);
};

/** The result of a round with these answers. */
const result = (name: string, settings: string, answers: readonly (string | number)[][], more: string[] = []): Scene =>
  round(name, settings, 1000, async (game) => {
    // Each inner array answers one question. For a table it has one number per cell, and the pause
    // of `answer` comes only after the last cell.
    for (const one of answers) await answer(game, ...one);
    await game.until(() => game.call('find', 'replayBtn'), 'the result');
    for (const button of more) await game.tap(button);
    await game.run(500);
  });

/** A round that is passed, with mistakes at these questions. */
const won = (name: string, count: number, mistakes: readonly number[] = [], more: string[] = []): Scene => ({
  name: `tables-${name}`,
  page: 'dev/calculatedemo',
  handClock: true,
  async show(pupil) {
    const { game, questions } = await played(pupil, `mode=watch&qcount=${count}&minBit=2&maxBit=2&ncount=3`);
    // `mistakes` holds indexes from 0, so `[2]` answers the third question with 1 and all others
    // rightly.
    for (const [i, { a }] of questions.entries()) await answer(game, mistakes.includes(i) ? 1 : a);
    await game.until(() => game.call('find', 'replayBtn'), 'the result');
    for (const button of more) await game.tap(button);
    await game.run(600);
  },
});

/**
 * Typed without looking at the questions. They must bring the round to its end, because `result`
 * then waits for the replay button: with `qcount=3` they answer every question, with `qcount=12`
 * the round has to end early.
 */
const wrong = [[1], [20], [300]];

export const scenes: Scene[] = [
  round('two', 'mode=table&qcount=2&ncount=2', 1500),
  round('five', 'mode=table&qcount=2&ncount=5&minBit=2&maxBit=3', 1500, async (game) => {
    await type(game, 1, 2, 3, 4);
    // Not confirmed with OK, so the fifth number is still being typed when the scene ends.
    await game.tap('keyboardBtn7Node');
  }),
  round('marked', 'mode=table&qcount=2&ncount=3', 1500, async (game) => {
    // Uses `type` instead of `answer`, whose 1600 ms would already lead to the next question.
    await type(game, 12, 12, 12, 12, 12, 12, 36);
    await game.run(600);
  }),
  round('twenty', 'mode=table&qcount=2&ncount=20&minBit=5&maxBit=7', 1500),
  round('matrix', 'mode=matrix&ncount=12&minBit=2&maxBit=3', 5000),
  round('matrix-long', 'mode=matrix&ncount=20&minBit=8&maxBit=9', 5000),
  round('matrix-slides', 'mode=matrix&ncount=9&minBit=2&maxBit=3&display=leftToRight', 8500),
  result('sheet-lost', 'mode=watch&qcount=12&minBit=2&maxBit=2&ncount=3', wrong),
  won('sheet-perfect', 3),
  won('sheet-won', 6, [2]),
  won('book-won', 6, [2], ['qwrongBtn']),
  result('sheet-done', 'mode=watch&qcount=3&study=practice&ncount=3&minBit=2&maxBit=2', wrong),
  result('sheet-race', 'mode=watch&isSports=true&qcount_sp=3&study=practice', wrong),
  result('book', 'mode=watch&qcount=12&minBit=2&maxBit=2&ncount=3', wrong, ['qwrongBtn']),
  result('book-long', 'mode=watch&qcount=12&minBit=8&maxBit=9&ncount=8', [[12], [123456789], [1]], ['qwrongBtn']),
  result('book-product', 'mode=watch&qcount=12&type=multiply&op1=10&op2=9', wrong, ['qwrongBtn']),
  result(
    'book-table',
    'mode=table&qcount=2&ncount=2&study=practice',
    [
      [1, 12, 3, 4, 5, 6],
      [1, 2, 3, 4, 5, 6],
    ],
    ['qwrongBtn'],
  ),
];
