import { expect, test } from 'vitest';
import { View } from '../../engine';
import { openScreen } from '../../tests/headless';
import { Passage } from './passage';

test.each(['x', 'y'] as const)('a long calculation scrolls along %s until its end is visible', async (axis) => {
  const passage = new Passage(axis);
  const game = await openScreen(() => new View().add(passage.set({ width: 400, height: 300 })));
  const numbers = Array.from({ length: 12 }, (_, i) => String(101 + i));
  passage.show(
    numbers.map((text, i) => ({ text, at: 200 * i, length: 200 })),
    80,
    '#000',
  );
  let last: string[] | undefined;
  passage.on('read', passage, () => (last = game.texts()));
  passage.play();
  await game.run(3000);
  expect([last, game.texts().includes('112')]).toEqual([undefined, false]);
  await game.until(() => last, 'the end');
  expect(last).toContain('112');
  expect(passage.offset).toBeCloseTo(12 * 200 - (axis === 'x' ? 400 : 300), -1);
});
