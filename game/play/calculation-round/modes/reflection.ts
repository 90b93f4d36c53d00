// Start and end of a number that drifts while it fades in.
import type { Point } from '../../../../engine';
import { random } from '../../../../engine/random';
import type { Area } from '../../../question';

interface Way {
  from: Point;
  to: Point;
}

const coin = () => random() < 0.5;
const either = (length: number) => (coin() ? length : -length);
/** Returns a random length: at least `least`, and up to `more` longer. */
const about = ([least, more]: readonly [number, number]) => least + more * random();

const middleOf = (box: Area, area: Area): Point => ({
  x: (area.width - box.width) / 2,
  y: (area.height - box.height) / 2,
});

/** Free pixels at the edges of the area, where a drift doesn't end. */
const MARGINS = { side: 50, top: 100, bottom: 90 };

/** Moves the end point so that the whole number is visible there. */
function inside({ x, y }: Point, box: Area, area: Area, { side, top, bottom } = MARGINS): Point {
  const [right, low] = [area.width - box.width - side, area.height - box.height - bottom];
  return {
    x: right < side ? (area.width - box.width) / 2 : Math.min(Math.max(x, side), right),
    y: Math.min(Math.max(y, top), Math.max(top, low)),
  };
}

/** Lengths of the drift by `distance`: random, short, medium, long. Each is a minimum and a random addition. */
const inner = [
  { x: [200, 350], y: [200, 300] },
  { x: [100, 100], y: [100, 100] },
  { x: [200, 150], y: [200, 100] },
  { x: [350, 200], y: [300, 150] },
] as const;
/** How many distances a drift from the middle may have. */
export const innerDistances = inner.length;

/** Returns a drift from near the middle outwards, which ends inside the margins. */
export function innerWay(box: Area, area: Area, distance: number, margins = MARGINS): Way {
  const middle = middleOf(box, area);
  const far = distance ? { x: 100, y: 100 } : { x: 300, y: 200 };
  const from = { x: middle.x + either(far.x * random()), y: middle.y + either(far.y * random()) };
  const way = inner[distance] ?? inner[0];
  const to = { x: from.x + either(about(way.x)), y: from.y + either(about(way.y)) };
  return { from, to: inside(to, box, area, margins) };
}

/** Returns a drift from beyond the left or right edge inwards. */
export function outerWay(box: Area, area: Area, distance: number): Way {
  const middle = middleOf(box, area);
  const isRight = coin();
  const end = (): number => {
    if (distance === 1) return isRight ? area.width - box.width - about([50, 100]) : about([50, 100]);
    if (distance === 3) return isRight ? middle.x - about([100, 250]) : middle.x + about([100, 250]);
    return middle.x + either((distance === 2 ? 100 : 300) * random());
  };
  const to = { x: end(), y: random() < 0.7 ? middle.y - 300 * random() : middle.y + 150 * random() };
  return {
    from: {
      x: isRight ? area.width : -box.width,
      y: coin() ? 300 * random() : area.height - 300 + 300 * random(),
    },
    to: inside(to, box, area),
  };
}
