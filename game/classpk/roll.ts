import { Box, Drawing, Panel, randomInt, stopTweens, tween } from '../../engine';
import { tokens } from '../../art/tokens';
import { $_color } from '../kit/contest';
import { BigNumber, type Room } from '../question';

/** Milliseconds in which a number rolls into the middle, and rows by which it moves. */
const ROLLING = 600;
const ROWS = 4;
const LARGEST = 260;
/** Height of a row and width of its edges, for a font size of 1. */
const ROW = { height: 1.2, edge: 0.45 };
const GREEN = '#4AFF4A';

/** Returns another number that looks similar, because only the one that stops should be added. */
const decoyOf = (item: string): string => item.replace(/\d/g, () => String(randomInt(1, 9)));

/** A window in which rows of numbers roll up, until one of them rests in the middle. */
export class RollBox extends Box {
  private readonly rollMaskBox = new Panel();
  private readonly moreRollBox = new Box();
  private readonly plates = new Drawing();
  private readonly frame = new Drawing();
  private readonly rows = Array.from({ length: ROWS + 2 }, () => new BigNumber());

  constructor() {
    super();
    this.moreRollBox.add(this.plates, ...this.rows);
    this.rollMaskBox.set({ scroll: '' }).add(this.moreRollBox);
    this.add(this.rollMaskBox, this.frame);
    this.set({ name: 'rollBox', visible: false, mouseEnabled: false });
  }

  /** Rolls to the next of `items`. Returns the milliseconds until it rests. */
  roll(items: readonly string[], at: number, room: Room): number {
    const item = items[at]!;
    const { rows, moreRollBox } = this;
    rows.forEach((row, i) => {
      const text = i === ROWS ? item : i ? decoyOf(item) : (items[at - 1] ?? '');
      row.text = text;
    });
    this.visible = true;
    this.place(items, room);
    for (const row of rows) row.set({ color: GREEN, alpha: 0.5 });
    const end = moreRollBox.y;
    moreRollBox.y += ROWS * this.pitch;
    tween(moreRollBox, { y: end }, ROLLING, 'sineInOut', () => this.rest());
    return ROLLING;
  }

  private rest(): void {
    this.rows[ROWS]!.set({ color: $_color.digitColor, alpha: 1 });
  }

  private pitch = 0;

  /** Centres the window in a room. The number that was called last rests in its middle, even if it was still rolling. */
  place(items: readonly string[], room: Room): void {
    const size = BigNumber.sizeFor(items, { ...room, height: room.height / 2 }, LARGEST);
    const { rollMaskBox, moreRollBox, plates, frame, rows } = this;
    const high = Math.round(size * ROW.height);
    const widest = Math.max(...items.map((text) => text.length));
    const width = Math.min(room.width, size * (0.62 * widest + 2 * ROW.edge));
    const height = 2 * high;
    const [x, y] = [room.x + (room.width - width) / 2, room.y + (room.height - height) / 2];
    this.pitch = high;
    stopTweens(moreRollBox);
    plates.clear();
    rows.forEach((row, i) => {
      plates.rect(0, i * high + 5, width, high - 10, { fill: tokens.night.panel, radius: 28 });
      row.show(String(row.text), { x: 0, y: i * high, width, height: high }, size);
    });
    rollMaskBox.set({ x, y, width, height });
    // Half a row is visible above and below the middle one.
    moreRollBox.y = high / 2 - ROWS * high;
    frame.clear().rect(0, 0, width, high, { line: tokens.color.gold, lineWidth: 8, radius: 28 });
    frame.set({ x, y: y + high / 2 });
    this.rest();
  }

  /** Hides the window, because the next number or the answer comes. */
  clearRoll(): void {
    stopTweens(this.moreRollBox);
    this.visible = false;
  }
}
