import type { Axis, Node } from './node';
import { Panel } from './panel';
import { withProps } from './props';
import { build, type Tree } from './tree';

function fillByName(cell: Node, item: unknown): void {
  for (const [name, props] of Object.entries(item ?? {})) if (props instanceof Object) cell.child(name)?.set(props);
}

class ListProps {
  /** The template of a cell. */
  render: Tree | undefined = undefined;
  /** Fills a cell. Without it an item holds the properties of the cell's children by their names. */
  renderItem: ((cell: Node, index: number) => void) | undefined = undefined;
  columns = 1;
  gap = 0;
  /** Height of a row, where rows differ; else the template's own. */
  rowHeight: ((row: number) => number) | undefined = undefined;
}

/**
 * Rows (or a grid) made from one template. Only the cells that can be seen exist; they are filled again and again, so
 * `renderItem` has to set all that differs between them.
 */
export class List extends withProps(Panel, ListProps) {
  #items: readonly unknown[] = [];
  #cells = new Map<number, Node>();
  #spare: Node[] = [];
  /** Where each row begins, and where the last one ends. */
  #starts: number[] = [0];
  #builtFrom?: Tree;
  #chosen = -1;

  /** One item for each cell; `refresh` after changes within it. */
  // eslint-disable-next-line @typescript-eslint/no-explicit-any -- its user knows what lies in it
  override get data(): any {
    return this.#items;
  }
  override set data(value: readonly unknown[]) {
    this.#items = value;
    this.#fillAgain();
  }

  /** The chosen item, or -1; a tap on a cell chooses it. Each choice emits 'change', also of the same one. */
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

  /** The cell that shows an item, if it can be seen. */
  cellOf(index: number): Node | undefined {
    return this.#cells.get(index);
  }

  protected override get contentLength(): number {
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

  /** Size of the template as it is built. */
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
