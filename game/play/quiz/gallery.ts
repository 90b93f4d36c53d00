import type { Game, Pupil } from '../../../tests/bench/pupil';
import type { Scene } from '../../../tests/gallery/scene';
import { pages } from '../../pages';

const sums = ['12,-5,7', '84,/7', '306,25', '12,*3', '45,-9', '8,7,6', '120,/4', '99,-45,13', '17,25', '9,*8', '64,18'];
const questions = sums.map((q, i) => {
  const whole = q.split(',').reduce((sum, term, at) => {
    if (term.startsWith('*')) return sum * Number(term.slice(1));
    return term.startsWith('/') ? sum / Number(term.slice(1)) : at ? sum + Number(term) : Number(term);
  }, 0);
  return { id: String(i), t: 'plus', q, a: String(whole) };
});

async function open(pupil: Pupil, path: string, isHorizontal: boolean): Promise<Game> {
  const templates = questions.map(() => ({ group: 'game', isHorizontal }));
  await pupil.page.addInitScript(
    ([questions, templates]) => {
      sessionStorage.setItem('questions', questions);
      sessionStorage.setItem('templates', templates);
    },
    [JSON.stringify(questions), JSON.stringify(templates)] as const,
  );
  const game = await pupil.play(path);
  await next(game);
  return game;
}

const next = (game: Game) =>
  game.until(
    async () => (await game.call('find', 'option1')) && (await game.call('value', 'option1', 'state')) === 'open',
    'a question',
  );

async function answer(game: Game, isRight: boolean) {
  const { a, list } = (await game.call('value', 'round', 'question')) as { a: string; list: string[] };
  await game.tap(`option${list.findIndex((one) => (one === a) === isRight) + 1}`);
}

/** What happens after a tap, so many milliseconds later. */
const moments = [500, 1000, 1600, 2200];

/** Each quiz game: a question, answers of both kinds moment by moment, a column, and a full scene. */
export const scenes: Scene[] = pages
  .filter(({ family }) => family === 'mini')
  .flatMap(({ path }): Scene[] => {
    const id = path.replace('/', '-');
    const scene = (name: string, show: (game: Game) => Promise<unknown>, isHorizontal = true): Scene => ({
      name: `${id}-${name}`,
      page: path,
      handClock: true,
      async show(pupil) {
        await show(await open(pupil, path, isHorizontal));
      },
    });
    const many = async (game: Game, count: number) => {
      for (let i = 0; i < count; i++) {
        await answer(game, true);
        await next(game);
      }
    };
    return [
      scene('start', (game) => game.run(400)),
      ...[true, false].flatMap((isRight) =>
        moments.map((ms) =>
          scene(`${isRight ? 'right' : 'wrong'}-${ms}`, async (game) => {
            await many(game, 1);
            await answer(game, isRight);
            await game.run(ms);
          }),
        ),
      ),
      scene('column', (game) => many(game, 3), false),
      scene('full', (game) => many(game, 10)),
      scene('end', async (game) => {
        await many(game, 10);
        await answer(game, true);
        await game.run(6000);
      }),
    ];
  });
