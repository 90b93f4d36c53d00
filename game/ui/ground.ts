import { Image, loader, stage, type Node, type Picture } from '../../engine';

type NameOf<P> = P extends `bg/play-${infer Name}` ? Name : never;
/** The calm grounds of rounds, by name. */
export type GroundName = NameOf<Picture>;

/** The ground of a screen. It covers the screen whatever its ratio; only what lies at the sides is cut off. */
export class Ground extends Image {
  private home?: Node;

  /** `until` is shown as long as the picture itself is still loading. */
  constructor(picture: GroundName | Picture, until?: Picture) {
    super();
    const skin = (picture.includes('/') ? picture : `bg/play-${picture}`) as Picture;
    this.set({ name: 'bg', skin, centerX: 0, bottom: 0, mouseEnabled: false });
    if (until && this.awaited) {
      const early = new Image().set({ skin: until });
      this.add(early);
      void loader.load([skin]).then(() => early.destroyed || early.destroy());
    }
    this.on('added', this, () => {
      this.home = this.parent!.on('resize', this, this.cover);
      this.cover();
    });
    this.on('removed', this, () => this.home?.off('resize', this));
  }

  /** Upright pages are higher than most pictures. */
  private cover(): void {
    this.scale = Math.max(1, (this.parent?.height ?? 0) / this.height);
    this.cached = stage.isSoftware;
  }
}
