import { expect, test, vi } from 'vitest';
import { openPage, type Replies } from '../../../tests/headless';
import { catalogOf } from '../../../server/questions/catalog';

test.each(['find/game3001', 'find/game1004', 'thought/findfriend2', 'thought/puzzle', 'find/calculate'])(
  '%s opened on its own has a close button that returns to the previous page',
  async (path) => {
    const before = { back: vi.fn() };
    vi.stubGlobal('history', before);
    const game = await openPage(path, { isAlone: true });
    await game.run(600);
    await game.tap('close');
    expect(before.back).toHaveBeenCalledOnce();
    vi.unstubAllGlobals();
  },
);

test('without the host’s back button, a level test has its own close button, which asks before it ends', async () => {
  const replies: Replies = {
    catalog: ({ from }) => ({ catalogs: catalogOf(from) }),
    listGameResults: { gameResults: [] },
  };
  const game = await openPage('find/level?runEnv=ketang', { replies });
  await game.run(100);
  await game.tap('startBtn');
  await game.until(() => game.value('gameMainView', 'questions'), 'questions');
  await game.run(5000);
  await game.tap('close', 'leave');
  await game.run(600);
  expect(game.sees('startBtn')).toBe(true);
  await game.tap('close');
  expect(game.told('back')).toHaveLength(1);
});
