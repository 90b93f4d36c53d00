import { Image, stage, type Node, type Picture } from '../../engine';

type NameOf<P> = P extends `bg/play-${infer Name}` ? Name : never;
/** Names of the calm backgrounds for rounds. */
export type GroundName = NameOf<Picture>;

/** Background of a screen. It covers screens of any ratio. Only its sides may be cut off. */
export class Ground extends Image {
  private home?: Node;
  private early?: Image;

  /** `until` is shown while the picture itself is loading. */
  constructor(picture: GroundName | Picture, until?: Picture) {
    super();
    const skin = (picture.includes('/') ? picture : `bg/play-${picture}`) as Picture;
    this.set({ name: 'bg', skin, centerX: 0, bottom: 0, mouseEnabled: false });
    if (until && this.awaited) {
      this.early = new Image().set({ skin: until });
      this.add(this.early);
    }
    this.on('added', this, () => {
      this.home = this.parent!.on('resize', this, this.cover);
      this.cover();
    });
    this.on('removed', this, () => this.home?.off('resize', this));
  }

  protected override contentChanged(): void {
    super.contentChanged();
    if (!this.early || this.awaited) return;
    this.early.destroy();
    this.early = undefined;
  }

  /** Enlarges the picture on upright pages, which are higher than most pictures. */
  private cover(): void {
    this.scale = Math.max(1, (this.parent?.height ?? 0) / this.height);
    this.cached = stage.isSoftware;
  }
}
