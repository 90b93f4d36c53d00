import type { Game } from '../../../tests/browser/pupil';
import type { Scene } from '../../../tests/gallery/scene';

const scene = (name: string, show?: (game: Game) => Promise<unknown>): Scene => ({
  name: `findfriend2-${name}`,
  page: 'thought/findfriend2',
  handClock: true,
  async show(pupil) {
    // Turns the phone to portrait.
    const { width, height } = pupil.page.viewportSize()!;
    await pupil.page.setViewportSize({ width: height, height: width });
    await pupil.session();
    await pupil.open('thought/findfriend2');
    const game = await pupil.game();
    await game.run(1000);
    if (!show) return;
    await game.tap('level2', 'start');
    await game.until(() => game.call('text', 'time'), 'the round');
    await show(game);
  },
});

/** Finds twelve pairs that make 10. */
async function win(game: Game): Promise<void> {
  const alone = new Map<number, string>();
  for (let i = 1, pairs = 0; pairs < 12; i++) {
    const name = `ball${i}`;
    await game.until(() => game.sees(name), 'the next star', 500);
    const number = Number(await game.call('value', name, 'number'));
    const friend = alone.get(10 - number);
    if (!friend) {
      alone.set(number, name);
      continue;
    }
    alone.delete(10 - number);
    await game.tap(friend, name);
    pairs++;
  }
  await game.until(() => game.sees('endCard'), 'the end', 500);
  await game.run(2500);
}

/** The level choice, a filling box, a mistake, a victory, and the end of a game without any taps. */
export const scenes: Scene[] = [
  scene('welcome'),
  scene('play', (game) => game.run(32_500)),
  scene('wrong', async (game) => {
    await game.run(20_000);
    await game.tap('ball1', 'ball3');
    await game.run(300);
  }),
  scene('won', win),
  scene('lost', (game) =>
    game.until(async () => await game.sees('endCard'), 'the end', 1000).then(() => game.run(2000)),
  ),
];
