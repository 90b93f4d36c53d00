import { Drawing, register, type Point } from '../../engine';
import { tokens } from '../../art/tokens';

const { color, stroke } = tokens;
const RADIUS = 56;
/** Depth of the hard edge below the balloon. */
const EDGE = 12;
/** Half the width of the tail where it leaves the balloon. */
const TAIL = 36;
const CORNER_STEPS = 8;

interface Area extends Point {
  width: number;
  height: number;
}

const looks = {
  paper: { fill: color.white, edge: color.paperEdge, line: undefined },
  right: { fill: color.rightTint, edge: color.right, line: color.right },
};

/** Greatest distance in pixels between the speaker and the side of a balloon. Otherwise the balloon moves closer. */
const REACH = 30;

/** Returns the middle of a balloon, moved so close to the speaker that its tail stays short. */
export const nearTo = (middle: number, width: number, speakerX: number): number =>
  Math.max(speakerX - width / 2 - REACH, Math.min(speakerX + width / 2 + REACH, middle));

/** A speech balloon, drawn behind a text. Its tail ends at the speaker's head, which is somewhere below the balloon. */
export class Balloon extends Drawing {
  constructor() {
    super();
    this.set({ mouseEnabled: false });
  }

  draw(area: Area, tip: Point | undefined, look: keyof typeof looks = 'paper'): void {
    const { fill, edge, line } = looks[look];
    const outline = outlineOf(area, tip);
    const pen = line ? { line, lineWidth: stroke.line * 2 } : {};
    this.clear().poly(
      outline.map((value, i) => (i % 2 ? value + EDGE : value)),
      { fill: edge, ...pen },
    );
    this.poly(outline, { fill, ...pen });
    this.visible = true;
  }
}

function outlineOf({ x, y, width, height }: Area, tip?: Point): number[] {
  const radius = Math.min(RADIUS, height / 2, width / 2);
  const [right, bottom] = [x + width, y + height];
  const corner = (middleX: number, middleY: number, from: number): number[] =>
    Array.from({ length: CORNER_STEPS + 1 }, (_, i) => {
      const angle = (from + (90 * i) / CORNER_STEPS) * (Math.PI / 180);
      return [middleX + radius * Math.cos(angle), middleY + radius * Math.sin(angle)];
    }).flat();
  const room = radius + TAIL + 4;
  const root = tip && Math.max(x + room, Math.min(right - room, tip.x));
  return [
    ...corner(right - radius, y + radius, -90),
    ...corner(right - radius, bottom - radius, 0),
    ...(root === undefined ? [] : [root + TAIL, bottom, tip!.x, tip!.y, root - TAIL, bottom]),
    ...corner(x + radius, bottom - radius, 90),
    ...corner(x + radius, y + radius, 180),
  ];
}
register('ui.Balloon', Balloon);
