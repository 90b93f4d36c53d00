/*
 * Builds the gallery's scenes for the question kinds that are shown or answered with beads.
 * `scene` opens an exam of equal templates, waits for its first question and lets `play` bring it
 * to the state to be shown. Without a `play`, the question just stands for 600 ms. `set`, `seen`
 * and `check` are the steps that several scenes share.
 */
import type { QuestionKind } from '../../protocol/kinds';
import type { QuestionTemplate } from '../../protocol/records';
import { openExam, type } from '../browser/exam';
import type { Game } from '../browser/pupil';
import type { Scene } from './scene';

const scene = (
  name: string,
  group: QuestionKind,
  setting: Partial<QuestionTemplate>,
  play: (game: Game, answer: string) => Promise<unknown> = (game) => game.run(600),
): Scene => ({
  name: `beads-${name}`,
  handClock: true,
  async show(pupil) {
    // All eight places hold the same template object. Only the first question is played, so the
    // paper isn't finished by its answer.
    const { game, questions } = await openExam(pupil, Array<QuestionTemplate>(8).fill({ group, ...setting }));
    await game.until(() => game.call('find', 'modeNameNode'));
    await play(game, questions[0]!.a);
    await game.run(100);
  },
});

const seen = (what: string) => (game: Game) => game.until(() => game.call('find', what), what, 100);
/**
 * Moves the same beads whatever the question asks. It waits for the first bead, because some kinds
 * don't offer the beads at once.
 */
const set = async (game: Game) => {
  await seen('bead-1-0')(game);
  await game.tap('bead-1-0', 'bead-0-3');
  await game.run(400);
  await game.tap('bead-1-2');
};
/**
 * Confirms the beads from `set`. They don't depend on the question, and the scene for a wrong
 * drawing relies on them not matching it.
 */
const check = async (game: Game) => {
  await set(game);
  await game.tap('btnConfirmNode');
  await game.run(700);
};

/** Every question kind with beads: the question, the answer, and the end. */
export const scenes: Scene[] = [
  scene('read', 'beadToDigit', { op1: [4] }),
  scene('read-long', 'beadToDigit', { op1: [12] }),
  scene('read-timed', 'beadToDigit', { op1: [5], time: 3000 }),
  scene('read-wrong', 'beadToDigit', { op1: [4] }, async (game) => {
    // Typing doesn't submit the number, so the OK key has to follow.
    await type(game, '7');
    await game.tap('keyboardBtnOkNode');
    await game.run(700);
  }),
  scene('draw', 'digitDrawBead', { op1: [4] }, set),
  scene('draw-short', 'digitDrawBead', { op1: [1] }),
  scene('draw-six', 'digitDrawBead', { op1: [6] }, set),
  scene('draw-long', 'digitDrawBead', { op1: [14] }, set),
  scene('draw-gone', 'digitDrawBead', { op1: [3], time: 1000 }, seen('btnAgainNode')),
  scene('draw-wrong', 'digitDrawBead', { op1: [3] }, check),
  scene('choice', 'digitChoiceBead', { op1: [3] }),
  scene('choice-long', 'digitChoiceBead', { op1: [9] }),
  scene('choice-answered', 'digitChoiceBead', { op1: [2] }, async (game) => {
    await game.run(600);
    await game.tap('option-0');
    await game.run(700);
  }),
  scene('add', 'beadAddDigit', { place3: [1], place2: [1], place1: [3], maxBitFirst: 'T' }),
  scene('add-moves', 'beadAddDigit', { place3: [3], beadNumber: 2, speed: 20 }, (game) => game.run(4000)),
  scene('add-signs', 'beadAddDigit', { place2: [6], beadNumber: 5 }),
  scene('forms', 'formsDrawBead', { place2: [5] }, set),
  scene('forms-long', 'formsDrawBead', { place7: [3] }, set),
  scene('forms-short', 'formsDrawBead', { place1: [2] }, set),
  scene('listen-draw', 'listenDrawBead', { op1: [4] }, set),
  scene('listen-draw-long', 'listenDrawBead', { op1: [9] }, set),
  scene('listen-pluck', 'listenPluckBead', { op1: [4] }, seen('btnRight')),
  scene('listen-pluck-right', 'listenPluckBead', { op1: [4] }, async (game) => {
    // The button isn't there from the beginning, so it can be tapped only after this wait. The
    // scene before this one stops at the same point and shows the open choice.
    await seen('btnRight')(game);
    await game.tap('btnRight');
    await game.run(700);
  }),
];
