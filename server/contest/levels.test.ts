/*
 * Checks every room's settings: over a full cycle of rounds a level's kinds must come up equally
 * often, with or without spoken ones, which must stay out of `templates`.
 */
import { expect, test } from 'vitest';
import type { ContestTemplate } from '../../protocol/contest/events';
import { slotsOf } from '../../protocol/contest/schedule';
import { questionKindOf } from '../../protocol/kinds';
import { dealLevels } from './levels';
import { rooms } from './settings';

test('the kinds of question of each level take turns', () => {
  for (const { settings } of rooms) {
    const { gameSettings, parts, spoken = [] } = settings;
    const { levelSettings } = gameSettings;
    // Spoken templates go last, so each `temIndex` in `parts` still fits. Without them,
    // `dealLevels` drops parts that point past the end.
    for (const templates of levelSettings ? [settings.templates, [...settings.templates, ...spoken]] : [])
      for (const level of levelSettings!.set.keys()) {
        const kinds = templates.filter(({ levelIndex }) => levelIndex === level + 1).map(({ group }) => group);
        // After as many rounds as there are kinds, each of them has been asked equally often.
        const asked = kinds.flatMap((_, turn) => {
          const dealt = dealLevels({ parts, templates }, levelSettings!, turn);
          const slots = slotsOf(dealt.parts, dealt.templates).filter(({ levelIndex }) => levelIndex === level + 1);
          // A level repeats its kinds to fill its time, so each group counts once per round.
          return [...new Set(slots.map(({ group }) => group))];
        });
        // Four different kinds, dealt three a round, give 12 in four rounds, so 3 times each.
        const times = asked.length / kinds.length;
        expect(asked.sort()).toEqual(kinds.flatMap((group) => Array<string>(times).fill(group)).sort());
      }
  }
});

test('questions that are read aloud are only in `spoken`, because rounds with a teacher leave that out', () => {
  const isSpoken = ({ group }: ContestTemplate) => !!questionKindOf(group)?.isSpoken;
  // The name makes a failure show its room.
  for (const { name, settings } of rooms)
    expect([name, settings.templates.some(isSpoken), (settings.spoken ?? []).every(isSpoken)]).toEqual([
      name,
      false,
      true,
    ]);
});
