/*
 * Builds the gallery's scenes for the practice, table, memory and test pages. Most scenes are a
 * list of steps for `sceneAfter`, which opens the page and runs them in order: a string taps, a
 * number lets game time pass, and a function does the rest. Scenes that give answers first wait
 * with `questions` and then read the loaded round out of the page through `asked`, so that the
 * helpers can type right answers or spoil chosen ones.
 */
import type { Game } from '../browser/pupil';
import { answer } from '../browser/round';
import { follow, sceneAfter, type Scene, type Step } from './scene';

const isOpen: Step = (game) => game.place('startBtn');
/**
 * The start button must be there before anything is tapped. The last 300 ms let the effect of the
 * final step appear.
 */
const scene = (name: string, address: string, ...steps: Step[]) =>
  sceneAfter(`practice-${name}`, address, [isOpen, 500, ...steps, 300]);

type Round = { q: string; a: string }[];
/**
 * The value can be undefined before the round has loaded. The helpers below assert it with `!`, so
 * `questions` has to be an earlier step of their scene.
 */
const asked = (game: Game) => game.call('value', 'gameMainView', 'questions') as Promise<Round | undefined>;
const questions = (game: Game) =>
  game.until(async () => (await game.call('sees', 'gameMainView')) && asked(game), 'the questions');
/** Answers all questions, some of them wrongly. */
const all = async (game: Game) => {
  // Spoils the third question and every fourth one after it by appending a digit: 12 becomes 121.
  for (const [i, { a }] of (await asked(game))!.entries()) await answer(game, i % 4 === 2 ? `${a}1` : a);
};

/** Fills some cells of a table, or one of two answers. */
const typed = (question: number, count: number) => async (game: Game) => {
  // The answer of a table lists its cells with commas between them, so `typed(0, 5)` fills the
  // first five cells of the first question and leaves the rest empty.
  for (const a of (await asked(game))![question]!.a.split(',').slice(0, count)) await answer(game, a);
};
const wrongPair = async (game: Game) => {
  await answer(game, (await asked(game))![0]!.a);
  await answer(game, '7');
};
const wrongTables = async (game: Game) => {
  const questions = (await asked(game))!;
  const first = questions[0]!.a;
  for (const { a } of questions) {
    // Only the seventh cell is spoilt, so 12 becomes 120. Tables are compared by their answers, so
    // a later table with the same answers as the first gets the same mistake.
    for (const [i, cell] of a.split(',').entries()) await answer(game, i === 6 && a === first ? `${cell}0` : cell);
    await game.run(1600);
  }
};
/**
 * `plus('colBox', 4)` gives four taps on `colBox/plus`, to be spread among the steps.
 */
const plus = (box: string, times: number) => Array.from({ length: times }, () => `${box}/plus`);

/** Answers questions until one matches the test. */
const until =
  (test: (q: string) => boolean, ms = 9000) =>
  async (game: Game) => {
    for (const { q, a } of (await asked(game))!) {
      // The matching question stays unanswered, so that it is still on the screen after `ms`. If
      // none matches, all are answered and this wait is left out.
      if (test(q)) return game.run(ms);
      await answer(game, a);
    }
  };
/**
 * Holds the address and the first steps, to be spread after a scene's name. `as const` keeps it a
 * tuple, so that the compiler accepts its first item as the address.
 */
const hardest = ['find/rank', 'levelId1', 'startBtn', questions, 3600] as const;

/**
 * The tests for `until` read the question's text. More than 9 parts between commas means at least
 * ten, and the product test accepts a decimal point on either side of the sign: `1.5*2` and
 * `2*1.5`, but not `15*2`.
 */
export const scenes: Scene[] = [
  {
    name: 'practice-tiles',
    async show(pupil) {
      await pupil.login('/find/practice/');
      await pupil.page.locator('.game').first().waitFor();
      await pupil.page.waitForTimeout(500);
    },
  },
  scene('level', 'find/practice?type=level', 'plus_five', 'light'),
  scene('level-4', 'find/practice?type=level', 'levelId4', 'multiply', 'divide', 'light'),
  scene('level-1', 'find/practice?type=level', 'levelId1', 'minus'),
  scene('level-rank', 'find/rank', 'levelId1'),
  // The first tap confirms the default, the second one deselects it.
  scene('level-refused', 'find/practice?type=level', 'plus_minus_direct', 500, 'plus_minus_direct', 'pass', 500),
  scene('formula', 'find/practice?type=formula', 'tenUp', 'formula_1-+1=+10-9', 'light'),
  scene('prone', 'find/practice?type=prone', 'p_ts', 'mental'),
  scene('prone-own', 'find/practice?type=prone', 'own'),
  scene('table', 'find/tabulation'),
  scene('table-divide', 'find/tabulation', 'divide'),
  scene('table-round', 'find/tabulation', 'multiply', 'pass', questions, 1500, typed(0, 5)),
  {
    ...scene('table-goes-on', 'find/tabulation'),
    async show(pupil) {
      await follow(await pupil.play('find/tabulation'), [isOpen, 'multiply', 'pass', questions, 1500, typed(0, 5)]);
      // Local storage survives the reload, so the unfinished table is resumed. That is why the
      // second `follow` waits for the questions without tapping the start button again.
      await pupil.page.reload();
      await follow(await pupil.game(), [questions, 1500]);
    },
  },
  scene(
    'table-long',
    'find/tabulation',
    'multiply',
    ...plus('colBox', 4),
    ...plus('rowBox', 4),
    'pass',
    questions,
    1500,
  ),
  scene('table-mistakes', 'find/tabulation', 'pass', questions, 1500, wrongTables, 2500, 'qwrongBtn', 300),
  scene('twins', 'find/obdc'),
  scene('twins-flash', 'find/obdc', ...plus('maxBitBox', 2), 'pass', questions, 3500, 1500),
  scene('twins-boxes', 'find/obdc', 'multiply', ...plus('maxBitBox', 9), 'pass', questions, 7000, typed(0, 1)),
  scene('twins-wrong', 'find/obdc', 'pass', questions, 8500, wrongPair, 600),
  scene('memory', 'find/remember', 'bitBox/plus10'),
  scene(
    'memory-number',
    'find/remember',
    'bitBox/plus10',
    'bitBox/plus10',
    'disturbBox/plus',
    'pass',
    questions,
    3500,
    1300,
  ),
  scene('memory-ask', 'find/remember', 'pass', questions, 3500, 2500),
  scene('test', 'find/expert', 'levelId5'),
  scene(
    'test-column',
    'find/expert',
    'startBtn',
    questions,
    3600,
    until((q) => q.split(',').length > 4, 2600),
  ),
  scene(
    'test-passing',
    'find/expert',
    'levelId1',
    'startBtn',
    questions,
    3600,
    until((q) => q.split(',').length > 9, 6000),
  ),
  scene(
    'test-decimals',
    'find/expert',
    'levelId5',
    'startBtn',
    questions,
    3600,
    until((q) => /\/.*\./.test(q), 500),
  ),
  scene('test-report', 'find/level', 'startBtn', questions, 3600, all, 1500),
  scene(
    'longest-sum',
    ...hardest,
    until((q) => q.split(',').length > 9),
  ),
  scene(
    'longest-product',
    ...hardest,
    until((q) => /\*.*\.|\..*\*/.test(q)),
  ),
  scene(
    'longest-quotient',
    ...hardest,
    until((q) => /\/.*\.|\..*\//.test(q)),
  ),
  scene('test-mistakes', 'find/level', 'startBtn', questions, 3600, all, 1500, 'qwrongBtn', 300),
];
