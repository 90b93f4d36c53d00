/*
 * Runs contests between real browser pages that share rooms on one server, and checks on one page
 * what was done on another. A test usually brings its pupils into a room with `enter`, waits for
 * the ready button on every page, and only then taps it. Texts and nodes inside the game are read
 * through `Game`, while lists, dialogs and messages around it are found through the Playwright
 * page. What travels through the server arrives with a delay, so such checks poll instead of
 * reading once. The last two tests replace the replies about points with their own and need no
 * room.
 */
import type { WebSocketRoute } from 'playwright-core';
import { expect, test } from 'vitest';
import type { Question } from '../protocol/records';
import { bench, type Game } from './browser';
import { type } from './browser/exam';
import { Pupil } from './browser/pupil';

const lab = bench();

/** Opens a room as this pupil. The returned `cut` interrupts the network for a while. */
async function enter(pupil: Pupil, account: string, roomId: number, page = 'paperlessExam') {
  const lines = new Set<WebSocketRoute>();
  let isCut = false;
  // The route has to exist before the page opens its first connection, because Playwright only
  // routes sockets that are created afterwards.
  await pupil.page.routeWebSocket(/paperless/, (line) => {
    // While the network is cut, attempts to reconnect are closed at once and never reach the
    // server.
    if (isCut) return void line.close({ code: 1001 });
    lines.add(line);
    line.connectToServer();
  });
  await pupil.session(account);
  await pupil.open(`${page}?roomId=${roomId}`);
  const game = await pupil.game();
  return {
    game,
    async cut(ms: number) {
      // Set before the lines are closed. Otherwise a page that reconnects immediately would get
      // through.
      isCut = true;
      for (const line of lines) await line.close({ code: 1001 });
      await pupil.page.waitForTimeout(ms);
      isCut = false;
    },
  };
}

/**
 * `slots` names the node that holds the current question. The relay keeps it in `gameAction`.
 */
const asked = (game: Game, slots = 'slots') => game.call('value', slots, 'question') as Promise<Question>;

async function answer(game: Game, slots?: string) {
  const { a } = await asked(game, slots);
  await type(game, a);
  await game.tap('keyboardBtnOkNode');
}

async function answerAndGoOn(game: Game) {
  // The id is read before answering, since afterwards only a changed id shows that the next
  // question has arrived.
  const { id } = await asked(game);
  await answer(game);
  await game.until(async () => (await asked(game)).id !== id, 'the next question');
}

const seconds = async (game: Game) => {
  // For example, "01:30" becomes 1 * 60 + 30 = 90.
  const [minutes, rest] = (await game.text('time')).split(':').map(Number) as [number, number];
  return minutes * 60 + rest;
};

test('in a race, a wrong phone clock doesn’t matter, and ten seconds offline lose no answers', async () => {
  const [anna, ben] = [await lab.pupil(), await lab.pupil()];
  // Sets the clock one hour ahead. It must come before `enter`, because an init script only
  // affects pages that are loaded later.
  await ben.page.addInitScript(() => {
    const now = Date.now;
    Date.now = () => now() + 3_600_000;
  });
  const [one, two] = [await enter(anna, 'xiaoyu', 2), await enter(ben, 'lele', 2)];
  for (const { game } of [one, two]) await game.until(async () => (await game.text('readyBtn')) === '准备', 'the room');
  for (const { game } of [one, two]) await game.tap('readyBtn');
  for (const { game } of [one, two]) await game.until(() => game.call('find', 'keyboardBtnOkNode'), 'the question');
  const apart = async () => {
    // Both clocks are read at the same time, so that waiting for one page doesn't add to the
    // difference. One second is tolerated below, because a reading can fall just before or after
    // the change of a second.
    const [left, right] = await Promise.all([seconds(one.game), seconds(two.game)]);
    return Math.abs(left - right);
  };
  await expect.poll(apart).toBeLessThanOrEqual(1);

  await answerAndGoOn(two.game);
  // Not awaited yet, so that the next three answers are given while the line is cut.
  const isBack = two.cut(10_000);
  for (let i = 0; i < 3; i++) await answerAndGoOn(two.game);
  await isBack;
  // Read on the other pupil's page, so the answers must have passed through the server. One answer
  // before the cut and three during it make the 4 in the expected row.
  const rows = async () => (await one.game.texts()).join(' ');
  await expect.poll(rows).toMatch(/张乐乐 40 4 0/);
});

test('a relay runner who has finished a leg hands over to the next, and the other team sees its new rank', async () => {
  const phones = [await lab.pupil(), await lab.pupil()] as const;
  // These pupils haven't played before. For pupils with fast results, robots would finish a leg too quickly to be
  // checked.
  const [one, two] = [await enter(phones[0], 'kexin', 5), await enter(phones[1], 'haoran', 5)];
  for (const { game } of [one, two]) await game.until(async () => (await game.text('readyBtn')) === '准备', 'the room');
  for (const { game } of [one, two]) await game.tap('readyBtn');
  for (const { game } of [one, two]) await game.until(() => game.call('find', 'keyboardBtnOkNode'), 'the question');
  await answer(one.game, 'gameAction');
  await one.game.until(async () => (await one.game.text('tipTitle')).startsWith('第二棒'), 'the next runner');
  // The keyboard disappears once the own leg is over, so this phone can't answer for the next
  // runner.
  await one.game.until(async () => !(await one.game.call('find', 'keyboardBtnOkNode')), 'the end of the own turn');
  await expect.poll(() => two.game.text('label02')).toBe('当前排名：2');
  // The other team is still on its first leg with nothing answered, so its new rank comes from the
  // opponent's progress alone.
  expect(await two.game.text('tipTitle')).toBe('第一棒：吴浩然(0/9)');
});

test('a thrown egg is shown on the other player’s phone and deducted from the thrower’s stock', async () => {
  const phones = [await lab.pupil(), await lab.pupil()] as const;
  const one = await enter(phones[0], 'xiaoyu', 7, 'classpk');
  const two = await enter(phones[1], 'lele', 7, 'classpk');
  for (const { game } of [one, two]) await game.until(async () => (await game.text('readyBtn')) === '准备', 'the room');
  for (const { game } of [one, two]) await game.tap('readyBtn');
  // The stock starts at two. The test relies on this number when it expects one egg to be left.
  await one.game.until(async () => (await one.game.text('obj_2/nt')) === '2', 'the props');
  await one.game.until(() => one.game.call('find', 'redHeartBox'), 'the first part');
  await one.game.tap('obj_2');
  await one.game.tap('张乐乐');
  // Taps the egg again after the throw, without choosing a player. The stock must still fall by
  // just one, from 2 to 1.
  await one.game.tap('obj_2');
  await two.game.until(() => two.game.call('sees', 'thrown2'), 'the egg');
  // The player who used the prop may be informed a little later.
  await expect.poll(() => one.game.text('obj_2/nt')).toBe('1');
  // A number appears on the prop after the throw and must vanish again by itself.
  expect(await one.game.text('obj_2/num')).toMatch(/\d/);
  await expect.poll(() => one.game.sees('obj_2/num')).toBe(false);
});

test('a pupil who is still reading the ranking joins the teacher’s next round with one tap', async () => {
  const [child, teacher] = [await lab.pupil(), await lab.pupil()];
  const address = '/classpk/exam/?roomId=8';
  await teacher.login(address, 'wang');
  const wall = await teacher.game();
  await child.login(address);
  // Reassigned later, because the child gets a new game for the next round.
  let game = await child.game();
  // The teacher's button stays disabled until the round can start, so each start waits for it.
  const canStart = () => wall.until(async () => !(await wall.call('value', 'readyBtn', 'disabled')), 'the start', 100);

  await canStart();
  await wall.tap('readyBtn');
  await game.until(() => game.call('find', 'ansBox'), 'the first question');
  await teacher.page.keyboard.press('Escape');
  await wall.tap('end');
  await game.tap('sureBtn');
  // From here on the child stays on the ranking, while the teacher prepares and starts the next
  // round.
  await child.page.getByText('再来一局').waitFor();

  await wall.tap('sureBtn');
  await canStart();
  await wall.tap('readyBtn');
  await child.page.getByText('新的一局开始了，快来加入！').tap();
  // The earlier `game` belongs to the finished round, so the new one has to be fetched before
  // looking for its question.
  game = await child.game();
  await game.until(() => game.call('find', 'ansBox'), 'the next round');
  expect([...child.errors, ...teacher.errors]).toEqual([]);
});

test('a pupil can enter a room from the list of rooms, and is shown there by name', async () => {
  const anna = await lab.pupil();
  await anna.login('/paperless/');
  // A tap on the sign above the gate presses the gate's button.
  await anna.page.locator('.castle button >> nth=0').tap({ position: { x: 60, y: -400 } });
  const game = await anna.game();
  await game.until(async () => (await game.text('readyBtn')) === '准备', 'the room');
  await game.tap('readyBtn');
  await game.until(() => game.call('find', 'keyboardBtnOkNode'), 'the question');
  expect(await game.texts()).toContain('陈小雨');
  expect(anna.errors).toEqual([]);

  // If the pupil continues in another window, leaving this one needs no confirmation.
  const window = new Pupil(await anna.page.context().newPage(), anna.url);
  await window.open('paperlessExam?roomId=1');
  await game.until(() => game.call('find', 'leave'), 'the notice');
  await game.tap('leave');
  // The list appears directly after the tap on `leave`. In the ordinary case, a dialog with 退出 has
  // to be confirmed first.
  await anna.page.getByText('进入', { exact: true }).first().waitFor();
});

test('a press on a gate enters the room, even if the gate turns golden meanwhile', async () => {
  const [anna, ben] = [await lab.pupil(), await lab.pupil()];
  await anna.login('/paperless/');
  const gate = anna.page.locator('.castle li >> nth=1');
  // Moves the pointer onto the gate, because `mouse.down` presses wherever the pointer is. A
  // browser reports a click on an element only if press and release both hit it, so a gate that is
  // rebuilt in between would lose the press.
  await gate.locator('.tile').hover();
  await anna.page.mouse.down();
  await enter(ben, 'lele', 2);
  await gate.locator('.gold').waitFor();
  await anna.page.mouse.up();
  const game = await anna.game();
  // Seeing the other pupil proves that the gate led to the room she had entered meanwhile.
  await game.until(async () => (await game.texts()).includes('张乐乐'), 'the room');
});

test('leaving a room frees the seat immediately, but reloading the page keeps it', async () => {
  const [anna, ben] = [await lab.pupil(), await lab.pupil()];
  const { game } = await enter(ben, 'lele', 4);
  // Looks from Ben's page, so it shows what the server tells others about the seat.
  const isThere = async () => (await game.texts()).some((text) => text.includes('陈小雨'));
  await anna.login('/paperless/exam?roomId=4');
  await anna.game();
  await expect.poll(isThere).toBe(true);
  await anna.page.reload();
  // Read once, without polling, because a poll would also pass if the seat was lost and then taken
  // again.
  expect(await isThere()).toBe(true);
  await anna.game();
  await anna.page.locator('.frame-back').tap();
  await anna.page.getByRole('button', { name: '退出', exact: true }).tap();
  await anna.page.getByText('进入', { exact: true }).first().waitFor();
  await expect.poll(isThere, { timeout: 5000 }).toBe(false);
  // Ben is still in the room.
  await anna.open('/#/');
  await anna.page.getByLabel('有人在比赛').waitFor();
});

test('a points exchange whose response is lost isn’t repeated, and succeeds once the balance shows it', async () => {
  const anna = await lab.pupil();
  const { page } = anna;
  // The timestamps of the exchanges received. As a set, it counts a request that is sent again
  // with the same timestamp once.
  const made = new Set<string>();
  /** Operations whose answers get lost from now on. The exchange is still made. */
  let lost: string[] = [];
  await page.route('**/jjpt/*', (route) => {
    const name = new URL(route.request().url()).pathname.split('/').at(-1)!;
    // Recorded before the reply may be dropped, so the exchange counts even though the page never
    // hears of it.
    if (name === 'addAccountRecord') made.add(new URLSearchParams(route.request().postData() ?? '').get('timestamp')!);
    else if (name !== 'getUserAccounts') return route.fallback();
    if (lost.includes(name)) return route.abort();
    // One exchange turns 400 points and no beads into 300 points and one bead.
    const [points, beads] = [400 - 100 * made.size, made.size];
    const accountList = [{ accountBalance1: points, accountBalance2: beads, accountBalance3: 0, accountBalance4: 0 }];
    return route.fulfill({ json: { err: 0, msg: '', accountList } });
  });
  await anna.login('/classpk/');
  const balance = page.locator('dd').last();
  await expect.poll(() => balance.innerText()).toBe('400');
  const open = () => page.getByRole('button', { name: '换铜珠' }).tap();
  const exchange = () => page.locator('.exchange .gold').tap();
  const isMade = () => page.getByText('换到了一颗铜珠').waitFor();

  // Neither the reply nor the new balance gets through, so the page can't know that the exchange
  // was made and has to report a failure.
  lost = ['addAccountRecord', 'getUserAccounts'];
  await open();
  await exchange();
  await page.getByText('兑换积分失败').waitFor();
  lost = [];
  await exchange();
  await isMade();
  await expect.poll(() => balance.innerText()).toBe('300');
  // The second tap must not create an exchange with a new timestamp.
  expect(made.size).toBe(1);

  // Waits until the first message is gone, or the next `isMade` would be satisfied by it.
  await page.getByText('换到了一颗铜珠').waitFor({ state: 'hidden' });
  // This time the balance still arrives, and 200 points are enough to recognise the exchange as
  // made.
  lost = ['addAccountRecord'];
  await open();
  await exchange();
  // The panel closes, so that the exchange can't be tapped again.
  await isMade();
  await page.locator('.exchange').waitFor({ state: 'hidden' });
  expect([await balance.innerText(), made.size]).toEqual(['200', 2]);
});

test('the list of exchanges ignores a page that was requested before the list was reopened', async () => {
  const anna = await lab.pupil();
  const { page } = anna;
  let next = () => {};
  await page.route('**/jjpt/getAccountRecords*', async (route) => {
    const number = Number(new URL(route.request().url()).searchParams.get('pageNum'));
    // Holds back the second page until the test calls `next`.
    if (number === 2) await new Promise<void>((resolve) => (next = resolve));
    const record = {
      id: number,
      createdate: `2026-12-0${number} 10:00:00`,
      amount: 100,
      expAccountId: 1,
      revAccountId: 2,
    };
    await route.fulfill({ json: { err: 0, msg: '', page: { totalPages: 2, number }, recordList: [record] } });
  });
  await anna.login('/classpk/');
  const rows = page.locator('.records li');
  // The first pass asks for the second page and closes the list while that request is pending. The
  // second pass only reopens the list and leaves it open.
  for (const close of ['关闭', '']) {
    await page.getByRole('button', { name: '记录' }).tap();
    await expect.poll(() => rows.count()).toBe(1);
    if (!close) break;
    await page.getByText('更多').tap();
    await page.getByRole('button', { name: close }).last().tap();
  }
  next();
  // Gives the late page time to arrive. Counting at once would pass even if its row were added a
  // moment later, making two.
  await page.waitForTimeout(300);
  expect(await rows.count()).toBe(1);
});
