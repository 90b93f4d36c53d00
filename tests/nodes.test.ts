import { expect, test } from 'vitest';
import { bench } from './bench';

const { pupil } = bench();

test('the page of all node kinds opens without an error', async () => {
  const anna = await pupil();
  await anna.open('nodes');
  await anna.game();
  expect(anna.errors).toEqual([]);
});
