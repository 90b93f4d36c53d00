/*
 * Checks the rules that turn a pupil's results into practice: which weak points are shown and
 * chosen, and which parts and questions follow from them. The last test runs the whole path, from
 * a point through its templates to generated questions and back to the points they count for.
 */
import { expect, test } from 'vitest';
import { losePoint, pointNames, pointsOf } from '../../protocol/points';
import { randomFrom } from '../../server/questions/chance';
import { paper } from '../../server/questions';
import {
  generateParts,
  isPlaceholderError,
  initPageSize,
  partsOfPoints,
  pointsIn,
  pointsQuery,
  shownPoints,
  sizesIn,
  sizesOf,
  weakPoints,
} from './practice';

// One missing digit is a typing mistake, as in 1050 and 150. Two missing digits, as in 12345 and
// 345, are not.
test.each([
  [1050, 150, true],
  [1234, 5678, false],
  [12, 12345, false],
  [12345, 345, false],
])('%s and %s differ by a typing mistake: %s', (a, b, near) => {
  expect([isPlaceholderError(a, b), isPlaceholderError(b, a)]).toEqual([near, near]);
});

test('the times of practice parts are converted to milliseconds', () => {
  const time = (template: object) => generateParts([{ template: template as never }])[0]!.template.time;
  // A speed of 25 keeps the part's own time of 9, while 45 replaces it with 3000.
  expect([45, 25, -1].map((speed) => time({ group: 'watch', speed, time: 9 }))).toEqual([3000, 9, -1]);
  expect([5, 0, -1, undefined].map((one) => time({ group: 'listen', time: one }))).toEqual([5000, -1, -1, undefined]);
});

test('terms are counted by their digits, page sizes fit the screen, and an id can contain weak points', () => {
  // The sign isn't counted, so -345 has three digits.
  expect(sizesIn('12,-345,67')).toEqual([
    ['2', 2],
    ['3', 1],
  ]);
  // Sizes with a count of 0 are left out, and counts given as text become numbers.
  expect(sizesOf({ place3: 5, place0: '2', place1: 0 })).toEqual([
    ['0.#', 2],
    ['3', 5],
  ]);
  expect(sizesOf({ place1: [1], place2: [3, 5] })).toEqual([]);
  expect([1.2, 1.21, 5 / 3, 2.1].map((ratio) => initPageSize(ratio, 1))).toEqual([14, 12, 8, 6]);
  const points = ['-7=-10+3', '6-9:+', 'multiply'];
  expect(pointsIn(pointsQuery(points).catalogId)).toEqual(points);
  expect(pointsIn('17-memory')).toBeUndefined();
});

test('the analysis shows every mistake, and leaves out other points that were hardly practised', () => {
  const all = [losePoint('+1', 5, 0), losePoint('+2', 4, 0), losePoint('+3', 3, 0), losePoint('+4', 2, 0)];
  // The point with two right answers is dropped, but a single mistake is enough to keep +5.
  expect(shownPoints([...all, losePoint('+5', 0, 1)]).map(({ type }) => type)).toEqual(['+1', '+2', '+3', '+5']);
  expect(shownPoints(all.slice(2))).toHaveLength(2);
});

test('points with several mistakes are practised before single slips', () => {
  const points = [losePoint('+1', 0, 1), losePoint('+2', 12, 8), losePoint('+3', 9, 0), losePoint('+4', 1, 2)];
  // +4 has 2 mistakes in 3 answers and +2 has 8 in 20. +1 comes last although its only answer was
  // wrong, and +3 has no mistakes.
  expect(weakPoints(points)).toEqual(['+4', '+2', '+1']);
});

test.each([...pointNames.keys()])('questions that practise the weak point %s count towards it', (type) => {
  const templates = generateParts(partsOfPoints([type])).map(({ template }) => template);
  for (let seed = 1; seed <= 5; seed++)
    for (const [i, question] of paper(templates, randomFrom(seed)).entries())
      expect(pointsOf(question, templates[i]!.group), question.q).toContain(type);
});
