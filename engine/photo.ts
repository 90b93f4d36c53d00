import { CanvasSource, Rectangle, Texture } from 'pixi.js';
import { Node, type Axis } from './node';
import { Quad } from './quad';
import { stage } from './stage';

/** A picture of the stage's views at one moment. */
export class Photo extends Node {
  declare pixi: Quad;

  private constructor(private readonly texture: Texture) {
    super(new Quad(texture));
  }

  /**
   * Photographs a part of the stage. Returns `undefined` if nothing can be drawn, for example in tests without a
   * browser.
   */
  static take({ x, y, width, height }: Node['stageBox'], resolution: number): Photo | undefined {
    const { renderer, views } = stage;
    if (!renderer?.extract) return undefined;
    const target = views.pixi;
    try {
      // A canvas keeps its pixels when the graphics context is lost. A render texture doesn't.
      const frame = new Rectangle(x, y, width, height);
      const resource = renderer.extract.canvas({ target, frame, resolution }) as HTMLCanvasElement;
      return new Photo(new Texture({ source: new CanvasSource({ resource }) }));
    } catch (error) {
      console.warn('Could not take a picture of the stage.', error);
      return undefined;
    } finally {
      // Extracting turns the layer into a render group, which the stage doesn't need.
      target.disableRenderGroup();
    }
  }

  override get hasPicture(): boolean {
    return true;
  }

  protected override naturalSize(axis: Axis): number {
    return axis === 'x' ? this.texture.width : this.texture.height;
  }

  protected override drawContent(): void {
    this.pixi.place(0, 0, this.width, this.height);
  }

  protected override freeContent(): void {
    this.pixi.texture = Texture.EMPTY;
    this.texture.destroy(true);
  }
}
