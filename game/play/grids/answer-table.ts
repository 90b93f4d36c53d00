import { Box, Panel } from '../../../engine';
import { isSame } from '../../../protocol/marking';
import { thousandSeparator } from '../../kit/format';
import type { Room } from '../../question';
import type { Cell } from './cell';
import { CellGrid, type GridLook } from './grid';
import type { TablePlan } from './plans';

/**
 * A table that the pupil fills with a keypad, cell after cell. The pupil may tap any cell to fill or correct it.
 * Afterwards the first empty cell is next. Emits 'choose' with the text of each cell that becomes active.
 */
export class AnswerTable extends Box {
  private grid?: CellGrid;
  private cells: Cell[] = [];
  private answers = new Map<string, string>();
  private room?: Room;
  /**
   * Scrolls to the active cell if the table is wider than its room. Such a table would have too small numbers
   * otherwise.
   */
  private readonly panel = new Panel();
  /** The cell that is being filled. */
  active?: Cell;

  constructor(private readonly look: Partial<GridLook> = {}) {
    super();
    this.mouseThrough = true;
    this.add(this.panel.set({ scrollBar: false }));
  }

  show({ rows, answers, hasSums }: TablePlan, colours?: GridLook['colours']): void {
    this.clear();
    this.answers = answers;
    this.grid = new CellGrid(rows, {
      theme: 'night',
      framed: true,
      rowHeight: 125,
      fontSize: 64,
      colours,
      hasSums,
      ...this.look,
    });
    this.cells = [...answers.keys()].map((name) => this.grid!.cell(name)!);
    for (const cell of this.cells) cell.on('click', this, this.onFocusCellInput, cell);
    this.panel.add(this.grid);
    this.layout();
    this.onFocusCellInput(this.cells[0]);
  }

  clear(): void {
    this.grid?.destroy();
    this.grid = this.active = undefined;
    this.cells = [];
  }

  /** Centres the table in a room, as large as possible. */
  place(room: Room): void {
    this.room = room;
    this.layout();
  }

  /** Shows the typed text in the active cell. */
  type(text: string): void {
    if (this.active) this.grid!.write(this.active, thousandSeparator(text));
  }

  /** Restores the texts that were typed before a reload, and the cell that was being filled. */
  fill(texts: Readonly<Record<string, string>>, active?: string): void {
    for (const cell of this.cells) this.grid!.write(cell, texts[cell.name] ?? '');
    this.onFocusCellInput(this.cells.find(({ name }) => name === active) ?? this.active);
  }

  /** Activates the first empty cell. Returns false if there is none. */
  autoSelectNextCell(): boolean {
    const empty = this.cells.find(({ text }) => /^-?$/.test(text));
    if (empty) this.onFocusCellInput(empty);
    return Boolean(empty);
  }

  /** Activates the next cell in the order in which they are filled, or the previous one with -1. */
  selectNext(step: number): void {
    const { cells, index } = this;
    const next = cells.at((index + step) % cells.length);
    if (next?.mouseEnabled) this.onFocusCellInput(next);
  }

  /** Deactivates the current cell. The next tap on a cell activates it. */
  rest(): void {
    if (!this.active) return;
    this.active.state = 'open';
    this.grid?.point();
    this.active = undefined;
  }

  /** Index of the active cell, in the order in which cells are filled. */
  get index(): number {
    return this.cells.findIndex((cell) => cell === this.active);
  }

  /** The right answer for the active cell. */
  get expected(): string | undefined {
    return this.active && this.answers.get(this.active.name);
  }

  /** The texts of the cells, by name. */
  get typed(): Map<string, string> {
    return new Map(this.cells.map(({ name, text }) => [name, text]));
  }

  /** Marks all cells as right or wrong. Returns whether all are right. */
  mark(): boolean {
    this.rest();
    for (const cell of this.cells) {
      cell.mouseEnabled = false;
      cell.state = isSame(this.answers.get(cell.name)!, cell.text.replaceAll(',', '')) ? 'right' : 'wrong';
    }
    const wrong = this.cells.find(({ state }) => state === 'wrong');
    if (wrong) this.grid!.reveal(wrong);
    return !wrong;
  }

  /** Writes the right results into all cells, or clears them. */
  solve(isShown: boolean): void {
    this.rest();
    for (const cell of this.cells)
      this.grid!.write(cell, isShown ? thousandSeparator(this.answers.get(cell.name)!) : '');
  }

  private onFocusCellInput(cell?: Cell): void {
    if (!cell) return;
    if (this.active) this.active.state = 'open';
    this.active = cell;
    cell.state = 'now';
    this.grid!.point(cell);
    this.follow();
    this.emit('choose', cell.text.replaceAll(',', ''));
  }

  private layout(): void {
    const { grid, room } = this;
    if (!grid || !room) return;
    const texts = [...this.answers.values()].map(thousandSeparator);
    grid.layout(Math.max(room.width, grid.leastWidth(texts)), room.height, texts);
    const width = Math.min(room.width, grid.width);
    const place = { x: room.x + (room.width - width) / 2, y: room.y + (room.height - grid.height) / 2 };
    this.panel.set({ ...place, width, height: grid.height, scroll: grid.width > room.width ? 'x' : '' });
    this.follow();
  }

  private follow(): void {
    const { active, panel } = this;
    if (active) this.grid!.reveal(active);
    if (active && panel.scroll) panel.scrollTo(active.x + (active.width - panel.width) / 2);
  }
}
