import { ProgressBar, timers, tween } from '../../../../engine';
import { tokens } from '../../../../art/tokens';
import { ScrollWindow, type Way } from '../../../question';
import { fitMatrix, matrixGrid, type CellGrid } from '../../grids';
import type { Mode, ModeHost, RoundQuestion } from '../types';

const ways: Record<string, Way> = {
  leftToRight: ['x', 1],
  rightToLeft: ['x', -1],
  bottomToTop: ['y', -1],
  topToBottom: ['y', 1],
};
const wayOf = (display = ''): Way | undefined => (Object.hasOwn(ways, display) ? ways[display] : undefined);

/** Free pixels around the window in which a matrix moves. */
const EDGE = { side: 90, top: 160, bottom: 110 };

/**
 * Shows the terms of a sum as a matrix. It slides past or is shown for some seconds, and is then answered from memory. Or
 * it stays beside the keypad.
 */
export class MatrixMode implements Mode {
  private readonly view = new ScrollWindow();
  private readonly bar = new ProgressBar();
  /** The question whose matrix stays until it is answered. */
  private standing?: RoundQuestion;

  constructor(private readonly host: ModeHost) {
    const { color, night } = tokens;
    this.bar.set({ color: color.gold, bgColor: night.panel, lineColor: night.line, height: 30, visible: false });
    host.board.add(this.bar);
    host.board.insert(this.view.set({ name: 'tableBox' }), 0);
    host.board.on('resize', this, this.lay);
  }

  private lay(): void {
    const { view, bar, standing, window: area } = this;
    bar.set({ x: area.x, width: area.width });
    if (standing) return void this.show(standing);
    const [grid] = view.children as readonly CellGrid[];
    if (!grid) return;
    view.frame(area);
    fitMatrix(grid, area);
  }

  present([question]: readonly RoundQuestion[]): void {
    const { host, bar, view } = this;
    const { display, displayTime, scroll } = host.params;
    const way = wayOf(display);
    const area = this.window;
    const grid = this.show(question!);
    const done = () => {
      this.clear();
      host.ask('写答案');
    };
    if (!way) this.standing = question;
    if (!way && !displayTime) return host.ask();
    // `scroll` is the time in seconds for one length of the window.
    const ms = way ? view.pass(grid, scroll * 1000, way, done) : displayTime * 1000;
    if (!way) timers.once(ms, this, done);
    bar.set({ visible: true, x: area.x, width: area.width, y: area.y + area.height + 40, value: 1 });
    tween(bar, { value: 0 }, ms);
  }

  private show({ q }: RoundQuestion): CellGrid {
    const { view, window: area } = this;
    view.destroyChildren();
    const grid = matrixGrid(q.split(','), area);
    view.frame(area);
    view.add(grid);
    return grid;
  }

  stop(): void {
    timers.clear(this);
  }

  clear(): void {
    this.stop();
    this.standing = undefined;
    this.view.destroyChildren();
    this.bar.visible = false;
  }

  /** Area in which the matrix is visible: the whole player, or the part beside the keypad. */
  private get window() {
    const { board, params } = this.host;
    const stays = !wayOf(params.display) && !params.displayTime;
    const { width, height } = board.area(stays);
    const side = stays ? 50 : EDGE.side;
    return { x: side, y: EDGE.top, width: width - 2 * side, height: height - EDGE.top - EDGE.bottom };
  }
}
