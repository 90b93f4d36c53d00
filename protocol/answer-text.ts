import { thousandSeparator } from './digits';
import { choicesOf, isNumber } from './marking';
import { formulaList } from './rhymes';
import { writeLine } from './writing';

/** Answers to the question whether one number can be divided by another. */
export const divisible: Readonly<Record<string, string>> = { E: '够除', N: '不够除' };

/** Writes a typed, chosen or right answer as a pupil reads it. `say` translates a Chinese text. */
export function writeAnswer(text: string, say: (text: string) => string): string {
  if (divisible[text]) return say(divisible[text]);
  if (!/^(%5B|\[)/i.test(text))
    return text
      .split(',')
      .map((part) => (isNumber(part) ? thousandSeparator(part) : part))
      .join(', ');
  return choicesOf(text)
    .map((choice) => {
      const rhyme = formulaList.types.find(({ type }) => type === choice);
      return rhyme ? say(rhyme.name) : writeLine({ t: '', q: choice }, ' ');
    })
    .join('; ');
}
