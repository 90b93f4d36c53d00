import type { Axis, Node } from './node';
import { Panel } from './panel';
import { withProps } from './props';
import { build, type Tree } from './tree';

function fillByName(cell: Node, item: unknown): void {
  for (const [name, props] of Object.entries(item ?? {})) if (props instanceof Object) cell.child(name)?.set(props);
}

class ListProps {
  /** Layout of a cell. */
  render: Tree | undefined = undefined;
  /** Fills a cell. Without this function, each item contains properties for the cell's children, by their names. */
  renderItem: ((cell: Node, index: number) => void) | undefined = undefined;
  columns = 1;
  gap = 0;
  /** Height of each row, if rows differ. Default: the height of the cell's layout. */
  rowHeight: ((row: number) => number) | undefined = undefined;
}

/**
 * Rows or a grid of equal cells. Only visible cells exist, and they are reused, so `renderItem` must set every property
 * that differs between items.
 */
export class List extends withProps(Panel, ListProps) {
  #items: readonly unknown[] = [];
  #cells = new Map<number, Node>();
  #spare: Node[] = [];
  /** Start of each row, and then the end of the last one. */
  #starts: number[] = [0];
  #builtFrom?: Tree;
  #chosen = -1;

  /** The items, one for each cell. Call `refresh` after changing an item. */
  // eslint-disable-next-line @typescript-eslint/no-explicit-any -- its user knows what lies in it
  override get data(): any {
    return this.#items;
  }
  override set data(value: readonly unknown[]) {
    this.#items = value;
    this.#fillAgain();
  }

  /**
   * Index of the selected item, or -1. Tapping a cell selects it. Each selection emits 'change', even if the item was
   * already selected.
   */
  get selected(): number {
    return this.#chosen;
  }
  set selected(index: number) {
    this.#chosen = index;
    this.#fillAgain();
    this.emit('change', index);
  }

  /** Fills all visible cells again. */
  override refresh(): void {
    this.#fillAgain();
    super.refresh();
  }

  /** Returns the cell of an item, if it is visible. */
  cellOf(index: number): Node | undefined {
    return this.#cells.get(index);
  }

  /** Height of all rows. */
  override get contentLength(): number {
    return Math.max(0, this.#starts.at(-1)! - this.gap);
  }

  protected override naturalSize(axis: Axis): number {
    if (axis === 'y') return this.contentLength;
    const { width } = this.#cellSize;
    return this.columns * (width + this.gap) - this.gap;
  }

  protected override contentChanged(): void {
    this.#fillAgain();
  }

  protected override drawContent(): void {
    super.drawContent();
    this.#fill();
  }

  protected override scrolled(): void {
    super.scrolled();
    this.#fill();
  }

  protected override freeContent(): void {
    super.freeContent();
    for (const cell of this.#spare) cell.destroy();
  }

  #fillAgain(): void {
    if (this.destroyed) return;
    if (this.#builtFrom !== this.render) {
      this.destroyChildren();
      for (const cell of this.#spare) cell.destroy();
      this.#spare = [];
      this.#builtFrom = this.render;
    } else {
      for (const cell of this.#cells.values()) this.#spare.push(cell.remove());
    }
    this.#cells.clear();
    this.#starts = [0];
    const rows = Math.ceil(this.#items.length / this.columns);
    for (let row = 0; row < rows; row++) {
      this.#starts.push(this.#starts[row]! + (this.rowHeight?.(row) ?? this.#cellSize.height) + this.gap);
    }
    super.contentChanged();
  }

  /** Size of a cell as its layout defines it. */
  get #cellSize(): { width: number; height: number } {
    if (!this.#builtFrom) return { width: 0, height: 0 };
    const cell =
      this.#cells.values().next().value ?? this.#spare[0] ?? this.#spare[this.#spare.push(build(this.#builtFrom)) - 1]!;
    return { width: cell.width, height: cell.height };
  }

  #fill(): void {
    if (!this.#builtFrom || !this.#items.length) return;
    const { columns, offset } = this;
    const starts = this.#starts;
    const end = this.scroll ? offset + this.height : Infinity;
    const shown = (row: number) => starts[row + 1]! - this.gap > offset && starts[row]! < end;
    for (const [index, cell] of this.#cells) {
      if (shown(Math.floor(index / columns))) continue;
      this.#cells.delete(index);
      this.#spare.push(cell.remove());
    }
    const { width } = this.#cellSize;
    for (let index = 0; index < this.#items.length; index++) {
      const row = Math.floor(index / columns);
      if (this.#cells.has(index) || !shown(row)) continue;
      const cell = this.#spare.pop() ?? build(this.#builtFrom);
      this.#cells.set(index, cell);
      this.add(cell.set({ x: (index % columns) * (width + this.gap), y: starts[row]! }));
      cell.on('click', this, this.#choose, index);
      if (this.renderItem) this.renderItem(cell, index);
      else fillByName(cell, this.#items[index]);
    }
  }

  #choose(index: number): void {
    this.selected = index;
  }
}
