/*
 * Checks how the app copes with requests that fail, stall or arrive late, and with storage that
 * can't be used. Many tests send the pupil through a proxy, `line`: `fail` sets a fault for
 * matching files, `met` records the faults that took effect, and `mend` ends them. Others switch
 * the browser offline or intercept requests with `page.route`. In either case the obstacle has to
 * be in place before the step that requests the file, or the request gets through untouched.
 */
import type { Page } from 'playwright-core';
import { expect, test } from 'vitest';
import type { HomeworkPartResult, Reply } from '../protocol/records';
import { bench } from './browser';
import { answerAtOnce } from './browser/paper';
import { openLine, type Fault } from './browser/line';

const app = bench();

/** Returns a pupil whose requests go through a proxy that can make them fail. */
async function onLine() {
  const line = await openLine(app.school.url);
  const pupil = await app.pupil();
  // The address changes before the session is opened, so the session already belongs to the
  // proxy's address.
  pupil.url = line.url;
  await pupil.session();
  return { line, pupil, page: pupil.page };
}

/**
 * The first entry is only a label for failure messages, needed because the same file can appear
 * with different faults.
 */
const faults: [what: string, file: RegExp, fault: Fault][] = [
  ['its own script', /find-vurerEdov-.*\.js/, 'silent'],
  ['a shared script', /\/engine-.*\.js/, 'half'],
  ['its own script', /find-vurerEdov-.*\.js/, 'cut'],
  ['the list of its files', /version\.json/, 'silent'],
  ['a font', /title\..*\.woff2/, 'half'],
  ['a picture', /common\..*\.webp/, 'silent'],
];

test('a page starts even if the first request for one of its files fails', async () => {
  // Each case has its own proxy and pupil, so the faults can run at the same time without
  // affecting each other's count.
  await Promise.all(
    faults.map(async ([what, file, fault]) => {
      const { line, pupil, page } = await onLine();
      line.fail(file, fault);
      // Not awaited, because the page may reload itself while this navigation is still under way.
      void page.goto(pupil.addressOf('find/vurerEdov'), { waitUntil: 'commit' });
      // If the page reloads itself, the call that waits in it fails.
      const isStarted = () =>
        page.evaluate(() => performance.getEntriesByName('started').length > 0).catch(() => false);
      await expect.poll(isStarted, { message: `${what}: ${fault}`, interval: 200 }).toBe(true);
      // Exactly one fault must have been met. With none, the pattern matched no request and the
      // start above would prove nothing.
      expect([what, line.met.length]).toEqual([what, 1]);
      line.close();
    }),
  );
});

test('a page whose script is missing on the server retries after a pause, and starts once it is there', async () => {
  const { line, pupil, page } = await onLine();
  let starts = 0;
  page.on('request', (request) => void (request.isNavigationRequest() && starts++));
  await page.route(/\/engine-.*\.js/, (route) => route.fulfill({ status: 404 }));
  void page.goto(pupil.addressOf('find/vurerEdov'), { waitUntil: 'commit' });
  await page.waitForTimeout(3000);
  // The page has been requested once in three seconds, so it doesn't reload in a rapid loop while
  // the script is missing.
  expect(starts).toBe(1);
  await page.unrouteAll();
  const isStarted = () => page.evaluate(() => performance.getEntriesByName('started').length > 0).catch(() => false);
  await expect.poll(isStarted, { interval: 200 }).toBe(true);
  line.close();
});

test('the app retries scripts, style sheets, games, screens and questions that get no response', async () => {
  const { line, pupil, page } = await onLine();
  line.fail(/assets\/shell-.*\.js/, 'silent');
  line.fail(/assets\/shell-.*\.css/, 'silent');
  void page.goto(`${line.url}/#/find/`, { waitUntil: 'commit' });
  const tile = page.getByText('走迷宫').first();
  await tile.waitFor();
  line.fail(/thought\/hyjj\/index\.html/, 'silent');
  await tile.tap();
  await pupil.game();
  await page.locator('.frame-back').tap();

  line.fail(/assets\/Set-.*\.js/, 'silent');
  await page.evaluate(() => void (location.hash = '/set/'));
  await page.getByText('小闹钟').waitFor();

  line.fail(/level_questions/, 'silent');
  await pupil.open('calculatedemo?mode=light&ncount=2');
  const game = await pupil.game();
  await game.until(() => game.call('find', 'keyboardBtn1Node'), 'the keypad');
  // Two faults for the shell and one each for the game, the screen and the questions make five. A
  // smaller number would mean that a step never met its fault.
  expect(line.met).toHaveLength(5);
  // A request that is retried isn't reported as an error.
  expect(pupil.errors.join()).not.toContain('level_questions');
  line.close();
});

test('a round whose code can’t be loaded says so, and its page reopens once the network is back', async () => {
  const { line, pupil, page } = await onLine();
  // The 9 makes the fault outlast the first request, so retries fail too until `mend` is called.
  line.fail(/assets\/player-.*\.js/, 'foreign', 9);
  await page.goto(`${line.url}/#/find/practice/`);
  await pupil.tap('加减算');
  let game = await pupil.game();
  line.fail(/version\.json/, 'foreign', 9);
  await game.tap('startBtn');
  await game.until(async () => (await game.texts()).includes('提示: 出错了，请重试'), 'the message');
  // The network may only be mended after this file has failed as well. Otherwise the page could
  // recover before the case under test has occurred.
  await expect.poll(() => line.met.join()).toContain('version.json');
  line.mend();
  // Listens before tapping, so the event can't be missed. The old frame is gone afterwards, which
  // is why the game is looked up again.
  await Promise.all([page.waitForEvent('framedetached'), game.tap('startBtn')]);
  game = await pupil.game();
  await game.tap('startBtn');
  await game.until(() => game.sees('gameMainView'), 'the round');
  line.close();
});

test('screens that a network’s login page has blocked open completely once the network is available', async () => {
  const { line, pupil, page } = await onLine();
  await page.goto(`${line.url}/#/`);
  const screens: [building: string, file: RegExp, shows: string][] = [
    ['设置', /assets\/Set-.*\.css/, '小闹钟'],
    ['游戏', /assets\/Launcher-.*\.js/, '游戏柜'],
  ];
  for (const [building, file, shows] of screens) {
    const door = page.getByRole('button', { name: building }).first();
    // Waits until the message about the previous screen has disappeared.
    await page.getByText('网络出错了').first().waitFor({ state: 'hidden' });
    line.fail(file, 'foreign', 9);
    await door.tap();
    await page.getByText('网络出错了').first().waitFor();
    line.mend();
    await door.tap();
    await page.getByText(shows).first().waitFor();
    // Checks that the style sheet has loaded. Without it, the text would be at the screen's edge.
    expect((await page.getByText(shows).first().boundingBox())!.x).toBeGreaterThan(40);
    await page.keyboard.press('Escape');
  }
  line.fail(/version\.json/, 'foreign', 2);
  await page.goto(`${line.url}${new URL(pupil.addressOf('find/vurerEdov')).pathname}`);
  await pupil.game();
  line.close();
});

test('a game that is opened without a network says so, and opens by itself once it is back', async () => {
  const anna = await app.pupil();
  const { page } = anna;
  await anna.login('/find/');
  // The list must be on the screen before the network goes, or there would be nothing to tap.
  await page.getByText('走迷宫').first().waitFor();
  await page.context().setOffline(true);
  await anna.tap('走迷宫');
  await page.getByText('网络断开了，正在重新连接…').waitFor();
  await page.context().setOffline(false);
  await anna.game();
  await expect.poll(() => page.locator('.mask').count()).toBe(0);
});

test('a screen that can’t be loaded without a network doesn’t block the other screens', async () => {
  const anna = await app.pupil();
  const { page } = anna;
  // Without `exact`, the name would also match buttons that merely contain it.
  const tap = (name: string) => page.getByRole('button', { name, exact: true }).first().tap();
  // With `waits`, the paper stays open until the test calls `finish()`. That leaves time to block
  // the result screen first and release it later.
  await answerAtOnce(anna, [], { waits: true });
  await anna.login('/homework/ready/?hwId=1');
  const start = page.getByRole('button', { name: '开始', exact: true }).first();
  await start.waitFor();
  // The result screen can't be loaded in advance when the paper opens.
  await page.route(/assets\/HomeworkFinish-.*\.css/, (route) => route.abort());
  await start.tap();
  await expect.poll(() => page.frames()[1]?.evaluate(() => 'finish' in globalThis)).toBe(true);
  await expect.poll(() => page.locator('.mask').count()).toBe(0);
  await page.unroute(/assets\/HomeworkFinish-.*\.css/);
  // `void` discards the result, so the call doesn't wait for a paper whose frame may close
  // meanwhile.
  await page.frames()[1]!.evaluate('void finish()');
  await page.getByText('成绩已保存').waitFor();

  await anna.open('/#/');
  await page.getByText('去做作业').waitFor();
  await page.context().setOffline(true);
  await tap('游戏');
  await page.getByText('网络出错了').first().waitFor();
  await page.getByRole('button', { name: '我的小屋' }).last().tap();
  await page.getByRole('button', { name: '退出登录' }).waitFor();
  await page.context().setOffline(false);
  await tap('退出登录');
  await page.getByText('账号帮你记着').waitFor();
  await page.getByRole('button', { name: '退出登录' }).last().tap();
  await page.getByRole('button', { name: '登录', exact: true }).waitFor();
});

/**
 * Writes blocks of 1,048,576 characters until one no longer fits, then halves the size and goes
 * on, down to 2. The random keys make each write a new entry instead of replacing an earlier one.
 */
const fill = () => {
  for (let size = 1 << 20; size > 1;) {
    try {
      localStorage.setItem(`fill${Math.random()}`, 'x'.repeat(size));
    } catch {
      size >>= 1;
    }
  }
};
const forbid = () => {
  for (const name of ['localStorage', 'sessionStorage'])
    Object.defineProperty(window, name, {
      configurable: true,
      // The getter itself throws, so even reading `window.localStorage` fails, before any method
      // is called.
      get: () => {
        throw new DOMException('Access is denied.', 'SecurityError');
      },
    });
};

test.each([
  ['is full', fill],
  ['is forbidden', forbid],
])('a pupil can log in and hand in homework on a phone whose storage %s', async (_, breakStorage) => {
  const anna = await app.pupil();
  const { page } = anna;
  // Runs in every new document, frames included, before the page's own scripts. It must be
  // registered before the app is opened.
  await page.addInitScript(breakStorage);
  await answerAtOnce(anna, [3]);
  await anna.open();
  await page.locator('.terms i').tap();
  await page.locator('input').first().fill('xiaoyu');
  await page.locator('input[type=password]').fill('abacus123');
  await page.getByRole('button', { name: '登录', exact: true }).tap();
  await anna.tap('作业');
  await page.locator('li').getByRole('button', { name: '去做作业' }).first().tap();
  await page
    .getByRole('button', { name: /^(开始|再做一次)$/ })
    .first()
    .tap();
  await page.getByText('成绩已保存').waitFor();
  const reply = await page.request.get(`${anna.url}/morvik/student/getHomework?hwId=1`);
  const { results } = (await reply.json()) as { results: HomeworkPartResult[] };
  // Asks for the fourth answer, position 3, which was to be wrong. This shows that the pupil's
  // real answers reached the server, and the single 'F' that there is just one result.
  expect(results.map(({ resultJson }) => (JSON.parse(resultJson) as Reply[])[3]?.r)).toEqual(['F']);
  expect(anna.errors).toEqual([]);
});

/** Holds back the requests for a file until the returned function is called. */
async function hold(page: Page, file: string | RegExp, end: 'continue' | 'abort' = 'continue') {
  // The promise replaces this empty function at once, so the caller gets the real one. Once
  // released, the promise stays resolved, and later requests for the file are no longer held.
  let release = () => {};
  const held = new Promise<void>((resolve) => (release = resolve));
  await page.route(file, (route) => held.then(() => route[end]()));
  return release;
}

test('while a screen loads slowly, the app says so, and what the pupil opens instead stays', async () => {
  const { line, pupil, page } = await onLine();
  /** Taps a button whose screen doesn't get its code until the returned function is called. */
  const tapSlow = async (name: string, file: RegExp, end: 'abort' | 'continue') => {
    const release = await hold(page, file, end);
    // Starts waiting before the tap, because the request may follow immediately.
    const request = page.waitForRequest(file);
    await pupil.tap(name);
    await page.getByText('加载中', { exact: true }).waitFor();
    return async () => {
      release();
      // An aborted request has no response, so this can be null.
      const response = await (await request).response();
      await response?.finished();
      await page.waitForTimeout(500);
    };
  };
  // A pupil without stars, to whom the golden button offers a game.
  await pupil.session('duoduo');
  await page.goto(`${line.url}/#/`);
  const failGames = await tapSlow('游戏', /assets\/Launcher-.*\.js/, 'abort');
  await pupil.tap('作业');
  await page.getByRole('button', { name: '去做作业' }).first().waitFor();
  await failGames();
  // The failed screen is no longer wanted, so neither its error nor the loading message may appear
  // over the homework.
  expect(await page.getByText(/网络出错了|加载中/).count()).toBe(0);
  await pupil.tap('返回');

  await page.getByText('马上开始').waitFor();
  const bringSettings = await tapSlow('设置', /assets\/Set-.*\.js/, 'continue');
  await pupil.tap('马上开始');
  const game = await pupil.game();
  await bringSettings();
  expect(game.frame.isDetached()).toBe(false);
  line.close();
});

test('if the golden button changes from a column to a game, a tap in the same moment doesn’t open the game', async () => {
  const { line, pupil, page } = await onLine();
  await pupil.session('duoduo');
  const release = await hold(page, '**/game_stars*');
  await page.goto(`${line.url}/#/`);
  const gold = page.locator('.bubble .gold');
  await gold.filter({ hasNotText: '马上开始' }).waitFor();
  // Taps as soon as the text has changed.
  const tapped = page.evaluate(
    () =>
      new Promise<void>((resolve) => {
        const changes = new MutationObserver(() => {
          const button = document.querySelector('.bubble .gold')!;
          if (!button.textContent.includes('马上开始')) return;
          changes.disconnect();
          const tap = { clientX: 400, clientY: 600, detail: 1, bubbles: true, cancelable: true };
          button.dispatchEvent(new PointerEvent('pointerdown', tap));
          button.dispatchEvent(new MouseEvent('click', tap));
          resolve();
        });
        // Watches the whole body, so the change is noticed even if the button is replaced and not
        // just its text.
        changes.observe(document.body, { childList: true, characterData: true, subtree: true });
      }),
  );
  release();
  await tapped;
  await page.waitForTimeout(300);
  expect(await page.locator('iframe').count()).toBe(0);
  // The same button works a moment later, so only the tap during the change was ignored.
  await gold.tap();
  await pupil.game();
  line.close();
});

test('buttons stay at their places when the pictures arrive', async () => {
  const moved: string[] = [];
  for (const [screen, name] of [
    ['/?house', '退出登录'],
    ['/clock/', '开始'],
    ['/analysis/', '去做作业'],
  ] as const) {
    const pupil = await app.pupil();
    const { page } = pupil;
    const release = await hold(page, /\/art\/shell\//);
    await pupil.session('duoduo');
    // Waits only for the first response, because the load event would wait for the pictures held
    // back above.
    await page.goto(`${pupil.url}/#${screen}`, { waitUntil: 'commit' });
    if (screen === '/clock/') await pupil.tap('倒计时');
    const top = async () => (await page.getByRole('button', { name }).last().boundingBox())!.y;
    const before = await top();
    release();
    await page.waitForLoadState();
    // Shifts of up to 10 pixels are tolerated: from 600 to 608 passes, from 600 to 612 is noted.
    // Collecting the screens lets one run report all that moved.
    if (Math.abs((await top()) - before) > 10) moved.push(screen);
  }
  expect(moved).toEqual([]);
});
