import { sceneAfter, type Scene, type Step } from '../../../tests/gallery/scene';

const scene = (name: string, query: string, steps: readonly Step[]) =>
  sceneAfter(`schulte-${name}`, `thought/schulte?${query}`, [1200, ...steps]);

/** Scenes that other galleries don't show: the alphabet, the largest table, and the granny in the cloud. */
export const scenes: Scene[] = [
  scene('letters', '', ['letters', 600]),
  scene('alphabet', '', ['letters', 600, 'start', 4500, 'cellA', 'cellB', 'cellC', 400]),
  scene('largest', 'levelId=8&mode=number_practice_desc', ['start', 4500, 'cell81', 'cell80', 'cell79', 400]),
  scene('granny', 'levelId=1', ['start', 4500, 'cell1', 'cell2', 'cell3', 'cell4', 1900]),
];
