import { Panel, type Props } from '../../../engine';
import type { Axis } from '../../../engine/node';
import { $_configs } from '../../kit/records';

interface StripOptions extends Pick<Props<Panel>, 'pull' | 'slack'> {
  /** Free pixels at both ends. */
  margin: number;
}

/** A strip of things to choose from, longer than the screen. It opens where the pupil left it. */
export class StripDrag extends Panel {
  private readonly margin: number;
  /** Offset at which the strip was opened. */
  private opened?: number;

  /** The position is stored under the game's name, as `<id>X` and `<id>Y`. */
  constructor(
    private readonly id: string,
    private readonly axis: Axis,
    { margin, ...props }: StripOptions,
  ) {
    super();
    this.margin = margin;
    this.set({ name: 'strip', scroll: axis, ...props });
  }

  /**
   * Shows the part where the pupil left the strip, or else the part at `first`. Call this when everything on the strip
   * has its place. A strip that the pupil has moved since stays where it is.
   */
  open(first = 0): void {
    if (this.opened !== undefined && this.offset !== this.opened) return;
    this.offset = Math.max(0, Math.min(this.reach, this.stored ?? first));
    this.opened = this.offset;
  }

  /** Stores the position, also for the next visit. */
  keep(): void {
    const { id, axis, margin, offset } = this;
    const place = { x: this.x, y: this.y, [axis]: margin - Math.round(offset) };
    try {
      localStorage.setItem($_configs.name, JSON.stringify({ [`${id}X`]: place.x, [`${id}Y`]: place.y }));
    } catch (error) {
      console.warn('[strip keep]', error);
    }
  }

  protected override get contentLength(): number {
    return super.contentLength + this.margin;
  }

  private get stored(): number | undefined {
    try {
      const place = JSON.parse(localStorage.getItem($_configs.name) ?? '{}') as Record<string, unknown> | null;
      const at = place?.[`${this.id}${this.axis.toUpperCase()}`];
      return typeof at === 'number' && Number.isFinite(at) ? this.margin - at : undefined;
    } catch {
      return undefined;
    }
  }
}
