import { Box, Drawing, Image, NumberLabel } from '../../../engine';
import { tokens } from '../../../art/tokens';
import { decimalText } from '../../../protocol/sums';
import type { FingeringAction, FingeringStep } from '../../abacus/fingering';
import type { Work } from '../../abacus/work';
import { thousandSeparator } from '../../kit/format';
import { BigNumber } from '../../question';
import { say, Text, type Words } from '../../ui';

const { color, type } = tokens;
const PAD = 32;
const TAIL = 44;
const LEAST = 20;

const fingers: Record<Exclude<FingeringAction['h'], '0'>, string> = {
  'left-thumb': '左手拇指',
  'left-index': '左手食指',
  'left-both': '左手拇指和食指',
  'right-thumb': '右手拇指',
  'right-index': '右手食指',
  'right-both': '右手拇指和食指',
};

/** Returns a value with its sign. `unit` is its number of decimals. */
const signed = (value: number, unit: number) =>
  `${value < 0 ? '-' : '+'}${thousandSeparator(decimalText(BigInt(Math.abs(value)), unit))}`;
const valueOf = ({ upper, lower, rod }: FingeringAction) => (5 * upper + lower) * 10 ** rod;

type Fingers = keyof typeof fingers;

/**
 * Returns how much each hand adds and takes away. A carry through several nines counts as one movement, however many
 * rods it needs.
 */
function doneBy({ a }: FingeringStep): [h: Fingers, value: number][] {
  const done = new Map<string, [Fingers, number]>();
  for (const action of a) {
    if (action.h === '0') continue;
    const value = valueOf(action);
    const key = `${action.h} ${Math.sign(value)}`;
    done.set(key, [action.h, value + (done.get(key)?.[1] ?? 0)]);
  }
  return [...done.values()];
}

/** The mascot's explanation of a step: the rule by which a digit is set, and which finger moves what. */
export class RuleCard extends Box {
  private readonly ground = new Image();
  private readonly tail = new Drawing();
  private readonly title = new NumberLabel();
  private readonly rule = new Text();
  private readonly speech = new Text();
  private readonly rows = new Box();
  private step?: FingeringStep;
  private said: Words = '';
  private unit = 0;
  /**
   * Whether the card has a tail that points at the speaking figure. Not needed if the figure stands on the card's edge.
   */
  hasTail = true;

  constructor() {
    super();
    const { ground, tail, title, rule, speech, rows } = this;
    ground.skin = 'common/bubble';
    title.set({ name: 'digit', align: 'center', y: 18, height: 88 });
    rule.set({ name: 'rule', font: 'title', size: 44, align: 'center', valign: 'middle', y: 100, height: 58 });
    speech.set({ name: 'speech', font: 'title', size: 44, flows: true, align: 'center', valign: 'middle' });
    this.add(tail, ground, title, rule, speech, rows);
    this.mouseEnabled = false;
    this.on('resize', this, this.lay);
  }

  /** Explains a step. In a product it also says which digits were multiplied. */
  explain(step: FingeringStep, work: Work): void {
    this.step = step;
    const value = step.a.reduce((sum, action) => sum + valueOf(action), 0);
    const { factors, rule, unit, value: whole } = work.moves[step.t]!;
    this.unit = unit;
    this.title.text = factors ? `${factors}=${signed(Math.abs(Number(whole)), unit).slice(1)}` : signed(value, unit);
    this.rule.words = rule ?? step.rule ?? (value > 0 ? '直加' : '直减');
    this.said = '';
    this.lay();
  }

  say(words: Words): void {
    this.step = undefined;
    this.said = words;
    this.lay();
  }

  private lay(): void {
    if (!this.hasBox) return;
    const { width, height, ground, tail, title, rule, speech, rows, step } = this;
    const inner = width - 2 * PAD;
    ground.set({ width, height });
    const middle = width / 2;
    tail.visible = this.hasTail;
    const tip = (y: number) => [
      middle - 30,
      height - 14 + y,
      middle + 34,
      height - 14 + y,
      middle + 4,
      height + TAIL + y,
    ];
    tail.clear().poly(tip(8), { fill: color.paperEdge }).poly(tip(0), { fill: color.white });
    const room = { x: PAD, y: 24, width: inner, height: height - 56 };
    const text = say(this.said);
    // A calculation with its result is shown as large as possible. A long one is broken into lines before a sign.
    const sum = /[=≈]/.test(text) && BigNumber.broken(text, room, 84, 56);
    speech.set({ ...room, words: sum ? sum.text : this.said, size: sum ? sum.size : 44, visible: !step });
    for (const part of [title, rule, rows]) part.visible = Boolean(step);
    rows.destroyChildren();
    if (!step) return;
    title.set({ x: PAD, width: inner, fontSize: Math.min(76, (inner / String(title.text).length) * 1.6) });
    rule.set({ x: PAD, width: inner });
    const top = 170;
    const done = doneBy(step);
    const pitch = Math.min(88, (height - top - 26) / done.length);
    done.forEach((row, i) => this.addRow(row, { x: PAD - 8, y: top + i * pitch, width: inner + 16 }, pitch));
  }

  private addRow([h, done]: [Fingers, number], place: { x: number; y: number; width: number }, pitch: number) {
    const { x, y, width } = place;
    const height = pitch - 10;
    const ground = new Drawing();
    const isLeft = h.startsWith('left');
    // The colour is that of the hand's sleeve.
    ground.rect(x, y, width, height, { fill: isLeft ? color.coralTint : color.skyTint, radius: 22 });
    const size = Math.min(46, height * 0.72);
    const value = new NumberLabel();
    const caption = new Text();
    value.set({ text: signed(done, this.unit), height, y });
    caption.set({ words: fingers[h], size: 34, least: type.minimum, x: x + 20, y, height, valign: 'middle' });
    // Makes long numbers smaller, to leave room for the text.
    for (let large = size; large > size * 0.7; large -= 2) {
      value.fontSize = large;
      value.x = x + width - 20 - value.textWidth;
      caption.width = value.x - x - 28;
      if (caption.fontSize >= type.minimum) break;
    }
    // Without enough room for the text, the sleeve's colour has to be enough.
    caption.visible = caption.fontSize >= LEAST;
    this.rows.add(ground, value, caption);
  }
}
