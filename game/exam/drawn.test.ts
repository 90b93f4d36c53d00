import { expect, test } from 'vitest';
import type { QuestionKind } from '../../protocol/kinds';
import type { Question, QuestionTemplate } from '../../protocol/records';
import { openScreen, type Game } from '../../tests/headless';
import { read, workOut } from '../../tests/headless/reader';
import { Exam } from './exam';
import type { Paper } from './paper';

type Asked = Pick<Question, 't' | 'q' | 'a'> & Partial<Question>;

/**
 * Creates a sum of this many numbers, with at most this many digits. With `totals`, the answer is the total after each
 * number.
 */
function sum(count: number, digits: number, totals = false): Asked {
  const terms = Array.from({ length: count }, (_, i) => {
    const size = 10 ** ((i + digits - 1) % digits);
    return (count % 2 && i % 3 === 2 ? -1 : 1) * (size * (((i * 7 + 3) % 9) + 1) + (size > 1 ? i % 10 : 0));
  });
  const results = terms.map((_, i) => terms.slice(0, i + 1).reduce((a, b) => a + b));
  return { t: 'plus', q: terms.join(), a: totals ? results.join() : String(results.at(-1)) };
}
const number = (digits: number): Asked => {
  const q = '5203916478'.slice(0, digits);
  return { t: '', q, a: q, o: JSON.stringify([q, '1']) };
};

const drawn = async (game: Game) => read(await game.call('drawn', 'template'));
const atOnce = drawn;
/** Reads numbers that flash one after another, with a short dark moment between them. */
async function flashed(game: Game): Promise<string> {
  const seen: string[] = [];
  for (let last = ''; !game.sees('keyboardBtnOkNode'); await game.run(30)) {
    const now = await drawn(game);
    if (now && now !== last) seen.push(now);
    last = now;
  }
  return seen.join('+').replaceAll('+-', '-');
}
/** Reads a question that moves past. For a while all of it is in the window. */
async function passing(game: Game): Promise<string> {
  let all = '';
  for (; !game.sees('keyboardBtnOkNode'); await game.run(100)) {
    const now = await drawn(game);
    if (!now.startsWith('?') && now.length > all.length) all = now;
  }
  return all;
}

const sums = [1, 4].flatMap((digits) => Array.from({ length: 19 }, (_, i) => sum(i + 2, digits)));
const some = [2, 3, 5, 8, 12, 16, 20].map((count, i) => sum(count, [1, 2, 4][i % 3]!));
/** Many numbers of the same length. Only the space between them keeps them apart. */
const long = [3, 4, 8].map((digits): Asked => {
  const terms = Array.from({ length: 12 }, (_, i) => Number('123456789'.slice(0, digits)) + i);
  return { t: 'plus', q: terms.join(), a: String(terms.reduce((a, b) => a + b)), col: '4' };
});
const numbers = [1, 4, 7, 10].map(number);
const products = ['12,*3', '123456,*789', '96,/4', '80808,/24'].map((q): Asked => {
  const [a, b] = q.split(/,./).map(Number) as [number, number];
  return { t: q.includes('*') ? 'multiply' : 'divide', q, a: String(q.includes('*') ? a * b : a / b) };
});
type Way = (game: Game) => Promise<string>;
const kinds: [QuestionKind, readonly Asked[], Partial<QuestionTemplate>?, Way?][] = [
  ['watch', [...sums, ...long, ...products]],
  ['watchBead', [...some, ...products]],
  ['light', some],
  ['light', [sum(3, 4), sum(12, 1), ...products], { time: 200 }, flashed],
  ['doubleCal', some],
  ['matrix', [...sums, ...long]],
  ['matrix', some, { time: 2000 }, passing],
  ['beadAddDigit', some],
  ['formsDrawBead', [2, 3].map((count) => sum(count, 2, true))],
  ['table', some.slice(0, 3)],
  ['memory', numbers],
  ['memory', numbers, { time: 200 }, flashed],
  ['beadToDigit', numbers],
  ['digitDrawBead', numbers],
  ['digitChoiceBead', numbers],
];

test.each(['16:9', '20:9', '4:3'] as const)('a paper draws exactly what it asks, at ratio %s', async (ratio) => {
  const wrong: string[] = [];
  for (const [group, questions, more, way = atOnce] of kinds) {
    for (const question of questions) {
      const paper = { questions: [question], setting: { templates: [{ group, ...more }] } };
      const game = await openScreen(() => new Exam(paper as unknown as Paper), { ratio });
      game.screen.start();
      await game.run(100);
      const line = await way(game);
      if (workOut(line) !== question.a.split(',').at(-1))
        wrong.push(`${group} ${way.name}: ${question.q} reads ${line}`);
    }
  }
  expect(wrong).toEqual([]);
});

test('a flashed question stays complete when the phone is rotated', async () => {
  const numbers = '123456789012,98765432109';
  const question = { t: 'plus', q: numbers, a: '222222221121' };
  const wrong: string[] = [];
  for (const [group, count] of [
    ['light', 1],
    ['doubleCal', 2],
    ['doubleCal', 1],
    ['memory', 1],
  ] as const) {
    const templates = Array.from({ length: count }, () => ({ group, time: 1000 }));
    const paper = { questions: templates.map(() => question), setting: { templates } };
    const game = await openScreen(() => new Exam(paper as unknown as Paper), { ratio: '20:9' });
    game.screen.start();
    await game.run(600);
    const before = await drawn(game);
    await game.turn(1440, 1080);
    const after = await drawn(game);
    if (!before || before !== after) wrong.push(`${group}: ${before}, then ${after}`);
  }
  expect(wrong).toEqual([]);
});
