import type { Game } from '../bench/pupil';
import { answer } from '../bench/round';
import type { Scene } from './scene';

/** A practice page after these taps; a number lets the time go on. */
const scene = (
  name: string,
  address: string,
  ...taps: (string | number | ((game: Game) => Promise<unknown>))[]
): Scene => ({
  name: `practice-${name}`,
  handClock: true,
  async show(pupil) {
    await pupil.session();
    await pupil.open(address);
    const game = await pupil.game();
    await game.place('startBtn');
    await game.run(500);
    for (const tap of taps) {
      if (typeof tap === 'number') await game.run(tap);
      else await (typeof tap === 'string' ? game.tap(tap) : tap(game));
    }
    await game.run(300);
  },
});

type Round = { a: string }[];
const asked = (game: Game) => game.call('value', 'gameMainView', 'questions') as Promise<Round | undefined>;
const questions = (game: Game) => game.until(() => asked(game), 'the questions');
/** Answers everything, some of it wrongly. */
const all = async (game: Game) => {
  for (const [i, { a }] of (await asked(game))!.entries()) await answer(game, i % 4 === 2 ? `${a}1` : a);
};

export const scenes: Scene[] = [
  scene('level', 'find/practice?type=level', 'plus_five', 'light'),
  scene('level-4', 'find/practice?type=level', 'levelId4', 'multiply', 'divide', 'light'),
  scene('level-refused', 'find/practice?type=level', 'plus_minus_direct', 'pass', 500),
  scene('formula', 'find/practice?type=formula', 'tenUp', 'formula_1-+1=+10-9', 'light'),
  scene('prone', 'find/practice?type=prone', 'p_ts', 'mental'),
  scene('prone-own', 'find/practice?type=prone', 'own'),
  scene('test', 'find/expert', 'levelId5'),
  scene('test-column', 'find/expert', 'startBtn', questions, 3500, 3000),
  scene('test-report', 'find/level', 'startBtn', questions, 3600, all, 1500),
  scene('test-mistakes', 'find/level', 'startBtn', questions, 3600, all, 1500, 'qwrongBtn', 300),
];
