import { Drawing, type Picture } from '../../../engine';
import { PICTURE, type Jigsaw, type Knob } from './rules';

/** Length and radius of a knob, as shares of the piece's shorter side. */
const KNOB = { reach: 0.18, radius: 0.105 };
const STEPS = 12;
const THICK = 7;
/** The picture files are a little larger than the puzzle. */
const SCALE = PICTURE.width / 960;

/** Returns the points of an edge from (0, 0) to the right. A positive knob points up. */
function edge(length: number, knob: Knob, short: number): [number, number][] {
  if (!knob) return [[0, 0]];
  const radius = KNOB.radius * short;
  const high = KNOB.reach * short - radius;
  const start = Math.asin(high / radius);
  const points = Array.from({ length: STEPS + 1 }, (_, i): [number, number] => {
    const angle = Math.PI + start - (i / STEPS) * (Math.PI + 2 * start);
    return [length / 2 + radius * Math.cos(angle), -knob * (high + radius * Math.sin(angle))];
  });
  return [[0, 0], ...points];
}

/** A piece of the picture. Its position is that of its corner, and its knobs extend beyond it. */
export class JigsawPiece extends Drawing {
  /** The piece's thickness, drawn below the pieces that it is joined to. */
  readonly edge = new Drawing();

  constructor(
    readonly piece: number,
    jigsaw: Jigsaw,
    picture: Picture,
  ) {
    super();
    const { width, height, columns } = jigsaw;
    const short = Math.min(width, height);
    const [top, right, bottom, left] = jigsaw.edges(piece);
    const outline = [
      ...edge(width, top, short),
      ...edge(height, right, short).map(([x, y]) => [width - y, x]),
      ...edge(width, bottom, short).map(([x, y]) => [width - x, height - y]),
      ...edge(height, left, short).map(([x, y]) => [y, height - x]),
    ].flat();
    const cut = { picture, x: -(piece % columns) * width, y: -Math.floor(piece / columns) * height, scale: SCALE };
    const lower = outline.map((at, i) => at + (i % 2 ? THICK : 0));
    this.edge.mouseEnabled = false;
    this.edge.poly(lower, { fill: '#8A6A45', line: '#8A6A45', lineWidth: 3 });
    this.poly(outline, { cut, line: '#FFFFFF', lineWidth: 3 });
    this.name = `piece${piece}`;
  }
}
