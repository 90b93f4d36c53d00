import type { Game } from '../bench/pupil';
import type { Scene } from './scene';

/** A round without 3, 2, 1, some time after its questions have come. */
const round = (name: string, settings: string, ms: number, more?: (game: Game) => Promise<unknown>): Scene => ({
  name: `tables-${name}`,
  handClock: true,
  async show(pupil) {
    await pupil.session();
    await pupil.open(`calculatedemo?${settings}`);
    const game = await pupil.game();
    await game.until(async () => /\/[1-9]/.test((await game.text('progressLabel')) ?? ''), 'the questions');
    await game.run(ms);
    await more?.(game);
  },
});

export const scenes: Scene[] = [
  round('two', 'mode=table&qcount=2&ncount=2', 1500),
  round('five', 'mode=table&qcount=2&ncount=5&minBit=2&maxBit=3', 1500, async (game) => {
    for (const digit of '1234') await game.tap(digit, '确定');
    await game.tap('7');
  }),
  round('twenty', 'mode=table&qcount=2&ncount=20&minBit=5&maxBit=7', 1500),
  round('matrix', 'mode=matrix&ncount=12&minBit=2&maxBit=3', 5000),
  round('matrix-long', 'mode=matrix&ncount=20&minBit=8&maxBit=9', 5000),
  round('matrix-slides', 'mode=matrix&ncount=9&minBit=2&maxBit=3&display=leftToRight', 8500),
];
