import { animate, inTurn, pick, repeat, stopTweens, to, type Image } from '../../../../engine';
import { isCalm, popIn } from '../../../ui';
import { Place } from './place';

const all = ([1, 2, 3, 4, 5, 6, 7] as const).map((number) => `virus/germ-${number}` as const);

/** A place with a germ at every sign. The next question replaces the ones that have left. */
export abstract class GermPlace extends Place {
  /** Scale of the germs, and height of their centres above the signs. */
  protected abstract readonly germ: { scale: number; up: number };
  protected germs: Image[] = [];
  /** Indexes of the signs without a germ. */
  private readonly gone = new Set<number>();

  protected settle(): void {
    this.gone.clear();
    const { scale, up } = this.germ;
    this.germs = this.signs.map(({ x, y }, i) => this.place(all[i]!, x, y - up, { scale }));
    this.holders = this.germs;
    this.germs.forEach((germ, i) => this.breathe(germ, 1100 + i * 130));
  }

  /** Returns a germ that isn't visible yet. If there is none, the same one returns. */
  private another(gone: Image['skin']): Image['skin'] {
    const shown = this.germs.map(({ skin }) => skin);
    const others = all.filter((skin) => !shown.includes(skin));
    return others.length ? pick(others) : gone;
  }

  override question(): void {
    for (const place of this.gone) {
      const germ = this.germs[place]!;
      const { x, y } = this.signs[place]!;
      const { scale, up } = this.germ;
      stopTweens(germ);
      germ.set({ skin: this.another(germ.skin), x, y: y - up, scale, rotation: 0, alpha: 1, visible: true });
      popIn(germ);
      // By then the germ has arrived.
      this.later(600, () => this.breathe(germ));
    }
    this.gone.clear();
  }

  /** Removes the germ from its sign, and returns it for an animation. */
  protected leave(place: number): Image {
    this.gone.add(place);
    const germ = this.germs[place]!;
    stopTweens(germ);
    return germ;
  }

  /** The germ waves to say "Here I am!". */
  protected wave(germ: Image, times = 2): void {
    if (isCalm()) return;
    this.sound('virus/giggle');
    animate(
      germ,
      repeat(inTurn(to(germ, { rotation: 14 }, 110, 'sineInOut'), to(germ, { rotation: -14 }, 110, 'sineInOut')), {
        times,
      }),
      to(germ, { rotation: 0 }, 80, 'sineInOut'),
    );
  }
}
