/*
 * Follows pupils through settings, complaints, adaptive tests, analysis and navigation, mostly
 * with taps on the real screens. Each test opens its own pupil from the shared `lab`. Slow,
 * refused and lost requests are made with page routes or with `failures` on the school's server,
 * which have to be set before the tap that they should affect. What was stored is read back
 * through `ask` or seen on the screen, and polled where it arrives later than the tap.
 */
import { expect, test } from 'vitest';
import { bench, type Pupil } from './browser';
import { answerAtOnce } from './browser/paper';

const lab = bench();

/**
 * Posts form fields with the cookies of the page. These requests don't pass through the handlers
 * of `page.route`, so reading a value is neither delayed nor blocked by the routes set below.
 */
const ask = async ({ page, url }: Pupil, path: string, form?: Record<string, string>) =>
  (await page.request.post(url + path, { form })).json() as Promise<{ val: string }>;

test('changing one setting keeps the others, and a new language applies to all screens immediately', async () => {
  const anna = await lab.pupil();
  const { page } = anna;
  await anna.session('kexin');
  const inputOrder = { plusMinusName: 'Enter from the low position', multiplyName: 'x', divideName: 'y' };
  const stored = { readPlus: 'T', read10: 'F', inputOrder, bgColor: { color: '#000000' }, other: 1 };
  await ask(anna, '/commons/set_shared_val', { key: 'user-listen-config', val: JSON.stringify(stored) });
  await anna.open('/#/set/');
  const toggle = page.getByRole('switch', { name: '读作“一十二”' });
  await page.getByRole('switch', { name: '读出加号', checked: true }).waitFor();
  await toggle.tap();
  await page.getByRole('switch', { name: '读作“一十二”', checked: true }).waitFor();
  const onServer = async () =>
    JSON.parse((await ask(anna, '/commons/get_shared_val', { key: 'user-listen-config' })).val) as object;
  // Compares the whole object: the unknown key `other` and the nested `inputOrder` must survive a
  // change of `read10`. `notUnit` wasn't stored before and is now written too.
  await expect.poll(onServer).toEqual({ ...stored, read10: 'T', notUnit: 'F' });

  // On a slow connection, several changes are sent at the same time, even from different cards. None may get lost.
  await page.route('**/commons/*_shared_val', async (route) => {
    // The delay is longer than the time between two taps should be, so a later change starts
    // before an earlier one is stored. A change built from an outdated copy of the settings would
    // then undo its neighbour.
    await page.waitForTimeout(250);
    await route.continue();
  });
  await page.getByRole('switch', { name: '读出加号' }).tap();
  await page.getByRole('switch', { name: '不读单位' }).tap();
  await page.getByRole('radiogroup', { name: '乘法' }).getByRole('radio', { name: '从低位写' }).tap();
  await page.getByRole('radiogroup', { name: '除法' }).getByRole('radio', { name: '从低位写' }).tap();
  await page.getByRole('tab', { name: '颜色' }).tap();
  await page.getByRole('radio', { name: '天空' }).tap();
  await page.getByRole('radio', { name: '天空', checked: true }).waitFor();
  const low = 'Enter from the low position';
  await expect.poll(onServer).toMatchObject({
    readPlus: 'F',
    read10: 'T',
    notUnit: 'T',
    bgColor: { name: 'sky' },
    fontColor: { name: 'blue' },
    other: 1,
    inputOrder: { plusMinusName: low, multiplyName: low, divideName: low },
  });
  await page.unroute('**/commons/*_shared_val');
  await page.getByRole('tab', { name: '学习' }).tap();

  // The switch doesn't wait for the server. After a refused change, it shows the stored value again.
  let answer = () => {};
  // The promise runs its function at once, so `answer` already releases the request when the route
  // below first waits for it.
  const held = new Promise<void>((resolve) => (answer = resolve));
  await page.route('**/commons/set_shared_val', async (route) => {
    await held;
    await route.continue();
  });
  // Has to be set before the tap, since the held request reaches the server later and is refused
  // there.
  lab.school.server.failures.set('setSharedVal', 'refuse');
  await toggle.tap();
  // The request is still held here, so this value can't come from the server.
  await expect.poll(() => toggle.getAttribute('aria-checked')).toBe('false');
  answer();
  await page.getByText('服务器拒绝了请求').waitFor();
  // The refused change would have stored F. The switch returns to T, which the first tap had
  // stored.
  await expect.poll(() => toggle.getAttribute('aria-checked')).toBe('true');

  await page.getByRole('tab', { name: '语言' }).tap();
  await page.getByRole('button', { name: 'Русский' }).tap();
  await page.getByRole('heading', { name: 'Настройки' }).waitFor();
  // This switch only exists in Chinese, where there are two ways to say "ten".
  await page.getByRole('tab', { name: 'Учёба' }).tap();
  await expect.poll(() => page.getByRole('switch').count()).toBe(2);
  await page.keyboard.press('Escape');
  await page.getByRole('button', { name: 'Игры' }).waitFor();
});

test('a language whose saving is interrupted stays with its pupil', async () => {
  const anna = await lab.pupil();
  const { page } = anna;
  const saved = async () => (await ask(anna, '/commons/get_shared_val', { key: 'user-language-config' })).val ?? '';
  await anna.open('/');
  // Leaves a language in the browser that the server doesn't know yet. The login below has to send
  // it.
  await page.evaluate(() => localStorage.setItem('user-set-langType', 'EN'));
  // The app is closed while the request is unanswered.
  const sent = new Promise<void>((resolve) => void page.route('**/commons/set_shared_val', () => resolve()));
  // Loads an empty page, so that the next login starts the app afresh and it reads the local
  // storage again.
  await page.goto('about:blank');
  await anna.login();
  await sent;
  // The account that must not get the language comes first. If the waiting language went to
  // whoever logs in next, it would end up there.
  for (const [account, language] of [
    ['yiming', ''],
    ['xiaoyu', 'EN'],
  ]) {
    await page.goto('about:blank');
    // The handler above never answers. If it stayed, saving would hang for both accounts.
    await page.unrouteAll();
    await anna.login('/', account);
    await page.getByRole('navigation').waitFor();
    // The entry must be gone from the browser after either login, or a later pupil on the same
    // device could inherit it.
    await expect.poll(() => page.evaluate(() => localStorage.getItem('user-set-langType'))).toBe(null);
    await expect.poll(saved).toContain(language);
    // Every string contains the empty string, so the poll above proves nothing for this account.
    // This line does the check.
    if (!language) expect(await saved()).not.toContain('EN');
  }
});

test('the text of a complaint is kept until the server has accepted it', async () => {
  const anna = await lab.pupil();
  const { page } = anna;
  await anna.login('/set/');
  await page.getByRole('tab', { name: '意见' }).tap();
  const send = () => page.getByRole('button', { name: '提交' }).tap();
  await send();
  await page.getByText('请填写标题 · 请填写内容 · 请填写联系人电话 · 请填写联系人').waitFor();
  // The match has to be exact, because the label 联系人 is also the beginning of 联系人电话.
  for (const name of ['标题', '内容', '联系人电话', '联系人']) await page.getByLabel(name, { exact: true }).fill('123');
  lab.school.server.failures.set('addComplaint', 'refuse');
  // Waits, because two quick taps count as one.
  await page.waitForTimeout(400);
  await send();
  await page.getByText('服务器拒绝了请求').waitFor();
  // Counted after the refusal has appeared. Before that, a count of 0 would prove nothing.
  expect(await page.getByText('提交成功').count()).toBe(0);
  // The text is also kept while the pupil looks at another card.
  await page.getByRole('tab', { name: '账号' }).tap();
  await page.getByRole('tab', { name: '意见' }).tap();
  expect(await page.getByLabel('内容', { exact: true }).inputValue()).toBe('123');
  // Sends the kept text without filling in the form again.
  await send();
  await page.getByText('提交成功').waitFor();
  await page.locator('.toast.error').waitFor({ state: 'detached' });
  // The form is emptied after success, in contrast to the refusal above, which kept its text.
  expect(await page.getByLabel('内容', { exact: true }).inputValue()).toBe('');
});

test('an adaptive test earns its credit once, even if the response is lost, and is listed with earlier tests', async () => {
  const anna = await lab.pupil();
  const { page } = anna;
  const credits: URLSearchParams[] = [];
  await page.route('**/addCredit', async (route) => {
    // Records the body before the request is passed on, so the lost attempt is counted as well.
    credits.push(new URLSearchParams(route.request().postData() ?? ''));
    // The server books the points, but its answer gets lost.
    if (credits.length > 1) return route.continue();
    // `fetch` lets the request reach the server, and `abort` then gives the page a network error.
    // Aborting alone would test a request that never arrived, where a repeat can't count twice.
    await route.fetch();
    await route.abort();
  });
  await answerAtOnce(anna, [2], { waits: true });
  await anna.login('/aiTest/', 'duoduo');
  await page.getByRole('button', { name: '开始测验' }).tap();
  // Index 0 is the page itself and index 1 the frame of the test. The frame loads on its own, so
  // `finish` must exist before it can be called.
  await expect.poll(() => page.frames()[1]?.evaluate(() => 'finish' in globalThis)).toBe(true);
  await expect.poll(() => page.locator('.mask').count()).toBe(0);
  // Sends the score from inside the frame, as the exercise would, so that the message comes from
  // the window that the page expects. It goes first, because `finish` ends the test.
  await page.frames()[1]!.evaluate(() => {
    const param = { score: 1400, vScore: 0.456 };
    parent.postMessage({ method: 'setAiTestScoreMsg', param, id: 'score' }, '*');
  });
  // `void` drops the return value, so `evaluate` doesn't wait for a promise that `finish` might
  // return.
  await page.frames()[1]!.evaluate('void finish()');
  await page.getByText('测验成绩：1400分').waitFor();
  await expect.poll(() => credits.length).toBe(2);
  // The credit is the share in percent, rounded: 0.456 gives 45.6 and so 46.
  expect(credits[0]!.get('credit')).toBe('46');
  // The repeat carries the timestamp of the first attempt, which marks both as the same credit.
  expect(credits[1]!.get('timestamp')).toBe(credits[0]!.get('timestamp'));

  await page.getByText('成绩已保存').waitFor();
  await page.keyboard.press('Escape');
  // The next test starts from the score reached.
  await page.getByText('1400分', { exact: true }).waitFor();
  await page.getByRole('button', { name: '以前的测验' }).tap();
  await page.getByRole('button', { name: '看心算' }).tap();
  await page.getByText('95').first().waitFor();
});

test('a pupil can practise a weak point from the analysis, and back returns through the same screens', async () => {
  const anna = await lab.pupil();
  const { page } = anna;
  await answerAtOnce(anna, [0, 1, 2]);
  await anna.login('/pelora/exam/?catalogId=6-beadToDigit', 'yutong');
  await page.getByText('成绩已保存').waitFor();
  await anna.open('/#/analysis/');
  await page.getByRole('button', { name: '练这 1 个' }).tap();
  await page.getByText('成绩已保存').waitFor();
  const back = page.getByRole('button', { name: '返回' });
  await back.tap();
  await page.getByText('35%').waitFor();

  // Goes from a result to its analysis, to the analysis of all points, and to their practice, and then back through the
  // same screens.
  await anna.open('/#/pelora/exam/?catalogId=6-beadToDigit');
  // Without `exact`, the name would also match the button 练习分析.
  await page.getByRole('button', { name: '分析', exact: true }).tap();
  await page.getByRole('button', { name: '练习分析' }).tap();
  await page.getByRole('button', { name: '练这 1 个' }).tap();
  await page.getByText('加油，').waitFor();
  await page.getByText('成绩已保存').waitFor();
  // These buttons identify the screens in reverse order: the analysis of all points, the analysis
  // of the result, and the result itself.
  for (const seen of ['练这 1 个', '练一练', '重做错题']) {
    await anna.pressBack();
    await page.getByRole('button', { name: seen }).waitFor();
    // Two screens can be in the page while one replaces the other. Going back again before one is
    // left could hit the wrong one.
    await expect.poll(() => page.locator('.screen').count()).toBe(1);
  }
  await page.getByText('再想一想，你一定行！').waitFor();
});

test('back returns through the screens that the pupil came from', async () => {
  const anna = await lab.pupil();
  const { page } = anna;
  await anna.login('/', 'zihan');
  const back = page.getByRole('button', { name: '返回' });
  const heading = (name: string) => page.getByRole('heading', { name, exact: true });
  /** Goes from screen to screen with taps, and back through the same screens. */
  const goAndReturn = async (...ways: [button: string, to: string][]) => {
    const before: string[] = [];
    for (const [button, to] of ways) {
      // Remembers the heading before leaving. For the way to 考级山 and on to 更多考级, the list holds
      // the first screen and 考级山.
      before.push((await page.getByRole('heading').last().textContent())!);
      await page.getByRole('button', { name: button }).first().tap();
      await heading(to).waitFor();
      await expect.poll(() => page.locator('.screen').count()).toBe(1);
    }
    // The headings are visited from the last to the first, so each tap on back must undo exactly
    // one step.
    for (const name of before.reverse()) {
      await back.tap();
      await heading(name).waitFor();
      await expect.poll(() => page.locator('.screen').count()).toBe(1);
    }
  };
  await page.getByRole('navigation').waitFor();
  await goAndReturn(['考级', '考级山'], ['更多考级', '更多考级']);
  await goAndReturn(['设置', '设置'], ['小闹钟', '小闹钟']);
  await page.getByRole('button', { name: '我的小屋' }).first().tap();
  // The house is open again.
  await goAndReturn(['小闹钟', '小闹钟']);
  await goAndReturn(['智能测验', '智能测验'], ['以前的测验', '我的成绩']);
});
