import { Container, Rectangle, Sprite, Texture, type TextureSource } from 'pixi.js';
import type { Picture } from '../art/addresses';
import { gridOf } from '../art/grids';
import { loader } from './loader';
import { Node, type Axis } from './node';
import { Quad } from './quad';

/** "top,right,bottom,left" as numbers. */
export function sides(text: string | number): [top: number, right: number, bottom: number, left: number] {
  const [top = 0, right = top, bottom = top, left = right] = String(text)
    .split(',')
    .map((side) => Number(side) || 0);
  return [top, right, bottom, left];
}

/** Lengths of the three parts of one direction: borders keep theirs, unless there is no room for both. */
function thirds(length: number, near: number, far: number): [number, number, number] {
  const squeeze = Math.min(1, length / (near + far || 1));
  return [near * squeeze, Math.max(0, length - (near + far) * squeeze), far * squeeze];
}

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
  /** The whole picture, or the pieces of a stretched one. */
  protected faceQuad: Quad;
  protected pieces?: Container;
  #maskSprite?: Sprite;
  #file = Texture.EMPTY;
  #texture = Texture.EMPTY;

  constructor() {
    super(new Quad());
    this.faceQuad = this.pixi;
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

  override get hasPicture(): boolean {
    return true;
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
    const { width: ownWidth, height: ownHeight } = texture.orig;
    if (this.#maskSprite) {
      this.#maskSprite.texture = texture;
      this.#maskSprite.setSize(width, height);
      return;
    }
    const whole = !this.sizeGrid || (width === ownWidth && height === ownHeight) || texture === Texture.EMPTY;
    this.faceQuad.texture = whole ? texture : Texture.EMPTY;
    this.faceQuad.place(0, 0, whole ? width : 0, whole ? height : 0);
    if (whole) {
      if (this.pieces && this.faceQuad === this.innerLayer) this.removePart(this.pieces);
      else this.pieces?.destroy({ children: true });
      this.pieces = undefined;
      return;
    }
    const [top, right, bottom, left] = sides(this.sizeGrid);
    // Without borders in one direction that is scaled as a whole, and the borders of the other one with it.
    const scale = top || bottom ? 1 : height / ownHeight;
    const scaleY = left || right ? 1 : width / ownWidth;
    const from = [thirds(ownWidth, left, right), thirds(ownHeight, top, bottom)] as const;
    const to = [thirds(width, left * scale, right * scale), thirds(height, top * scaleY, bottom * scaleY)] as const;
    this.pieces ??=
      this.faceQuad === this.innerLayer ? this.addPart(new Container(), 0) : this.faceQuad.addChild(new Container());
    const quads = this.pieces.children as Quad[];
    let used = 0;
    for (let row = 0, fromY = 0, y = 0; row < 3; fromY += from[1][row]!, y += to[1][row]!, row++) {
      for (let column = 0, fromX = 0, x = 0; column < 3; fromX += from[0][column]!, x += to[0][column]!, column++) {
        if (!(from[0][column]! && from[1][row]!)) continue;
        const quad = quads[used++] ?? this.pieces.addChild(new Quad());
        quad.texture = cut(texture, fromX, fromY, from[0][column]!, from[1][row]!);
        quad.place(x, y, to[0][column]!, to[1][row]!);
      }
    }
    while (quads.length > used) quads.at(-1)!.destroy();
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

  #forget(): void {
    this.#file.off('update', this.contentChanged, this);
  }
}
