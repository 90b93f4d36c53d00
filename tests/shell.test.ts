/*
 * Drives the whole app in a browser: login, home screen, games in iframes, and the messages
 * between them. Each test takes its own pupil from the shared bench and works through the page as
 * a child would, by taps, keys and addresses. Where timing matters, the page's clock is stopped
 * and moved by hand, and where the server's answers matter, routes replace or delay them. Many
 * checks first wait for something visible, because a count taken too early would be zero for the
 * wrong reason.
 */
import type { Frame, Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { LOOK } from '../protocol/browser/sight';
import { bench, type Pupil } from './browser';

const lab = bench();
const password = process.env.DEMO_PASSWORD || 'abacus123';

/**
 * The labels go through said, so that this also works on a phone with another language, such as
 * the Russian one below. The pupil must already be on the login screen.
 */
async function logIn(pupil: Pupil, account = 'xiaoyu') {
  const { page } = pupil;
  await page.getByLabel(await pupil.said('账号'), { exact: true }).fill(account);
  await page.getByLabel(await pupil.said('密码'), { exact: true }).fill(password);
  await page.locator('.terms i').tap();
  await page.getByRole('button', { name: await pupil.said('登录'), exact: true }).tap();
}

/** Records the messages between the windows by receiver: "shell < loaded", "nodes < back". */
async function listen(page: Page): Promise<string[]> {
  // The caller gets this array itself, which goes on growing, and may empty it between two steps.
  // Call this before the first page is opened, because init scripts only run in documents that
  // load later.
  const heard: string[] = [];
  await page.context().exposeBinding('heard', (_, text: string) => void heard.push(text));
  await page.context().addInitScript(() => {
    addEventListener('message', ({ data }) => {
      // Init scripts run in iframes, too. A page at /game/dev/nodes/index.html is called "nodes",
      // the folder before the file name, and the outermost window, which is its own parent, is
      // called "shell".
      const name = parent === window ? 'shell' : location.pathname.split('/').at(-2);
      if (data?.method) (globalThis as unknown as { heard(text: string): void }).heard(`${name} < ${data.method}`);
    });
  });
  return heard;
}

const town = (page: Page) => page.getByRole('navigation', { name: '首页' });
const shelf = (page: Page) => page.getByRole('heading', { name: '游戏柜' });
const mask = (page: Page) => page.locator('.mask');
/**
 * The app treats Escape like the back key of a phone.
 */
const backKey = (page: Page) => page.keyboard.press('Escape');
/**
 * A game that is opened from another one gets a second iframe while the first stays. So the count
 * tells how many games are open.
 */
const frames = (page: Page) => page.locator('iframe');

/** Replaces the page of the tile "节点" by one with only this script. */
const replaceNodes = (page: Page, script: string) =>
  page
    .context()
    .route('**/game/dev/nodes/index.html*', (route) =>
      route.fulfill({ contentType: 'text/html', body: `<script>${script}</script>` }),
    );

async function frameOf(page: Page, name: string): Promise<Frame> {
  // Searched again after each wait, because a game that is reopened gets a new frame and the old
  // one is of no use then.
  const find = () => page.frames().find((one) => one.url().includes(`/${name}/`));
  await expect.poll(find).toBeTruthy();
  await find()!.waitForLoadState();
  return find()!;
}

test('a pupil can log in, open one game from another, go back, reload the app and log out', async () => {
  const pupil = await lab.pupil();
  const { page } = pupil;
  const traces: string[] = [];
  page.on('request', (request) => traces.push(request.url()));
  page.on('console', async (message) => {
    // The text of a message can shorten objects, so the arguments are also written out as JSON. A
    // value that can no longer be read, for example after a reload, counts as empty.
    const parts = await Promise.all(message.args().map((part) => part.jsonValue().catch(() => '')));
    traces.push(message.text(), JSON.stringify(parts));
  });
  const heard = await listen(page);

  await pupil.open('/');
  await logIn(pupil);
  await town(page).getByRole('button', { name: '游戏' }).tap();
  await page.getByRole('button', { name: '算盘' }).tap();
  await expect.poll(() => heard).toContain('shell < loaded');
  await expect.poll(() => mask(page).count()).toBe(0);
  // Emptying the list here separates the start of the first game from what it hears later.
  const first = heard.splice(0);
  const asks = ['getUUID', 'getToken', 'getParam', 'getLanguageResource', 'backAddEventListener'];
  expect(first).toEqual(expect.arrayContaining(asks.map((method) => `shell < ${method}`)));
  expect(first.at(-1)).toBe('shell < loaded');

  // The current page opens another one and passes a parameter to it.
  await (
    await frameOf(page, 'abacusdemo')
  ).evaluate(() => {
    const param = { from: 'abacusdemo', to: 'nodes', param: { level: 3 } };
    // This style must come back once the second game has closed, which is checked below by the
    // class of the back button.
    parent.postMessage({ method: 'setBtnBackStyle', param: '{"color":"#ffffff"}', id: 'ask-0' }, location.origin);
    parent.postMessage({ method: 'changeGame', param, id: 'ask-1' }, location.origin);
  });
  await expect.poll(() => frames(page).count()).toBe(2);
  const handedOver = async () =>
    (await frameOf(page, 'nodes')).evaluate(
      () =>
        new Promise((resolve) => {
          // The listener is added before the question is sent, and the id picks the answer out of
          // other messages to this page.
          addEventListener('message', ({ data }) => data.id === 'ask-2' && resolve(data.param));
          parent.postMessage({ method: 'getParam', id: 'ask-2' }, location.origin);
        }),
    );
  expect(await handedOver()).toEqual({ level: 3 });
  // The page can't display anything any more. When it is reopened, it gets the same parameter.
  const nodes = await frameOf(page, 'nodes');
  await nodes.evaluate(() => parent.postMessage({ method: 'reopen', id: 'ask-3' }, location.origin));
  // The old frame must be gone first. Otherwise frameOf could still find it, and the parameter
  // would be read from the page that was given up.
  await expect.poll(() => nodes.isDetached()).toBe(true);
  expect(await handedOver()).toEqual({ level: 3 });

  await backKey(page);
  await expect.poll(() => frames(page).count()).toBe(1);
  await expect.poll(() => mask(page).count()).toBe(0);
  // The back button has the style of this page again.
  await page.locator('.frame-back.night').waitFor();
  // The back key works wherever the pupil has tapped last.
  await frames(page).click();
  await backKey(page);
  await expect.poll(() => frames(page).count()).toBe(0);
  // Opening the second game paused this one, the first press of the back key resumed it, and the
  // second press asked it to go back.
  expect(heard.filter((line) => line.startsWith('abacusdemo <'))).toEqual([
    'abacusdemo < pause',
    'abacusdemo < resume',
    'abacusdemo < back',
  ]);
  await shelf(page).waitFor();
  // The second of two quick presses would be ignored.
  await page.waitForTimeout(LOOK);
  await backKey(page);
  await town(page).waitFor();

  // Read while the pupil is logged in, because the logout deletes the cookie.
  const token = (await page.context().cookies()).find(({ name }) => name === '_tv_token')!.value;
  await page.reload();
  await town(page).getByRole('button', { name: '我的小屋' }).tap();
  await page.getByRole('button', { name: '退出登录' }).tap();
  // One tap doesn't log out, because the app asks first. The account's name stays in the form.
  await page.getByRole('button', { name: '再玩一会儿' }).waitFor();
  await page.getByRole('button', { name: '退出登录' }).last().tap();
  await page.getByRole('button', { name: '登录', exact: true }).waitFor();
  expect(await page.getByLabel('账号', { exact: true }).inputValue()).toBe('xiaoyu');
  expect(await page.context().cookies()).toEqual([]);
  // A very short token could turn up in some line by chance, so its length is checked before the
  // search below.
  expect(token.length).toBeGreaterThan(8);
  expect(traces.filter((line) => line.includes(token) || line.includes(password))).toEqual([]);
  expect(pupil.errors).toEqual([]);
});

test('pinching with two fingers doesn’t zoom screens or games', async () => {
  const pupil = await lab.pupil({ phone: true });
  const { page } = pupil;
  // Playwright's own touchscreen only taps with one finger, so two fingers need the browser's
  // protocol.
  const session = await page.context().newCDPSession(page);
  const pinch = async () => {
    // Two fingers around x = 400: 20 apart from the middle means 380 and 420, and the last move,
    // 150, means 250 and 550. The ids let the browser follow each finger from one event to the
    // next.
    const points = (apart: number) => [-apart, apart].map((x, id) => ({ x: 400 + x, y: 180, id }));
    await session.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints: points(20) });
    for (let apart = 30; apart < 160; apart += 10)
      await session.send('Input.dispatchTouchEvent', { type: 'touchMove', touchPoints: points(apart) });
    await session.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] });
    // A scale of 1 means that the page isn't zoomed.
    return page.evaluate(() => visualViewport!.scale);
  };
  await pupil.open('/');
  await page.locator('.check-link-2').tap();
  const legal = page.frameLocator('iframe');
  await legal.getByRole('link').waitFor();
  expect(await pinch()).toBe(1);
  await expect.poll(() => page.locator('html[data-changed]').count()).toBe(0);
  await legal.getByRole('link').tap();
  await legal.getByText('Fluent Emoji').first().waitFor();

  // Leaves the app, so that the login below loads it afresh.
  await page.goto('about:blank');
  await pupil.login('/find/');
  await page.getByRole('button', { name: '翻翻看' }).waitFor();
  expect(await pinch()).toBe(1);
  await page.getByRole('button', { name: '翻翻看' }).tap();
  await expect.poll(() => frames(page).count()).toBe(1);
  await expect.poll(() => mask(page).count()).toBe(0);
  expect(await pinch()).toBe(1);
});

test('buttons of screens and games aren’t under the notch of a phone', async () => {
  const pupil = await lab.pupil({ ratio: '20x9' });
  const { page } = pupil;
  const session = await page.context().newCDPSession(page);
  // Pretends that the screen has a notch of 90 pixels on both sides.
  await session.send('Emulation.setSafeAreaInsetsOverride', { insets: { left: 90, right: 90 } });
  await pupil.login('/find/practice/');
  await page.getByRole('button', { name: '加减算' }).waitFor();
  // Each button gives its distances from the left and the right edge. In a window 1600 wide, one
  // from 100 to 300 gives 100 and 1300, so the smallest number of all belongs to the button
  // nearest to an edge.
  const places = await page
    .locator('button')
    .evaluateAll((buttons) =>
      buttons.map((button) => button.getBoundingClientRect()).flatMap(({ left, right }) => [left, innerWidth - right]),
    );
  expect(Math.min(...places)).toBeGreaterThan(90);
  await page.getByRole('button', { name: '加减算' }).tap();
  const start = await (await pupil.top('calculate')).place('levelplusBtn');
  // The game's button is measured by its middle, which must be left of 1510.
  expect(start.x + start.width / 2).toBeLessThan(1600 - 90);
  expect((await page.locator('.frame-back').boundingBox())!.x).toBeGreaterThan(90);
});

test('a pupil can play by keyboard, and a login on a second phone keeps the language and ends the first', async () => {
  const [first, second] = [await lab.pupil(), await lab.pupil()];
  const { page } = first;
  const press = async (...keys: string[]) => {
    for (const key of keys) await page.keyboard.press(key);
  };
  await first.open('/#/find/practice/');
  await page.getByRole('button', { name: '中文' }).tap();
  await page.getByRole('button', { name: 'English' }).tap();
  await page.getByLabel('Username').fill('lele');
  await press('Enter');
  // Typed without choosing a field, so Enter must have moved the focus from the name to the
  // password.
  await page.keyboard.type(password);
  await page.locator('.terms i').tap();
  await page.getByLabel('Password', { exact: true }).press('Enter');
  const tile = page.getByRole('button', { name: 'Multiply' });
  await tile.press('Enter');
  await expect.poll(() => mask(page).count()).toBe(0);
  // The keyboard can't reach the elements below the game. After the game, the focus is where it was before.
  const focused = () => page.evaluate(() => document.activeElement?.tagName);
  // While the focus is inside a game, the outer document names the iframe as its active element.
  expect(await focused()).toBe('IFRAME');
  await press('Tab', 'Tab', 'Tab');
  expect(await focused()).toBe('IFRAME');
  // Looks like a touch to the app. Called before Escape, it makes sure that the outline seen
  // afterwards comes from the key, and called again, it must make the outline vanish.
  const point = () => page.evaluate(() => dispatchEvent(new PointerEvent('pointerdown')));
  const outline = () => page.evaluate(() => getComputedStyle(document.activeElement!).outlineWidth);
  await point();
  await press('Escape');
  await expect.poll(() => tile.evaluate((element) => element === document.activeElement)).toBe(true);
  expect(await outline()).toBe('8px');
  await point();
  expect(await outline()).toBe('0px');

  await second.open('/');
  await logIn(second, 'lele');
  // The English button shows that the language chosen on the first phone belongs to the account
  // and came along to this one.
  await second.page.getByRole('button', { name: 'Games' }).waitFor();
  // Leaving the screen makes the first phone notice that its login has ended.
  await press('Escape');
  await page.getByText('Please log in again').waitFor();

  // Another pupil on this phone, who has never chosen a language, gets the phone's language.
  await second.page.context().clearCookies();
  await second.page.goto('about:blank');
  await second.open('/');
  await second.page.getByLabel('Username').fill('yiming');
  await second.page.getByLabel('Password', { exact: true }).fill(password);
  await second.page.getByRole('button', { name: 'Log in', exact: true }).tap();
  await second.page.getByRole('button', { name: '游戏' }).waitFor();
  expect(await second.page.evaluate(() => sessionStorage.getItem('devceUuid'))).toMatch(/^[\da-f]{32}$/);

  // Phones with older versions have only stored the language that was used last.
  const third = await lab.pupil({ lang: 'RUS' });
  await third.open('/');
  await logIn(third, 'yiming');
  await third.page.getByRole('button', { name: 'Игры' }).waitFor();
  await third.open('/#/set/');
  // The wait is set up before the tap, since the request could otherwise be over before anyone
  // looks for it.
  const spoken = third.page.waitForRequest(/online_tts/);
  await third.page.locator('.example').first().tap();
  expect((await spoken).postData()).toContain('lang=RUS');
});

test('two quick taps on a field of the login open it', async () => {
  const pupil = await lab.pupil();
  const { page } = pupil;
  await pupil.open('/');
  const field = page.getByLabel('账号', { exact: true });
  await field.tap();
  const { x, y, height } = (await field.boundingBox())!;
  // Without the focus, the typed name can only arrive if the two taps open the field again.
  await page.evaluate(() => (document.activeElement as HTMLElement).blur());
  // The picture beside the field belongs to it, too.
  for (let tap = 0; tap < 2; tap++) await page.touchscreen.tap(x - 20, y + height / 2);
  await page.keyboard.type('lele');
  expect(await field.inputValue()).toBe('lele');
  expect(pupil.errors).toEqual([]);
});

/** Returns all multiples of a number up to a limit. */
const every = (ms: number, most: number) => Array.from({ length: Math.floor(most / ms) }, (_, i) => (i + 1) * ms);

test('taps that were meant for the last screen or button are ignored, but never for long', async () => {
  const pupil = await lab.pupil();
  const { page } = pupil;
  await pupil.login('/find/');
  await page.clock.install();
  // From here on, the page's time stands still except in runFor, so the pauses between taps are
  // exact. The clock can only be paused at a later time, hence the extra minute.
  await page.clock.pauseAt(Date.now() + 60_000);
  /** Where the taps are, their times in milliseconds after a first tap, and the times of those that count. */
  const stories: [
    where: 'there' | 'elsewhere' | 'on a dialog' | 'on back' | 'on the same button',
    number[],
    number[],
  ][] = [
    ['there', every(150, 2900), []],
    ['there', every(600, 2400), every(600, 2400)],
    ['there', every(300, 3300), [3300]],
    ['there', [300, 1300], [1300]],
    ['there', [1000], [1000]],
    ['on a dialog', every(500, 2900), []],
    ['elsewhere', [300], []],
    ['elsewhere', [500], [500]],
    ['elsewhere', every(300, 1200), [1200]],
    ['on back', every(300, 600), [600]],
    ['on the same button', every(250, 1000), [500, 1000]],
  ];
  // The stories limit how long taps can be ignored. At the same place, steady taps every 300 ms
  // count from 3300 on, but after a pause of 1000 ms a tap counts at once. Elsewhere, 500 ms are
  // enough, or 1200 if the taps go on. A back button already counts at 600. On the same button,
  // taps at 250 and 750 are repeats of the ones before, while 500 and 1000 count.
  const counted: number[][] = [];
  for (const [where, times] of stories) {
    // Longer than any tap is ignored here, so that no story affects the next one.
    await page.clock.runFor(5000);
    await page.evaluate((where) => {
      /** Adds a screen or dialog with a button, and returns a function that taps it. */
      const open = (name: string, x: number) => {
        const screen = document.createElement(name);
        const button = document.createElement('button');
        if (where === 'on back') button.ariaLabel = '返回';
        screen.className = 'screen';
        screen.append(button);
        document.body.append(screen);
        // A real tap has a detail of 1, while clicks made by keys have 0. The events must be
        // cancelable, or ignoring them would leave no trace in the result.
        const options = { clientX: x, clientY: 300, detail: 1, bubbles: true, cancelable: true };
        return () => {
          button.dispatchEvent(new PointerEvent('pointerdown', options));
          // dispatchEvent returns false if a listener has prevented the event. So true means that
          // the tap counts.
          return button.dispatchEvent(new MouseEvent('click', options));
        };
      };
      const first = open('div', 300);
      const next = () => open(where === 'on a dialog' ? 'dialog' : 'div', where === 'elsewhere' ? 600 : 300);
      // Functions can't be returned from the page to the test, so they are kept on the window for
      // the next steps.
      Object.assign(window, { first, next });
    }, where);
    await page.clock.runFor(5000);
    await page.evaluate((isSame) => {
      const { first, next } = window as unknown as Record<'first' | 'next', () => unknown>;
      // This tap is time 0 of the story. The new screen or dialog opens right after it, as if the
      // tap had opened it.
      first();
      Object.assign(window, { tap: isSame ? first : next() });
    }, where === 'on the same button');
    let now = 0;
    const heard: number[] = [];
    for (const time of times) {
      // The times count from the first tap, so only the difference is waited: 300 and 1300 mean
      // 300 ms and then another 1000.
      await page.clock.runFor(time - now);
      now = time;
      if (await page.evaluate(() => (window as unknown as { tap(): boolean }).tap())) heard.push(time);
    }
    counted.push(heard);
  }
  expect(counted).toEqual(stories.map(([, , heard]) => heard));
});

test('taps that go on after they have opened a game don’t reach its question, but calm ones do', async () => {
  const pupil = await lab.pupil();
  const { page } = pupil;
  // This page notes each touch that gets through to it, and reports at once that it has loaded.
  await replaceNodes(
    page,
    `heard = [];
    for (const name of ['pointerdown', 'touchstart']) addEventListener(name, () => heard.push(name));
    for (const id of ['antiAddictionStop', 'loaded']) parent.postMessage({ method: id, id }, '*');`,
  );
  await pupil.login('/find/');
  const button = page.getByRole('button', { name: '节点' });
  await button.scrollIntoViewIfNeeded();
  // Measured before the game opens. Later taps at this place hit the game that has covered the
  // tile.
  const { x, y } = (await button.boundingBox())!;
  await page.clock.install();
  await page.clock.pauseAt(Date.now() + 60_000);
  // The pause comes before the tap. Without another place, the tap lands where the tile was
  // opened.
  const tap = async (pause: number, place = { x: x + 20, y: y + 20 }) => {
    await page.clock.runFor(pause);
    await page.touchscreen.tap(place.x, place.y);
  };
  await tap(1000);
  const frame = await frameOf(page, 'nodes');
  // The loading screen begins to close.
  await expect.poll(() => page.locator('.circle-leave-active').count()).toBe(1);
  // Returns what the game has noted since the last call, and empties the list.
  const heard = () => frame.evaluate(() => (globalThis as unknown as { heard: string[] }).heard.splice(0));
  // Four taps at intervals of 550 ms go on for 2200 ms, and none may reach the game.
  for (let i = 0; i < 4; i++) await tap(550);
  expect(await heard()).toEqual([]);
  const touch = ['pointerdown', 'touchstart'];
  // A tap 300 pixels further right isn't a continuation of the old ones, so it gets through after
  // 600 ms. The next one, back at the old place, comes after 950.
  await tap(600, { x: x + 320, y });
  expect(await heard()).toEqual(touch);
  await tap(950);
  expect(await heard()).toEqual(touch);

  // The second tap of a double tap on a dialog means the dialog, too.
  await page.clock.runFor(5000);
  await page.evaluate(() => {
    const dialog = document.createElement('dialog');
    // The dialog covers almost everything and vanishes with its first click, so the tap 200 ms
    // later lands on the game beneath.
    Object.assign(dialog, { open: true, style: 'inset: 0; width: 99%; height: 99%', onclick: () => dialog.remove() });
    document.body.append(dialog);
  });
  await tap(1000);
  await tap(200);
  expect(await heard()).toEqual([]);
  await tap(600);
  expect(await heard()).toEqual(touch);
});

test('an address that is opened while the app is still starting isn’t lost', async () => {
  const pupil = await lab.pupil();
  const { page } = pupil;
  let answer = () => {};
  // The function given to the promise runs at once, so answer already releases the requests when
  // it is called below.
  const held = new Promise<void>((resolve) => (answer = resolve));
  await page.route('**/morvik/**', async (route) => {
    await held;
    await route.continue();
  });
  await pupil.login('/clock/');
  // The splash screen shows that the app is still starting, held up by the requests that wait. The
  // address changes during this time, and the settings must appear rather than the clock.
  await page.waitForURL(/splash/);
  await page.evaluate(() => (location.hash = '#/set/'));
  answer();
  await page.getByRole('heading', { name: '设置' }).waitFor();
});

test('a page that never responds can still be left, and can’t open unknown pages', async () => {
  const pupil = await lab.pupil();
  const { page } = pupil;
  // The page sends nothing by itself, not even that it has loaded, so the mask stays until a test
  // calls post.
  await replaceNodes(page, 'post = (method, param) => parent.postMessage({ method, param, id: method }, "*")');
  // After the login, the pupil gets to the address that they wanted to open.
  await pupil.open('/#/find/');
  await page.getByLabel('账号', { exact: true }).waitFor();
  // The address that the pupil wanted must survive a reload of the login screen, too.
  await page.reload();
  await logIn(pupil);
  const open = () => page.getByRole('button', { name: '节点' }).tap();
  const post = async (method: string, param?: unknown) =>
    (await frameOf(page, 'nodes')).evaluate(
      ([name, value]) => (globalThis as never as { post(...all: unknown[]): void }).post(name, value),
      [method, param] as const,
    );

  await open();
  await mask(page).waitFor();
  // Further taps would discard what has loaded, so the button hides for five seconds.
  const reload = mask(page).getByText('重新加载');
  await reload.tap();
  await reload.waitFor({ state: 'hidden', timeout: 1000 });
  await reload.waitFor();
  const started = Date.now();
  await page.goBack();
  await expect.poll(() => frames(page).count()).toBe(0);
  expect(Date.now() - started).toBeLessThan(10_000);
  await shelf(page).waitFor();

  // This page has loaded and has registered listeners, but it never answers.
  await open();
  await post('backAddEventListener', 'back');
  await post('loaded');
  await expect.poll(() => mask(page).count()).toBe(0);
  // A name that doesn't exist, a foreign address, and a path that leads out of the folder of
  // games. None may open a second frame.
  for (const target of ['nowhere', 'https://example.org/', '../../index.html']) await post('changeGame', target);
  // Sent last, so the shell has received the three requests above once this text is visible. The
  // tags must appear as plain text.
  await post('message', JSON.stringify({ type: 'error', message: '<b>请输入答案</b>', duration: 9000 }));
  await page.getByText('<b>请输入答案</b>').waitFor();
  expect(await frames(page).count()).toBe(1);
  // The page has registered for the back button but doesn't react to it, and must close all the
  // same.
  await page.getByRole('button', { name: '返回' }).last().tap();
  await expect.poll(() => frames(page).count()).toBe(0);
});

test('features that the school has closed aren’t offered, and can’t be opened by their address', async () => {
  const pupil = await lab.pupil();
  const { page } = pupil;
  await page
    .context()
    .route('**/banUserPermissionListAll*', (route) =>
      route.fulfill({ json: { err: 0, msg: '', payload: [{ permissionJson: 'homework,think' }, {}] } }),
    );
  await pupil.login('/find/');
  await page.getByRole('button', { name: '算盘' }).waitFor();
  // count doesn't wait. Without the wait for another tile above, it would also be 0 before the
  // tiles are drawn.
  expect(await page.getByRole('button', { name: '节点' }).count()).toBe(0);
  await backKey(page);
  await town(page).getByRole('button', { name: '作业' }).tap();
  const closed = page.getByText('作业今天不开放');
  await closed.waitFor();
  expect(await page.getByText('去做作业').count()).toBe(0);
  const understood = page.getByRole('button', { name: '知道了' });
  await understood.tap();

  // An address doesn't open a closed column either. If a column is switched off for the whole app, a note says why.
  await page.context().route('**/checkOpen*', (route) =>
    route.fulfill({
      json: {
        err: 0,
        msg: '',
        show: 'F',
        show2: 'F',
        show3: 'F',
        disableFn: 'levelTest',
        disableNote: '下周一再来考级',
      },
    }),
  );
  await page.reload();
  await town(page).waitFor();
  await page.evaluate(() => void (location.hash = '/homework/ready/?hwId=1'));
  await closed.waitFor();
  await understood.tap();
  await page.evaluate(() => void (location.hash = '/levelTest/exam/?table=1'));
  await page.getByText('下周一再来考级').waitFor();
  // The home screen is still there, so the address has opened nothing.
  expect(await town(page).count()).toBe(1);
});

test('after a login has expired in a game, the next login reopens the game, but never a foreign page', async () => {
  const pupil = await lab.pupil();
  const { page } = pupil;
  // Lets the game report that its login has expired, then logs in again. An empty address stands
  // for the game's own, with a token and a mode added.
  const lose = async (address: string) => {
    const frame = await frameOf(page, 'abacusdemo');
    await expect.poll(() => mask(page).count()).toBe(0);
    await frame.evaluate((address) => {
      const param = { iframeRedirect: address || `${location.href}&token=secret&mode=own`, from: 'findIframe' };
      parent.postMessage({ method: 'login', param, id: `${Math.random()}` }, location.origin);
    }, address);
    // Only the password is entered, since the form still has the account's name.
    await page.getByLabel('密码', { exact: true }).fill(password);
    await page.getByRole('button', { name: '登录', exact: true }).tap();
  };
  await pupil.open('/#/find/');
  await logIn(pupil);
  await page.getByRole('button', { name: '算盘' }).tap();
  await lose('');
  await expect.poll(() => frames(page).count()).toBe(1);
  const { searchParams } = new URL((await frameOf(page, 'abacusdemo')).url());
  // The game comes back with the mode it asked for, but the token has been removed from its
  // address.
  expect([searchParams.get('token'), searchParams.get('mode')]).toEqual([null, 'own']);
  await lose('https://example.org/game/find/abacusdemo/');
  await shelf(page).waitFor();
  // A game that opened by mistake might come a little later than the shelf, so the count waits for
  // half a second.
  await page.waitForTimeout(500);
  expect(await frames(page).count()).toBe(0);
  expect(page.url()).toMatch(/#\/find\/$/);
});

test('a server restart doesn’t log the pupil out, and pages load once the server is back', async () => {
  const pupil = await lab.pupil();
  const { page } = pupil;
  await pupil.open('/#/find/');
  await logIn(pupil);
  await shelf(page).waitFor();

  // Not awaited yet, so that the tap below comes during the restart.
  const restarted = lab.school.restartServer(page.waitForTimeout(1000));
  await page.getByRole('button', { name: '算盘' }).tap();
  await restarted;
  // The page loads by itself as soon as that is possible.
  await expect.poll(() => mask(page).count()).toBe(0);
  await backKey(page);

  // The app's files are stored on the phone, so it starts without the server.
  await page.context().route('**/morvik/**', (route) => route.abort());
  await page.reload();
  await page.getByRole('alert').getByText('网络错误').waitFor();
  // The requests must work again before the tap, or the second try would fail like the first.
  await page.context().unroute('**/morvik/**');
  await page.getByRole('button', { name: '再试一次' }).tap();
  await shelf(page).waitFor();
});

/** Lets the server offer a newer app. Returns a function that counts the app's restarts. */
async function update({ page, url }: Pupil): Promise<() => number> {
  let starts = 0;
  // A cache still has the old page, so the restarted app is as old as before.
  await page.route(`${url}/`, (route) => {
    // When the running app looks at its own page, it finds release 999 and believes that it is
    // outdated. Real page loads pass through and are counted, because each of them is a start of
    // the app.
    if (!route.request().isNavigationRequest()) return route.fulfill({ body: `app.release = '999'` });
    starts++;
    return route.continue();
  });
  return () => starts;
}

test('an app that stays open during an update restarts on the home screen, not in a game and only once', async () => {
  const pupil = await lab.pupil();
  const { page } = pupil;
  await pupil.login();
  // Until the stars have loaded, the same button opens the homework.
  await pupil.tap('马上开始');
  await pupil.game();
  const starts = await update(pupil);
  // Makes the app look for an update, as it does when the pupil returns to it. While the game is
  // open, this must not restart it.
  await page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')));
  await page.waitForTimeout(500);
  expect(starts()).toBe(0);
  await backKey(page);
  await expect.poll(starts).toBe(1);
  await town(page).waitFor();
  // The restarted app still finds a newer release than its own. A visit to the settings makes it
  // ask again, and it must not restart a second time.
  const asked = page.waitForResponse(`${pupil.url}/`);
  await page.getByRole('button', { name: '设置' }).tap();
  await page.getByRole('button', { name: '返回' }).tap();
  await asked;
  await page.waitForTimeout(500);
  expect(starts()).toBe(1);
});

test('the restart after an update waits until the countdown has stopped', async () => {
  const pupil = await lab.pupil();
  const { page } = pupil;
  const tap = (name: string) => page.getByRole('button', { name, exact: true }).tap();
  await pupil.login('/clock/');
  await page.getByText('倒计时').tap();
  await tap('开始');
  const starts = await update(pupil);
  const asked = page.waitForResponse(`${pupil.url}/`);
  // Goes back from the clock to the settings and from there to the home screen, where only the
  // running countdown holds up the restart.
  for (const screen of ['/set/', '/']) {
    await tap('返回');
    await page.waitForURL(`**/#${screen}`);
  }
  await asked;
  await page.waitForTimeout(500);
  expect(starts()).toBe(0);
  await town(page).getByRole('button', { name: '我的小屋' }).tap();
  // Reopens the clock and pauses the countdown. The visit to the settings at the end brings the
  // pupil back to the home screen, where the app may restart now.
  for (const name of ['小闹钟', '暂停', '返回', '关闭', '设置', '返回']) await tap(name);
  await expect.poll(starts).toBe(1);
  await town(page).waitFor();
});

test('an error message and the request to turn the phone are above the open dialog, and can be closed', async () => {
  const pupil = await lab.pupil();
  const { page } = pupil;
  await pupil.login('/set/');
  for (const name of ['账号', '修改密码']) await page.getByText(name, { exact: true }).tap();
  const dialog = page.getByRole('dialog');
  for (const [name, text] of Object.entries({ 原密码: 'wrong-1', 新密码: 'new-pass-1', 再输一次新密码: 'new-pass-1' }))
    await dialog.getByLabel(name, { exact: true }).fill(text);
  await dialog.getByRole('button', { name: '确定' }).tap();
  const complaint = page.getByText('原密码错误');
  await complaint.waitFor();
  // A tap by Playwright fails if another element covers the button. So this also proves that the
  // message is above the dialog.
  await page.getByRole('button', { name: '关闭' }).tap();
  await complaint.waitFor({ state: 'detached' });
  // Upright, the phone shows the request to turn it. It must be possible to close that above the
  // dialog, too.
  await page.setViewportSize({ width: 390, height: 844 });
  await page.getByRole('button', { name: '先这样看' }).tap();
  await page.setViewportSize({ width: 844, height: 390 });
  // A message that is still visible when the dialog closes remains.
  await dialog.getByRole('button', { name: '确定' }).tap();
  await complaint.waitFor();
  await dialog.getByRole('button', { name: '取消' }).tap();
  await dialog.waitFor({ state: 'detached' });
  await page.getByRole('button', { name: '关闭' }).tap();
  await complaint.waitFor({ state: 'detached' });

  // Computers can't be turned.
  const browser = page.context().browser()!;
  // A page made directly from the browser has a context of its own, without touch and without the
  // pupil's login. It is upright like the phone before, but the login button must remain free to
  // click.
  const computer = await browser.newPage({ viewport: { width: 700, height: 900 } });
  await computer.goto(page.url());
  await computer.getByRole('button', { name: '登录', exact: true }).click();
  await computer.close();
});

test('the app starts with less than 400 kB of code, and reopening a game doesn’t load its scripts again', async () => {
  const pupil = await lab.pupil();
  const { page } = pupil;
  const loaded = new Map<string, number>();
  const total = () => [...loaded.values()].reduce((sum, one) => sum + one, 0);
  const session = await page.context().newCDPSession(page);
  await session.send('Network.enable');
  // The event that reports the size has no address, so the address is remembered by the request's
  // id.
  const names = new Map<string, string>();
  session.on('Network.responseReceived', ({ requestId, response }) => names.set(requestId, response.url));
  session.on('Network.loadingFinished', ({ requestId, encodedDataLength }) => {
    const url = names.get(requestId) ?? '';
    // Counts scripts and styles by the bytes that came over the network. A request without a known
    // address gets an empty path and is left out.
    if (/\.(js|css)$/.test(new URL(url || 'x:').pathname)) loaded.set(url, encodedDataLength);
  });
  await pupil.open('/');
  await logIn(pupil);
  await town(page).waitFor();
  // Guards against a measurement that has missed the files, which would pass the limit below
  // without meaning anything.
  expect(total()).toBeGreaterThan(10_000);
  // Sizes are uncompressed here. Phones load a third of them.
  expect(total()).toBeLessThan(400_000);

  const play = async (game: string) => {
    // Forgets what was loaded before, so the result covers just this one opening of the game.
    loaded.clear();
    await page.getByRole('button', { name: game }).tap();
    await frames(page).waitFor();
    await expect.poll(() => mask(page).count()).toBe(0);
    await backKey(page);
    await expect.poll(() => frames(page).count()).toBe(0);
    return total();
  };
  await town(page).getByRole('button', { name: '游戏' }).tap();
  const first = await play('算盘');
  expect(first).toBeGreaterThan(100_000);
  // If the first opening took 300,000 bytes, the second must stay below 30,000.
  expect(await play('算盘')).toBeLessThan(first / 10);
});
