import { expect, test } from 'vitest';
import { playClass } from '../../tests/server/simulation';
import { rooms } from './settings';

const first = Number(process.env.SEED ?? 0);
const count = Number(process.env.CLASSES ?? rooms.length);
/** Time limit for each class, in milliseconds. */
const PATIENCE = 60_000;

test('simulated classes with random failures break no contest rule', { timeout: count * PATIENCE }, async () => {
  const faults: string[] = [];
  let [rounds, answers] = [0, 0];
  for (let seed = first; seed < first + count; seed++) {
    const played = await playClass(seed);
    faults.push(...played.faults);
    // Prints faults immediately, so that they are seen even if somebody stops a long run.
    for (const fault of played.faults) console.info(fault);
    rounds += played.rounds;
    answers += played.answers;
  }
  if (process.env.CLASSES) console.info(`${count} classes, ${rounds} rounds, ${answers} answers`);
  expect(faults).toEqual([]);
});
