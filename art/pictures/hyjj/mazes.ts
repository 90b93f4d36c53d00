// Draws the maze pictures with corals in the sea, hedges on the meadow, or clouds in the sky.
import { circle, line, rect, svg } from '../../draw';
import { cellMiddle, lane, mazeOf, mazeScenes, themes, type Maze, type MazeTheme, type Point } from '../../games/hyjj';

/** Colours of the ways and of their lower edge. */
export const ways: Record<MazeTheme, readonly [way: string, rim: string]> = {
  fish: ['#D9F3FA', '#8CCFE6'],
  pig: ['#FBE9C6', '#E6CB98'],
  kite: ['#A9D8F4', '#7DB9DE'],
};

/**
 * A wall runs from left to right or from top to bottom, in the coordinates of the maze's field.
 */
type Wall = readonly [x1: number, y1: number, x2: number, y2: number];

/** Returns the walls between cells and around the field. Straight walls are joined into one. */
function wallsOf({ left, top, columns, rows, wide, high, open, start, targets }: Maze): Wall[] {
  // The start and every target that isn't closed leave a gap in the outer wall. A closed target
  // gets none, so the wall runs on across it.
  const doors = [start, ...targets.filter(({ isClosed }) => !isClosed)];
  const isDoor = (cell: number, side: string) => doors.some((door) => door.cell === cell && door.side === side);
  // Only the list of the lower cell number is asked, so a passage must be entered at least there.
  const closed = (a: number, b: number) => !open[a]!.includes(b);
  const walls: Wall[] = [];
  // Reports each unbroken stretch once, with `to` just behind its last wall. With walls at 0, 1, 2
  // and 4 it calls add(0, 3) and add(4, 5).
  const run = (length: number, isWall: (i: number) => boolean, add: (from: number, to: number) => void) => {
    for (let from = 0; from < length; from++) {
      if (!isWall(from)) continue;
      let to = from;
      while (to < length && isWall(to)) to++;
      add(from, to);
      // Position `to` is already known to have no wall, so the loop's own step may skip it.
      from = to;
    }
  };
  // There is one more line than there are rows, because the first and last lines are the field's
  // edges.
  for (let y = 0; y <= rows; y++)
    run(
      columns,
      (x) => {
        // This is the cell below the line. With 5 columns, y 2 and x 3 it is 13, and the cell
        // above is 8. On the last line it doesn't exist, so only the cell above is used there.
        const cell = y * columns + x;
        if (y === 0) return !isDoor(cell, 'up');
        return y === rows ? !isDoor(cell - columns, 'down') : closed(cell - columns, cell);
      },
      (from, to) => walls.push([left + from * wide, top + y * high, left + to * wide, top + y * high]),
    );
  for (let x = 0; x <= columns; x++)
    run(
      rows,
      (y) => {
        const cell = y * columns + x;
        if (x === 0) return !isDoor(cell, 'left');
        // At the right edge `cell` would already be the first of the next row, so the door is
        // looked up at the cell before it.
        return x === columns ? !isDoor(cell - 1, 'right') : closed(cell - 1, cell);
      },
      (from, to) => walls.push([left + x * wide, top + from * high, left + x * wide, top + to * high]),
    );
  return walls;
}

const r = Math.round;
const d = (points: readonly Point[]) => `M${points.map(([x, y]) => `${r(x)} ${r(y)}`).join('L')}`;
const strokes = (walls: readonly Wall[], [dx, dy]: Point = [0, 0]) =>
  walls
    .map(([x1, y1, x2, y2]) =>
      d([
        [x1 + dx, y1 + dy],
        [x2 + dx, y2 + dy],
      ]),
    )
    .join('');

/** Returns points along a wall, including both ends, at a distance of about `step`. */
function along([x1, y1, x2, y2]: Wall, step: number): Point[] {
  // At least one section is kept, which avoids dividing by zero and gives even a short wall both
  // ends. A length of 100 with a step of 38 gives 3 sections and 4 points.
  const count = Math.max(1, r(Math.hypot(x2 - x1, y2 - y1) / step));
  return Array.from({ length: count + 1 }, (_, i) => [x1 + ((x2 - x1) * i) / count, y1 + ((y2 - y1) * i) / count]);
}

/**
 * Each theme draws the darker lower edge of all walls before the bright tops. Drawn wall by wall,
 * the edge of one would cover the top of another where they meet.
 */
const drawn: Record<MazeTheme, (walls: readonly Wall[], thick: number) => string> = {
  pig: (walls, thick) =>
    line(strokes(walls, [0, thick * 0.35]), '#2F7A35', thick) +
    line(strokes(walls), '#4FA53D', thick) +
    line(strokes(walls, [0, -thick * 0.2]), '#7DC95B', thick * 0.36),
  fish(walls, thick) {
    const buds = walls.flatMap((wall) => along(wall, thick * 1.9));
    // Sizes and shifts are multiples of the wall's thickness, so the corals scale with the maze.
    const at = (size: number, dx: number, dy: number, fill: string, every = 1) =>
      buds
        .filter((_, i) => i % every === 0)
        .map(([x, y]) => circle(r(x + dx * thick), r(y + dy * thick), r(size * thick), fill))
        .join('');
    return (
      line(strokes(walls, [0, thick * 0.35]), '#B8405A', thick * 0.8) +
      at(0.62, 0, 0.35, '#B8405A') +
      line(strokes(walls), '#F2728C', thick * 0.8) +
      at(0.62, 0, 0, '#F2728C') +
      at(0.2, -0.14, -0.18, '#FFC2CC')
    );
  },
  kite(walls, thick) {
    // The points stand about half as far apart as the corals' buds, and three alternating radii
    // make the edge of the cloud uneven.
    const puffs = walls.flatMap((wall) => along(wall, thick * 0.95));
    const all = (dy: number, fill: string) =>
      puffs.map(([x, y], i) => circle(r(x), r(y + dy), r(thick * [0.62, 0.5, 0.56][i % 3]!), fill)).join('');
    return all(thick * 0.3, '#7FB2D6') + line(strokes(walls), '#FFFFFF', thick * 0.8) + all(0, '#FFFFFF');
  },
};

function picture(theme: MazeTheme, number: number): string {
  const maze = mazeOf(theme, number);
  // Several scenes may share a maze. The first one supplies the position and the targets for the
  // picture.
  const scene = mazeScenes[theme].find((one) => one.maze === number)!;
  const { field, way } = themes[theme];
  const { left, top, wide, high } = maze;
  const [width, height] = [wide * maze.columns, high * maze.rows];
  const [face, rim] = ways[theme];
  const small = Math.min(wide, high);
  const thick = Math.max(11, small * 0.2);
  const [sx, sy] = cellMiddle(maze, maze.start.cell);
  // Doors and places are paired by index, so both lists need the same order.
  const lanes = maze.targets.map((door, i) => d(lane(maze, door, scene.targets[i]!)));
  // The way in comes from the scene's left edge or from 60 below the field, and ends in the start
  // cell.
  lanes.push(d([[sx, sy], way.side === 'left' ? [scene.place[0], sy] : [sx, field.bottom + 60]]));
  // A way must fit between two walls. Cells of 50 give walls of 11 and ways of 39, and from 80
  // upwards the ways stay at 64 or less.
  const laneWidth = Math.min(64, small - thick);
  // The ground ends in the middle of the outer walls, so that there is no way around them outside.
  const ground = (y: number, fill: string) => rect(r(left), r(top + y), r(width), r(height), 12, fill);

  // The picture begins at the scene's position and ends where its ways end.
  const [x0, y0] = scene.place;
  // The picture grows to take in targets outside the field, with 40 to spare beyond each.
  const x1 = Math.max(left + width + 30, ...scene.targets.map(([x]) => x + 40));
  const y1 = Math.max(top + height + 70, ...scene.targets.map(([, y]) => y + 40));
  // Both rims come before both faces, so that no rim cuts across the place where a way enters the
  // field. The walls lie on top.
  const body =
    line(lanes.join(''), rim, laneWidth, 'transform="translate(0 10)"') +
    ground(thick, rim) +
    line(lanes.join(''), face, laneWidth) +
    ground(0, face) +
    drawn[theme](wallsOf(maze), thick);
  const [w, h] = [r(x1 - x0), r(y1 - y0)];
  return svg(w, h, body, `${x0} ${y0} ${w} ${h}`);
}

/**
 * The set removes repeated maze numbers, so a maze shared by scenes is drawn once, under a key
 * such as 'fish-1'.
 */
export default Object.fromEntries(
  (Object.keys(themes) as MazeTheme[]).flatMap((theme) =>
    [...new Set(mazeScenes[theme].map(({ maze }) => maze))].map((number) => [
      `${theme}-${number}`,
      picture(theme, number),
    ]),
  ),
);
