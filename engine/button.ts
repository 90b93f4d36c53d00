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
  /** How many of the set's pictures are used: 1 only the skin, 2 the pressed one too, 3 all. */
  stateNum = 3;
  selectedSkin: Picture | '' = '';
  label: string | number = '';
  labelSize: number = tokens.type.size.button;
  labelFont = 'title';
  /** "normal,over,pressed,disabled"; a selected button has the pressed one's. */
  labelColors = `${tokens.color.ink},${tokens.color.ink},${tokens.color.ink},${tokens.color.disabledText}`;
  /** "top,right,bottom,left" */
  labelPadding: string | number = '0';
  labelStroke = 0;
  labelStrokeColor: string = tokens.color.white;
  labelLeading = 0;
  labelWrap = false;
  selected = false;
  disabled = false;
  /** What a press does beside showing its picture: the face sinks, or the whole button grows or shrinks a little. */
  effect: 'sink' | 'zoom' | 'shrink' | 'none' = 'sink';
}

/**
 * A picture to press. With a skin whose name ends in "-normal" it also shows the "-pressed" and "-disabled" ones of the
 * same set. The label stands in the middle of the face and sinks with it.
 */
export class Button extends withProps(Image, ButtonProps) {
  readonly #caption = new Label();
  /** Holds face, label and children, so that the press leaves the node's own place and scale alone. */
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

  /** Width of the label's text, for those who fit it. */
  get labelWidth(): number {
    return this.#caption.textWidth;
  }

  /** How far down the label's text reaches. */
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
    if (this.disabled) this.refusals++;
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

  /** Another picture of the skin's set, if there is one. */
  #sibling(state: 'pressed' | 'disabled'): string | undefined {
    const name = this.skin.replace(/-normal$/, `-${state}`);
    return name !== this.skin && findPicture(name) ? name : undefined;
  }

  #press(down: boolean): void {
    if (down === this.#down) return;
    this.#down = down;
    this.contentChanged();
  }

  /** Moves the button into or out of its pressed place. */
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
      // The pressed picture shows the sunken face by itself: only what lies on it moves along.
      const moved = this.#sibling('pressed') ? [this.innerLayer] : [this.innerLayer, this.faceQuad];
      for (const part of moved) tween(part, { y: sunk ? edgeOf(this.skin) * 0.7 : 0 }, ms, ease);
    }
  }

  #stopMotion(): void {
    for (const moved of [this.#body.scale, this.faceQuad, this.innerLayer]) stopTweens(moved);
  }
}
