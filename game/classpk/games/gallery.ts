import { type } from '../../../tests/bench/exam';
import { begin, roomScene, type Stand } from '../../../tests/bench/room-scene';

const page = 'classpk';

/** Types an answer in a game that asks sums on a board. */
async function solve({ game, pass }: Stand, isRight = true, wait = 1200): Promise<void> {
  const { a } = (await game.call('value', 'game', 'question')) as { a: string };
  await type(game, isRight ? a : '7');
  await game.tap('keyboardBtnOkNode');
  await pass(wait);
}

export const scenes = [
  roomScene('classpk-king', 12, { page }, async (stand) => {
    await begin(stand);
    for (let i = 0; i < 3; i++) await solve(stand);
    await solve(stand, false, 900);
  }),
  roomScene('classpk-king-eats', 12, { page }, async (stand) => {
    await begin(stand);
    for (let i = 0; i < 9; i++) await solve(stand);
    await solve(stand, true, 250);
  }),
  roomScene('classpk-king-leaves', 12, { page }, async (stand) => {
    await begin(stand);
    for (let i = 0; i < 14; i++) await solve(stand);
    await stand.pass(500);
  }),
  roomScene('classpk-ski', 13, { page }, async (stand) => {
    await begin(stand);
    await solve(stand, true, 1700);
    await solve(stand, true, 1000);
  }),
  roomScene('classpk-ski-ball', 13, { page }, async (stand) => {
    await begin(stand);
    for (let i = 0; i < 10; i++) await solve(stand, i !== 3, 2600);
    await solve(stand, false, 2000);
  }),
  roomScene('classpk-ski-finish', 13, { page }, async (stand) => {
    await begin(stand);
    for (let i = 0; i < 12; i++) await solve(stand, true, 1700);
    await stand.pass(500);
  }),
];
