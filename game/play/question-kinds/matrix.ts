import { ProgressBar, stopTweens, tween } from '../../../engine';
import { tokens } from '../../../art/tokens';
import { ScrollWindow, type Way } from '../../question';
import { fitMatrix, matrixGrid, type CellGrid } from '../grids';
import { templateScreen } from './screen';
import { TemplateView } from './template';

/** Directions are named after reading: what is read from left to right moves to the left. */
const ways: Record<string, Way> = {
  leftToRight: ['x', -1],
  rightToLeft: ['x', 1],
  bottomToTop: ['y', -1],
  topToBottom: ['y', 1],
};
/** Height below the window for a bar that shows how much is still to come. */
const BAR = 70;

/** Moves numbers in rows and columns past the pupil, who adds them all up. Without a time limit they stand still. */
export class Matrix extends TemplateView {
  static override uiView = templateScreen({ keypad: {} });

  private readonly window = new ScrollWindow();
  private readonly timeProgressBar = new ProgressBar();

  protected override eventInit(): void {
    super.eventInit();
    const { color, night } = tokens;
    this.timeProgressBar.set({ color: color.gold, bgColor: night.panel, lineColor: night.line, height: 30 });
    this.insert(this.window, 0).insert(this.timeProgressBar, 1);
  }

  protected override get items(): readonly string[] {
    return [this.question.q];
  }

  protected override rendering(): number | void {
    const { window, timeProgressBar: bar, question } = this;
    this.clearQuestion();
    this.frame();
    const grid = matrixGrid(question.qa, window, Number(question.col));
    window.add(grid);
    if (this.untimed) return;
    const way = ways[String(this.exam.qparams.display)] ?? ways.leftToRight!;
    const ms = window.pass(grid, this.time, way);
    bar.set({ visible: true, value: 1 });
    tween(bar, { value: 0 }, ms);
    return ms;
  }

  private frame(): void {
    const { window, timeProgressBar: bar, untimed } = this;
    const { x, y, width, height } = untimed ? this.room : this.wholeRoom;
    window.frame({ x, y, width, height: height - (untimed ? 0 : BAR) });
    bar.set({ x, y: y + height - 30, width });
  }

  override layout(): void {
    super.layout();
    const [grid] = this.window.children as readonly CellGrid[];
    if (!grid) return;
    if (this.untimed) return void this.rendering();
    this.frame();
    fitMatrix(grid, this.window);
  }

  protected override clearQuestion(): void {
    this.window.destroyChildren();
    stopTweens(this.timeProgressBar);
    this.timeProgressBar.visible = false;
  }
}
