/*
 * Drives two pages to chosen moments: a drill whose totals the pupil types, and an abacus that
 * works through calculations. A scene is an address with steps that are followed in order, and
 * shared fragments keep the lists short: one starts a round, one enters a calculation of one's
 * own. The step that answers a question reads the total from the running game, so it works with
 * random questions. It needs the keypad, which comes only after the numbers, and the next question
 * needs "continueBtn" first.
 */
import type { Game } from '../browser/pupil';
import { sceneAfter, type Scene, type Step } from './scene';

/**
 * Puts a pause before the first step, for the page to settle, and a short one after the last. A
 * scene without steps thus still gets 800 and 50.
 */
const scene = (name: string, address: string, ...steps: Step[]) => sceneAfter(name, address, [800, ...steps, 50]);

const examples = 'find/vabacusexample?type=example';
/**
 * `own('7', '+', '5')` becomes "customBtn", 600, "7", "+", "5", "keyboardBtnOkNode". Each key is a
 * single character, so a calculation can also be given as a spread string.
 */
const own = (...keys: string[]) => ['customBtn', 600, ...keys, 'keyboardBtnOkNode'];

const drill = 'find/dabaizi';
/** Types the right total or a wrong one. */
const answer =
  (isRight = true) =>
  async (game: Game) => {
    // The digits can't be tapped before the keypad exists, and it appears only when the numbers
    // are over.
    await game.until(() => game.call('find', 'keyboardBtnOkNode'), 'the keypad', 500);
    const question = await game.call('value', 'player', 'question');
    const { rangs, i } = question as { rangs: { a: number }[]; i: number };
    // Each character picks a key by its name, so the total has to be a whole number without a
    // sign. For a total of 17 the keys are 1 and 7; the wrong variant types 18.
    for (const digit of String(rangs[i]!.a + (isRight ? 0 : 1))) await game.tap(`keyboardBtn${digit}Node`);
    await game.tap('keyboardBtnOkNode');
  };
/**
 * Ends with a pause of 3600, so whatever follows in a scene counts from there: "drill-start" stops
 * 4600 after the start.
 */
const watched = ['watch', 'startBtn', 3600];

/**
 * The scenes with a mistake answer one question right before it. In the abacus scenes, the last
 * pause has to suit the length of the calculation: four terms get 4200, seven get 60000.
 */
export const scenes: Scene[] = [
  scene('drill-settings', drill),
  scene('drill-settings-minus', drill, 'typeBox/minus', 'watch'),
  scene('drill-settings-fixed', drill, 'dingshu', 'typeBox/minus'),
  scene('drill-start', drill, ...watched, 1000),
  scene('drill-number', drill, ...watched, (game) => game.until(() => game.text('+2'), 'a number', 100)),
  scene('drill-listen', drill, 'startBtn', (game) => game.until(() => game.call('sees', 'ear'), 'the voice', 200)),
  scene(
    'drill-keypad',
    drill,
    ...watched,
    (game) => game.until(() => game.call('find', 'keyboardBtnOkNode'), 'the keypad', 500),
    '4',
  ),
  scene('drill-right', drill, ...watched, answer(), 3000),
  scene('drill-wrong', drill, ...watched, answer(), 3000, 'continueBtn', answer(false), 700),
  scene('drill-example', drill, ...watched, answer(), 3000, 'continueBtn', answer(false), 2500, 'exampleBtn', 6500),
  scene('drill-end', drill, 'dingshu', ...watched, answer(), 3000, 'continueBtn', answer(), 3000, 'continueBtn', 2500),
  scene('vabacus-asked', examples, ...own('7', '+', '5', '+', '3'), 600, 'mentalBtn', 'playPauseBtn', 9000),
  scene('vabacus-start', examples),
  scene('vabacus-rules', examples, 'formulaSummaryBtn', 800),
  scene('vabacus-new', 'find/vabacusexample?type=free', 700),
  scene('vabacus-free', 'find/vabacusexample?type=free', 'abacus11Btn'),
  scene('vabacus-sum', examples, ...own('2', '8', '+', '8', '+', '9', '-', '1', '2'), 4200),
  scene('vabacus-long', examples, ...own(...'28+8+9-12+7+6+5'), 60_000),
  scene('vabacus-product', examples, ...own('3', '6', '×', '2', '4'), 9500),
  scene('vabacus-quotient', examples, ...own('8', '6', '4', '÷', '3', '6'), 8500),
  scene('vabacus-rounded', examples, ...own('2', '0', '÷', '3'), 26000),
  scene('vabacus-mental', examples, ...own('7', '+', '5'), 'mentalBtn', 'nextPlayBtn', 900),
  scene('vabacus-answer', examples, ...own('7', '+', '5'), 'mentalBtn', 'playPauseBtn', 6000),
  scene(
    'vabacus-levels',
    examples,
    'levelBtn',
    (game) => game.until(() => game.text('levelId_1'), 'the levels'),
    900,
    'levelId_1',
  ),
  scene(
    'vabacus-formulas',
    examples,
    'formulaBtn',
    (game) => game.until(() => game.text('formula_1'), 'the formulas'),
    900,
  ),
  scene('vabacus-summary', examples, 'formulaSummaryBtn', 900),
  scene('vabacus-custom', examples, 'customBtn', 600, '3', '-', '8', 'keyboardBtnOkNode', 600),
  scene('vabacus-settings', examples, 'settingBtn', 700),
];
