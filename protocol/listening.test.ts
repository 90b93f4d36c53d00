/*
 * Checks that `readListening` returns complete settings for whatever text is stored.
 */
import { expect, test } from 'vitest';
import { defaultListening, readListening } from './listening';

test('missing or invalid listening settings get defaults, and unknown fields are kept', () => {
  // The last text is valid JSON, but its `inputOrder` is null. Spreading null adds nothing, so the
  // default orders remain.
  for (const text of [undefined, '', '{"read10":', '"T"', 'null', '{"inputOrder":null}'])
    expect(readListening(text), text).toEqual(defaultListening);
  // Only one of the three orders is stored, so the other two must come from the defaults.
  const inputOrder = { divideName: 'Enter from the low position' };
  expect(readListening(JSON.stringify({ readPlus: 'T', inputOrder, bgColor: { color: '#000000' }, other: 1 }))).toEqual(
    {
      ...defaultListening,
      readPlus: 'T',
      inputOrder: { ...defaultListening.inputOrder, ...inputOrder },
      bgColor: { color: '#000000' },
      other: 1,
    },
  );
});
