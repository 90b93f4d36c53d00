/*
 * Builds the gallery's scenes for the settings of calculations. Each one opens `find/calculate`
 * with a query, waits for the start button and taps its way to the state to be shown. `sceneAfter`
 * runs these steps on a clock that only the scene advances.
 */
import { sceneAfter, type Scene, type Step } from './scene';

const isOpen: Step = (game) => game.place('startBtn');
/**
 * The query picks the kind of calculation and can preset values, as in
 * `type=plus&ncount=500&minBit=9`, which saves many taps.
 */
const scene = (name: string, query: string, ...steps: Step[]) =>
  sceneAfter(`settings-${name}`, `find/calculate?${query}`, [isOpen, ...steps, 300]);

/** Sets more questions than are allowed for such long ones. */
const longer = Array<string>(5).fill('sportsCountBox/plus10');

/**
 * The scene with the long title calls `sceneAfter` directly, because `scene` would put its address
 * under `find/calculate`.
 */
export const scenes: Scene[] = [
  {
    name: 'settings-tiles',
    async show(pupil) {
      await pupil.login('/find/practice/');
      await pupil.page.locator('.game').first().waitFor();
      await pupil.page.waitForTimeout(500);
    },
  },
  scene('plus', 'type=plus'),
  scene('plus-mental', 'type=plus', 'mental', 'typeBox/plus', 'typeBox/plus', 'typeBox/plus', 'decimalBox/minus'),
  scene('plus-refused', 'type=plus', 'minBitBox/minus', 'maxBitBox/minus', 'pass'),
  scene('plus-matrix', 'type=plus', 'matrix', 'typeBox/plus', 'typeBox/plus', 'typeBox/plus', 'pass'),
  scene('plus-race', 'type=plus', 'sportsBtn'),
  scene('plus-race-refused', 'type=plus&ncount=500&minBit=9', 'sportsBtn', ...longer, 'sportsStart'),
  scene('multiply', 'type=multiply', 'listen'),
  scene('multiply-refused', 'type=multiply', 'op1Box/minus', 'op1Box/minus', 'op1Box/minus', 'pass'),
  scene('multiply-digits', 'type=multiply', 'a_clear_multiply', '7', '3'),
  scene('multiply-chain', 'type=multiply', 'more_multiply', 'mental'),
  scene('multiply-round', 'type=multiply', 'round', 'watch'),
  scene('divide', 'type=divide', 'listen', 'decimal2Box/minus'),
  scene('divide-digits', 'type=divide', 'a_clear_divide', 'mental'),
  scene('powers', 'type=sqrt'),
  sceneAfter('settings-long-title', 'find/translate', [isOpen, 300]),
  scene('roots', 'type=sqrt', 'sqrt2', 'ge25'),
];
