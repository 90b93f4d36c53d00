/*
 * Plays whole rounds on a headless screen and checks what the pupil sees and what the server
 * receives. `start` turns a settings string into parameters and opens the round, `questionsOf`
 * waits until its questions have loaded, and `record` reads the one stored result. Between these
 * steps the tests move time forward with `game.run`, so the waits must fit the timing of the
 * round. Several tests replace the server's replies in order to know the exact questions.
 */
import { expect, test } from 'vitest';
import { defaultListening, readListening } from '../../../protocol/listening';
import type { Question } from '../../../protocol/records';
import { answer } from '../../../tests/browser/round';
import { errors, openScreen, type Options } from '../../../tests/headless';
import { $_configs } from '../../kit/records';
import { defaultParams, setParams, startRound } from './index';

/** Starts a round with settings written as in an address: "mode=watch&qcount=2". */
function start(settings: string, options?: Options) {
  const params = defaultParams();
  // The values arrive as texts, as they would from an address, so `setParams` has to convert them
  // here too.
  setParams(params, Object.fromEntries(new URLSearchParams(settings)));
  return openScreen(() => startRound({ params }), options);
}
type Round = Awaited<ReturnType<typeof start>>;

const questionsOf = (game: Round) => game.until(() => game.screen.questions, 'the questions');
const record = ({ server }: Round) => {
  // The defaults let this work without a result: `kept` is then empty and `asked` is an empty
  // text. More than one result fails the test, because a round may be stored only once.
  const [{ questionsJson = '', ...kept } = {}, ...more] = server.results;
  expect(more).toEqual([]);
  return { ...kept, asked: questionsJson && (JSON.parse(questionsJson) as Question[]) };
};

test('equal numbers in a row flash separately, at the interval that was set', async () => {
  for (const interval of [0.1, 0.2, 0.8]) {
    // The two equal numbers could merge into one long flash, and the third differs from them only
    // by its sign.
    const questions = [{ id: '1', t: 'plus', q: '5,5,-5', a: '5' }];
    const game = await start(`mode=light&interval=${interval}&qcount=1`, {
      replies: { levelQuestions: { questions } },
    });
    await game.until(() => game.text('numShowLabel') === '5', 'the first number', 17);
    const frames: string[] = [];
    // Takes one sample per frame for three intervals. At 0.8 seconds these are 2400 ms, or 144
    // frames.
    for (let ms = 0; ms < 3000 * interval; ms += 1000 / 60) {
      frames.push(game.sees('numShowLabel') ? game.text('numShowLabel') : ' ');
      await game.run(1000 / 60);
    }
    // One character per frame is enough: "5", "-" for the third number, or a space while nothing
    // is visible.
    const flashes = frames.map((text) => text[0]).join('');
    expect(flashes).toMatch(/^5+ +5+ +-+ +$/);
    // Finds the first frame of the second and the third number and converts it to intervals. At
    // 0.8 seconds the second number should begin at frame 48, and 48 / 60 / 0.8 = 1.
    const starts = [flashes.search(/ 5/) + 1, flashes.indexOf('-')].map((frame) => frame / 60 / interval);
    // Multiplying by the interval turns the deviation back into seconds. The limit of 0.02 is
    // slightly more than one frame of 1/60 second.
    expect(Math.abs(starts[0]! - 1) * interval).toBeLessThan(0.02);
    expect(Math.abs(starts[1]! - 2) * interval).toBeLessThan(0.02);
    // A number is visible most of the time.
    expect(flashes.replaceAll(' ', '').length / flashes.length).toBeGreaterThan(0.75);
  }
});

test.each([1, 2])('disturbance %i neither breaks up nor moves products and powers', async (disturb) => {
  const questions = [
    { id: '1', t: 'multiply', q: '12,*3', a: '36' },
    { id: '2', t: 'pow2', q: '12', a: '144' },
  ];
  const game = await start(`mode=light&interval=1&type=multiply&op1=2&op2=1&isScroll=2&qcount=2&disturb=${disturb}`, {
    replies: { levelQuestions: { questions } },
  });
  const places = new Set<number>();
  for (const [text, result] of [
    ['12×3=', '36'],
    ['12²=', '144'],
  ] as const) {
    // The whole calculation must appear as one text, so this wait fails if the disturbance splits
    // it.
    await game.until(() => game.sees(text), text, 17);
    places.add(game.value<number>('numShowLabel', 'x'));
    await answer(game, result);
  }
  // A set keeps equal values once, so a size of 1 means that both questions stood at the same x.
  expect(places.size).toBe(1);
});

test('nothing is shown in the pause between flashed numbers, and no pause follows the last one', async () => {
  const questions = [{ id: '1', t: 'plus', q: '1,2', a: '3' }];
  const game = await start('mode=light&interval=0.6&pause=0.5&qcount=1', {
    replies: { levelQuestions: { questions } },
  });
  await game.until(() => game.text('numShowLabel') === '1', 'the first number', 17);
  const seen: string[] = [];
  // The samples are taken after 300, 800, 1300 and 1900 ms. The first number lasts until 600, the
  // pause until 1100 and the second number until 1700. A further pause would last until 2200, but
  // at 1900 the prompt for the answer is already there.
  for (const ms of [300, 500, 500, 600]) {
    await game.run(ms);
    seen.push(game.sees('numShowLabel') ? game.text('numShowLabel') : '');
  }
  expect([seen, game.texts().includes('写答案')]).toEqual([['1', '', '2', ''], true]);
});

test.each([
  'mode=light&type=divide&op1=3&op2=1&disturb=1',
  'mode=light&type=plus&decimal=1&disturb=2',
  'mode=light&type=minus&disturb=3',
  'mode=light&type=a_clear_multiply&nums=3,4&op1=2&disturb=4',
  'mode=watch&type=plus&minBit=3&maxBit=5&ncount=5',
  'mode=watch&type=multiply&op1=3&op2=2',
  'mode=watch&type=more_multiply&minBit=10&maxBit=10&ncount=10&isScroll=2',
  'mode=watch&type=divide&op1=4&op2=1&decimal1=1',
  'mode=watch&type=divide&op1=3&op2=2&divisible=-1',
  'mode=watch&type=a_clear_divide&nums=3,7&op1=4&isScroll=2',
  'mode=watch&type=divide3&op1=5&op2=2',
  'mode=watch&type=up,down&from=round&op1=3&ansDecimal=1',
  'mode=light&type=sqrt2&place=2',
  'mode=watch&type=pow3&place=2',
  'mode=matrix&type=minus&ncount=9&minBit=1&maxBit=3',
  'mode=matrix&type=plus&ncount=6&display=bottomToTop&scroll=1',
  'mode=matrix&type=plus&ncount=6&displayTime=3',
  'mode=mental&type=continue_minus&placeFirst=3&ncount=12&minBit=2&maxBit=2',
  'mode=mental&type=minus&ncount=4&isScroll=2',
  'mode=mental&type=multiply&op1=2&op2=1',
  'mode=listen&type=plus,minus&minBit=1&maxBit=2',
  'mode=listen&type=plus&minBit=6&maxBit=6',
])('a right and a wrong answer are shown and stored: %s', async (settings) => {
  const game = await start(`qcount=2&${settings}`, { ratio: '4:3' });
  const [first, second] = (await questionsOf(game)) as [Question, Question];
  await answer(game, first.a);
  await game.run(1600);
  // An extra digit at the end makes any right answer wrong, for example 36 becomes 361.
  await answer(game, `${second.a}1`);
  await game.run(10);
  // Each number is on the plate with its own caption.
  const plateOf = (number: string) => {
    // Looks for the caption among the siblings of the number, so a caption on the other plate
    // doesn't count. Separators and line breaks are removed because the stored answer has none.
    const { children } = game.value<{ children: { text?: string }[] }>(number, 'parent');
    return [game.text(number).replace(/[,\n]/g, ''), children.find(({ text }) => text?.endsWith('答案'))?.text];
  };
  expect(plateOf('typedAnswer')).toEqual([`${second.a}1`, '你的答案']);
  expect(plateOf('rightAnswer')).toEqual([second.a, '正确答案']);
  await game.run(1100);
  const { asked, ...kept } = record(game);
  // One mistake in two questions doesn't lose the round. The record holds its counts as texts.
  expect(kept).toMatchObject({ isSuccess: 'T', qright: '1', qwrong: '1', qtotal: '2', score: '1' });
  expect(asked).toMatchObject([
    { q: first.q, u: first.a, r: 'T' },
    { q: second.q, r: 'F' },
  ]);
  // By then the tune and all timers of the result screen have ended.
  await game.run(9000);
  // A timer or tween that is still running here would outlive the round.
  expect(await game.call('counts')).toMatchObject({ timers: 0, tweens: 0 });
});

test('a question stays visible beside the keypad until it is answered, and three mistakes end the round', async () => {
  const game = await start('mode=watch&qcount=5&ncount=4&minBit=2&maxBit=2&type=plus');
  const questions = await questionsOf(game);
  // None of these can be right, because four numbers of two digits add up to at least 40.
  const typed = ['1', '-1', '0'];
  for (const [i, text] of typed.entries()) {
    await game.until(() => game.call('find', 'keyboardBtn1Node'), 'the keypad');
    // The long wait shows that no time limit hides the question or answers it.
    await game.run(20_000);
    expect(game.texts()).toEqual(expect.arrayContaining(questions[i]!.q.split(',')));
    await answer(game, text);
    // A second tap on OK doesn't count.
    await game.tap('keyboardBtnOkNode');
    await game.run(1500);
  }
  const { asked, ...kept } = record(game);
  expect(kept).toMatchObject({ isSuccess: 'F', qright: '0', qwrong: '3', qtotal: '5' });
  expect(asked.slice(0, 3)).toMatchObject(typed.map((u) => ({ u, r: 'F' })));
  // The last two questions weren't reached. They are stored without `u` and `r`, but still count
  // in `qtotal`.
  expect(asked.slice(3)).toEqual(questions.slice(3).map(({ t, a, q }) => ({ t, a, q })));
});

test('a matrix with a display time is hidden before the keypad appears', async () => {
  const game = await start('mode=matrix&ncount=4&minBit=2&maxBit=2&type=plus&displayTime=3');
  const [{ q }] = (await questionsOf(game)) as [Question];
  // All terms must be on the screen, so a matrix that is only partly visible counts as hidden.
  const isShown = () => q.split(',').every((term) => game.texts().includes(term));
  await game.until(isShown, 'the matrix');
  // The display time is 3 seconds. The first check comes after 2.5 seconds and the second after
  // 3.5, one on each side of the change.
  await game.run(2500);
  expect([isShown(), game.sees('keyboardBtn1Node')]).toEqual([true, false]);
  await game.run(1000);
  expect([isShown(), game.sees('keyboardBtn1Node')]).toEqual([false, true]);
});

test.each(['mode=matrix&ncount=12&minBit=3&maxBit=3', 'mode=mental&type=multiply&op1=8&op2=2&isScroll=2&stay=9'])(
  'a question stays centred when the phone is rotated (%s)',
  async (settings) => {
    const game = await start(settings, { ratio: '20:9' });
    await questionsOf(game);
    await game.run(5000);
    await game.turn(1440, 1080);
    const { board } = game.screen;
    const stays = settings.includes('matrix');
    // A matrix is measured by the box of its table, and a mental calculation by its label. The
    // same flag selects the area in which either must be centred.
    const { x, width } = stays ? board.child('tableBox')! : board.numShowLabel;
    expect(x + width / 2).toBe(board.area(stays).width / 2);
  },
);

test('a number that glides while the phone is rotated ends on the screen', async () => {
  const game = await start('mode=light&disturb=3&distance=3&interval=3&ncount=3&minBit=9&maxBit=9', { ratio: '20:9' });
  await questionsOf(game);
  const { numShowLabel: label } = game.screen.board;
  // Waits for a text of digits and commas, so that other texts in the same label aren't taken for
  // the number.
  await game.until(() => label.visible && /^[\d,]+$/.test(String(label.text)), 'the first number', 50);
  await game.run(1000);
  await game.turn(1440, 1080);
  // This is 2.7 seconds after the number was found, near the end of its interval of 3 seconds, so
  // it should still be visible and almost at its target.
  await game.run(1700);
  // The box is measured on the stage, whose width is 1440 after the rotation.
  const { x, width } = label.stageBox;
  expect([label.visible, x >= 0, x + width <= 1440]).toEqual([true, true, true]);
});

test('a listening race of thousands of numbers first requests only the speech of its first question', async () => {
  // 80 questions with 50 numbers each make 4000 numbers, too many to load before the race can
  // start.
  const game = await start('mode=listen&isSports=true&study=practice&qcount_sp=80&ncount=50&time_sp=5&type=plus');
  const [first] = await questionsOf(game);
  await game.until(() => game.sees('numShowLabel') || game.texts().includes('请听题'), 'the voice');
  // The text must equal the first question alone. A request that joined several questions would be
  // longer.
  expect(game.server.sent('onlineTts')[0]!.text_put).toBe(first!.q);
});

test('on a narrow screen, long numbers in a table stay readable, and its cells can be filled', async () => {
  const game = await start('mode=table&qcount=2&ncount=20&minBit=7&maxBit=7', { ratio: '4:3' });
  await game.until(() => game.sees('keyboardBtn4Node'), 'the keypad');
  // The sign is tapped between the digits, and the result is still -42, so it applies to the whole
  // number.
  await game.tap('keyboardBtn4Node', 'keyboardBtnNegativeNode', 'keyboardBtn2Node', 'keyboardBtnOkNode');
  const { all } = game.value<{ all: { fontSize: number; text: string }[][] }>('tableBox', 'grid');
  expect(all[1]![1]!.fontSize).toBeGreaterThan(55);
  // The last row holds the answers, and its second cell is the first one to be filled.
  expect(all.at(-1)![1]!.text).toBe('-42');
});

test('a race ends when its time is up, even during a question, and a pause doesn’t use up time', async () => {
  // With a `time_sp` of 0 the race lasts one minute, as the stored time of 60,000 ms shows.
  const game = await start('mode=watch&isSports=true&study=practice&qcount_sp=9&time_sp=0&type=plus');
  const questions = await questionsOf(game);
  await answer(game, questions[0]!.a);
  await answer(game, `${questions[1]!.a}1`);
  // The child corrects the mistake, although the next question is already there.
  await answer(game, questions[1]!.a);
  await game.run(30_000);
  await game.tell('pause');
  const clock = game.text('progressLabel');
  // This time passes during the pause, so the clock must show the same text afterwards.
  await game.run(30_000);
  expect(game.text('progressLabel')).toBe(clock);
  await game.tell('resume');
  // A right number counts even without OK.
  for (const digit of questions[2]!.a) await game.tap(`keyboardBtn${digit}Node`);
  // Together with the 30 seconds before the pause this makes 61 seconds, just over the limit.
  await game.run(31_000);
  // The first and third questions are right. The second remains a mistake although it was
  // corrected. Unreached questions count in `qtotal`, and the race isn't a success because not all
  // nine were done.
  expect(record(game)).toMatchObject({ isSuccess: 'F', qright: '2', qwrong: '1', qtotal: '9', usetime: '60000' });
  await game.run(9000);
  expect(await game.call('counts')).toMatchObject({ timers: 0, tweens: 0 });
});

// The times aim at different moments of a round, from the first instant to the middle of a number,
// a scroll or a spoken question.
test.each([
  ['mode=light', 0],
  ['mode=light', 1500],
  ['mode=light', 4000],
  ['mode=light&disturb=1&interval=3', 6000],
  ['mode=light&disturb=2&interval=3', 6000],
  ['mode=light&disturb=4&interval=3', 6000],
  ['mode=mental&ncount=30&isScroll=2', 6000],
  ['mode=mental&ncount=30', 6000],
  ['mode=watch', 3000],
  ['mode=matrix&display=leftToRight', 5000],
  ['mode=matrix&displayTime=9', 5000],
  ['mode=listen', 5500],
])('leaving a round (%s, after %i ms) stops sounds and timers, and sends no result', async (settings, ms) => {
  const game = await start(settings);
  await questionsOf(game);
  await game.run(ms);
  await game.leave();
  // The first pass checks the moment of leaving, and the second makes sure that nothing starts
  // again within 10 seconds.
  for (const later of [0, 10_000]) {
    await game.run(later);
    expect(await game.call('playing')).toEqual([]);
    expect(await game.call('counts')).toMatchObject({ timers: 0, tweens: 0 });
  }
  expect(game.sees('progressLabel')).toBe(false);
  // Nothing was answered, so there is nothing to store. Rounds with answers are covered by the
  // next test.
  expect(game.server.results).toEqual([]);
});

// An empty last value means that no question is asked on leaving, because all answers have been
// given and the round is complete.
test.each([
  ['leaves after 2 of 3 questions', 3, 2, 100, 'F', '离开'],
  ['leaves while the last answer is still shown', 3, 3, 100, 'T', ''],
  ['leaves after the only question', 1, 1, 100, 'T', ''],
])('answers are stored when a pupil %s', async (_, qcount, answers, ms, isSuccess, leave) => {
  const game = await start(`mode=watch&qcount=${qcount}`);
  const questions = await questionsOf(game);
  for (const [i, { a }] of questions.slice(0, answers).entries()) {
    await game.until(() => game.call('find', 'keyboardBtn1Node'), 'the keypad');
    await answer(game, a);
    // After the last answer only a short time passes, so the pupil leaves while it is still on the
    // screen.
    await game.run(i === answers - 1 ? ms : 1600);
  }
  await game.tell('back');
  if (leave) {
    await game.run(300);
    expect(game.texts()).toContain('答过的2题会留下来，但这一局没有星星。');
    // Staying closes the dialog without storing anything, and going back a second time must open
    // it again.
    await game.tap('stay');
    await game.run(300);
    await game.tell('back');
    await game.tap(leave);
  }
  await game.run(500);
  // The expected array has one entry, so leaving must not store the round twice. An incomplete
  // round keeps its right answers but isn't a success.
  expect(game.server.results).toMatchObject([{ isSuccess, qright: `${answers}`, qtotal: `${qcount}` }]);
});

test('each question of a mixed round uses the input order that the pupil has set for its type', async () => {
  // Only the order for plus and minus is changed, so the divisions before and after it must keep
  // the default. The setting is shared by all rounds and is put back below.
  $_configs.userset = readListening('{ "inputOrder": { "plusMinusName": "Enter from the low position" } }');
  const questions = [
    { id: '1', t: 'divide', q: '24,/2', a: '12' },
    { id: '2', t: 'minus', q: '30,-9', a: '21' },
    { id: '3', t: 'divide', q: '36,/3', a: '12' },
  ];
  const game = await start('mode=watch&qcount=3&type=plus,minus,divide', {
    replies: { levelQuestions: { questions } },
  });
  const sides: unknown[] = [];
  for (const _ of questions) {
    await game.until(() => game.call('find', 'keyboardBtn1Node'), 'the keypad');
    sides.push(game.value('keyboardReplyNode', 'align'));
    // The same keys are tapped each time. In the minus question the 2 lands to the left of the 1,
    // which gives 21, so all three answers are right.
    await answer(game, '12');
    await game.run(1600);
  }
  $_configs.userset = defaultListening;
  // Even the empty field shows on which side typing begins.
  expect(sides).toEqual(['left', 'right', 'left']);
  await game.run(1100);
  expect(record(game).asked).toMatchObject([{ u: '12' }, { u: '21' }, { u: '12' }]);
});

test('questions and speech that fail to load show an error, and the pupil can retry', async () => {
  // Counts how many more requests of each kind will fail: the questions once and the speech twice.
  const away: Record<string, number> = { questions: 1, speech: 2 };
  const fail = (what: string) => {
    if (away[what]!-- > 0) throw new TypeError('away');
  };
  const question = { id: '1', t: 'plus', q: '1,2', a: '3' };
  const game = await start('mode=listen&qcount=1&type=plus', {
    replies: {
      // The comma operator calls `fail` first. If it throws, no reply is returned.
      levelQuestions: () => (fail('questions'), { questions: [question] }),
      onlineTts: () => (fail('speech'), { data: '/speech/1|/speech/2' }),
    },
  });
  // Gives the message only once the button for another attempt exists, so `until` keeps waiting
  // before that.
  const failure = () => game.call('find', 'againBtn').then((button) => button && game.text('tipLabel'));
  const OFFLINE = '网络出错了，请稍后重试或联系管理员';
  expect(await game.until(failure, 'the failure')).toBe(OFFLINE);
  await game.tap('againBtn');
  expect(await game.until(failure, 'the failure')).toBe(OFFLINE);
  // The pupil retries twice in all, after the failed questions and after the failed speech. The
  // third attempt succeeds.
  await game.tap('againBtn');
  await answer(game, '3');
  await game.run(1100);
  expect(record(game)).toMatchObject({ isSuccess: 'T' });
  // The three errors match the 1 + 2 failures set above. `splice` also empties the shared list, so
  // these expected errors don't remain in it.
  expect(errors.splice(0)).toHaveLength(3);
});
