import { BEYOND, Box, Drawing, finishTweens, Image, nth, timers, tween } from '../../../engine';
import { pick } from '../../../engine';
import { routes } from '../../../protocol/contest/castle';
import { isCalm } from '../../ui';

export const MAP = { width: 3000, height: 1080 };
/** Width in px that very wide screens can show. The meadow continues behind the cave as its own mirror image. */
export const SEEN_WIDTH = 3700;
/** `zOrder` of the land, below all figures. These are drawn in the order of their feet. */
export const BELOW = -1000;
const CAVE = { width: 400, height: 330, x: 1785 };
const WALL = 299;
/** Height in px of the sky above each map. */
export const SKY = 400;
/**
 * Height in px of the grass and wall that continue below the map. They are seen when the map is moved up for keys at
 * the lower edge.
 */
const BELOW_MAP = 1400;
/**
 * y of the pieces of wall above and below the map. They are 309 px high and overlap a little, so that the sky doesn't
 * show between them on a smaller map.
 */
const MORE = [-614, -307, 1030, 1337, 1644, 1951, 2258];
/**
 * Width in px of the wall beside the map, which is seen next to a phone's notch. Doubled, because the map may be scaled
 * down.
 */
const ASIDE = 2 * BEYOND;
/**
 * Colours and sizes of the wall's bricks, as in its pictures. Rows are 92 px high on the map, and 103 px above and
 * below it.
 */
const bricks = { face: '#C9C4D9', joint: '#B4AECB', wide: 136, joints: [-8, -76] } as const;
const meadows = ['#8FBF66', '#7FB26C', '#98AB5C', '#6A9E74', '#4F867B'];
const skies = ['#FFE0B0', '#FFCFAF', '#FDB99B', '#B9A0D6', '#5C6BB0'];

/** Continues the wall to the left, where a phone may have its notch. */
function wallAside(): Drawing {
  const { face, joint, wide, joints } = bricks;
  const wall = new Drawing();
  const [top, bottom] = [MORE[0]!, MORE.at(-1)! + 309];
  // Overlaps the pictures a little, so that no gap appears when a blow shakes the wall.
  wall.rect(-ASIDE, top, ASIDE + 20, bottom - top, { fill: face });
  for (let y = top, row = 0; y < bottom; row++) {
    const high = y < 0 || y >= MAP.height ? 103 : 92;
    wall.line(-ASIDE, y, 0, y, joint, 5);
    for (let x: number = joints[row % 2]!; x > -ASIDE; x -= wide) wall.line(x, y, x, y + high, joint, 5);
    y += high;
  }
  return wall;
}

/** One of the five maps: the evening meadow with its way, the cave and the city wall. */
export class Land extends Box {
  private readonly cityWall = new Box();
  private readonly cracks: readonly Image[];
  private readonly eyes = new Image();

  constructor(map: number) {
    super();
    const ground = new Image();
    const cave = new Image();
    const wall = new Image();
    const floor = routes[map - 1]![0]!.y + 66;
    const beyond = new Image();
    for (const half of [ground, beyond]) half.set({ skin: nth('bg/castle-map', map), ...MAP });
    beyond.set({ x: 2 * MAP.width - 1, scaleX: -1 });
    cave.set({ name: 'cave01', skin: 'castle/cave', x: CAVE.x, y: floor - 300 });
    this.eyes.set({ name: 'cave02', x: CAVE.x + 160, y: floor - 130, alpha: 0 });
    wall.set({ skin: 'castle/wall', width: WALL, height: MAP.height });
    this.cracks = ([1, 2] as const).map((i) =>
      new Image().set({ skin: `castle/cracks-${i}`, width: WALL, height: MAP.height, visible: false }),
    );
    const around = new Drawing();
    around.rect(0, -SKY, SEEN_WIDTH + ASIDE, SKY + 1, { fill: skies[map - 1]! });
    around.rect(0, MAP.height - 1, SEEN_WIDTH + ASIDE, BELOW_MAP, { fill: meadows[map - 1]! });
    const more = MORE.map((y) => new Image().set({ skin: 'castle/wall-more', y }));
    this.cityWall.add(wallAside(), ...more, wall, ...this.cracks).set({ name: 'cityWall' });
    this.add(around, beyond, ground, cave, this.eyes, this.cityWall);
    this.set({ ...MAP, zOrder: BELOW, mouseEnabled: false });
    if (!isCalm()) timers.loop(3400, this, this.peer);
  }

  /** Shows eyes that look out of the cave for a moment. */
  private peer(): void {
    const { eyes } = this;
    eyes.skin = pick(['castle/eyes-1', 'castle/eyes-2'] as const);
    eyes.x = CAVE.x + pick([120, 160, 200]);
    finishTweens(eyes);
    tween(eyes, { alpha: 1 }, 200, 'linear', () => timers.once(1100, this, this.shut));
  }

  private shut(): void {
    tween(this.eyes, { alpha: 0 }, 140);
  }

  /** Shows the wall's damage. `share`: part of its HP that is left. `isHit`: a blow shakes the wall. */
  showWall(share: number, isHit: boolean): void {
    const { cityWall, cracks } = this;
    cracks.forEach((crack, i) => (crack.visible = share <= (i ? 0.4 : 0.75)));
    if (!isHit || isCalm()) return;
    finishTweens(cityWall);
    const ways = [-10, 8, -6, 4, 0];
    const step = () => {
      const x = ways.shift();
      if (x !== undefined) tween(cityWall, { x }, 60, 'sineOut', step);
    };
    step();
  }
}
