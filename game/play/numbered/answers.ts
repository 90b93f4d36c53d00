import { pick, randomInt, shuffle } from '../../../engine';

const digits = (from: number, to = 9): string[] => Array.from({ length: to - from + 1 }, (_, i) => String(from + i));
const other = (than: string, from: number): string => pick(digits(from).filter((digit) => digit !== than));

/** Returns this many random digits. */
const drawn = (count: number): string => Array.from({ length: count }, () => randomInt(0, 9)).join('');

/**
 * Returns three other numbers with as many digits. Each beginning and each middle part appears in two of the four
 * answers, and longer numbers all end alike. So a pupil who looks at one part only has to guess.
 */
function alike(number: string, isDecimal: boolean): string[] {
  const first = number[0]!;
  // Decimals can't end in 0, because nobody writes that 0.
  if (number.length === 1) return shuffle(digits(1, isDecimal ? 9 : 10).filter((one) => one !== number)).slice(0, 3);
  const end = number.length > 2 ? number.at(-1)! : '';
  const middle = number.slice(1, number.length - end.length);
  let change = middle;
  while (change === middle) change = end ? drawn(middle.length) : other(middle, isDecimal ? 1 : 0);
  const start = other(first, 1);
  return [start + middle, first + change, start + change].map((one) => one + end);
}

/**
 * Returns the answer and three similar wrong ones in random order. They are texts, so that long numbers lose no digits.
 * With `isDigit`, all of them are single digits.
 */
export function creatAns(answer: string, isDigit = false): string[] {
  const [, sign = '', zeros = '', number = '', tail = ''] = /^(-?)(0*(?:\.0*)?)([\d.]*)(.*)$/.exec(answer)!;
  if (!number) return shuffle([answer, ...shuffle(digits(1)).slice(0, 3)]);
  // Answers with a remainder, for example, only differ in the last digit.
  if (tail) {
    const at = answer.search(/\d\D*$/);
    const ends = shuffle(digits(0).filter((digit) => digit !== answer[at])).slice(0, 3);
    return shuffle([answer, ...ends.map((digit) => answer.slice(0, at) + digit + answer.slice(at + 1))]);
  }
  const point = number.indexOf('.');
  const write = (text: string) =>
    sign + (answer.includes('.') ? zeros : '') + (point < 0 ? text : `${text.slice(0, point)}.${text.slice(point)}`);
  return shuffle([answer, ...alike(number.replace('.', ''), isDigit || answer.includes('.')).map(write)]);
}
