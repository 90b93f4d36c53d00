/*
 * Plays the game through a headless page: the tests tap buttons by name or position, let game time
 * pass, and then check texts, server results and the `Sky` behind the screen. New lanterns are
 * random, so a test reads the sky first, waits until suitable numbers are in reach, and only then
 * taps. Many waits are matched to durations in the rules, so a change there can break tests here.
 */
import { expect, test } from 'vitest';
import { openPage, type Game } from '../../../tests/headless';
import type { Evening } from './evening';
import { signs, type Sign } from './exact';
import type { LanternButton } from './lantern';
import type { Lantern } from './rules';

const skyOf = (game: Game) => game.value<Evening>('round', 'evening').sky;

async function open(options = {}) {
  const game = await openPage('thought/sum24', { ratio: '9:16', ...options });
  await game.run(600);
  return game;
}

/** Taps lanterns in the sky that add up to 24. */
async function makeStar(game: Game) {
  // Searches depth-first and uses each lantern at most once, because the recursion only gets those
  // after it. With 16, 9 and 8, taking 16 leaves 8, 9 is too large, and 8 leaves 0, so 16 and 8
  // are returned.
  const find = (left: number, from: readonly Lantern[]): Lantern[] | undefined => {
    if (!left) return [];
    for (const [i, lantern] of from.entries()) {
      const { top } = lantern.value;
      const rest = top <= left && find(left - top, from.slice(i + 1));
      // An empty `rest` is truthy and means that the sum is complete. The limit keeps the result
      // to at most four lanterns.
      if (rest && rest.length < 4) return [lantern, ...rest];
    }
    return undefined;
  };
  // Lanterns vanish at `height`, so those in the last 300 pixels are left out: they could be gone
  // before their tap.
  const way = await game.until(() => {
    const { lanterns, height } = skyOf(game);
    return find(
      24,
      lanterns.filter(({ y }) => y > 150 && y < height - 300),
    );
  }, 'a sum of 24');
  const { children } = game.value<Evening>('round', 'evening').mainPanel;
  for (const lantern of way) {
    // Compares the lantern itself, since two lanterns can show the same number. The position is
    // read right before the tap because lanterns keep moving.
    const { x, y } = children.find((node) => (node as LanternButton).lantern === lantern)!;
    await game.tap({ x, y });
  }
}

test('music that was turned off stays off after a pause', async () => {
  const game = await open();
  await game.tap('start');
  expect(game.value('music', 'selected')).toBe(false);
  await game.tap('music', 'pause', 'start');
  expect(game.value('music', 'selected')).toBe(true);
});

test('ten sums of 24 win, and the best time is kept', async () => {
  const game = await open();
  await game.tap('start');
  for (let stars = 1; stars <= 10; stars++) {
    await makeStar(game);
    expect(skyOf(game).stars).toBe(stars);
    await game.run(300);
  }
  await game.run(6000);
  const usetime = game.value<number>('round', 'usetime');
  expect(game.server.results).toMatchObject([{ mode: 'normal', levelId: '1', isSuccess: 'T', qright: '10' }]);
  expect(Math.floor(Number(game.server.results[0]!.usetime) / 1000)).toBe(usetime);
  expect(game.sees('endCard')).toBe(true);
  await game.tap('next');
  await game.run(1000);
  expect([game.told('antiAddictionStop').length, game.told('antiAddictionStart').length]).toEqual([2, 1]);
  expect([skyOf(game).stars, game.texts()]).toEqual([0, expect.arrayContaining(['用时:00:01'])]);
  await game.tell('back');
  await game.run(600);
  await game.tap('leave');
  await game.run(600);
  expect(game.text('best')).toMatch(/^最快\d\d:\d\d$/);
});

test('going back during the final animation leads to the start screen, and no result card appears later', async () => {
  const game = await open();
  await game.tap('start');
  // With nine of ten stars set directly, a single sum wins and starts the final animation.
  skyOf(game).stars = 9;
  await makeStar(game);
  await game.run(500);
  await game.tell('back');
  // Waits as long as the winning test does for its result card, so a card that was still due would
  // show up.
  await game.run(6000);
  expect([game.texts().includes('开始'), game.sees('endCard'), game.server.results.length]).toEqual([true, false, 1]);
});

test('a pause hides all numbers and stops the clock, and a second pause has no effect', async () => {
  const game = await open({ lang: 'RUS' });
  await game.tap('start');
  // Stops half a second before the first speed-up, which comes at 30 seconds.
  await game.run(29_500);
  const labels = () => game.texts().filter((text) => /^\d+$/.test(text));
  const before = labels();
  expect(game.sees('sum')).toBe(true);
  await game.tell('pause');
  // Hiding a hidden number again must change nothing. Otherwise the mask `99` would be stored as
  // the number, and the real one lost.
  await game.tell('pause');
  await game.run(60_000);
  expect([new Set(labels()), labels().length]).toEqual([new Set(['99']), before.length]);
  expect(game.sees('sum')).toBe(false);
  expect([game.texts(), skyOf(game).btnSpeed]).toEqual([expect.arrayContaining(['00:29']), 1]);
  await game.tap('start');
  expect(labels()).toEqual(before);
  // 29.5 and 0.6 seconds of play pass the half minute, so the speed rises now. The paused minute
  // doesn't count.
  await game.run(600);
  expect([game.texts(), skyOf(game).btnSpeed]).toEqual([expect.arrayContaining(['00:30']), 1.1]);
});

test('lanterns leave the rod if their sum is above 24, or if they are tapped', async () => {
  const game = await open();
  await game.tap('start');
  const sky = skyOf(game);
  // The two numbers must differ because lanterns are tapped by name, and the name is made of the
  // number.
  const [one, other] = await game.until(() => {
    const numbers = sky.lanterns.filter(({ y }) => y > 150).map(({ value }) => value.top);
    return numbers
      .flatMap((a, i) => numbers.slice(i + 1).map((b) => [a, b] as const))
      .find(([a, b]) => a !== b && a + b > 24);
  });
  await game.tap(`lantern${one}`);
  await game.run(400);
  await game.tap(`lantern${one}`);
  expect(sky.hung).toEqual([]);
  // The released number goes to the front of the waiting ones and rises again from below, so it
  // takes a while to be in reach.
  await game.until(() => sky.lanterns.some(({ value, y }) => value.top === one && y > 150));
  await game.tap(`lantern${one}`, `lantern${other}`);
  expect(game.text('sum')).toBe(`${one} + ${other} = ${one + other}`);
  // A first mistake is shown for 600 × 2 = 1200 ms, so the rod is empty shortly before this ends.
  await game.run(1300);
  expect([sky.hung, game.text('sum'), sky.stars]).toEqual([[], '? + ? = 24', 0]);
});

test('two wrong sums in a row bring a cloud, and the next right sum removes it instead of making a star', async () => {
  const game = await open();
  await game.tap('start');
  const sky = skyOf(game);
  for (let mistake = 0; mistake < 2; mistake++) {
    const pair = await game.until(() => {
      const reachable = sky.lanterns.filter(({ y }) => y > 150).map(({ value }) => value.top);
      return reachable
        .flatMap((one, i) => reachable.slice(i + 1).map((other) => [one, other]))
        .find(([one = 0, other = 0]) => one !== other && one + other > 24);
    });
    await game.tap(...pair.map((number) => `lantern${number}`));
    // The two mistakes are shown for 1200 and 2400 ms, so this wait outlasts both.
    await game.run(3100);
    expect(game.sees('cloud')).toBe(mistake > 0);
  }
  await makeStar(game);
  await game.run(2500);
  expect([sky.stars, game.sees('cloud')]).toEqual([0, false]);
  await makeStar(game);
  expect(sky.stars).toBe(1);
});

test.each([
  ['steps can be undone, and double taps count once', false],
  ['two thumbs can tap', true],
])('in the mode with all signs, four numbers are combined into 24; %s', async (_, isQuick) => {
  const game = await open();
  await game.tap('signs', 'start');
  await game.run(5000);
  const sky = skyOf(game);
  /** Finds the steps like a pupil, by combining two numbers at a time. */
  const steps = (numbers: readonly number[]): [number, Sign, number][] | undefined => {
    if (numbers.length === 1) return numbers[0] === 24 ? [] : undefined;
    for (const [i, a] of numbers.entries())
      for (const [j, b] of numbers.entries())
        for (const sign of i === j ? [] : signs) {
          const value = { '+': a + b, '-': a - b, '×': a * b, '÷': a / b }[sign];
          // Rejects fractions and negative results, and also division by zero, which gives
          // Infinity or NaN. The remaining values are whole, so they can be used in lantern names.
          if (!Number.isInteger(value) || value < 0) continue;
          // Removes the two operands by position, so that an equal number elsewhere stays.
          const rest = steps([...numbers.filter((_, at) => at !== i && at !== j), value]);
          if (rest) return [[a, sign, b], ...rest];
        }
    return undefined;
  };
  const numbers = sky.lanterns.map(({ value }) => value.top);
  expect(numbers).toHaveLength(4);
  // A first attempt goes wrong, and all four numbers return.
  await game.tap(`lantern${numbers[0]}`, 'sign+');
  await game.tap(`lantern${numbers.find((number) => number !== numbers[0])}`);
  await game.run(300);
  expect(sky.lanterns).toHaveLength(3);
  await game.tap('undo');
  await game.run(5000);
  expect(sky.lanterns.map(({ value }) => value.top).sort()).toEqual([...numbers].sort());
  for (const [a, sign, b] of steps(numbers)!) {
    // The result of the previous step may still be selected, and then it needs no tap.
    const first = game.value(`lantern${a}`, 'selected') ? [] : [`lantern${a}`];
    if (isQuick) {
      await game.tapWithThumbs(...first, `sign${sign}`, `lantern${b}`);
      await game.run(250);
      continue;
    }
    await game.tap(...first);
    // A double tap doesn't deselect anything.
    await game.tapTwice(`sign${sign}`, 150);
    await game.tapTwice(`lantern${b}`, 150);
    await game.run(250);
  }
  expect([sky.stars, game.text('sum')]).toEqual([1, expect.stringMatching(/ = 24$/)]);
});
