/*
 * Plays whole papers in a browser, as a pupil would, and checks the screens, what the server
 * stored and what survives a reload. A paper is opened from templates with `openExam`, or reached
 * through the app and then picked up with `openedExam`. `answerRightly` gives the answers, and it
 * is handed a question changed to the answer '0' where a mistake is wanted. After a reload or a
 * change of paper, `openedExam` has to be called again before playing on.
 */
import { expect, test } from 'vitest';
import type { PaperRecord, PaperSummary, Question, QuestionTemplate, Reply } from '../protocol/records';
import { bench, type Game } from './browser';
import { answerRightly, openedExam, openExam, type } from './browser/exam';

const { pupil } = bench();

/**
 * Returns the question of an adaptive test once it accepts answers. The server makes it after the previous answer. The
 * page's clock must not advance meanwhile, because after three seconds the page would ask a spare question.
 */
async function nextQuestion(game: Game): Promise<Question> {
  // A call that fails counts as locked, so the poll also goes on while there is no template to
  // ask.
  await expect.poll(() => game.call('value', 'template', 'isReplyLocked').catch(() => true)).toBe(false);
  return (await game.call('value', 'template', 'question')) as Question;
}

/**
 * The test looks up each question by its index in this list, so `match`, the fifth of 12, keeps
 * its place although nobody answers it. The end text is then 11 / 12.
 */
const kinds: QuestionTemplate[] = [
  { group: 'memory', time: 1500, op1: [4] },
  { group: 'watch', time: 3000, place2: [4] },
  { group: 'watchBead', queType: 'divide' },
  { group: 'light', time: 500, place2: [3] },
  { group: 'match' },
  { group: 'light', place1: [3] },
  { group: 'formulaOpt', modeType: 'formula' },
  { group: 'formulaOpt' },
  { group: 'listen', time: 100, place1: [3] },
  { group: 'listenBead', time: 100, queType: 'multiply' },
  { group: 'listenBeadToDigit', op1: [3] },
  { group: 'listenLight', time: 100, place1: [3] },
];

test('a pupil can answer each kind of question on the screen, and a kind without questions is skipped', async () => {
  const anna = await pupil({ handClock: true });
  const { game, questions } = await openExam(anna, kinds);
  for (const [i, { group }] of kinds.entries()) {
    // This kind has no question, so the player skips it.
    if (group !== 'match') await answerRightly(game, group, questions[i]!);
  }
  expect(await game.text('endText')).toBe(`${kinds.length - 1} / ${kinds.length}`);
  expect(anna.errors).toEqual([]);
});

test('if speech clips can’t be loaded, the pupil can retry, and can answer the question without them', async () => {
  const anna = await pupil({ handClock: true });
  // Has to be set before the exam opens, so that the first clips fail too. It stays in force, so
  // the retry below gets no clips either.
  await anna.page.route('**/tvabacus/clips/**', (route) => route.fulfill({ status: 404 }));
  const { game, questions } = await openExam(anna, [{ group: 'listen', time: 100, place1: [3] }]);
  await game.until(() => game.call('find', '重新加载'), 'the button');
  await game.tap('重新加载');
  await answerRightly(game, 'listen', questions[0]!);
  expect(await game.text('endText')).toBe('1 / 1');
});

test('a hundred questions leak no nodes, timers or listeners', async () => {
  const anna = await pupil({ handClock: true });
  const groups = ['watch', 'memory', 'light', 'formulaOpt', 'listen'] as const;
  // Five groups, and a time that changes every five questions, make a cycle of ten. Index 3 is
  // formulaOpt with time 50, index 8 is formulaOpt with time -1, and index 13 is like 3 again.
  const templates = Array.from({ length: 100 }, (_, i) => ({
    group: groups[i % groups.length]!,
    time: i % 10 < 5 ? 50 : -1,
    op1: [1],
    place1: [2],
  }));
  const { game, questions } = await openExam(anna, templates);
  let early: unknown;
  for (const [i, question] of questions.entries()) {
    // Both counts are taken at a multiple of ten and before answering, so the same group with the
    // same time is on the screen. By index 20 each combination has come up twice, so things that
    // are created once and kept are already counted. Seventy more questions must add nothing.
    if (i === 20) early = await game.call('counts');
    if (i === 90) expect(await game.call('counts')).toEqual(early);
    await answerRightly(game, templates[i]!.group, question);
  }
  expect(await game.text('endText')).toBe('100 / 100');
});

test('the server stores all answers of a paper, and the result screen shows 100 %', async () => {
  const anna = await pupil({ handClock: true });
  await anna.login('/pelora/exam/?catalogId=6-watch');
  const { game, questions } = await openedExam(anna);
  for (const question of questions) await answerRightly(game, 'watch', question);
  await anna.page.getByText('100').first().waitFor();
  const reply = await anna.page.request.get(`${anna.url}/morvik/student/getPaper?id=1`);
  const { resultJson } = ((await reply.json()) as { paper: PaperRecord }).paper;
  expect((JSON.parse(resultJson) as Reply[]).map(({ u }) => u)).toEqual(questions.map(({ a }) => a));
  expect(anna.errors).toEqual([]);
});

test('redoing mistakes can be resumed from the list of levels after the app was closed', async () => {
  const anna = await pupil({ handClock: true });
  await anna.login('/pelora/exam/?catalogId=6-watch');
  const first = await openedExam(anna);
  // The first two answers are wrong, so the redo has one question to answer before the app is
  // closed and one for after it is resumed. This needs questions whose answer isn't 0.
  for (const [i, question] of first.questions.entries())
    await answerRightly(first.game, 'watch', i < 2 ? { ...question, a: '0' } : question);
  await anna.page.getByText('成绩已保存').waitFor();
  await anna.page.getByText('重做错题').click();
  const redo = await openedExam(anna);
  await answerRightly(redo.game, 'watch', redo.questions[0]!);

  await anna.page.goto('about:blank');
  await anna.open('/#/levelTest/');
  // `nth` counts from 0, so this is the sixth level, which belongs to 6-watch.
  await anna.page.locator('.level').nth(5).click();
  await anna.page.getByText('接着重做错题').click();
  const again = await openedExam(anna);
  await answerRightly(again.game, 'watch', again.questions[1]!);
  await anna.page.getByText('成绩已保存').waitFor();
  // `count` doesn't wait, so the saved message must come first. The text of the second check is
  // also a part of this one, so that check fails for either button.
  expect(await anna.page.getByText('接着重做错题').count()).toBe(0);
  expect(await anna.page.getByText('重做错题').count()).toBe(0);
  expect(anna.errors).toEqual([]);
});

test('a number typed into a table survives a reload, even while the leave dialog is open', async () => {
  const anna = await pupil({ handClock: true });
  await anna.login('/homework/exam/?hwId=5&hwContentId=3');
  const { game } = await openedExam(anna);
  // Nothing confirms the number here, so an unfinished entry must be restored too.
  await type(game, '47');
  await anna.page.locator('.frame-back').tap();
  await anna.page.getByText('确认退出？').waitFor();
  await anna.page.reload();
  const again = await openedExam(anna);
  expect(await again.game.text('n30')).toBe('47');
});

test('answers can be typed on a computer’s keyboard, from the beginning and after a dialog', async () => {
  const anna = await pupil({ handClock: true });
  const { keyboard } = anna.page;
  await anna.login('/homework/exam/?hwId=5&hwContentId=3');
  const { game } = await openedExam(anna);
  await game.until(() => game.call('find', 'keyboardBtnOkNode'), 'the keypad');
  // Pressing a key that is already down repeats it.
  for (const key of ['4', '4', 'Numpad7']) await keyboard.down(key);
  // With Control held, the 6 isn't an answer. If it and the repeated 4 were both accepted, n30
  // would show 4476 instead of 47.
  await keyboard.press('Control+6');
  await keyboard.press('Enter');
  const dialog = anna.page.locator('dialog');
  // A new dialog ignores Enter for a moment. On a busy machine the key may come later, so this tries again.
  for (let tries = 0; tries < 5 && !(await dialog.count()); tries++) {
    // The loop ends when a dialog has survived Enter. If the key came late and closed it, the
    // count is 0 and another dialog is opened, up to five times.
    await anna.page.locator('.frame-back').click();
    await expect.poll(() => dialog.getByText('确认退出？').count()).toBe(1);
    await keyboard.press('Enter');
    await anna.page.locator('html:not([data-changed])').waitFor();
  }
  // The dialog is still open, so this digit must not reach the table. The next Enter closes the
  // dialog without leaving the exam, and n31 must end as 5, not 85.
  await keyboard.press('8');
  await keyboard.press('Enter');
  await dialog.waitFor({ state: 'detached' });
  await keyboard.press('5');
  await keyboard.press('Enter');
  expect([await game.text('n30'), await game.text('n31')]).toEqual(['47', '5']);
  expect(await dialog.count()).toBe(0);
  expect(anna.errors).toEqual([]);
});

test('an adaptive test repeats its question after a reload, and redoing its mistakes doesn’t change the score', async () => {
  const anna = await pupil({ handClock: true });
  await anna.login('/aiTest/exam/?aitestmode=watch&aitestrule=fast&score=1400');
  const asked: Question[] = [];
  // `until` is a total over all calls, not a number per call: 0 answers nothing, 4 answers four
  // questions, and 20 then answers sixteen more.
  const play = async (until: number) => {
    const { game } = await openedExam(anna);
    while (asked.length < until) {
      const question = await nextQuestion(game);
      asked.push(question);
      // The question is already in the list, so a length of 19 means the one at index 18. It is
      // the only mistake, and the redo must consist of just that question.
      await answerRightly(game, 'watch', asked.length === 19 ? { ...question, a: '0' } : question);
    }
  };
  const score = async () => {
    await anna.page.getByText('成绩已保存').waitFor();
    return anna.page.getByText(/测验成绩：\d{4,}分/).textContent();
  };
  const ask = async (path: string) => (await anna.page.request.get(`${anna.url}/morvik/student/${path}`)).json();
  // After a reload, the same question is asked again.
  for (const until of [0, 4]) {
    await play(until);
    // Only looks at the question without adding it to `asked`. The next `play` meets it again and
    // adds it then, so it isn't counted twice.
    const { q } = await nextQuestion(await anna.game());
    await anna.page.reload();
    await openedExam(anna);
    expect((await nextQuestion(await anna.game())).q).toBe(q);
  }
  await play(20);
  const reached = await score();
  const scores = await ask('aiTestScores');

  await anna.page.getByText('重做错题').click();
  const { game, questions } = await openedExam(anna);
  expect(questions.map(({ q }) => q)).toEqual([asked[18]!.q]);
  await answerRightly(game, 'watch', questions[0]!);
  expect(await score()).toBe(reached);
  expect(await ask('aiTestScores')).toEqual(scores);
  const { payload } = (await ask('listPapers?kind=aiTest')) as { payload: { records: PaperSummary[] } };
  // The newest paper comes first, and there must be exactly two. The redo counts the whole test,
  // the 19 right answers and the corrected one, not just the question asked again.
  expect(payload.records).toMatchObject([
    { qright: 20, qwrong: 0, mode: 'redo' },
    { qright: 19, qwrong: 1 },
  ]);
  // The next test starts from this one's score.
  await anna.page.getByText('再做一次').click();
  // Takes the digits out of the score's text: if it says 1520, the address must contain
  // score=1520.
  await anna.page.waitForURL(`**score=${/\d+/.exec(reached!)![0]}*`);
  expect(anna.errors).toEqual([]);
});

test('an adaptive test that is left early keeps its score and books its points once, also without a network', async () => {
  const anna = await pupil({ handClock: true });
  const { page } = anna;
  // The key is the timestamp that was sent. The same booking sent again replaces its entry, so the
  // size counts different bookings, not requests.
  const credits = new Map<string | null, number>();
  await page.route('**/addCredit', (route) => {
    const sent = new URLSearchParams(route.request().postData() ?? '');
    credits.set(sent.get('timestamp'), Number(sent.get('credit')));
    return route.continue();
  });
  // Returns the leaving as a function, so that the network can be cut between the last answer and
  // the way out.
  const leaveAfter = async (count: number) => {
    await page.getByRole('button', { name: '开始测验' }).tap();
    const { game } = await openedExam(anna);
    for (let i = 0; i < count; i++) await answerRightly(game, 'watch', await nextQuestion(game));
    return async () => {
      await page.locator('.frame-back').tap();
      await page.getByText('答题中途退出将自动保存进度与积分').waitFor();
      await page.getByText('退出', { exact: true }).tap();
      await page.getByText('开始测验').waitFor();
    };
  };
  const score = async () => Number.parseInt((await page.getByText(/^\d+分$/).textContent())!);
  // A pupil without a score from another test.
  await anna.login('/aiTest/', 'lele');
  await (
    await leaveAfter(2)
  )();
  await expect.poll(() => credits.size).toBe(1);
  const first = await score();
  // Two right answers of 20, each worth about 700 points, bring a tenth of a test's credit.
  expect([...credits.values()][0]).toBeLessThan(10);

  const leave = await leaveAfter(4);
  await page.context().setOffline(true);
  await leave();
  expect(await score()).toBeGreaterThan(first);
  await page.context().setOffline(false);
  await expect.poll(() => credits.size, { timeout: 20_000 }).toBe(2);

  const reached = await score();
  // Discards what the page held in memory. The score must come back from what was stored, and the
  // number of bookings checked below must stay 2, so starting the app books nothing again.
  await page.reload();
  expect(await score()).toBe(reached);
  await page.getByText('以前的测验').tap();
  await page.getByText('4 / 4').waitFor();
  await page.getByText('2 / 2').waitFor();
  expect(credits.size).toBe(2);
  // A few answers aren't a whole test, so they earn no stars.
  expect(await page.locator('.rows .stars:visible').count()).toBe(0);
});

test('interrupted practice of a weak point can be resumed from the analysis', async () => {
  const anna = await pupil({ handClock: true });
  await anna.login('/pelora/exam/?catalogId=point-multiply', 'kexin');
  const first = await openedExam(anna);
  await answerRightly(first.game, 'watch', first.questions[0]!);
  await anna.page.goto('about:blank');
  // Does a paper, so that there is something to analyse.
  await anna.open('/#/pelora/exam/?catalogId=6-watch');
  const { game, questions } = await openedExam(anna);
  for (const question of questions) await answerRightly(game, 'watch', question);
  await anna.page.getByText('成绩已保存').waitFor();
  await anna.open('/#/analysis/');
  await anna.page.getByText('接着练').click();
  // The whole list must be equal, with the question that was already answered, so resuming doesn't
  // make new questions.
  expect((await openedExam(anna)).questions).toEqual(first.questions);
});

test('a test that times out while the app is closed is submitted with its answers, and the pupil is told', async () => {
  const anna = await pupil({ handClock: true });
  // Set before the login, so that the first request for the test already gets the time limit. Only
  // the first template carries it.
  await anna.page.route('**/getTest?*', async (route) => {
    const json = (await (await route.fetch()).json()) as { test: { templatesJson: string } };
    const [first, ...slots] = JSON.parse(json.test.templatesJson) as QuestionTemplate[];
    json.test.templatesJson = JSON.stringify([{ ...first, timeLimit: 5 }, ...slots]);
    await route.fulfill({ json });
  });
  await anna.login('/testing/exam/?testId=1', 'zihan');
  const { game, questions, templates } = await openedExam(anna);
  await answerRightly(game, templates[0]!.group, questions[0]!);
  // Moves the stored beginning back by 300,000 ms, which is five minutes, to use up the limit of 5
  // without waiting. The reload makes the page read it again.
  await anna.page.evaluate(() => {
    const key = Object.keys(localStorage).find((name) => name.startsWith('paper-begun'))!;
    const begun = JSON.parse(localStorage.getItem(key)!) as { time: number };
    localStorage.setItem(key, JSON.stringify({ ...begun, time: begun.time - 300_000 }));
  });
  await anna.page.reload();
  await anna.page.getByText('考试时间用完了').waitFor();
  await anna.page.getByText('知道了').click();
  await anna.page.getByText('成绩已保存').waitFor();
  const reply = await anna.page.request.get(`${anna.url}/morvik/student/listPapers?kind=test`);
  const { payload } = (await reply.json()) as { payload: { records: PaperSummary[] } };
  // One question was answered, and the nine left open count as wrong.
  expect(payload.records).toMatchObject([{ qright: 1, qwrong: 9 }]);
});
