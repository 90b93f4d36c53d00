import { Label, register } from '../../engine';
import { withProps } from '../../engine/props';
import { tokens } from '../../art/tokens';
import { designOf, quicklyAdaptfontSize } from '../kit/fit';
import { say, type Words } from './words';

const { type } = tokens;
/** Space between the lines of a sentence, relative to the font size. */
const LEADING = 0.18;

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
    for (let size = this.size; size > type.minimum * 0.8 && !fits(); size--)
      this.set({ fontSize: size, leading: Math.round(size * LEADING) });
  }
}
register('ui.Text', Text);

/** Properties for a screen's name beside the back button: `title.set({ ...heading, words })`. */
export const heading = { font: 'title', size: type.size.title, x: 180, y: 32, height: 108, valign: 'middle' } as const;
