import { Box, Image, stage, timers, tween, type Node, type Picture } from '../../../engine';
import { isCalm } from '../../ui';

const TILE = 480;
/** Width of the widest stage, in pixels. */
const MOST = 2400;

/** Waves in front of the boat. Their speed shows how fast the boat is. */
export class Waves extends Box {
  /** Speed in pixels per second. */
  speed = 40;
  private way = 0;

  constructor(time: 'day' | 'evening') {
    super();
    this.set({ name: 'waves', mouseEnabled: false });
    for (let x = -TILE; x < MOST + TILE; x += TILE) this.add(new Image().set({ skin: `txbm/wave-${time}`, x }));
    if (!isCalm()) timers.frame(this, this.run);
  }

  private run(passed: number): void {
    // The first wave extends beyond the left edge, so it is hidden while the screen slides in. Otherwise it would cover
    // the previous screen.
    const isThere = this.parent!.x <= 0;
    this.children[0]!.visible = isThere;
    if (!isThere) return;
    this.way = (this.way + (this.speed * passed) / 1000) % TILE;
    this.x = this.way;
  }
}

const BRIDGE = { width: 700, y: 20, ms: 1500 };
/** Free width that the objects on the bank need beside the cards, in pixels. */
const ROOM = 320;

/**
 * Objects on the bank, with their distance from the left edge of the stage. Negative values count from the right edge.
 */
const start = [
  ['txbm/flag-red', 16, 700],
  ['txbm/flag-blue', 122, 730],
  ['txbm/zongzi', -340, 850],
] as const;
const landing = [
  ['txbm/zongzi', 40, 850],
  ['txbm/flag-blue', -330, 730],
  ['txbm/flag-red', -190, 700],
] as const;

/** The near bank, which moves past when the boat rows on, together with a bridge. */
export class Bank extends Box {
  private readonly bridge = new Image().set({ name: 'bridge', skin: 'txbm/bridge', y: BRIDGE.y });
  private readonly before = this.things(start);
  private readonly after = this.things(landing);
  private isPast = false;
  private room = 0;

  constructor() {
    super();
    this.set({ name: 'bank', mouseEnabled: false }).add(...this.before, ...this.after, this.bridge);
  }

  private things(all: readonly (readonly [Picture, number, number])[]): Image[] {
    return all.map(([skin, , y]) => new Image().set({ skin, y }));
  }

  private get way(): number {
    return stage.width + BRIDGE.width;
  }

  /** Positions the objects. `room` is the free width on each side of the cards. */
  lay(room: number): void {
    this.room = room;
    const { before, after, bridge, way, isPast } = this;
    const place = (x: number) => (x < 0 ? stage.width : 0) + x;
    before.forEach((thing, i) => (thing.x = place(start[i]![1])));
    // Objects of the next bank are hidden, because they would be visible while the screen slides in.
    after.forEach((thing, i) => thing.set({ x: place(landing[i]![1]) - way, visible: isPast && room >= ROOM }));
    bridge.set({ x: -BRIDGE.width, visible: isPast });
    this.x = isPast ? way : 0;
  }

  /**
   * Moves the bank and the bridge past the boat. Calls `under` in each frame with the position of the bridge's centre.
   */
  pass(under: (x: number) => void, done: () => void): void {
    const look = () => under(this.x - BRIDGE.width / 2);
    this.isPast = true;
    this.lay(this.room);
    this.x = 0;
    timers.frame(this, look);
    tween<Node>(this, { x: this.way }, isCalm() ? 600 : BRIDGE.ms, 'sineInOut', () => {
      timers.clear(this, look);
      this.x = this.way;
      look();
      done();
    });
  }
}
