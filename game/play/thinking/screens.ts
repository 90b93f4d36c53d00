import { animate, call, stage, timers, to, type View } from '../../../engine';
import { isCalm } from '../../ui';

const SLIDE = 240;

/** One screen at a time: the next one slides over it. */
export class Screens {
  shown?: View;
  /** Still to be seen until it is covered. */
  private leaving?: View;

  constructor(
    /** Others are destroyed once they are covered. */
    private readonly lasts: (view: View) => boolean,
  ) {}

  /** Forwards from the right, back from the left. */
  show(view: View, isBack: boolean): void {
    const old = this.shown;
    this.shown = view;
    this.putAway();
    stage.views.add(view);
    this.leaving = old;
    if (!old || isCalm()) return this.putAway();
    old.mouseEnabled = false;
    // Whatever a round still had in mind, such as its end card, would come over the next screen.
    if (!this.lasts(old)) timers.clear(old);
    view.x = isBack ? -stage.width : stage.width;
    animate(
      view,
      to(view, { x: 0 }, SLIDE, 'cubicOut'),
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
    if (this.lasts(old)) old.remove();
    else old.destroy();
  }
}
