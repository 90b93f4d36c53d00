import { expect, test } from 'vitest';
import { slotsOf } from '../../protocol/contest/schedule';
import { questionKindOf } from '../../protocol/kinds';
import { dealLevels } from './levels';
import { rooms } from './settings';

test('kinds of question take turns, and nothing is read aloud when a teacher is there', () => {
  for (const { settings } of rooms) {
    const { levelSettings } = settings.gameSettings;
    for (const hasTeacher of levelSettings ? [false, true] : [])
      for (const level of levelSettings!.set.keys()) {
        const all = settings.templates.filter(({ levelIndex }) => levelIndex === level + 1).map(({ group }) => group);
        const expected = all.filter((group) => !hasTeacher || !questionKindOf(group)?.isSpoken);
        // After as many rounds as there are kinds, each of them has been asked equally often.
        const asked = expected.flatMap((_, turn) => {
          const { parts, templates } = dealLevels(settings, levelSettings!, { turn, hasTeacher });
          const slots = slotsOf(parts, templates).filter(({ levelIndex }) => levelIndex === level + 1);
          return [...new Set(slots.map(({ group }) => group))];
        });
        const times = asked.length / expected.length;
        expect(asked.sort()).toEqual(expected.flatMap((group) => Array<string>(times).fill(group)).sort());
      }
  }
});
