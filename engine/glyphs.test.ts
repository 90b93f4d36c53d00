/*
 * Checks that `glyphsOf` still returns a drawn character once the first bitmap is full.
 */
import { expect, test } from 'vitest';
import { openScreen } from '../tests/headless';
import { glyphsOf } from './glyphs';
import { View } from './view';

// At bitmap size 256 a row is 308 pixels high, so 1024 pixels hold three rows.
test('on sharp screens all characters of numbers have glyphs, even if they need a second bitmap', async () => {
  await openScreen(() => new View());
  const glyphOf = glyphsOf('body', 256);
  for (const sign of '0123456789+-×÷=.,:²³√') expect(glyphOf(sign)?.texture, sign).toBeTruthy();
});
