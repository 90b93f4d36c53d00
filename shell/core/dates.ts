import { fill, langType } from './texts';

/** Returns the phone's date in the server's format. */
export const today = (date = new Date()) =>
  [date.getFullYear(), date.getMonth() + 1, date.getDate()].map((part) => String(part).padStart(2, '0')).join('-');

/** Returns a date of the server as pupils read it: "2024-12-20 18:00:00" becomes 12月20日. */
export function getDateLang(date: string): string {
  const [, year, month, day] = /^(\d+)-(\d+)-(\d+)/.exec(date)?.map(Number) ?? [];
  if (!month || !day) return date;
  // In Russian 3 May is 03.05, because 3.5 would be a number.
  const two = (part: number) => (langType.value === 'RUS' ? String(part).padStart(2, '0') : part);
  return year === new Date().getFullYear()
    ? fill('【-x1-】月【-x2-】日', two(month), two(day))
    : fill('【-x1-】年【-x2-】月【-x3-】日', year!, two(month), two(day));
}
