import { animate, call, stage, timers, to, type Tween, type View } from '../../../engine';
import { isCalm } from '../../ui';

const SLIDE = 240;

/** One screen at a time. The next one slides over it; on the way back the upper one slides off the one below. */
export class Screens {
  shown?: View;
  /** Still to be seen until it is covered. */
  private leaving?: View;
  private slide?: Tween;

  constructor(
    /** Others are destroyed once they are covered. */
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
    // Whatever a round still had in mind, such as its end card, would come over the next screen.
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
    // A quick pupil is back already.
    if (old === this.shown) return;
    old.x = 0;
    if (this.lasts(old)) old.remove();
    else old.destroy();
  }
}
