import { animate, call, stage, timers, to, type Tween, type View } from '../../../engine';
import { isCalm } from '../../ui';

const SLIDE = 240;

/**
 * Shows one screen at a time. The next one slides over it. On the way back, the upper screen slides off the lower one.
 */
export class Screens {
  shown?: View;
  /** Previous screen, which stays visible until it is covered. */
  private leaving?: View;
  private slide?: Tween;

  constructor(
    /** Whether a screen is kept for later. Others are destroyed once they are covered. */
    private readonly lasts: (view: View) => boolean,
  ) {}

  show(view: View, isBack: boolean): void {
    const old = this.shown;
    this.shown = view;
    this.slide?.finish();
    this.putAway();
    const below = isBack && old?.parent === stage.views ? stage.views.children.indexOf(old) : Infinity;
    stage.views.insert(view, below);
    this.leaving = old;
    if (!old || isCalm()) return this.putAway();
    old.mouseEnabled = false;
    // Stops the timers of a round. Otherwise its end card, for example, could appear over the next screen.
    if (!this.lasts(old)) timers.clear(old);
    view.x = isBack ? 0 : stage.width;
    this.slide = animate(
      view,
      isBack ? to(old, { x: stage.width }, SLIDE, 'cubicOut') : to(view, { x: 0 }, SLIDE, 'cubicOut'),
      call(() => this.putAway()),
    );
  }

  private putAway(): void {
    const old = this.leaving;
    this.leaving = undefined;
    if (!old) return;
    old.mouseEnabled = undefined;
    // The pupil has already returned to this screen.
    if (old === this.shown) return;
    old.x = 0;
    if (this.lasts(old)) old.remove();
    else old.destroy();
  }
}
