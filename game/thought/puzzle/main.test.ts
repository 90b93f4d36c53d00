import { expect, test } from 'vitest';
import type { Node } from '../../../engine';
import { openRound, type Game } from '../../../tests/headless';
import type { Jigsaw } from './rules';

const start = (query: string, options = {}) => openRound(`thought/puzzle?${query}`, { ratio: '20:9', ...options }, 800);

/** Converts a piece's place to a position on the screen. The coordinates of the table begin at its centre. */
function at(game: Game, piece: number, from = piece) {
  const jigsaw = game.value<Jigsaw>('round', 'jigsaw');
  const { x, y } = jigsaw.placeOf(from);
  const { width, height, columns } = jigsaw;
  const [column, row] = [
    (piece % columns) - (from % columns),
    Math.floor(piece / columns) - Math.floor(from / columns),
  ];
  return { x: 1200 + x + (column + 0.5) * width, y: 600 + y + (row + 0.5) * height };
}

/** Moves pieces to their right places in the middle of the table. */
async function lay(game: Game, ...pieces: number[]) {
  for (const piece of pieces) {
    await game.drag(at(game, piece), { x: 980 + 440 * (piece % 2), y: 435 + 330 * Math.floor(piece / 2) });
    await game.run(300);
  }
}

test('two fingers can move pieces together, and a finished picture opens only its own next level', async () => {
  const game = await start('set=11&levelId=1');
  await game.run(60_000);
  await game.tap('remember');
  await game.run(700);
  const [one, other] = [game.press(at(game, 0)), game.press(at(game, 3))];
  await Promise.all([one.move({ x: 980, y: 435 }), other.move({ x: 1420, y: 765 })]);
  await one.release();
  await other.release();
  await game.run(300);
  const jigsaw = game.value<Jigsaw>('round', 'jigsaw');
  expect([at(game, 0), at(game, 3)]).toEqual([
    { x: 980, y: 435 },
    { x: 1420, y: 765 },
  ]);
  for (const piece of [1, 2]) {
    await game.drag(at(game, piece), at(game, piece, 0));
    await game.run(200);
  }
  expect(jigsaw.isDone).toBe(true);
  await game.run(5000);
  const [result] = game.server.results;
  expect(result).toMatchObject({
    mode: 'normal_11',
    levelId: '1',
    isSuccess: 'T',
    score: '3',
    qtotal: '4',
    qright: '4',
  });
  // The time for looking at the picture doesn't count.
  expect(Number(result!.usetime)).toBeLessThan(10_000);

  const stored = { ...result!, userId: 7, levelId: 1 };
  const again = await start('', { replies: { listGameResults: { gameResults: [stored] } } });
  for (const [set, skin] of [
    ['set11', 'common/level-next'],
    ['set12', 'common/level-closed'],
  ] as const) {
    await again.tap(set);
    await again.run(800);
    expect(again.value('level2', 'skin')).toBe(skin);
    await again.tell('back');
    await again.run(300);
  }
});

test('a piece stays at the finger when the phone turns', async () => {
  const game = await start('set=11&levelId=1');
  await game.tap('remember');
  await game.run(700);
  const finger = game.press(at(game, 0));
  /** Moves the finger there, and returns how far it is from the piece's corner. */
  const gripAt = async (x: number, y: number) => {
    await finger.move({ x, y });
    const box = game.value<Node['stageBox']>('piece0', 'stageBox');
    return Math.hypot(box.x - x, box.y - y);
  };
  const grip = await gripAt(1200, 600);
  await game.turn(1920, 1080);
  // The table's scale has changed a little.
  expect(Math.abs((await gripAt(960, 500)) - grip)).toBeLessThan(30);
});

test('a piece that is still held when the time is up isn’t joined', async () => {
  const game = await start('set=11&levelId=1');
  await game.tap('remember');
  await game.run(700);
  await lay(game, 0);
  const jigsaw = game.value<Jigsaw>('round', 'jigsaw');
  const before = jigsaw.joined;
  const finger = game.press(at(game, 1));
  await finger.move({ x: 1420, y: 435 });
  await game.run(121_000);
  await finger.release();
  expect([jigsaw.joined, game.server.results.length]).toEqual([before, 1]);
});

test('a puzzle that was left continues with the same pieces and the time already used', async () => {
  const game = await start('set=12&levelId=1');
  await game.tap('remember');
  await game.run(30_700);
  await lay(game, 0, 1);
  const before = [0, 1, 2, 3].map((piece) => at(game, piece));
  await game.tell('back');
  await game.run(500);
  await game.tap('leave');
  await game.run(600);
  await game.tap('set12');
  await game.run(800);
  await game.tap('level1');
  await game.run(2000);
  await game.tap('remember');
  await game.run(700);
  expect([0, 1, 2, 3].map((piece) => at(game, piece))).toEqual(before);
  expect(game.value<Jigsaw>('round', 'jigsaw').joined).toBe(2);
  await game.run(95_000);
  expect(game.server.results).toMatchObject([{ isSuccess: 'F', qright: '2' }]);
  // After a loss, the picture starts again from the beginning.
  expect(Object.keys(localStorage).filter((key) => key.includes('_board:'))).toEqual([]);
});

test('a puzzle left in the last second continues with extra time, and its hidden pieces are uncovered', async () => {
  const left = { shifts: [0, 0, 0, 0].map(() => ({ x: 0, y: 0 })), groups: [1, 1, 2, 3], used: 119_990 };
  // Both loose pieces are below the joined ones.
  left.shifts[2] = { x: 20, y: -330 };
  left.shifts[3] = { x: -440, y: -330 };
  const first = await start('set=12&levelId=1');
  await first.tap('remember');
  await first.run(700);
  await lay(first, 0);
  const key = Object.keys(localStorage).find((one) => one.includes('_board:'))!;
  localStorage.setItem(key, JSON.stringify(left));
  const game = await start('set=12&levelId=1', { isReload: true });
  await game.tap('remember');
  await game.run(700);
  for (const piece of [2, 3]) {
    const { x, y } = at(game, piece);
    expect(Math.abs(x - 1200) > 640 || Math.abs(y - 435) > 320).toBe(true);
  }
  await game.run(10_000);
  await lay(game, 2, 3);
  await game.run(4000);
  expect(game.server.results).toMatchObject([{ isSuccess: 'T', qright: '4', score: '1' }]);
});

test('when the time is up, the result says how many pieces are missing', async () => {
  const game = await start('set=12&levelId=1');
  await game.tap('remember');
  await game.run(700);
  await lay(game, 0, 1);
  await game.run(125_000);
  expect(game.server.results).toMatchObject([{ mode: 'normal_12', isSuccess: 'F', qright: '2' }]);
  expect(game.texts()).toContain('还差2块');
});
