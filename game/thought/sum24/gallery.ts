/*
 * Describes the pictures of the sum game, each as a scene that plays up to a certain moment.
 * `scene` turns the phone, opens the game and hands it to a callback, which taps by name and lets
 * time pass with `run`. `take` picks lanterns for a wanted sum, and `stars` repeats this until
 * enough stars are won.
 */
import type { Game } from '../../../tests/browser/pupil';
import type { Scene } from '../../../tests/gallery/scene';

const scene = (name: string, show: (game: Game) => Promise<unknown>): Scene => ({
  name: `sum24-${name}`,
  page: 'thought/sum24',
  handClock: true,
  async show(pupil) {
    // Turns the phone to portrait.
    const { width, height } = pupil.page.viewportSize()!;
    await pupil.page.setViewportSize({ width: height, height: width });
    const game = await pupil.play('thought/sum24');
    await game.run(1200);
    await show(game);
  },
});

/** Taps reachable lanterns until `isDone` accepts their sum. Tries them in all orders. */
async function take(game: Game, isDone: (sum: number) => boolean) {
  const numbers = [];
  // Lanterns are tapped by their number, so equal numbers count once here.
  for (const text of new Set(await game.texts()))
    if (/^\d+$/.test(text) && (await game.call('find', `lantern${text}`))) numbers.push(Number(text));
  // Searches depth first for at most four numbers. With 9, 8 and 7 and a wanted sum of 24 it goes
  // through 9 and 17 to 24 and returns all three.
  const look = (sum: number, from: readonly number[], count = 4): number[] | undefined => {
    // This comes before the limit below, so that sums above 24 can be accepted, too.
    if (isDone(sum)) return [];
    if (!count || sum >= 24) return undefined;
    for (const [i, number] of from.entries()) {
      const rest = look(sum + number, from.slice(i + 1), count - 1);
      if (rest) return [number, ...rest];
    }
    return undefined;
  };
  for (const number of look(0, numbers) ?? []) await game.tap(`lantern${number}`);
}

async function stars(game: Game, count: number) {
  await game.tap('start');
  for (let done = 0; done < count;) {
    await game.run(700);
    await take(game, (sum) => sum === 24);
    // Without a finished sum on the sign nothing is counted, and the loop tries again with the
    // lanterns that have risen since.
    if (!/\d = 24$/.test(await game.text('sum'))) continue;
    // The sign keeps a right sum for 1500 ms. Waiting longer prevents the next pass from counting
    // the same sum again.
    if (++done < count) await game.run(1600);
  }
}

/**
 * The start, its first hint, a full sky, a sum that is too large, a new star, four numbers with signs, a pause, and
 * both endings.
 */
export const scenes: Scene[] = [
  scene('welcome', async () => {}),
  scene('first', async (game) => {
    await game.tap('start');
    await game.run(1500);
  }),
  scene('play', async (game) => {
    await game.tap('start');
    await game.run(14_000);
    await take(game, (sum) => sum > 11 && sum < 24);
    await game.run(400);
  }),
  scene('over', async (game) => {
    await game.tap('start');
    await game.run(6000);
    await take(game, (sum) => sum > 24);
    await game.run(400);
  }),
  scene('star', async (game) => {
    await stars(game, 4);
    await game.run(600);
  }),
  scene('many', async (game) => {
    await stars(game, 6);
    await game.run(14_000);
    const numbers = (await game.texts()).filter((text) => /^\d$/.test(text)).sort();
    for (const [i, number] of numbers.entries()) {
      // Adds up the sorted digits, also those without a lantern, so the tapped sum stays below 24.
      // For 2, 6, 7 and 9 the sums are 2, 8, 15 and 24, and 9 isn't tapped.
      const sum = numbers.slice(0, i + 1).reduce((all, one) => all + Number(one), 0);
      if (sum < 24 && (await game.call('find', `lantern${number}`))) await game.tap(`lantern${number}`);
      await game.run(100);
    }
    await game.run(400);
  }),
  scene('signs', async (game) => {
    await game.tap('signs');
    await game.run(300);
  }),
  scene('signs-play', async (game) => {
    await game.tap('signs', 'start');
    await game.run(5000);
    const numbers = (await game.texts()).filter((text) => /^\d+$/.test(text));
    // The second lantern needs a different number, because equal ones share a name.
    await game.tap(`lantern${numbers[0]}`, 'sign×', `lantern${numbers.find((one) => one !== numbers[0])}`, 'sign-');
    await game.run(400);
  }),
  scene('pause', async (game) => {
    await game.tap('start');
    await game.run(9000);
    await game.tap('pause');
    await game.run(500);
  }),
  scene('asleep', async (game) => {
    await stars(game, 10);
    // The panda starts after 1500 ms and is fully visible after 3100 ms. The result opens at 4600
    // ms, so this moment lies between them.
    await game.run(4000);
  }),
  scene('end', async (game) => {
    await stars(game, 10);
    await game.run(7000);
  }),
];
