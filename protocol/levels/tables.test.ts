/*
 * Checks the generated level tables against fixed expectations, so that an edit to the compact
 * notation can't silently move or change questions. All tables are built once and shared by the
 * tests, which only read them. The first test compares the length of each table and the make-up of
 * three of them by group. The second picks single slots and compares the whole template, including
 * its timing. Tables and slots count from 1, as in `levelTable`, so each lookup subtracts 1.
 */
import { expect, test } from 'vitest';
import { levelTable, levelTableCount } from './tables';
import { TemplateTiming as time } from './timing';

const { level } = time;
const tables = Array.from({ length: levelTableCount }, (_, i) => levelTable(i + 1).templates);
/**
 * A table for subtraction alone also expects the rules for adding, interleaved with those for
 * taking away. The order matters, because the text is compared as a whole.
 */
const eight = '40-50:+10,40-50:6-9:+,50-40:-10,50-40:6-9:-,90-100:+10,90-100:6-9:+,100-90:-10,100-90:6-9:-';

test('each level table has the expected number of slots', () => {
  expect(tables.map((table) => table.length).join(' ')).toBe(
    '70 51 51 70 51 73 55 70 70 51 70 51 51 73 66 53 66 70 70 70 70 66 70 55 70 53 76 70 55 55',
  );
  const runs = (table: number) => {
    // A `Set` keeps the order of first appearance, so the result also shows the order in which the
    // groups are asked.
    const groups = tables[table - 1]!.map((entry) => entry.group);
    return [...new Set(groups)]
      .map((group) => `${group} ${groups.filter((other) => other === group).length}`)
      .join(', ');
  };
  expect(runs(14)).toBe(
    'memory 8, beadToDigit 5, digitDrawBead 5, listenDrawBead 5, watchBead 8, listenBead 8, beadAddDigit 8, ' +
      'formsDrawBead 5, watch 8, listen 8, light 5',
  );
  expect(runs(17)).toBe(
    'beadToDigit 10, digitDrawBead 10, listenDrawBead 8, beadAddDigit 10, formsDrawBead 8, watchBead 10, memory 10',
  );
  expect(runs(26)).toBe(
    'memory 8, beadToDigit 5, digitDrawBead 5, listenDrawBead 5, watchBead 8, listenBead 8, watch 7, listen 7',
  );
});

test.each([
  [1, 67, { group: 'light', time: level.timeLightMedium, place2: [3, 5], queFrom: 'custom', queType: 'plus,minus' }],
  [
    4,
    40,
    {
      group: 'beadAddDigit',
      time: -1,
      place3: [1],
      place2: [1],
      place1: [3],
      queFrom: 'custom',
      queType: 'minus',
      maxBitFirst: 'T',
    },
  ],
  [19, 55, { group: 'watch', time: level.timeWatchXSlow }],
  [21, 40, { group: 'beadAddDigit', time: -1, queType: 'plus,minus', maxBitFirst: 'T' }],
  [28, 20, { group: 'listenDrawBead', op1: [3, 4], speed: time.speedFast }],
  [
    14,
    28,
    { group: 'watchBead', place2: [3], queFrom: 'formula', queType: '40-50:+10,40-50:6-9:+,90-100:+10,90-100:6-9:+' },
  ],
  [20, 26, { group: 'watchBead', place2: [5], queFrom: 'formula', queType: eight }],
  [
    6,
    66,
    {
      group: 'listen',
      time: level.timeListenMedium,
      speed: time.speedFast,
      place1: [5, 8],
      queFrom: 'custom',
      queType: 'plus,minus',
    },
  ],
  [22, 6, { group: 'beadToDigit', time: time.timeBeadSlow, op1: [2], isSame: true }],
  [22, 53, { group: 'watchBead', op1: [1], op2: [3, 4] }],
  [27, 25, { group: 'beadAddDigit', time: -1, place1: [1], place2: [1] }],
  [15, 45, { group: 'listen', time: time.timeSpaceMedium, speed: time.speedMedium, op1: [1], op2: [3] }],
  [3, 21, { group: 'listenDrawBead', speed: time.speedFast, op1: [6, 7, 8] }],
  [29, 17, { group: 'digitDrawBead', time: level.timeXSlow, op1: [6] }],
  [
    18,
    65,
    { group: 'listen', time: level.timeListenFast, speed: time.speedMedium, queType: 'plus,minus,multiply,divide' },
  ],
  [18, 70, { group: 'light', time: level.timeLightMedium, queType: 'plus,minus' }],
])('table %i, slot %i', (table, slot, entry) => {
  // `toEqual` also fails on an extra field, so an entry without `time` or `maxBitFirst` proves
  // that none is set.
  expect(tables[table - 1]![slot - 1]).toEqual({ type: 'fill', ...entry });
});
