import { randomInt, shuffle } from '../../../engine';

const MOST_TRIES = 400;

/** So many digits, the first of which isn't 0; at times one digit more. */
const drawn = (digits: number): string => String(randomInt(10 ** (digits - 1), 10 ** digits));

/** Another text of the answer's kind: as many digits, as many places behind the point. */
function decoy(answer: string): string {
  const sign = answer.startsWith('-') ? '-' : '';
  const [, whole = '', rest] = /^-?(\d+)(?:\.(\d+))?$/.exec(answer) ?? [];
  if (whole && !rest) return Number(whole) ? sign + drawn(String(Number(whole)).length) : String(randomInt(1, 9));
  if (rest) {
    const digits = String(Number(whole)).length + rest.length;
    const text = drawn(digits).padStart(rest.length + 1, '0');
    const value = `${text.slice(0, -rest.length)}.${text.slice(-rest.length)}`;
    return sign + value.replace(/\.?0+$/, '');
  }
  // A remainder, say: another last digit.
  return answer.replace(/\d(?=\D*$)/, () => String(randomInt(0, 9)));
}

/** The answer among three others like it, in any order. */
export function creatAns(answer: string): string[] {
  const options = [answer];
  for (let i = 0; options.length < 4; i++) {
    const other = decoy(answer);
    // A part of the answer would look like a slip of the pen.
    const isNew = i < MOST_TRIES ? !options.join(',').includes(other) : !options.includes(other);
    if (isNew) options.push(other);
  }
  return shuffle(options);
}
