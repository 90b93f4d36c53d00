/*
 * Opens exam papers and stops at a chosen moment of a question: while it is shown, while it waits
 * for an answer, or after the answer is marked. Most scenes describe one template, which is
 * repeated to fill the paper, and a `play` function that receives the game and the right answer to
 * the first question. Small builders make these functions, so a scene can simply wait, answer, or
 * look for a control. Two scenes open their paper themselves, because they need a single question
 * or a change of kind. The clock is driven by hand, so nothing moves on without a run.
 */
import type { QuestionKind } from '../../protocol/kinds';
import type { Question, QuestionTemplate } from '../../protocol/records';
import { openExam, type } from '../browser/exam';
import type { Game } from '../browser/pupil';
import type { Scene } from './scene';

/**
 * Fields of the template and settings of the scene in one object. `scene` takes out the four
 * fields below, and what remains goes into the template.
 */
interface Setting extends Partial<QuestionTemplate> {
  /**
   * How many equal questions the paper has, 8 if absent.
   */
  count?: number;
  /**
   * Passed on as the paper's name; empty if absent.
   */
  chapter?: string;
  /** Parameters of the page's address. */
  query?: string;
  /** Replaces the questions that the server makes. */
  question?: Question;
}

/**
 * The answer given to `play` belongs to the first question only. A scene that answers more has to
 * bring its own text for the others.
 */
const scene = (
  name: string,
  group: QuestionKind,
  { count = 8, chapter = '', query, question, ...setting }: Setting,
  play: (game: Game, answer: string) => Promise<unknown>,
): Scene => ({
  name: `exam-${name}`,
  handClock: true,
  async show(pupil) {
    // Each template is a new object with the same content, so the whole paper is of one kind.
    const templates = Array.from({ length: count }, () => ({ group, ...setting }));
    // Stays undefined without a `question`, and the server's questions are used. Otherwise the
    // same question fills the paper: with the default count it appears eight times.
    const own = question && templates.map(() => question);
    const { game, questions } = await openExam(pupil, templates, { name: chapter }, own, query);
    await play(game, questions[0]!.a);
    // Lets the last input of `play` take effect on the screen. It adds to the times below:
    // `wait(900)` stops at 1000 ms.
    await game.run(100);
  },
});

const QUARN = 'appfrom=quarn';
/** A quotient with the note on decimals. */
const rounded = { id: '1', t: 'divide', q: '10,/3', a: '3.33' };

/** A question that is answered with one of two buttons. */
const divided = { id: '1', t: 'divide', q: '84,/4', a: 'E' };

/**
 * Returns a function that fits `play` and ignores the answer.
 */
const wait = (ms: number) => (game: Game) => game.run(ms);
/**
 * Without `keys` it types the right answer that `scene` hands over; with them it types those
 * instead, such as "7" for a mistake. The run of 700 ms is part of it, so callers that wait longer
 * add to that.
 */
const answer = (keys?: string) => async (game: Game, right: string) => {
  await type(game, keys ?? right);
  await game.tap('keyboardBtnOkNode');
  await game.run(700);
};
/** Types and confirms one answer after another. */
const typed = async (game: Game, ...answers: string[]) => {
  // Makes no run of the clock itself. A scene that should show the marks runs it after the last
  // answer.
  for (const one of answers) {
    await type(game, one);
    await game.tap('keyboardBtnOkNode');
  }
};
/**
 * The same text serves as the thing to look for and as the description of the wait. It can be the
 * name of a control or words on the screen.
 */
const seen = (what: string) => (game: Game) => game.until(async () => await game.sees(what), what, 100);

/** Every question kind with a keypad or choices: the question, the keypad, and the answer. */
export const scenes: Scene[] = [
  scene('memory', 'memory', { time: 3000, op1: [5] }, wait(1000)),
  scene('memory-long', 'memory', { time: 3000, op1: [20] }, wait(1000)),
  scene('memory-asks', 'memory', { time: 1000, op1: [5] }, seen('btnAgainNode')),
  scene('watch', 'watch', { place2: [5], chapter: '两位数加减' }, (game) => type(game, '1234')),
  scene('watch-long', 'watch', { place3: [15] }, wait(100)),
  scene('watch-times', 'watch', { queType: 'multiply' }, wait(100)),
  scene('watch-divide', 'watch', { queType: 'divide' }, wait(100)),
  scene('watch-begun', 'watch', { queType: 'divide3' }, wait(100)),
  scene('listen-square', 'listen', { time: 100, queType: 'pow2' }, seen('keyboardNode')),
  scene('watch-square', 'watch', { queType: 'pow2' }, wait(100)),
  scene('watch-root', 'watchBead', { queType: 'sqrt3' }, wait(100)),
  scene('watch-moves', 'watch', { time: 4000, place2: [5] }, wait(3000)),
  scene('light', 'light', { time: 1000, place2: [4], count: 30 }, wait(900)),
  scene('light-stays', 'light', { time: -1, place2: [4] }, wait(900)),
  scene('listen', 'listen', { time: 300, place2: [3] }, seen('noteNode')),
  scene('listen-shown', 'listen', { time: 300, place2: [3], showNumber: 1 }, async (game) => {
    // Reading the label may fail as long as it doesn't exist. The failure counts as an empty text,
    // so the wait goes on instead of ending the scene.
    await game.until(async () => /\d/.test((await game.text('showNumText').catch(() => '')) ?? ''), 'the first number');
  }),
  scene('listen-light', 'listenLight', { time: 300, place2: [3] }, (game) =>
    game.until(async () => (await game.texts()).some((text) => /^\d\d$/.test(text)), 'the first number'),
  ),
  scene('formula', 'formulaOpt', { modeType: 'formula' }, (game) => game.tap('answer_1')),
  scene('formula-sums', 'formulaOpt', {}, async (game) => {
    await game.tap('answer_1', 'btnConfirm');
    await game.run(700);
  }),
  scene('formula-empty', 'formulaOpt', { modeType: 'formula' }, async (game) => {
    // Confirms without a choice, to show how the game responds to an empty answer.
    await game.tap('btnConfirm');
    await game.run(600);
  }),
  scene('formula-wrong', 'formulaOpt', { modeType: 'formula' }, async (game) => {
    await game.tap('answer_0', 'answer_1', 'answer_2', 'answer_3', 'btnConfirm');
    await game.run(1000);
  }),
  {
    name: 'exam-divisible',
    handClock: true,
    // Needs only one question, so it bypasses `scene`, which would repeat it. 84 / 4 = 21 leaves
    // no remainder, so the button tapped here is the wrong one.
    async show(pupil) {
      const { game } = await openExam(pupil, [{ group: 'watch' }], {}, [divided]);
      await game.tap('indivisible');
      await game.run(700);
    },
  },
  scene('table', 'table', { place2: [4] }, (game) => typed(game, '123', '45', '6')),
  scene('table-marked', 'table', { place2: [3], count: 2 }, async (game) => {
    await typed(game, '100', '100', '10', '20', '30', '200');
    await game.run(700);
  }),
  scene('table-long', 'table', { place4: [20] }, wait(100)),
  scene('tabulation', 'tabulation', {}, (game) => typed(game, '123', '45', '6')),
  scene('matrix', 'matrix', {}, wait(100)),
  scene('matrix-moves', 'matrix', { time: 3000, place2: [5] }, wait(3200)),
  scene('double', 'doubleCal', { time: 1000, place2: [4] }, wait(900)),
  scene(
    'double-divisible',
    'doubleCal',
    { time: 4000, question: { id: '1', t: 'divide', q: '68,/34', a: 'E' } },
    wait(900),
  ),
  scene('double-asks', 'doubleCal', { time: 500, place2: [2] }, async (game) => {
    // The keypad can be used only after both calculations have been shown, so the scene waits for
    // this button before it types.
    await seen('btnAgainNode')(game);
    await typed(game, '123');
  }),
  scene('double-marked', 'doubleCal', { time: 500, place2: [2] }, async (game, right) => {
    await type(game, right);
    await game.tap('keyboardBtnOkNode');
    // The first answer is right, and the second is simply "1", because only the first question's
    // answer is known here.
    await typed(game, '1');
    await game.run(700);
  }),
  scene('double-divisible', 'doubleCal', { time: 500, question: divided }, async (game) => {
    await seen('divisible')(game);
    // Both calculations are 84 / 4 here, so this first choice is wrong and the later one is right.
    // The run between them gives the game time to move to the second.
    await game.tap('indivisible');
    await game.run(600);
    await game.tap('divisible');
    await game.run(700);
  }),
  scene('double-stays', 'doubleCal', { time: -1, place2: [4] }, wait(100)),
  scene('double-alone', 'doubleCal', { time: 1000, place2: [4], count: 1 }, wait(900)),
  scene('listen-light-asks', 'listenLight', { time: 100, place2: [2] }, seen('btnAgainNode')),
  scene('late', 'light', { time: 500, place2: [3], writeTimes: 2000 }, seen('时间到！')),
  scene('late-beads', 'digitDrawBead', { op1: [3], writeTimes: 2000 }, seen('时间到！')),
  scene('right', 'watch', { place2: [3] }, answer()),
  scene('wrong', 'memory', { time: 1000, op1: [5] }, answer('7')),
  // In the app "quarn".
  scene('quarn', 'watch', { query: QUARN, place2: [5] }, (game) => type(game, '1234')),
  scene('quarn-wrong', 'memory', { query: QUARN, time: 1000, op1: [5] }, answer('7')),
  scene('quarn-table', 'table', { query: QUARN, place2: [4] }, (game) => typed(game, '123', '45', '6')),
  scene('quarn-rounded', 'watch', { query: QUARN, question: rounded }, wait(100)),
  scene('quarn-formula', 'formulaOpt', { query: QUARN, modeType: 'formula' }, (game) => game.tap('answer_1')),
  scene('quarn-beads', 'beadToDigit', { query: QUARN, op1: [3] }, wait(500)),
  scene('quarn-draw', 'digitDrawBead', { query: QUARN, op1: [3] }, wait(500)),
  scene('quarn-listen', 'listen', { query: QUARN, time: 300, place2: [3] }, seen('noteNode')),
  scene('next', 'light', { time: 500, place1: [3] }, async (game, right) => {
    await answer()(game, right);
    // Together with the 700 ms in `answer` and the 100 ms in `scene`, 1250 ms pass after the
    // confirmation, enough to leave the marked question.
    await game.run(450);
  }),
  {
    name: 'exam-notice',
    handClock: true,
    async show(pupil) {
      // The notice comes between questions of different kinds, which `scene` can't produce because
      // it repeats one template. No final 100 ms are added here: it stops 700 + 800 = 1500 ms
      // after the answer.
      const { game, questions } = await openExam(pupil, [{ group: 'watch' }, { group: 'beadToDigit', time: 2000 }]);
      await answer()(game, questions[0]!.a);
      await game.run(800);
    },
  },
  scene('end', 'memory', { time: 1000, op1: [2], count: 1 }, async (game, right) => {
    await answer()(game, right);
    // The paper has one question, so its end follows the first answer, here after 700 + 900 + 100
    // = 1700 ms.
    await game.run(900);
  }),
];
