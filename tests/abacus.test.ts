/*
 * Drives the abacus demo page with real touches and checks what its board and its keypad make of
 * them. The tests read the result as text, and one also compares pictures, since a bead can stand
 * in the wrong place while the number is right.
 */
import { expect, test } from 'vitest';
import { bench, type Game } from './browser';

const { pupil } = bench();

/** Sets the digits bead by bead. Rods are numbered from the right, beads from the beam, and 0 is the upper bead. */
async function setDigits(game: Game, digits: string) {
  // The decimal point uses up a rod number but gets no tap, because Number('.') is NaN and fails
  // both conditions. In 12345.67 the 7 is on rod 0, set with beads 0 and 2, and the 5 is on rod 3.
  // A 0 isn't tapped either, so the board must start empty.
  for (const [i, sign] of [...digits].entries()) {
    const digit = Number(sign);
    const rod = digits.length - 1 - i;
    if (digit >= 5) await game.tap(`bead-${rod}-0`);
    if (digit % 5) await game.tap(`bead-${rod}-${digit % 5}`);
  }
}

test.each(['16x9', '4x3'] as const)('a pupil sets 12,345.67 on an abacus on a %s screen', async (ratio) => {
  const anna = await pupil({ ratio });
  await anna.open('abacusdemo?show=board');
  const game = await anna.game();
  await setDigits(game, '12345.67');
  expect(await game.text('result')).toBe('12345.67');
  expect(anna.errors).toEqual([]);
});

test('two fingers press two keys, and a cancelled drag doesn’t leave a bead halfway', async () => {
  const anna = await pupil({ handClock: true });
  const touches = await anna.page.context().newCDPSession(anna.page);
  const touch = (
    type: 'touchStart' | 'touchMove' | 'touchEnd' | 'touchCancel',
    ...points: { x: number; y: number }[]
  ) =>
    touches.send('Input.dispatchTouchEvent', {
      type,
      touchPoints: points.map(({ x, y }, id) => ({ x: Math.round(x), y: Math.round(y), id })),
    });

  await anna.open('abacusdemo?show=paper');
  let game = await anna.game();
  const [seven, three] = [await game.place('7'), await game.place('3')];
  await touch('touchStart', seven);
  // The 7 stays first in the list and so keeps id 0: the second finger comes down while the first
  // still presses.
  await touch('touchStart', seven, three);
  await touch('touchEnd');
  expect(await game.text('keyboardReplyNode')).toBe('73');
  // The keys have no effect after OK.
  await game.tap('确定', '5');
  expect(await game.text('keyboardReplyNode')).toBe('73');

  await anna.open('abacusdemo?show=board');
  game = await anna.game();
  await game.run(100);
  // The place is read before bead 3 is moved, because the drag below starts from there.
  const bead = await game.place('bead-4-3');
  const look = async () => {
    await game.run(500);
    return (await game.picture()).toString('base64');
  };
  await game.tap('bead-4-3');
  const whole = await look();
  // Takes the rod back from 3, so that bead 3 lies at the remembered place again.
  await game.tap('bead-4-1');
  await game.run(500);
  await touch('touchStart', bead);
  await game.run(60);
  await touch('touchMove', { x: bead.x, y: 1 });
  await touch('touchCancel');
  // The cancelled drag must end in the same picture as a plain tap on the bead.
  expect(await look()).toBe(whole);
  expect(await game.text('result')).toBe('30');
});

test('in a zoomed browser page, a tap types the key that is drawn there', async () => {
  const anna = await pupil();
  const { page } = anna;
  const browser = await page.context().newCDPSession(page);
  // The window keeps its size in device pixels.
  const zoom = (deviceScaleFactor: number) =>
    browser.send('Emulation.setDeviceMetricsOverride', {
      width: 1280 / deviceScaleFactor,
      height: 720 / deviceScaleFactor,
      deviceScaleFactor,
      mobile: false,
    });
  await zoom(1);
  await anna.open('abacusdemo?show=paper');
  const game = await anna.game();
  const { x, y } = await game.place('1');
  await zoom(1.25);
  // The page lays itself out again some time after the zoom, so this waits. A key at x = 640 moves
  // to 512.
  await expect.poll(async () => (await game.place('1')).x).toBeCloseTo(x / 1.25);
  const scale = await page.evaluate(() => document.querySelector('canvas')!.getBoundingClientRect().width / 1280);
  await page.touchscreen.tap(x * scale, y * scale);
  expect(await game.text('keyboardReplyNode')).toBe('1');
});
