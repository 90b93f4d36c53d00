import { expect, test } from 'vitest';
import { advance } from '../../engine/clock';
import { browser } from '../../tests/headless/browser';
import { rounds } from './rest';

test('a rest can come behind each round, never in one, and never before one whose time runs on', () => {
  const told = () => browser.posted.splice(0).map(({ method }) => method?.replace('antiAddiction', ''));
  const [first, second, third] = [{}, {}, {}];
  rounds.begin(first);
  rounds.end(first);
  expect(told()).toEqual(['Stop']);
  // The next one begins while the child still looks at the end, and only then the first is put away.
  rounds.begin(second);
  rounds.end(first, 0);
  advance(5000);
  expect(told()).toEqual(['Start', 'Stop']);
  rounds.end(second);
  rounds.begin(third, true);
  advance(5000);
  expect(told()).toEqual(['Stop']);
  rounds.end(third);
  advance(3000);
  expect(told()).toEqual(['Start']);
});
