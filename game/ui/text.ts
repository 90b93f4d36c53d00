import { Label, measureText, register } from '../../engine';
import { withProps } from '../../engine/props';
import { tokens } from '../../art/tokens';
import { phrasesOf } from '../../lang/phrases';
import { designOf, quicklyAdaptfontSize } from '../kit/fit';
import { FONT_TYPE } from '../kit/records';
import { say, type Words } from './words';

const { type } = tokens;
/** Space between the lines of a sentence, relative to the font size. */
const LEADING = 0.18;
/** A shorter last line is usually the rest of a broken word. */
const SHORTEST_LINE = 3;
/** How much smaller a sentence may become so that its lines don't break words. */
const SMALLER = 0.7;

/**
 * Returns the estimated width of the longest word at a font size. Chinese text counts as 0, because its lines may end
 * anywhere.
 */
export const longestWord = (text: string, size: number): number =>
  Math.max(...text.split(/\s/).map((word) => (/[\u3000-\uffef]/.test(word) ? 0 : word.length))) * size * 0.6;

class TextProps {
  words: Words = '';
  size: number = type.size.body;
  flows = false;
  /** Smallest font size before the text is broken into lines. */
  least: number | undefined = undefined;
}

/**
 * Text in the pupil's language. Its font size is `size`, or less if the box is too small. A line may be broken once.
 * With `flows`, the text may have many lines and also fits the height.
 */
export class Text extends withProps(Label, TextProps) {
  #fitted = '';

  protected override contentChanged(): void {
    this.#fit();
    super.contentChanged();
  }

  protected override drawContent(): void {
    this.#fit();
    super.drawContent();
  }

  #fit(): void {
    const { words, size, flows, font, least } = this;
    const key = [
      JSON.stringify(words),
      size,
      flows,
      least,
      font,
      this.hasOwn('x') && this.width,
      this.hasOwn('y') && this.height,
    ];
    // The changes below call this method again.
    if (this.#fitted === key.join()) return;
    this.#fitted = key.join();
    this.set({ text: say(words), fontSize: size, wordWrap: flows, leading: flows ? Math.round(size * LEADING) : 0 });
    if (!this.text || !this.hasOwn('x')) return;
    if (flows) this.#flow();
    else {
      designOf(this).originFontSize = size;
      quicklyAdaptfontSize(this, {
        isAcceptCN: true,
        max_width: this.width,
        autoWarp: this.height > size * 1.5,
        ...(least && { wrapOnFontSizeLessThan: least }),
      });
    }
  }

  #flow(): void {
    const words = say(this.words);
    const fits = () =>
      (!this.hasOwn('y') || this.textHeight <= this.height) && longestWord(words, this.fontSize) <= this.width;
    const resize = (size: number) => this.set({ fontSize: size, leading: Math.round(size * LEADING) });
    for (let { size } = this; size > type.minimum * 0.8 && !fits(); size--) resize(size);
    if (this.lines.length < 2) return;
    // Makes the text smaller if its lines would break words.
    const largest = this.fontSize;
    const least = Math.max(type.minimum, largest * SMALLER);
    const shrink = (isWhole: () => boolean) => {
      for (let size = largest; size >= least; size--) {
        resize(size);
        if (isWhole()) return true;
      }
      return false;
    };
    const isShort = this.lines.length <= 3 && !words.includes('\n');
    const phrases = FONT_TYPE === 'JA' && isShort ? phrasesOf(words) : [];
    if (phrases.length > 1 && shrink(() => this.#wrap(phrases) && fits())) return;
    this.text = words;
    if (!shrink(() => this.lines.length < 2 || this.lines.at(-1)!.length >= SHORTEST_LINE)) resize(largest);
  }

  /** Fills the lines with whole phrases. Returns false if one of them is too long. */
  #wrap(phrases: readonly string[]): boolean {
    const lines = [''];
    for (const phrase of phrases) {
      const line = lines.at(-1)! + phrase;
      if (measureText(line, this).width <= this.width) lines[lines.length - 1] = line;
      else lines.push(phrase);
    }
    this.text = lines.join('\n');
    return this.lines.length === lines.length;
  }
}
register('ui.Text', Text);

/** Properties for a screen's name beside the back button: `title.set({ ...heading, words })`. */
export const heading = { font: 'title', size: type.size.title, x: 180, y: 32, height: 108, valign: 'middle' } as const;
