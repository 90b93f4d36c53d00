/*
 * Rasterises each maze picture and flood-fills the way's colour from the start cell, so the check
 * rests on drawn pixels and not on the maze's own data alone. The targets whose outer point was
 * filled must be exactly the one that the scenes call right. The second test makes scenes that
 * share a picture agree on that target, which the first test relies on because it reads only the
 * first matching scene.
 */
import sharp from 'sharp';
import { expect, test } from 'vitest';
import { cellMiddle, mazeOf, mazeScenes, themes, type MazeTheme } from '.';
import pictures, { ways } from '../../pictures/hyjj/mazes';

const SCALE = 0.5;

/** Returns the targets that can be reached from the start without leaving the way, as drawn in the picture. */
async function reached(theme: MazeTheme, number: number): Promise<number[]> {
  const scene = mazeScenes[theme].find(({ maze }) => maze === number)!;
  const svg = pictures[`${theme}-${number}`]!;
  const size = (side: string) => Math.round(Number(new RegExp(` ${side}="(\\d+)"`).exec(svg)![1]) * SCALE);
  const [width, height] = [size('width'), size('height')];
  const pixels = await sharp(Buffer.from(svg)).resize(width, height, { fit: 'fill' }).removeAlpha().raw().toBuffer();
  const face = [1, 3, 5].map((at) => parseInt(ways[theme][0].slice(at, at + 2), 16));
  // Without alpha a pixel takes three bytes. Each channel may differ by up to 9 from the way's
  // colour.
  const isWay = (at: number) => face.every((value, i) => Math.abs(pixels[at * 3 + i]! - value) < 10);
  // Each coordinate is rounded before the row is multiplied by the width; a fractional row would
  // shift the column.
  const pixel = ([x, y]: readonly [number, number]) =>
    Math.round((y - scene.place[1]) * SCALE) * width + Math.round((x - scene.place[0]) * SCALE);

  const maze = mazeOf(theme, number);
  const start = pixel(cellMiddle(maze, maze.start.cell));
  const seen = new Uint8Array(width * height);
  seen[start] = 1;
  const queue = [start];
  for (let at = queue.pop(); at !== undefined; at = queue.pop())
    for (const next of [at - 1, at + 1, at - width, at + width])
      if (next >= 0 && next < seen.length && !seen[next] && isWay(next)) {
        seen[next] = 1;
        queue.push(next);
      }
  // A point just outside each target's door.
  const [dx, dy] = [maze.wide / 2 + 30, maze.high / 2 + 30];
  const outside = { up: [0, -dy], down: [0, dy], left: [-dx, 0], right: [dx, 0] } as const;
  return maze.targets.flatMap(({ cell, side }, i) => {
    const [x, y] = cellMiddle(maze, cell);
    return seen[pixel([x + outside[side][0], y + outside[side][1]])] ? [i] : [];
  });
}

test.each(Object.keys(themes) as MazeTheme[])(
  'every %s maze leads to its correct target and to no other, as drawn in the picture',
  async (theme) => {
    const drawn = [...new Set(mazeScenes[theme].map(({ maze }) => maze))];
    const found = await Promise.all(drawn.map((number) => reached(theme, number)));
    // A list of one fails both when no target is reached and when a second one is.
    expect(found).toEqual(drawn.map((number) => [mazeScenes[theme].find(({ maze }) => maze === number)!.right]));
  },
);

test('scenes with the same picture have the same correct target', () => {
  for (const scenes of Object.values(mazeScenes))
    for (const { maze, right } of scenes) expect(right).toBe(scenes.find((one) => one.maze === maze)!.right);
});
