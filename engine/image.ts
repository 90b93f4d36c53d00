import { Container, Rectangle, Sprite, Texture, type TextureSource } from 'pixi.js';
import type { Picture } from '../art/addresses';
import { gridOf } from '../art/grids';
import { loader } from './loader';
import { Node, type Axis } from './node';
import { stretched, tiles, type Piece, type Size } from './pieces';
import { Quad } from './quad';
import type { Props } from './tree';

const cuts = new WeakMap<Texture, { source: TextureSource; parts: Map<string, Texture> }>();

/** Returns the part of a texture inside the given rectangle. Each part is created once and then reused. */
export function cut(texture: Texture, x: number, y: number, width: number, height: number): Texture {
  const { source, frame } = texture;
  let known = cuts.get(texture);
  // A picture gets its real source when its pixels arrive. Parts of the old source are useless then.
  if (known?.source !== source) cuts.set(texture, (known = { source, parts: new Map() }));
  const key = [x, y, width, height].join();
  let part = known.parts.get(key);
  if (!part) {
    part = new Texture({ source, frame: new Rectangle(frame.x + x, frame.y + y, width, height) });
    known.parts.set(key, part);
  }
  return part;
}

/** A picture. Its size is known immediately, even before its pixels have arrived. */
export class Image extends Node {
  declare pixi: Quad;
  #address: Picture | '' = '';
  #grid?: string;
  #tiled = false;
  /** The whole picture, or the pieces of a stretched or repeated one. */
  protected faceQuad: Quad;
  protected pieces?: Container;
  #maskSprite?: Sprite;
  #file = Texture.EMPTY;
  #texture = Texture.EMPTY;

  constructor() {
    super(new Quad());
    this.faceQuad = this.pixi;
  }

  override set(props: Props<this>): this;
  override set(props: Props<Image>): this;
  override set(props: object): this {
    return super.set(props);
  }

  /** The picture's address. '' shows nothing. */
  get skin(): Picture | '' {
    return this.#address;
  }
  set skin(value: Picture | '') {
    if (value === this.#address) return;
    this.#address = value;
    this.contentChanged();
  }

  /** Borders that keep their size when the picture is stretched: "top,right,bottom,left". */
  get sizeGrid(): string {
    return this.#grid ?? gridOf(this.#address);
  }
  set sizeGrid(value: string) {
    this.#grid = value;
    this.contentChanged();
  }

  /** Repeats the picture instead of stretching it. */
  get tiled(): boolean {
    return this.#tiled;
  }
  set tiled(value: boolean) {
    this.#tiled = value;
    this.contentChanged();
  }

  override get hasPicture(): boolean {
    return true;
  }

  /** The picture's address while its pixels haven't arrived, otherwise ''. */
  get awaited(): string {
    return this.#file.dynamic ? this.shownSkin : '';
  }

  /** The picture that is drawn. Buttons override this to show their states. */
  protected get shownSkin(): string {
    return this.#address;
  }

  /** Returns the part of the texture that is drawn. Clips override this to show one frame. */
  protected texturePart(texture: Texture): Texture {
    return texture;
  }

  protected override contentChanged(): void {
    if (this.destroyed) return;
    const file = loader.texture(this.shownSkin);
    if (file !== this.#file) {
      this.#forget();
      this.#file = file;
      if (file.dynamic) file.on('update', this.contentChanged, this);
    }
    this.#texture = this.texturePart(file);
    super.contentChanged();
  }

  protected override naturalSize(axis: Axis): number {
    return axis === 'x' ? this.#texture.orig.width : this.#texture.orig.height;
  }

  protected override drawContent(): void {
    const { width, height } = this;
    const texture = this.#texture;
    if (this.#maskSprite) {
      this.#maskSprite.texture = texture;
      this.#maskSprite.setSize(width, height);
      return;
    }
    const pieces = texture === Texture.EMPTY ? undefined : this.#split(texture.orig, { width, height });
    const whole = !pieces;
    this.faceQuad.texture = whole ? texture : Texture.EMPTY;
    this.faceQuad.place(0, 0, whole ? width : 0, whole ? height : 0);
    if (whole) {
      if (this.pieces && this.faceQuad === this.innerLayer) this.removePart(this.pieces);
      else this.pieces?.destroy({ children: true });
      this.pieces = undefined;
      return;
    }
    this.pieces ??=
      this.faceQuad === this.innerLayer ? this.addPart(new Container(), 0) : this.faceQuad.addChild(new Container());
    const quads = this.pieces.children as Quad[];
    pieces.forEach(([from, to], i) => {
      const quad = quads[i] ?? this.pieces!.addChild(new Quad());
      quad.texture = cut(texture, ...from);
      quad.place(...to);
    });
    while (quads.length > pieces.length) quads.at(-1)!.destroy();
  }

  /** A picture that is used as a mask isn't drawn itself. */
  protected override maskShape(): Sprite {
    this.faceQuad.texture = Texture.EMPTY;
    this.#maskSprite = this.addPart(new Sprite());
    this.drawContent();
    return this.#maskSprite;
  }

  protected override freeContent(): void {
    this.#forget();
  }

  /** Returns `undefined` if the picture is drawn as a whole. */
  #split(own: Size, box: Size): Piece[] | undefined {
    if (own.width === box.width && own.height === box.height) return undefined;
    // A picture from another server is a single pixel until it has loaded.
    if (this.#tiled) return own.width * own.height > 1 ? tiles(own, box) : undefined;
    return this.sizeGrid ? stretched(own, box, this.sizeGrid) : undefined;
  }

  #forget(): void {
    this.#file.off('update', this.contentChanged, this);
  }
}

/** Returns the visible pictures in a node whose pixels haven't arrived yet. */
export function awaitedPictures(node: Node): string[] {
  if (!node.visible) return [];
  const own = node instanceof Image && node.awaited;
  return [...(own ? [own] : []), ...node.children.flatMap(awaitedPictures)];
}
