import { expect, test, vi } from 'vitest';
import { pick, random, seedRandom } from '../../../../engine';
import { GApi } from '../../../kit/GApi';
import { SApi } from '../../../kit/SApi';
import { defaultParams, GameParams, startRound } from '../../calculate';
import { shownSteppers, type Choices } from '../controls';
import { dividePlan } from './divide';
import { handOverRequest } from './hand-over';
import { multiplyPlan } from './multiply';
import type { RoundPlan } from './plan';
import { simplePlan } from './simple';

const tilesOf = (plan: RoundPlan): Choices[] => [
  plan.tabs,
  ...plan.blocks.flatMap((block) => ('choices' in block ? block.choices : [])),
  ...plan.blocks.flatMap((block) => ('groups' in block ? block.groups.flatMap(({ digits }) => digits ?? []) : [])),
];

/** Presses tiles and beads as they come. */
function play(plan: RoundPlan) {
  for (let presses = 0; presses < 40; presses++) {
    if (random() < 0.3) {
      const tiles = pick(tilesOf(plan));
      tiles.press(pick(tiles.items).name);
    } else pick(shownSteppers(plan)).step(pick([-1, 1, 1]));
  }
  if (random() < 0.2) plan.params.isSports = true;
}

test('another game is asked for the same questions as a round, whatever the settings', () => {
  // A canvas that draws nothing, and on which every text has one size.
  const size = () => ({ width: 10, actualBoundingBoxAscent: 8, actualBoundingBoxDescent: 0, addColorStop() {} });
  const context = new Proxy({ canvas: { width: 2000 } }, { get: (own, key) => Reflect.get(own, key) ?? size });
  vi.stubGlobal('document', { createElement: () => ({ getContext: () => context }) });
  vi.spyOn(console, 'warn').mockReturnValue();
  vi.spyOn(console, 'error').mockReturnValue();
  const sent = vi.spyOn(SApi, 'questionsReply').mockReturnValue(new Promise(() => {}));
  vi.spyOn(SApi, 'get_shared_val').mockReturnValue(new Promise(() => {}));
  vi.spyOn(GApi, 'post').mockReturnValue(new Promise(() => {}));
  vi.spyOn(GApi, 'styleBack').mockReturnValue();
  seedRandom(7);
  const kinds = new Set<unknown>();
  for (let i = 0; i < 300; i++) {
    for (const key of Object.keys(GameParams)) delete (GameParams as unknown as Record<string, unknown>)[key];
    const plan = pick([simplePlan, multiplyPlan, dividePlan])(Object.assign(GameParams, defaultParams()));
    play(plan);
    const before = { ...GameParams };
    const handed = handOverRequest(plan);
    Object.assign(GameParams, before);

    plan.prepare?.();
    startRound({ params: GameParams }).destroy();
    expect(handed).toEqual(sent.mock.lastCall![0]);
    kinds.add(`${handed.type} ${handed.mode}`);
  }
  expect(sent).toHaveBeenCalledTimes(300);
  expect(kinds.size).toBeGreaterThan(30);
});
