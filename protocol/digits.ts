import type { LangCode } from './languages';

/** Returns the full seconds of a time, as results show it. A running clock leaves out the begun second, too. */
export const wholeSeconds = (ms: number): number => Math.floor(ms / 1000);

/** Adds thousands separators: "-1234.5678" becomes "-1,234.5678". */
export function thousandSeparator(number: number | string): string {
  const text = String(number);
  const point = text.indexOf('.');
  const whole = point < 0 ? text : text.slice(0, point);
  return whole.replace(/\d(?=(?:\d{3})+$)/g, '$&,') + text.slice(whole.length);
}

/**
 * Returns a text as it is drawn in this language. In Russian the comma is the decimal sign, so a narrow space separates
 * the thousands there. Use it only for the screen: stored, sent and compared numbers keep the comma.
 */
export const drawnNumbers = (code: LangCode, text: string): string =>
  code === 'RUS' ? text.replace(/(\d),(?=(?:\n?\d){3}(?!\d)|$)/g, '$1\u202f') : text;
