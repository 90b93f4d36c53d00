import type { Scene } from '../../../tests/gallery/scene';

/** The explanation of a sign, and the end of the way. */
export const scenes: Scene[] = [18, 24].map((level) => ({
  name: `security-told-${level}`,
  page: 'thought/security',
  handClock: true,
  async show(pupil) {
    const game = await pupil.play(`thought/security?levelId=${level}`);
    await game.run(1200);
    await game.tap('start');
    await game.until(() => game.call('find', 'answer0'), 'the question');
    // Taps are ignored until the pictures have loaded, so this repeats them.
    await game.until(async () => {
      if (await game.call('find', 'answer0')) await game.tap('answer0');
      await game.run(500);
      return game.text('tell');
    }, 'the explanation');
    await game.run(1300);
  },
}));
