import { Container } from 'pixi.js';
import type { Picture } from '../art/addresses';
import { edgeOf } from '../art/grids';
import { tokens } from '../art/tokens';
import type { Events } from './events';
import { Image } from './image';
import { Label } from './label';
import { findPicture } from './manifest';
import { sides } from './pieces';
import { withProps } from './props';
import { Quad } from './quad';
import type { Touch } from './touch';
import { stopTweens, tween } from './tween';

class ButtonProps {
  /** How many pictures of the set are used: 1 for only the skin, 2 to add the pressed one, 3 for all. */
  stateNum = 3;
  selectedSkin: Picture | '' = '';
  label: string | number = '';
  labelSize: number = tokens.type.size.button;
  labelFont = 'title';
  /** "normal,over,pressed,disabled". A selected button uses the pressed colour. */
  labelColors = `${tokens.color.ink},${tokens.color.ink},${tokens.color.ink},${tokens.color.disabledText}`;
  /** Space around the label in pixels: "top,right,bottom,left". */
  labelPadding: string | number = '0';
  labelStroke = 0;
  labelStrokeColor: string = tokens.color.white;
  labelLeading = 0;
  labelWrap = false;
  selected = false;
  disabled = false;
  /**
   * Movement on a press, besides the change of picture: the face sinks, or the whole button grows or shrinks a little.
   */
  effect: 'sink' | 'zoom' | 'shrink' | 'none' = 'sink';
}

/**
 * A button with a picture. If the skin's name ends in "-normal", the "-pressed" and "-disabled" pictures of its set are
 * used too. The label is centred on the face and sinks with it.
 */
export class Button extends withProps(Image, ButtonProps) {
  readonly #caption = new Label();
  /** Holds face, label and children, so that a press doesn't change the node's own position and scale. */
  readonly #body = this.pixi.addChild(new Container());
  #down = false;
  #sunk = false;

  constructor() {
    super();
    this.faceQuad = this.#body.addChild(new Quad());
    this.innerLayer = this.#body.addChild(new Container());
    this.#caption.set({ align: 'center', valign: 'middle' });
    this.addPart(this.#caption.pixi);
  }

  override get swallowsTouches(): boolean {
    return this.disabled;
  }

  override get touchable(): boolean {
    return true;
  }

  /** Width of the label's text. */
  get labelWidth(): number {
    return this.#caption.textWidth;
  }

  /** Lower edge of the label's text. */
  get labelEnd(): number {
    const [top, , bottom] = sides(this.labelPadding);
    const lines = String(this.label).split('\n').length;
    return (top + this.height - edgeOf(this.skin) - bottom + lines * this.labelSize) / 2;
  }

  override feel(event: keyof Events, touch: Touch): void {
    if (event === 'press') {
      touch.answered = true;
      this.#press(true);
    } else if (event === 'release' || event === 'out') this.#press(false);
  }

  override recycle(): void {
    super.recycle();
    this.#press(false);
  }

  protected override get shownSkin(): string {
    if (this.selected && this.selectedSkin) return this.selectedSkin;
    if (this.disabled) return (this.stateNum > 2 && this.#sibling('disabled')) || this.skin;
    return ((this.#down || this.selected) && this.stateNum > 1 && this.#sibling('pressed')) || this.skin;
  }

  protected override contentChanged(): void {
    if (this.disabled) this.refuseTouches();
    super.contentChanged();
  }

  protected override drawContent(): void {
    super.drawContent();
    const { width, height } = this;
    const caption = this.#caption;
    const body = this.#body;
    body.pivot.set(width / 2, height / 2);
    body.position.copyFrom(body.pivot);
    const [top, right, bottom, left] = sides(this.labelPadding);
    const sunk = this.#down || (this.selected && !this.selectedSkin && this.effect === 'sink');
    if (sunk !== this.#sunk) this.#sink(sunk);
    const colors = this.labelColors.split(',');
    const state = this.disabled ? 3 : this.#down || this.selected ? 2 : 0;
    caption.set({
      x: left,
      y: top,
      width: width - left - right,
      height: height - edgeOf(this.skin) - top - bottom,
      text: this.label,
      font: this.labelFont,
      fontSize: this.labelSize,
      color: colors[state] ?? colors[0]!,
      stroke: this.labelStroke,
      strokeColor: this.labelStrokeColor,
      leading: this.labelLeading,
      wordWrap: this.labelWrap,
    });
  }

  protected override freeContent(): void {
    super.freeContent();
    this.#stopMotion();
    this.#caption.destroy();
  }

  /** Returns another picture of the skin's set, if there is one. */
  #sibling(state: 'pressed' | 'disabled'): string | undefined {
    const name = this.skin.replace(/-normal$/, `-${state}`);
    return name !== this.skin && findPicture(name) ? name : undefined;
  }

  #press(down: boolean): void {
    if (down === this.#down) return;
    this.#down = down;
    this.contentChanged();
  }

  /** Animates the button into or out of its pressed position. */
  #sink(sunk: boolean): void {
    this.#sunk = sunk;
    this.#stopMotion();
    const { press, release, pressScale } = tokens.motion;
    const [ms, ease] = sunk ? ([press, 'cubicOut'] as const) : ([release, 'backOut'] as const);
    if (this.effect === 'zoom' || this.effect === 'shrink') {
      const pressed = this.effect === 'zoom' ? pressScale : 1 / pressScale;
      const scale = sunk ? pressed : 1;
      tween(this.#body.scale, { x: scale, y: scale }, ms, ease);
    } else if (this.effect === 'sink') {
      // The pressed picture already shows a sunken face, so only the content on it moves.
      const moved = this.#sibling('pressed') ? [this.innerLayer] : [this.innerLayer, this.faceQuad];
      for (const part of moved) tween(part, { y: sunk ? edgeOf(this.skin) * 0.7 : 0 }, ms, ease);
    }
  }

  #stopMotion(): void {
    for (const moved of [this.#body.scale, this.faceQuad, this.innerLayer]) stopTweens(moved);
  }
}
