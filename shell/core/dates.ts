import { fill } from './texts';

/** Today as the phone's clock has it, written like the server's dates. */
export const today = (date = new Date()) =>
  [date.getFullYear(), date.getMonth() + 1, date.getDate()].map((part) => String(part).padStart(2, '0')).join('-');

/** A date text of the server as pupils read it: "2024-12-20 18:00:00" is 12月20日. */
export function getDateLang(date: string): string {
  const [, year, month, day] = /^(\d+)-(\d+)-(\d+)/.exec(date)?.map(Number) ?? [];
  if (!month || !day) return date;
  return year === new Date().getFullYear()
    ? fill('【-x1-】月【-x2-】日', month, day)
    : fill('【-x1-】年【-x2-】月【-x3-】日', year!, month, day);
}
