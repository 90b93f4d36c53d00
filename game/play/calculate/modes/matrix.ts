import { Panel, ProgressBar, tween } from '../../../../engine';
import { tokens } from '../../../../art/tokens';
import { thousandSeparator } from '../../../kit/format';
import type { Area } from '../../../question';
import { cellFontSize, CellGrid, longestOf } from '../table';
import type { Mode, ModeHost, RoundQuestion } from '../types';

/** Which way something moves. */
export type Way = readonly [axis: 'x' | 'y', sign: 1 | -1];

const ways: Record<string, Way> = {
  leftToRight: ['x', 1],
  rightToLeft: ['x', -1],
  bottomToTop: ['y', -1],
  topToBottom: ['y', 1],
};
const wayOf = (display = ''): Way | undefined => (Object.hasOwn(ways, display) ? ways[display] : undefined);

/** A window through which a grid slides, with a bar that shows how much of it is still to come. */
export class SlidingWindow extends Panel {
  constructor(readonly grid: CellGrid) {
    super();
    this.scroll = '';
    this.mouseEnabled = false;
    this.add(grid);
  }

  /** `seconds` is the time for one length of the window; the grid's own length comes on top. */
  slide([axis, sign]: Way, seconds: number, bar: ProgressBar, done: () => void): void {
    const { grid } = this;
    const [room, length] = axis === 'x' ? [this.width, grid.width] : [this.height, grid.height];
    const [before, after] = sign < 0 ? [room, -length] : [-length, room];
    const ms = ((room + length) / room) * seconds * 1000;
    grid.set({ x: (this.width - grid.width) / 2, y: (this.height - grid.height) / 2, [axis]: before });
    bar.value = 1;
    tween(bar, { value: 0 }, ms);
    tween(grid, { [axis]: after }, ms, 'linear', done);
  }
}

/** Of the window in which a grid moves. */
const EDGE = { side: 90, top: 160, bottom: 110 };
const CELL = { width: 440, height: 200, fontSize: 130, padding: 70 };

/** Into how many columns so many texts go to be as large as possible; as even as can be among equals. */
export function matrixColumns(count: number, longest: string, { width, height }: Area): number {
  const sizeIn = (columns: number) => {
    const rowHeight = Math.min(CELL.height, height / Math.ceil(count / columns));
    const cellWidth = Math.min(CELL.width, width / columns);
    return cellFontSize(longest, cellWidth - CELL.padding, Math.min(CELL.fontSize, rowHeight * 0.8));
  };
  const even = Math.ceil(Math.sqrt(count));
  const choices = Array.from({ length: even }, (_, i) => even - i);
  return choices.reduce((best, columns) => (sizeIn(columns) > sizeIn(best) ? columns : best));
}

/**
 * The terms of a sum as a matrix. It slides past and is answered from memory, or it stands still beside the keypad.
 */
export class MatrixMode implements Mode {
  private view?: SlidingWindow;
  private readonly bar = new ProgressBar();

  constructor(private readonly host: ModeHost) {
    const { color, night } = tokens;
    this.bar.set({ color: color.gold, bgColor: night.panel, lineColor: night.line, height: 30, visible: false });
    host.board.add(this.bar);
  }

  present([question]: readonly RoundQuestion[]): void {
    this.show(question!.q.split(',').map(thousandSeparator));
  }

  clear(): void {
    this.view?.destroy();
    this.view = undefined;
    this.bar.visible = false;
  }

  private show(terms: readonly string[]): void {
    const { host, bar } = this;
    const { board, params } = host;
    const way = wayOf(params.display);
    const longest = longestOf(terms);
    const area = this.window;
    const columns = matrixColumns(terms.length, longest, area);
    const rows = Array.from({ length: Math.ceil(terms.length / columns) }, (_, row) =>
      terms.slice(row * columns, (row + 1) * columns).map((text) => ({ role: 'term', text }) as const),
    );
    const { height: rowHeight, fontSize, padding } = CELL;
    const grid = new CellGrid(rows, { theme: 'night', rowHeight, fontSize, padding });
    grid.layout(Math.min(area.width, columns * CELL.width), area.height, longest);
    const view = new SlidingWindow(grid);
    this.clear();
    this.view = view;
    view.set({ name: 'tableBox', ...area });
    board.insert(view, 0);
    if (!way) {
      grid.set({ x: (area.width - grid.width) / 2, y: (area.height - grid.height) / 2 });
      return host.ask();
    }
    bar.set({ visible: true, x: area.x, width: area.width, y: area.y + area.height + 40 });
    view.slide(way, params.scroll, bar, () => {
      this.clear();
      host.ask('写答案');
    });
  }

  /** Where a matrix is seen: all of the player, or what the keypad leaves. */
  private get window() {
    const { board, params } = this.host;
    const stays = !wayOf(params.display);
    const { width, height } = board.area(stays);
    const side = stays ? 50 : EDGE.side;
    return { x: side, y: EDGE.top, width: width - 2 * side, height: height - EDGE.top - EDGE.bottom };
  }
}
