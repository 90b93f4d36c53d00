import { mkdtempSync } from 'node:fs';
import { tmpdir } from 'node:os';
import path from 'node:path';
import { afterAll, expect, test, vi } from 'vitest';
import { seeded } from '../server/questions/chance';
import { Child } from '../tests/days/child';
import { all, checkIns, done, moment, MOLES, NUMBERS, SUMS_OF_MOLES, type Done } from '../tests/days/done';
import { figures } from '../tests/days/figures';
import { bonkMoles, findNumbers, hunt, leaveFruit, leaveHunt, practise, takeTest } from '../tests/days/games';
import { errors } from '../tests/headless';
import { Api, succeeded } from './core/api';

const data = mkdtempSync(path.join(tmpdir(), 'days-'));
const child = new Child(data, 'xiaoyu');
afterAll(() => child.close());

/** Done on a phone that has no network: no screen knows of it. */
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
  /** Places of the questions that are answered wrongly. */
  wrong?: readonly number[];
  /** The result whose mistakes are done again. */
  redo?: string;
  /** The network is gone as soon as the questions are there. */
  isCutOff?: boolean;
}

/** Does a paper; gives the id of its result. */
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
  // Calculations with one result: no numbers to be read, nothing that is drawn step by step.
  const sums = questions.flatMap(({ q, a }, place) =>
    q.includes(',') && !a.includes(',') ? [{ q, isRight: isRight(place) }] : [],
  );
  const right = questions.length - wrong.length;
  // A paper's time goes on where its mistakes are done again.
  const earlier = redo ? all(what).at(-1)!.took! : 0;
  note({ what, at: moment(), sums, right, wrong: wrong.length, isRedo: Boolean(redo), score, took: earlier + took });
  return String(summary?.id);
}

/** Does the same so many times more. */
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

/** The server and the app start again. Nothing but the day has changed by then. */
async function wakeUp(day: string, ...date: [year: number, month: number, day: number]) {
  vi.setSystemTime(new Date(...date, 9));
  await child.startServer();
  await child.take('phone');
  await compare(`${day}, in the morning`);
}

// The year, the month and the week end while the child plays.
test('every figure on every screen says what was done', async () => {
  vi.spyOn(Math, 'random').mockImplementation(seeded(7));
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
  // More than the newest hundred count, of rounds, papers and mistakes.
  for (const level of [4, 6, 8]) await paper(`level ${level}`, { wrong: Array.from({ length: 70 }, (_, i) => i) });
  await play('find/calculate?type=divide', practise([5]));
  await again(101);
  await paper('homework 7 part 3', { wrong: [0] });
  await again(101);
  await compare('Monday, in the evening');
});
