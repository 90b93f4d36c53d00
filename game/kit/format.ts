import { random } from '../../engine/random';

const digits = (value: number, count = 2): string => String(value).padStart(count, '0');

/** 75123 ms: "01:15.123"; with `short` "01:15". */
export function formateTime(ms: number, short = false): string {
  const clock = `${digits(Math.floor(ms / 60000))}:${digits(Math.floor(ms / 1000) % 60)}`;
  return short ? clock : `${clock}.${digits(Math.floor(ms) % 1000, 3)}`;
}

/** A date in milliseconds as local time: "2024-05-01 09:05:07.042". */
export function formatTimestamp(timestamp: number): string {
  const date = new Date(timestamp);
  const day = [date.getFullYear(), digits(date.getMonth() + 1), digits(date.getDate())].join('-');
  const time = [date.getHours(), date.getMinutes(), date.getSeconds()].map((part) => digits(part)).join(':');
  return `${day} ${time}.${digits(date.getMilliseconds(), 3)}`;
}

/** Groups the whole part's digits: "-1234.5678" becomes "-1,234.5678". */
export function thousandSeparator(number: number | string): string {
  const text = String(number);
  const point = text.indexOf('.');
  const whole = point < 0 ? text : text.slice(0, point);
  return whole.replace(/\d(?=(?:\d{3})+$)/g, '$&,') + text.slice(whole.length);
}

const OPERATORS = '+-*/';

/** A question's terms with their signs: "12+3-4=" gives "12", "+3", "-4". */
export function splitQ(question: string): string[] {
  if (!question.includes('=') && question.includes(',')) return question.split(',');
  const terms: string[] = [];
  let term = '';
  for (const sign of question.replace(/=.*$/s, '').replace(/[\s,]/g, '')) {
    if (!OPERATORS.includes(sign)) term += sign;
    else if (term === '-') term = sign === '-' ? '+' : '-';
    else {
      if (term && !OPERATORS.includes(term)) terms.push(term);
      term = sign;
    }
  }
  if (term && !OPERATORS.includes(term)) terms.push(term);
  return terms;
}

/** A question on one line: "44,33,-77" gives "44+33-77 =", "12345,/5" gives "12,345 ÷ 5 =". */
export function formateQ(question: string): string {
  const text = question.replace(/\s/g, '').replace(/=.*$/s, '');
  for (const [signs, shown] of [
    ['*×', '×'],
    ['/÷', '÷'],
  ] as const) {
    const sign = [...signs].find((one) => text.includes(one));
    if (!sign) continue;
    const terms = text.replaceAll(',', '').split(sign);
    return `${terms.map(thousandSeparator).join(` ${shown} `)} =`;
  }
  const [first = '', ...rest] = splitQ(question.replace(/\s/g, ''));
  const signed = rest.map((term) =>
    /^[+-]/.test(term) ? term.slice(0, 1) + thousandSeparator(term.slice(1)) : `+${thousandSeparator(term)}`,
  );
  return `${thousandSeparator(first)}${signed.join('')} =`;
}

/** The same without blanks in products and quotients: "12,*34" gives "12×34=". */
export function formateQCompact(question: string): string {
  const text = question.replace(/[x×]/, '*').replace('÷', '/');
  if (!/[*/]/.test(text)) return formateQ(text);
  return `${splitQ(text).join('').replaceAll('*', '×').replaceAll('/', '÷')}=`;
}

/** Widths of question signs at size 55. */
const qpixelConfig: Record<string, number> = {
  '+': 40,
  '-': 40,
  '*': 35,
  '/': 35,
  '.': 13.75,
  '=': 36,
  '≈': 36,
  ',': 17,
  ' ': 23,
  '×': 25,
  '÷': 25,
};

/** How wide a question is drawn. What isn't listed counts as a digit. */
export const getQWitdh = (text: string, size = 55): number =>
  [...text].reduce((width, sign) => width + (qpixelConfig[sign] ?? 35), 0) * (size / 55);

/** Swaps some of the list's items: a light shuffle, after which a list of two has its old order half of the time. */
export function randomArray(list: unknown[]): void {
  const place = () => Math.floor(random() * list.length);
  for (let swaps = Math.floor(0.75 * list.length); swaps > 0 && list.length > 1; swaps--) {
    const [a, b] = [place(), place()];
    [list[a], list[b]] = [list[b], list[a]];
  }
}
