// Tests games as on real phones: with WebGL, a running clock, and several fingers.
import { expect, test } from 'vitest';
import { bench, type Game, type Pupil, type PupilOptions } from './browser';
import { answerRightly, keyNode, openedExam } from './browser/exam';

const lab = bench();

/** Opens a phone that draws four pictures a second, because WebGL is slow without a graphics card. */
async function pupil(options: PupilOptions = {}) {
  const anna = await lab.pupil(options);
  await anna.page.addInitScript(() => {
    const draw = requestAnimationFrame;
    // The delay of 235 ms plus the wait for the next real frame, about 16 ms, gives roughly 250 ms
    // for each picture.
    globalThis.requestAnimationFrame = (run) => setTimeout(() => draw(run), 235) as never;
  });
  return anna;
}

/**
 * `press` sets `id`, so callers give just the position. Keep the object: `slide` and `lift` need
 * the same one that was pressed.
 */
type Finger = { x: number; y: number; id?: number };

/** Returns functions to put fingers on the screen and lift them. */
async function handOf({ page }: Pupil) {
  // Raw touch events through the DevTools protocol allow one finger to stay down while another
  // taps. This works in Chromium only.
  const line = await page.context().newCDPSession(page);
  const down: Finger[] = [];
  // The list is copied, because `down` may change before the message has gone out.
  const send = (type: 'touchStart' | 'touchMove' | 'touchEnd', touchPoints: Finger[]) =>
    line.send('Input.dispatchTouchEvent', { type, touchPoints: [...touchPoints] });
  // Beside a thumb with number 0, a tap gets 1. After the thumb is lifted, the next finger gets 0
  // again. There are numbers for three fingers at once.
  const press = async (finger: Finger) => {
    // Phones reuse the lowest free number.
    finger.id = [0, 1, 2].find((id) => down.every((other) => other.id !== id));
    down.push(finger);
    await send('touchStart', down);
  };
  // Takes the finger off the list first, which frees its number. The event names just the lifted
  // finger, while the other two kinds of event send all that are down.
  const lift = async (finger: Finger) => {
    down.splice(down.indexOf(finger), 1);
    await send('touchEnd', [finger]);
  };
  return {
    press,
    lift,
    // Moves in eight equal steps, so a slide of -40 goes up 5 pixels at a time. The finger object
    // keeps its new position and stays pressed. Fingers that rest are sent along unmoved.
    async slide(finger: Finger, by: { x: number; y: number }) {
      for (let i = 0; i < 8; i++) {
        Object.assign(finger, { x: finger.x + by.x / 8, y: finger.y + by.y / 8 });
        await send('touchMove', down);
      }
    },
    async tap(x: number, y: number) {
      // `press` runs up to its first wait before `lift` starts, so the finger already has its
      // number and is in `down` when `lift` looks for it.
      const finger = { x, y };
      // Sends both events without waiting in between. Otherwise a busy machine would turn the tap into a long press.
      await Promise.all([press(finger), lift(finger)]);
    },
  };
}

/**
 * The length is 0, and so false, until the page has made a performance entry named 'started'. The
 * frame may be the main one or that of a game.
 */
const started = (frame: Pick<Game['frame'], 'waitForFunction'>) =>
  frame.waitForFunction(() => performance.getEntriesByName('started').length);

/** Returns the number of colours in a part of the screen. */
async function coloursAt({ page }: Pupil, clip: { x: number; y: number; width: number; height: number }) {
  const picture = (await page.screenshot({ clip })).toString('base64');
  // The browser decodes the screenshot, so the test needs no image library. The data goes in as an
  // argument, because the function runs in the page and can't see the test's variables.
  return page.evaluate(async (data) => {
    const image = new Image();
    image.src = `data:image/png;base64,${data}`;
    await image.decode();
    const pen = Object.assign(document.createElement('canvas'), { width: 80, height: 80 }).getContext('2d')!;
    pen.drawImage(image, 0, 0, 80, 80);
    const { data: pixels } = pen.getImageData(0, 0, 80, 80);
    // Keeps the top three bits of red, green and blue, so near shades count as one colour and at
    // most 512 can differ. For example, 200, 100 and 50 become 6, 3 and 1, which gives 6 * 64 + 3
    // * 8 + 1 = 409.
    const colours = new Set<number>();
    for (let i = 0; i < pixels.length; i += 4)
      colours.add((pixels[i]! >> 5) * 64 + (pixels[i + 1]! >> 5) * 8 + (pixels[i + 2]! >> 5));
    return colours.size;
  }, picture);
}

test('the jigsaw’s pieces show their picture', async () => {
  const anna = await pupil({ phone: true });
  const questions = ['12,5', '3,4', '7,8', '2,9'].map((q, i) => ({
    id: `${i}`,
    t: 'plus',
    q,
    a: '17',
    o: '17,18,19,20',
  }));
  // Fills the session storage before the page's own scripts run, with one template for each of the
  // four questions.
  await anna.page.addInitScript((text) => {
    sessionStorage.setItem('questions', text);
    sessionStorage.setItem(
      'templates',
      JSON.stringify([1, 2, 3, 4].map(() => ({ group: 'game', isHorizontal: true }))),
    );
  }, JSON.stringify(questions));
  await anna.session();
  await anna.open('mini/jigswa?mode=exam');
  await started(anna.page.mainFrame());
  // The area of the pieces, to the left of their frame.
  await expect.poll(() => coloursAt(anna, { x: 190, y: 95, width: 85, height: 135 })).toBeGreaterThan(25);
  expect(anna.errors).toEqual([]);
});

/** Opens the shelf of games. Returns functions to open a game there and play it. */
async function atTheShelf(anna: Pupil) {
  const { page } = anna;
  const hand = await handOf(anna);
  await anna.login('/find/');
  await page.getByRole('button', { name: '走迷宫' }).waitFor();
  const tapButton = async (name: string) => {
    // Waits, because new elements ignore taps for a moment.
    await expect.poll(() => page.locator('html[data-changed]').count()).toBe(0);
    // If several buttons have this name, the last one in the document is tapped. The position is
    // read just before the tap, because the button may have moved since an earlier one.
    const { x, y, width, height } = (await page.getByRole('button', { name }).last().boundingBox())!;
    await hand.tap(x + width / 2, y + height / 2);
  };
  return {
    ...hand,
    tapButton,
    // Returns once the game can be played: its iframe exists, the status element is gone, and the
    // newest frame has reported its start.
    async open() {
      await tapButton('走迷宫');
      await page.locator('iframe').waitFor();
      await page.getByRole('status').waitFor({ state: 'detached' });
      await started(page.frames().at(-1)!);
    },
    async begin() {
      // The title must stand still before its picture is taken, because any later difference
      // counts as a begun game.
      await page.waitForTimeout(1000);
      const title = await page.screenshot();
      // Each try taps first and then compares, so a tap that was ignored is simply followed by
      // another one.
      const isBegun = async () => {
        await hand.tap(600, 300);
        await page.waitForTimeout(500);
        return !(await page.screenshot()).equals(title);
      };
      // On a slow machine, the title screen accepts its first tap later.
      await expect.poll(isBegun).toBe(true);
    },
  };
}

test('a thumb resting on the screen doesn’t block taps in the app or in games opened later', async () => {
  const anna = await pupil({ phone: true });
  const { page } = anna;
  const hand = await atTheShelf(anna);
  const thumb = { x: 20, y: 250 };
  await hand.press(thumb);
  const tile = page.getByRole('button', { name: '走迷宫' });
  // Switches the tile's `disabled` attribute by hand, to prove that a tap beside the thumb
  // respects it.
  const grey = (isGrey: boolean) => tile.evaluate((button, on) => button.toggleAttribute('disabled', on), isGrey);
  await grey(true);
  await hand.tapButton('走迷宫');
  // Polling for 0 would succeed at once, so the test gives a wrongly opened game time to appear.
  await page.waitForTimeout(300);
  expect(await page.locator('iframe').count()).toBe(0);
  await grey(false);
  await hand.open();
  // Until now the thumb's touch had begun on the shelf. Pressed again here, it begins while a game
  // is open, and then it stays down while that game closes and the next one opens.
  await hand.lift(thumb);
  await hand.press(thumb);
  await hand.tapButton('返回');
  await page.locator('iframe').waitFor({ state: 'detached' });
  await hand.open();
  await hand.begin();
  await hand.lift(thumb);
});

test('a game accepts taps while the finger that has scrolled the list is still on the screen', async () => {
  const hand = await atTheShelf(await pupil({ phone: true }));
  const thumb = { x: 400, y: 300 };
  await hand.press(thumb);
  // The thumb ends at y = 260 and isn't lifted until the game has begun.
  await hand.slide(thumb, { x: 0, y: -40 });
  await hand.open();
  await hand.begin();
  await hand.lift(thumb);
});

test('after a game has closed below a resting thumb, each tap still counts once', async () => {
  const anna = await pupil({ phone: true });
  const { page } = anna;
  const hand = await atTheShelf(anna);
  const iframe = page.locator('iframe');
  // Measured before the game opens, so that the thumb, pressed on the game, lies exactly above the
  // tile once the game has closed.
  const { x, y } = (await page.getByRole('button', { name: '走迷宫' }).boundingBox())!;
  const thumb = { x: x + 20, y: y + 20 };
  await hand.open();
  await hand.press(thumb);
  // Closes the game by key, so that no second finger is involved.
  await page.keyboard.press('Escape');
  await iframe.waitFor({ state: 'detached' });
  // The thumb now rests on the game's tile.
  await hand.lift(thumb);
  // The first round shows that lifting the thumb opened nothing, the second that the double tap
  // left no other game behind after the return.
  for (let i = 0; i < 2; i++) {
    await page.waitForTimeout(1000);
    expect(await iframe.count()).toBe(0);
    expect(page.url()).toContain('/find/');
    // A double tap opens the game once.
    await Promise.all([hand.tapButton('走迷宫'), hand.tapButton('走迷宫')]);
    await iframe.waitFor();
    await page.getByRole('status').waitFor({ state: 'detached' });
    await hand.tapButton('返回');
    await iframe.waitFor({ state: 'detached' });
  }
});

test('taps on a stepper all count, beside a resting thumb and right after it was lifted', async () => {
  const anna = await lab.pupil();
  const { page } = anna;
  const hand = await handOf(anna);
  await anna.login('/clock/');
  await anna.tap('倒计时');
  await anna.tap('自己定');
  const plus = page.getByRole('button', { name: '分 +' });
  const minutes = async () => parseInt(await page.locator('.picker b').first().innerText());
  await expect.poll(() => page.locator('html[data-changed]').count()).toBe(0);
  const { x, y } = (await plus.boundingBox())!;
  const before = await minutes();
  const thumb = { x: 12, y: 640 };
  await hand.press(thumb);
  // Longer than a tap.
  await page.waitForTimeout(700);
  await hand.tap(x + 20, y + 20);
  await hand.lift(thumb);
  await hand.tap(x + 20, y + 20);
  // One tap beside the thumb and one after it was lifted make two. A tap that was lost or counted
  // twice would give another sum.
  await expect.poll(minutes).toBe(before + 2);
  // Firefox sends these events for a tap beside a thumb that has scrolled, and no click.
  await plus.evaluate((button) => {
    const { x: clientX, y: clientY } = button.getBoundingClientRect();
    const at = { clientX: clientX + 20, clientY: clientY + 20 };
    const pointer = { ...at, bubbles: true, pointerId: 99, pointerType: 'touch', isPrimary: true };
    // The new touch has identifier 1 and is the only changed one, while `touches` also lists the
    // thumb with 0. No click follows, so the third minute must come from these events alone.
    const touch = new Touch({ ...at, identifier: 1, target: button });
    const thumb = new Touch({ identifier: 0, target: document.body });
    button.dispatchEvent(new PointerEvent('pointerdown', pointer));
    const touches = { touches: [thumb, touch], changedTouches: [touch] };
    button.dispatchEvent(new TouchEvent('touchstart', { ...touches, bubbles: true }));
    button.dispatchEvent(new PointerEvent('pointerup', pointer));
  });
  await expect.poll(minutes).toBe(before + 3);
});

test('keys count once while a thumb rests on the app’s own page', async () => {
  const anna = await lab.pupil();
  const { page } = anna;
  await anna.login('/homework/');
  const hand = await handOf(anna);
  await page.getByRole('button', { name: '返回' }).waitFor();
  const thumb = { x: 1270, y: 700 };
  await hand.press(thumb);
  // A change of the hash keeps the document, so the thumb's touch goes on while the app moves to
  // the exam.
  await page.evaluate(() => void (location.hash = '/homework/exam/?hwId=1&hwContentId=2&partIndex=1'));
  const { game } = await openedExam(anna);
  // A key that counted twice would leave 112 or 122 in place of 12.
  for (const key of ['1', '2']) {
    const { x, y } = await game.place(keyNode(key));
    await hand.tap(x, y);
  }
  await expect.poll(() => game.texts()).toContain('12');
  await hand.lift(thumb);
});

test('a numbered game can be played to the end, and its crab looks the same at every question', async () => {
  const anna = await pupil({ renderer: 'webgl' });
  const game = await anna.play('find/game1007?qtype=tra');
  await game.place('option1');
  /**
   * A picture of the crab without its ball, which it has thrown. It must look the same at every question. The area
   * below is left out, because a hand may appear there to help slow children.
   */
  const crab = () => game.picture({ x: 230, y: 330, width: 130, height: 150 });
  const alone = await crab();
  for (let i = 0; i < 12; i++) {
    // The counter starts at 1, so the rounds wait for '1 / 12' up to '12 / 12'. Without this, the
    // old question could still be read after a tap.
    await game.until(async () => (await game.texts()).includes(`${i + 1} / 12`), 'a question');
    expect((await crab()).equals(alone)).toBe(true);
    // The answer may be a number while the values are strings, and `indexOf` compares strictly,
    // hence `String`. With the answer 7 and the values 5, 7 and 9, the index is 1 and `option2` is
    // tapped.
    const { a } = (await game.call('value', 'round', 'question')) as { a: string | number };
    const values = (await game.call('value', 'round', 'values')) as string[];
    await game.tap(`option${values.indexOf(String(a)) + 1}`);
  }
  await game.place('next');
  expect(anna.errors).toEqual([]);
});

/** Takes the graphics context away from a page, and returns it after some milliseconds if `backAfter` is set. */
const lose = (frame: Game['frame'], backAfter?: number) =>
  frame.evaluate(async (ms) => {
    const card = document.querySelector('canvas')!.getContext('webgl2')!.getExtension('WEBGL_lose_context')!;
    card.loseContext();
    // Compares with `undefined`, so that 0 would still give the context back.
    if (ms === undefined) return;
    await new Promise((resolve) => setTimeout(resolve, ms));
    card.restoreContext();
  }, backAfter);

test('a paper is reopened and resumed if its WebGL context stays lost, but not if it soon comes back', async () => {
  const anna = await pupil({ renderer: 'webgl' });
  const { page } = anna;
  await anna.login('/homework/exam/?hwId=1&hwContentId=2&partIndex=1');
  const { game, questions, templates } = await openedExam(anna);
  await answerRightly(game, templates[0]!.group, questions[0]!);
  await page.waitForTimeout(500);
  await lose(game.frame, 500);
  // Leaves the app time to reopen the paper, which it must not do after a loss of half a second.
  await page.waitForTimeout(2500);
  // Phones may take the graphics context from a hidden page at any time, and for any duration.
  const see = (isSeen: boolean) =>
    game.frame.evaluate((value) => {
      // An own property on the document hides the browser's value. It must be configurable, or the
      // second call couldn't define it again.
      Object.defineProperty(document, 'hidden', { value, configurable: true });
      document.dispatchEvent(new Event('visibilitychange'));
    }, !isSeen);
  await see(false);
  // This loss is as long as the wait above plus nothing more, but it begins and ends while the
  // page counts as hidden, so the frame has to survive it.
  await lose(game.frame, 2500);
  await see(true);
  await page.waitForTimeout(500);
  expect(game.frame.isDetached()).toBe(false);
  await lose(game.frame);
  await expect.poll(() => game.frame.isDetached()).toBe(true);
  const again = await openedExam(anna);
  expect(again.questions).toEqual(questions);
  // Question 0 was answered before the loss, so the reopened paper must show question 1. Its first
  // number is the part of `q` before the comma.
  const [first] = questions[1]!.q.split(',');
  await expect.poll(() => again.game.texts()).toContain(first);
});

test('a page that loses its WebGL context below another one is reopened when the pupil returns to it', async () => {
  const anna = await pupil({ renderer: 'webgl' });
  const { page } = anna;
  await anna.login('/find/practice/');
  await anna.tap('加减算');
  const settings = await anna.top('calculate');
  await settings.tap('gameBtn');
  const above = await anna.top('ketangGame');
  await expect.poll(() => page.locator('.mask').count()).toBe(0);
  await lose(settings.frame);
  // By then the page has reported it once, which the app ignores while the other page is on top.
  await page.waitForTimeout(2500);
  expect(above.frame.isDetached()).toBe(false);
  await page.keyboard.press('Escape');
  // The app doesn't blame the network for this.
  expect(await page.locator('.mask p').textContent()).not.toContain('网络');
  await expect.poll(() => settings.frame.isDetached()).toBe(true);
  // The old frame is detached, so `top` has to be asked again for the new one.
  await (await anna.top('calculate')).place('gameBtn');
  expect(anna.errors).toEqual([]);
});

test('a pupil can log in and do homework in a browser from 2021', async () => {
  const anna = await pupil();
  const { page } = anna;
  // Init scripts run in every frame before its own scripts, so the games inside iframes lack these
  // functions too. Deleting a name that the browser doesn't have does nothing.
  await page.addInitScript(() => {
    const young: [object | undefined, string[]][] = [
      [Object, ['hasOwn', 'groupBy']],
      [Array.prototype, ['findLast', 'findLastIndex', 'toSorted', 'toReversed', 'toSpliced', 'with']],
      [globalThis, ['structuredClone', 'OffscreenCanvas', 'CompressionStream']],
      [CanvasRenderingContext2D.prototype, ['roundRect', 'createConicGradient', 'reset']],
      [HTMLElement.prototype, ['showPopover', 'hidePopover', 'popover', 'inert']],
      [AbortSignal, ['timeout', 'any']],
      [Promise, ['withResolvers', 'try']],
      [Set.prototype, ['union', 'difference', 'intersection']],
    ];
    for (const [owner, names] of young) for (const name of names) delete (owner as Record<string, unknown>)[name];
  });
  await anna.open('/');
  await page.getByLabel('账号', { exact: true }).fill('xiaoyu');
  await page.getByLabel('密码', { exact: true }).fill(process.env.DEMO_PASSWORD || 'abacus123');
  await page.locator('.terms i').tap();
  await page.getByRole('button', { name: '登录', exact: true }).tap();
  await page.getByRole('navigation', { name: '首页' }).waitFor();
  await anna.open('/#/homework/exam/?hwId=1&hwContentId=1&partIndex=0');
  const { game, questions, templates } = await openedExam(anna);
  await answerRightly(game, templates[0]!.group, questions[0]!);
  await expect.poll(() => page.evaluate(() => sessionStorage.getItem('peloraReplies'))).toContain('"r":"T"');
  expect(anna.errors).toEqual([]);
});

test('the Android app sets the system’s text zoom to 100 %, because texts already scale with the screen', async () => {
  const anna = await pupil();
  const { page } = anna;
  // Simulates the native bridge that the Android app adds to the page.
  await page.addInitScript(() => {
    const methods = (kind: string, ...names: string[]) => names.map((name) => ({ name, rtype: kind }));
    const answers: Record<string, object> = {
      getId: { identifier: 'phone' },
      getInfo: { version: '1.0.0', build: '1' },
    };
    // Records each promise call as plugin, method and options. It is put on `globalThis` below, so
    // that the test can read it from outside.
    const asked: unknown[] = [];
    const Capacitor = {
      isNativePlatform: () => true,
      getPlatform: () => 'android',
      PluginHeaders: [
        { name: 'App', methods: [...methods('promise', 'getInfo'), ...methods('callback', 'addListener')] },
        { name: 'Device', methods: methods('promise', 'getId', 'getInfo') },
        { name: 'ScreenOrientation', methods: methods('promise', 'lock') },
        { name: 'TextZoom', methods: methods('promise', 'set') },
      ],
      nativePromise: async (plugin: string, method: string, options: unknown) => {
        asked.push([plugin, method, options]);
        // Methods without an entry in `answers`, such as `lock` and `set`, resolve to `undefined`.
        return answers[method];
      },
      nativeCallback: () => 'listener',
    };
    Object.assign(globalThis, { androidBridge: {}, Capacitor, asked });
  });
  await anna.login();
  await page.getByRole('navigation', { name: '首页' }).waitFor();
  // The value is a factor, so 1 means 100 %. The list may hold other calls as well, so the test
  // looks for this one among them.
  expect(await page.evaluate('asked')).toContainEqual(['TextZoom', 'set', { value: 1 }]);
  expect(anna.errors).toEqual([]);
});
