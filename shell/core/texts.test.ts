/*
 * Checks that a language table which loads late can't replace the language chosen after it.
 */
import { expect, test, vi } from 'vitest';
import * as load from '../../lang/load';
import { getLang, langType, switchLanguage } from './texts';

/**
 * Vitest moves `vi.mock` above the imports, so the object its factory fills must be hoisted too.
 */
const table = vi.hoisted(() => ({ come: () => {} }));
vi.mock('../../lang/load', async (original) => {
  const real = await original<typeof load>();
  const slow = new Promise<void>((resolve) => (table.come = resolve));
  return {
    ...real,
    languageResource: (code: 'RUS') =>
      (code === 'RUS' ? slow : Promise.resolve()).then(() => real.languageResource(code)),
  };
});

test('if two languages are tapped quickly, the last one is used, whichever loads first', async () => {
  const first = switchLanguage('RUS');
  await switchLanguage('EN');
  // English is already shown here, so the Russian table must be dropped on arrival.
  table.come();
  await first;
  expect([langType.value, getLang('游戏')]).toEqual(['EN', 'Games']);
});
