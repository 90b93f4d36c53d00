/*
 * Plays homework through a real browser and then compares what the screen shows with what the
 * server has stored. Most tests log a pupil in, open a paper in an iframe and answer it, either
 * key by key through `play` or at once through `answerAtOnce`. Then they wait for a message on the
 * result screen and read the stored replies with `records`. Many of them cut the flow at an
 * awkward moment, with the app closed, the server down, the login replaced or a second tab open,
 * and check that no answer is lost or credited to someone else. Games with a hand clock move on
 * when the test calls `run`.
 */
import { expect, test } from 'vitest';
import { LOOK } from '../protocol/browser/sight';
import { listOf } from '../protocol/homework';
import type { HomeworkPart, HomeworkPartResult, QuestionTemplate, Reply, UserHomework } from '../protocol/records';
import { bench, Pupil, type Game } from './browser';
import { openedExam, type } from './browser/exam';
import { answerAtOnce } from './browser/paper';

const lab = bench();

/**
 * Plays the current paper, and answers the questions whose indexes are in `wrong` wrongly. Returns the typed answers.
 */
async function play(
  pupil: Pupil,
  { wrong = [] as number[], from = 0, to = Infinity, beforeLast = async () => {} } = {},
) {
  const { game, questions } = await openedExam(pupil);
  const typed: string[] = [];
  // The loop covers the whole paper, and `from` and `to` choose a half-open range of it: `to: 3`
  // answers the indexes 0, 1 and 2 and leaves the rest open. Indexes count within the paper on the
  // screen, so in a paper of redone mistakes 0 is the first mistake.
  for (const [i, { a }] of questions.entries()) {
    if (i < from || i >= to) continue;
    // Appending a digit gives an answer that differs from the right one whatever that is: 12
    // becomes 121.
    const answer = wrong.includes(i) ? `${a}1` : a;
    typed.push(answer);
    await type(game, answer);
    // Runs when the last answer is typed but not yet confirmed, so a test can change the network
    // just before the paper is submitted. It depends on the last question of the paper, so a call
    // whose `to` ends earlier never reaches it.
    if (i === questions.length - 1) await beforeLast();
    await game.tap('keyboardBtnOkNode');
    // Between questions the clock has to pass the pause before the next one takes input. After the
    // last answer the run isn't awaited, because the app may close the paper's frame meanwhile,
    // and the rejection that this causes is swallowed.
    if (i < questions.length - 1) await game.run(1400);
    else void game.run(2500).catch(() => {});
  }
  // `typed` only holds the answers given in this call, but `questions` is the whole paper. Tests
  // of a resumed paper therefore join the `typed` lists of both calls.
  return { typed, questions };
}

/** Returns the answers of each part from the server's latest record. */
async function records({ page, url }: Pupil, hwId: number) {
  // Requests made through the page share the cookies of its browser context, so this reads the
  // records of whoever is logged in there now, not of the pupil who played.
  const reply = await page.request.get(`${url}/morvik/student/getHomework?hwId=${hwId}`);
  const { results } = (await reply.json()) as { results: HomeworkPartResult[] };
  // Parts without a stored result have no entry, so a position in this list isn't the `partIndex`.
  // If only the part with index 1 was done, its replies are at 0.
  return results.map(({ resultJson }) => JSON.parse(resultJson) as Reply[]);
}
const answers = (replies: Reply[] | undefined) => replies?.map(({ u }) => u);

test('homework keeps the history of a redone answer, and sends a result once the server is back', async () => {
  const anna = await lab.pupil({ handClock: true });
  const { page } = anna;
  const tap = (name: string) => page.getByRole('button', { name, exact: true }).first().tap();
  await anna.login('/');
  await anna.tap('作业');
  // A tap anywhere on the card opens it, and a tap anywhere on a part starts it.
  await page.locator('li.next h2').tap();
  // The position counts from the button's top left corner, so the tap lands 200 pixels to the left
  // of the button, on the part around it.
  await page.locator('.part button >> nth=0').tap({ position: { x: -200, y: 20 } });

  const first = await play(anna, { wrong: [3] });
  await page.getByText('成绩已保存').waitFor();
  const [before] = await records(anna, 1);
  expect(answers(before)).toEqual(first.typed);
  expect(before!.flatMap(({ r }, i) => (r === 'F' ? [i] : []))).toEqual([3]);

  await tap('重做错题');
  const redo = await play(anna);
  // The paper of mistakes holds just the one question that was answered wrongly, so its typed
  // answer is `redo.typed[0]`, while the stored reply keeps its old place at index 3.
  expect(redo.questions.map(({ q }) => q)).toEqual([first.questions[3]!.q]);
  await page.getByText('成绩已保存').waitFor();
  const [after] = await records(anna, 1);
  expect(after!.filter((_, i) => i !== 3)).toEqual(before!.filter((_, i) => i !== 3));
  // The reply itself takes over the new answer, and `h` lists the attempts from old to new: first
  // the wrong one, then the right one.
  expect(after![3]).toMatchObject({ u: redo.typed[0], r: 'T', h: [{ u: first.typed[3], r: 'F' }, { r: 'T' }] });
  await tap('完成');

  // The server is down when the second part ends.
  await page.getByRole('button', { name: '开始' }).tap();
  let restarted = Promise.resolve();
  const second = await play(anna, {
    async beforeLast() {
      // The promise passed here is fulfilled when the page says that it has no connection, which
      // ties the restart to the failed attempt to save.
      restarted = lab.school.restartServer(page.getByText('没连上网').waitFor());
      // Any response counts as true, even an error status, and only a failed connection gives
      // false. Without this wait, the last answer could still reach the old server, and the test
      // would prove nothing.
      await expect.poll(() => fetch(anna.url).then(Boolean, () => false)).toBe(false);
    },
  });
  await restarted;
  await page.getByText('成绩已保存').waitFor();
  // The first part must still have its redone answers after the restart, and the second part must
  // have arrived without another action by the pupil.
  expect((await records(anna, 1)).map(answers)).toEqual([answers(after), second.typed]);
  await tap('完成');
  await page.getByText('就可以打卡啦').waitFor();
  await anna.open();
  await page.getByText('还有7份没做完').waitFor();
});

test('a paper is resumed after the app was closed, unless it was finished or left on purpose', async () => {
  const anna = await lab.pupil({ handClock: true });
  const { page } = anna;
  const exam = '/homework/exam/?hwId=1&hwContentId=1&partIndex=0';
  const startAgain = async () => {
    // Going to an address that differs only after the "#" doesn't reload a page. The blank page in
    // between ends the app, so that the next start can only use what was stored.
    await page.goto('about:blank');
    await anna.open(`/#${exam}`);
  };
  await anna.login(exam);
  const before = await play(anna, { wrong: [1], to: 3 });
  await startAgain();
  const after = await play(anna, { from: 3 });
  // A resumed paper has all its questions, including the three that are already answered. That is
  // why the second call starts at index 3 and the equality covers the whole list.
  expect(after.questions).toEqual(before.questions);
  await page.getByText('成绩已保存').waitFor();
  expect(answers((await records(anna, 1))[0])).toEqual([...before.typed, ...after.typed]);

  // Finished papers, and papers given up on purpose, aren't resumed.
  await startAgain();
  const { questions } = await play(anna, { to: 1 });
  expect(questions).not.toEqual(before.questions);
  await page.keyboard.press('Escape');
  await page.getByRole('button', { name: '退出', exact: true }).tap();
  // Waits until the paper has really gone. Otherwise the blank page could close the app before it
  // has handled the pupil's decision to give up.
  await page.locator('iframe').waitFor({ state: 'detached' });
  await startAgain();
  expect((await openedExam(anna)).questions).not.toEqual(questions);
});

test('a paper is submitted with its last answer, even if the pupil goes back or closes the app right then', async () => {
  const anna = await lab.pupil({ handClock: true });
  const { page } = anna;
  // The first round leaves with the back key and the second one by closing the app. Each uses its
  // own part, with the indexes 1 and 2, so that both results can be counted separately.
  const ways = [() => page.keyboard.press('Escape'), () => page.goto('about:blank')];
  await anna.session('siyuan');
  for (const [i, leave] of ways.entries()) {
    await page.goto('about:blank');
    await anna.open(`/#/homework/exam/?hwId=3&hwContentId=${i + 2}&partIndex=${i + 1}`);
    const game = await anna.game();
    for (let answered = 0; answered < 3; answered++) {
      // A tap counts only while the option is open, so each round waits for the next question.
      // Whether option 1 is right doesn't matter here, since the test only counts replies.
      await game.until(async () => (await game.call('value', 'option1', 'state')) === 'open', 'the question');
      await game.tap('option1');
    }
    // The stored mark of a begun paper disappears once the last answer is taken. Leaving earlier
    // would be the case of an unfinished paper, which asks for a confirmation.
    await expect.poll(() => page.evaluate(() => Object.keys(localStorage).join())).not.toContain('paper-begun');
    await leave();
    await page.locator('iframe').waitFor({ state: 'detached' });
    expect(await page.getByText('确认退出？').count()).toBe(0);
    await expect.poll(async () => (await records(anna, 3)).map((replies) => replies.length)).toEqual(i ? [3, 3] : [3]);
  }
});

test('mistakes that are redone after a restart keep the question settings of their homework part', async () => {
  const anna = await lab.pupil();
  const { page } = anna;
  const sign = page.locator('.bubble').getByText('+', { exact: true });
  await answerAtOnce(anna, [1]);
  await anna.login('/homework/exam/?hwId=5&hwContentId=5&partIndex=4', 'xingchen');
  await page.getByText('成绩已保存').waitFor();
  await sign.waitFor();
  await answerAtOnce(anna, [], { waits: true });
  await page.goto('about:blank');
  await anna.open('/#/homework/ready/?hwId=5');
  await page.getByRole('button', { name: '重做错题' }).tap();
  // Frame 0 is the page itself and frame 1 is the paper. With `waits`, the paper stays open until
  // the test calls `finish`, so both this function and the end of the loading mask have to be
  // awaited.
  await expect.poll(() => page.frames()[1]?.evaluate(() => 'finish' in globalThis)).toBe(true);
  await expect.poll(() => page.locator('.mask').count()).toBe(0);
  // `void` drops the result, so `evaluate` doesn't wait for a promise from a frame that is about
  // to be closed.
  await page.frames()[1]!.evaluate('void finish()');
  await page.getByText('太棒了，星辰！').waitFor();
  await sign.waitFor();
});

test('when the time is up, the result’s buttons appear with a delay, so that typing can’t press them', async () => {
  const anna = await lab.pupil({ handClock: true });
  const { page } = anna;
  await anna.login('/homework/exam/?hwId=6&hwContentId=1&partIndex=0', 'haoran');
  const { game } = await openedExam(anna);
  await type(game, '1');
  // Stops shortly before the end: 178 seconds now and 3 more below make 181, so the time runs out
  // during the second run, while the test is watching.
  await game.run(178_000);
  const began = Date.now();
  void game.run(3000).catch(() => {});
  await expect.poll(() => game.text('endText')).toBe('时间到！');
  await page.getByRole('button', { name: '再做一次' }).waitFor();
  // The buttons belong to the app around the game, so their delay is measured in real time and not
  // on the hand clock.
  expect(Date.now() - began).toBeGreaterThan(1000);
  expect(await records(anna, 6)).toHaveLength(1);
});

test('half-redone mistakes can be resumed, even if the first result has reached the server since', async () => {
  const anna = await lab.pupil({ handClock: true });
  const { page } = anna;
  await page.route('**/savePaper', (route) => route.fulfill({ status: 503 }));
  await anna.login('/homework/exam/?hwId=1&hwContentId=1&partIndex=0', 'siyuan');
  const first = await play(anna, { wrong: [1, 3] });
  await page.getByText('没连上网').waitFor();
  await page.getByRole('button', { name: '重做错题' }).tap();
  // Redoes only the first of the two mistakes, so that the second is still open when the app is
  // closed.
  await play(anna, { to: 1 });
  await page.unroute('**/savePaper');
  await page.goto('about:blank');
  await anna.open('/#/homework/ready/?hwId=1');
  // Opening the app sends the first result again, now that the server accepts it. The reload after
  // this makes the app start with that result already on the server, next to the half-done paper
  // of mistakes.
  await expect.poll(() => records(anna, 1)).toHaveLength(1);
  await page.reload();
  await page.getByRole('button', { name: '重做错题' }).tap();
  const { questions } = await play(anna, { from: 1 });
  expect(questions.map(({ q }) => q)).toEqual([1, 3].map((i) => first.questions[i]!.q));
  await page.getByText('成绩已保存').waitFor();
  expect((await records(anna, 1))[0]!.map(({ r }) => r).join('')).toBe('T'.repeat(first.questions.length));
});

test('an unfinished repeat of a paper can be resumed, even if another paper was started in a second tab', async () => {
  const anna = await lab.pupil({ handClock: true });
  const { page } = anna;
  await anna.login('/homework/exam/?hwId=1&hwContentId=1&partIndex=0&again=1', 'lele');
  const before = await play(anna, { to: 2 });
  // A new page in the same context shares cookies and local storage with the first one, so the two
  // papers could overwrite each other's stored state.
  const tab = new Pupil(await page.context().newPage(), anna.url);
  await tab.open('/#/homework/exam/?hwId=1&hwContentId=2&partIndex=1');
  await play(tab, { to: 1 });

  await page.goto('about:blank');
  await anna.open('/#/homework/ready/?hwId=1');
  await page.getByRole('button', { name: '继续' }).first().tap();
  const after = await play(anna, { from: 2 });
  expect(after.questions).toEqual(before.questions);
  await page.getByText('成绩已保存').waitFor();
  expect(answers((await records(anna, 1))[0])).toEqual([...before.typed, ...after.typed]);
});

test('a result is stored for the pupil who did the paper, even if a classmate logs in in another tab', async () => {
  const anna = await lab.pupil();
  const { page } = anna;
  const begin = async (part: number) => {
    await anna.session('zihan');
    await page.goto('about:blank');
    await anna.open(`/#/homework/exam/?hwId=2&hwContentId=${part}&partIndex=${part - 1}`);
    await expect.poll(() => page.frames()[1]?.evaluate(() => 'finish' in globalThis)).toBe(true);
    await expect.poll(() => page.locator('.mask').count()).toBe(0);
  };
  const finish = () => page.frames()[1]!.evaluate('finish()');
  // This pupil has a separate login from the one in `anna`, so it can later read one pupil's
  // records while the first browser is logged in as another.
  const other = await lab.pupil();
  await answerAtOnce(anna, [], { waits: true });
  await begin(1);
  // Logs in another pupil. All tabs share the cookie.
  await anna.session('lele');
  await finish();
  await page.getByText('成绩已保存').waitFor();
  // The cookie now belongs to the classmate, so this reads the classmate's records, which must
  // stay empty.
  expect(await records(anna, 2)).toEqual([]);

  // This time, the first pupil's login has also expired, so the result waits for them.
  await begin(2);
  await other.session('zihan');
  await anna.session('lele');
  await finish();
  await page.getByRole('button', { name: '登录', exact: true }).waitFor();
  expect(await records(anna, 2)).toEqual([]);
  // The single record is the first part, stored for the right pupil although the cookie had
  // changed. The second part is still waiting on the device, and it arrives after the next login,
  // which makes two below.
  expect(await records(other, 2)).toHaveLength(1);
  await anna.session('zihan');
  await page.goto('about:blank');
  await anna.open('/');
  await expect.poll(async () => (await records(anna, 2)).length).toBe(2);
});

test('leaving a paper needs a confirmation, and an expired login loses no result', async () => {
  const anna = await lab.pupil();
  const { page } = anna;
  await answerAtOnce(anna, [], { waits: true });
  const exam = '/homework/exam/?hwId=2&hwContentId=1&partIndex=0';
  await anna.login(exam);
  const frame = page.locator('iframe');
  const stay = async () => {
    await page.getByRole('dialog').getByRole('button', { name: '不退出' }).tap();
    await page.getByRole('dialog').waitFor({ state: 'detached' });
    expect(await frame.count()).toBe(1);
  };
  // A paper that hasn't loaded yet can be left without a question.
  await frame.waitFor();
  await expect.poll(() => page.locator('.mask').count()).toBe(0);
  await page.keyboard.press('Escape');
  await stay();
  await page.getByRole('button', { name: '返回' }).tap();
  await stay();
  await page.goBack();
  await stay();

  // Another phone logs in while the paper is played. Nothing is lost, so there is no question.
  const login = page.getByRole('button', { name: '登录', exact: true });
  await page.frames()[1]!.evaluate(`ask('keepTime', 2000)`);
  await anna.session();
  // Sends the app the message by which a paper reports an expired login, without waiting for a
  // request of the paper to fail.
  await page.frames()[1]!.evaluate(() => parent.postMessage({ method: 'login', id: '1' }, '*'));
  await login.waitFor();
  expect(await page.getByRole('dialog').count()).toBe(0);
  await page.goto('about:blank');
  await anna.login('/homework/ready/?hwId=2');
  await page.getByRole('button', { name: '继续' }).tap();
  await expect.poll(() => page.frames()[1]?.evaluate('questions.length')).toBe(12);

  // The expired login is only noticed with the last answer. After the next login, the app opens the result.
  await anna.session();
  // This code runs inside the paper's frame. It answers every question with its own right answer,
  // which gives the 12 / 12 at the end.
  const answer = `ask('setPeloraReplies', questions.map(({ a }) => ({ u: a, r: 'T', m: 1400 })))`;
  await page.frames()[1]!.evaluate(`${answer}.then(() => ask('keepTime', 20000))`);
  await login.waitFor();
  expect(decodeURIComponent(page.url())).toContain('redirect=/homework/finish/');
  await page.goto('about:blank');
  await anna.login('/homework/ready/?hwId=2');
  await page.getByText('12 / 12').waitFor();
});

test('results that a busy server has refused are sent again automatically', async () => {
  const anna = await lab.pupil();
  const { page } = anna;
  let busy = true;
  // The handler reads `busy` at each request, so changing the variable later is enough to let the
  // results through.
  await page.route('**/savePaper', (route) => (busy ? route.fulfill({ status: 503 }) : route.continue()));
  await answerAtOnce(anna, [1], { waits: true });
  // Starts listening before the login, because the picture could otherwise arrive before anyone
  // waits for it. The network may only be cut after it has loaded.
  const lastPicture = page.waitForResponse(/rabbit/);
  await anna.login('/homework/exam/?hwId=2&hwContentId=2&partIndex=1', 'yiming');
  await lastPicture;
  // The result screen opens without a network, even for the first time.
  await page.context().setOffline(true);
  await page.frames()[1]!.evaluate('finish()');
  await page.locator('.sheet').waitFor();
  await page.context().setOffline(false);
  // Before the result has reached the server, its mistakes can be redone, and the homework already counts it.
  await page.getByText('没连上网').waitFor();
  await page.getByRole('button', { name: '重做错题' }).tap();
  await expect.poll(() => page.frames()[1]?.evaluate('questions.length')).toBe(1);
  // Waits until the first result screen has gone, because it has the same text.
  await page.waitForFunction(() => !document.querySelector('.sheet'));
  await page.frames()[1]!.evaluate('finish()');
  await page.getByText('没连上网').waitFor();
  await page.getByRole('button', { name: '返回' }).tap();
  await page.getByText('10 / 10').waitFor();
  await page.goto('about:blank');
  await anna.open('/');
  await page.getByRole('navigation', { name: '首页' }).waitFor();
  busy = false;
  await expect
    .poll(async () => (await records(anna, 2))[0]?.[1])
    .toMatchObject({ r: 'T', h: [{ r: 'F' }, { r: 'T' }] });
});

/** Does both parts of the homework with one mistake each. The network is gone at the end of the last part. */
async function doParts({ page }: Pupil) {
  // Expects that the caller has set `answerAtOnce` with one wrong index and `waits`. A finished
  // part no longer offers the start button, so the first such button belongs to the next part. The
  // parts have 8 and 10 questions, so one mistake in each gives 7 / 8 and 9 / 10.
  for (const isLast of [false, true]) {
    await page.getByRole('button', { name: '开始', exact: true }).first().tap();
    await expect
      .poll(() =>
        page
          .frames()[1]
          ?.evaluate('questions.length')
          .catch(() => 0),
      )
      .toBeGreaterThan(0);
    await expect.poll(() => page.locator('.mask').count()).toBe(0);
    await page.context().setOffline(isLast);
    await page.frames()[1]!.evaluate('void finish()');
    await page.getByText(isLast ? '没连上网' : '成绩已保存').waitFor();
    await page.getByRole('button', { name: '返回' }).tap();
    await page.getByText(isLast ? '9 / 10' : '7 / 8').waitFor();
  }
}

test('homework can be checked in right after its last part was finished offline', async () => {
  const anna = await lab.pupil();
  const { page } = anna;
  await answerAtOnce(anna, [1], { waits: true });
  await anna.login('/homework/ready/?hwId=1', 'zihan');
  await doParts(anna);
  await page.getByRole('button', { name: '打卡' }).tap();
  await page.context().setOffline(false);
  // While the phone is still sharing, the pupil taps the back button.
  await page.evaluate(() => {
    // Replaces the system's share dialog with a promise that stays open until the test dispatches
    // "shared". So the back button can be tapped while sharing is still going on.
    const share = () => new Promise<void>((resolve) => addEventListener('shared', () => resolve()));
    Object.assign(navigator, { canShare: () => true, share });
  });
  await page.getByRole('button', { name: '分享' }).tap();
  await page.getByText('返回').tap();
  const question = page.getByText('您还没打卡哦');
  await question.waitFor();
  await page.evaluate(() => dispatchEvent(new Event('shared')));
  await page.getByText('已打卡').waitFor();
  await question.waitFor({ state: 'detached' });
  expect(await page.getByRole('button', { name: '重做错题' }).count()).toBe(2);
});

test('homework that was finished offline counts as done in the homework list and on the home screen', async () => {
  const anna = await lab.pupil();
  const { page } = anna;
  await answerAtOnce(anna, [1], { waits: true });
  await anna.login('/', 'duoduo');
  await page.getByRole('navigation', { name: '首页' }).getByText('8', { exact: true }).waitFor();
  await anna.tap('作业');
  await page.locator('.next').getByRole('button', { name: '去做作业' }).tap();
  await doParts(anna);
  await page.goBack();
  const card = page.locator('li').filter({ hasText: '每天五分钟' });
  await card.getByText('看成绩').waitFor();
  await page.getByText('还有7份没做完').waitFor();
  // The second of two quick presses would be ignored.
  await page.waitForTimeout(LOOK);
  await page.goBack();
  await page.getByRole('navigation', { name: '首页' }).getByText('7', { exact: true }).waitFor();
});

test('a paper stays paused while the leave dialog is open, even if the pupil looks at another app', async () => {
  const anna = await lab.pupil({ handClock: true });
  const { page } = anna;
  await anna.login('/homework/exam/?hwId=1&hwContentId=1&partIndex=0');
  const { game } = await openedExam(anna);
  await game.run(2000);
  await page.keyboard.press('Escape');
  const stay = page.getByRole('button', { name: '不退出' });
  await stay.waitFor();
  for (const hidden of [true, false]) {
    await page.evaluate((value) => {
      // An own property hides the browser's getter. It must be configurable, because the second
      // pass of the loop defines it again with the other value.
      Object.defineProperty(document, 'hidden', { value, configurable: true });
      document.dispatchEvent(new Event('visibilitychange'));
    }, hidden);
  }
  // Waits in real time, so that a wrong resumption would reach the paper before its clock is
  // advanced. The 3 seconds that follow must then leave the display at 2.
  await page.waitForTimeout(200);
  await game.run(3000);
  expect(await game.text('timeNode')).toBe('2 秒');
  await stay.tap();
  await game.until(async () => (await game.text('timeNode')) === '3 秒', 'the clock');
});

test('the message why homework can’t be checked in disappears when the next paper opens', async () => {
  const anna = await lab.pupil();
  const { page } = anna;
  // Six wrong answers in each part leave 2 of 8 and 4 of 10 right, so 6 of 18 or about 33%, well
  // below the 70% that checking in needs.
  await answerAtOnce(anna, [0, 1, 2, 3, 4, 5]);
  await anna.session('xiaochuan');
  for (const part of [1, 2]) {
    await page.goto('about:blank');
    await anna.open(`/#/homework/exam/?hwId=1&hwContentId=${part}&partIndex=${part - 1}`);
    await page.getByText('成绩已保存').waitFor();
  }
  await page.goto('about:blank');
  await anna.open('/#/homework/ready/?hwId=1');
  await page.getByRole('button', { name: '打卡' }).tap();
  const refusal = page.getByText('题目正确率70%以上才可以打卡');
  await refusal.waitFor();
  await answerAtOnce(anna, [], { waits: true });
  await page.getByRole('button', { name: '重做错题' }).first().tap();
  await page.locator('iframe').waitFor();
  await refusal.waitFor({ state: 'detached' });
});

test('the address of an unknown homework leads to the pupil’s own homework', async () => {
  const anna = await lab.pupil();
  await anna.login('/homework/ready/?hwId=999');
  await anna.page.getByRole('button', { name: '去做作业' }).waitFor();
});

test('the homework that is due next is offered, even if a hundred newer ones come before it', async () => {
  const anna = await lab.pupil();
  const { page } = anna;
  await page.route('**/getUserHw', async (route) => {
    const reply = (await (await route.fetch({ postData: '' })).json()) as { payload: { records: UserHomework[] } };
    const { records } = reply.payload;
    // Copies the first homework a hundred times with the ids 100 to 199. They fill the first page
    // of the list, and any other page returns only the last real homework, so the app must look
    // beyond page one to find it.
    const newer = Array.from({ length: 100 }, (_, i) => ({ ...records[0]!, hwId: 100 + i }));
    const isFirst = /pageNum=1\b/.test(route.request().postData()!);
    Object.assign(reply.payload, { open: 101, records: isFirst ? newer : records.slice(-1) });
    await route.fulfill({ json: reply });
  });
  // A pupil who hasn't done any of it yet.
  await anna.login('/homework/', 'tianyu');
  await page.locator('.next').getByText('每天五分钟').waitFor();
});

test('without a network, screens show the data that they had loaded, and back still works', async () => {
  const anna = await lab.pupil();
  const { page } = anna;
  await anna.login('/homework/');
  await page.locator('.next').getByRole('button', { name: '去做作业' }).tap();
  await page.getByText('已完成').waitFor();
  await page.context().setOffline(true);
  await page.goBack();
  await page.locator('.next').getByRole('button', { name: '去做作业' }).waitFor();
  await page.getByText('没连上网').waitFor();
  expect(page.url()).toMatch(/#\/homework\/$/);
  await page.goBack();
  await page.getByRole('navigation', { name: '首页' }).waitFor();
  expect(page.url()).toMatch(/#\/$/);
});

test('homework played as a game keeps the history of a wrong answer that is redone', async () => {
  const anna = await lab.pupil({ handClock: true });
  const { page } = anna;
  /** Taps an answer for each question. Returns the chosen answers. */
  const playGame = async (marks: boolean[]) => {
    // While one screen replaces another, both are in the document. Waiting for a single one keeps
    // the test from using the game that is just closing.
    await page.waitForFunction(() => document.querySelectorAll('.screen').length < 2);
    const game = await anna.game();
    const chosen: string[] = [];
    for (const isRight of marks) {
      await game.until(async () => {
        if (await game.call('find', 'tale')) await game.tap('tale');
        return (await game.call('find', 'option1')) && (await game.call('value', 'option1', 'state')) === 'open';
      }, 'a question');
      const { a, list } = (await game.call('value', 'round', 'question')) as { a: string; list: string[] };
      // Finds the first option whose correctness equals the mark. With the answer 5 and the
      // options 5, 7 and 9, true gives index 0 and false gives index 1, which are the nodes
      // option1 and option2.
      const at = list.findIndex((one) => (one === a) === isRight);
      chosen.push(list[at]!);
      await game.tap(`option${at + 1}`);
    }
    void game.run(6000).catch(() => {});
    await page.getByText('成绩已保存').waitFor();
    return chosen;
  };
  await anna.login('/homework/ready/?hwId=3', 'kexin');
  await page.getByRole('button', { name: '开始' }).first().tap();
  const first = await playGame([true, false, true]);
  const [before] = await records(anna, 3);
  expect(before!.map(({ u, r }) => [u, r])).toEqual(['T', 'F', 'T'].map((r, i) => [first[i], r]));

  await page.getByRole('button', { name: '重做错题' }).tap();
  const again = await playGame([true]);
  const [after] = await records(anna, 3);
  expect([after![0], after![2]]).toEqual([before![0], before![2]]);
  expect(after![1]).toMatchObject({
    u: again[0],
    r: 'T',
    h: [
      { u: first[1], r: 'F' },
      { u: again[0], r: 'T' },
    ],
  });
});

test('a part with ordinary and game questions continues from page to page, and has one result', async () => {
  const anna = await lab.pupil({ handClock: true });
  const { page } = anna;
  await page.route('**/getHomework*', async (route) => {
    const reply = (await (await route.fetch()).json()) as { homework: UserHomework };
    // The parts are JSON text within the reply, and their templates are JSON text within the
    // parts, so both levels are parsed and written again. The changed part has three templates
    // with one question each, and the game stands between two ordinary ones.
    const parts = listOf<HomeworkPart>(reply.homework.hwJsons);
    const [game] = listOf<QuestionTemplate>(parts[1]!.templates);
    const sum = { ...game, group: 'watch', type: 'fill', time: -1 };
    Object.assign(parts[1]!, { templates: JSON.stringify([sum, game, sum]), qcounts: [1, 1, 1] });
    await route.fulfill({ json: { ...reply, homework: { ...reply.homework, hwJsons: JSON.stringify(parts) } } });
  });
  const exam = '/homework/exam/?hwId=3&hwContentId=2&partIndex=1';
  const opened = (name: string) => page.locator(`iframe[src*="/${name}/"]`).waitFor();
  const choose = async (game: Game, isRight: boolean) => {
    const { a, list } = (await game.call('value', 'round', 'question')) as { a: string; list: string[] };
    await game.tap(`option${list.findIndex((one) => (one === a) === isRight) + 1}`);
    void game.run(8000).catch(() => {});
  };
  await anna.login(exam, 'xiaochuan');
  const first = await play(anna);
  expect(first.questions).toHaveLength(1);
  // The app is closed during the game.
  for (const isOver of [false, true]) {
    await opened('boxing');
    const game = await anna.game();
    await game.until(async () => (await game.call('value', 'option1', 'state')) === 'open', 'the question');
    expect(await game.texts()).toContain('2 / 3');
    if (!isOver) {
      await page.goto('about:blank');
      await anna.open(`/#${exam}`);
      continue;
    }
    await choose(game, false);
  }
  await opened('exam');
  const last = await play(anna);
  await page.getByText('成绩已保存').waitFor();
  const [replies] = await records(anna, 3);
  expect(replies!.map(({ r }) => r).join('')).toBe('TFT');
  // The typed answers belong to the first and third reply. The one in the middle came from the
  // game, so it is only checked by its mark.
  expect([replies![0]!.u, replies![2]!.u]).toEqual([...first.typed, ...last.typed]);

  await page.getByRole('button', { name: '重做错题' }).tap();
  await opened('boxing');
  const game = await anna.game();
  await game.until(async () => (await game.call('value', 'option1', 'state')) === 'open', 'the question');
  expect(await game.texts()).toContain('1 / 1');
  await choose(game, true);
  await page.getByText('成绩已保存').waitFor();
  const [redone] = await records(anna, 3);
  // Redoing the game's question changes only the middle reply. The replies from the ordinary pages
  // on both sides stay as they were.
  expect(redone).toMatchObject([replies![0], { r: 'T', h: [{ r: 'F' }, { r: 'T' }] }, replies![2]]);
});
