/*
 * Brings a calculation game to chosen moments of a round and leaves it standing there. Most scenes
 * differ only in the settings in their address and in how long the hand-driven clock runs once the
 * questions are known. Others answer one or more questions first, with the helpers of the browser
 * tests, which also hand back the questions and so the right answers. The last two replace a
 * server reply with an error and wait in real time instead. In each scene the final run or wait
 * decides which state stays on the screen.
 */
import { answer, round as played } from '../browser/round';
import type { Scene } from './scene';

/**
 * A round with these settings, `ms` milliseconds after its questions have loaded. The countdown takes place in this
 * time.
 */
const round = (name: string, settings: string, ms: number): Scene => ({
  name: `calculate-${name}`,
  page: 'dev/calculatedemo',
  handClock: true,
  async show(pupil) {
    const game = await pupil.play(`calculatedemo?qcount=12&${settings}`);
    // The label holds "/12" once the round knows its questions, which matches qcount=12 in the
    // address, so the two have to change together. Measuring `ms` from here keeps the loading time
    // out of it.
    await game.until(async () => (await game.text('progressLabel')).includes('/12'), 'the questions');
    await game.run(ms);
  },
});

/** The first question of a round, right after its answer. */
const answered = (name: string, settings: string, typed: (a: string) => string): Scene => ({
  name: `calculate-${name}`,
  page: 'dev/calculatedemo',
  handClock: true,
  async show(pupil) {
    // The helper is imported under another name because `round` is taken by the builder above. It
    // returns the questions too, so that the typed text can be derived from the true answer.
    const { game, questions } = await played(pupil, `mode=watch&qcount=12&${settings}`);
    // `typed` turns the right answer into what the pupil enters. "wrong-long" cuts it to 30
    // characters: a product of ten numbers with ten digits has 91 to 100 digits, so the cut text
    // can't equal it.
    await answer(game, typed(questions[0]!.a));
    await game.run(700);
  },
});

/**
 * Milliseconds that a scene adds to get past the countdown. What follows the plus sign is time
 * within the round: "flash" runs 3500 + 1400 = 4900 ms. The scene "countdown" passes 1500, less
 * than this, and so stops in the middle of it.
 */
const COUNT = 3500;

/**
 * The settings go into the address unescaped behind an "&", so each string has to be a ready piece
 * of a query.
 */
export const scenes: Scene[] = [
  round('countdown', 'mode=light', 1500),
  round('number', 'mode=light', COUNT + 500),
  round('flash', 'mode=light&minBit=2&maxBit=2&ncount=5', COUNT + 1400),
  round('ask', 'mode=light&minBit=2&maxBit=2&ncount=2', COUNT + 4000),
  round('flash-product', 'mode=light&type=multiply&op1=5&op2=3&isScroll=2', COUNT + 1400),
  round('flash-division', 'mode=light&type=divide&op1=5&op2=2&interval=3', COUNT + 1400),
  round('digits', 'mode=light&minBit=3&maxBit=3&disturb=1&interval=2', COUNT + 1800),
  round('obstacles', 'mode=light&minBit=3&maxBit=3&disturb=2&interval=2', COUNT + 1800),
  round('inner', 'mode=light&minBit=3&maxBit=3&disturb=3&interval=2', COUNT + 2600),
  round('outer', 'mode=light&minBit=3&maxBit=3&disturb=4&interval=2', COUNT + 2600),
  round('column', 'mode=watch&minBit=3&maxBit=5&ncount=5', 1500),
  round('column-long', 'mode=watch&minBit=7&maxBit=9&ncount=20', 1500),
  round('product', 'mode=watch&type=multiply&op1=5&op2=2', 1500),
  round('product-long', 'mode=watch&type=multiply&op1=10&op2=10', 1500),
  round('product-line', 'mode=watch&type=multiply&op1=4&op2=3&isScroll=2', 1500),
  round('product-line-long', 'mode=watch&type=multiply&op1=10&op2=10&isScroll=2', 1500),
  round('product-chain', 'mode=watch&type=more_multiply&minBit=2&maxBit=3&ncount=3', 1500),
  round('product-ten', 'mode=watch&type=more_multiply&minBit=10&maxBit=10&ncount=10', 1500),
  round('flash-ten', 'mode=light&type=more_multiply&minBit=10&maxBit=10&ncount=10&interval=3', COUNT + 1800),
  round('division', 'mode=watch&type=divide&op1=5&op2=2', 1500),
  round('division-long', 'mode=watch&type=divide&op1=10&op2=5&decimal1=1', 1500),
  round('rounding', 'mode=watch&from=round&type=up,down&op1=3&ansDecimal=2', 1500),
  round('power', 'mode=watch&type=pow2&place=2', 1500),
  round('root', 'mode=watch&type=sqrt2&place=2', 1500),
  round('root-cube', 'mode=watch&type=sqrt3&place=3', 1500),
  round('scroll-column', 'mode=mental&minBit=2&maxBit=4&ncount=12', COUNT + 4500),
  round('scroll-row', 'mode=mental&minBit=2&maxBit=4&ncount=12&isScroll=2', COUNT + 4500),
  round('stay', 'mode=mental&type=multiply&op1=4&op2=3', COUNT + 1500),
  round('race', 'mode=watch&minBit=2&maxBit=2&isSports=true&study=practice&qcount_sp=12&time_sp=1', COUNT + 52_000),
  {
    name: 'calculate-listen',
    page: 'dev/calculatedemo',
    handClock: true,
    async show(pupil) {
      const game = await pupil.play('calculatedemo?mode=listen&qcount=12');
      // Stops at a text of the label instead of after a fixed time, so this scene doesn't depend
      // on when the loading ended.
      await game.until(async () => (await game.text('progressLabel')).startsWith('00:03'), 'the first term');
    },
  },
  answered('wrong', 'minBit=4&maxBit=4&ncount=3', () => '1'),
  answered('wrong-long', 'type=more_multiply&minBit=10&maxBit=10&ncount=10', (a) => a.slice(0, 30)),
  answered('right-long', 'type=more_multiply&minBit=10&maxBit=10&ncount=10', (a) => a),
  {
    name: 'calculate-right',
    page: 'dev/calculatedemo',
    handClock: true,
    async show(pupil) {
      const { game, questions } = await played(pupil, 'mode=watch&qcount=12&minBit=2&maxBit=2&ncount=3');
      for (const text of [questions[0]!.a, '1', questions[2]!.a]) {
        await answer(game, text);
        // After the last answer only 700 ms pass, as in `answered`, so its marking stays visible.
        // The earlier answers get 1600 ms, to let the next question come before more is typed.
        await game.run(text === questions[2]!.a ? 700 : 1600);
      }
    },
  },
  {
    name: 'calculate-failure',
    page: 'dev/calculatedemo',
    async show(pupil) {
      // The route has to be in place before the page opens, or the request for questions could
      // reach the server first.
      await pupil.page.route('**/level_questions', (route) =>
        route.fulfill({ json: { err: 1, msg: '题目太长了，请减少笔数或位数 !' } }),
      );
      await pupil.open('calculatedemo');
      // The result of `place` isn't used; the call only makes sure that the button is there. This
      // scene sets no `handClock`, so it waits with the page's own timer.
      await (await pupil.game()).place('againBtn');
      await pupil.page.waitForTimeout(300);
    },
  },
  {
    name: 'level-refused',
    page: 'find/level',
    async show(pupil) {
      const reply = { err: 2, msg: '网络出错了，请稍后重试' };
      // The star at the end lets the pattern match addresses with a query string as well.
      await pupil.page.route('**/list_game_results*', (route) => route.fulfill({ json: reply }));
      const game = await pupil.play('find/level');
      await game.place('resultsAgainBtn');
      await pupil.page.waitForTimeout(300);
    },
  },
];
