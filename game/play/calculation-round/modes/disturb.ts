import { Box, Drawing, NumberLabel, pick, random, randomInt, timers } from '../../../../engine';
import { randomArray } from '../../../kit/format';
import type { Area } from '../../../question';

const COLORS = '#DC143C #EE1289 #EE00EE #9A32CD #FFFF00 #E066FF #B8860B #8B4726 #FFFFFF #6A5ACD'.split(' ');
/** The same colours without white, because questions are written in white. */
export const COLORS_2: readonly string[] = COLORS.map((color) => (color === '#FFFFFF' ? '#B3EE3A' : color));
/** Milliseconds before a changed cell may change again. */
const REST = 200;
/** Lower edge of back button, hearts and clock, in pixels of the stage. The grid's own scale doesn't change it. */
const TOP = 128;

interface Grid {
  cellWidth: number;
  cellHeight: number;
  fontSize: number;
  /** Free height above and below the cells, in pixels. */
  spare: number;
  /** `whole`: only complete cells, centred. `over`: cells continue beyond the edges. */
  fill: 'whole' | 'over';
  colors: readonly string[];
  alpha: number;
  /** Milliseconds between two changes. */
  tick: number;
}

const PLAIN = '#ffffff';

export const grids = {
  digits: {
    cellWidth: 105,
    cellHeight: 123,
    fontSize: 95,
    spare: 80,
    fill: 'whole',
    colors: COLORS,
    alpha: 0.8,
    tick: 50,
  },
  fine: {
    cellWidth: 90,
    cellHeight: 90,
    fontSize: 80,
    spare: 100,
    fill: 'over',
    colors: COLORS_2,
    alpha: 0.8,
    tick: 25,
  },
  obstacles: {
    cellWidth: 145,
    cellHeight: 165,
    fontSize: 125,
    spare: 80,
    fill: 'whole',
    colors: [PLAIN],
    alpha: 1,
    tick: 100,
  },
} satisfies Record<string, Grid>;

/** Returns how many columns and rows fit into an area, and the left edge of the first column. */
export function cellsIn({ cellWidth, cellHeight, spare, fill }: Grid, { width, height }: Area) {
  const round = fill === 'whole' ? Math.floor : Math.ceil;
  const columns = round(width / cellWidth);
  return {
    columns,
    rows: round((height - spare) / cellHeight),
    left: fill === 'whole' ? (width - cellWidth * columns) / 2 : 0,
  };
}

interface Cell {
  label: NumberLabel;
  changed: number;
  /** True if the cell belongs to a placed number and must not change. */
  fixed?: boolean;
}

const digit = () => randomInt(0, 9);

/** A grid of digits that change all the time. It covers its parent, and its timer runs only while it is shown. */
abstract class Flicker extends Box {
  protected cells: Cell[] = [];
  protected columns = 0;
  protected rows = 0;
  private order: Cell[] = [];
  private passed = 0;
  private running = false;

  constructor(protected readonly grid: Grid) {
    super();
    this.set({ left: 0, right: 0, top: 0, bottom: 0, zOrder: 1, mouseEnabled: false, visible: false });
  }

  show(): void {
    this.build();
    this.visible = true;
    if (this.running) return;
    this.running = true;
    timers.loop(this.grid.tick, this, this.onTimerLoop);
  }

  hide(): void {
    this.visible = false;
    this.running = false;
    timers.clear(this, this.onTimerLoop);
  }

  /** Changes some cells. `rested` returns the cells that may change, in random order. */
  protected abstract turn(rested: () => Cell[]): void;

  protected stamp(cell: Cell): void {
    cell.changed = this.passed;
  }

  private onTimerLoop(): void {
    this.passed += this.grid.tick;
    this.turn(() => {
      randomArray(this.order);
      return this.order.filter((cell) => !cell.fixed && this.passed - cell.changed >= REST);
    });
  }

  /** Creates the cells. Does so again when the screen's size has changed. */
  protected build(): void {
    const { cellWidth, cellHeight, fontSize, colors, alpha } = this.grid;
    const { columns, rows, left } = cellsIn(this.grid, this);
    if (columns === this.columns && rows === this.rows) return;
    this.columns = columns;
    this.rows = rows;
    const top = Math.max(0, this.fromStage(0, TOP).y);
    const pitch = Math.min(cellHeight, (this.height - top) / rows);
    for (const { label } of this.cells) label.destroy();
    this.cells = Array.from({ length: columns * rows }, (_, i): Cell => {
      const label = new NumberLabel().set({
        text: digit(),
        fontSize,
        color: pick(colors),
        alpha,
        align: 'center',
        x: left + (i % columns) * cellWidth,
        y: top + Math.floor(i / columns) * pitch,
        width: cellWidth,
        height: pitch,
      });
      this.add(label);
      return { label, changed: -REST };
    });
    this.order = [...this.cells];
  }
}

/** Coloured digits behind a flashed number. */
export class DisturbView extends Flicker {
  constructor(colors: readonly string[] = COLORS) {
    super({ ...grids.digits, colors });
  }

  protected override turn(rested: () => Cell[]): void {
    for (const cell of rested()) {
      const { label } = cell;
      this.stamp(cell);
      const look = { visible: true, alpha: 1, fontSize: 95 };
      const chance = random();
      if (chance <= 0.6) label.set({ ...look, text: digit() });
      else if (chance <= 0.75) label.set({ ...look, color: pick(this.grid.colors) });
      else if (chance <= 0.85) label.set({ ...look, fontSize: 50 + 50 * random() });
      else if (chance <= 0.95) label.set({ ...look, alpha: 0.5 + 0.3 * random() });
      else label.set({ ...look, visible: false });
    }
  }
}

/** A finer and faster grid behind numbers that the pupil has to remember. */
export class DisturbView2 extends Flicker {
  constructor() {
    super(grids.fine);
  }

  protected override turn(): void {
    for (let i = 0; i < 25; i++) {
      const { label } = pick(this.cells);
      const chance = random();
      if (chance <= 0.3) label.set({ visible: true, fontSize: 80, text: digit() });
      else if (chance <= 0.45) label.set({ visible: true, alpha: 0.8, fontSize: 20 + 70 * random() });
      else if (chance <= 0.65) label.set({ visible: true, color: pick(this.grid.colors) });
      else if (chance <= 0.8) label.set({ visible: true, alpha: 0.5 + 0.3 * random() });
      else label.visible = false;
    }
  }
}

const PLACED = '#FFFF00';
/** Most cells that change at the same time. */
const MOST_CHANGES = 46;
const LONGEST = 10;

/** White digits among which the pupil has to find a number, which is yellow and framed. */
export class ObstacleView extends Flicker {
  /** Frame around the placed number, drawn below the digits. */
  private readonly line = new Drawing();

  constructor() {
    super(grids.obstacles);
    this.add(this.line);
  }

  /** Whether a number fits into the grid. */
  static fits = (n: string): boolean => !n.includes('.') && n.length <= LONGEST;

  /** Writes a number at a random place in the grid, and removes the previous one. */
  showNumber(n: string): void {
    if (!ObstacleView.fits(n)) return;
    this.hideNumber();
    const across = n.startsWith('-') || n.length > 4 || random() < 0.5;
    const free = (cells: number) => Math.floor(random() * (cells - n.length));
    const row = across ? Math.floor(random() * this.rows) : free(this.rows);
    const column = across ? free(this.columns) : Math.floor(random() * this.columns);
    const cells = [...n].map((sign, i) => {
      const cell = this.cells[(row + (across ? 0 : i)) * this.columns + column + (across ? i : 0)]!;
      cell.fixed = true;
      cell.label.set({ text: sign, color: PLACED, visible: true });
      return cell.label;
    });
    const [first, last] = [cells[0]!, cells.at(-1)!];
    this.line.clear().rect(first.x, first.y, last.x + last.width - first.x, last.y + last.height - first.y, {
      line: '#2CFF00',
      lineWidth: 2.5,
    });
  }

  /** Turns the cells of the placed number into ordinary digits again. */
  hideNumber(): void {
    this.line.clear();
    for (const cell of this.cells) {
      if (!cell.fixed) continue;
      cell.fixed = false;
      cell.label.color = PLAIN;
    }
  }

  protected override turn(rested: () => Cell[]): void {
    for (const cell of rested().slice(0, MOST_CHANGES)) {
      this.stamp(cell);
      cell.label.text = digit();
    }
  }
}
