import { mkdtempSync } from 'node:fs';
import { tmpdir } from 'node:os';
import path from 'node:path';
import { afterAll, expect, test, vi } from 'vitest';
import { randomFrom } from '../server/questions/chance';
import { Child } from '../tests/days/child';
import { all, checkIns, done, moment, MOLES, NUMBERS, SUMS_OF_MOLES, type Done } from '../tests/days/done';
import { figures } from '../tests/days/figures';
import { bonkMoles, findNumbers, hunt, leaveFruit, leaveHunt, practise, takeTest } from '../tests/days/games';
import { errors } from '../tests/headless';
import { Api, succeeded } from './core/api';

const data = mkdtempSync(path.join(tmpdir(), 'days-'));
const child = new Child(data, 'xiaoyu');
afterAll(() => child.close());

/** Results of a phone without network. The screens don't include them yet. */
const waiting: Done[] = [];
const note = (one: Done) => (child.isOnline ? done : waiting).push(one);

async function play(what: string, rounds: Parameters<typeof child.plays<Partial<Done>[]>>[1]) {
  for (const round of await child.plays(what, rounds)) {
    const { sums = [] } = round;
    const right = sums.filter(({ isRight }) => isRight).length;
    note({ what, at: moment(), sums, right, wrong: sums.length - right, ...round });
  }
}

interface HowToDo {
  /** Indexes of the questions to answer wrongly. */
  wrong?: readonly number[];
  /** Id of the result whose mistakes are redone. */
  redo?: string;
  /** Whether the network fails as soon as the questions have loaded. */
  isCutOff?: boolean;
}

/** Does a paper, and returns the id of its result. */
async function paper(what: string, { wrong = [], redo, isCutOff }: HowToDo = {}): Promise<string> {
  const [kind, id = '', , part = ''] = what.split(' ');
  const again: Record<string, string> = redo ? { mode: 'redo', resultId: redo } : {};
  const isRight = (place: number) => !wrong.includes(place);
  const begun = () => void (child.isOnline = !isCutOff);
  const ways: Record<string, [Parameters<typeof child.does>[0], Record<string, string>]> = {
    homework: ['HomeworkExam', { hwId: id, hwContentId: part }],
    test: ['TestingExam', { testId: id }],
    level: ['LevelTestExam', { table: id }],
    follow: ['AiTestExam', { aitestmode: id, aitestrule: 'fast', score: `${all(what).at(-1)?.score ?? 0}` }],
  };
  const [runner, address] = ways[kind!]!;
  const { questions, score, took, summary } = await child.does(runner, { ...address, ...again }, isRight, begun);
  // Only calculations with a single result. Excludes numbers to read and questions drawn step by step.
  const sums = questions.flatMap(({ q, a }, place) =>
    q.includes(',') && !a.includes(',') ? [{ q, isRight: isRight(place) }] : [],
  );
  const right = questions.length - wrong.length;
  // The time of a redo is added to the time of the paper.
  const earlier = redo ? all(what).at(-1)!.took! : 0;
  note({ what, at: moment(), sums, right, wrong: wrong.length, isRedo: Boolean(redo), score, took: earlier + took });
  return String(summary?.id);
}

/** Repeats the last round or paper this many times. */
async function again(times: number) {
  const one = done.at(-1)!;
  for (let i = 0; i < times; i++) {
    await child.again();
    done.push({ ...one, at: moment() });
  }
}

async function checkIn(hwId: number) {
  await succeeded(Api.checkIn({ hwId }));
  checkIns.push(moment());
}

async function compare(day: string) {
  const [read, said]: [Record<string, unknown>, Record<string, unknown>] = [{}, {}];
  for (const [name, { reads, says }] of Object.entries(figures)) {
    said[name] = says();
    read[name] = await reads(child);
  }
  expect.soft(read, day).toEqual(said);
}

/** Restarts the server and the app on a new day. The numbers must not have changed, except for the date. */
async function wakeUp(day: string, ...date: [year: number, month: number, day: number]) {
  vi.setSystemTime(new Date(...date, 9));
  await child.startServer();
  await child.take('phone');
  await compare(`${day}, in the morning`);
}

// The dates cover the end of a week, a month and a year.
test('every number on the app’s screens matches what the child has done', async () => {
  vi.spyOn(Math, 'random').mockImplementation(randomFrom(7));
  await wakeUp('Thursday', 2026, 11, 31);

  const grids = await paper('homework 5 part 5', { wrong: [1] });
  for (const part of [1, 2, 3, 4]) await paper(`homework 5 part ${part}`);
  await checkIn(5);
  await play('find/calculate?type=plus', practise());
  await play('find/calculate?type=multiply', practise([3]));
  await play('find/calculate?type=divide', practise());
  await play('find/calculate?type=sqrt', practise());
  await paper('test 1', { redo: await paper('test 1', { wrong: [0, 1, 2, 3, 4, 5, 6] }) });
  await play('find/level', takeTest([0, 1, 2, 3, 4]));
  await child.take('tablet');
  const complaints = vi.spyOn(console, 'warn').mockReturnValue();
  await paper('homework 1 part 1', { wrong: [0, 1, 2, 3, 4], isCutOff: true });
  await play(MOLES, bonkMoles(9));
  complaints.mockRestore();
  errors.length = 0;
  await child.take('phone');
  await paper('homework 1 part 1');
  await compare('Thursday, in the evening');

  await wakeUp('Friday', 2027, 0, 1);
  await child.take('tablet');
  done.push(...waiting);
  await child.take('phone');
  await paper('homework 5 part 5', { redo: grids });
  await paper('homework 1 part 2');
  await checkIn(1);
  await paper('homework 3 part 2', { wrong: [1] });
  await paper('test 1');
  await paper('follow watch');
  await play('find/fruit', leaveFruit);
  await play('find/game3001?sourceColumn=basic', leaveHunt);
  await play('find/game3006?sourceColumn=basic', leaveHunt);
  await play(SUMS_OF_MOLES, leaveHunt);
  await play(SUMS_OF_MOLES, hunt(false));
  await play(NUMBERS, findNumbers(1, true));
  await play(NUMBERS, findNumbers(2, false));
  await play(MOLES, bonkMoles(5));
  await compare('Friday, in the evening');

  await wakeUp('Monday', 2027, 0, 4);
  const { score } = all('follow watch').at(-1)!;
  await paper('follow watch', { wrong: Array.from({ length: 20 }, (_, i) => i) });
  expect(done.at(-1)!.score).toBeLessThan(score!);
  await play('find/level', takeTest());
  await play(SUMS_OF_MOLES, hunt(true));
  await play(MOLES, bonkMoles(2));
  await play('find/calculate?type=plus', practise([2, 3, 4]));
  await paper('level 1', { redo: await paper('level 1', { wrong: Array.from({ length: 40 }, (_, i) => i) }) });
  await paper('level 1', { wrong: [3] });
  // More than a hundred rounds, papers and mistakes, because the numbers must include all of them.
  for (const level of [4, 6, 8]) await paper(`level ${level}`, { wrong: Array.from({ length: 70 }, (_, i) => i) });
  await play('find/calculate?type=divide', practise([5]));
  await again(101);
  await paper('homework 7 part 3', { wrong: [0] });
  await again(101);
  await compare('Monday, in the evening');
});
