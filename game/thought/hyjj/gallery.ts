import { cellMiddle, mazeOf, mazeScenes, rightWay, type MazeTheme } from '../../../art/games/hyjj';
import type { Scene } from '../../../tests/gallery/scene';

/** A maze of each theme, with the number of cells that are already walked. */
const led: readonly (readonly [MazeTheme, number])[] = [
  ['fish', 30],
  ['pig', 8],
  ['kite', 12],
];

export const scenes = led.map(([theme, level]): Scene => ({
  name: `hyjj-led-${theme}`,
  page: 'thought/hyjj',
  handClock: true,
  async show(pupil) {
    const game = await pupil.play(`thought/hyjj?mode=${theme}&levelId=${level}`);
    await game.run(1200);
    await game.tap('start');
    await game.until(async () => await game.sees('round'), 'the round');
    await game.run(1500);
    const [x, y, scale] = (await Promise.all(
      (['x', 'y', 'scale'] as const).map((property) => game.call('value', 'scene', property)),
    )) as [number, number, number];
    const maze = mazeOf(theme, mazeScenes[theme][level - 1]!.maze);
    const { cells } = rightWay(maze);
    const { mouse } = pupil.page;
    const zoom = pupil.page.viewportSize()!.height / 1080;
    for (const [i, cell] of cells.slice(0, cells.length / 2).entries()) {
      const [atX, atY] = cellMiddle(maze, cell);
      await mouse.move((x + atX * scale) * zoom, (y + atY * scale) * zoom);
      if (!i) await mouse.down();
      await game.run(200);
    }
  },
}));
