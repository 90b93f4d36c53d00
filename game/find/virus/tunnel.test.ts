import { expect, test } from 'vitest';
import { crawl, startTunnel } from './tunnel';

test('the pangolin digs to the middle of the screen, and then the landscape scrolls past without gaps', () => {
  const tunnel = startTunnel(2400);
  const steps = (count: number, end = 950) => {
    for (let i = 0; i < count; i++) crawl(tunnel, 2, end);
  };
  steps(27);
  expect(tunnel.pieces).toHaveLength(5);
  steps(1);
  expect(tunnel.pieces).toHaveLength(6);
  steps(430 - 28);
  expect(tunnel).toMatchObject({ pangolin: 950, lands: [0, 2400] });
  for (let i = 0; i < 5000; i++) {
    steps(1);
    const [left, right] = [...tunnel.lands].sort((a, b) => a - b) as [number, number];
    expect([left <= 0, right - left, right + 2400 >= 2400]).toEqual([true, 2400, true]);
  }
  expect(tunnel.pangolin).toBe(950);
  const passage = tunnel.pieces.slice(2);
  const gaps = passage.slice(1).map((x, i) => x - passage[i]!);
  expect(Math.max(...gaps)).toBeLessThanOrEqual(180 - 28);
  // The first piece has stopped moving, because it is far out of sight.
  expect(tunnel.pieces[0]).toBeGreaterThan(-210);
});
