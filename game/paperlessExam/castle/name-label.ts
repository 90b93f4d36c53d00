import { Box, Drawing, Image, type Point } from '../../../engine';
import { tokens } from '../../../art/tokens';
import { Text } from '../../ui';
import { $_RANK, heartsOf, $_USER, StudentRankList } from '../../play/contest/records';

const { color } = tokens;
const HEIGHT = 40;
const SIZE = 28;
const HEART = 30;
/** Longest name in px. Longer ones are cut, because neighbours stand close together. */
const LONGEST = 130;
const BELOW_FOOT = 8;
/** Size of a figure in px: its height, its hat, and its width to each side. */
const FIGURE = { height: 132, hat: 14, half: 36 };
/** `zOrder` of names, in front of everybody who walks by. */
const BEFORE = 1900;

/** Shows whose figure this is and the hearts left, below or above the figure. The child's own label is golden. */
export class NameLabel extends Box {
  private readonly ground = new Drawing();
  private readonly caption = new Text();
  private readonly heart = new Image();
  private readonly count = new Text();
  private shown = '';
  /** Position of the figure on the map. */
  home: Point = { x: 0, y: 0 };
  /** Smallest and largest x for the label's middle, so that all of it is on the screen. */
  private ends: readonly [number, number] = [0, 0];

  /** `players`: number of players who share the figure. */
  constructor(
    private readonly userId: number,
    public players: number,
  ) {
    super();
    const line = { font: 'title', size: SIZE, y: 1, height: HEIGHT, valign: 'middle' } as const;
    this.caption.set({ ...line, color: color.ink });
    this.count.set({ ...line, color: color.wrongText });
    this.heart.set({ skin: 'common/heart-on', y: 6, width: HEART, height: HEART * 0.96 });
    this.add(this.ground, this.caption, this.heart, this.count);
    this.set({ name: 'nameLabel', zOrder: BEFORE, mouseEnabled: false });
    this.update();
  }

  get isOwn(): boolean {
    return this.userId === $_USER.id;
  }

  /**
   * Pushes the label inwards at the screen's edges, so that it isn't cut. It disappears together with its figure.
   * `size`: scale that keeps the text readable on a smaller map.
   */
  keepWithin(left: number, right: number, top: number, size: number): void {
    const { x, y } = this.home;
    this.scale = size;
    const half = (this.width * size) / 2 + 6;
    this.visible = !!this.shown && x > left - 30 && x < right + 30 && y > top;
    this.ends = [left + half, right - half];
    this.x = Math.max(left + half, Math.min(right - half, x));
  }

  /**
   * Moves the label to a place where no figure and no other visible name covers it. Without such a place it is hidden.
   */
  settle(shown: readonly NameLabel[], all: readonly NameLabel[], top: number): void {
    const { home, scale, ends, x } = this;
    const below = home.y + BELOW_FOOT;
    const above = home.y - FIGURE.height - FIGURE.hat - HEIGHT * scale;
    // In a row of figures, the names may need a second line.
    const lower = below + (HEIGHT + 4) * scale;
    const lines = [below, ...(above > top ? [above] : []), lower];
    const half = (this.width * scale) / 2;
    const places = [x, x - half, x + half]
      .filter((at) => at >= ends[0] && at <= ends[1])
      .flatMap((at) => lines.map((y) => ({ x: at, y })));
    const place = places.find(
      (one) =>
        !shown.some((other) => this.meets(other, one)) &&
        !all.some((other) => other !== this && this.isBehind(other.home, one)),
    );
    this.visible &&= place !== undefined;
    if (place) this.set(place);
  }

  private meets(other: NameLabel, { x, y }: Point): boolean {
    const reach = ((this.width + other.width) / 2) * this.scale;
    return Math.abs(x - other.x) < reach && Math.abs(y - other.y) < HEIGHT * this.scale;
  }

  /** Returns whether a figure at `foot` would cover the label. */
  private isBehind(foot: Point, { x, y }: Point): boolean {
    const reach = (this.width * this.scale) / 2 + FIGURE.half;
    return Math.abs(x - foot.x) < reach && y < foot.y && y + HEIGHT * this.scale > foot.y - FIGURE.height;
  }

  update(): void {
    const row = StudentRankList.find(({ id }) => id === this.userId);
    if (!row) return;
    const hearts = $_RANK.heart ? heartsOf(row) : undefined;
    const shown = `${row.name}/${hearts}/${this.players}`;
    if (shown === this.shown) return;
    this.shown = shown;
    const { caption, heart, count, ground } = this;
    caption.set({ words: row.name, x: 16 });
    const letters = [...row.name];
    while (caption.textWidth > LONGEST && letters.pop()) caption.words = `${letters.join('').trimEnd()}…`;
    if (this.players > 1) caption.words = `${String(caption.words)} +${this.players - 1}`;
    let end = 16 + caption.textWidth;
    heart.visible = count.visible = hearts !== undefined;
    if (hearts !== undefined) {
      heart.set({ x: end + 8, alpha: hearts ? 1 : 0.35 });
      count.set({ words: hearts, x: end + 12 + HEART });
      end = count.x + count.textWidth;
    }
    const width = end + 16;
    ground.clear().rect(0, 4, width, HEIGHT, { fill: color.paperEdge, radius: 20 });
    ground.rect(0, 0, width, HEIGHT, { fill: this.isOwn ? color.gold : color.white, radius: 20 });
    if (this.isOwn) ground.rect(4, 4, width - 8, HEIGHT - 8, { fill: '#FFF6DC', radius: 16 });
    this.set({ width, height: HEIGHT, anchorX: 0.5 });
  }
}
