/*
 * Checks that users are served by how long they have waited since their last turn, not by how much
 * they ask.
 */
import { expect, test } from 'vitest';
import { Turns } from './turns';

test('a pupil who hasn’t had a turn for a while comes before ten who always have requests waiting', async () => {
  const turns = new Turns<string>();
  const done: string[] = [];
  const ask = (who: string) => turns.take(who, () => done.push(who));
  const greedy = Array.from({ length: 50 }, (_, i) => ask(`greedy ${i % 10}`));
  await ask('classmate');
  await greedy[25];
  const before = done.length;
  await ask('classmate');
  // A difference of 1 means one other request finished first.
  expect(done.lastIndexOf('classmate') - before).toBeLessThan(2);
});
