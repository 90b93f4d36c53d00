import type { Game } from '../../../tests/browser/pupil';
import { sceneAfter, type Scene, type Step } from '../../../tests/gallery/scene';

const scene = (name: string, ...steps: Step[]) =>
  sceneAfter(`game3004-${name}`, 'find/game3004?type=plus', [900, ...steps]);

const until = (what: string) => (game: Game) => game.until(() => game.call('find', what), what, 100);
const cards = async (game: Game) => {
  const { cards } = (await game.call('value', 'colours', 'data')) as { cards: { value: string }[] };
  return cards.map(({ value }) => value);
};
const number = async (game: Game) => {
  await until('Btn1')(game);
  const questions = (await game.call('value', 'gameMainView', 'questions')) as { a: string }[];
  const place = Number(await game.call('value', 'gameMainView', 'qIndex'));
  await game.tap(`Btn${(await cards(game)).indexOf(questions[place]!.a) + 1}`);
};
const ink =
  (isRight = true) =>
  async (game: Game) => {
    await until('colorAnswerBtn1')(game);
    const chosen = Number(
      await game.call('value', 'colours', 'data').then((data) => (data as { chosen: number }).chosen),
    );
    await game.tap(`colorAnswerBtn${((isRight ? chosen : chosen + 1) % 4) + 1}`);
  };

/** Plays a round to its end, with one wrong colour. */
const all = async (game: Game) => {
  const { length } = (await game.call('value', 'gameMainView', 'questions')) as unknown[];
  for (let i = 0; i < length; i++) {
    await number(game);
    await ink(i !== 1)(game);
    await game.run(1100);
  }
};

export const scenes: Scene[] = [
  scene('welcome', 'btnMode2', 400),
  scene('flash', 'start', 1300),
  scene('cards', 'start', until('Btn1'), 300),
  scene('number', 'start', number, 700),
  scene('remember', 'start', number, until('colorAnswerBtn1'), 300),
  scene('right', 'start', number, ink(), until('Btn1'), number, ink(), 500),
  scene('recognise', 'btnType2', 'btnMode2', 'start', number, until('colorAnswerBtn1'), 2300),
  scene('end', 'start', until('Btn1'), all, 2500),
  scene('lost', 'start', number, ink(false), 1100, number, ink(false), 1100, number, ink(false), 3500),
  scene('wrong', 'btnType2', 'start', number, ink(false), 600),
];
