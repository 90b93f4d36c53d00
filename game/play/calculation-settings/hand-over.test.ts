/*
 * Checks `handOverRequest` against real rounds: random presses change a plan, then a round starts
 * with the same `plan.params`, and the request its server received is compared with the one handed
 * over.
 */
import { expect, test } from 'vitest';
import { pick, random, seedRandom } from '../../../engine';
import { openScreen } from '../../../tests/headless';
import { defaultParams, startRound, type QuestionRequest } from '../calculation-round';
import { shownSteppers, type Choices } from '../settings-screen';
import { dividePlan } from './divide';
import { handOverRequest } from './hand-over';
import { multiplyPlan } from './multiply';
import type { RoundPlan } from './plan';
import { simplePlan } from './simple';

/**
 * Collects the tabs, the tile blocks and the digit tiles inside groups. Groups without `digits`
 * add nothing.
 */
const tilesOf = (plan: RoundPlan): Choices[] => [
  plan.tabs!,
  ...plan.blocks.flatMap((block) => ('choices' in block ? block.choices : [])),
  ...plan.blocks.flatMap((block) => ('groups' in block ? block.groups.flatMap(({ digits }) => digits ?? []) : [])),
];

/** Presses random tiles and steppers. */
function play(plan: RoundPlan) {
  // Tiles and steppers are looked up again for every press, because a press can change which
  // steppers are shown.
  for (let presses = 0; presses < 40; presses++) {
    if (random() < 0.3) {
      const tiles = pick(tilesOf(plan));
      tiles.press(pick(tiles.items).name);
    } else pick(shownSteppers(plan)).step(pick([-1, 1, 1]));
  }
  if (random() < 0.2) plan.params.isSports = true;
}

test('another game requests the same questions as a round with the same settings', async () => {
  seedRandom(7);
  const kinds = new Set<unknown>();
  for (let seed = 0; seed < 40; seed++) {
    const plan = pick([simplePlan, multiplyPlan, dividePlan])(defaultParams());
    play(plan);
    let handed: QuestionRequest = {};
    const start = () => {
      handed = handOverRequest(plan);
      return startRound({ params: plan.params });
    };
    const { server } = await openScreen(start, { seed });
    // The race settings and `study` are extras for the other game, so they are split off before
    // the comparison.
    const { isSports, qcount_sp, time_sp, study: _study, ...asked } = handed;
    expect([isSports, qcount_sp, time_sp]).toEqual(plan.params.isSports ? ['T', 20, 3] : Array(3).fill(undefined));
    // Values are compared as text, so a number such as 2 matches a sent '2'.
    const texts = Object.entries(asked).map(([key, value]) => [key, String(value)]);
    expect(server.sent('levelQuestions')[0]).toMatchObject(Object.fromEntries(texts));
    kinds.add(`${handed.type} ${handed.mode}`);
  }
  // Guards against random picks that keep repeating a few combinations of type and mode.
  expect(kinds.size).toBeGreaterThan(15);
});
