import { Box, Image, stage } from '../../../engine';
import { Progress, type Step } from '../../ui';

const HEIGHT = 92;
const SIDE = 34;
const ROOM = 380;

/** Shows in the middle of the top bar how many of a question's numbers have appeared, with a bead for each. */
export class TermBar extends Box {
  private readonly ground = new Image();
  private readonly beads = new Progress('paper');

  constructor() {
    super();
    this.ground.skin = 'common/pill-paper';
    this.add(this.ground, this.beads.set({ x: SIDE, y: (HEIGHT - 46) / 2 }));
    this.set({ name: 'progress', y: 40, visible: false, mouseEnabled: false });
    stage.on('resize', this, this.lay);
    this.lay();
  }

  /** Places the bar between clock and counter, which are close together on narrow screens. */
  private lay(): void {
    const isNarrow = stage.width < 1700;
    this.set({ centerX: isNarrow ? 175 : 70, y: isNarrow ? 52 : 40, scale: isNarrow ? 0.72 : 1 });
  }

  /** Fills the first `done` beads. With `now`, the next bead is marked as coming. */
  show(done: number, total: number, now = true): void {
    const steps = Array.from({ length: total }, (_, i): Step =>
      i < done ? 'right' : i === done && now ? 'now' : 'open',
    );
    this.beads.show(steps, ROOM);
    const width = this.beads.width + 2 * SIDE;
    this.ground.set({ width, height: HEIGHT + 8 });
    this.set({ width, height: HEIGHT, visible: total > 0 });
  }

  /** Returns the position of a bead on the stage. */
  placeOf(index: number, total: number) {
    return this.toStage(SIDE + ((index + 0.5) / total) * this.beads.width, HEIGHT / 2);
  }
}
