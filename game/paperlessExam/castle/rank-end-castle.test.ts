import { expect, test } from 'vitest';
import { openScreen } from '../../../tests/headless';
import { OverDialog } from '../../play/contest/podium';
import type { ResultView } from '../../play/contest/result-view';
import type { FinishedRow } from '../../play/contest/session';
import { RankEndCastle } from './rank-end-castle';

test('phones and the teacher’s screen show the same top three, regardless of damage and control', async () => {
  const defenders = [
    { name: 'Anna', score: 80, damage: 0.2, control: 0 },
    { name: 'Ben', score: 60, damage: 0.3, control: 1 },
    { name: 'Clara', score: 60, damage: 0.5, control: 0 },
  ].map((row, i) => ({ id: i + 1, group: 0, right: row.score / 10, wrong: i, usetime: 9000, ...row }) as FinishedRow);
  for (const open of [() => new RankEndCastle(defenders, { isWon: true, waves: 6 }), () => new OverDialog(defenders)]) {
    const game = await openScreen<ResultView>(open);
    await game.run(2000);
    const orderNow = () => game.texts().filter((text) => defenders.some(({ name }) => name === text));
    // On the podium the first player is in the middle.
    if (game.sees('btn_answer')) {
      expect(orderNow()).toEqual(['Anna', 'Ben', 'Clara']);
      await game.tap('btn_answer');
      expect(orderNow()).toEqual(['Anna', 'Ben', 'Clara']);
    } else expect(orderNow()).toEqual(['Ben', 'Anna', 'Clara']);
  }
});
