import { expect, test } from 'vitest';
import { stage, View } from '../../../engine';
import { openScreen } from '../../../tests/headless';
import { BilliardsScene } from './scene';

test.each(['16:9', '4:3'] as const)(
  'billiard balls roll fast at first, and stay on the table without overlapping for a minute (%s)',
  async (ratio) => {
    let scene!: BilliardsScene;
    const make = () => new View().add((scene = new BilliardsScene({ seconds: 90, level: 3, speed: 3 })));
    const game = await openScreen(make, { ratio });
    scene.ask(['12', '-5']);
    const { width, height } = scene['cloth'];
    const { bodies } = scene['world'];
    let [deepest, farthest] = [0, 0];
    const speeds: number[] = [];
    for (let ms = 0; ms < 62_000; ms += 50) {
      await game.run(50);
      bodies.forEach(({ node: { x, y }, velocity }, i) => {
        farthest = Math.max(farthest, 74 - x, 74 - y, x + 74 - width, y + 74 - height);
        for (const { node } of bodies.slice(i + 1))
          deepest = Math.max(deepest, 148 - Math.hypot(x - node.x, y - node.y));
        if (ms === 2600) speeds.push(Math.hypot(velocity.x, velocity.y));
      });
    }
    expect(stage.width).toBe(ratio === '4:3' ? 1440 : 1920);
    expect(Math.max(farthest, deepest)).toBeLessThan(2);
    expect(Math.max(...speeds)).toBeGreaterThan(400);
  },
);
