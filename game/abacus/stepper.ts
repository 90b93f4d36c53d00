import type { Button } from '../../engine';
import { quicklyAdaptfontSize, t, type TextNode } from '../kit/fit';

/** The children of a component with a number stepper; a component made elsewhere serves as well. */
export interface StepperParts {
  btnSub: Pick<Button, 'on' | 'disabled'>;
  btnAdd: Pick<Button, 'on' | 'disabled'>;
  labNum?: { text: string | number };
  tip?: { text: string | number };
}

type Handler = () => void;

/** Lets the pupil pick a number in a range, or one text out of a list, with a minus and a plus button. */
export class NumberStepper {
  /** What one press adds. */
  stepper = 1;
  /** With a unit the number has one decimal: "0.8秒". */
  danwei = '';

  private lowest = 0;
  private highest = 999999;
  private value = 0;
  private wraps = false;
  private texts: readonly string[] = [];
  private changeHandler?: Handler;

  constructor(private readonly parts: StepperParts) {
    parts.btnSub.on('click', this, this.onSub);
    parts.btnAdd.on('click', this, this.onAdd);
  }

  /** The handler isn't called for the first value. */
  initWith(min: number, max: number, curNum = 0, changeHandler?: Handler): void {
    this.min = min;
    this.max = max;
    this.curNum = curNum;
    this.changeHandler = changeHandler;
  }

  /** Steps through texts, round and round; the value is the text's place, from 1. */
  initWithTips(texts: readonly string[], changeHandler?: Handler): void {
    this.texts = texts;
    this.loop = true;
    this.initWith(1, texts.length, 1, changeHandler);
  }

  setTitle(title: string): void {
    write(this.parts.tip, t(title));
  }

  get min(): number {
    return this.lowest;
  }
  set min(min: number) {
    this.lowest = min;
    this.fade();
  }

  get max(): number {
    return this.highest;
  }
  set max(max: number) {
    this.highest = max;
    this.fade();
  }

  /** At the bounds it goes on from the other end. */
  set loop(loop: boolean) {
    this.wraps = loop;
    this.fade();
  }

  get curNum(): number {
    return this.value;
  }
  set curNum(value: number) {
    const { min, max, wraps } = this;
    // Steps of 0.1 add up to 0.30000000000000004.
    const exact = Math.round(value * 1e6) / 1e6;
    if (exact < min) this.value = wraps ? max : min;
    else if (exact > max) this.value = wraps ? min : max;
    else this.value = exact;
    write(this.parts.labNum, this.text);
    this.fade();
    this.changeHandler?.();
  }

  onSub(): void {
    this.curNum -= this.stepper;
  }

  onAdd(): void {
    this.curNum += this.stepper;
  }

  /** The button that leads nowhere is faded. */
  private fade(): void {
    const { btnSub, btnAdd } = this.parts;
    btnSub.disabled = !this.wraps && this.value <= this.lowest;
    btnAdd.disabled = !this.wraps && this.value >= this.highest;
  }

  private get text(): string {
    if (this.texts.length) return t(this.texts[this.value - 1] ?? '');
    return this.danwei ? this.value.toFixed(1) + t(this.danwei) : String(this.value);
  }
}

/** Translations may be longer than the label. */
function write(label: { text: string | number } | undefined, text: string): void {
  if (!label) return;
  label.text = text;
  quicklyAdaptfontSize(label as TextNode);
}
