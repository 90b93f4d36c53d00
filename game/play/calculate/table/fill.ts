import type { Cell } from './cell';

/**
 * Answer cells that are filled one after another. The pupil may choose any of them, also to correct it; then the first
 * empty one is next again.
 */
export class FillOrder {
  active?: Cell;

  /** `edit` gets the text of a filled cell that was chosen. */
  constructor(
    readonly cells: readonly Cell[],
    edit: (text: string) => void,
  ) {
    for (const cell of cells) {
      cell.on('click', this, () => {
        this.choose(cell);
        if (cell.text) edit(cell.text);
      });
    }
  }

  /** Empties all cells. */
  clear(): void {
    this.active = undefined;
    for (const cell of this.cells) {
      cell.text = '';
      cell.state = 'open';
    }
  }

  /** Fills the active cell and goes on to the first empty one. False when none is left. */
  next(text = ''): boolean {
    if (this.active) this.active.text = text;
    const empty = this.cells.find((cell) => !cell.text);
    this.choose(empty);
    return Boolean(empty);
  }

  private choose(cell?: Cell): void {
    if (this.active) this.active.state = 'open';
    this.active = cell;
    if (cell) cell.state = 'now';
  }
}
