import type { Game, Pupil } from '../../../tests/browser/pupil';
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

/** Stores the paper where the shell would put it. */
async function layReady(pupil: Pupil, isHorizontal: boolean) {
  const templates = questions.map(() => ({ group: 'game', isHorizontal }));
  await pupil.page.addInitScript(
    ([questions, templates]) => {
      sessionStorage.setItem('questions', questions);
      sessionStorage.setItem('templates', templates);
    },
    [JSON.stringify(questions), JSON.stringify(templates)] as const,
  );
}

async function open(pupil: Pupil, path: string, isHorizontal: boolean): Promise<Game> {
  await layReady(pupil, isHorizontal);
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

/**
 * For each quiz game: a right answer, a mistake, a question as a column, and everything that right answers leave
 * behind.
 */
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
      ...(
        [
          ['right', 1000],
          ['wrong', 1550],
        ] as const
      ).map(([name, ms]) =>
        scene(name, async (game) => {
          await many(game, 1);
          await answer(game, name === 'right');
          await game.run(ms);
        }),
      ),
      scene('column', (game) => many(game, 3), false),
      scene('full', (game) => many(game, 10)),
    ];
  });

/** The end as the shell shows it, and the buttons that appear if the shell doesn't continue. */
for (const [name, ms] of [
  ['mini-end', 6500],
  ['mini-end-alone', 11_000],
] as const)
  scenes.push({
    name,
    page: 'mini/boxing',
    handClock: true,
    async show(pupil) {
      const game = await open(pupil, 'mini/boxing', true);
      for (let i = 0; i < questions.length; i++) {
        await next(game);
        await answer(game, i !== 3);
      }
      await game.run(ms);
    },
  });
for (const picture of [2, 5])
  scenes.push({
    name: `mini-tale-${picture}`,
    page: 'mini/shootsun',
    handClock: true,
    async show(pupil) {
      await layReady(pupil, true);
      const game = await pupil.play('mini/shootsun');
      await game.until(() => game.call('find', 'tale'), 'the tale');
      for (let i = 1; i < picture; i++) await game.tap('tale');
      await game.run(1200);
    },
  });
