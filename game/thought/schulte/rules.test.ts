import { expect, test } from 'vitest';
import { drillOf, levels, modeOf, set_params, Table, type Drill } from './rules';

const drills = ['number', 'letter'].flatMap((type) =>
  ['practice', 'test'].flatMap((mode) => ['asc', 'desc'].map((order) => drillOf(`${type}_${mode}_${order}`))),
);

test('every table has each sign once, and later levels have more cells and more time', () => {
  for (const drill of drills) {
    let before = { grid: 0, limit: 0 };
    for (let level = 1; level <= (drill.type === 'letter' ? 1 : levels); level++) {
      const settings = set_params(drill, level);
      expect([settings.grid > before.grid, settings.limit > before.limit]).toEqual([true, true]);
      before = settings;
      const table = new Table(drill, settings.grid);
      expect(new Set(table.cells).size).toBe(settings.grid);
      while (table.next) expect([table.tap(table.next), table.tap(table.signs[0]!)]).toEqual([true, undefined]);
      expect([table.found, table.wrong]).toEqual([settings.grid, 0]);
    }
  }
});

test.each([
  ['number_test_asc', 3, 16, 26_000, '1'],
  ['number_test_desc', 8, 81, 312_000, '81'],
  ['number_practice_desc', 1, 4, 11_000, '4'],
  ['letter_test_desc', 5, 26, 75_000, 'Z'],
  ['letter_practice_asc', 1, 26, 70_000, 'A'],
])('%s, level %i has the right size, time limit and first sign', (mode, level, grid, limit, first) => {
  const drill: Drill = drillOf(mode);
  expect([modeOf(drill), set_params(drill, level), new Table(drill, grid).next]).toEqual([
    mode,
    { grid, limit },
    first,
  ]);
});
