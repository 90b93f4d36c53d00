import { sceneAfter, type Scene, type Step } from '../../../tests/gallery/scene';

const scene = (name: string, ...steps: Step[]) => sceneAfter(`leak-${name}`, 'find/leak', [600, ...steps]);

const choose =
  (isRight: boolean): Step =>
  async (game) => {
    await game.until(async () => (await game.call('find', 'card1')) !== null, 'the cards', 200);
    const { choices, q } = (await game.call('value', 'round', 'question')) as { choices: string[]; q: string };
    await game.tap(`card${choices.findIndex((choice) => (choice === q) === isRight) + 1}`);
  };
/** Waits, because a new button ignores taps for a moment. */
const answer = (isRight: boolean): Step[] => [choose(isRight), 500, 'confirmBtn', 1000];
const mixed = ['rangeBox/minus', 'rangeBox/minus', 'orderBox/plus', 'missingCountBox/plus', 'missingCountBox/plus'];
const letters = ['modeBox/plus', 'rangeBox/minus', 'missingCountBox/plus', 'missingCountBox/plus'];

export const scenes: Scene[] = [
  scene('letters', ...letters),
  scene('row', ...mixed, 'startBtn', 4200),
  scene('long-row', ...letters, 'startBtn', 4200),
  scene('cards', ...letters, 'startBtn', choose(true), 800),
  scene('right', ...mixed, 'startBtn', ...answer(true)),
  scene('wrong', ...letters, 'startBtn', ...answer(false)),
  scene('end', 'startBtn', ...[1, 2, 3].flatMap(() => [...answer(false), 1200]), 1500, 'qwrongBtn', 800),
];
