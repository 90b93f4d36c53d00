import type { Game } from '../../../tests/bench/pupil';
import type { Scene } from '../../../tests/gallery/scene';

const page = 'thought/zhbbt';
const ask = (game: Game) => game.until(() => game.call('sees', 'bubble'), 'the question', 100);

const scene = (name: string, query: string, ...steps: readonly (string | number | 'ask')[]): Scene => ({
  name: `zhbbt-${name}`,
  page,
  handClock: true,
  async show(pupil) {
    await pupil.session();
    await pupil.open(`${page}?${query}`);
    const game = await pupil.game();
    await game.run(1200);
    await game.tap('start');
    for (const step of steps)
      await (typeof step === 'number' ? game.run(step) : step === 'ask' ? ask(game) : game.tap(step));
  },
});

/** What the other scenes don't show: the theft, boxes on their way, and what was in them. */
export const scenes: Scene[] = [
  scene('theft', 'levelId=1', 1700),
  scene('hidden', 'levelId=5', 2900),
  scene('moving', 'levelId=24&mode=diff3', 6000),
  scene('row', 'levelId=9&mode=diff1', 5000),
  scene('evening', 'levelId=5&mode=diff2', 6000),
  scene('question', 'levelId=13', 'ask', 400),
  scene('right', 'levelId=1', 'ask', 'c0', 900),
  scene('shared', 'levelId=1', 'ask', 'c0', 2700),
  scene('end', 'levelId=1', 'ask', 'c0', 6000),
  scene('wrong', 'levelId=21&mode=diff1', 'ask', 'c4', 1200),
];
