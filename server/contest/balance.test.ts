import { expect, onTestFinished, test } from 'vitest';
import { Simulation, type Child } from './testing';

function open(): Simulation {
  const simulation = new Simulation();
  onTestFinished(() => simulation.close());
  return simulation;
}

test('relay: whoever types anything at all comes in behind those who calculate', async () => {
  const simulation = open();
  // Ten teams of three; those of the first five children type nonsense.
  const children = Array.from({ length: 30 }, (_, i): Child => {
    const isHonest = i % 10 >= 5;
    return { id: i + 1, right: isHonest ? 0.6 : 0, pace: isHonest ? 9000 : 400 };
  });
  for (let i = 0; i < 5; i++) {
    const { placeOf } = await simulation.play(5, children, { hasTeacher: true });
    for (const id of [6, 7, 8, 9, 10]) expect(placeOf(id).place).toBeLessThan(6);
  }
});
