import { expect, test } from 'vitest';
import { openScreen } from '../../../tests/headless';
import { ReadyRoom } from './ready-room';
import { wsManager } from './socket';
import './session';

test('a player who joins during a round sees that it is running, and has no ready button', async () => {
  const game = await openScreen(() => new ReadyRoom());
  wsManager.isConnected = true;
  for (const isRunning of [true, false]) {
    const data = { name: '计算竞速', teams: 0, teacher: true, isRunning };
    wsManager.handleMessage(JSON.stringify({ event: 'SERVER_ROOM', data }));
    await game.run(600);
    expect([game.sees('readyBtn'), game.texts().includes('比赛进行中，马上进入…')]).toEqual([!isRunning, isRunning]);
  }
});
