import { Texture } from 'pixi.js';
import { tokens } from '../art/tokens';
import type { Events } from './events';
import { Image } from './image';
import { Label, type Align, type Valign } from './label';
import { sides } from './pieces';
import { withProps } from './props';
import { Quad } from './quad';
import { screen } from './screen';
import { cssFont, lineHeight } from './text';
import { timers } from './timers';

let focused: Input | undefined;

/** Called when the pupil has left a field for which the phone's keyboard was open. */
export const typing = { ended: (): void => {} };

function setFocused(input?: Input): void {
  focused = input;
}

function blink(this: Quad): void {
  this.visible = !this.visible;
}

class InputProps {
  text: string | number = '';
  font = 'tvhand';
  fontSize: number = tokens.type.size.answer;
  bold = false;
  color: string = tokens.color.ink;
  align: Align = 'left';
  valign: Valign = 'middle';
  /** Space around the text in pixels: "top,right,bottom,left". */
  padding: string | number = '0';
  /** Placeholder text of the empty field. */
  prompt = '';
  promptColor: string = tokens.color.inkSoft;
  maxChars = 0;
  /** Characters that can be typed, for example "0-9.". */
  restrict = '';
  editable = true;
  /** Selects the whole text on focus, so that the first key replaces it. */
  selects = false;
}

/**
 * An input field. An `editable` one opens the phone's keyboard. Other fields only have the focus and a caret, and the
 * page's own keypad fills them.
 */
export class Input extends withProps(Image, InputProps) {
  readonly #caption = new Label();
  readonly #caret = new Quad(Texture.WHITE);
  #field?: HTMLInputElement;

  constructor() {
    super();
    this.addPart(this.#caption.pixi);
    this.addPart(this.#caret).visible = false;
  }

  get hasFocus(): boolean {
    return focused === this;
  }

  focus(): void {
    if (this.hasFocus || this.destroyed) return;
    focused?.blur();
    setFocused(this);
    if (this.editable) this.#openField();
    else timers.loop(500, this.#caret, blink);
    this.contentChanged();
    this.emit('focus');
  }

  blur(): void {
    if (!this.hasFocus) return;
    setFocused();
    timers.clear(this.#caret);
    const field = this.#field;
    this.#field = undefined;
    field?.remove();
    if (field) typing.ended();
    this.contentChanged();
    this.emit('blur');
  }

  override get touchable(): boolean {
    return true;
  }

  override feel(event: keyof Events): void {
    if (event === 'click') this.focus();
  }

  protected override drawContent(): void {
    super.drawContent();
    const { width, height } = this;
    const caption = this.#caption;
    const caret = this.#caret;
    const [top, right, bottom, left] = sides(this.padding);
    const text = String(this.text);
    caption.set({
      x: left,
      y: top,
      width: width - left - right,
      height: height - top - bottom,
      text: text || (this.hasFocus ? '' : this.prompt),
      color: text ? this.color : this.promptColor,
      font: this.font,
      fontSize: this.fontSize,
      bold: this.bold,
      align: this.align,
      valign: this.valign,
      // While the pupil types, the browser's own field shows the text.
      visible: !this.#field,
    });
    if (text && !this.editable) this.#showEnd(width - (this.align === 'right' ? right : left));
    caret.visible = this.hasFocus && !this.#field;
    caret.tint = tokens.color.gold;
    const start = { left: 0, center: 0.5, right: 1 }[this.align] * (caption.width - caption.textWidth);
    // Keypads that begin with the units put each new digit in front, so the caret is on the left.
    const place = this.align === 'right' && !this.editable ? start - 12 : start + caption.textWidth + 6;
    const tall = this.fontSize * 0.9;
    caret.place(left + place, top + (caption.height - tall) / 2, 6, tall);
    this.#placeField();
  }

  /**
   * Shortens an answer that is longer than `room`, and keeps the characters beside the caret, which were typed last.
   */
  #showEnd(room: number): void {
    const caption = this.#caption;
    if (caption.textWidth <= room) return;
    let text = String(caption.text);
    const isFromRight = this.align === 'right';
    while (caption.textWidth > caption.width && text.length > 1) {
      text = isFromRight ? text.slice(0, -1) : text.slice(1);
      caption.text = isFromRight ? `${text}…` : `…${text}`;
    }
  }

  protected override freeContent(): void {
    super.freeContent();
    this.blur();
    this.#caption.destroy();
  }

  #openField(): void {
    const field = document.createElement('input');
    this.#field = field;
    field.value = String(this.text);
    field.inputMode = this.restrict && !/[^\d\-.]/.test(this.restrict) ? 'decimal' : 'text';
    if (this.maxChars) field.maxLength = this.maxChars;
    field.style.cssText = 'position:absolute;border:0;outline:0;padding:0;margin:0;background:none;';
    field.addEventListener('input', () => {
      const unwanted = this.restrict && new RegExp(`[^${this.restrict}]`, 'g');
      if (unwanted && unwanted.test(field.value)) field.value = field.value.replace(unwanted, '');
      this.text = field.value;
      this.emit('input', field.value);
    });
    field.addEventListener('keydown', (event) => {
      event.stopPropagation();
      if (event.key === 'Enter' && !event.isComposing) this.emit('enter', field.value);
    });
    field.addEventListener('blur', () => this.blur());
    document.body.append(field);
    this.#placeField();
    field.focus();
    if (this.selects) field.select();
  }

  #placeField(): void {
    const field = this.#field;
    const caption = this.#caption;
    if (!field) return;
    const [top, , , left] = sides(this.padding);
    const from = screen.toPage(this.toStage(left, top));
    const to = screen.toPage(this.toStage(left + caption.width, top + caption.height));
    const scale = (to.y - from.y) / (caption.height || 1);
    Object.assign(field.style, {
      left: `${from.x}px`,
      top: `${from.y}px`,
      width: `${to.x - from.x}px`,
      height: `${to.y - from.y}px`,
      font: cssFont({ font: this.font, bold: this.bold, fontSize: this.fontSize * scale }),
      lineHeight: `${lineHeight(this.fontSize) * scale}px`,
      textAlign: this.align,
      color: this.color,
    });
  }
}

/** Whether the phone's keyboard is open. */
export const isTyping = (): boolean => focused?.editable ?? false;

/**
 * Closes the phone's keyboard after a touch outside the field. A field that the page's own keypad fills keeps its
 * focus.
 */
export function endTyping(): void {
  if (isTyping()) focused!.blur();
}
