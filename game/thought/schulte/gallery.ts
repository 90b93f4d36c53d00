import type { Scene } from '../../../tests/gallery/scene';

const page = 'thought/schulte';
const scene = (name: string, query: string, steps: readonly (string | number)[]): Scene => ({
  name: `schulte-${name}`,
  page,
  handClock: true,
  async show(pupil) {
    await pupil.session();
    await pupil.open(`${page}?${query}`);
    const game = await pupil.game();
    await game.run(1200);
    for (const step of steps) await (typeof step === 'number' ? game.run(step) : game.tap(step));
  },
});

/** What the other scenes don't show: the alphabet, the largest table, and who lives in the cloud. */
export const scenes: Scene[] = [
  scene('letters', '', ['letters', 600]),
  scene('alphabet', '', ['letters', 600, 'start', 4500, 'cellA', 'cellB', 'cellC', 400]),
  scene('largest', 'levelId=8&mode=number_practice_desc', ['start', 4500, 'cell81', 'cell80', 'cell79', 400]),
  scene('granny', 'levelId=1', ['start', 4500, 'cell1', 'cell2', 'cell3', 'cell4', 1900]),
];
