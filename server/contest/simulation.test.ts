import { expect, test } from 'vitest';
import { playClass } from '../../tests/server/simulation';
import { rooms } from './settings';

const first = Number(process.env.SEED ?? 0);
const count = Number(process.env.CLASSES ?? rooms.length);

test('classes that play by lot lose nothing, whatever breaks', async () => {
  const faults: string[] = [];
  let [rounds, answers] = [0, 0];
  for (let seed = first; seed < first + count; seed++) {
    const played = await playClass(seed);
    faults.push(...played.faults);
    rounds += played.rounds;
    answers += played.answers;
  }
  if (process.env.CLASSES) console.info(`${count} classes, ${rounds} rounds, ${answers} answers`);
  expect(faults).toEqual([]);
});
