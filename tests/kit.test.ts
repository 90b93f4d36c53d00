/*
 * Plays games inside the app's page in a browser and compares what happens in the game's frame
 * with what the page and the server hold. A pupil from `bench()` opens a game, and the test then
 * acts on both sides: on the page with its storage, cookies and back button, and in the frame
 * through `kitTools`. Covered are the messages between the two, the layout of long texts, and
 * results that are finished without a connection.
 */
import { expect, test } from 'vitest';
import { langCodes } from '../protocol/languages';
import { operations } from '../protocol/operations';
import { unreadable } from './browser/readable';
import { bench, ratios } from './browser';
import type {} from '../game/dev/textdemo/main';

const { pupil } = bench();

test('a game page gets its own replies, ignores other windows, and back only closes the topmost screen', async () => {
  // The countdown doesn't end by itself.
  const anna = await pupil({ handClock: true });
  await anna.login('/find/');
  await anna.tap('文字');
  const game = await anna.game();

  const answers = await game.frame.evaluate(() => {
    // Freezes the frame's clock, so the three calls can't be told apart by time. The repeated
    // `getUUID` around `getToken` shows that each call still gets its own reply.
    Date.now = () => 1_700_000_000_000;
    return Promise.all([kitTools.GApi.post('getUUID'), kitTools.GApi.post('getToken'), kitTools.GApi.post('getUUID')]);
  });
  const uuid = await anna.page.evaluate(() => localStorage.getItem('deviceUuid'));
  const token = (await anna.page.context().cookies()).find(({ name }) => name === '_tv_token')?.value;
  expect(answers).toEqual([uuid, token, uuid]);

  const noted = async () => (await game.texts()).includes('再想一想');
  await game.tap('再玩一次', '下一题');
  await game.until(noted, 'the note');
  await anna.page.evaluate(() => void document.body.append(document.createElement('iframe')));
  const other = anna.page.frames().find((frame) => frame.url() === 'about:blank')!;
  await other.evaluate(() => {
    // `parent.length` counts the page's child frames, so this sends 'back' to the game as well as
    // to the page. Both must ignore it, because it comes from the added frame.
    for (let i = 0; i < parent.length; i++) parent[i]!.postMessage({ method: 'back', id: '1' }, '*');
    parent.postMessage({ method: 'back', id: '2' }, '*');
  });
  await anna.page.waitForTimeout(100);
  expect(await noted()).toBe(true);

  const counts = () => game.frame.evaluate(() => kitTools.Backwards.playing);
  await anna.tapBack();
  await expect.poll(noted).toBe(false);
  expect(await counts()).toBe(true);
  await anna.tapBack();
  await expect.poll(counts).toBe(false);
  await anna.tapBack();
  // The added frame has no title, so this selector matches only frames that have one.
  await anna.page.waitForFunction(() => !document.querySelector('iframe[title]'));
  expect(anna.errors).toEqual([]);
});

test.each(langCodes)('long texts fit into their boxes on every screen size: %s', async (lang) => {
  const anna = await pupil({ lang });
  await anna.open('textdemo');
  const game = await anna.game();
  for (const [name, [width, height]] of Object.entries(ratios)) {
    await anna.page.setViewportSize({ width, height });
    // The page needs two frames to adopt its new size.
    await game.frame.evaluate(
      () => new Promise((done) => requestAnimationFrame(() => requestAnimationFrame(() => done(0)))),
    );
    // The name of the ratio is part of the comparison, so a failure shows which size it belongs
    // to.
    expect([name, await unreadable(anna.page)]).toEqual([name, []]);
  }
  expect(anna.errors).toEqual([]);
});

test('a result without a network is stored on the phone and sent once at the next start', async () => {
  const anna = await pupil();
  await anna.login();
  await anna.page.waitForFunction(() => sessionStorage.getItem('pupilId'));
  await anna.open('textdemo');
  const { frame } = await anna.game();
  const finish = (usetime: number) =>
    frame.evaluate(
      (usetime) =>
        kitTools.SApi.add_game_result({ timestamp: 5, mode: 'normal', levelId: 1, isSuccess: 'T', usetime }).then(
          () => 'stored',
          (error: Error) => error.message,
        ),
      usetime,
    );
  await anna.page.context().setOffline(true);
  // A request that is sent immediately may still get through.
  await frame.waitForFunction(() =>
    fetch('/', { method: 'HEAD' }).then(
      () => false,
      () => true,
    ),
  );
  expect(await finish(700)).toBe('网络出错了，请稍后重试或联系管理员');
  await anna.page.context().setOffline(false);
  const results = async () => {
    const address = `${anna.url}${operations.listGameResults.path}?gameName=textdemo`;
    return ((await (await anna.page.request.get(address)).json()) as { gameResults: { usetime: number }[] })
      .gameResults;
  };
  // The network is back, but nothing has been sent yet. The result that appears below therefore
  // comes from the new start.
  expect(await results()).toEqual([]);

  await anna.open('/');
  await expect.poll(results).toMatchObject([{ usetime: 700 }]);
  // An empty outbox means that no copy is left to be sent again.
  await anna.page.waitForFunction(() => localStorage.getItem(`outbox:${sessionStorage.getItem('pupilId')}`) === '[]');
});
