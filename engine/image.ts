import { Container, Rectangle, Sprite, Texture, type TextureSource } from 'pixi.js';
import type { Picture } from '../art/addresses';
import { gridOf } from '../art/grids';
import { loader } from './loader';
import { Node, type Axis } from './node';
import { stretched, tiles, type Piece, type Size } from './pieces';
import { Quad } from './quad';
import type { Props } from './tree';

const cuts = new WeakMap<Texture, { source: TextureSource; parts: Map<string, Texture> }>();

/** The part of a texture that lies in the given rectangle of it. Each is made once: its source keeps them all. */
export function cut(texture: Texture, x: number, y: number, width: number, height: number): Texture {
  const { source, frame } = texture;
  let known = cuts.get(texture);
  // A picture gets its source when its pixels come.
  if (known?.source !== source) cuts.set(texture, (known = { source, parts: new Map() }));
  const key = [x, y, width, height].join();
  let part = known.parts.get(key);
  if (!part) {
    part = new Texture({ source, frame: new Rectangle(frame.x + x, frame.y + y, width, height) });
    known.parts.set(key, part);
  }
  return part;
}

/** A picture. Its size is known at once, also before its pixels have come. */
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

  /** The picture's address; '' shows nothing. */
  get skin(): Picture | '' {
    return this.#address;
  }
  set skin(value: Picture | '') {
    if (value === this.#address) return;
    this.#address = value;
    this.contentChanged();
  }

  /** "top,right,bottom,left": the borders that keep their size when the picture is stretched. */
  get sizeGrid(): string {
    return this.#grid ?? gridOf(this.#address);
  }
  set sizeGrid(value: string) {
    this.#grid = value;
    this.contentChanged();
  }

  /** Repeats the picture over the box instead of stretching it. */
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

  /** The picture whose pixels haven't come yet. */
  get awaited(): string {
    return this.#file.dynamic ? this.shownSkin : '';
  }

  /** Buttons show other pictures than the skin for their states. */
  protected get shownSkin(): string {
    return this.#address;
  }

  /** Clips show only a part of their picture. */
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

  /** As a mask the picture isn't drawn itself. */
  protected override maskShape(): Sprite {
    this.faceQuad.texture = Texture.EMPTY;
    this.#maskSprite = this.addPart(new Sprite());
    this.drawContent();
    return this.#maskSprite;
  }

  protected override freeContent(): void {
    this.#forget();
  }

  /** Undefined when the picture is drawn as a whole. */
  #split(own: Size, box: Size): Piece[] | undefined {
    if (own.width === box.width && own.height === box.height) return undefined;
    // A picture from elsewhere is a single dot until it comes.
    if (this.#tiled) return own.width * own.height > 1 ? tiles(own, box) : undefined;
    return this.sizeGrid ? stretched(own, box, this.sizeGrid) : undefined;
  }

  #forget(): void {
    this.#file.off('update', this.contentChanged, this);
  }
}

/** What can be seen of a node as soon as its pixels come. */
export function awaitedPictures(node: Node): string[] {
  if (!node.visible) return [];
  const own = node instanceof Image && node.awaited;
  return [...(own ? [own] : []), ...node.children.flatMap(awaitedPictures)];
}
