/*
 * Plays the numbered games to set points of their story. The list of pages supplies the games, and
 * each one gets the same set of scenes, apart from a few games with a shorter or longer set. A
 * scene opens the game, waits for a question if its query asks for a round, and then answers a
 * number of questions right or wrong. The answers are read from the running round, so the scenes
 * don't depend on which questions come. How long the clock runs after the last answer decides what
 * is seen.
 */
import { pages } from '../../game/pages';
import type { Game, Pupil } from '../browser/pupil';
import type { Scene } from './scene';

/** Answers a question right or wrong, and waits for the next one. */
async function answer(game: Game, isRight: boolean, wait: number) {
  // The round still holds the old question while its answer is being handled. Reading earlier
  // would give the answer to the wrong question.
  await game.until(async () => !(await game.call('value', 'round', 'isTaken')), 'a question');
  const { a } = (await game.call('value', 'round', 'question')) as { a: string | number };
  if (await game.call('find', 'answerBox')) {
    const signs: Record<string, string> = { '-': 'Minus', '.': 'Dot' };
    // A wrong answer is the right one with a 1 at its end: 12 becomes 121. Minus and point have
    // keys with names, so "-5" taps keyboardBtnMinusNode and then keyboardBtn5Node.
    for (const sign of `${a}${isRight ? '' : 1}`) await game.tap(`keyboardBtn${signs[sign] ?? sign}Node`);
    await game.tap('keyboardBtnOkNode');
    return game.run(wait);
  }
  const values = (await game.call('value', 'round', 'values')) as string[];
  // Finds the option that equals the answer, or for a mistake the first that differs. With the
  // values 15, 12, 18 and the answer 12, a right answer takes place 1 and taps "option2", while a
  // wrong one takes place 0 and taps "option1".
  const place = values.findIndex((value) => (value === String(a)) === isRight);
  await game.tap(`option${place + 1}`);
  await game.run(wait);
}

/**
 * Ten terms with two digits each, whose sum is 279. The answer has to be kept in step with the
 * terms.
 */
const ten = { id: '1', t: 'minus', q: '45,67,-23,89,-12,34,56,-78,90,11', a: '279' };

/** The game while it waits for a slow network. */
const waiting = (path: string): Scene => ({
  name: 'game1021-waiting',
  page: path,
  handClock: true,
  async show(pupil) {
    await pupil.page.route('**/level_questions', () => {});
    const game = await pupil.play(`${path}?qtype=tra`);
    // Doesn't wait for the questions, because they never arrive.
    await game.call('run', 7000);
  },
});

/** Every numbered game: its title, beads, both layouts of calculations, a mistake, and the end of the story. */
export const scenes: Scene[] = pages
  .filter(({ family }) => family === 'numbered')
  .flatMap(({ path }): Scene[] => {
    const id = path.replace('find/', '');
    const scene = (name: string, query: string, show: (game: Game) => Promise<unknown>): Scene => ({
      name: `${id}-${name}`,
      page: path,
      handClock: true,
      async show(pupil: Pupil) {
        const game = await pupil.play(`${path}?${query}`);
        await game.run(1000);
        // Without a query the game stays at its title, where this wait would find no question.
        // Otherwise either the options or the answer box show that a question is there, depending
        // on the layout.
        if (query)
          await game.until(
            async () => (await game.call('find', 'option1')) || game.call('find', 'answerBox'),
            'a question',
          );
        await show(game);
      },
    });
    const right = async (game: Game, count: number) => {
      // The last answer gets 100 ms less than the others, so six answers take 5 × 1450 + 1350 =
      // 8600 ms after their taps.
      for (let i = 0; i < count; i++) await answer(game, true, i === count - 1 ? 1350 : 1450);
    };
    // The order counts: the special cases below cut this list by position, with the two scenes
    // without calculations first.
    const all: Scene[] = [
      scene('welcome', '', async () => {}),
      scene('beads', '', async (game) => {
        for (let i = 0; i < 3; i++) await game.tap('type/plus');
        await game.tap('start');
        await game.run(400);
      }),
      scene('first', 'qtype=tra', async () => {}),
      {
        name: `${id}-ten`,
        page: path,
        handClock: true,
        async show(pupil) {
          await pupil.page.route('**/level_questions', (route) =>
            route.fulfill({ json: { err: 0, questions: [ten] } }),
          );
          const game = await pupil.play(`${path}?qtype=tra`);
          await game.run(1500);
        },
      },
      scene('half', 'qtype=tra', (game) => right(game, 6)),
      scene('wrong', 'qtype=tra', async (game) => {
        await right(game, 2);
        await game.run(200);
        await answer(game, false, 500);
      }),
      scene('column', 'qtype=ver', (game) => right(game, 3)),
      scene('won', 'qtype=tra', async (game) => {
        await right(game, 11);
        await game.run(200);
        // The length of the final movement is read from the game, before the last answer starts
        // it. The clock then runs 900 ms past its end.
        const timing = (await game.call('value', 'round', 'timing')) as { right: { end: number } };
        await answer(game, true, timing.right.end + 900);
      }),
    ];
    const lost = scene('lost', 'qtype=tra', async (game) => {
      for (let i = 0; i < 3; i++) await answer(game, false, 4200);
    });
    // This game only has beads.
    if (id === 'game1004') return all.slice(0, 2);
    // This game has its own scenes for rounds without calculations.
    if (id === 'game3009') return all.slice(2);
    // Only this game gets the scenes for a slow network and for losing by three mistakes.
    return id === 'game1021' ? [...all, waiting(path), lost] : all;
  });
